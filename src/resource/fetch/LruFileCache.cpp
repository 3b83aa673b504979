/*
 * Keeps a record of cached file versions in memory, reads it from disk on a worker and writes it
 * back now and then. Uses that come before the content is there wait in pending_. Touch() marks a
 * version as used; Take(), behind TakeUnused() and CollectEvictions(), picks unmarked ones, while
 * EvictOldVersion() goes by the time stamp. What they return has left the record, but its file is
 * still there for the caller to delete.
 */
#include "resource/fetch/LruFileCache.h"

#include <algorithm>
#include <chrono>
#include <limits>

#include "core/config/GameConfig.h"
#include "core/files/FileUtils.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResourceConfig.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;
using core::ThreadPoolManager;
using engine::Saturate;

namespace {

constexpr const char* HEADER = "LRU";

std::uint32_t Now() {
    using namespace std::chrono;
    return Saturate<std::uint32_t>(duration_cast<seconds>(system_clock::now().time_since_epoch()).count());
}

}  // namespace

void LruFileCache::Load() {
    // The worker fills a Content of its own, and content_ changes only in the second callback, so
    // it needs no lock.
    auto read = std::make_shared<Content>();
    auto readFile = [read, path = filePath_](const engine::Value&) { *read = Read(path); };
    auto takeContent = [read, self = shared_from_this()](int) {
        self->content_ = std::move(*read);
        // Has to be set before the replay, or Touch() would put each use back into pending_.
        self->isLoaded_ = true;
        for (const CacheFileRef& use : std::exchange(self->pending_, {})) self->Touch(use);
    };
    ThreadPoolManager::Instance->QueueWork(std::move(readFile), std::move(takeContent), core::eWorkerIO);
}

LruFileCache::Content LruFileCache::Read(const std::string& path) {
    Content content;
    try {
        std::optional<core::Bytes> bytes = core::FileUtils::ReadFile(path);
        if (!bytes) return content;
        core::QelmarStream stream(std::move(*bytes));
        if (stream.ReadString() != HEADER) {
            engine::Log::Error("lru_file illegal not LRU header");
            return content;
        }
        const std::int32_t storedSize = stream.ReadInt(), count = stream.ReadInt();
        if (count > MAX_COUNT) {
            engine::Log::Error("lru_file error beyond MAX_COUNT " + std::to_string(count));
            return content;
        }
        for (int i = 0; i < count; ++i) {
            std::map<int, Version> versions;
            const int id = stream.ReadInt();
            for (int left = stream.ReadShort(); left > 0; --left) {
                const int number = stream.ReadInt();
                const std::int64_t size = std::max(stream.ReadInt(), 0);
                // isUsed stays false, so a version from an earlier run counts as unused until
                // Touch() names it.
                versions.try_emplace(number, Version{size, stream.ReadUInt()});
                content.totalSize += size;
            }
            content.entries.try_emplace(id, std::move(versions));
        }
        // The total is summed anew; the stored one serves only for this message. It can differ
        // without damage, for a total beyond 32 bits doesn't fit into the file.
        if (content.totalSize != storedSize)
            FrameworkLog::Log("totalsize diff " + std::to_string(content.totalSize - storedSize));
        return content;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("read lru_file error ") + error.what());
        return {};
    }
}

core::Bytes LruFileCache::Write() const {
    core::QelmarStream stream;
    stream.WriteString(HEADER);
    stream.WriteInt(Saturate<std::int32_t>(content_.totalSize));
    stream.WriteInt(static_cast<std::int32_t>(content_.entries.size()));
    for (const auto& [id, versions] : content_.entries) {
        stream.WriteInt(id);
        stream.WriteShortByInt(static_cast<int>(versions.size()));
        for (const auto& [number, version] : versions) {
            stream.WriteInt(number);
            stream.WriteInt(Saturate<std::int32_t>(version.size));
            stream.WriteUInt(version.stamp);
        }
    }
    return std::move(*stream.DetachMemoryStream());
}

void LruFileCache::Touch(const CacheFileRef& use) {
    if (!isLoaded_) return pending_.push_back(use);
    Version& version = content_.entries[use.id][use.version];
    // A new version starts with size 0 and adds its whole size; one that goes from 100 to 130
    // bytes adds 30.
    content_.totalSize += use.size - version.size;
    version = {use.size, Now(), true};
    isChanged_ = true;
}

