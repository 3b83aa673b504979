#pragma once

#include <memory>

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// What one finger, one mouse button or the game controller does to the interface. The UICamera keeps it.
///
/// Positions are pixels and count from the lower left. core::TouchState is something else.
struct TouchState {
    int fingerId = -1;  ///< 0 for a mouse button, from its first press on
    int key = 0;
    engine::Vector2 pos, prevPos;
    engine::Vector2 moveDelta;  ///< since the frame before
    engine::Vector2 totalMove;  ///< since the press
    engine::Handle<engine::Camera> pressCamera;

    engine::Handle<engine::Node> lastObject, current;  ///< under the pointer, in the frame before and now
    engine::Handle<engine::Node> pressedObject, draggedObject;

    double pressStartTime = 0, lastClickTime = 0;  ///< RealTime's
    ClickNotification clickMode = ClickNotification::eAlways;
    bool isNewTouch = true;
    bool isPressing = false;
    bool isDragStarted = false;
    bool isLost = false;      ///< it lifted while nobody handled the input
    int skipDeltaFrames = 0;  ///< so many frames of the mouse count as without movement

    /// Seconds since the press.
    float deltaTime() const;
    bool isOverUI() const;
};
/// Whoever drags something may keep the pointer that does it.
using TouchPtr = std::shared_ptr<TouchState>;

}  // namespace ui
