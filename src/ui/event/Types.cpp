/*
 * Describes RealTime, which has nothing stored and no methods to list, and asks for the engine
 * type of each event class in one call.
 */
#include "ui/event/Types.h"

#include "ui/event/EventDelegate.h"
#include "ui/event/PropertyBinding.h"
#include "ui/event/RealTime.h"
#include "ui/event/UIEventListener.h"

namespace ui {

ENGINE_DEFINE(RealTime, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.RealTime") {}

void RegisterEventTypes() {
    engine::TypeOf<UIParameter>();
    engine::TypeOf<EventDelegate>();
    engine::TypeOf<UIEventListener>();
    engine::TypeOf<PropertyReference>();
    engine::TypeOf<PropertyBinding>();
    engine::TypeOf<RealTime>();
}

}  // namespace ui
