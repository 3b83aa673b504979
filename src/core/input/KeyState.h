#pragma once

#include <string_view>

namespace core {

enum class KeyState : int { eKS_None = 1, eKS_Hold = 2, eKS_Down = 3, eKS_Up = 4 };
enum class MouseState : int { eMS_None = 1, eMS_Hold = 2, eMS_Down = 3, eMS_Up = 4 };

/// "None", "Hold", "Down" or "Up". Both throw OutOfRangeError for an unknown value.
namespace KeyStateUtil {
std::string_view ToName(KeyState state);
}
namespace MouseStateUtil {
std::string_view ToName(MouseState state);
}

}  // namespace core
