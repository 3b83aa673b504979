/*
 * Follows each finger from press to lift and tells two audiences about it. An update first ends
 * pressed fingers whose touch has gone, then, unless disabled or paused, takes each touch through
 * the step for its phase. The steps change the finger's record and queue the scripts' callbacks;
 * their results decide which registered states are called right away. A finger must have begun
 * before it can move, rest or end: the other steps ignore one that isn't pressed.
 */
#include "core/input/TouchManager.h"

#include <algorithm>

#include "core/enums/ServiceTypes.h"
#include "core/log/Errors.h"
#include "engine/host/Input.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"

namespace core {

ENGINE_DEFINE(TouchManager, Singleton, "Tessark.CommonSystem.TskInput.TouchManager") {}

TouchManager::TouchManager() : Service(true, SingletonUpdateType::eTouchManager, eTouchManager) {}

std::uint32_t TouchManager::AutoRegTouchState(std::string name, std::shared_ptr<TouchState> state) {
    if (!state) return 0;
    if (state->touchCase < eTC_Began || state->touchCase > eTC_DoubleClick) throw OutOfRangeError();
    state->name = std::move(name);
    state->id = ++s_lastId;
    states_.push_back(std::move(state));
    return s_lastId;
}

void TouchManager::UnRegTouchState(std::uint32_t id) {
    std::erase_if(states_, [id](const auto& state) { return state->id == id; });
}

void TouchManager::Callbacks::Add(int id) {
    if (std::ranges::find(ids_, id) == ids_.end()) ids_.push_back(id);
}

const FingerState& TouchManager::FingerOrNone(int id) const {
    static const FingerState none;
    return IsFinger(id) ? fingers_[static_cast<std::size_t>(id)] : none;
}

// The pointer leads into the manager's own record, whose path grows with moves and starts anew at
// the next press.
const std::vector<engine::Vector2>* TouchManager::GetFingerIDkPathPots(int id) const {
    const FingerState* finger = GetFinger(id);
    return finger ? &finger->path : nullptr;
}

int TouchManager::PressedCount() const {
    return static_cast<int>(std::ranges::count(fingers_, true, &FingerState::pressed));
}

// Forgets all presses without telling anyone. The ids must be set again because the update matches
// fingers to touches by them.
void TouchManager::LetGo() {
    fingers_ = {};
    for (int id = 0; id < kFingerCount; ++id) fingers_[static_cast<std::size_t>(id)].id = id;
}

TouchCallbacks& TouchCallbacks::Nobody() {
    struct NoScripts final : TouchCallbacks {
        void AddTouchDown(int, int, float, float) override {}
        void AddTouchPoint(int, int, float, float) override {}
        void AddTouchMove(int, int, float, float, float, float) override {}
        void AddTouchOneEnd(int, int) override {}
        void AddTouchEnd(int, int) override {}
    };
    static NoScripts none;
    return none;
}

void TouchManager::UnInitSingleton() {
    LetGo();
    states_.clear();
}

void TouchManager::SingletonUpdate(float time, float deltaTime) {
    using enum engine::TouchPhase;
    auto fire = [&](TouchCase touchCase, const FingerState& finger) {
        // Works on a copy, since a callback may register or remove states, which would upset a
        // loop over the list itself. The copy also keeps a removed state alive until the round is
        // over.
        for (const auto& state : std::vector(states_)) {
            if (state->touchCase != touchCase) continue;
            if (state->fingerFilter != -1 && state->fingerFilter != finger.id) continue;
            state->fingerId = finger.id;
            engine::Guard(state->name, [&] {
                state->callback(*state, {finger.lastPosition.x, finger.lastPosition.y, 0},
                                {finger.position.x, finger.position.y, 0}, time, deltaTime);
            });
        }
    };

    const std::vector<engine::Touch> touches = engine::Input::Touches();
    // A finger without a touch was lifted while nobody looked.
    for (FingerState& finger : fingers_)
        if (std::ranges::find(touches, finger.id, &engine::Touch::fingerId) == touches.end() && OnTouchEnded(finger))
            fire(eTC_Ended, finger);
    // Stands after the loop above so that a finger lifted while disabled or paused still ends,
    // once its touch is gone from the list. That way gives no click.
    if (disabled_ || paused_) return;

    for (const engine::Touch& touch : touches) {
        if (!IsFinger(touch.fingerId)) continue;
        FingerState& finger = fingers_[static_cast<std::size_t>(touch.fingerId)];
        finger.position = touch.position;
        if (touch.phase == Began) {
            OnTouchBegan(finger);
            fire(eTC_Began, finger);
        } else if (touch.phase == Moved) {
            if (OnTouchMoved(finger)) fire(eTC_Moved, finger);
        } else if (touch.phase == Stationary) {
            if (CheckLongPress(finger)) fire(eTC_Stationary, finger);
        } else if (OnTouchEnded(finger)) {
            // Phases other than Ended that land here, such as a cancelled touch, end the finger
            // without a click. States hear of the end before the click.
            const bool clicked = touch.phase == Ended && CheckClick(finger);
            fire(eTC_Ended, finger);
            if (clicked) fire(eTC_Click, finger);
        }
    }
}

// Clears whatever the last press left, so position and id are saved first. The path gets its first
// point here, which OnTouchMoved relies on when it reads the last one.
void TouchManager::OnTouchBegan(FingerState& finger) {
    const engine::Vector2 position = finger.position;
    const int id = finger.id;
    finger = {};
    finger.id = id;
    finger.pressed = true;
    finger.downTime = engine::Time::UnscaledNow();
    finger.startPosition = finger.lastPosition = finger.position = position;
    finger.path = {position};
    gestureFingerCount_ = 0;
    down_.Queue(&TouchCallbacks::AddTouchDown, id, position.x, position.y);
}

// The total is a sum of signed steps, so it measures the distance from the start, not the way
// travelled: 30 right and 30 back give zero.
void TouchManager::TrackMove(FingerState& finger) {
    finger.delta = finger.position - finger.lastPosition;
    finger.totalDelta += finger.delta;
    finger.lastPosition = finger.position;
}

bool TouchManager::OnTouchMoved(FingerState& finger) {
    if (!finger.pressed) return false;
    // Measured from the last point kept, not the last frame, so slow moves add up: with the limit
    // at 4, two steps of 1 pixel the same way make a new point.
    if (const engine::Vector2 from = finger.path.back(), to = finger.position;
        (to - from).SqrMagnitude() >= s_fMoveSqr) {
        finger.path.push_back(to);
        move_.Queue(&TouchCallbacks::AddTouchMove, finger.id, from.x, from.y, to.x, to.y);
    }
    TrackMove(finger);
    // With the limit at 400, a drag starts 20 pixels from the start, as at (12, 16): 144 + 256. It
    // then lasts until the lift, even if the finger returns.
    finger.dragging = finger.dragging || finger.totalDelta.SqrMagnitude() >= s_fDragStartSqr;
    return finger.dragging;
}

bool TouchManager::OnTouchEnded(FingerState& finger) {
    if (!finger.pressed) return false;
    // Counted at the first lift, while this finger is still marked as pressed. When two fingers
    // lift in turn, the first sets 2, the second leaves it, and the scripts get 2 at the end. A
    // new press sets it back to 0.
    if (gestureFingerCount_ == 0) gestureFingerCount_ = PressedCount();
    finger.path.push_back(finger.position);
    TrackMove(finger);
    finger.pressed = false;
    oneEnd_.Queue(&TouchCallbacks::AddTouchOneEnd, finger.id);
    if (!IsAnyTouchDown()) end_.Queue(&TouchCallbacks::AddTouchEnd, gestureFingerCount_);
    return true;
}

// Reports a press once, and not after a drag. The time is looked at just in frames where the
// finger rests.
bool TouchManager::CheckLongPress(FingerState& finger) {
    if (!finger.pressed || finger.dragging || finger.longPressed) return false;
    finger.heldTime = static_cast<float>(engine::Time::UnscaledNow() - finger.downTime);
    finger.longPressed = finger.heldTime >= s_fLongPressTime;
    if (finger.longPressed)
        stationary_.Queue(&TouchCallbacks::AddTouchPoint, finger.id, finger.position.x, finger.position.y);
    return finger.longPressed;
}

// Runs after OnTouchEnded, which leaves the drag and long-press marks for it to read. At a limit
// of 0.3, a press of 0.35 s whose last frame took 0.1 s counts as 0.25 and is a click.
bool TouchManager::CheckClick(FingerState& finger) {
    if (finger.longPressed || finger.dragging) return false;
    finger.heldTime = static_cast<float>(engine::Time::UnscaledNow() - finger.downTime);
    // It may have been lifted right after the last frame, however long that took.
    if (finger.heldTime - engine::Time::UnscaledDeltaTime() >= s_fClickMaxTime) return false;
    clickPosition_ = {finger.position.x, finger.position.y, 0};
    return true;
}

}  // namespace core
