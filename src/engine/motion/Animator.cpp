/*
 * Moves one AnimationState per layer through the states of a controller and shows their blend.
 * Step drives it: Ready enters the first states if needed, the states advance, transitions may
 * enter others, the result is recorded if asked, and then it is shown and the passed events are
 * sent. `current_` holds the state each layer is in, while `states_` also holds those fading out.
 * In playback Step shows a recorded moment instead and advances nothing.
 */
#include "engine/motion/Animator.h"

#include <algorithm>

namespace engine {

ENGINE_DEFINE(Animator, Component, "Animator") {
    type.Stored("speed", &Animator::speed)
        .Stored("controller", &Animator::controller_)
        .Method("SetInteger", &Animator::SetInteger)
        .Method("Step", &Animator::Step);
}

namespace {

const AnimatorController::State* FindState(const AnimatorController::Layer& layer, std::string_view name) {
    for (const AnimatorController::State& state : layer.states)
        if (state.name == name) return &state;
    return nullptr;
}

bool Loops(const AnimationState& state) {
    return state.wrapMode == MotionWrap::Loop || state.wrapMode == MotionWrap::PingPong;
}

/// A state without a clip is at its end as soon as it moved on.
float NormalizedTime(const AnimationState& state) {
    return state.Length() > 0 ? state.NormalizedTime() : state.time > 0 ? 1.0f : 0.0f;
}

}  // namespace

void Animator::SetController(Handle<AnimatorController> controller) {
    if (controller == controller_) return;
    controller_ = controller;
    Restart();
}

void Animator::Restart() {
    current_.clear();
    states_.clear();
    Rebind();
}

const Animator::Layers& Animator::Ready() {
    static const Layers& none = *new Layers;
    const Layers& layers = controller_ ? controller_->Layers() : none;
    // A differing size marks the layers as not entered yet, which is why Restart only has to empty
    // `current_`. A layer without states keeps a null entry, so users of `current_` must check for
    // it.
    if (current_.size() == layers.size()) return layers;
    Restart();
    current_.resize(layers.size());
    for (std::size_t i = 0; i < layers.size(); ++i)
        if (!layers[i].states.empty()) Enter(i, layers[i].states.front(), 0, 0);
    return layers;
}

void Animator::Enter(std::size_t layer, const AnimatorController::State& state, float fade, float normalizedTime) {
    // Without a fade the old state is disabled here and swept out by the next line; with one it
    // stays in `states_` beside the new one.
    if (current_[layer]) End(*current_[layer], fade);
    std::erase_if(states_, [](const State& old) { return !old->enabled; });
    State entered = std::make_shared<AnimationState>();
    entered->name = state.name;
    entered->clip = controller_->ClipOf(state);
    entered->speed = state.speed;
    entered->layer = static_cast<int>(layer);
    entered->wrapMode = entered->clip ? entered->clip->wrapMode : MotionWrap::Default;
    // With Once, ClipPlayer would end the state and its pose would go. ClampForever holds the last
    // pose while the time runs on, so NormalizedTime can pass 1.
    if (!Loops(*entered)) entered->wrapMode = MotionWrap::ClampForever;
    // Begin keeps the time of a state that isn't enabled yet, so the start is set before it: part
    // 0.5 of a 2 s clip is 1 s.
    entered->SetNormalizedTime(normalizedTime);
    Rebind();
    Begin(*entered, fade);
    states_.push_back(entered);
    current_[layer] = std::move(entered);
}

AnimationState* Animator::Current(int layer) {
    // LayerCount goes through Ready, so `current_` is filled before it is indexed.
    return layer >= 0 && layer < LayerCount() ? current_[static_cast<std::size_t>(layer)].get() : nullptr;
}

void Animator::Play(std::string_view state, int layer) {
    const Layers& layers = Ready();
    for (std::size_t i = 0; i < layers.size(); ++i) {
        if (layer != kAnyLayer && layer != static_cast<int>(i)) continue;
        if (!FindState(layers[i], state)) continue;
        if (!IsInState(state, static_cast<int>(i))) Play(state, static_cast<int>(i), 0);
        return;
    }
}

void Animator::Play(std::string_view state, int layer, float normalizedTime) {
    const Layers& layers = Ready();
    for (std::size_t i = 0; i < layers.size(); ++i) {
        if (layer != kAnyLayer && layer != static_cast<int>(i)) continue;
        // Copied because CurrentState returns a temporary, which is gone after this statement.
        std::string name(state.empty() ? CurrentState(static_cast<int>(i)).name : state);
        const AnimatorController::State* found = FindState(layers[i], name);
        if (found) return Enter(i, *found, 0, normalizedTime);
    }
}

Animator::StateInfo Animator::CurrentState(int layer) {
    const AnimationState* state = Current(layer);
    if (!state) return {};
    return {state->name, NormalizedTime(*state), state->Length(), Loops(*state)};
}

std::string Animator::CurrentClipName(int layer) {
    const AnimationState* state = Current(layer);
    return state && state->clip ? state->clip->name : std::string();
}

void Animator::SetInteger(std::string_view parameter, int value) {
    integers_[std::string(parameter)] = value;
}

int Animator::GetInteger(std::string_view parameter) const {
    auto found = integers_.find(std::string(parameter));
    return found == integers_.end() ? 0 : found->second;
}

void Animator::FollowTransitions(const Layers& layers) {
    for (std::size_t i = 0; i < layers.size(); ++i) {
        if (!current_[i]) continue;
        const std::string name = current_[i]->name;
        // The first transition that applies and whose target exists wins, at most one per layer
        // and step. A parameter that was never set counts as 0. Without a parameter, a looping
        // clip counts as ended after its first round.
        for (const AnimatorController::Transition& transition : layers[i].transitions) {
            if ((!transition.from.empty() && transition.from != name) || transition.to == name) continue;
            bool taken = transition.parameter.empty() ? NormalizedTime(*current_[i]) >= 1
                                                      : GetInteger(transition.parameter) == transition.value;
            const AnimatorController::State* next = taken ? FindState(layers[i], transition.to) : nullptr;
            if (!next) continue;
            Enter(i, *next, transition.fade, 0);
            break;
        }
    }
}

void Animator::Step(float seconds) {
    if (playback_) return ShowRecord();
    const Layers& layers = Ready();
    seconds *= speed;
    for (const State& state : states_) {
        if (state->clip)
            Advance(*state, seconds, MotionWrap::Default);
        else
            state->time += seconds;
    }
    // Must stay outside the loop above, since Enter changes `states_`.
    FollowTransitions(layers);
    if (recording_) {
        // Negative steps add no time, so the moments stay in ascending order for the search in
        // ShowRecord. The states are copied because the live ones move on.
        record_.push_back({RecordedLength() + std::max(seconds, 0.0f), {}});
        for (const State& state : states_) record_.back().states.push_back(*state);
    }
    Show(states_, MotionWrap::Default);
    Finish(states_);
}

void Animator::StartRecording() {
    record_.clear();
    recording_ = true;
}

void Animator::ShowRecord() {
    auto next = std::upper_bound(record_.begin(), record_.end(), playbackTime,
                                 [](float time, const Moment& moment) { return time < moment.time; });
    // Takes the last moment not after `playbackTime`: with moments at 0.1, 0.2 and 0.3, a time of
    // 0.25 shows the one at 0.2. A time before them all shows the first, and an empty record shows
    // nothing.
    if (next != record_.begin()) --next;
    if (next == record_.end()) return;
    std::vector<State> states;
    for (const AnimationState& state : next->states) states.push_back(std::make_shared<AnimationState>(state));
    Show(states, MotionWrap::Default);
}

}  // namespace engine
