/*
 * Logs an exception under the object's type name, a dot and `what`, or under `what` alone without
 * an object.
 */
#include "engine/base/Guard.h"

#include <string>

#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/base/Type.h"

namespace engine::detail {

void ReportFailure(const Object* who, const char* what, const std::exception& error) {
    Log::Exception(error, who ? std::string(who->GetType().name) + "." + what : what);
}

}  // namespace engine::detail
