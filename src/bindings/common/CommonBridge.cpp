#include "bindings/common/CommonBridge.h"

#include "bindings/common/CommonBindings.h"

namespace bindings {

void BindCommonBridge(script::Binder& binder) {
    auto c = binder.cls<CommonBridge>("luaBridge.EngineBridge.CommonBridge");
    c.ctor();
    for (auto add : {AddWebCalls, AddReflection, AddFirstScreens, AddDeviceQueries}) add(c);
}

}  // namespace bindings
