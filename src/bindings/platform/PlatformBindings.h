#pragma once

namespace script {
class Binder;
}

/// What scripts may use of the phone and the publisher's SDK. RegisterBindings calls all of these.
namespace bindings {

void BindPhone(script::Binder& binder);
void BindPeltoSDK(script::Binder& binder);

}  // namespace bindings
