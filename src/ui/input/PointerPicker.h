#pragma once

#include "ui/input/UICamera.h"

namespace ui {

/// Finds what lies under a pointer, for the UICamera.
///
/// Beside the topmost node it knows two more kinds: what lies below a collider that lets touches through, and widgets
/// that hear of the mouse whatever lies above them.
class PointerPicker {
public:
    using Node = engine::Node;

    /// For UICamera::_Raycast.
    static bool Pick(engine::Vector3 screenPos);

    /// To what the latest pick found below a collider that lets touches through.
    static void TellThrough(std::string_view message, const engine::Value& argument = {});
    /// The node's widget is told of the mouse by picks.
    static bool IsForced(const Node* node);
    /// No pointer is there any more.
    static void LeaveForced();

private:
    static bool PickWith(UICamera& camera, engine::Vector3 screenPos);
    static void TellForced(const Node* hit);
};

}  // namespace ui
