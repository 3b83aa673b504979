/*
 * Knows which pack brings which resource, and has packs unpacked when somebody needs them. The
 * package's description is loaded first and fills packOfResource_ and packNames_. After that
 * TryLoadFromPack asks NeedUnpackForRes and hands the callback to RequestUnpack. A pack goes
 * through unpacking_, after a stay in waiting_ if no channel takes it, to unpacked_, where
 * OnPackEnded calls those who wait. UpdateForCreate has to be called again and again: it starts
 * waiting packs and repeats loads that couldn't start. The scripts take a path of their own,
 * through a job on a worker.
 */
#include "resource/packs/PackService.h"

#include <algorithm>
#include <filesystem>
#include <iterator>

#include "client/config/BuildConfig.h"
#include "client/config/ResNameEncoder.h"
#include "core/config/GameConfig.h"
#include "core/files/FileHelper.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/PackDescription.h"
#include "resource/packs/StagedFiles.h"
#include "resource/packs/UnpackChannel.h"
#include "resource/packs/Unpacking.h"
#include "resource/registry/DownloadManager.h"

namespace resource {

namespace fs = std::filesystem;
using client::BuildConfig;
using core::FrameworkLog;
using core::GameConfig;

namespace {

constexpr int kChannelCount = 3;
/// Any of them says that the scripts are there.
constexpr const char* kScriptStarts[] = {"Vakre/hostlib.lua", "32/Vakre/hostlib.lua", "64/Vakre/hostlib.lua"};

bool Exists(const std::string& path) {
    std::error_code none;
    return fs::exists(path, none);
}

void Call(const std::vector<DownloadCallback>& callbacks) {
    for (const DownloadCallback& callback : callbacks) {
        // Caught one by one, so that a callback that throws doesn't keep the others from being
        // called.
        try {
            callback();
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "a callback of the packs");
        }
    }
}

/// What says that the scripts are there comes last.
void MoveScripts(const fs::path& from, const fs::path& to) {
    // Listed in full before the first move, since moving files would change the folders under the
    // iterator.
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from))
        if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(from));
    // Puts the files of kScriptStarts behind all others. If the moving breaks off,
    // PrepareLuaScripts doesn't find them and unpacks again, instead of taking half the scripts
    // for all. generic_string gives forward slashes on each platform, as the list has them.
    std::ranges::stable_partition(files, [](const fs::path& file) {
        return std::ranges::find(kScriptStarts, file.generic_string()) == std::end(kScriptStarts);
    });
    for (const fs::path& file : files) {
        fs::create_directories((to / file).parent_path());
        fs::rename(from / file, to / file);
    }
}

struct ScriptJob {
    StreamPtr archive;
    std::string folder;
    ResultCallback onDone;
    bool isGood = false;

    void Run(const engine::Value&) {
        // Lies below the target folder, so that files can be renamed into place rather than
        // copied.
        const std::string stage = folder + "/unpacking/scripts";
        // The bytes are moved out of the archive, so Run works once. If unpacking fails, isGood
        // stays false and nothing has been moved.
        if (!core::FileHelper::UnpackLuaStream(std::move(*archive->DetachMemoryStream()), stage)) return;
        MoveScripts(stage, folder);
        isGood = true;
    }
    void End(int) { onDone(isGood); }
};

}  // namespace

PackService::PackService() = default;
PackService::~PackService() = default;

void PackService::InitSingleton() {
    // In development there are no packs: no channels are made, and with this state UpdateForCreate
    // leaves the packs alone.
    if (GameConfig::UseDevelop()) {
        state_ = eUnpackState::eDone;
        return;
    }
    // Comes before the channels exist, so that none of them can be writing meanwhile.
    StagedFiles::Sweep(ResInfo::s_writableRoot);
    for (int i = 0; i < kChannelCount; ++i)
        channels_.push_back(std::make_unique<UnpackChannel>(
            i, engine::Delegate<void(const std::string&)>(this, &PackService::OnPackEnded)));
}

void PackService::UnInitSingleton() {
    // Callbacks that still wait are dropped without a call.
    unpacking_.clear();
    unpacked_.clear();
    waiting_.clear();
    channels_.clear();
}

void PackService::UpdateForCreate(float, float) {
    // Starts at most one waiting pack a call, even if several channels are free.
    if (state_ == eUnpackState::eWaitingUnpack) StartNextWaitingUnpack();
    if (state_ == eUnpackState::eLoadUnpackConfig) LoadUnpackConfig();
    if (!luaZipPath_.empty()) LoadScripts();
}

// ---- The package's description ----

void PackService::BeginUnpack(DownloadCallback callback) {
    if (state_ == eUnpackState::eWaitingUnpack) engine::Log::Error("eUnpackState is loaded ");
    // With the description there, or in development, nothing needs loading. Otherwise the callback
    // joins the list, and all callers share one load.
    if (state_ == eUnpackState::eWaitingUnpack || GameConfig::UseDevelop()) return callback();
    beginCallbacks_.push_back(std::move(callback));
    if (state_ != eUnpackState::eLoadingUnpackConfig) LoadUnpackConfig();
}

