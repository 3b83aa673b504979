#pragma once

#include <array>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/maths/Vector.h"

namespace render {

/// Numbers in the groups of four that shaders take, and textures of materials.
namespace RenderProxy {

/// What is left over at the end is dropped.
inline std::vector<engine::Vector4> Vector4ArrayFromFloats(std::span<const float> values) {
    std::vector<engine::Vector4> vectors;
    for (; values.size() >= 4; values = values.subspan(4))
        vectors.push_back({values[0], values[1], values[2], values[3]});
    return vectors;
}
/// The first four. All zero where there are fewer.
inline engine::Vector4 Vector4FromArray(std::span<const float> values) {
    return values.size() < 4 ? engine::Vector4() : engine::Vector4{values[0], values[1], values[2], values[3]};
}
inline std::array<float, 4> FloatsFromVector4(engine::Vector4 vector) {
    return {vector.x, vector.y, vector.z, vector.w};
}
inline std::vector<float> FloatsFromVector4Array(std::span<const engine::Vector4> vectors) {
    std::vector<float> values;
    for (engine::Vector4 vector : vectors) values.insert(values.end(), {vector.x, vector.y, vector.z, vector.w});
    return values;
}

inline void SetTexture(engine::PropertyId id, engine::Material& material, engine::Handle<engine::Texture> texture) {
    material.SetTexture(id, texture);
}
inline engine::Handle<engine::Texture> GetTexture(const engine::Material& material, engine::PropertyId id) {
    return material.GetTexture(id);
}

/// An older renderer was asked these too, and always answered so.
inline void SetList(engine::Material&, std::span<const float>) {}
inline bool IsShaderReady(const engine::Shader*) {
    return true;
}
inline engine::Texture* FindTexture(std::string_view /*name*/) {
    return nullptr;
}

}  // namespace RenderProxy

/// Sprites by name.
class SpriteHolder : public core::TrackedObject {
public:
    SpriteHolder() : TrackedObject("") {}
    std::map<std::string, engine::Handle<engine::Sprite>> sprites;
};

}  // namespace render
