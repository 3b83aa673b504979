/*
 * Keeps which areas of a map are open and makes the textures that draw fog over the closed ones.
 * Three textures are loaded by name, and BuildMask computes the fourth from the ground's area
 * numbers and the open states.
 */
#include "scene/ground/TerrainAreaData.h"

#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "resource/questions/FeatureTable.h"
#include "scene/blocks/GroundBlocks.h"

namespace scene {

using engine::Color32;
using engine::Texture2D;

bool TerrainAreaStates::IsOpen(int area) const {
    // Numbers out of range count as open, so they never get fog. Area 37 is bit 5 of word 1.
    return area < 0 || area >= kAreas || (words[static_cast<std::size_t>(area / 32)] >> area % 32 & 1);
}

void TerrainAreaStates::Set(int area, bool isOpen) {
    if (area < 0 || area >= kAreas) return;
    std::uint32_t& word = words[static_cast<std::size_t>(area / 32)];
    const std::uint32_t bit = 1u << area % 32;
    word = isOpen ? word | bit : word & ~bit;
}

namespace {

resource::LoadedAsset<engine::Texture> LoadFog(const std::string& name) {
    const int id = core::Ask<resource::FeatureTable>().GetFeatureResId(name);
    // An id of 0 loads nothing, so after this error AllTexLoaded stays false.
    if (id == 0) engine::Log::Error("找不到迷雾贴图资源 ：" + name);
    return resource::LoadedAsset<engine::Texture>(id);
}

}  // namespace

TerrainAreaData::TerrainAreaData()
    : noise_(LoadFog("area_noise")), cloud_(LoadFog("area_cloud1")), terrain_(LoadFog("area_terrain1")) {}

TerrainAreaData::~TerrainAreaData() {
    // Only the mask was created here; the loaded textures return themselves.
    engine::Destroy(mask_);
}

bool TerrainAreaData::AllTexLoaded() const {
    return noise_.Get() && cloud_.Get() && terrain_.Get();
}

render::MapAreas::Textures TerrainAreaData::GetTextures() const {
    return {mask_, noise_.Get(), cloud_.Get(), terrain_.Get()};
}

/// A pixel stands for four cells of the ground.
void TerrainAreaData::BuildMask(const TerrainTypeData& ground, const TerrainAreaStates& states, int vanishing) {
    // Halves are rounded down: a ground 101 wide gives 50 pixels, and its last column has no part
    // in the mask.
    const int width = ground.width / 2, height = ground.height / 2;
    std::vector<Color32> pixels;
    pixels.reserve(static_cast<std::size_t>(width * height));
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            int closed = 0, opening = 0;
            for (int i = 0; i < 4; ++i) {
                // As i runs from 0 to 3 this visits the pixel's two by two cells. Area 0 means no
                // area and adds to neither count.
                const int area = ground.GetTerrainAreaIndex(2 * x + i % 2, 2 * y + i / 2);
                closed += area != 0 && !states.IsOpen(area);
                opening += area != 0 && area == vanishing;
            }
            // Two of four cells give 127 and all four give 255, so borders come out soft. Red
            // holds what is closed, green what is vanishing.
            const auto level = [](int cells) { return static_cast<std::uint8_t>(cells * 255 / 4); };
            pixels.emplace_back(level(closed), level(opening), 0, 255);
        }
    }
    // The texture is made once and refilled later, so each call needs a ground of the same size as
    // the first.
    if (!mask_) {
        mask_ = engine::Create<Texture2D>(width, height, engine::TextureFormat::Rgb24);
        mask_->wrapMode = engine::WrapMode::Clamp;
    }
    mask_->SetPixels(pixels);
    mask_->Apply();
}

}  // namespace scene
