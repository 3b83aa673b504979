/*
 * Keeps the numbers seen under each class name and logs a repeat, though the duplicate constant is
 * still built.
 */
#include "core/enums/EnumConstant.h"

#include <map>
#include <set>
#include <string>

#include "engine/log/Log.h"

namespace core {

EnumConstant::EnumConstant(std::string_view typeName, int value) : value(value) {
    // Local, so it exists by the time the first constant is built, even during static
    // initialisation.
    static std::map<std::string, std::set<int>, std::less<>> defined;
    std::string name(typeName);
    if (!defined[name].insert(value).second) engine::Log::Error("枚举有重复的数据定义" + name);
}

}  // namespace core
