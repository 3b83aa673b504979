#pragma once

#include <vector>

namespace core {

/// A clock of its own that follows the game's time, with a speed, and can be paused.
///
/// It moves on when it is asked, at most once a frame. Steps read 0 while it is paused and while the
/// game's time scale is 0.
class PausableTimer {
public:
    void StartClock();
    void Reset(double time);
    void Pause();
    void Resume();
    bool IsRunning() const { return running_; }

    double GetTime();
    double StepDelta();
    /// The mean of the last ten steps, in which one long frame hardly counts.
    double SmoothDelta();
    /// Whether the game's time has moved since the clock was last asked.
    bool HasNewTime() const;

    void SetSpeed(float speed) { speed_ = speed; }
    float Speed() const { return speed_; }

private:
    void Push(double step);

    float speed_ = 1;
    bool running_ = false;
    double lastGameTime_ = 0, time_ = 0, previousTime_ = 0;
    std::vector<double> history_;  ///< filled by the first SmoothDelta
    std::size_t next_ = 0;
    double average_ = 0;
};

}  // namespace core
