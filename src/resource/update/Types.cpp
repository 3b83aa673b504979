/*
 * Asks the engine for the type of ResUpdateManager and drops the answer.
 */
#include "resource/update/Types.h"

#include "resource/update/ResUpdateManager.h"

namespace resource {

void RegisterUpdateTypes() {
    engine::TypeOf<ResUpdateManager>();
}

}  // namespace resource
