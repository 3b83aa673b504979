/*
 * Implements resource kinds that differ in when they count as loaded and in what they keep. Custom
 * data counts while its stream is there or once loading has finished with one, tables go to the
 * registry, and a video keeps one clip from which instances are made. Parse, OnAssetLoaded and
 * OnLoadFinished set the flags behind IsLoaded.
 */
#include "resource/kinds/DataResources.h"

#include "core/config/GameConfig.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/TableConfig.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/video/VideoPlayer.h"

namespace resource {

using core::GameConfig;
using engine::VideoClip;

ENGINE_DEFINE(CustomResource, ResourceItem, "Tessark.ResourceSystem.CustomResource") {}
ENGINE_DEFINE(CsvListResource, ResourceItem, "Tessark.ResourceSystem.CsvListResource") {}
ENGINE_DEFINE(VideoResource, ResourceItem, "Tessark.ResourceSystem.VideoResource") {}
ENGINE_DEFINE(MergerResource, ResourceItem, "Tessark.ResourceSystem.MergerResource") {}

void CustomResource::OnLoadFinished() {
    // Noted before the base call, so that IsLoaded no longer depends on the stream afterwards.
    isFinished_ = m_dataStream != nullptr;
    ResourceItem::OnLoadFinished();
}

void CustomResource::ReleaseAssets() {
    isFinished_ = false;
    engine::Log::Info("_DestoryRes ");
}

bool CsvListResource::Parse() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    if (!tables || !m_dataStream || m_dataStream->Length() == 0) return false;
    try {
        // A false result leaves the stream open but still counts as loaded. An exception makes
        // Parse fail.
        if (tables->LoadPack(*m_dataStream, m_bReloading)) m_dataStream->Close();
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("加载策划表时出现错误") + error.what());
        return false;
    }
    if (!GameConfig::UseDevelop() && data::TableConfig::s_bLoadAllCsv) tables->ReleaseAll();
    isFinished_ = true;
    return true;
}

ResFormat VideoResource::Format() const {
    ResFormat format = ResFormat::Data();
    format.file = IsUseUrl()                 ? ResFormat::eBytes
                  : GameConfig::UseDevelop() ? ResFormat::eBundle
                                             : ResFormat::eBytesInBundle;
    return format;
}

void VideoResource::OnAssetLoaded(engine::Object* object) {
    // The first clip stays, whatever arrives later.
    if (clip_) return;
    if (!GameConfig::UseDevelop() && object->GetType().Is(engine::TypeOf<engine::AssetBundle>()))
        object = static_cast<engine::AssetBundle*>(object)->LoadAsset(name());
    // The lookup in the bundle may have found nothing, hence the test for null before the type.
    if (object && object->GetType().Is(engine::TypeOf<VideoClip>())) clip_ = static_cast<VideoClip*>(object);
    isLoaded_ = static_cast<bool>(clip_);
}

bool VideoResource::Parse() {
    // A video with an address needs no clip, so nothing else would mark it as loaded.
    if (IsUseUrl()) isLoaded_ = true;
    return true;
}

engine::Value VideoResource::Instantiate(core::CameraLayer) {
    // Development runs hand out the clip itself; otherwise each instance is a new clip over the
    // same File().
    if (!clip_ || GameConfig::UseDevelop()) return clip_;
    auto* copy = engine::Create<VideoClip>(clip_->File());
    copy->name = clip_->name;
    return copy;
}

void VideoResource::ReleaseInstance(const engine::Value& instance) {
    ResourceItem::ReleaseInstance(instance);
    // Only copies are destroyed here. The clip itself stays until ReleaseAssets.
    if (!(instance.AsObject() == clip_)) DestroyAsset(instance.AsObject());
}

void VideoResource::ReleaseAssets() {
    DestroyAsset(clip_);
    clip_ = nullptr;
    isLoaded_ = false;
}

MergerResource::MergerResource(ResInfoPtr info) : ResourceItem(std::move(info)) {
    engine::Log::Error("逻辑错误已经被删除的资源");
}

}  // namespace resource
