/*
 * Loads one texture by one of two routes and hands the same object to whoever instantiates it.
 * Format picks the route: engine platforms get a bundle, whose asset arrives in OnAssetLoaded,
 * while others get bytes, which ParseInWorker feeds to a loader and OnLoadFinished turns into
 * texture_. When a bundle fails, a builtin texture fills the gap. isOwn_ tells a registered bundle
 * texture from the rest, and ReleaseAssets depends on it.
 */
#include "resource/template/TextureResource.h"

#include "core/config/ConfigNames.h"
#include "core/config/PlatformHolder.h"
#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/questions/TextureRegistry.h"

namespace resource {

using core::PlatformType;
using engine::Texture2D;

ENGINE_DEFINE(TextureResource, ResourceItem, "Tessark.ResourceSystem.TextureResource") {}
ENGINE_DEFINE(UITextureResource, TextureResource, "Tessark.ResourceSystem.UITextureResource") {}

ResFormat TextureResource::Format() const {
    switch (core::PlatformHolder::EngineRuntimePlatform()) {
        case PlatformType::eAndroid:
        case PlatformType::eIOS:
        case PlatformType::eWindows:
        case PlatformType::eWebGLEngine:
            return {.file = ResFormat::eBundle, .isCompressed = false};
        default:
            return {.file = ResFormat::eBytes, .isCompressed = false, .parsing = ResFormat::eInWorker};
    }
}

ResFormat UITextureResource::Format() const {
    ResFormat format = TextureResource::Format();
    format.keepsBundle = true;
    return format;
}

void TextureResource::ParseInWorker() {
    // Without data no loader is made, so OnLoadFinished finds nothing to take and IsLoaded stays
    // false.
    if (!m_dataStream || m_dataStream->Length() == 0)
        return engine::Log::Error("纹理资源数据空，请检查资源" + m_resInfo->name());
    loader_ = std::make_shared<TextureLoader>(name(), m_dataStream, ResID());
    loader_->ParseStep(0, 0);
}

void TextureResource::OnLoadFinished() {
    if (!texture_ && loader_) {
        texture_ = loader_->GetTexture();
        if (!texture_)
            engine::Log::Error("资源文件已损坏，请检查资源" + name() + " " +
                               ResKindUtil::GetKindName(m_resInfo->m_Type));
    }
    ResourceItem::OnLoadFinished();
}

void TextureResource::OnAssetLoaded(engine::Object* asset) {
    // The first texture wins, since it is the one registered and later released. Assets of other
    // types are passed over; the asset itself must not be null.
    if (texture_ || !asset->GetType().Is(engine::TypeOf<Texture2D>())) return;
    texture_ = static_cast<Texture2D*>(asset);
    isOwn_ = true;
    core::Ask<TextureRegistry>().RegisterTexture(texture_, ResID(), name());
}

void TextureResource::OnAssetBundleFailed() {
    if (texture_) return;
    if (m_resInfo)
        core::FrameworkLog::Warning("纹理 " + name() + "(" + std::to_string(ResID()) + ")原纹理加载失败, 使用容错纹理");
    engine::Object* pink = core::Ask<BuiltinTextures>().GetBuiltinTexture(std::string(core::ConfigNames::kPink)).Peek();
    // isOwn_ stays false here: the builtin texture is shared, and ReleaseAssets must not give it
    // back to the registry.
    if (pink && pink->GetType().Is(engine::TypeOf<Texture2D>())) texture_ = static_cast<Texture2D*>(pink);
}

engine::Value TextureResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    return texture_;
}

void TextureResource::ReleaseAssets() {
    if (loader_) loader_->Destroy();
    // Reads isOwn_ and texture_ before they are cleared below.
    if (isOwn_) core::Ask<TextureRegistry>().ReleaseTexture(ResID(), texture_);
    loader_.reset();
    texture_ = nullptr;
    isOwn_ = false;
}

}  // namespace resource
