/*
 * Keeps the lists of handlers for screen size, scheme and hover, one static list per kind shared
 * by the whole program. The Regist and Remove methods edit a list, and the Call methods run
 * through it with CallAll.
 */
#include "ui/input/InputHooks.h"

#include "engine/objects/Guard.h"
#include "ui/base/HandlerList.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {
namespace {

// Each handler has a guard of its own, so one that throws does not keep the others from hearing.
// Arguments are taken by value and handed to each handler in turn.
template <class Handler, class... A>
void CallAll(const HandlerList<Handler>& handlers, A... arguments) {
    handlers.ForEach([&](const Handler& handler) {
        engine::Guard("a handler of the input camera", [&] { handler(arguments...); });
    });
}

HandlerList<ScreenResizeHandler> s_screenResize;
HandlerList<SchemeChangeHandler> s_schemeChange;
HandlerList<StateEventHandler> s_hover;

}  // namespace

void InputHooks::RegistOnScreenResize(ScreenResizeHandler handler) {
    s_screenResize.Add(handler);
}
void InputHooks::RemoveOnScreenResize(const ScreenResizeHandler& handler) {
    s_screenResize.Remove(handler);
}
void InputHooks::CallOnScreenResize() {
    CallAll(s_screenResize);
}

void InputHooks::RegistOnSchemeChange(SchemeChangeHandler handler) {
    s_schemeChange.Add(handler);
}
void InputHooks::RemoveOnSchemeChange(const SchemeChangeHandler& handler) {
    s_schemeChange.Remove(handler);
}
void InputHooks::CallOnSchemeChange() {
    CallAll(s_schemeChange);
}

void InputHooks::RegistOnHover(StateEventHandler handler) {
    s_hover.Add(handler);
}
void InputHooks::RemoveOnHover(const StateEventHandler& handler) {
    s_hover.Remove(handler);
}
void InputHooks::CallOnHover(engine::Node* object, bool state) {
    // Without handlers no number is taken for the node. A null node is reported with 0.
    if (!s_hover.IsEmpty())
        CallAll(s_hover, object, state,
                object ? StreamDataBehaviour::TakeUserID(StreamDataBehaviour::s_DicHover, *object) : 0);
}

}  // namespace ui
