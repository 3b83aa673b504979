/*
 * Keeps clips as named states and decides which of them play, fade out or wait in a queue. Every
 * start ends in PlayState, which empties the queue, ends the states in the way and begins the
 * chosen one. Tick then moves time on for all states, shows them if somebody may be watching, and
 * starts what is queued once nothing else goes on.
 */
#include "engine/motion/Animation.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(Animation, Component, "Animation") {
    type.Stored("clip", &Animation::clip)
        .Stored("playAutomatically", &Animation::playAutomatically)
        .Stored("animatePhysics", &Animation::animatePhysics)
        .Stored("cullingType", &Animation::cullingType)
        .Stored("wrapMode", &Animation::wrapMode)
        .Stored("states", &Animation::states_)
        .Method("Sample", &Animation::Sample);
}

void Animation::OnEnable() {
    ClipPlayer::OnEnable();
    if (playAutomatically) Play();
}

Animation::State Animation::AddClip(AnimationClip& added, std::string_view name) {
    if (name.empty()) name = added.name;
    // A known name keeps its state object, so those who hold it get the new clip too.
    State state = GetState(name);
    if (!state) {
        state = std::make_shared<AnimationState>();
        state->name = name;
        states_.push_back(state);
    }
    state->clip = &added;
    Rebind();
    return state;
}

void Animation::RemoveClip(std::string_view name) {
    State state = GetState(name);
    if (!state) return;
    // Ended while still listed, then taken from the queue as well, or it could start again later.
    End(*state);
    std::erase(states_, state);
    std::erase_if(queue_, [&](const Queued& queued) { return queued.state == state; });
}

Animation::State Animation::GetState(std::string_view name) const {
    auto found = std::find_if(states_.begin(), states_.end(), [&](const State& state) { return state->name == name; });
    return found == states_.end() ? nullptr : *found;
}

bool Animation::Play() {
    if (!clip) return false;
    // Searches by clip, not by name, so a default clip added under another name keeps its state.
    auto found = std::find_if(states_.begin(), states_.end(), [&](const State& state) { return state->clip == clip; });
    State state = found == states_.end() ? AddClip(*clip) : *found;
    PlayState(*state, 0, PlayMode::StopSameLayer);
    return true;
}

bool Animation::CrossFade(std::string_view name, float seconds, PlayMode mode) {
    State state = GetState(name);
    if (!state) return false;
    PlayState(*state, seconds, mode);
    return true;
}

void Animation::PlayState(AnimationState& state, float fade, PlayMode mode) {
    queue_.clear();
    Rebind();
    // Makes the next IsWatched look up the renderers again and show the new pose, seen or not.
    begins_ = true;
    // The chosen state is skipped, which lets one that already plays go on.
    for (const State& other : states_)
        if (other.get() != &state && other->enabled && (mode == PlayMode::StopAll || other->layer == state.layer))
            End(*other, fade);
    Begin(state, fade);
}

bool Animation::PlayQueued(std::string_view name, float fadeSeconds) {
    State state = GetState(name);
    if (!state) return false;
    queue_.push_back({state, fadeSeconds});
    // With nothing playing it starts right away instead of at the next Tick.
    StartQueued();
    return true;
}

void Animation::StartQueued() {
    auto goesOn = [](const State& state) { return state->enabled && !IsThrough(*state) && !IsEnding(*state); };
    if (queue_.empty() || std::any_of(states_.begin(), states_.end(), goesOn)) return;
    // PlayState empties the queue, so the rest is set aside first and put back afterwards.
    std::vector<Queued> later = std::exchange(queue_, {});
    Queued next = std::move(later.front());
    later.erase(later.begin());
    PlayState(*next.state, next.fade, PlayMode::StopAll);
    queue_ = std::move(later);
}

void Animation::Stop() {
    queue_.clear();
    for (const State& state : states_) End(*state);
}

// The queue stays, so a waiting clip may start with the next Tick.
void Animation::Stop(std::string_view name) {
    if (State state = GetState(name)) End(*state);
}

bool Animation::IsPlaying() const {
    return std::any_of(states_.begin(), states_.end(), [](const State& state) { return state->enabled; });
}

bool Animation::IsPlaying(std::string_view name) const {
    State state = GetState(name);
    return state && state->enabled;
}

/// What begins and what comes to its end is shown in any case, so that nobody comes into sight in an old pose for good.
bool Animation::IsWatched() {
    // begins_ stays set here, so a later switch to culling still collects the renderers.
    if (cullingType == 0) return true;
    if (std::exchange(begins_, false)) {
        const std::vector<Renderer*> below = GetNode().GetComponentsInChildren<Renderer>(true);
        renderers_.assign(below.begin(), below.end());
        return true;
    }
    auto isSeen = [](const Handle<Renderer>& renderer) { return renderer && renderer->IsVisible(); };
    // With no renderers there is nothing to judge by, so it counts as watched.
    return renderers_.empty() || std::ranges::any_of(renderers_, isSeen) ||
           std::ranges::any_of(states_, [](const State& state) { return IsThrough(*state); });
}

// Time moves on even when unseen. Sampling comes before StartQueued, so an ending clip shows its
// last pose first, and a queued one advances only from the next Tick.
void Animation::Tick(float seconds) {
    for (const State& state : states_) Advance(*state, seconds, wrapMode);
    if (IsWatched()) Sample();
    StartQueued();
    Finish(states_);
}

}  // namespace engine
