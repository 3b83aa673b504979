#include "core/containers/BetterList.h"

#include "core/base/Errors.h"

namespace core::detail {

void ThrowOutOfRange() {
    throw OutOfRangeError();
}

}  // namespace core::detail
