#pragma once

namespace script {
class Binder;
}

/// What scripts may ask of the client beside its windows: the web, the device, first screens, skins, switches, and
/// members that have no binding of their own. RegisterBindings calls all of these.
namespace bindings {

void BindCommonBridge(script::Binder& binder);
void BindUrlTextures(script::Binder& binder);

}  // namespace bindings
