/*
 * Runs the whole life of a resource update: it asks for the version lists, adds up what is to be
 * loaded, fetches and installs it in a fixed order, and records the result. The state in run_
 * decides what UpdateForCreate does in a frame, and the steps hand over to one another by changing
 * it. CheckResUpdate has to come first, since StartResUpdate works from what the updaters learned
 * there. Single resources go first, then the extension's packs, the main ones and the branch's;
 * ResInfoReload follows where the tables have changed. Repairs run beside this, and only start
 * while no update is under way.
 */
#include "resource/update/ResUpdateManager.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/files/FileHelper.h"
#include "core/language/PreloadTask.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/LiteCheck.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/packs/SingleResUpdateTask.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/update/DeepCheckTask.h"
#include "resource/update/ExtraPackControl.h"
#include "resource/update/OutdatedFiles.h"
#include "resource/update/ResInfoReload.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;

constexpr const char* kCheck = "a check for updates";

ENGINE_DEFINE(ResUpdateManager, core::Singleton, "Tessark.ResourceSystem.Version.ResUpdateManager") {}

// The reload is made here and not in InitSingleton, so resources and processes can be registered
// before that and outlast UnInitSingleton. It keeps a reference to run_, which must therefore be
// declared before it.
ResUpdateManager::ResUpdateManager()
    : Service(true, core::SingletonUpdateType::eVersionManager, core::eVersionManager),
      reload_(std::make_unique<ResInfoReload>(run_)) {
    reload_->onInstalled = {this, &ResUpdateManager::OnTablesInstalled};
}
ResUpdateManager::~ResUpdateManager() = default;

void ResUpdateManager::InitSingleton() {
    const std::string& root = ResInfo::s_writableRoot;
    run_.state = ResUpdateState::eNone;
    single_ = std::make_unique<SingleResUpdateTask>();
    // With split resources the main updater takes only part A and leaves B to extra_; otherwise it
    // takes everything. extra_ exists either way, while branch_ stays null without a branch, so
    // its uses need a check.
    main_ = std::make_unique<DiffPackUpdater>(
        root, GameConfig::s_bSplitABRes ? UpdateBranchKind::eUpdateA : UpdateBranchKind::eAll);
    extra_ = std::make_unique<DiffPackUpdater>(root, UpdateBranchKind::eUpdateB);
    if (ResourceConfig::IsBranch())
        branch_ = std::make_unique<DiffPackUpdater>(root, UpdateBranchKind::eBranch, ResourceConfig::s_strBranch);
    extraPack_ = std::make_unique<ExtraPackControl>(run_, *extra_, root,
                                                    engine::Delegate<void()>(this, &ResUpdateManager::OnExtraPackDone));
    liteCheck_ = std::make_unique<resource::LiteCheck>();
    deepCheck_ = std::make_unique<DeepCheckTask>(*this, run_);
}

void ResUpdateManager::UnInitSingleton() {
    // Assigned in place, because reload_ lives on and still refers to this object.
    run_ = {};
    deepCheck_ = nullptr;
    liteCheck_ = nullptr;
    // Has to go before extra_, to which it holds a reference.
    extraPack_ = nullptr;
    running_ = nullptr;
    main_ = nullptr;
    extra_ = nullptr;
    branch_ = nullptr;
    single_ = nullptr;
}

bool ResUpdateManager::IsAutoUpdate(bool force) const {
    // liteCheck_ is made before deepCheck_ and dropped after it, so testing the latter for null
    // covers both. The repairs need frames even in eDone, where the update itself has nothing to
    // do.
    const bool isRepairing = deepCheck_ && (deepCheck_->IsRunning() || liteCheck_->IsRunning());
    return Singleton::IsAutoUpdate(force) && (run_.state != ResUpdateState::eDone || isRepairing);
}

std::shared_ptr<ResInfoTable> ResUpdateManager::Table() {
    auto* manager = static_cast<ResInfoResMgr*>(ResourceManager::Instance->GetManager(ResType::eResInfo));
    return manager ? manager->GetTable() : nullptr;
}

int ResUpdateManager::TableVersion() {
    std::shared_ptr<ResInfoTable> table = Table();
    // The table has an entry for itself, and the version of that entry counts as the version of
    // all resources.
    ResInfoPtr own = table ? table->GetResInfo(ResInfoResource::kId) : nullptr;
    return own ? own->m_Version : 0;
}

