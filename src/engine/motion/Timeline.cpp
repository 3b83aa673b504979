/*
 * Runs a clock over a set of clips and tells their behaviours when they begin, go on and end. Play
 * makes the behaviours, and Show compares the clock with each clip's span; Pause keeps the
 * behaviours for the next Play, while Stop drops them and rewinds. Behaviours may call back into
 * the timeline, so the loops go by index and hold a shared pointer of their own.
 */
#include "engine/motion/Timeline.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Kinds.h"
#include "engine/scene/Time.h"

namespace engine {

ENGINE_DEFINE(TimelineClip, Record, "TimelineClip") {
    type.Stored("start", &TimelineClip::start).Stored("duration", &TimelineClip::duration);
}
ENGINE_DEFINE(Timeline, Component, "Timeline") {
    type.Stored("clips", &Timeline::clips)
        .Stored("playOnAwake", &Timeline::playOnAwake)
        .Stored("loop", &Timeline::loop)
        .Method("Play", &Timeline::Play)
        .Method("Pause", &Timeline::Pause)
        .Method("Stop", &Timeline::Stop);
}

double Timeline::Duration() const {
    double end = 0;
    for (const auto& clip : clips)
        if (clip) end = std::max(end, static_cast<double>(clip->start) + clip->duration);
    return end;
}

void Timeline::Start() {
    if (playOnAwake) Play();
}

void Timeline::Play() {
    if (playing_) return;
    playing_ = true;
    if (running_.empty())
        for (const auto& clip : clips)
            if (std::shared_ptr<TimelineBehaviour> behaviour = clip ? clip->CreateBehaviour() : nullptr)
                running_.push_back({clip, std::move(behaviour)});
    Show();
}

void Timeline::Pause() {
    playing_ = false;
    PauseClips();
}

void Timeline::Stop() {
    Pause();
    running_.clear();
    time_ = 0;
}

void Timeline::Update() {
    if (!playing_) return;
    time_ += Time::DeltaTime();
    const double end = Duration();
    if (time_ >= end) {
        // A length of zero can't loop, as fmod by zero gives NaN.
        if (!loop || end <= 0) return Stop();
        // Ends the active clips before the clock wraps, so that one that spans the whole length
        // still gets OnPause and OnPlay in each round.
        PauseClips();
        time_ = std::fmod(time_, end);
    }
    Show();
}

void Timeline::PauseClips() {
    for (std::size_t i = 0; i < running_.size(); ++i)
        if (std::exchange(running_[i].active, false)) std::shared_ptr(running_[i].behaviour)->OnPause();
}

void Timeline::Show() {
    for (std::size_t i = 0; playing_ && i < running_.size(); ++i) {
        Running& each = running_[i];
        const std::shared_ptr<TimelineBehaviour> behaviour = each.behaviour;
        const double within = time_ - each.clip->start;
        // The end is excluded: of clips from 0 to 2 and from 2 to 4, only the second is active at
        // 2.
        const bool active = within >= 0 && within < each.clip->duration;
        const bool changes = std::exchange(each.active, active) != active;
        if (changes && active) behaviour->OnPlay();
        if (changes && !active) behaviour->OnPause();
        if (active) behaviour->PrepareFrame();
    }
}

}  // namespace engine
