/*
 * Carries the grass of a map to and from its stream and rolls the look of single blades. The
 * detail brings ground samples, then the terrain with its kinds of grass, then the maps of blade
 * counts. A kind rolls its first blade once it is read, and its getters walk on from there.
 */
#include "scene/blocks/PlantData.h"

#include <algorithm>

#include "core/math/FloatUtil.h"
#include "core/math/MathEx.h"
#include "scene/blocks/StoredValues.h"

namespace scene {

using core::MathEx::Clamp;
using core::MathEx::RandomRange;

namespace {

float FirstSize(float min, float max) {
    return core::FloatUtil::Approximately(min, max) ? max : RandomRange(min, max);
}
// A random walk: the result stays in `size` and is where the next call begins, so asking twice
// gives two blades. With min 1, max 2 and spread 0.3, a size of 1.9 can step to 2.2, which is cut
// to 2.
float NextSize(float& size, float spread, float min, float max) {
    if (!core::FloatUtil::Approximately(min, max)) size = Clamp(size + RandomRange(-spread, spread), min, max);
    return size;
}

}  // namespace

void TerrainGrassLayer::InitData() {
    width_ = FirstSize(minWidth, maxWidth);
    height_ = FirstSize(minHeight, maxHeight);
    dryness_ = RandomRange(0, 1);
}
float TerrainGrassLayer::GetWidth() {
    return NextSize(width_, noiseSpread, minWidth, maxWidth);
}
float TerrainGrassLayer::GetHeight() {
    return NextSize(height_, noiseSpread, minHeight, maxHeight);
}
engine::Color TerrainGrassLayer::GetColor() {
    return engine::Lerp(healthyColor, dryColor, NextSize(dryness_, noiseSpread, 0, 1));
}

void TerrainGrassLayer::Transfer(QelmarStream& stream) {
    TransferAll(stream, textureName, textureResourceId, minWidth, maxWidth, minHeight, maxHeight, noiseSpread,
                bendFactor, healthyColor, dryColor, renderMode);
    if (stream.IsRead()) InitData();
}

void DetailLayerMap::Transfer(QelmarStream& stream) {
    TransferAll(stream, rows, columns);
    if (stream.IsRead()) {
        const std::size_t most = stream.GetRemaining() / sizeof(int);
        // Checked before the resize, so that a damaged size can't claim huge memory. 70000 x 70000
        // would overflow 32 bits, hence the product in 64.
        if (rows < 0 || columns < 0 || static_cast<std::uint64_t>(rows) * static_cast<std::uint64_t>(columns) > most)
            throw engine::DataError("the data ends in grass of " + std::to_string(rows) + " x " +
                                    std::to_string(columns));
        blades.resize(static_cast<std::size_t>(rows) * static_cast<std::size_t>(columns));
    }
    for (int& count : blades) {
        TransferAll(stream, count);
        count = std::clamp(count, 0, kMostBlades);
    }
}

void TerrainDataInfo::Transfer(QelmarStream& stream) {
    TransferAll(stream, heightMapWidth, heightMapHeight, heightMapResolution, heightMapScale, size, detailHeight,
                detailWidth, wavingGrassAmount, wavingGrassSpeed, wavingGrassStrength, wavingGrassTint);
    TransferRecords(stream, layers, 66);
}

void TerrainDetailData::Sample::Transfer(QelmarStream& stream) {
    TransferAll(stream, height, normal);
}

void TerrainDetailData::Transfer(QelmarStream& stream) {
    // This count stands ahead of the terrain in the stream, so while reading it can't be taken
    // from `terrain.layers`.
    int layerCount = static_cast<int>(terrain.layers.size());
    TransferAll(stream, detailDistance, layerCount, baseHeight, isCentered, facesAnywhere, direction, textureName,
                textureResourceId, textureScale, textureOffset);
    TransferRecords(stream, samples, 16);
    TransferAll(stream, secondDistance, factor, terrain);
    constexpr std::size_t kLeastMap = 8;
    // A map takes at least its rows and columns, 8 bytes: with 20 bytes left, 3 layers are
    // refused.
    if (layerCount < 0 || (stream.IsRead() && std::cmp_greater(layerCount, stream.GetRemaining() / kLeastMap)))
        throw engine::DataError("the data ends in " + std::to_string(layerCount) + " layers of grass");
    maps.resize(static_cast<std::size_t>(layerCount));
    for (DetailLayerMap& map : maps) TransferAll(stream, map);
    // A file's two counts may differ. Surplus maps are dropped and lacking ones added empty, so
    // one index serves both lists.
    maps.resize(terrain.layers.size());
}

void PlantData::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, enabled);
    // Grass that is switched off ends after the flag.
    if (enabled) TransferAll(stream, dataVersion, detail);
}

}  // namespace scene