void ResUpdateManager::AddReloadResource(int id) {
    reload_->resources.insert(id);
}
void ResUpdateManager::AddPreloadProcess(std::shared_ptr<core::PreloadTask> task) {
    reload_->processes.push_back(std::move(task));
}

// ---- The check ----

void ResUpdateManager::CheckResUpdate(CheckResUpdateHandler onCheck, const std::vector<std::string>& names,
                                      int serverVersion, bool force, ResUpdateErrorHandler onError) {
    // Callbacks, error and updaters are set back before the first list is asked for, so that an
    // answer to this check never meets what an earlier one left behind.
    FrameworkLog::Log("CheckResUpdate " + std::to_string(serverVersion) + (force ? " True" : " False"));
    run_.state = ResUpdateState::eReadyUpdate;
    onCheck_ = std::move(onCheck);
    onCheckError_ = std::move(onError);
    listError_.clear();
    targetVersion_ = TableVersion();
    single_->Init(names);
    for (DiffPackUpdater* updater : {main_.get(), extra_.get(), branch_.get()})
        if (updater) updater->Reset();

    auto onList = [this](const DiffPackUpdater& updater, const char* name, const char* failure) {
        // The callback outlives this call. The reference reaches through the parameter to the
        // updater itself, and the two texts are literals, so what it captures stays valid.
        return [=, this, &updater](bool failed) {
            // Trouble with the disk is reported in its own words, since the text about the servers
            // would send the reader the wrong way. It also counts where `failure` is empty.
            const bool isDisk = updater.GetError().starts_with(kDiskErrorStart);
            OnListLoaded(name, isDisk ? updater.GetError() : failure, failed);
        };
    };
    // Starting at 0 asks for everything. targetVersion_ keeps the version of the table even so,
    // and changes only when an update is found.
    const int version = force ? 0 : targetVersion_;
    main_->CheckVersionList(version, onList(*main_, "ruvevuv ", "整包的version_list下载失败，请检查cdn配置"),
                            serverVersion, FileDownload::Patience);
    // An installed extension is kept up to date whatever the package says. Where that has none, neither may the
    // servers.
    const char* noExtension = ResourceConfig::s_bHasExtraPack ? "weibao的version_list下载失败，请检查cdn配置" : "";
    if (GameConfig::s_bExtraPackDownloaded)
        extra_->CheckVersionList(GameConfig::s_nExtraPackVersion, onList(*extra_, "weibao ", noExtension),
                                 serverVersion, FileDownload::Patience);
    if (branch_)
        branch_->CheckVersionList(version,
                                  onList(*branch_, "weibao Branch ", "translate的version_list下载失败，请检查cdn配置"),
                                  serverVersion, FileDownload::Patience);
}

void ResUpdateManager::OnListLoaded(const char* name, const std::string& failure, bool failed) {
    FrameworkLog::Log(std::string("OnVersion ") + name + "Loaded : " + (failed ? "True" : "False"));
    if (failed && !failure.empty()) {
        FrameworkLog::Warning(failure);
        listError_ = failure;
        // Without this one there is no update, so nobody waits for the others.
        for (DiffPackUpdater* updater : {main_.get(), extra_.get(), branch_.get()})
            if (updater && updater->IsChecking()) updater->Reset();
    }
    FinishCheck();
}

