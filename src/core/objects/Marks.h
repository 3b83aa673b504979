#pragma once

#include <string_view>

/// Marks on classes, for tools that read the sources. They keep nothing of what they say.
namespace core {

struct Mark {};
struct MarkAttribute {
    explicit constexpr MarkAttribute(std::string_view) {}
};
struct MarkAttribute2 {
    constexpr MarkAttribute2(std::string_view, std::string_view) {}
};

}  // namespace core
