#pragma once

#include "engine/scene/Node.h"

namespace ui {

/// What is hovered, selected and explained, and where a controller stands. Part of the UICamera.
class Focus {
public:
    using Node = engine::Node;

    static Node* hoveredObject();
    static void SetHoveredObject(Node* object);
    static bool IsHovered(const Node* object) { return hoveredObject() == object; }
    static Node* selectedObject();
    static void SetSelectedObject(Node* object);
    /// A text field is selected.
    static bool inputHasFocus();
    static Node* controllerNavigationObject();
    static void SetControllerNavigationObject(Node* object);

    static inline bool showTooltips = true;
    static Node* tooltipObject() { return tooltip_.Get(); }
    /// False where it is shown already, and while the right mouse button is used. Null hides it.
    static bool ShowTooltip(Node* object);
    static bool HideTooltip() { return ShowTooltip(nullptr); }
    static void CancelNextTooltip() { tooltipTime_ = 0; }

protected:
    static void ChangeSelection(Node* object);

    static inline engine::Handle<Node> hovered_, selected_, tooltip_;
    static inline double tooltipTime_ = 0;  ///< 0 while none is to come

private:
    static inline bool isTextField_ = false;  ///< what is selected
};

}  // namespace ui
