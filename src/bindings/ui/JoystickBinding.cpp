/*
 * Gives scripts one joystick class whose functions come from Joystick, while the bound type is an
 * empty struct.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "ui/joystick/Joystick.h"

namespace bindings {
namespace {

/// As scripts call it; it has no state.
struct JoystickBridge {};

}  // namespace

void BindJoystick(script::Binder& binder) {
    using ui::Joystick;
    auto c = binder.cls<JoystickBridge>("luaBridge.joystick.JoystickBridge");
    c.fn("GetMoveDir", &Joystick::GetMoveDir);
    c.fn("GetCurFingerId", &Joystick::GetCurFingerId);
    // Only this call and ClickBegin go through Loose; the others hand the function's address
    // straight to the binder.
    c.fn("TouchDragProcess", Loose<&Joystick::TouchDragProcess>);
    c.fn("ClickBegin", Loose<&Joystick::ClickBegin>);
    c.fn("SetPos", &Joystick::SetPos);
    c.fn("ResetIfRelease", &Joystick::ResetIfRelease);
    c.fn("GetDirXY", &Joystick::GetDirXY);
    c.fn("GetThumbX", &Joystick::GetThumbX);
    c.fn("GetThumbY", &Joystick::GetThumbY);
    // Scripts look this up with a single g, so the string must not follow the C++ spelling.
    c.fn("IsDraging", &Joystick::IsDragging);
    c.fn("GetMoveRate", &Joystick::GetMoveRate);
    c.ctor();
}

}  // namespace bindings