// Called after each list; the calls return early until none is still being checked, so the last
// list to come does the work below.
void ResUpdateManager::FinishCheck() {
    if (main_->IsChecking()) return;
    if (extra_->IsChecking()) return FrameworkLog::Log("weibao版本配kq置尚未下载下kq来,请稍等!");
    if (branch_ && branch_->IsChecking()) return FrameworkLog::Log("translate版本配kq置尚未下载下载,请稍等!");
    // Taken out first, so that it is called once at most and a check started from within the
    // callback can set its own.
    const auto onCheck = std::exchange(onCheck_, {});
    if (!listError_.empty()) {
        if (!onCheckError_) FrameworkLog::Warning("下载配kq置有异常,没有设置异常kq回调函数，异常原因:" + listError_);
        const std::string error = listError_;  // the callback may start another check
        onCheckError_(error);
        return run_.events.m_onCheckError.Tell(kCheck, error);
    }
    DeleteOutdatedFiles();
    bool needUpdate = false;
    run_.doneKB = run_.totalKB = 0;
    // The order matters for targetVersion_: the branch comes after the main packs and has the last
    // word. The extension is left out there because its version is recorded separately.
    for (DiffPackUpdater* updater : {extra_.get(), main_.get(), branch_.get()}) {
        if (!updater) continue;
        if (!updater->NeedsUpdate()) {
            // Nothing to fetch here, so what this updater still holds from earlier is dropped and
            // adds nothing to the total.
            updater->Clear();
            continue;
        }
        needUpdate = true;
        run_.totalKB += updater->TotalKB();
        if (updater != extra_.get()) targetVersion_ = updater->m_nDestVersion;
    }
    if (single_->NeedUpdate()) {
        needUpdate = true;
        run_.totalKB += single_->GetTotalKB();
        // Single resources can raise the target but not lower it: with 120 from the packs and 125
        // here it becomes 125, with 110 it stays 120.
        targetVersion_ = std::max(targetVersion_, single_->GetResInfoVersion());
    }
    FrameworkLog::Log(std::string("check res need_update ") + (needUpdate ? "True" : "False") +
                      ", v=" + std::to_string(targetVersion_));
    if (!onCheck) FrameworkLog::Log("m_onCheckResUpdate is null");
    const int sizeKB = run_.totalKB;  // the callback may start the update
    onCheck(needUpdate, targetVersion_, sizeKB);
    run_.events.m_onCheckResUpdate.Tell(kCheck, needUpdate, targetVersion_, sizeKB);
}

// ---- The update ----

bool ResUpdateManager::IsChecking() const {
    return main_->IsChecking() || extra_->IsChecking() || (branch_ && branch_->IsChecking());
}
bool ResUpdateManager::HasUpdate() const {
    return main_->NeedsUpdate() || single_->NeedUpdate() || extra_->NeedsUpdate() ||
           (branch_ && branch_->NeedsUpdate());
}

void ResUpdateManager::StartResUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                                      ResUpdateErrorHandler onError) {
    // Answered within the call and before Listen, so the state and the handlers of the run stay as
    // they are.
    if (!HasUpdate()) return onError("最新版本,无需更新! the newest version! ");
    if (!onSuccess) engine::Log::Error("StartResUpdate接口传入的回调函kq数为空, 请检查参数是否正常");
    run_.Listen(std::move(onSuccess), std::move(onProgress), std::move(onError));
    run_.doneKB = 0;
    // Single resources that an earlier start has already finished are not fetched twice; the run
    // goes straight on to the packs.
    if (!single_->NeedUpdate() || single_->IsDone()) return NextStep();
    single_->StartUpdate();
    run_.state = ResUpdateState::eDownloadJinHua;
}

void ResUpdateManager::UpdateSingle() {
    single_->Retry();
    if (single_->HasError()) return run_.Fail(single_->GetError());
    if (!single_->IsDone()) {
        // doneKB holds the finished steps and the updater tells its own part, so with 300 KB done
        // and 50 KB of this step the ratio is taken from 350.
        const auto done = static_cast<float>(run_.doneKB + single_->GetDoneKB());
        return run_.ReportDownload(false, run_.Ratio(done), single_->GetSpeed());
    }
    run_.doneKB += single_->GetDoneKB();
    if (!GameConfig::s_dicSingleResVersion) GameConfig::s_dicSingleResVersion.emplace();
    for (auto [id, version] : single_->GetResVersions()) (*GameConfig::s_dicSingleResVersion)[id] = version;
    // Recorded before the next step begins, so these versions are kept even if the packs fail
    // later. If the record can't be written, the exception ends the run in UpdateForCreate.
    SaveVersionRecord();
    NextStep();
}

