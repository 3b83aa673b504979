/*
 * Registers the one engine type of this folder, PeltoMsgReceiver.
 */
#include "platform/publisher/Types.h"

#include "platform/publisher/PeltoMsgReceiver.h"

namespace platform {

void RegisterPublisherTypes() {
    engine::TypeOf<PeltoMsgReceiver>();
}

}  // namespace platform
