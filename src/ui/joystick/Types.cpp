/*
 * Registers the joystick's type with the engine; the result goes unused.
 */
#include "ui/joystick/Types.h"

#include "ui/joystick/Joystick.h"

namespace ui {

void RegisterJoystickTypes() {
    engine::TypeOf<Joystick>();
}

}  // namespace ui
