#pragma once

namespace object {

/// What display objects and their caches run by. Main thread only.
struct ObjectConfig {
    static inline bool s_bCacheEffect = true, s_bCacheModel = true;
    static inline int s_nModelCacheMax = 128;
    static inline int s_nEffectCacheMax = 64;
    /// With so much memory, these caches are twice as large.
    static inline float s_fBigMemoryMB = 2048;
    static inline int s_nEquipResCacheMax = 20;
    static inline int s_nFloatTextMax = 120;

    static inline bool s_bUseEquipCombine = false;
    static inline float s_fShadowHeight = 0;
    /// Also where no scene tells heights.
    static inline bool s_bBottomShadowAlways = false;
    static inline bool s_bUsePhotoStage = true;
    static inline bool s_bDisplayRefresh = false;
};

}  // namespace object
