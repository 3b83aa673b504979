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
    : m_cache(std::make_shared<LruFileCache>(ResInfo::s_writableRoot + "download/lru_file.bytes")) {
    m_cache->Load();
}

std::string CacheFileCleaner::GetCacheFilePath(const ResInfo& info, int version) {
    const std::string path =
        info.m_Url + info.name() + "_v" + std::to_string(version) + ResKindUtil::GetKindExtension(info.m_Type);
    return engine::File::StaysInside(path) ? ResInfo::s_writableRoot + path : "";
}

void CacheFileCleaner::OnResourceLoaded(const ResInfo& info) {
    if (info.m_Type == ResType::eDynamic) return;
    {
        std::lock_guard lock(m_deleteList->mutex);
        m_deleteList->paths.erase(GetCacheFilePath(info, info.m_Version));
    }
    QueueDelete(m_cache->EvictOldVersion(info));
    if (std::int64_t excess = m_cache->TotalSize() - ResourceConfig::s_nCacheFileLimit; excess > 0)
        QueueDelete(m_cache->CollectEvictions(excess, info.m_ResID));
    m_cache->Touch(info);
}

void CacheFileCleaner::DeleteMarkedCacheFiles() {
    constexpr int kEachFrame = 5;
    if (ResourceConfig::s_bCleanCacheRequest && m_cache->RequestSwitch()) ResourceConfig::s_bCleanCacheRequest = false;
    QueueDelete(m_cache->TakeUnused(kEachFrame));
    m_cache->Save();
}

void CacheFileCleaner::QueueDelete(const std::vector<CacheFileRef>& files) {
    if (files.empty() || !ResourceManager::Instance) return;
    {
        std::lock_guard lock(m_deleteList->mutex);
        for (const CacheFileRef& file : files)
            if (ResInfoPtr info = ResourceManager::Instance->GetResInfo(file.id))
                m_deleteList->paths.insert(GetCacheFilePath(*info, file.version));
    }
    core::ThreadPoolManager::Instance->QueueWork({m_deleteList, &DeleteList::DeleteAll}, {}, core::eWorkerIO);
}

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
    return true;
}

}  // namespace resource
