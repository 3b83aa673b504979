#include "script/calls/Types.h"

#include "script/calls/LuaSceneBehaviour.h"

namespace script {

void RegisterCallsTypes() {
    engine::TypeOf<LuaSceneBehaviour>();
}

}  // namespace script
