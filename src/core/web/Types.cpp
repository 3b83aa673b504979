/*
 * Passes HttpUtils to engine::TypeOf, which covers this folder's one component.
 */
#include "core/web/Types.h"

#include "core/web/HttpUtils.h"

namespace core {

void RegisterWebTypes() {
    engine::TypeOf<HttpUtils>();
}

}  // namespace core
