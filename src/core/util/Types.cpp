/*
 * Asks engine::TypeOf for HttpUtils, the one type registered from here.
 */
#include "core/util/Types.h"

#include "core/util/HttpUtils.h"

namespace core {

void RegisterUtilTypes() {
    engine::TypeOf<HttpUtils>();
}

}  // namespace core
