#pragma once

namespace script {
class Binder;
}

/// What scripts may do with windows: load and open them, find their parts, and move these about. RegisterBindings
/// calls all of these.
namespace bindings {

void BindResFacade(script::Binder& binder);
void BindShowFacade(script::Binder& binder);
void BindUIUtil(script::Binder& binder);
void BindPrefabBinder(script::Binder& binder);
void BindComponents(script::Binder& binder);
void BindGameObjects(script::Binder& binder);
void BindTransforms(script::Binder& binder);
void BindJoystick(script::Binder& binder);

}  // namespace bindings
