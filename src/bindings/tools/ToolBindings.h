#pragma once

namespace script {
class Binder;
}

namespace bindings {

/// What scripts may do with the developers' panels. RegisterBindings calls it.
void BindTools(script::Binder& binder);

}  // namespace bindings
