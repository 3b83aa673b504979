/*
 * Asks for WebRequest's type once and drops the result.
 */
#include "engine/web/Types.h"

#include "engine/web/WebRequest.h"

namespace engine {

void RegisterWebTypes() {
    TypeOf<WebRequest>();
}

}  // namespace engine
