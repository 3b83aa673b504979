#pragma once

namespace script {
class Binder;
}

/// What scripts may use of the client itself. RegisterBindings calls all of these.
namespace bindings {

void BindBuildConfig(script::Binder& binder);
void BindSplitPackage(script::Binder& binder);
void BindStart(script::Binder& binder);
void BindSettings(script::Binder& binder);
void BindFiles(script::Binder& binder);
void BindLogs(script::Binder& binder);
void BindLogCatch(script::Binder& binder);

}  // namespace bindings