// Picks the first updater that still has work, and is called again after each one. Finished
// updaters are skipped by IsDone, which they keep until EndUpdate clears them.
void ResUpdateManager::NextStep() {
    const std::pair<DiffPackUpdater*, ResUpdateState> steps[] = {{extra_.get(), ResUpdateState::eDownloadDiffB},
                                                                 {main_.get(), ResUpdateState::eDownloadDiffA},
                                                                 {branch_.get(), ResUpdateState::eDownloadDiffBranch}};
    for (auto [updater, state] : steps) {
        if (!updater || !updater->NeedsUpdate() || updater->IsDone()) continue;
        running_ = updater;
        run_.state = state;
        return updater->StartUpdate();
    }
    // Only main and branch packs lead to a reload of the tables. EndUpdate then waits for
    // OnTablesInstalled, so the packs are still there if the reload fails.
    if (main_->IsDone() || (branch_ && branch_->IsDone())) return reload_->Begin(targetVersion_);
    // Reached when just single resources or the extension were updated. Their versions are on
    // record by now, so the packs may go at once.
    EndUpdate();
    run_.state = ResUpdateState::eUpdated;
}

void ResUpdateManager::UpdatePacks() {
    running_->Retry();
    if (running_->HasError()) return run_.Fail(running_->GetError());
    if (running_->IsDone()) return OnPacksUpdated();
    const float done = static_cast<float>(run_.doneKB) + running_->GetDoneKB();
    // Unpacking shows as a full bar, since the ratio measures only what has been downloaded.
    run_.ReportDownload(running_->IsUnpacking(), running_->IsUnpacking() ? 1 : run_.Ratio(done), running_->GetSpeed());
}

void ResUpdateManager::OnPacksUpdated() {
    run_.doneKB += static_cast<int>(running_->GetDoneKB());
    if (running_ == extra_.get()) {
        // The flag is set by OnExtraPackDone when a fresh pack still needed patches. It is used up
        // here, and either it or an earlier record makes the extension count as installed.
        const bool isPackNew = std::exchange(ResourceConfig::s_bExtraPackFinished, false);
        RecordExtension(extra_->m_nDestVersion, isPackNew || GameConfig::s_bExtraPackDownloaded);
    }
    NextStep();
}

void ResUpdateManager::OnExtraPackDone() {
    run_.doneKB += static_cast<int>(extraPack_->Pack().GetDoneKB());
    // The pack is older than what the servers offer, so the record waits until the patches are in;
    // OnPacksUpdated then writes it with their version. Otherwise the pack's own version is
    // recorded right here.
    if (extra_->NeedsUpdate()) {
        ResourceConfig::s_bExtraPackFinished = true;
        return NextStep();
    }
    RecordExtension(extraPack_->Version(), true);
    EndUpdate();
    run_.state = ResUpdateState::eUpdated;
}

/// Without its record it counts as missing, so that its packs stay for the next try.
void ResUpdateManager::RecordExtension(int version, bool isThere) {
    const int oldVersion = std::exchange(GameConfig::s_nExtraPackVersion, version);
    const bool wasThere = std::exchange(GameConfig::s_bExtraPackDownloaded, isThere);
    // Both values change before the save and go back together if it throws, so memory doesn't
    // claim an extension that the disk knows nothing of. The exception goes on to the caller,
    // which must not continue to EndUpdate.
    try {
        SaveVersionRecord();
    } catch (const std::exception&) {
        GameConfig::s_nExtraPackVersion = oldVersion;
        GameConfig::s_bExtraPackDownloaded = wasThere;
        throw;
    }
}

// Called from ReloadNext once the resources are read again. If the save throws, EndUpdate isn't
// reached and ReloadNext fails the run with the packs still in place.
void ResUpdateManager::OnTablesInstalled(int version) {
    GameConfig::s_nResVersion = version;
    SaveVersionRecord();
    EndUpdate();
}

/// What was installed is on record now, so nobody needs its packs any more.
void ResUpdateManager::EndUpdate() {
    // Only finished updaters are cleared. One that is not done keeps what it has loaded for a
    // later try.
    for (DiffPackUpdater* updater : {main_.get(), extra_.get(), branch_.get()})
        if (updater && updater->IsDone()) updater->Clear();
    if (extraPack_->Pack().IsDone()) extraPack_->Pack().Clear();
    if (single_->IsDone()) single_->Clear();
    core::ThreadPoolManager::Instance->QueueWork(
        [folder = ResInfo::s_writableRoot, now = std::filesystem::file_time_type::clock::now()](const engine::Value&) {
            SweepLeftovers(folder, now);
        },
        {}, core::eWorkerIO);
}

