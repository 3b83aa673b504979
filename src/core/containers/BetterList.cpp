/*
 * Throws for BetterList's operator[], keeping the error's header out of the template's.
 */
#include "core/containers/BetterList.h"

#include "core/log/Errors.h"

namespace core::detail {

void ThrowOutOfRange() {
    throw OutOfRangeError();
}

}  // namespace core::detail
