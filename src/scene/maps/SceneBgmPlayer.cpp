/*
 * Runs two countdowns, the delay before the first sound and the pause between sounds, then starts
 * one picked by chance and keeps its handle, by which the destructor ends it.
 */
#include "scene/maps/SceneBgmPlayer.h"

#include <algorithm>
#include <string>

#include "core/math/MathEx.h"
#include "media/sound/SoundSingleton.h"

namespace scene {

using media::SoundSingleton;

SceneBgmPlayer::~SceneBgmPlayer() {
    if (SoundSingleton* player = SoundSingleton::Instance) player->DestroySound(playing_);
}

void SceneBgmPlayer::Update(float deltaTime) {
    SoundSingleton* player = SoundSingleton::Instance;
    if (!player || sounds_.empty() || (untilStart_ -= deltaTime) > 0) return;
    // While a sound plays the condition stops early, so untilNext_ runs down only in silence.
    if (player->FindPlayingSound(playing_, false) || (untilNext_ -= deltaTime) > 0) return;
    untilNext_ = interval_;
    const auto chosen = static_cast<std::size_t>(core::MathEx::RandomRange(0, static_cast<float>(sounds_.size())));
    for (std::size_t i = 0; i < sounds_.size(); ++i) {
        // The remainder wraps the search: with 3 sounds and chosen 2, it tries 2, 0 and 1.
        const int sound = sounds_[(chosen + i) % sounds_.size()];
        if (sound == 0) return;
        playing_ = player->Play2DSound({.soundName = std::to_string(sound)});
        if (playing_ > 0) return;
    }
    constexpr float kUntilRetry = 60;
    untilNext_ = std::max(interval_, kUntilRetry);  // there is none of them yet
}

}  // namespace scene
