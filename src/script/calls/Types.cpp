/*
 * Asks for each class's type once, so that its name gets known.
 */
#include "script/calls/Types.h"

#include "script/calls/LuaSceneBehaviour.h"
#include "script/calls/PickResultVo.h"

namespace script {

void RegisterCallsTypes() {
    engine::TypeOf<LuaSceneBehaviour>();
    engine::TypeOf<PickResultVo>();
}

}  // namespace script
