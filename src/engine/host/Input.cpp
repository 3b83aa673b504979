/*
 * Turns a queue of input events into a state that readers see unchanged between two steps.
 * AdvanceInput clears what lasts for one frame, appends the system's events and then the played
 * ones that are due, and applies them from the front until one answers false. That one and
 * everything behind it stay queued for the next frame, which keeps their order and lets a press
 * and its release be seen apart. The functions in Input read the one State behind GetState, and
 * Play adds to it.
 */
#include "engine/host/Input.h"

#include <algorithm>
#include <bitset>
#include <cmath>
#include <deque>
#include <functional>
#include <map>

#include "engine/host/Steps.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

constexpr double kTapSeconds = 0.35;
constexpr float kTapPixels = 40, kClickPixels = 4;  // a mouse is steadier than a finger
constexpr float kWheelNotch = 0.1f;

class State {
public:
    std::vector<Touch> touches;
    Vector2 mouse;
    std::bitset<Key::Count> held, down, up;
    std::string typed, composition;
    float wheel = 0;
    std::map<std::string, float, std::less<>> axes;
    std::deque<InputEvent> waiting;
    struct Played {
        int frame;
        InputEvent event;
    };
    std::vector<Played> played;

    // Touches that ended or were cancelled stay in the list for the rest of their frame and leave
    // it here. Held keys, the mouse's place, the composition and the axes carry over.
    void BeginFrame() {
        std::erase_if(touches, [](const Touch& touch) { return HasLeft(touch); });
        for (Touch& touch : touches) touch.phase = TouchPhase::Stationary;
        down.reset();
        up.reset();
        typed.clear();
        wheel = 0;
    }

