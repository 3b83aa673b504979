#pragma once

#include <string_view>

#include "core/math/LongValue.h"
#include "engine/maths/Vector.h"

namespace client {

struct SharedValues {
    static constexpr engine::Vector3 ZeroVector3 = {};
    static constexpr engine::Vector2 ZeroVector2 = {};
    static constexpr core::LongValue ZeroLong = {0};
    /// A line break as the scripts' texts carry it. Labels turn it into a real one.
    static constexpr std::string_view EscapedNewLine = "\\n";
};

}  // namespace client
