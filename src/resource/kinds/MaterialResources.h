#pragma once

#include "resource/items/ResourceItem.h"

namespace engine {
class Material;
}

namespace resource {

class ResourceCollector;

/// One material, which all share. Its textures are the resources that it needs.
class MaterialResource : public ResourceItem {
    ENGINE_TYPE(MaterialResource);

public:
    using ResourceItem::ResourceItem;
    ResFormat Format() const override;
    bool IsLoaded() const override { return static_cast<bool>(material_); }
    void SetStream(StreamPtr stream) override;
    /// Without data there is no material, and so the load fails; that was logged.
    bool Parse() override;
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    engine::Handle<engine::Material> material_;
    std::shared_ptr<ResourceCollector> collector_;
};

/// The client's shaders. They go to the registry of shaders and stay there, whatever becomes of the resource.
class ShaderResource : public ResourceItem {
    ENGINE_TYPE(ShaderResource);

public:
    using ResourceItem::ResourceItem;
    /// That the registry had at the last parse.
    static inline int s_nShaderCount = 0;

    ResFormat Format() const override {
        return {.file = ResFormat::eBundle, .isCompressed = false, .keepsBundle = true};
    }
    bool IsLoaded() const override;
    void LoadAllAssets(engine::AssetBundle& bundle) override;
    void OnAssetLoaded(engine::Object* asset) override;
    bool Parse() override;
    void Destroy() override { isBundleGiven_ = false; }

private:
    bool isBundleGiven_ = false;
};

}  // namespace resource
