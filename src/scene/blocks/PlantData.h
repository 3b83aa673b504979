#pragma once

#include "engine/maths/Vector.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// One kind of grass. Each blade differs a little from the one before it.
class TerrainGrassLayer {
public:
    std::string textureName;
    int textureResourceId = 0;  ///< 0 for none
    float minWidth = 1, maxWidth = 1, minHeight = 1, maxHeight = 1;
    float noiseSpread = 0;  ///< how much the next blade can differ
    float bendFactor = 0;
    engine::Color healthyColor = engine::kWhite, dryColor = engine::kWhite;
    int renderMode = 0;

    /// Begins with a blade of any size. To be called once the values are there.
    void InitData();
    float GetWidth();
    float GetHeight();
    engine::Color GetColor();

    void Transfer(core::QelmarStream& stream);

private:
    float width_ = 1, height_ = 1, dryness_ = 0;
};

/// How many blades stand on each piece of ground. Rows follow each other along x, and what is in a row along z.
struct DetailLayerMap {
    static constexpr int kMostBlades = 255;  ///< on a piece. Without a limit, a damaged number would grow without end.

    int rows = 0, columns = 0;
    std::vector<int> blades{};  ///< row by row

    int Get(int row, int column) const { return blades.at(static_cast<std::size_t>(row * columns + column)); }
    void Transfer(core::QelmarStream& stream);
};

/// The ground that the grass was sown on, and how the wind moves it.
struct TerrainDataInfo {
    int heightMapWidth = 0, heightMapHeight = 0, heightMapResolution = 0;
    engine::Vector3 heightMapScale{}, size{};
    int detailHeight = 0, detailWidth = 0;  ///< rows and columns of the DetailLayerMaps
    float wavingGrassAmount = 0, wavingGrassSpeed = 0, wavingGrassStrength = 0;
    engine::Color wavingGrassTint = engine::kBlack;
    std::vector<TerrainGrassLayer> layers{};

    void Transfer(core::QelmarStream& stream);
};

struct TerrainDetailData {
    int detailDistance = 80;  ///< how far it is seen
    float baseHeight = 0;     ///< added to all of `sampleHeights`
    bool isCentered = false;  ///< blades stand in the middle of their piece of ground, not anywhere on it
    bool facesAnywhere = false;
    engine::Vector2 direction{0, 0.01f};  ///< that all blades face else
    std::string textureName{};            ///< baked light, with the part of it that lies on the map
    int textureResourceId = 0;            ///< 0 for none
    engine::Vector2 textureScale{1, 1}, textureOffset{};
    /// The ground, one sample for each unit of the world, in as many rows as columns.
    struct Sample {
        float height = 0;
        engine::Vector3 normal{0, -1, 0};  ///< points into the ground

        void Transfer(core::QelmarStream& stream);
    };
    std::vector<Sample> samples{};
    int secondDistance = 80;
    float factor = 1;
    TerrainDataInfo terrain{};
    std::vector<DetailLayerMap> maps{};  ///< one for each of the terrain's layers

    void Transfer(core::QelmarStream& stream);
};

/// The grass of a map. Its textures are loaded by whoever draws it.
class PlantData : public SceneDataBlock {
public:
    explicit PlantData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 4, .others = 4}) {}

    bool enabled = true;
    int dataVersion = 0;
    TerrainDetailData detail;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
