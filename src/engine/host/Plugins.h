#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/log/Error.h"
#include "engine/objects/Value.h"

namespace engine {

/// There is no such class or method: the device, or the part of it, isn't there.
class PluginAbsentError : public Error {
public:
    using Error::Error;
};

/// The device's own code, called by the names of class and method. What stands in for it is registered by
/// the sample or by a test. Main thread only, except Reply.
namespace Plugins {

/// Throws PluginAbsentError, or whatever ends the method itself.
Value CallStatic(std::string_view className, std::string_view method, const Value::List& arguments = {});

/// Replaces an earlier one of the same names; none removes it.
using StaticMethod = std::function<Value(const Value::List& arguments)>;
void Register(std::string_view className, std::string_view method, StaticMethod call);
void Clear();

/// How the device answers: calls the method on the active node of that name, in a later frame and in the
/// order of the replies. Any thread may reply.
void Reply(std::string node, std::string method, std::string text);

}  // namespace Plugins
}  // namespace engine
