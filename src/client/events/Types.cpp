#include "client/events/Types.h"

#include "client/events/GlobalEvent.h"
#include "client/events/TimerManager.h"

namespace client {

void RegisterEventTypes() {
    engine::TypeOf<TimerManager>();
    engine::TypeOf<GlobalEventManager>();
}

}  // namespace client
