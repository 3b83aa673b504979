/*
 * Turns one level number into the current limits, the enabled post effects and the engine's
 * quality setting. CheckAutoLower adds up the time spent at a low average frame rate and then goes
 * through the same SetQLevel, so an automatic drop has the same effects as a chosen level.
 */
#include "core/service/QualityLevel.h"

#include <algorithm>
#include <string>

#include "core/config/GameConfig.h"
#include "core/service/PostEffects.h"
#include "engine/log/Log.h"
#include "engine/render/RenderSettings.h"

namespace core {
namespace {

using Limit = QualityLevel::Limit;

/// By how much a level below the lowest lowers a limit, and where that ends.
constexpr struct {
    Limit& limit;
    int step, floor;
} kLimits[] = {
    {QualityLevel::MaxShowComplexObjectNum, 3, 6},
    {QualityLevel::MaxSameTimeElementCombines, 5, 5},
    {QualityLevel::MaxSameTimeCreatedElements, 5, 30},
    {QualityLevel::MaxTrailBehaviour, 2, 2},
};

// Level 0 allows none of these effects, 1 the two blooms and the glow, 2 all of them.
constexpr struct {
    PostEffectKind kind;
    int lowestLevel;
} kPostEffects[] = {
    {PostEffectKind::eBloom, 1},           {PostEffectKind::eMotionBlur, 2},
    {PostEffectKind::eDistortion, 2},      {PostEffectKind::eDepthOfField, 2},
    {PostEffectKind::eBloomPlus, 1},       {PostEffectKind::eGlow, 1},
    {PostEffectKind::eSceneDistortion, 2}, {PostEffectKind::eDepthDistortionEffect, 2},
};

}  // namespace

void QualityLevel::SetQLevel(int level) {
    const bool lower = level < 0;
    // Has to be read before level_ changes: it decides whether a level below 0 goes on from the
    // current limits.
    const bool wasLowest = level_ == eLowQuality;
    level_ = std::clamp<int>(level, eLowQuality, eHighQuality);

    for (auto& [limit, step, floor] : kLimits) {
        if (!lower)
            limit.current = level_ == eHighQuality ? limit.high : level_ == eMidQuality ? limit.middle : limit.low;
        else if (!wasLowest)
            limit.current = limit.middle;
        // At the lowest level each further drop goes on from the current value: 30 becomes 27,
        // then 24, down to the floor of 6. The outer min keeps a limit already under its floor
        // from being raised to it.
        if (lower) limit.current = std::min(limit.current, std::max(limit.current - step, floor));
    }
    DistortionOn = level_ == eHighQuality;
    PostEffectLevel = level_;
    for (auto [kind, lowestLevel] : kPostEffects) Ask<PostEffects>().SetEnabled(kind, level_ >= lowestLevel);
    OnChange(level_);
    engine::RenderSettings::Get().qualityLevel = level_;
}

void QualityLevel::SetEnableAutoQLevel(bool on) {
    automatic_ = on;
    lowFpsTime_ = 0;
}

bool QualityLevel::CheckAutoLower(float deltaTime) {
    if (!automatic_ || GameConfig::GetAverageFps() >= LowFpsThreshold) {
        // One call at or above the threshold starts the time anew, so only an unbroken slow
        // stretch counts.
        lowFpsTime_ = 0;
        return false;
    }
    lowFpsTime_ += deltaTime;
    if (lowFpsTime_ <= LowFpsTimeLimit) return false;
    lowFpsTime_ = 0;
    // From level 0 this passes -1, which lowers the limits further.
    SetQLevel(level_ - 1);
    return true;
}

bool QualityLevel::Limit::SetLevels(int newHigh, int newMiddle, int newLow) {
    if (newLow <= 0 || newLow >= newMiddle || newMiddle >= newHigh) {
        engine::Log::Error("数据异常：" + std::to_string(newHigh) + " , " + std::to_string(newMiddle) + " , " +
                           std::to_string(newLow));
        return false;
    }
    high = newHigh, middle = newMiddle, low = newLow;
    return true;
}

}  // namespace core
