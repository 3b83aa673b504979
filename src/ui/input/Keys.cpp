/*
 * Turns keys, buttons and sticks into presses, steps and pans of the controller's pointer.
 * ProcessOthers runs the round: submit keys go to ProcessTouch, then Navigate and Pan read the
 * axes and reach their node through EnterController. Each used key goes through SetCurrentKey,
 * from which currentScheme derives whether mouse, touch or controller is in charge. That scheme in
 * turn decides whether submit keys act at all.
 */
#include "core/service/Provided.h"
#include "engine/host/Input.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/Controls.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"

// How keys and game controllers press the control where they stand, and move on to another one.
namespace ui {
namespace {

namespace Input = engine::Input;
namespace Key = engine::Key;

constexpr float kPushed = 0.75f;          ///< from which a stick counts
constexpr double kRepeatInterval = 0.25;  ///< seconds between two steps while it is held

bool IsController(int key) {
    return key >= Key::Joystick0;
}

}  // namespace

// Ignoring the controller silences only codes from Joystick0 up; the keyboard still counts.
bool Keys::GetKeyDownFiltered(int key) {
    return !(ignoreControllerInput && IsController(key)) && Input::KeyDown(key);
}
bool Keys::GetKeyUp(int key) {
    return !(ignoreControllerInput && IsController(key)) && Input::KeyUp(key);
}
bool Keys::GetKey(int key) {
    return !(ignoreControllerInput && IsController(key)) && Input::KeyHeld(key);
}
float Keys::GetAxis(const std::string& name) {
    return ignoreControllerInput ? 0 : Input::Axis(name);
}

// Gives one step per push and repeats it while the stick is held. A push of 0.8 at second 10 gives
// 1, and the next step can come after 10.25; exactly 0.75 gives 0. All axes share the waiting
// time, so a vertical step delays a horizontal one too.
int Keys::GetDirection(const std::string& axisName) {
    if (RealTime::time() <= nextAxisTime_ || axisName.empty()) return 0;
    const float value = GetAxis(axisName);
    if (!(value > kPushed || value < -kPushed)) return 0;
    // Counts as controller use even when arrow keys moved the axis, and so switches the scheme.
    SetCurrentKey(Key::Joystick0);
    nextAxisTime_ = RealTime::time() + kRepeatInterval;
    return value > 0 ? 1 : -1;
}

int Keys::GetKeyDirection(int upKey0, int upKey1, int downKey0, int downKey1) {
    // The first match wins: with an up and a down key pressed in the same frame, up is taken.
    const struct { int key, direction; } keys[] = {{upKey0, 1}, {upKey1, 1}, {downKey0, -1}, {downKey1, -1}};
    for (const auto& [key, direction] : keys) {
        if (!GetKeyDownFiltered(key)) continue;
        SetCurrentKey(key);
        return direction;
    }
    return 0;
}

ControlScheme Keys::currentScheme() {
    if (currentKey_ == Key::None) return ControlScheme::eTouch;
    if (currentKey_ >= Key::Joystick0) return ControlScheme::eController;
    const UICamera* camera = UICamera::current.Get();
    // A keyboard key normally means the mouse scheme. A submit key is the exception: pressed in
    // the controller scheme it stays there, pressed in the mouse scheme it does not switch. This
    // reads scheme_ as it was before the key.
    const bool isSubmit = camera && scheme_ == ControlScheme::eController &&
                          (currentKey_ == camera->submitKey0 || currentKey_ == camera->submitKey1);
    return isSubmit ? ControlScheme::eController : ControlScheme::eMouse;
}

void Keys::SetCurrentScheme(ControlScheme scheme) {
    if (scheme_ == scheme) return;
    SetCurrentKey(scheme == ControlScheme::eMouse   ? Key::Mouse0
                  : scheme == ControlScheme::eTouch ? Key::None
                                                    : Key::Joystick0);
    // Needed because SetCurrentKey returns without touching scheme_ when the key is current
    // already.
    scheme_ = scheme;
}

void Keys::SetCurrentKey(int key) {
    if (currentKey_ == key) return;
    // currentScheme() needs the new key together with the old scheme_, so the key is set before
    // the call and scheme_ after it.
    currentKey_ = key;
    const ControlScheme scheme = currentScheme();
    if (scheme == scheme_) return;
    scheme_ = scheme;
    Focus::HideTooltip();
    if (scheme == ControlScheme::eMouse) {
        Input::SetCursorLocked(false);
        if (autoResetLockState) Input::SetCursorVisible(true);
    } else if (UICamera::current && UICamera::current->autoHideCursor) {
        Input::SetCursorVisible(false);
        Input::SetCursorLocked(true);
        Pointers::mouse0()->skipDeltaFrames = 2;
    }
    // Comes last, so handlers find key, scheme and cursor already changed.
    InputHooks::CallOnSchemeChange();
}

bool Keys::disableController() {
    // An open popup list keeps the controller working even where it is switched off.
    return disableController_ && !core::Ask<Controls>().OpenPopup().list;
}

int UICamera::FindSubmitKey(bool (*test)(int key)) const {
    for (int key : {submitKey0, submitKey1})
        if (key != Key::None && test(key)) return key;
    const bool takesReturn = submitKey0 == Key::Return || submitKey1 == Key::Return;
    // The keypad's Enter stands in for Return and is reported as submitKey0, a key that
    // currentScheme() recognises as a submit key.
    return takesReturn && test(Key::KeypadEnter) ? submitKey0 : Key::None;
}

void UICamera::ProcessOthers() {
    // Both statics are put back when the method ends, also after an exception, so the controller
    // is the current pointer only in here.
    const Scoped number(currentTouchID, kNoPointer);
    const Scoped pointer(currentTouch, controller);
    const int down = FindSubmitKey(&GetKeyDownFiltered), up = FindSubmitKey(&GetKeyUp);
    if (down != Key::None) SetCurrentKey(down);
    if (up != Key::None) SetCurrentKey(up);
    if (down != Key::None) controller->pressStartTime = RealTime::time();
    // In the mouse scheme a submit key from the keyboard presses nothing.
    if ((down != Key::None || up != Key::None) && currentScheme() == ControlScheme::eController) {
        controller->current = controllerNavigationObject();
        ProcessTouch(down != Key::None, up != Key::None);
        controller->lastObject = controller->current;
    }
    if (!useController || ignoreControllerInput) return;

    // A controller whose node is gone or inactive gets a new place even without any key.
    if (!disableController() && currentScheme() == ControlScheme::eController &&
        !UITools::IsActive(controller->current.Get()))
        controller->current = controllerNavigationObject();
    Navigate(verticalAxisName, Key::Up, Key::Down);
    Navigate(horizontalAxisName, Key::Right, Key::Left);
    if (!inputHasFocus()) Pan();
}

engine::Node* UICamera::EnterController() {
    HideTooltip();
    // Must come before the question for the node, because a new start is only looked for in the
    // controller scheme.
    SetCurrentScheme(ControlScheme::eController);
    Node* object = controllerNavigationObject();
    controller->current = object;
    return object;
}

void UICamera::Navigate(const std::string& axisName, int forwardKey, int backKey) {
    // Arrow keys, which move the axis too, belong to the cursor of a text field.
    if (inputHasFocus() && (Input::KeyHeld(forwardKey) || Input::KeyHeld(backKey))) return;
    // Asked after the text field's test, so arrow keys used for typing do not use up the repeat
    // time.
    const int direction = GetDirection(axisName);
    Node* object = direction == 0 ? nullptr : EnterController();
    if (!object) return;
    const int key = direction > 0 ? forwardKey : backKey;
    // The hook may destroy the node, so the notification after it goes through a handle.
    const engine::Handle<Node> kept = object;
    Tell(onNavigate, s_DicTouch, object, object, key);
    NotifyObject(kept.Get(), "OnNavigate", key);
}

void UICamera::Pan() {
    auto read = [](const std::string& name) { return name.empty() ? 0 : GetAxis(name); };
    // Unlike steps, panning has no threshold and no waiting time: any push other than zero counts
    // in each frame.
    const engine::Vector2 push{read(horizontalPanAxisName), read(verticalPanAxisName)};
    Node* object = push == engine::Vector2{} ? nullptr : EnterController();
    if (!object) return;
    // Scaled by the frame's time, so the speed does not hang on the frame rate: a push of 0.5 over
    // 0.02 seconds moves 0.01.
    const engine::Vector2 way = push * RealTime::deltaTime();
    const engine::Handle<Node> kept = object;
    Tell(onPan, s_DicTouch, object, object, way);
    NotifyObject(kept.Get(), "OnPan", way);
}

}  // namespace ui
