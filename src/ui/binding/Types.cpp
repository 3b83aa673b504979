/*
 * Calls engine::TypeOf for the part, binder and cut-scene classes, in that order.
 */
#include "ui/binding/Types.h"

#include "ui/binding/PrefabBinder.h"

namespace ui {

void RegisterBindingTypes() {
    engine::TypeOf<PrefabVariable>();
    engine::TypeOf<PrefabBinder>();
    engine::TypeOf<PrefabStoryUI>();
}

}  // namespace ui
