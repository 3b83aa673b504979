#include "engine/objects/Guard.h"

#include <string>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine::detail {

void ReportFailure(const Object* who, const char* what, const std::exception& error) {
    Log::Exception(error, who ? std::string(who->GetType().name) + "." + what : what);
}

}  // namespace engine::detail
