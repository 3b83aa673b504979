/*
 * Keeps downloaded files within a size limit by deleting old versions and files that are no longer
 * used. The LRU record chooses what goes, and QueueDelete turns its choices into paths on a list
 * shared with a worker. The mutex of that list covers both changing it and removing a file, so a
 * resource that has just been loaded can still be taken off in time.
 */
#include "resource/fetch/CacheFileCleaner.h"

#include <filesystem>

#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"

namespace resource {

using core::FrameworkLog;

CacheFileCleaner::CacheFileCleaner()
    : cache_(std::make_shared<LruFileCache>(ResInfo::s_writableRoot + "download/lru_file.bytes")) {
    cache_->Load();
}

// A url of "ui/", the name "main" and version 3 give "ui/main_v3" plus the extension of the type,
// below the writable root. A path that would leave the root gives an empty string.
std::string CacheFileCleaner::GetCacheFilePath(const ResInfo& info, int version) {
    const std::string path =
        info.m_Url + info.name() + "_v" + std::to_string(version) + ResKindUtil::GetKindExtension(info.m_Type);
    return engine::File::StaysInside(path) ? ResInfo::s_writableRoot + path : "";
}

void CacheFileCleaner::OnResourceLoaded(const ResInfo& info) {
    if (info.m_Type == ResType::eDynamic) return;
    {
        // An earlier call may have marked this very file; without this, the worker could delete it
        // after it was loaded.
        std::lock_guard lock(deleteList_->mutex);
        deleteList_->paths.erase(GetCacheFilePath(info, info.m_Version));
    }
    QueueDelete(cache_->EvictOldVersion(info));
    // With a limit of 100 and a total of 130, files worth 30 are asked for; at or below the limit
    // nothing is.
    if (std::int64_t excess = cache_->TotalSize() - ResourceConfig::s_nCacheFileLimit; excess > 0)
        QueueDelete(cache_->CollectEvictions(excess, info.m_ResID));
    cache_->Touch(info);
}

void CacheFileCleaner::DeleteMarkedCacheFiles() {
    constexpr int kEachFrame = 5;
    // The request is cleared only once RequestSwitch accepts it, so a refused one is tried again
    // at the next call.
    if (ResourceConfig::s_bCleanCacheRequest && cache_->RequestSwitch()) ResourceConfig::s_bCleanCacheRequest = false;
    QueueDelete(cache_->TakeUnused(kEachFrame));
    cache_->Save();
}

void CacheFileCleaner::QueueDelete(const std::vector<CacheFileRef>& files) {
    if (files.empty() || !ResourceManager::Instance) return;
    {
        std::lock_guard lock(deleteList_->mutex);
        // The path is built with the version of the file to delete, not the current one. Files
        // whose resource is no longer known are skipped, as their path can't be worked out.
        for (const CacheFileRef& file : files)
            if (ResInfoPtr info = ResourceManager::Instance->GetResInfo(file.id))
                deleteList_->paths.insert(GetCacheFilePath(*info, file.version));
    }
    core::ThreadPoolManager::Instance->QueueWork({deleteList_, &DeleteList::DeleteAll}, {}, core::eWorkerIO);
}

// The lock is taken anew for each file, so other threads can get at the list between two removals.
void CacheFileCleaner::DeleteList::DeleteAll(const engine::Value&) {
    while (DeleteNext()) {
    }
}

/// Whoever wants the file either takes it off the list or finds it gone, never half way.
bool CacheFileCleaner::DeleteList::DeleteNext() {
    std::lock_guard lock(mutex);
    if (paths.empty()) return false;
    const std::string path = *paths.begin();
    paths.erase(paths.begin());
    std::error_code error;
    if (std::filesystem::remove(path, error))
        FrameworkLog::Log("delete outdated file ok " + path);
    else if (error)
        engine::Log::Error("delete outdated file fail " + path);
    // True even if the removal failed, so one bad file doesn't stop the rest. A file that was
    // already gone sets no error and isn't logged.
    return true;
}

}  // namespace resource
