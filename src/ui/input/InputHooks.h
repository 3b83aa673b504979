#pragma once

#include "engine/objects/Delegate.h"
#include "ui/base/UICallbacks.h"

namespace ui {

/// How to hear of all events of a kind, whichever node they are for, and how to stand in for the engine's own input.
/// Part of the UICamera: `UICamera::onClick = ...`. Hooks may throw, destroy anything and send further events.
class InputHooks {
public:
    static inline CustomInputHandler onCustomInput;  ///< in each frame, after fingers and mouse
    static inline ClickEventHandler onClick, onDoubleClick, onDragStart, onDragEnd;
    static inline StateEventHandler onPress, onSelect, onTooltip;
    static inline ScrollEventHandler onScroll;
    static inline engine::Delegate<void(engine::Vector2 delta, engine::Vector2 position, int id)> onDrag;
    static inline DragDropHandler onDragOver, onDragOut, onDrop;
    static inline KeyEventHandler onKey, onNavigate;  ///< the first is never called
    static inline DragListener onPan;
    static inline MouseMoveHandler onMouseMove;

    /// These stand in for the engine's touches and keys.
    static inline TouchCountFunc GetInputTouchCount;
    static inline TouchGetter GetInputTouch;
    static inline AnyKeyDownFunc GetAnyKeyDown;

    /// Lists of handlers. Each handler is there once; removing none removes all.
    static void RegistOnScreenResize(ScreenResizeHandler handler);
    static void RemoveOnScreenResize(const ScreenResizeHandler& handler);
    static void CallOnScreenResize();
    static void RegistOnSchemeChange(SchemeChangeHandler handler);
    static void RemoveOnSchemeChange(const SchemeChangeHandler& handler);
    static void CallOnSchemeChange();
    static void RegistOnHover(StateEventHandler handler);
    static void RemoveOnHover(const StateEventHandler& handler);
    static void CallOnHover(engine::Node* object, bool state);
};

}  // namespace ui
