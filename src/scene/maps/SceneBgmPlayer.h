#pragma once

#include <vector>

namespace scene {

/// The music of an open map: after a delay one of its sounds by chance, and another one each time that the last is over
/// and the interval has passed. The sound 7 is called "7" in the sound configuration; 0 is silence. The next one in the
/// list stands in for one that isn't there.
class SceneBgmPlayer {
public:
    /// Seconds.
    SceneBgmPlayer(std::vector<int> sounds, float interval, float delay)
        : sounds_(std::move(sounds)), interval_(interval), untilStart_(delay) {}
    /// What plays ends.
    ~SceneBgmPlayer();
    SceneBgmPlayer(const SceneBgmPlayer&) = delete;
    SceneBgmPlayer& operator=(const SceneBgmPlayer&) = delete;

    void Update(float deltaTime);

private:
    const std::vector<int> sounds_;
    const float interval_;
    float untilStart_, untilNext_ = 0;
    int playing_ = 0;  ///< its handle
};

}  // namespace scene