    /// False where the event has to wait for the next frame.
    bool Apply(const InputEvent& event) {
        if (Taken taken = TakeTyped(event); taken != Taken::No) return taken == Taken::Yes;
        switch (event.kind) {
            case InputEvent::KeyDown:
                return PressKey(event.code);
            case InputEvent::KeyUp:
                return ReleaseKey(event.code);
            case InputEvent::Text:
                typed += event.text;
                composition.clear();
                return true;
            case InputEvent::Composition:
                composition = event.text;
                return true;
            case InputEvent::MouseMove:
                // Where MoveTouch asks to wait, `mouse` stays as it was too, and the whole event
                // is tried again in the next frame.
                if (mouseTouches_ ? !MoveTouch(0, event.position) : MouseHasLifted()) return false;
                mouse = event.position;
                return true;
            case InputEvent::Wheel:
                wheel += event.position.y;
                return true;
            case InputEvent::FingerDown:
                if (mouseTouches_) {
                    // A finger takes over from the mouse in steps: the mouse's touch is cancelled,
                    // and the finger's event stays queued until that touch has left the list. If
                    // the mouse's touch began in this very frame, EndTouch refuses, the flag stays
                    // set and the next frame tries again.
                    if (EndTouch(0, TouchPhase::Cancelled)) mouseTouches_ = false;
                    return false;
                }
                return BeginTouch(event.code, event.position, false);
            case InputEvent::FingerMove:
                return MoveTouch(event.code, event.position);
            case InputEvent::FingerUp:
                return EndTouch(event.code, TouchPhase::Ended);
            case InputEvent::FingerCancel:
                return EndTouch(event.code, TouchPhase::Cancelled);
            case InputEvent::Axis:
                axes[event.text] = event.position.x;
                return true;
            case InputEvent::ReleaseAll:
                return ReleaseAll();
        }
        return true;
    }

private:
    static bool HasLeft(const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    }
    static bool BeginsDrag(const Touch& touch) { return touch.dragFrame == Time::FrameCount(); }
    /// Whoever asks where, in this frame, asks for the place where it lifted.
    bool MouseHasLifted() const {
        return std::any_of(touches.begin(), touches.end(), [](const Touch& t) { return t.isMouse && HasLeft(t); });
    }
    /// Who swipes faster than slow frames can tell would have to wait longer and longer.
    bool HasNextTouch() const {
        return std::ranges::any_of(waiting, [](const InputEvent& event) {
            return event.kind == InputEvent::FingerDown ||
                   (event.kind == InputEvent::KeyDown && event.code == Key::Mouse0);
        });
    }
    Touch* FindTouch(int finger) {
        auto found = std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.fingerId == finger; });
        return found == touches.end() ? nullptr : &*found;
    }

    bool BeginTouch(int finger, Vector2 position, bool isMouse) {
        // A second press of a finger that is down is used up without effect. One that lifted in
        // this frame still occupies its number, so the new press waits until BeginFrame has
        // removed it.
        if (const Touch* touch = FindTouch(finger)) return !HasLeft(*touch);
        double now = Time::RealSeconds();
        // Measured from press to press, each time against the one before: presses at 0, 0.3 and
        // 0.6 seconds on one spot count 1, 2 and 3, but one at 0.4 after one at 0 starts again at
        // 1.
        bool again = now - lastTapTime_ < kTapSeconds && (position - lastTap_).SqrMagnitude() < kTapPixels * kTapPixels;
        tapCount_ = again ? tapCount_ + 1 : 1;
        lastTapTime_ = now;
        lastTap_ = mouse = position;
        touches.push_back({finger, TouchPhase::Began, position, tapCount_, isMouse, position});
        return true;
    }
    bool MoveTouch(int finger, Vector2 position) {
        Touch* touch = FindTouch(finger);
        if (!touch || HasLeft(*touch) || touch->position == position) return true;
        // Readers must get to see Began for a frame; after that BeginFrame has made it Stationary
        // and the move goes through.
        if (touch->phase == TouchPhase::Began) return false;
        // Lists don't follow the step that begins a drag, so it must not be all of a quick swipe.
        if (BeginsDrag(*touch) && !HasNextTouch()) return false;
        touch->phase = TouchPhase::Moved;
        touch->position = position;
        const float still = touch->isMouse ? kClickPixels : kTapPixels;
        // Compares squares: a finger that went 30 right and 30 up has 1800 against 1600 and drags,
        // while a mouse exactly 4 pixels away has 16 against 16 and still clicks. Once set,
        // dragFrame stays, even if the touch returns to its start.
        const bool isFar = (position - touch->start).SqrMagnitude() > still * still;
        if (isFar && touch->dragFrame == 0) touch->dragFrame = Time::FrameCount();
        // With several fingers down, the moves of the first in the list lead the mouse; a new
        // press sets it as well, in BeginTouch.
        if (touch == &touches.front()) mouse = position;
        return true;
    }
    bool EndTouch(int finger, TouchPhase phase) {
        Touch* touch = FindTouch(finger);
        // A release without a touch counts as done, since answering false would hold up the queue
        // behind it.
        if (!touch || HasLeft(*touch)) return true;
        if (touch->phase == TouchPhase::Began) return false;
        // What is dragged only follows a finger that is down. The rest of its way may have waited for this frame.
        const bool isDragged = touch->dragFrame != 0 && touch->phase == TouchPhase::Moved;
        const bool mayHurry = BeginsDrag(*touch) && HasNextTouch();
        if (isDragged && phase == TouchPhase::Ended && !mayHurry) return false;
        touch->phase = phase;
        return true;
    }

    bool PressKey(int key) {
        if (key <= Key::None || key >= Key::Count) return true;
        // Also true for an empty list and for touches that have all lifted in this frame. If
        // finger 0 is among those, BeginTouch makes the press wait.
        if (key == Key::Mouse0 && !held[key] && std::all_of(touches.begin(), touches.end(), HasLeft)) {
            if (!BeginTouch(0, mouse, true)) return false;
            mouseTouches_ = true;
        }
        // Stands before the check of `held`, so that a repeated KeyDown types again, while `down`
        // is set for the first one alone.
        if (key == Key::Backspace) typed += '\b';
        if (key == Key::Return || key == Key::KeypadEnter) typed += '\n';
        if (!held[key]) down.set(key);
        held.set(key);
        return true;
    }
    bool ReleaseKey(int key) {
        if (key <= Key::None || key >= Key::Count || !held[key]) return true;
        if (key == Key::Mouse0 && mouseTouches_) {
            // The key stays held as long as its touch can't end, so that both come up in the same
            // frame.
            if (!EndTouch(0, TouchPhase::Ended)) return false;
            mouseTouches_ = false;
        }
        held.reset(key);
        up.set(key);
        return true;
    }
    bool ReleaseAll() {
        // Looks at all touches before it changes one, as the event is either applied whole or kept
        // whole. After this check EndTouch can't refuse: a drag holds back Ended, not Cancelled.
        for (const Touch& touch : touches)
            if (touch.phase == TouchPhase::Began) return false;
        for (const Touch& touch : touches) EndTouch(touch.fingerId, TouchPhase::Cancelled);
        mouseTouches_ = false;
        // Added to `up` rather than assigned, which keeps the keys that were released earlier in
        // this frame.
        up |= held;
        held.reset();
        axes.clear();
        composition.clear();
        return true;
    }

    bool mouseTouches_ = false;  ///< finger 0 is the mouse
    double lastTapTime_ = -1;
    Vector2 lastTap_;
    int tapCount_ = 0;
};

