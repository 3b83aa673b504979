#pragma once

#include <cstdint>

#include "core/parallel/ThreadPool.h"

namespace bridge {

/// How much may be shown at once. The limits themselves are core::QualityLevel's.
class EngineLimits {
public:
    /// For each level of quality, from its next change on. Refused, with an error in the log, unless
    /// 0 < low < middle < high.
    static void SetMaxShowComplexObjectNum(int high, int middle, int low);
    static void SetMaxSameTimeElementCombineNums(int high, int middle, int low);
    static void SetMaxSameTimeCreatedEleNums(int high, int middle, int low);
    static void SetMaxTrailBehaviour(int high, int middle, int low);
    static int MaxShowComplexObjectNums();
    /// New figures in one frame. Limits below 1 change nothing.
    static void SetInstObjectLimit(int limit);

    /// What core::RenderObjectVisiableMask hides. 1 sets the bits, all else clears them.
    static void SetVisibleMaskBits(int on, std::uint32_t bits);
    static void SetVisibleMaskCount(std::uint32_t value, std::uint32_t count);
    static void RemoveVisibleMaskCount(std::uint32_t value);
    /// Squared: up to there, figures try the straight way first.
    static void SetDirectPathDistance(float distance);
    static void SetWorkerPriority(core::WorkerKind kind, core::ThreadPriority priority);

    /// For developers: at once, and for all levels.
    static void Debug_SetMaxShowComplexObjectNum(int most);
    static void Debug_SetMaxShowElementNums(int most);
    /// Switched off, what is kept of models or effects goes at once.
    static void Debug_SetCacheModel(bool on);
    static void Debug_SetCacheEffect(bool on);

protected:
    EngineLimits() = default;
    ~EngineLimits() = default;
};

}  // namespace bridge
