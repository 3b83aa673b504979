/*
 * Finishes an update by switching to the new table of resources and reading again those that
 * stayed loaded. Begin starts the table load; Update then takes one step a frame through
 * eWaitResinfo, eUpdateResinfo and eUpdatePreloadProcess up to eUpdated. OnTablesRead fills the
 * queue that ReloadNext empties, and only with the queue empty is the version recorded through
 * onInstalled and the preload processes told. A missing or unreadable table, or an exception from
 * those last steps, ends in run_.Fail.
 */
#include "resource/update/ResInfoReload.h"

#include <algorithm>
#include <filesystem>

#include "core/language/PreloadTask.h"
#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/questions/UnpackManager.h"

namespace resource {

using core::FrameworkLog;

namespace {

/// Where the update has brought another file for it.
void Reload(int id) {
    ResourceManager& manager = *ResourceManager::Instance;
    ResourcePtr resource = manager.GetLoadedResource(id);
    if (!resource) return;
    // Gives back what GetLoadedResource took, on the early return below as well as at the end.
    std::unique_ptr<ResourcePtr, void (*)(ResourcePtr*)> giveBack(
        &resource, [](ResourcePtr* taken) { ResourceManager::Instance->UnloadResource(*taken); });
    const std::string path = manager.GetResInfo(id)->GetPackFilePath();
    std::error_code none;
    // The resource keeps the info it was loaded with, so equal paths mean that the new table names
    // the same file and there is nothing to read.
    if (path == resource->Info()->GetPackFilePath() || !std::filesystem::exists(path, none)) return;
    resource->SetReloading(true);
    bool isRead = false;
    engine::Guard("the update of a resource", [&] {
        resource->SetStream(std::make_shared<core::QelmarStream>(engine::File::ReadBytes(path)));
        isRead = resource->Parse();
    });
    resource->SetReloading(false);
    if (isRead && resource->IsLoaded())
        FrameworkLog::Log("eleRes is ok");
    else
        engine::Log::Error("更新配置失败:" + path);
}

}  // namespace

void ResInfoReload::Begin(int version) {
    version_ = version;
    areTablesIn_ = false;
    progress_ = 0;
    const std::string path = ResInfo::s_writableRoot + "bytes/resinfo_v" + std::to_string(version) + ".bytes";
    if (std::error_code none; !std::filesystem::exists(path, none)) {
        engine::Log::Error("更新异常,找不到resinfo配置,请重新更新:" + path);
        return run_.Fail("更新异常,找不到resinfo配置,请重新更新");
    }
    tables_.Start(path, {this, &ResInfoReload::OnTablesRead});
    run_.state = ResUpdateState::eWaitResinfo;
    Update();
}

void ResInfoReload::Update() {
    if (run_.state == ResUpdateState::eUpdatePreloadProcess) return UpdateProcesses();
    if (run_.state == ResUpdateState::eWaitResinfo) {
        if (tables_.Retry()) run_.state = ResUpdateState::eUpdateResinfo;
        return;
    }
    // Creeps up by 0.01 a frame and stops at 0.5, after some 50 frames, however many resources
    // there are. The rest is left to the processes.
    progress_ = std::min(progress_ + 0.01f, 0.5f);
    run_.ReportTables(progress_);
    if (areTablesIn_) ReloadNext();
}

void ResInfoReload::OnTablesRead(const std::string& error) {
    areTablesIn_ = error.empty();
    pending_.assign(resources.begin(), resources.end());
    if (areTablesIn_) return;
    engine::Log::Error("更新配kq置失败!" + error);
    run_.Fail("刷新配置异常：" + error);
}

void ResInfoReload::ReloadNext() {
    try {
        if (!pending_.empty()) {
            const int id = pending_.back();
            // Taken off before the reload, so an id is tried once and a resource that fails to
            // parse doesn't hold up the update.
            pending_.pop_back();
            return Reload(id);
        }
        if (UnpackManager::Instance)
            UnpackManager::Instance->LoadPackDesc(ResInfo::s_writableRoot + "pack_desc_v" + std::to_string(version_) +
                                                  ".kq");
        onInstalled(version_);
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("更新配kq置失败!") + error.what());
        return run_.Fail(FailureText("刷新配置异常：", error));
    }
    FrameworkLog::Log(" UpdateResinfoDoneCallback done!");
    run_.state = ResUpdateState::eUpdatePreloadProcess;
    progressBefore_ = progress_;
    for (const std::shared_ptr<core::PreloadTask>& process : processes) process->OnResInfoUpdated();
}

void ResInfoReload::UpdateProcesses() {
    float sum = 0;
    for (const std::shared_ptr<core::PreloadTask>& process : processes)
        sum += std::clamp(process->Progress(), 0.0f, 1.0f);
    // True for an empty list too, which also keeps the division below from meeting a size of 0.
    const bool isDone = std::ranges::all_of(processes, [](const auto& process) { return process->IsDone(); });
    // With 0.5 reached before and two processes at 1 and 0.5, this gives 0.5 + 0.5 * 1.5 / 2 =
    // 0.875. The max keeps the bar from going back when a process reports less than before.
    progress_ = isDone ? 1 : std::max(progress_, progressBefore_ + 0.5f * sum / static_cast<float>(processes.size()));
    if (isDone) {
        FrameworkLog::Log(" UpdateReloadDoneDoneCallback  done!");
        run_.state = ResUpdateState::eUpdated;
    }
    run_.ReportTables(progress_);
}

}  // namespace resource
