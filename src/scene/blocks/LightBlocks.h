#pragma once

#include "engine/maths/Vector.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// What all lights of a map have.
struct LightData {
    engine::Color color{};
    float intensity = 0;
    int cullingMask = 0;  ///< the layers that it lights

    void Transfer(core::QelmarStream& stream);
};

/// A light from far away. Maps bring one for figures and one for scenery.
class DirectionalLightData : public SceneDataBlock {
public:
    explicit DirectionalLightData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = kTwoDirections}) {}

    LightData light;            ///< its mask is 0, whatever is stored: whoever makes the light chooses the layers
    engine::Vector3 direction;  ///< angles in degrees

private:
    static constexpr int kTwoDirections = 2;  ///< the second one counts
    void Transfer(core::QelmarStream& stream, int version) override;
};

struct PointLightData {
    LightData light{};
    float range = 10;
    engine::Vector3 position{};

    bool InRange(engine::Vector3 place) const { return engine::Distance(place, position) <= range; }
    void Transfer(core::QelmarStream& stream);
};

class PointLightSet : public SceneDataBlock {
public:
    explicit PointLightSet(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = 1}) {}

    std::vector<PointLightData> lights;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The small light that follows a displayed object, such as the player's figure, where the map has one.
class SceneLight : public SceneDataBlock {
public:
    explicit SceneLight(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2}) {}

    bool enabled = false;
    bool extraFlag = false;  ///< kept for the tools that write maps
    engine::Color color = engine::kWhite;
    float range = 0, intensity = 0;
    engine::Vector3 offset;  ///< from the object

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
