#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "core/stream/Bytes.h"
#include "resource/items/ResInfo.h"

namespace resource {

/// One version of a resource's file.
struct CacheFileRef {
    int id, version;
    std::int64_t size;
};

/// Which versions of which resources lie in the cache, how large they are, and when they were last used.
///
/// The record outlives the run in a file that a worker reads and writes. What is handed out to be deleted is
/// forgotten at once. Main thread only.
class LruFileCache : public std::enable_shared_from_this<LruFileCache> {
public:
    static constexpr int MAX_COUNT = 8'000'000;   ///< of resources in the file
    static constexpr double SAVE_INTERVAL = 120;  ///< seconds between two saves, at least

    explicit LruFileCache(std::string path) : filePath_(std::move(path)) {}

    void Load();
    bool IsLoaded() const { return isLoaded_; }
    /// A worker writes the record.
    bool IsSaving() const { return isSaving_; }
    std::int64_t TotalSize() const { return content_.totalSize; }

    /// The record's version is used now.
    void Touch(const ResInfo& info) { Touch({info.m_ResID, info.m_Version, info.m_Size}); }
    /// Writes what is new, when it is time. For each frame.
    void Save();
    /// Writes it at once, for the last time.
    void Dispose();

    /// From now on everything is unused that isn't used again. False before the file was read, and while there
    /// is something left of an earlier request.
    bool RequestSwitch();
    /// The unused versions of so many resources. None ends the request.
    std::vector<CacheFileRef> TakeUnused(int maxEntries);
    /// The oldest version besides the record's own, where there are more than the settings keep.
    std::vector<CacheFileRef> EvictOldVersion(const ResInfo& info);
    /// Versions that this run hasn't used, until they make up so many bytes.
    std::vector<CacheFileRef> CollectEvictions(std::int64_t bytesToFree, int excludeId);

private:
    struct Version {
        std::int64_t size = 0;
        std::uint32_t stamp = 0;  ///< of the last use, in seconds since 1970
        bool isUsed = false;      ///< in this run, and since the last request to clean up
    };
    struct Content {
        std::map<int, std::map<int, Version>> entries;  ///< versions by their numbers, by the ids of resources
        std::int64_t totalSize = 0;
    };

    static Content Read(const std::string& path);
    core::Bytes Write() const;
    void Touch(const CacheFileRef& use);
    std::vector<CacheFileRef> Take(int& next, int excludeId, int maxEntries, std::int64_t maxBytes);

    std::string filePath_;
    Content content_;
    std::vector<CacheFileRef> pending_;  ///< uses before the file was read
    int next_ = 0;                       ///< the resource at which the clean-up goes on
    bool isLoaded_ = false, isSaving_ = false, isSwitched_ = false, isChanged_ = false;
    double nextSave_ = 0;  ///< by the game's clock
    std::mutex writing_;
    bool isClosed_ = false;  ///< under the mutex
};

}  // namespace resource