void PackService::LoadUnpackConfig() {
    const std::string name = client::ResNameEncoder::GetEncodeStr(PackDescription::PACK_DESC_NAME);
    const bool isStarted =
        ResourceManager::Instance->LoadDynamicFile(ResInfo::s_writableRoot + name, ResInfo::s_packageRoot + name,
                                                   {this, &PackService::OnUnpackConfigLoaded}, 2, false);
    // Set after the call, so the loaded handler must come later than its return, or its state
    // would be overwritten. If the load couldn't start, this state makes UpdateForCreate try
    // again.
    state_ = isStarted ? eUnpackState::eLoadingUnpackConfig : eUnpackState::eLoadUnpackConfig;
    if (!isStarted) FrameworkLog::Log("稍后kq重试 ");
}

void PackService::OnUnpackConfigLoaded(const StreamPtr& stream) {
    packOfResource_.clear();
    packNames_.clear();
    // Set even if the stream is missing or can't be read. Then no packs are known, and those who
    // wait in beginCallbacks_ still go on.
    state_ = eUnpackState::eWaitingUnpack;
    try {
        if (std::optional<PackDescription> description = stream ? PackDescription::Read(*stream) : std::nullopt) {
            for (const PackDescription::Pack& pack : description->packs) {
                // The size is the index that the name gets just below, 0 for the first pack. An id
                // that several packs list stays with the first one, since emplace doesn't replace.
                for (int id : pack.resources) packOfResource_.emplace(id, packNames_.size());
                packNames_.push_back(pack.name);
            }
            // A description of the earlier form says nothing here, and the set stays as it was.
            if (description->missing) extraResources_ = {description->missing->begin(), description->missing->end()};
            if (description->hasExtensionPack) ResourceConfig::s_bHasExtraPack = *description->hasExtensionPack;
        }
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "the package's description");
    }
    if (!packNames_.empty() && DownloadManager::Instance) DownloadManager::Instance->CreateDownloadWorkers();
    // The list is emptied first, so that a callback may add to it while the old ones are called.
    Call(std::exchange(beginCallbacks_, {}));
}

void PackService::LoadPackDesc(const std::string& path) {
    if (!Exists(path)) return FrameworkLog::Log("pack_desc不kq存在: " + path, 2);
    FrameworkLog::Log("解kq析pack_desc配置: " + path, 2);
    try {
        core::QelmarStream stream(engine::File::ReadBytes(path));
        std::optional<PackDescription> description = PackDescription::Read(stream);
        if (!description) return;
        // Only the missing resources are taken from this file, not its packs. Unlike above, no
        // list means an empty set here. A file that is absent or can't be read leaves the old set.
        const std::vector<int> missing = description->missing.value_or(std::vector<int>());
        extraResources_ = {missing.begin(), missing.end()};
        FrameworkLog::Log("解析pack_desc配置kq结束", 2);
    } catch (const std::exception& error) {
        FrameworkLog::Warning(std::string("check parse pack_desc : ") + error.what());
    }
}

// ---- Resources ----

bool PackService::IsResourceAvailable(const ResInfo& info) const {
    if (BuildConfig::isMicroend && !info.m_Url.starts_with("bytes") && !info.m_Url.starts_with("errorres"))
        return false;
    return IsResIdAvailable(info.m_ResID);
}

bool PackService::NeedUnpackForRes(ResInfo& info, std::string& packName) const {
    auto pack = packOfResource_.find(info.m_ResID);
    if (BuildConfig::isMicroend || pack == packOfResource_.end()) return false;
    // Filled in as soon as the pack is known, even if the answer is no in the end.
    packName = packNames_[pack->second];
    const bool isUnpacked = unpacked_.contains(packName);
    // While the pack is under way the disk isn't asked: the file may be there already, but the
    // caller should wait for the whole pack.
    if (!isUnpacked &&
        (unpacking_.contains(packName) ||
         std::ranges::find(waiting_, packName, &std::pair<std::string, Callbacks>::first) != waiting_.end()))
        return true;
    const std::string path = info.GetPackFilePath();
    if (Exists(path)) return false;
    // Past this line the pack has been unpacked and its file is gone all the same. That is
    // reported and answered with no, as asking for the pack again would change nothing.
    if (!isUnpacked) return true;
    const std::string text = "解压过为啥不在 本地文件 中 1 " + path + " " + packName;
    engine::Log::Error(text);
    SetLocalFileError(text);
    return false;
}

std::string PackService::PackOf(int id) const {
    auto pack = packOfResource_.find(id);
    if (!GameConfig::s_bUsePack || pack == packOfResource_.end()) return "";
    const std::string& name = packNames_[pack->second];
    // An unpacked pack gives an empty path, which LiteCheck takes for no pack, so a file lost
    // since then counts as bad.
    return unpacked_.contains(name) ? "" : ResInfo::s_packageRoot + name + ".zip";
}

