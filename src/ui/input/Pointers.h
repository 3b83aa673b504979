#pragma once

#include <array>
#include <vector>

#include "ui/input/TouchState.h"

namespace ui {

/// Fingers, mouse buttons and the controller's pointer, and whether they are the interface's or the world's. Part of
/// the UICamera.
class Pointers {
public:
    static constexpr int kNoPointer = -100;
    /// -1 to -3 for the mouse's buttons, or the number of a finger.
    static inline int currentTouchID = kNoPointer;
    /// Null between two events.
    static inline TouchPtr currentTouch;
    static inline bool isDragging = false;  ///< while events of a drag are told

    static engine::Vector2 lastEventPosition();
    static void SetLastEventPosition(engine::Vector2 position) { lastEventPosition_ = position; }
    static engine::Vector2 lastClickPosition() { return lastClickPosition_; }
    /// All zero between two events.
    static engine::Ray currentRay();

    // ---- Is a finger the interface's or the world's? ----

    /// The node lies below a UIRoot and isn't `fallThrough`.
    static bool IsPartOfUI(const engine::Node* object);
    static bool isOverUI();
    /// From the press until the frame after it lifts. False for numbers outside 0 to 7.
    static bool IsOverUIFinger(int fingerId);
    static bool uiHasFocus();

    // ---- All pointers ----

    /// Fingers, mouse buttons and controller that press or drag something.
    static int CountInputSources() { return touchCount(); }
    static int touchCount();
    static int dragCount();
    static bool IsObjectPressed(const engine::Node* object);
    static const TouchPtr& mouse0() { return mouse_[0]; }
    static const TouchPtr& mouse1() { return mouse_[1]; }
    static const TouchPtr& mouse2() { return mouse_[2]; }
    /// Null where there is no such button.
    static TouchPtr GetMouseState(int button);
    static inline const TouchPtr controller = std::make_shared<TouchState>();
    /// Negative ids mean mouse buttons, see `currentTouchID`. Null where there is none.
    static TouchPtr GetTouch(int id, bool createIfMissing = false);
    static void RemoveTouch(int id);

protected:
    struct ActiveTouch {
        int id;
        TouchPtr state;
    };
    static constexpr int kFingers = 8;

    /// Forgets whose the fingers were that have lifted.
    static void ForgetReleased();

    static inline const std::array<TouchPtr, 3> mouse_{std::make_shared<TouchState>(), std::make_shared<TouchState>(),
                                                       std::make_shared<TouchState>()};
    static inline std::vector<ActiveTouch> active_;
    static inline engine::Vector2 lastEventPosition_, lastClickPosition_;
    static inline bool isOverUI_ = false;
    static inline std::array<bool, kFingers> isFingerOverUI_{};
    static inline std::vector<int> released_;  ///< fingers that are still the interface's in this frame

private:
    template <class F>
    static int Count(F&& test);
    static bool HoldsAnything();
};

}  // namespace ui
