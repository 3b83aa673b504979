#pragma once

#include <array>

#include "engine/host/Input.h"

/// Three touches that a tool can pretend, for code that it feeds itself. To play touches for the whole client, see
/// engine::Input::Play.
namespace core::FakeTouchInput {

struct FakeTouch : engine::Touch {
    engine::Vector2 deltaPosition;
    float deltaTime = 0;
};
inline std::array<FakeTouch, 3> touches;
inline int touchCount = 0;
inline bool touchSupported = true;

inline void Init() {
    touches = {};
    for (std::size_t i = 0; i < touches.size(); ++i) touches[i].fingerId = static_cast<int>(i);
}
inline FakeTouch& GetTouch(int index) {
    return touches.at(static_cast<std::size_t>(index));
}
inline void ResetDelta(FakeTouch& touch) {
    touch.deltaPosition = {}, touch.deltaTime = 0;
}

}  // namespace core::FakeTouchInput
