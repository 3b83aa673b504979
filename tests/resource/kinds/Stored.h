#pragma once

#include <bit>
#include <string>

#include "core/config/ConfigNames.h"
#include "core/stream/QelmarStream.h"
#include "data/table/Bytes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "resource/base/ResourceHooks.h"

namespace resource {

using data::Int;
using data::operator+;
using data::Text;

inline core::Bytes Floats(std::initializer_list<float> values) {
    core::Bytes bytes;
    for (float value : values) bytes = bytes + Int(std::bit_cast<std::uint32_t>(value));
    return bytes;
}
inline core::Bytes Short(std::uint32_t value) {
    core::Bytes bytes = Int(value);
    bytes.resize(2);
    return bytes;
}
inline StreamPtr StreamOf(core::Bytes bytes) {
    return std::make_shared<core::QelmarStream>(std::move(bytes));
}
/// What a writer gives.
template <class Write>
core::Bytes Written(Write write) {
    core::QelmarStream stream;
    write(stream);
    return *stream.GetMemoryStream();
}

/// The registries of shaders and textures: one shader, two properties, and the texture that stands in for others.
struct FakeRegistries {
    static constexpr int kShader = 5, kTextureKey = 71, kColorKey = 72;

    FakeRegistries() {
        pink->name = core::ConfigNames::kPink;
        ResourceHooks::GetShader = [](int id) {
            return engine::Handle(id == kShader ? engine::Shader::Find("tessark/3d/normal/opaque/texture") : nullptr);
        };
        ResourceHooks::GetPropertyName = [](int key) {
            return std::string(key == kTextureKey ? "_MainTex" : key == kColorKey ? "_Color" : "");
        };
        ResourceHooks::GetBuiltinTexture = [this](const std::string& name) -> engine::Handle<engine::Texture> {
            return name == pink->name ? pink : engine::Handle<engine::Texture>();
        };
    }
    ~FakeRegistries() {
        ResourceHooks::GetShader = nullptr;
        ResourceHooks::GetPropertyName = nullptr;
        ResourceHooks::GetBuiltinTexture = nullptr;
    }

    engine::Handle<engine::Texture> pink = engine::Create<engine::Texture2D>();
};

}  // namespace resource
