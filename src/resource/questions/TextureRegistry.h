#pragma once

#include <string>

#include "engine/objects/Handle.h"

namespace engine {
class Texture;
}

namespace resource {

/// What the resources ask of the registry of textures: `core::Ask<TextureRegistry>()`. Main thread only.
class TextureRegistry {
public:
    virtual ~TextureRegistry() = default;

    virtual void RegisterTexture(engine::Handle<engine::Texture> texture, int id, const std::string& name) = 0;
    /// Forgets the texture and ends it with DestroyAsset.
    virtual void ReleaseTexture(int id, engine::Handle<engine::Texture> texture) = 0;
    /// What distorts the picture, and its alpha. None takes it back.
    virtual void SetDistortionTexture(engine::Handle<engine::Texture> texture) = 0;
    virtual void SetDistortionAlphaTexture(engine::Handle<engine::Texture> texture) = 0;

    /// Only ends released textures.
    static TextureRegistry& Nobody();
};

/// The textures that stand in for missing ones, and the like, by the names of core::ConfigNames. The cameras'
/// system keeps them. Main thread only.
class BuiltinTextures {
public:
    virtual ~BuiltinTextures() = default;

    virtual void SetBuiltinTexture(const std::string& name, engine::Handle<engine::Texture> texture) = 0;
    /// None where there is none.
    virtual engine::Handle<engine::Texture> GetBuiltinTexture(const std::string& name) const = 0;

    static BuiltinTextures& Nobody();
};

}  // namespace resource
