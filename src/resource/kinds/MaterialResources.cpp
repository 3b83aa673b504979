/*
 * Loads materials and shaders as resources. A material's stream goes to a ResourceCollector
 * together with the dependencies that serve as its textures; Parse then makes the material, and
 * every instance is that same one. Shaders are handed to the shader registry, either one by one or
 * as a whole bundle.
 */
#include "resource/kinds/MaterialResources.h"

#include "core/config/PlatformHolder.h"
#include "core/service/Provided.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/questions/ShaderRegistry.h"

namespace resource {

ENGINE_DEFINE(MaterialResource, ResourceItem, "Tessark.ResourceSystem.MaterialResource") {}
ENGINE_DEFINE(ShaderResource, ResourceItem, "Tessark.ResourceSystem.ShaderResource") {}

ResFormat MaterialResource::Format() const {
    ResFormat format = ResFormat::Data();
    format.isCompressed = ResFormat::CompressesTemplates();
    return format;
}

// The dependencies are collected here, so they have to be in place before the stream is set. An
// earlier collector is destroyed along with its material.
void MaterialResource::SetStream(StreamPtr stream) {
    ResourceItem::SetStream(std::move(stream));
    if (!m_dataStream) return;
    if (m_dataStream->Length() == 0) return engine::Log::Error("资源不kq存在 资源" + name());
    if (collector_) collector_->Destroy();
    collector_ = std::make_shared<ResourceCollector>(name(), m_dataStream);
    for (const ResourcePtr& resource : m_dependencies.Resources()) collector_->AddResource(resource);
}

// True without a collector too; material_ then stays as it was, and IsLoaded goes by that.
bool MaterialResource::Parse() {
    if (!collector_) return true;
    collector_->ParseStep(0, 0);
    if (collector_->IsVaild()) material_ = collector_->GetMaterial();
    return collector_->IsVaild();
}

engine::Value MaterialResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    return material_;
}

// The collector ends the material; material_ is only a handle to the same object.
void MaterialResource::ReleaseAssets() {
    if (collector_) collector_->Destroy();
    collector_ = nullptr;
}

// The count is static, so one parse that found shaders in the registry counts for every shader
// resource.
bool ShaderResource::IsLoaded() const {
    return (isBundleGiven_ && ResourceConfig::s_bKeepKindBundle) || s_nShaderCount > 0;
}

// When bundles are kept, the registry gets the bundle itself and no shader is loaded here.
void ShaderResource::LoadAllAssets(engine::AssetBundle& bundle) {
    if (!ResourceConfig::s_bKeepKindBundle) return ResourceItem::LoadAllAssets(bundle);
    core::Ask<ShaderRegistry>().SetShaderBundle(&bundle);
    isBundleGiven_ = true;
}

void ShaderResource::OnAssetLoaded(engine::Object* asset) {
    if (asset->GetType().Is(engine::TypeOf<engine::Shader>()))
        core::Ask<ShaderRegistry>().AddShader(static_cast<engine::Shader*>(asset));
}

bool ShaderResource::Parse() {
    s_nShaderCount = core::Ask<ShaderRegistry>().ShaderCount();
    return true;
}

}  // namespace resource
