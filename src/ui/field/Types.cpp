/*
 * Calls engine::TypeOf for UIInput; only the call's effect counts.
 */
#include "ui/field/Types.h"

#include "ui/field/UIInput.h"

namespace ui {

void RegisterFieldTypes() {
    engine::TypeOf<UIInput>();
}

}  // namespace ui
