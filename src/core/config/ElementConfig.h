#pragma once

namespace core {

/// What skill presentations run by. Main thread only.
struct ElementConfig {
    /// Numbers of combines: those that play have one below it.
    static inline int s_nElementMax = 256;
    /// Seconds that one frame of an element takes.
    static inline float s_fElementFrameTime = 1 / 30.0f;
    /// A combine whose resources aren't all here is not shown; on, its caller still hears of hits and ends.
    static inline bool s_bElementCheckRes = true, s_bElementQueue = true;
    /// In builds for the inner network, each missing resource is logged.
    static inline bool s_bElementLogMissing = true;
    /// The table "elementinfo" says how often each element may be shown at once.
    static inline bool s_bElementItemLimits = true;
};

}  // namespace core
