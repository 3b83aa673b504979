/*
 * Logs an exception that Guard caught, labelled with type name, dot and hook, or with the bare
 * text without an object.
 */
#include "engine/objects/Guard.h"

#include <string>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine::detail {

void ReportFailure(const Object* who, std::string_view what, const std::exception& error) {
    Log::Exception(error, who ? std::string(who->GetType().name).append(".").append(what) : std::string(what));
}

}  // namespace engine::detail
