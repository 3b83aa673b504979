/*
 * Builds small binary inputs for tests and stands in for the registries that the tested code looks
 * things up in. The first helpers make bytes or wrap them in a stream; Written goes the other way
 * and catches what a writer puts out. The fakes answer from a few fixed values and keep public
 * counters and handles, so a test can see afterwards what was passed to them.
 */
#pragma once

#include <bit>
#include <string>

#include "core/config/ConfigNames.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "data/table/Bytes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "resource/items/ResourceItem.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/questions/TextureRegistry.h"

namespace resource {

using data::Int;
using data::operator+;
using data::Text;

// Each float goes in as its bit pattern, so 1.0f becomes Int(0x3F800000).
inline core::Bytes Floats(std::initializer_list<float> values) {
    core::Bytes bytes;
    for (float value : values) bytes = bytes + Int(std::bit_cast<std::uint32_t>(value));
    return bytes;
}
inline core::Bytes Short(std::uint32_t value) {
    core::Bytes bytes = Int(value);
    // Keeps the first two of the four bytes, which preserves the value only below 65536 and with
    // the low byte in front.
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

/// The registry of shaders while it lives: one shader and two properties.
class FakeShaders : public ShaderRegistry {
public:
    static constexpr int kShader = 5, kTextureKey = 71, kColorKey = 72;

    engine::Handle<engine::Shader> GetShader(int id) override {
        return id == kShader ? engine::Shader::Find("tessark/3d/normal/opaque/texture") : nullptr;
    }
    void SetShaderBundle(engine::Handle<engine::AssetBundle> given) override { bundle = given; }
    void AddShader(engine::Handle<engine::Shader>) override { ++added; }
    int ShaderCount() const override { return added; }
    // Notes the length without reading the stream, and reports failure for an empty one.
    bool ReadPropertyKeys(core::QelmarStream& stream) override { return (keyBytes = stream.Length()) > 0; }
    std::string GetPropertyName(int key) const override {
        return key == kTextureKey ? "_MainTex" : key == kColorKey ? "_Color" : "";
    }

    engine::Handle<engine::AssetBundle> bundle;
    int added = 0;
    std::size_t keyBytes = 0;

private:
    // Declared last, so it is built after the fields above and destroyed before them.
    core::Provided<ShaderRegistry> provided_{*this};
};

/// The registries of shaders and textures: those shaders, and the texture that stands in for others.
class FakeRegistries : public FakeShaders, public BuiltinTextures {
public:
    FakeRegistries() { pink->name = core::ConfigNames::kPink; }
    void SetBuiltinTexture(const std::string&, engine::Handle<engine::Texture>) override {}
    // A name other than that of the pink texture gives an empty handle.
    engine::Handle<engine::Texture> GetBuiltinTexture(const std::string& name) const override {
        return name == pink->name ? pink : engine::Handle<engine::Texture>();
    }

    engine::Handle<engine::Texture> pink = engine::Create<engine::Texture2D>();

private:
    core::Provided<BuiltinTextures> provided_{*this};
};

}  // namespace resource
