#include "bindings/script/RegisterBindings.h"

#include "bindings/client/ClientBindings.h"
#include "bindings/engine/EngineBindings.h"
#include "bindings/net/NetBindings.h"
#include "bindings/platform/PlatformBindings.h"
#include "bindings/script/ScriptBindings.h"
#include "script/binder/Binder.h"

namespace bindings {

void RegisterBindings() {
    script::Binder binder;
    for (auto bind : {BindBuildConfig, BindSplitPackage, BindStart, BindSettings, BindFiles, BindLogs, BindLogCatch,
                      BindSocket, BindProto, BindHttp, BindEngineBridge, BindPhone, BindPeltoSDK, BindCallManager,
                      BindServices, BindStringCache, BindArrayAccess, BindLongUtil, BindBehaviourParams})
        bind(binder);
}

}  // namespace bindings
