#pragma once

namespace ui {

/// Where the screen ends, in units of the interface, whose middle is 0. Worked out whenever the anchors move; scripts
/// read and write all of it through UIUtilBridge.
struct UIScreenEdges {
    static inline float UIScreenLeft = 0, UIScreenRight = 0, UIScreenTop = 360, UIScreenBottom = -360;
    /// Without the strip that the notch takes from one side.
    static inline float UIScreenLeftWithNotch = 0, UIScreenRightWithNotch = 0;
    static inline float UIScreenNotchWidth = 0;
    static inline float Pixel2UI = 1;  ///< units for each pixel that the device had at the start
    static inline bool UseNotchView = true;
    /// As if the notch were on the left.
    static inline bool _EditorTestAnchor = false;
};

}  // namespace ui
