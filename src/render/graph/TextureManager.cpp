/*
 * Keeps render textures by name, temporary ones in a list and resource textures by id, and ends
 * each kind in its own way. Named ones are destroyed, temporary ones go back to the engine's pool,
 * and resource textures pass through resource::DestroyAsset. A release takes the matching entry
 * out of its table, so UnInitSingleton finds what was not given back. That last pass destroys
 * textures whose raw pointers callers may still hold, so it has to come after their last use.
 */
#include "render/graph/TextureManager.h"

#include <algorithm>

#include "core/enums/ServiceTypes.h"
#include "core/log/Errors.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceItem.h"

namespace render {

using engine::Handle;
using engine::RenderTexture;
using engine::Texture;

ENGINE_DEFINE(TextureManager, core::Singleton, "Tessark.CommonSystem.Graph.TextureEx.TextureManager") {
    type.Method("CreateRenderTexture", &TextureManager::CreateRenderTexture)
        .Method("ReleaseRenderTexture", &TextureManager::ReleaseRenderTexture)
        .Method("GetTemporaryRenderTexture", &TextureManager::GetTemporaryRenderTexture)
        .Method("ReleaseTemporaryRenderTexture", &TextureManager::ReleaseTemporaryRenderTexture)
        .Method("DistortionTexture", &TextureManager::DistortionTexture)
        .Method("DistortionAlphaTexture", &TextureManager::DistortionAlphaTexture)
        .Method("SetDistortionTexture", &TextureManager::SetDistortionTexture)
        .Method("SetDistortionAlphaTexture", &TextureManager::SetDistortionAlphaTexture)
        .Method("NormalTexCount", &TextureManager::NormalTexCount)
        .Method("RenderTexCount", &TextureManager::RenderTexCount);
}

TextureManager::TextureManager()
    : Service(false, core::SingletonUpdateType::eTextureSingleton, core::eTextureSingleton) {}
RenderTexture* TextureManager::CreateRenderTexture(int width, int height, const std::string& name) {
    constexpr int kDepthBits = 24;
    // The lookup makes an empty entry for a new name, and the reference then takes the new
    // texture. The test is on the handle, so a name whose entry is empty can be filled.
    Handle<RenderTexture>& place = renderTextures_[name];
    if (place) throw engine::ArgumentError("there is a texture " + name + " already");
    place = engine::Create<RenderTexture>(width, height, kDepthBits, engine::RenderTextureFormat::DefaultHdr);
    place->name = name;
    return place.Get();
}

void TextureManager::ReleaseRenderTexture(const std::string& name) {
    // The entry leaves the table before its texture is destroyed, so the name is free and the
    // table keeps no handle to a dead texture.
    if (const auto found = renderTextures_.extract(name); !found.empty()) engine::DestroyImmediate(found.mapped());
}

RenderTexture* TextureManager::CreateCustomRenderTexture(int, int, const std::string&) {
    throw core::AbstractMethodError();
}

RenderTexture* TextureManager::GetTemporaryRenderTexture(int width, int height, int depthBits,
                                                         engine::RenderTextureFormat format) {
    temporary_.push_back(RenderTexture::GetTemporary(width, height, depthBits, format));
    return temporary_.back().Get();
}

void TextureManager::ReleaseTemporaryRenderTexture(Handle<RenderTexture> texture) {
    // One entry goes per call, so a second release of a texture that was taken once finds nothing
    // and the pool doesn't get it twice.
    const auto found = std::ranges::find(temporary_, texture);
    if (!texture || found == temporary_.end()) return;
    temporary_.erase(found);
    RenderTexture::ReleaseTemporary(texture.Get());
}

void TextureManager::RegisterTexture(Handle<Texture> texture, int id, const std::string&) {
    // A later texture with the same id replaces the entry; the earlier one is not ended here.
    textures_[id] = texture;
}

void TextureManager::ReleaseTexture(int id, Handle<Texture> texture) {
    // Both id and texture must match. If id 7 was registered with A and then with B, releasing A
    // leaves B's entry in place, yet A still goes to DestroyAsset.
    if (const auto found = textures_.find(id); found != textures_.end() && found->second == texture)
        textures_.erase(found);
    resource::DestroyAsset(texture);
}

void TextureManager::UnInitSingleton() {
    distortion_ = distortionAlpha_ = {};
    for (Handle<RenderTexture> texture : temporary_)
        if (texture) RenderTexture::ReleaseTemporary(texture.Get());
    temporary_.clear();
    auto endAll = [](auto& textures) {
        for (const auto& [key, texture] : textures) {
            if (!texture) continue;
            engine::Log::Warning("游戏退出未释放贴图--" + texture->name);
            engine::DestroyImmediate(texture);
        }
        textures.clear();
    };
    endAll(textures_);
    endAll(renderTextures_);
}

}  // namespace render
