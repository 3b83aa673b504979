#pragma once

namespace script {
class Binder;
}

/// What scripts may use of the line to the servers. RegisterBindings calls all of these.
namespace bindings {

void BindSocket(script::Binder& binder);
void BindProto(script::Binder& binder);
void BindHttp(script::Binder& binder);

}  // namespace bindings
