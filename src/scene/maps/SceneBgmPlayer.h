#pragma once

#include <vector>

namespace scene {

/// Says when the background sounds of a map begin: the first after a delay, then one each time that the last is over.
///
/// Maps name their sounds by number, and nothing tells yet which sounds those are.
class SceneBgmPlayer {
public:
    /// Seconds.
    SceneBgmPlayer(std::vector<int> sounds, float interval, float delay)
        : sounds_(std::move(sounds)), interval_(interval), delay_(delay), untilStart_(delay) {}

    /// The sound that begins now; 0 for none.
    int Update(float deltaTime);
    void OnSoundFinished() { isPlaying_ = false; }
    /// All begins anew, with the delay.
    void Stop();

private:
    const std::vector<int> sounds_;
    const float interval_, delay_;
    float untilStart_, untilNext_ = 0;
    bool isStarted_ = false, isPlaying_ = false;
};

}  // namespace scene
