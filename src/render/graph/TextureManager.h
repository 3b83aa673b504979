#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "core/objects/Service.h"
#include "core/service/Provided.h"
#include "engine/graphics/RenderTexture.h"
#include "resource/questions/TextureRegistry.h"

namespace render {

struct DisplayBitmap;

/// Keeps the books of the textures that the client makes itself, so that none is left over.
///
/// Owners give back what they took. What is still here at the end is logged by name, and ended. Main thread only.
class TextureManager : public core::Service<TextureManager>, public resource::TextureRegistry {
    ENGINE_TYPE(TextureManager);

public:
    TextureManager();

    // ---- Textures to draw into ----

    /// With depth. Belongs to the registry, under its name, until ReleaseRenderTexture. Throws engine::ArgumentError
    /// for a name that is taken.
    engine::RenderTexture* CreateRenderTexture(int width, int height, const std::string& name);
    /// Ends it. An unknown name does nothing.
    void ReleaseRenderTexture(const std::string& name);

    /// From the engine's pool, until ReleaseTemporaryRenderTexture, which leaves alone what didn't come from here.
    engine::RenderTexture* GetTemporaryRenderTexture(
        int width, int height, int depthBits = 0,
        engine::RenderTextureFormat format = engine::RenderTextureFormat::Default);
    void ReleaseTemporaryRenderTexture(engine::Handle<engine::RenderTexture> texture);

    /// For registries of another kind. This one throws core::AbstractMethodError, and makes nothing of bitmaps.
    virtual engine::RenderTexture* CreateCustomRenderTexture(int width, int height, const std::string& name);
    engine::Texture* CreateTexture() { return nullptr; }
    engine::Texture* RegisterBitmapTexture(const DisplayBitmap&, int /*id*/, const std::string& /*name*/) {
        return nullptr;
    }

    // ---- Textures of resources ----

    void RegisterTexture(engine::Handle<engine::Texture> texture, int id, const std::string& name) override;
    /// Ends the texture, but not in development runs, where assets belong to the editor. A later one with the same
    /// id stays.
    void ReleaseTexture(int id, engine::Handle<engine::Texture> texture) override;

    /// What distorts the picture, and its alpha; none until the resources have brought them.
    engine::Handle<engine::Texture> DistortionTexture() const { return distortion_; }
    engine::Handle<engine::Texture> DistortionAlphaTexture() const { return distortionAlpha_; }
    void SetDistortionTexture(engine::Handle<engine::Texture> texture) override { distortion_ = texture; }
    void SetDistortionAlphaTexture(engine::Handle<engine::Texture> texture) override { distortionAlpha_ = texture; }

    /// For developers' panels. Temporary ones don't count.
    int NormalTexCount() const { return static_cast<int>(textures_.size()); }
    int RenderTexCount() const { return static_cast<int>(renderTextures_.size()); }

    void InitSingleton() override {}
    void UnInitSingleton() override;

private:
    engine::Handle<engine::Texture> distortion_, distortionAlpha_;
    std::unordered_map<int, engine::Handle<engine::Texture>> textures_;
    std::unordered_map<std::string, engine::Handle<engine::RenderTexture>> renderTextures_;
    std::vector<engine::Handle<engine::RenderTexture>> temporary_;
    core::Provided<resource::TextureRegistry> provided_{*this};
};

}  // namespace render
