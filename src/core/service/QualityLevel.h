#pragma once

#include "engine/objects/Delegate.h"

namespace core {

/// The picture's quality, from 0 (low) to 2 (high), and how much may be shown with it.
///
/// A new level sets the current limits, the allowed post effects and the engine's own quality, and tells
/// the scripts. Main thread only.
class QualityLevel {
public:
    enum QualityLevelKind : int { eLowQuality = 0, eMidQuality = 1, eHighQuality = 2 };

    static int QLevel() { return level_; }
    /// A level below 0 means still less than low: the current limits fall by a step.
    static void SetQLevel(int level);
    /// For the scripts.
    static inline engine::Delegate<void(int level)> OnChange;

    /// While it is on, the level falls when frames take long. Off while a scene loads.
    static bool EnableAutoQLevel() { return automatic_; }
    static void SetEnableAutoQLevel(bool on);
    /// Once a frame. True when it has lowered the level: the services have to hear of it.
    static bool CheckAutoLower(float deltaTime);
    static inline float LowFpsTimeLimit = 20, LowFpsThreshold = 24;  ///< seconds, frames per second

    /// How many there may be at once: now, and what each level sets.
    struct Limit {
        int current;
        int high, middle, low;

        /// From the next change of the level on. Refused, with an error in the log, unless
        /// 0 < low < middle < high.
        bool SetLevels(int high, int middle, int low);
        void SetAll(int value) { current = high = middle = low = value; }
    };
    static inline Limit MaxShowComplexObjectNum{120, 80, 50, 30};
    static inline Limit MaxSameTimeElementCombines{40, 60, 50, 40};  ///< skill presentations that play in full
    static inline Limit MaxSameTimeCreatedElements{255, 255, 200, 100};
    static inline Limit MaxTrailBehaviour{45, 35, 25, 10};

    /// What may be done in one frame.
    static inline int ResourceBudget = 8, DisplayWorkBudget = 4, InstantiationBudget = 1, DestroyBudget = 4;

    /// The highest kind of post effects that is allowed.
    static inline int PostEffectLevel = eMidQuality;
    static inline bool DistortionOn = false;
    static inline bool DissolveEnabled = true;
    /// Up to this squared distance, a straight way is tried before paths are searched.
    static inline float DirectPathDistance = 225;

private:
    static inline int level_ = eHighQuality;
    static inline bool automatic_ = false;
    static inline float lowFpsTime_ = 0;
};

}  // namespace core
