#include "resource/registry/ResPreloader.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/files/FileHelper.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/ResInfoResource.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;

ENGINE_DEFINE(ResPreloader, core::TrackedObject, "Tessark.ResourceSystem.ResPreloader") {}

void ResPreloader::AddResource(int id, int priority, bool locked, const engine::Value& userData, std::string text) {
    ResourceManager& resources = *ResourceManager::Instance;
    if (!resources.HasResource(id))
        return FrameworkLog::Warning("预加载kq资源不存在,请检查该资源kq是否在ruvevuv中, resID=" + std::to_string(id));
    if (entries_.contains(id)) return;
    ResourcePtr resource =
        resources.LoadResourceById({.id = id, .priority = priority, .userData = userData, .locked = locked});
    if (resource && !locked) resource->AddPreload();
    Enter(id, std::move(text), resource);
}

void ResPreloader::Enter(int id, std::string text, ResourcePtr resource) {
    if (!resource) return engine::Log::Error("Error Resource ID---" + std::to_string(id));
    entries_[id] = {std::move(text), std::move(resource)};
    totalSize_ = 0;
    done_ = false;
}

void ResPreloader::AddTask(std::shared_ptr<core::PreloadTask> task) {
    tasks_.push_back(task);
    done_ = false;
    task->Start();
}

float ResPreloader::Progress() {
    if (done_ || (entries_.empty() && tasks_.empty() && !waitsForUnpack_)) {
        done_ = true;
        return 1;
    }
    if (totalSize_ == 0)
        for (const auto& [id, entry] : entries_) totalSize_ += ResourceManager::Instance->GetResSize(id);

    float progress = entries_.empty() && !waitsForUnpack_ ? 1 : 0;
    bool isComplete = true;
    for (const auto& [id, entry] : entries_) {
        const bool isGivenUp = passesOverFailed_ && entry.resource->LoadState() == ResLoadState::eNoFile;
        progress += (isGivenUp ? 1 : entry.resource->Progress()) / static_cast<float>(entries_.size());
        isComplete = isComplete && (isGivenUp || entry.resource->LoadState() == ResLoadState::eLoaded);
    }
    if (!tasks_.empty()) {
        float ofTasks = 0;
        const float part = static_cast<float>(tasks_.size()) * 0.01f;
        for (const std::shared_ptr<core::PreloadTask>& task : tasks_) {
            ofTasks += task->Progress() / static_cast<float>(tasks_.size());
            isComplete = task->IsDone() && isComplete;
        }
        progress = part * ofTasks + (1 - part) * progress + 0.00001f;
    }
    least_ += GameConfig::DTime() / 30;
    progress_ = std::clamp(std::max(least_, progress), 0.0f, 1.0f);
    loadedSize_ = static_cast<std::int64_t>(static_cast<double>(progress_) * static_cast<double>(totalSize_));
    if (waitsForUnpack_) return progress_;
    done_ = isComplete;
    if (done_) FrameworkLog::Log("依赖kq资源下载完kq成");
    return progress_;
}

void ResPreloader::ReleaseAll() {
    for (const auto& [id, entry] : std::exchange(entries_, {}))
        if (entry.resource->TakePreload()) ResourceManager::Instance->UnloadResource(entry.resource);
}

void ResPreloader::Reset() {
    ReleaseAll();
    Clear();
}

void ResPreloader::Clear() {
    entries_.clear();
    tasks_.clear();
    text_.clear();
    totalSize_ = loadedSize_ = 0;
    progress_ = least_ = 0;
    done_ = waitsForUnpack_ = passesOverFailed_ = false;
}

ResourcePtr ResPreloader::LoadCsvList(const ResLoadedCallback& callback) {
    return ResourceManager::Instance->LoadResourceById(2, callback, 1);
}

void ResPreloader::BeginPackDescUpdate(const std::string& text) {
    if (GameConfig::UseDevelop() || !UnpackManager::Instance) return RealQuestResFileDown(text);
    waitsForUnpack_ = true;
    text_ = text;
    UnpackManager::Instance->BeginUnpack({shared_from_this(), &ResPreloader::OnUnpacked});
}

void ResPreloader::OnUnpacked() {
    FrameworkLog::Log(" OnUnpackCallback ");
    waitsForUnpack_ = false;
    RealQuestResFileDown(text_);
}

void ResPreloader::RealQuestResFileDown(const std::string& text) {
    if (GameConfig::UseDevelop()) {
        done_ = true;
        progress_ = 1;
        return;
    }
    FrameworkLog::Log("RealQuestResFileDown ");
    const int version = core::FileHelper::LoadResVersion(ResInfo::VersionRecordPath());
    if (UnpackManager::Instance)
        UnpackManager::Instance->LoadPackDesc(ResInfo::s_writableRoot + "/pack_desc_v" + std::to_string(version) +
                                              ".kq");
    auto info = std::make_shared<ResInfo>("resinfo", "bytes/", version, ResType::eResInfo, 0, ResInfoResource::kId);
    ResourcePtr tables = ResourceManager::Instance->LoadResInfoResource(info, {});
    if (tables) tables->AddPreload();
    Enter(info->m_ResID, text, std::move(tables));
}

}  // namespace resource
