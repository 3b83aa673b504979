/*
 * Asks the engine for the type of each global class that is registered here, in one call.
 */
#include "client/global/Types.h"

#include "client/global/CPUUseManager.h"
#include "client/global/GlobalEvent.h"
#include "client/global/SystemTimerBridge.h"

namespace client {

void RegisterGlobalTypes() {
    engine::TypeOf<CPUUseManager>();
    engine::TypeOf<SystemTimerBridge>();
    engine::TypeOf<GlobalEventManager>();
}

}  // namespace client
