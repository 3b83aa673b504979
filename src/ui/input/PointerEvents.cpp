/*
 * Turns raw finger and mouse input into the events nodes hear: press, drag, drop, release, click
 * and hover. A pointer's turn starts with Raycast, which puts the node under it in the touch
 * state. ProcessTouch then sends that state through HandlePress, HandleDrag and HandleRelease, and
 * the last of these decides between click and drop. These steps share currentTouch, currentTouchID
 * and currentCamera, so a caller must set them before ProcessTouch runs. Presses that lost their
 * pointer end through ReleaseLost, which never clicks.
 */
#include <algorithm>

#include "engine/host/Input.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/input/PointerPicker.h"

// How fingers and mouse become presses, drags and clicks.
namespace ui {
namespace {

using engine::TouchPhase;
using engine::Vector2;
using engine::Input::KeyDown;
using engine::Input::KeyHeld;
using engine::Input::KeyUp;
namespace Key = engine::Key;

constexpr double kStillMouseInterval = 0.02;  ///< seconds between two picks of a mouse that rests
// Compared with a squared length, so a mouse counts as moved from about 0.03 pixels on.
constexpr float kSmallestMove = 0.001f;       ///< pixels, squared

}  // namespace

// The answer only says whether something was hit. The node itself comes through hit_, which a miss
// leaves as it was, so the caller must choose what a miss means.
bool UICamera::_Raycast(engine::Vector3 screenPos) {
    return PointerPicker::Pick(screenPos);
}

// On a miss the node is null if the place is covered, else fallThrough, else genericHandler_. The
// call shifts current into lastObject, so a second call for the same pointer in one frame would
// hide from HandleDrag that the object changed.
void UICamera::Raycast(TouchState& touch) {
    if (!_Raycast({touch.pos.x, touch.pos.y, 0}))
        hit_ = isCovered_ ? nullptr : fallThrough ? fallThrough : genericHandler_;
    touch.lastObject = touch.current;
    touch.current = hit_;
    lastEventPosition_ = touch.pos;
}

// ---- Fingers ----

std::vector<InputTouch> UICamera::ReadTouches(bool allowMultiTouch) {
    std::vector<InputTouch> touches;
    for (const engine::Touch& touch : engine::Input::Touches())
        if (!touch.isMouse) touches.push_back({touch.fingerId, touch.phase, touch.position, touch.tapCount});
    // Without GetInputTouch to fill them, added entries would be blank, so the count can then only
    // shrink the list; with it, up to 100 are taken.
    if (GetInputTouchCount) {
        const int most = GetInputTouch ? 100 : static_cast<int>(touches.size());
        touches.resize(static_cast<std::size_t>(std::clamp(GetInputTouchCount(), 0, most)));
    }
    if (GetInputTouch)
        for (std::size_t i = 0; i < touches.size(); ++i) touches[i] = GetInputTouch(static_cast<int>(i));
    // The one finger kept gets the fixed id 1. If fingers 5 and 7 are down and 5 lifts, 7 carries
    // on the same touch instead of starting a new one.
    if (!allowMultiTouch && !touches.empty()) {
        touches.resize(1);
        touches[0].fingerId = 1;
    }
    return touches;
}

void UICamera::ProcessTouches() {
    const std::vector<InputTouch> touches = ReadTouches(allowMultiTouch);
    // The loop walks a copy, because releases run handlers and touches are removed while it goes
    // on.
    const std::vector<ActiveTouch> known = active_;
    for (const ActiveTouch& active : known) {
        const bool isDown = std::ranges::find(touches, active.id, &InputTouch::fingerId) != touches.end();
        // A lost touch is released even if its finger is down again; ProcessFinger then looks the
        // id up anew, and the old press cannot become a click.
        if (isDown && !active.state->isLost) continue;
        ReleaseLost(active.state, active.id);
        RemoveTouch(active.id);
    }
    for (const InputTouch& touch : touches) ProcessFinger(touch);
    if (active_.empty() && !known.empty()) PointerPicker::LeaveForced();

    // After the last finger the mouse waits for a frame.
    if (touches.empty() && !usesFingers_ && useMouse) ProcessMouse();
    // Set last, because the check above needs the value of the call before. If fingers lift in
    // frame 2, the mouse is first read in frame 3.
    usesFingers_ = !touches.empty();
}

void UICamera::ProcessFinger(const InputTouch& touch) {
    const int id = touch.fingerId;
    const TouchPtr state = GetTouch(id, true);
    if (!state) return;
    // A new touch counts as pressed in whatever phase it is first seen, so a missed Began still
    // gives a press.
    const bool pressed = touch.phase == TouchPhase::Began || state->isNewTouch;
    const bool released = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    const Vector2 lastEvent = lastEventPosition_;
    {
        const Scoped number(currentTouchID, id);
        const Scoped pointer(currentTouch, state);
        state->fingerId = id;
        // The delta must be taken before pos is overwritten.
        state->moveDelta = touch.position - state->pos;
        state->pos = touch.position;
        SetCurrentKey(Key::None);
        Raycast(*state);
        if (touch.phase == TouchPhase::Cancelled) {
            ReleaseLost(state, id);
        } else {
            // Raycast may just have set another camera. While something is pressed, events keep
            // the camera of the press.
            if (pressed)
                state->pressCamera = currentCamera;
            else if (state->pressedObject)
                currentCamera = state->pressCamera;
            // Makes HandleClick find a recent click, so that a tap the platform already counts as
            // a repeat also tells of a double click.
            if (touch.tapCount > 1) state->lastClickTime = RealTime::time();
            ProcessTouch(pressed, released);
        }
    }
    if (touch.phase == TouchPhase::Stationary) lastEventPosition_ = lastEvent;  // scripts ask later where one lifted
    state->isNewTouch = false;
    // The next Raycast fills it again. Until then ReleaseLost has to fall back on current.
    state->lastObject = nullptr;
    if (released) RemoveTouch(id);
}

// Only marks what is no longer down and sends no events. ProcessTouches and ProcessMouse see
// isLost later and release those presses.
void UICamera::LosePointers() {
    const UICamera* handler = eventHandler();
    const std::vector<InputTouch> touches = ReadTouches(!handler || handler->allowMultiTouch);
    auto isDown = [&](int finger) {
        return std::ranges::find(touches, finger, &InputTouch::fingerId) != touches.end();
    };
    for (int finger = 0; finger < kFingers; ++finger)
        if (!isDown(finger)) isFingerOverUI_[static_cast<std::size_t>(finger)] = false;
    isOverUI_ = std::ranges::count(isFingerOverUI_, true) != 0;
    for (const ActiveTouch& active : active_) {
        if (isDown(active.id)) continue;
        active.state->isPressing = false;
        active.state->isLost = true;
        // An id below 0 keeps HandleRelease from adding the finger to released_.
        active.state->fingerId = -1;
    }
    for (int button = 0; button < 3; ++button)
        if (!KeyHeld(Key::Mouse0 + button)) mouse_[static_cast<std::size_t>(button)]->isLost = true;
}

// Ends a press without click or drop. With current null there is nothing to drop on, and with a
// click threshold of 0 the test way < 0 cannot hold.
void UICamera::ReleaseLost(const TouchPtr& touch, int id) {
    const Scoped number(currentTouchID, id);
    const Scoped pointer(currentTouch, touch);
    // HandleRelease sends OnDragOut to lastObject, which ProcessFinger clears after each frame.
    if (!touch->lastObject) touch->lastObject = touch->current;
    touch->current = nullptr;
    touch->clickMode = ClickNotification::eNone;
    HandleRelease(false, 0, 0);
}

// ---- Mouse ----

void UICamera::ProcessMouse() {
    // Both are scoped to their own values, so that the plain assignments further down are undone
    // on every return.
    const Scoped number(currentTouchID, currentTouchID);
    const Scoped pointer(currentTouch, currentTouch);
    bool justPressed = false, held = false;
    for (int button = 0; button < 3; ++button) {
        const int key = Key::Mouse0 + button;
        const TouchPtr& state = mouse_[static_cast<std::size_t>(button)];
        if (KeyDown(key)) justPressed = true;
        const bool isHeld = KeyDown(key) || KeyHeld(key);
        // It went up while fingers had the say, or nobody, and may be down again.
        const bool wasLost = std::exchange(state->isLost, false);
        // An old press ends here if its button was lost, goes down again, or is neither held nor
        // just up. An ordinary release, with KeyUp true, is left to ProcessMouseButton, where it
        // can still click.
        if (state->pressedObject && (wasLost || KeyDown(key) || (!isHeld && !KeyUp(key))))
            ReleaseLost(state, -1 - button);
        if (!isHeld) continue;
        held = true;
        SetCurrentKey(key);
    }
    // Checked after the loop, so that leftover presses end even while fingers are in use.
    if (currentScheme() == ControlScheme::eTouch) return;

    TouchState& mouse = *mouse_[0];
    currentTouch = mouse_[0];
    const bool moved = MoveMouse();
    if (currentScheme() != ControlScheme::eMouse) {
        // After another scheme, only a real move gives the mouse its say back.
        if (!moved) return;
        SetCurrentKey(Key::Mouse0);
    }
    // A held or moving mouse is picked every frame, a resting one only after the interval: at 100
    // frames a second about every third frame. Nodes that move under a still mouse are thus
    // noticed a little later.
    if (held || moved || nextRaycastTime_ < RealTime::time()) {
        nextRaycastTime_ = RealTime::time() + kStillMouseInterval;
        Raycast(mouse);
        // Only the first button is picked for; all three share one place, so the others copy its
        // result.
        for (const TouchPtr& other : {mouse_[1], mouse_[2]}) other->current = mouse.current;
    }
    // Both are read before any event, since the handlers below can change what is pressed.
    const bool changed = mouse.lastObject != mouse.current, wasPressed = static_cast<bool>(mouse.pressedObject);
    // While the first button holds something, the hover stays where it is.
    if (!wasPressed) SetHoveredObject(mouse.current.Get());
    currentTouchID = -1;
    if (changed) SetCurrentKey(Key::Mouse0);
    if (moved && !held && (changed || !stickyTooltip)) {
        // A time of 0 means no tooltip is waiting, so one that is shown gets hidden; a waiting one
        // is put off by the full delay.
        if (tooltipTime_ != 0)
            tooltipTime_ = RealTime::time() + tooltipDelay;
        else
            HideTooltip();
    }
    if (moved) engine::Guard(*this, "onMouseMove", [&] { onMouseMove(mouse.moveDelta); });
    // The hover is taken away before the buttons speak. HandlePress gives it to the pressed
    // object, and after a release the block below the button loop sets it again.
    if (changed && (justPressed || (wasPressed && !held))) SetHoveredObject(nullptr);

    for (int button = 0; button < 3; ++button) ProcessMouseButton(button);
    if (changed && !held) {
        currentTouch = mouse_[0];
        currentTouchID = -1;
        tooltipTime_ = RealTime::time() + tooltipDelay;
        SetCurrentKey(Key::Mouse0);
        SetHoveredObject(mouse.current.Get());
    }
    // Without this, a frame that skips the pick would still see the last change as new.
    for (const TouchPtr& state : mouse_) state->lastObject = mouse.current;
}

bool UICamera::MoveMouse() {
    TouchState& mouse = *mouse_[0];
    const Vector2 position = engine::Input::MousePosition();
    // While frames are to be skipped, the delta is zero but pos still follows. A jump from x 100
    // to 400 in such a frame is not told, and the next delta counts from 400.
    mouse.moveDelta = mouse.skipDeltaFrames > 0 ? Vector2{} : position - mouse.pos;
    if (mouse.skipDeltaFrames > 0) --mouse.skipDeltaFrames;
    mouse.pos = lastEventPosition_ = position;
    for (const TouchPtr& other : {mouse_[1], mouse_[2]}) {
        other->pos = mouse.pos;
        other->moveDelta = mouse.moveDelta;
    }
    return mouse.moveDelta.SqrMagnitude() > kSmallestMove;
}

void UICamera::ProcessMouseButton(int button) {
    const int key = Key::Mouse0 + button;
    const bool down = KeyDown(key), up = KeyUp(key);
    currentTouch = mouse_[static_cast<std::size_t>(button)];
    // Buttons 0, 1 and 2 get the ids -1, -2 and -3, apart from finger ids, which count from 0.
    currentTouchID = -1 - button;
    SetCurrentKey(key);
    if (down) {
        currentTouch->pressCamera = currentCamera;
        currentTouch->pressStartTime = RealTime::time();
        // A mouse press shares the entry of finger 0 in isFingerOverUI_ and released_.
        currentTouch->fingerId = 0;
    } else if (currentTouch->pressedObject) {
        currentCamera = currentTouch->pressCamera;
    }
    ProcessTouch(down, up);
}

// Plays the left button as a finger with id 1. It enters active_ on the way down and leaves on the
// way up; frames with no button activity do nothing.
void UICamera::ProcessMouseAsTouch() {
    const bool down = KeyDown(Key::Mouse0), up = KeyUp(Key::Mouse0);
    if (!down && !up && !KeyHeld(Key::Mouse0)) return;
    const TouchPtr& mouse = mouse_[0];
    const Scoped number(currentTouchID, 1);
    const Scoped pointer(currentTouch, mouse);
    mouse->isNewTouch = down;
    if (down) {
        mouse->pressStartTime = RealTime::time();
        active_.push_back({1, mouse});
    }
    const Vector2 position = engine::Input::MousePosition();
    mouse->moveDelta = position - mouse->pos;
    mouse->pos = position;
    Raycast(*mouse);
    if (down)
        mouse->pressCamera = currentCamera;
    else if (mouse->pressedObject)
        currentCamera = mouse->pressCamera;
    SetCurrentKey(Key::None);
    ProcessTouch(down, up);
    if (up) std::erase_if(active_, [&](const ActiveTouch& active) { return active.state == mouse; });
    mouse->lastObject = nullptr;
}

// ---- Presses, drags, releases ----

void UICamera::ProcessTouch(bool pressed, bool released) {
    // The copy keeps the same state in hand even if a handler changes currentTouch.
    const TouchPtr touch = currentTouch;
    if (!touch) return;
    const bool isMouse = currentScheme() == ControlScheme::eMouse;
    // Lengths are compared squared, which saves the root: a threshold of 10 becomes 100, and a
    // move of (6, 8) just reaches it.
    auto squared = [](float pixels) { return pixels * pixels; };
    const float click = squared(isMouse ? mouseClickThreshold : touchClickThreshold);
    const float drag = squared(isMouse ? mouseDragThreshold : touchDragThreshold);
    if (released) tooltipTime_ = 0;

    const bool wasPressed = static_cast<bool>(touch->pressedObject);
    if (released && wasPressed) {
        // A slow frame may hold a whole swipe, or most of it, which is no click. Told as a drag, scripts would hear of
        // its end first.
        const Vector2 way = touch->totalMove + touch->moveDelta;
        // With 3 pixels so far, 9 more in this frame and a threshold of 10, the way is 144 against
        // 100, so HandleRelease refuses the click.
        if (way.SqrMagnitude() >= click) touch->totalMove = way;
        HandleRelease(isMouse, click, drag);
    }
    if (pressed)
        HandlePress();
    else
        HandleDrag(click, drag);
    // A press and release within one frame had nothing pressed before, so the release must wait
    // until HandlePress has run.
    if (released && !wasPressed) HandleRelease(isMouse, click, drag);

    const bool isLong = touch->pressedObject && touch->pressedObject == touch->current && !touch->isDragStarted &&
                        tooltipTime_ != 0 && touch->deltaTime() > tooltipDelay;
    if (!isLong) return;
    // Clearing the time makes the long press fire once per press, as the test above needs it to be
    // other than 0.
    tooltipTime_ = 0;
    if (longPressTooltip) ShowTooltip(touch->pressedObject.Get());
    NotifyObject(touch->current.Get(), "OnLongPress");
}

void UICamera::HandlePress() {
    const TouchPtr touch = currentTouch;
    // Told first: whoever hears of the press may ask whose it is, or end what was pressed.
    const bool isCovered = isCovered_ && touch != controller;
    if (isCovered || (touch->current && touch->current != fallThrough)) {
        isOverUI_ = true;
        if (touch->fingerId >= 0 && touch->fingerId < kFingers)
            isFingerOverUI_[static_cast<std::size_t>(touch->fingerId)] = true;
    }
    // The press still counted as over the UI above, but no node hears of it.
    if (isCovered) return;
    HideTooltip();
    tooltipTime_ = RealTime::time() + tooltipDelay;
    touch->isPressing = true;
    // A press that never got its release is ended first, so that its object hears false before the
    // new one hears true.
    if (const engine::Handle<Node> before = touch->pressedObject) {
        Tell(onPress, s_DicPressID, before.Get(), before.Get(), false);
        NotifyObject(before.Get(), "OnPress", false);
    }
    PointerPicker::TellThrough("OnPress", false);
    if (currentScheme() == ControlScheme::eMouse && !hoveredObject() && touch->current)
        SetHoveredObject(touch->current.Get());

    // All press state is set before the press is told, so a handler may change the dragged object
    // or the click mode and have it last.
    const engine::Handle<Node> object = touch->pressedObject = touch->draggedObject = touch->current;
    touch->clickMode = ClickNotification::eBasedOnDelta;
    touch->totalMove = {};
    touch->isDragStarted = false;
    if (object) Tell(onPress, s_DicPressID, object.Get(), object.Get(), true);
    NotifyObject(object.Get(), "OnPress", true);
    PointerPicker::TellThrough("OnPress", true);
    // A press on nothing passes null and so clears the selection.
    if (selected_ != object) ChangeSelection(object.Get());
}

void UICamera::HandleDrag(float clickThreshold, float dragThreshold) {
    const TouchPtr touch = currentTouch;
    // Read anew after each event: what is dragged can put another object in its place.
    auto hasLeft = [&] { return touch->current != touch->lastObject; };
    auto tell = [&](const DragDropHandler& hook, const CallbackIds& ids, std::string_view message, Node* object) {
        Node* last = touch->lastObject.Get();
        Tell(hook, ids, last, last, touch->draggedObject.Get());
        NotifyObject(object, message, touch->draggedObject);
    };
    // A resting pointer still goes on if the object under it has changed.
    if (!touch->pressedObject || (touch->moveDelta == Vector2{} && !hasLeft())) return;
    touch->totalMove += touch->moveDelta;
    const float way = touch->totalMove.SqrMagnitude();
    const bool isStart = !touch->isDragStarted;
    // The way adds up until the drag starts, so slow moves count too: four frames of 3 pixels pass
    // a threshold of 10. Leaving the object starts it at once.
    if (isStart && !hasLeft() && way <= dragThreshold) return;

    HideTooltip();
    const Scoped dragging(isDragging, true);
    const bool wasNoClick = touch->clickMode == ClickNotification::eNone;
    if (isStart) {
        touch->isDragStarted = true;
        // The first OnDrag carries the whole way since the press, so the dragged object does not
        // lag by the threshold.
        touch->moveDelta = touch->totalMove;
        Tell(onDragStart, s_DicDragStart, touch->draggedObject.Get(), touch->draggedObject.Get());
        NotifyObject(touch->draggedObject.Get(), "OnDragStart");
        tell(onDragOver, s_DicDragOver, "OnDragOver", touch->lastObject.Get());
    }
    // The old object hears before the new one. On a drag's first frame it has just been told
    // OnDragOver, so its OnDragOut has a partner.
    if (hasLeft()) {
        tell(onDragOut, s_DicDragOut, "OnDragOut", touch->lastObject.Get());
        tell(onDragOver, s_DicDragOver, "OnDragOver", touch->current.Get());
    }
    Tell(onDrag, s_DicDragID, touch->draggedObject.Get(), touch->moveDelta, touch->pos);
    NotifyObject(touch->draggedObject.Get(), "OnDrag", touch->moveDelta);
    touch->lastObject = touch->current;
    // Once a drag has gone too far for a click, coming back does not bring the click back.
    if (wasNoClick || way > clickThreshold) touch->clickMode = ClickNotification::eNone;
}

void UICamera::HandleRelease(bool isMouse, float clickThreshold, float dragThreshold) {
    const TouchPtr touch = currentTouch;
    if (!touch) return;
    touch->isPressing = false;
    // Handles are kept from before the events, as handlers may change the touch or destroy a node.
    const engine::Handle<Node> pressed = touch->pressedObject, dragged = touch->draggedObject;
    const engine::Handle<Node> last = touch->lastObject, over = touch->current;
    if (touch->isDragStarted) {
        Tell(onDragOut, s_DicTouch, last.Get(), last.Get(), dragged.Get());
        NotifyObject(last.Get(), "OnDragOut", dragged);
        Tell(onDragEnd, s_DicTouchDragged, dragged.Get(), dragged.Get());
        NotifyObject(dragged.Get(), "OnDragEnd");
    }
    if (pressed) {
        Tell(onPress, s_DicTouchPress, pressed.Get(), pressed.Get(), false);
        lastClickPosition_ = touch->pos;
        NotifyObject(pressed.Get(), "OnPress", false);
        PointerPicker::TellThrough("OnPress", false);
        if (isMouse && UITools::HasEnabledCollider(pressed.Get())) {
            if (hovered_ == over) {
                CallOnHover(over.Get(), true);
                NotifyObject(over.Get(), "OnHover", true);
            } else {
                SetHoveredObject(over.Get());
            }
        }
        const float way = touch->totalMove.SqrMagnitude();
        // A controller can click only if the dragged object is also the one under it; other
        // schemes may also pass by a short way with clicks still on.
        const bool isNear =
            touch->draggedObject == over || (currentScheme() != ControlScheme::eController && way < dragThreshold &&
                                             touch->clickMode != ClickNotification::eNone);
        if (isNear && way < clickThreshold) {
            HandleClick(*touch);
        } else if (touch->isDragStarted && over) {
            Tell(onDrop, s_DicTouchDragged, dragged.Get(), over.Get(), dragged.Get());
            NotifyObject(over.Get(), "OnDrop", dragged);
        }
    }
    if (touch->fingerId >= 0 && touch->fingerId < kFingers) released_.push_back(touch->fingerId);
    touch->isDragStarted = false;
    // Cleared last, so handlers can still ask what was pressed; a second release finds nothing to
    // tell.
    touch->pressedObject = touch->draggedObject = nullptr;
}

void UICamera::HandleClick(TouchState& touch) {
    const double now = RealTime::time();
    // Pressed at 10.0 and released at 10.6 after a frame of 0.5 seconds, the press counts as held
    // for 0.1.
    const double lastHeld = now - RealTime::deltaTime();  // a slow frame makes no tap long
    const engine::Handle<Node> object = touch.pressedObject;
    if (touch.clickMode == ClickNotification::eNone || !object || object != touch.current ||
        lastHeld - touch.pressStartTime >= clickStationaryMaxTime)
        return;
    HideTooltip();
    Tell(onClick, s_DicTouchPress, object.Get(), object.Get());
    NotifyObject(object.Get(), "OnClick");
    PointerPicker::TellThrough("OnClick");
    if (now < touch.lastClickTime + doubleClickInterval) {
        Tell(onDoubleClick, s_DicTouchPress, object.Get(), object.Get());
        NotifyObject(object.Get(), "OnDoubleClick");
    }
    // Kept after a double click too, so a third quick click is a double click again.
    touch.lastClickTime = now;
}

}  // namespace ui
