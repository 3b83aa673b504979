#pragma once

#include <string_view>

namespace core {

/// The base of constants that are objects. Two of the same class with the same value are an error, which
/// is logged. Main thread only.
class EnumConstant {
public:
    int value;

protected:
    EnumConstant(std::string_view typeName, int value);
};

}  // namespace core
