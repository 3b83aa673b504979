#pragma once

namespace script {
class Binder;
}

/// What scripts may use of what stands behind them. RegisterBindings calls all of these.
namespace bindings {

void BindCallManager(script::Binder& binder);
void BindServices(script::Binder& binder);
void BindStringCache(script::Binder& binder);
void BindArrayAccess(script::Binder& binder);
void BindLongUtil(script::Binder& binder);
void BindBehaviourParams(script::Binder& binder);

}  // namespace bindings
