/*
 * Asks for the types of both draw calls, to register them.
 */
#include "ui/draw/Types.h"

#include "ui/draw/UIMergerDrawCall.h"

namespace ui {

void RegisterDrawTypes() {
    engine::TypeOf<UIDrawCall>();
    engine::TypeOf<UIMergerDrawCall>();
}

}  // namespace ui
