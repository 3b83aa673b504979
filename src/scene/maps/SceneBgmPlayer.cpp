#include "scene/maps/SceneBgmPlayer.h"

#include <algorithm>

#include "core/math/MathEx.h"

namespace scene {

int SceneBgmPlayer::Update(float deltaTime) {
    if (!isStarted_) {
        untilStart_ -= deltaTime;
        isStarted_ = untilStart_ <= 0;
        return 0;
    }
    if (isPlaying_ || (untilNext_ -= deltaTime) > 0) return 0;
    untilNext_ = interval_;
    if (sounds_.empty()) return 0;
    isPlaying_ = true;
    const auto chosen = static_cast<std::size_t>(core::MathEx::RandomRange(0, static_cast<float>(sounds_.size())));
    return sounds_[std::min(chosen, sounds_.size() - 1)];
}

void SceneBgmPlayer::Stop() {
    isStarted_ = isPlaying_ = false;
    untilStart_ = delay_;
}

}  // namespace scene
