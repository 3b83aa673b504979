#pragma once

namespace core {

/// How closely a sprite's mesh follows its picture, as files have it. Ours always show the whole rectangle.
enum class SpriteMeshType : int { eFullRect = 0, eTight = 1 };

namespace SpriteMeshTypeUtil {
constexpr SpriteMeshType FromInt(int value) {
    return static_cast<SpriteMeshType>(value);
}
constexpr int ToInt(SpriteMeshType type) {
    return static_cast<int>(type);
}
}  // namespace SpriteMeshTypeUtil

}  // namespace core