State& GetState() {
    // Not deleted at exit, so that it can still be used while other statics are destroyed.
    static State& state = *new State;
    return state;
}

bool Test(const std::bitset<Key::Count>& keys, int key) {
    return key > Key::None && key < Key::Count && keys[key];
}

float KeyAxis(int positive, int negative) {
    return static_cast<float>(Input::KeyHeld(positive)) - static_cast<float>(Input::KeyHeld(negative));
}

}  // namespace

void AdvanceInput() {
    State& state = GetState();
    state.BeginFrame();
    ReadSystemEvents([](InputEvent event) { GetState().waiting.push_back(std::move(event)); });
    // What was due in an earlier frame is taken as well, so a count of 0 frames means the next
    // call of AdvanceInput.
    std::erase_if(state.played, [&](State::Played& played) {
        if (played.frame > Time::FrameCount()) return false;
        state.waiting.push_back(std::move(played.event));
        return true;
    });
    while (!state.waiting.empty() && state.Apply(state.waiting.front())) state.waiting.pop_front();
}

void ResetInput() {
    // Drops the queued and the played events too, and forgets the last tap.
    GetState() = State();
}

namespace Input {

const std::vector<Touch>& Touches() {
    return GetState().touches;
}
Vector2 MousePosition() {
    return GetState().mouse;
}

bool KeyHeld(int key) {
    return Test(GetState().held, key) || KeyDown(key);
}
bool KeyDown(int key) {
    return Test(GetState().down, key);
}
bool KeyUp(int key) {
    return Test(GetState().up, key);
}

float Axis(std::string_view name) {
    const State& state = GetState();
    if (name == "Mouse ScrollWheel" && state.wheel != 0) return state.wheel * kWheelNotch;
    float keys = name == "Horizontal" ? KeyAxis(Key::Right, Key::Left)
                 : name == "Vertical" ? KeyAxis(Key::Up, Key::Down)
                                      : 0;
    auto found = state.axes.find(name);
    float played = found == state.axes.end() ? 0 : found->second;
    // The stronger side wins and the keys win a tie: a played -0.5 counts while no arrow key is
    // held, but a held Right gives 1. Two opposite keys cancel out to 0, which lets the played
    // value through.
    return std::abs(played) > std::abs(keys) ? played : keys;
}

const std::string& TypedText() {
    return GetState().typed;
}
const std::string& CompositionText() {
    return GetState().composition;
}

void Play(InputEvent event, int frames) {
    GetState().played.push_back({Time::FrameCount() + frames, std::move(event)});
}

void PlayTap(Vector2 position, int frames) {
    Play({.kind = InputEvent::FingerDown, .position = position}, frames);
    Play({.kind = InputEvent::FingerUp}, frames + 1);
}

}  // namespace Input
}  // namespace engine
