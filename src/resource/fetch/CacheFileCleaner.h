#pragma once

#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "resource/fetch/LruFileCache.h"

namespace resource {

/// Keeps the files that came from a remote file server from growing without end.
///
/// It deletes older versions of a resource, and beyond the size limit of the settings what this run hasn't used.
/// A worker does so; a file that is asked for meanwhile stays. Main thread only.
class CacheFileCleaner {
public:
    CacheFileCleaner();
    ~CacheFileCleaner() { cache_->Dispose(); }

    /// The resource is about to be fetched.
    void OnResourceLoaded(const ResInfo& info);
    /// Goes on with a clean-up that was asked for. Each frame.
    void DeleteMarkedCacheFiles();

    /// Where a version of the resource is kept. Empty for a record whose name leads out of the folder.
    static std::string GetCacheFilePath(const ResInfo& info, int version);

private:
    struct DeleteList {
        std::mutex mutex;
        std::set<std::string> paths;

        void DeleteAll(const engine::Value&);
        bool DeleteNext();
    };

    void QueueDelete(const std::vector<CacheFileRef>& files);

    std::shared_ptr<LruFileCache> cache_;
    std::shared_ptr<DeleteList> deleteList_ = std::make_shared<DeleteList>();
};

}  // namespace resource