// The repairs get their turn in each state, ahead of the switch. What the steps below throw ends
// up in run_.Fail, so they can leave by exception without cleaning up the state themselves.
void ResUpdateManager::UpdateForCreate(float, float) {
    liteCheck_->Update();
    deepCheck_->Tick();
    try {
        switch (run_.state) {
            case ResUpdateState::eReadyUpdate:
                // Checking needs no other work in a frame; the answers arrive through the
                // callbacks given in CheckResUpdate.
                for (DiffPackUpdater* updater : {main_.get(), extra_.get(), branch_.get()})
                    if (updater) updater->Retry();
                return;
            case ResUpdateState::eReadyExtra:
            case ResUpdateState::eDownloadExtra:
                return extraPack_->Update();
            case ResUpdateState::eDownloadJinHua:
                return UpdateSingle();
            case ResUpdateState::eDownloadDiffA:
            case ResUpdateState::eDownloadDiffB:
            case ResUpdateState::eDownloadDiffBranch:
                return UpdatePacks();
            case ResUpdateState::eWaitResinfo:
            case ResUpdateState::eUpdateResinfo:
            case ResUpdateState::eUpdatePreloadProcess:
                return reload_->Update();
            case ResUpdateState::eUpdated:
            case ResUpdateState::eError:
                // The end is told a frame after a step has set eUpdated, so the handlers never run
                // inside that step.
                return run_.TellEnd();
            default:
                return;
        }
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "the update of the resources");
        run_.Fail(FailureText("更新失败: ", error));
    }
}

// ---- The extension pack ----

void ResUpdateManager::CheckExtraUpdate(int extensionVersion, CheckExtraUpdateHandler onCheck, int serverVersion) {
    extraPack_->CheckExtraUpdate(extensionVersion, std::move(onCheck), serverVersion);
}
void ResUpdateManager::StartExtraUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                                        ResUpdateErrorHandler onError) {
    extraPack_->StartExtraUpdate(std::move(onSuccess), std::move(onProgress), std::move(onError));
}
bool ResUpdateManager::PauseExtraUpdate(std::string& error) {
    return extraPack_->PauseExtraUpdate(error);
}
bool ResUpdateManager::RestartExtraUpdate(std::string& error) {
    return extraPack_->RestartExtraUpdate(error);
}

// ---- Repairs ----

bool ResUpdateManager::CanRepair(const VersionTaskErrorHandler& onError, const char* refusal) const {
    // Free means that a run has ended, or that a check has come back with nothing to do. A check
    // that found something blocks repairs until its update is through, and so does eNone before
    // the first check.
    const bool isIdle = run_.state == ResUpdateState::eDone ||
                        (run_.state == ResUpdateState::eReadyUpdate && !IsChecking() && !HasUpdate());
    // The table is needed too, as LiteCheck dereferences it without another test. A refusal
    // reaches the caller through onError before this returns.
    if (isIdle && !liteCheck_->IsRunning() && !deepCheck_->IsRunning() && Table()) return true;
    engine::Log::Error(refusal);
    onError(refusal);
    return false;
}

void ResUpdateManager::LiteCheck(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                                 VersionTaskErrorHandler onError) {
    if (!CanRepair(onError, "正在进行更kq新或者下载weibao，此时不能进行修复")) return;
    liteCheck_->m_checkMd5 = true;  // a damaged file may be as long as a good one
    liteCheck_->StartCheck(*Table(), std::move(onDone), std::move(onProgress), std::move(onError));
}

void ResUpdateManager::DeepCheck(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                                 VersionTaskErrorHandler onError) {
    if (CanRepair(onError, "正在进行更新kq或者下载weibao，此时不能进行修复"))
        deepCheck_->Run(std::move(onDone), std::move(onProgress), std::move(onError));
}

// ---- The record ----

int ResUpdateManager::LoadVersionRecord() {
    return core::FileHelper::LoadResVersion(ResInfo::VersionRecordPath());
}

// Only the single versions are passed along. Writes to the path that LoadVersionRecord reads, so
// callers change GameConfig first and save afterwards.
void ResUpdateManager::SaveVersionRecord() {
    core::FileHelper::SaveVersion(ResInfo::VersionRecordPath(), GameConfig::s_dicSingleResVersion);
}

void ResUpdateManager::CheckJiZai(const FeatureCheckHandler& onCheck) {
    FrameworkLog::Warning("引擎不支持JiZai");
    // Answers within the call, with no request to a server and no change to the run.
    onCheck(false, 0);
}

}  // namespace resource
