#pragma once

#include <cstdint>
#include <string>

namespace resource {

/// What resources, their packs and their cache run by. Main thread only.
struct ResourceConfig {
    /// The branch of the resources; empty on the main one.
    static inline std::string s_strBranch;
    static bool IsBranch() { return !s_strBranch.empty(); }

    /// The package has an extension pack. Without one every resource counts as present.
    static inline bool s_bHasExtraPack = false;
    /// The extension pack has come, and its own updates are still to do.
    static inline bool s_bExtraPackFinished = false;
    /// Unpacking checks the sums of the files, and rests after so many of them.
    static inline bool s_bVersionStepFlag = true;
    static inline int s_nVersionStepCount = 8;

    static inline bool s_bDelayQuestDownLoad = true;
    static inline int s_nDownloadSpeed = 0;  ///< bytes a second, 0 without a limit
    static inline bool s_bSkipPreloadAtStart = false;
    static inline bool s_bLoadKind4AtStart = true;
    /// A missing file is answered with the stand-in of its kind, not with nothing.
    static inline bool s_bMissingFileFallback = false;

    static inline std::int64_t s_nCacheFileLimit = std::int64_t{1} << 30;  ///< bytes
    /// So many versions of one resource stay in the cache.
    static inline int s_nCacheListMin = 1;
    /// Asks the cleaner of the cache to run. It takes the wish back.
    static inline bool s_bCleanCacheRequest = false;

    /// Kinds that stay a while when nobody uses them.
    static inline bool s_bCacheUITex = true, s_bCacheAnim = true, s_bCacheMaterial = true, s_bCacheMerger = true;
    /// The list of tables isn't loaded as a resource.
    static inline bool s_bSkipCsvList = false;
    /// Shaders keep their bundle.
    static inline bool s_bKeepKindBundle = true;

    // ---- For logs ----

    static inline int s_nRenderObjectCount = 0;
    static inline int s_nLastCreatedObjectKind = -1;
};

}  // namespace resource
