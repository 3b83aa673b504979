#pragma once

#include "resource/items/ResourceItem.h"

namespace engine {
class Texture2D;
}

namespace resource {

class TextureLoader;

/// One texture, which all share.
///
/// Devices get it as an asset of a bundle, browsers in the framework's own format, which a worker reads.
class TextureResource : public ResourceItem {
    ENGINE_TYPE(TextureResource);

public:
    using ResourceItem::ResourceItem;
    ResFormat Format() const override;
    bool IsLoaded() const override { return static_cast<bool>(texture_); }

    void ParseInWorker() override;
    bool Parse() override { return IsLoaded(); }
    void OnLoadFinished() override;
    void OnAssetLoaded(engine::Object* asset) override;
    /// Takes the texture that stands in for missing ones.
    void OnAssetBundleFailed() override;
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    engine::Handle<engine::Texture2D> texture_;
    bool isOwn_ = false;
    std::shared_ptr<TextureLoader> loader_;
};

/// Keeps its bundle open.
class UITextureResource : public TextureResource {
    ENGINE_TYPE(UITextureResource);

public:
    using TextureResource::TextureResource;
    ResFormat Format() const override;
};

}  // namespace resource
