#include "core/parallel/PausableTimer.h"

#include <algorithm>
#include <numeric>

#include "engine/scene/Time.h"

namespace core {

namespace Time = engine::Time;

void PausableTimer::StartClock() {
    running_ = true;
    Reset(0);
}

void PausableTimer::Reset(double time) {
    time_ = previousTime_ = time;
    lastGameTime_ = Time::Now();
}

void PausableTimer::Pause() {
    GetTime();
    running_ = false;
}

void PausableTimer::Resume() {
    GetTime();
    running_ = true;
}

double PausableTimer::GetTime() {
    double now = Time::Now();
    if (running_ && now != lastGameTime_) {
        previousTime_ = time_;
        time_ += (now - lastGameTime_) * speed_;
        if (!history_.empty()) Push(time_ - previousTime_);
    }
    lastGameTime_ = now;
    return time_;
}

double PausableTimer::StepDelta() {
    if (!running_ || Time::TimeScale() == 0) return 0;
    GetTime();
    return time_ - previousTime_;
}

double PausableTimer::SmoothDelta() {
    if (!running_ || Time::TimeScale() == 0) return 0;
    if (average_ == 0) {  // none yet, or from a frame without length
        average_ = Time::DeltaTime();
        history_.assign(10, average_);
    }
    GetTime();
    return average_;
}

void PausableTimer::Push(double step) {
    constexpr double kSpikeFactor = 1.3;
    history_[next_] = std::min(step, average_ * kSpikeFactor);
    next_ = (next_ + 1) % history_.size();
    average_ = std::accumulate(history_.begin(), history_.end(), 0.0) / static_cast<double>(history_.size());
}

bool PausableTimer::HasNewTime() const {
    return lastGameTime_ != Time::Now();
}

}  // namespace core
