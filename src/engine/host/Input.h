#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/host/Key.h"
#include "engine/maths/Vector.h"

namespace engine {

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Cancelled = 4 };

struct Touch {
    int fingerId = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
    int tapCount = 1;      ///< 2 for the second of two quick taps at one place, and so on
    bool isMouse = false;  ///< for code that prefers to read the mouse as a mouse
    Vector2 start = {};    ///< where it came down
    int dragFrame = 0;     ///< in which it went farther from there than a tap does; 0 before
};

/// Something that a person did. The system reports it, or a recording plays it.
struct InputEvent {
    enum Kind {
        KeyDown,  ///< `code` is the key; mouse buttons are keys too
        KeyUp,
        Text,         ///< typed, `text`
        Composition,  ///< what an input method is still working on, `text`
        MouseMove,
        Wheel,       ///< `position.y` is the number of notches, forward
        FingerDown,  ///< `code` is the finger
        FingerMove,
        FingerUp,
        FingerCancel,
        Axis,       ///< `text` is its name, `position.x` the value, which stays
        ReleaseAll  ///< keys and buttons come up, touches are cancelled
    };
    Kind kind;
    int code = 0;
    Vector2 position = {};
    std::string text = {};
};

/// What fingers, mouse, keys and game controllers did, as it stands for the whole frame.
///
/// Positions are pixels and count from the lower left. While no finger touches, the left mouse button is
/// finger 0; the mouse's position follows a finger. A finger has one phase a frame: a press and a release that come
/// together are told in two frames, with everything that came after them. The first step of a drag and its release have
/// frames of their own, too, unless the next touch waits already. Main thread only.
namespace Input {

/// In the order in which the fingers came down.
const std::vector<Touch>& Touches();
Vector2 MousePosition();

/// Of keys and of buttons: `KeyHeld(Key::Mouse0 + 1)` asks for the right one. One that came up in the frame in which it
/// went down was held in it.
bool KeyHeld(int key);
bool KeyDown(int key);  ///< went down in this frame
bool KeyUp(int key);    ///< came up in this frame

/// "Horizontal" and "Vertical" (arrow keys, left stick), "Mouse ScrollWheel" (0.1 for each notch that it
/// turned in this frame) and what was played. 0 for any other name.
float Axis(std::string_view name);

/// Typed in this frame. The backspace key gives "\b" and the return key "\n", as often as they repeat.
const std::string& TypedText();
const std::string& CompositionText();
/// Where the input method shows its choices.
void SetCompositionCursor(Vector2 position);

void SetCursorVisible(bool visible);
/// A wish for machines that can: here the mouse still moves.
void SetCursorLocked(bool locked);

/// Lets the event happen that many frames from now, in the order of the calls.
void Play(InputEvent event, int frames = 1);
/// Finger 0 touches in the one frame and lifts in the next.
void PlayTap(Vector2 position, int frames = 1);

}  // namespace Input
}  // namespace engine
