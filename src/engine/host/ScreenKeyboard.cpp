/*
 * Gathers typed text in one string while the stage is Active. Input events come in through
 * TakeTyped, which edits the text or moves the stage on to Done or Cancelled; the functions in
 * ScreenKeyboard start, close and ask. The text outlasts the end, so a field can still fetch it
 * until Open or SetText replaces it.
 */
#include "engine/host/ScreenKeyboard.h"

#include <utility>

#include "engine/host/Steps.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

enum class Stage { Closed, Active, Done, Cancelled };
Stage s_stage = Stage::Closed;
int s_typedIn = -1;  ///< frame of the last change, which the field must see before the end
std::string& Typed() {
    static std::string& text = *new std::string;
    return text;
}
ScreenKeyboard::Options& GetOptions() {
    static ScreenKeyboard::Options& options = *new ScreenKeyboard::Options;
    return options;
}

// Removes a whole UTF-8 character, whose further bytes all have the form 10xxxxxx. For é, bytes C3
// A9, A9 is dropped as such a byte, then C3 is dropped and ends the loop.
void RemoveLastCharacter(std::string& text) {
    while (!text.empty()) {
        bool continues = (static_cast<unsigned char>(text.back()) & 0xC0) == 0x80;
        text.pop_back();
        if (!continues) return;
    }
}

}  // namespace

Taken TakeTyped(const InputEvent& event) {
    if (s_stage != Stage::Active) return Taken::No;
    if (event.kind == InputEvent::Text) {
        Typed() += event.text;
    } else if (event.kind == InputEvent::KeyDown && event.code == Key::Backspace) {
        RemoveLastCharacter(Typed());
    } else if (event.kind == InputEvent::KeyDown && (event.code == Key::Return || event.code == Key::Escape)) {
        if (event.code == Key::Return && GetOptions().multiLine) {
            Typed() += '\n';
        } else {
            // Text typed in this frame must be seen while the stage is still Active. If "a" and
            // return both come in frame 10, return waits and ends the input in frame 11.
            if (s_typedIn == Time::FrameCount()) return Taken::Wait;
            s_stage = event.code == Key::Return ? Stage::Done : Stage::Cancelled;
            return Taken::Yes;
        }
    } else {
        // Other events, key releases among them, are left to the caller and don't count as a
        // change.
        return Taken::No;
    }
    s_typedIn = Time::FrameCount();
    return Taken::Yes;
}

namespace ScreenKeyboard {

void Open(std::string text, Options options) {
    Typed() = std::move(text);
    GetOptions() = std::move(options);
    s_stage = Stage::Active;
}
void Close() {
    s_stage = Stage::Closed;
}
bool IsActive() {
    return s_stage == Stage::Active;
}
bool IsDone() {
    return s_stage == Stage::Done;
}
bool WasCancelled() {
    return s_stage == Stage::Cancelled;
}

const std::string& Text() {
    return Typed();
}
void SetText(std::string text) {
    Typed() = std::move(text);
}
void SetInputHidden(bool) {}

}  // namespace ScreenKeyboard
}  // namespace engine
