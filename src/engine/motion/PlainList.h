#pragma once

#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// The kind of a list of plain structs: clones copy it, scripts can't see into it.
template <class T>
struct PlainList {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        *static_cast<std::vector<T>*>(to) = *static_cast<const std::vector<T>*>(from);
    }
    static constexpr Kind kind{
        Kind::Code::Other, sizeof(std::vector<T>), Copy, nullptr, nullptr, nullptr, nullptr, nullptr};
};

}  // namespace engine
