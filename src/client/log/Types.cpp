/*
 * Asks the engine for the type of LogCatch.
 */
#include "client/log/Types.h"

#include "client/log/LogCatch.h"

namespace client {

void RegisterLogTypes() {
    engine::TypeOf<LogCatch>();
}

}  // namespace client
