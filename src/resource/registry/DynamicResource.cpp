#include "resource/registry/DynamicResource.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/ServerConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"

namespace resource {

using core::FrameworkLog;

ENGINE_DEFINE(DynamicSource, engine::Record, "Tessark.ResourceSystem.DynamicSource") {}
ENGINE_DEFINE(DynamicResource, ResourceItem, "Tessark.ResourceSystem.DynamicResource") {}

DynamicResource::DynamicResource(ResInfoPtr info)
    : ResourceItem(std::move(info)),
      source_(std::dynamic_pointer_cast<DynamicSource>(m_resInfo->m_userData.AsRecord())) {
    if (!source_) source_ = std::make_shared<DynamicSource>();
}

const std::string& DynamicResource::FullUrl() {
    if (!source_->download) return source_->path;
    const std::vector<std::string>& addresses = source_->download->addresses;
    const auto inUse = static_cast<std::size_t>(std::max(core::ServerConfig::s_nCurUseHttpUrl, 0));
    m_strFullUrl = addresses.empty() ? "" : addresses[inUse % addresses.size()];
    return m_strFullUrl;
}

void DynamicResource::OnLoadFinished() {
    ResourceItem::OnLoadFinished();
    finished_ = true;
}

int DynamicResMgr::AllocDynamicId() {
    constexpr int kCount = kLastId - kFirstId + 1;
    for (int i = 0; i < kCount; ++i) {
        lastId_ = lastId_ >= kFirstId && lastId_ < kLastId ? lastId_ + 1 : kFirstId;
        if (IsDynamicIdFree(lastId_)) return lastId_;
    }
    return lastId_ = 0;
}

bool DynamicResMgr::IsDynamicIdFree(int id) const {
    return id >= kFirstId && id <= kLastId && !GetLoadedResources().contains(id) && !GetWaitingResources().contains(id);
}

bool DynamicLoad::Start(const std::string& label, std::shared_ptr<DynamicSource> source,
                        const StreamReadyCallback& callback, int priority, bool pop) {
    ResourceManager& resources = *ResourceManager::Instance;
    if (core::GameConfig::s_bIsFlash) engine::Log::Error("Flash Platform not support!");
    if (core::GameConfig::s_bIsFlash || running_) return false;
    if (!callback) {
        FrameworkLog::Warning(source->download ? "请求下载kq资源的时候，不准不处理完kq成回调！"
                                               : "请求动态资kq源的时候，不准不处理kq完成回调！");
        return false;
    }
    auto* manager = static_cast<DynamicResMgr*>(resources.GetManager(ResType::eDynamic));
    if (!manager) engine::Log::Error("dyMgr is null");
    const int id = manager ? manager->AllocDynamicId() : 0;
    if (id == 0) return false;

    auto resource = std::static_pointer_cast<DynamicResource>(resources.LoadResourceById(
        {.id = id, .priority = priority, .userData = source}, {this, &DynamicLoad::OnEnded}));
    if (!resource) return false;
    resource->AddFailedEvent({this, &DynamicLoad::OnEnded});
    resource->IsPopStream = pop;
    FrameworkLog::Log("dyResId can use " + std::to_string(id));
    label_ = label;
    callback_ = callback;
    running_ = std::move(resource);
    return true;
}

void DynamicLoad::OnEnded(const ResourcePtr& resource) {
    StreamPtr stream = running_->IsPopStream ? running_->PopStream() : running_->Stream();
    if (!stream)
        FrameworkLog::Warning((running_->IsHttp() ? "http dynamic res not found " : "dynamic res not found ") + label_);
    ReleaseFinished();
    running_ = nullptr;
    finished_ = resource;
    // It may start the next load.
    std::exchange(callback_, {})(stream);
}

void DynamicLoad::ReleaseFinished() {
    if (ResourcePtr resource = std::exchange(finished_, nullptr)) ResourceManager::Instance->UnloadResource(resource);
}

}  // namespace resource
