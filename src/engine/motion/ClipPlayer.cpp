/*
 * Runs the clip states of animation components once a frame. OnEnable puts a player on a shared
 * list, and TickAll ticks those that were listed when its pass began and are still active. Within
 * a step, Advance moves time and fades and gathers passed events, Show blends the poses, and
 * Finish ends completed states and sends the events. That order lets the last moment of a clip be
 * seen before its state is reset.
 */
#include "engine/motion/ClipPlayer.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace engine {

ENGINE_DEFINE(AnimationState, Record, "AnimationState") {
    type.Stored("name", &AnimationState::name)
        .Stored("clip", &AnimationState::clip)
        .Stored("speed", &AnimationState::speed)
        .Stored("layer", &AnimationState::layer)
        .Stored("wrapMode", &AnimationState::wrapMode)
        .Stored("blendMode", &AnimationState::blendMode);
}

namespace {

std::vector<Handle<ClipPlayer>>& Players() {
    static std::vector<Handle<ClipPlayer>>& players = *new std::vector<Handle<ClipPlayer>>;
    return players;
}

MotionWrap ModeOf(const AnimationState& state, MotionWrap fallback) {
    for (MotionWrap mode : {state.wrapMode, fallback, state.clip->wrapMode})
        if (mode != MotionWrap::Default) return mode;
    return MotionWrap::Once;
}

/// Whether a moment of the clip lies between two times of play, the first excluded unless `fresh`.
bool Passes(float moment, float from, float to, float length, MotionWrap mode, bool fresh) {
    float period = mode == MotionWrap::Loop ? length : mode == MotionWrap::PingPong ? 2 * length : 0;
    if (period > 0) {
        // Moves the event to its first round after `from`. With length 2, an event at 0.5 and play
        // from 1.9 to 2.6, floor(0.7) + 1 gives 1 round, so it comes at 2.5 and passes. A fresh
        // state also counts an event exactly at its start.
        float round =
            fresh ? std::max(0.0f, std::ceil((from - moment) / period)) : std::floor((from - moment) / period) + 1;
        moment += round * period;
    }
    return (moment > from || (fresh && moment == from)) && moment <= to;
}

}  // namespace

void ClipPlayer::OnEnable() {
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::Animation, &TickAll);
    // `listed_` keeps a player from being listed twice when it is disabled and enabled again
    // between two ticks.
    if (!std::exchange(listed_, true)) Players().emplace_back(this);
}

void ClipPlayer::TickAll() {
    std::vector<Handle<ClipPlayer>>& players = Players();
    std::size_t count = players.size(), kept = 0;
    // Tick may enable other players and so grow the list, hence the index and the size read anew
    // each round. Kept entries move down in place.
    for (std::size_t i = 0; i < players.size(); ++i) {
        ClipPlayer* player = players[i].Get();
        if (player && !player->IsActiveAndEnabled()) player->listed_ = false;
        if (!player || !player->listed_) continue;
        players[kept++] = player;
        if (i >= count) continue;  // new in this frame, and shown by who started it
        Guard(*player, "Tick", [&] { player->Tick(Time::DeltaTime()); });
    }
    players.resize(kept);
}

void ClipPlayer::Begin(AnimationState& state, float fade) {
    // A state still playing or fading out keeps its time and weight: from 0.4, a fade of 0.5 s
    // adds 2 per second and is full after 0.3 s.
    if (!state.enabled || state.through_) {
        state.fresh_ = true;
        state.weight = 0;
        if (state.through_) state.time = 0;
    }
    state.enabled = true;
    state.through_ = false;
    state.fadeTo_ = 1;
    state.fadeRate_ = fade > 0 ? 1 / fade : 0;
    if (!(fade > 0)) state.weight = 1;
}

void ClipPlayer::End(AnimationState& state, float fade) {
    if (state.enabled && fade > 0) {
        state.fadeTo_ = 0;
        state.fadeRate_ = 1 / fade;
        return;
    }
    state.enabled = state.through_ = false;
    state.time = state.fadeRate_ = 0;
    state.fresh_ = true;
}

void ClipPlayer::Advance(AnimationState& state, float seconds, MotionWrap fallback) {
    if (!state.enabled) return;
    if (!state.clip) return End(state);
    if (state.fadeRate_ > 0) {
        float step = state.fadeRate_ * std::abs(seconds);
        // Moves towards the target without passing it: from 0.9 towards 1 by 0.2, clamping 1 to
        // 0.7 and 1.1 gives exactly 1, so the comparison below can be exact.
        state.weight = std::clamp(state.fadeTo_, state.weight - step, state.weight + step);
        if (state.weight == state.fadeTo_) {
            state.fadeRate_ = 0;
            if (state.fadeTo_ == 0) return End(state);
        }
    }
    float from = state.time, step = state.speed * seconds, length = state.Length();
    // Leaves `fresh_` set, so an event at the very start waits until the state really moves.
    if (step == 0) return;
    MotionWrap mode = ModeOf(state, fallback);
    state.time += step;
    if (mode == MotionWrap::Once && (step > 0 ? state.time >= length : state.time <= 0)) {
        state.time = step > 0 ? length : 0;
        state.through_ = true;
    }
    for (const AnimationClip::Event& event : state.clip->events)
        if (Passes(event.time, from, state.time, length, mode, state.fresh_)) passed_.push_back(event);
    state.fresh_ = false;
}

void ClipPlayer::Show(const std::vector<State>& states, MotionWrap fallback) {
    static std::vector<const AnimationState*> playing;
    playing.clear();
    // Sorts by falling layer and keeps the order within a layer. Layers 0, 1, 0 become 1, 0, 0,
    // with EndLayer called between 1 and 0.
    for (const State& state : states)
        if (state->enabled && state->clip)
            playing.insert(std::ranges::upper_bound(playing, state->layer, std::greater(), &AnimationState::layer),
                           state.get());
    for (std::size_t i = 0; i < playing.size(); ++i) {
        const AnimationState& state = *playing[i];
        if (i > 0 && playing[i - 1]->layer != state.layer) pose_.EndLayer();
        float time = WrapTime(state.time, state.Length(), ModeOf(state, fallback));
        pose_.Add(GetNode(), *state.clip, time, state.weight);
    }
    pose_.Apply();
}

void ClipPlayer::Finish(const std::vector<State>& states) {
    for (const State& state : states)
        if (state->through_ && !IsEnding(*state)) End(*state);
    Handle<Node> node = &GetNode();
    // The list is taken out first, since a called method may step this player again and add to
    // `passed_`. The handle is checked before each call because an earlier one may have destroyed
    // the node.
    for (const AnimationClip::Event& event : std::exchange(passed_, {})) {
        if (!node) return;
        if (event.argument.IsNone())
            node->SendMessage(event.method);
        else
            node->SendMessage(event.method, event.argument);
    }
}

}  // namespace engine
