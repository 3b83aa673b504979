/*
 * Makes the timer and log types known to the engine and sends the build configuration's steps to
 * the click stream.
 */
#include "client/events/Types.h"

#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/events/LogCatch.h"
#include "client/events/TimerManager.h"

namespace client {

void RegisterEventTypes() {
    engine::TypeOf<TimerManager>();
    engine::TypeOf<LogCatch>();
    BuildConfig::OnStep = &ClickStreamMgr::SendClickStream;
}

}  // namespace client
