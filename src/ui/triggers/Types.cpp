/*
 * Asks the engine for the type of each trigger component, one call per type.
 */
#include "ui/triggers/Types.h"

#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlaySound.h"
#include "ui/triggers/UIPlayTween.h"

namespace ui {

void RegisterTriggerTypes() {
    engine::TypeOf<UIPlayAnimation>();
    engine::TypeOf<UIPlayTween>();
    engine::TypeOf<UIPlaySound>();
}

}  // namespace ui
