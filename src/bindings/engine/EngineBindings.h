#pragma once

namespace script {
class Binder;
}

/// What scripts may ask of the engine bridge. RegisterBindings calls all of these.
namespace bindings {

void BindEngineBridge(script::Binder& binder);

}  // namespace bindings