void LruFileCache::Save() {
    if (!isChanged_ || isSaving_ || GameConfig::Time() < nextSave_) return;
    // Cleared before the write, so that a Touch() during it sets the flag again and leads to
    // another save.
    isChanged_ = false;
    isSaving_ = true;
    auto self = shared_from_this();
    // Write() runs here, while the closure is built, so the worker gets finished bytes and never
    // reads content_.
    ThreadPoolManager::Instance->QueueWork(
        [self, bytes = Write()](const engine::Value&) {
            std::lock_guard lock(self->writing_);
            if (!self->isClosed_) engine::File::Write(self->filePath_, bytes);
        },
        [self](int) {
            self->isSaving_ = false;
            self->nextSave_ = GameConfig::Time() + SAVE_INTERVAL;
        },
        core::eWorkerIO, {}, "SaveLruFile");
}

void LruFileCache::Dispose() {
    // Waits for a write that is under way. One still in the queue then finds isClosed_ set and
    // can't put its older bytes over the last ones.
    std::lock_guard lock(writing_);
    isClosed_ = true;
    // Without the old content, a write would replace the file with an empty record.
    if (isLoaded_) engine::Guard("SaveLruFile", [this] { engine::File::Write(filePath_, Write()); });
}

bool LruFileCache::RequestSwitch() {
    if (!isLoaded_ || isSwitched_) return false;
    isSwitched_ = true;
    next_ = std::numeric_limits<int>::min();
    for (auto& [id, versions] : content_.entries)
        for (auto& [number, version] : versions) version.isUsed = false;
    return true;
}

std::vector<CacheFileRef> LruFileCache::TakeUnused(int maxEntries) {
    if (!isSwitched_) return {};
    std::vector<CacheFileRef> taken = Take(next_, 0, maxEntries, std::numeric_limits<std::int64_t>::max());
    // Resources without unused versions don't count towards maxEntries, so with a positive limit
    // an empty batch means that the walk has reached the end.
    isSwitched_ = !taken.empty();
    return taken;
}

std::vector<CacheFileRef> LruFileCache::CollectEvictions(std::int64_t bytesToFree, int excludeId) {
    int first = std::numeric_limits<int>::min();
    return Take(first, excludeId, std::numeric_limits<int>::max(), bytesToFree);
}

/// Unused versions, from the resource `next` on, which then is the one to go on with.
std::vector<CacheFileRef> LruFileCache::Take(int& next, int excludeId, int maxEntries, std::int64_t maxBytes) {
    std::vector<CacheFileRef> taken;
    std::int64_t bytes = 0;
    auto& entries = content_.entries;
    // A bound rather than an exact search, as the resource in `next` may have gone since the last
    // batch. If 7 has gone and 9 is left, the walk goes on at 9.
    auto entry = entries.lower_bound(next);
    while (entry != entries.end() && maxEntries > 0 && bytes < maxBytes) {
        auto& [id, versions] = *entry;
        const std::size_t before = taken.size();
        // Stops only once maxBytes is reached, so more may be taken than asked for: for 100 bytes,
        // two versions of 60 go and a third stays.
        for (auto version = versions.begin(); version != versions.end() && id != excludeId && bytes < maxBytes;) {
            if (version->second.isUsed) {
                ++version;
                continue;
            }
            taken.push_back({id, version->first, version->second.size});
            bytes += version->second.size;
            version = versions.erase(version);
        }
        if (taken.size() > before) --maxEntries;
        entry = versions.empty() ? entries.erase(entry) : std::next(entry);
    }
    next = entry == entries.end() ? std::numeric_limits<int>::max() : entry->first;
    content_.totalSize -= bytes;
    isChanged_ |= !taken.empty();
    return taken;
}

std::vector<CacheFileRef> LruFileCache::EvictOldVersion(const ResInfo& info) {
    auto entry = content_.entries.find(info.m_ResID);
    if (entry == content_.entries.end()) return {};
    auto& versions = entry->second;
    if (static_cast<int>(versions.size()) <= ResourceConfig::s_nCacheListMin) return {};
    auto oldest = versions.end();
    // The stamp decides, not the version number: if 5 is wanted, and 3 was last used at 50 and 4
    // at 20, then 4 goes. With equal stamps the lower number goes, as the comparison is strict.
    for (auto version = versions.begin(); version != versions.end(); ++version)
        if (version->first != info.m_Version &&
            (oldest == versions.end() || version->second.stamp < oldest->second.stamp))
            oldest = version;
    if (oldest == versions.end()) return {};
    const CacheFileRef file{info.m_ResID, oldest->first, oldest->second.size};
    content_.totalSize -= file.size;
    versions.erase(oldest);
    isChanged_ = true;
    return {file};
}

}  // namespace resource
