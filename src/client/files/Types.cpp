/*
 * Makes the type behind the brightness setting known to the engine.
 */
#include "client/files/Types.h"

#include "client/files/BrightnessSetting.h"

namespace client {

void RegisterFileTypes() {
    engine::TypeOf<BrightnessSetting>();
}

}  // namespace client