bool PackService::TryLoadFromPack(ResInfo& info, DownloadCallback callback) {
    std::string packName;
    // On false the callback isn't called, and the caller has to load the resource in another way.
    if (!GameConfig::s_bUsePack || !NeedUnpackForRes(info, packName)) return false;
    RequestUnpack(packName, std::move(callback));
    return true;
}

bool PackService::CheckPackFilesExist(const std::string& packName) const {
    bool isComplete = true;
    for (auto [id, pack] : packOfResource_) {
        // Goes on after the first missing file, so that each one is logged.
        if (packNames_[pack] != packName) continue;
        ResInfoPtr info = ResourceManager::Instance->GetResInfo(id);
        if (!info || Exists(info->GetPackFilePath())) continue;
        engine::Log::Error("可读写目录找不到压缩包里的文件 " + info->GetPackFilePath() + " " + packName);
        isComplete = false;
    }
    return isComplete;
}

// ---- Packs ----

void PackService::RequestUnpack(const std::string& packName, DownloadCallback callback) {
    if (unpacked_.contains(packName)) return callback();
    auto running = unpacking_.find(packName);
    auto waiting = std::ranges::find(waiting_, packName, &std::pair<std::string, Callbacks>::first);
    // A pack that runs or waits already just gets one more callback, so it isn't unpacked twice.
    // The pointer goes into a container and is used before that can change again.
    Callbacks* callbacks = running != unpacking_.end() ? &running->second
                           : waiting != waiting_.end() ? &waiting->second
                                                       : nullptr;
    if (!callbacks)
        callbacks =
            StartOnFreeChannel(packName) ? &unpacking_[packName] : &waiting_.emplace_back(packName, Callbacks()).second;
    if (callback) callbacks->push_back(std::move(callback));
}

bool PackService::StartOnFreeChannel(const std::string& packName) {
    auto channel = std::ranges::find_if(channels_, &UnpackChannel::IsFree);
    // A channel that refuses counts like no free one, and the pack waits.
    return channel != channels_.end() && (*channel)->StartUnpack(packName);
}

void PackService::StartNextWaitingUnpack() {
    // Takes the one that has waited longest, and leaves it in its place if it can't start.
    if (waiting_.empty() || !StartOnFreeChannel(waiting_.front().first)) return;
    unpacking_.emplace(std::move(waiting_.front()));
    waiting_.erase(waiting_.begin());
}

void PackService::OnPackEnded(const std::string& packName) {
    // Noted before the callbacks run, so that one that asks for the same pack gets its answer at
    // once. The entry is taken out of the map first, as callbacks may request other packs.
    unpacked_.insert(packName);
    if (auto pack = unpacking_.extract(packName)) Call(pack.mapped());
}

bool PackService::UnpackPackStream(core::QelmarStream& pack, const std::string& folder, bool plainNames) {
    // A wrong head gives false, but a pack that is cut off throws, so callers have to expect both.
    const PackContent content = ReadPack(pack, PACK_HEAD);
    if (content.head != PACK_HEAD) {
        engine::Log::Error("非法的zip stream ,头部不一致");
        return false;
    }
    Unpack(pack, content, folder, {.isPlain = plainNames, .checkSums = false});
    return true;
}

// ---- Scripts ----

void PackService::PrepareLuaScripts(bool is64Bit, ResultCallback callback) {
    // One of these files is enough to skip the archive, which relies on MoveScripts putting them
    // in place last.
    for (const char* start : kScriptStarts)
        if (Exists(ResInfo::s_writableRoot + start)) return callback(true);
    luaZipPath_ = ResInfo::s_packageRoot + (is64Bit ? "lua64.zip" : "lua32.zip");
    luaCallback_ = std::move(callback);
    LoadScripts();
}

void PackService::LoadScripts() {
    if (ResourceManager::Instance->LoadDynamicFile(ResInfo::s_writableRoot + "lua.zip", luaZipPath_,
                                                   {this, &PackService::OnScriptsLoaded}, 2, true))
        luaZipPath_.clear();
}

void PackService::OnScriptsLoaded(const StreamPtr& stream) {
    FrameworkLog::Log("unpack lua ");
    // Taken out of the member, so that it is called once and a later PrepareLuaScripts can set its
    // own.
    ResultCallback onDone = std::exchange(luaCallback_, {});
    if (!stream) return onDone(false);
    // Shared, because the job has to live on after this method returns, until End has run.
    auto job = std::make_shared<ScriptJob>(stream, ResInfo::s_writableRoot, std::move(onDone));
    core::ThreadPoolManager::Instance->QueueWork({job, &ScriptJob::Run}, {job, &ScriptJob::End}, core::eWorkerIO);
}

}  // namespace resource
