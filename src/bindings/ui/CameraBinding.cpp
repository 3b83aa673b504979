/*
 * Gives scripts the input camera of the interface. Settings of a single camera are reached by
 * find-id and index, while state that all cameras share is read and written by functions that take
 * no such pair. Two lists of callback ids, for resizing and for hovering, live as long as the
 * program and belong to no camera, so an id stays until a script removes it. Scripts also set off
 * these callbacks themselves, through CallOnScreenResize and CallOnHover.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Error.h"
#include "engine/scene/Node.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/input/UICamera.h"

namespace bindings {

namespace {

using script::CsCallLuaMgr;

// What all cameras share.

template <auto* variable>
auto Read() {
    // The plain `auto` makes this a copy, so a script that alters what it got changes nothing in
    // the camera until it calls the matching setter.
    return *variable;
}
// The variable is a template argument, so each one gets a plain function of its own that can be
// bound by address, with the variable's type as its parameter.
template <auto* variable>
void Write(std::remove_pointer_t<decltype(variable)> value) {
    *variable = value;
}

// Callbacks that hear of something only when a script says so. One that was added twice is called twice.

std::vector<int> s_resizeCallbacks, s_hoverCallbacks;

// A list can be a template argument because it has static storage; each list thus gets its own
// pair of functions.
template <std::vector<int>& callbacks>
void AddTo(int callback) {
    callbacks.push_back(callback);
}
template <std::vector<int>& callbacks>
void RemoveFrom(int callback) {
    // Only the first match goes: removing 7 from 7, 9, 7 leaves 9, 7, so an id added twice must be
    // removed twice.
    const auto found = std::find(callbacks.begin(), callbacks.end(), callback);
    // An unknown id is ignored. The test is needed, as erasing the end iterator is undefined.
    if (found != callbacks.end()) callbacks.erase(found);
}

void CallOnHover(int value, bool state) {
    // The loop runs over a copy, because a callback may add or remove ids and so invalidate
    // iterators into the list. One removed during the round is therefore still called in it, and
    // one added waits for the next.
    for (int callback : std::vector(s_hoverCallbacks))
        CsCallLuaMgr::LuaCallBackMgrCallBoolDelegate(callback, value, state);
}

bool IsHovered(int findId, int index) {
    // What is wanted is a node and not a component, hence FindPart. Where it gives null, the
    // answer is simply false and the camera isn't asked.
    const engine::Node* node = ui::FindPart(findId, index, ui::PartRules::kWidget);
    return node && ui::UICamera::IsHovered(node);
}

void ProcessTouch(int findId, int index, bool pressed, bool released) {
    ui::UICamera& camera = Component<ui::UICamera>::At(findId, index);
    // The two flags don't say which touch they are about; that is currentTouch, which must be set
    // beforehand. Without it the call ends here with an error that names what is missing. A wrong
    // camera is reported first, by At.
    if (!camera.currentTouch) throw engine::NullReferenceError("TouchState");
    camera.ProcessTouch(pressed, released);
}

}  // namespace

void BindInputCamera(script::Binder& binder) {
    using ui::UICamera;
    using InputCamera = Component<UICamera>;
    auto c = binder.cls<InputCamera>("luaBridge.UIBridge.UICameraBridge");
    c.ctor();
    InputCamera::Field<&UICamera::evtsGoToColliders>(c, "evtsGoToColliders", "evtsGoToCollidersSet");
    InputCamera::Field<&UICamera::evtReceiverMask>(c, "evtReceiverMask", "evtReceiverMaskSet");
    InputCamera::Field<&UICamera::debug>(c, "debug", "debugSet");
    InputCamera::Field<&UICamera::useMouse>(c, "useMouse", "useMouseSet");
    InputCamera::Field<&UICamera::useTouch>(c, "useTouch", "useTouchSet");
    InputCamera::Field<&UICamera::allowMultiTouch>(c, "allowMultiTouch", "allowMultiTouchSet");
    InputCamera::Field<&UICamera::useKeyboard>(c, "useKeyboard", "useKeyboardSet");
    InputCamera::Field<&UICamera::useController>(c, "useController", "useControllerSet");
    InputCamera::Field<&UICamera::stickyTooltip>(c, "stickyTooltip", "stickyTooltipSet");
    InputCamera::Field<&UICamera::tooltipDelay>(c, "tooltipDelay", "tooltipDelaySet");
    InputCamera::Field<&UICamera::longPressTooltip>(c, "longPressTooltip", "longPressTooltipSet");
    InputCamera::Field<&UICamera::doubleClickInterval>(c, "doubleClickInterval", "doubleClickIntervalSet");
    InputCamera::Field<&UICamera::mouseDragThreshold>(c, "mouseDragThreshold", "mouseDragThresholdSet");
    InputCamera::Field<&UICamera::mouseClickThreshold>(c, "mouseClickThreshold", "mouseClickThresholdSet");
    InputCamera::Field<&UICamera::touchDragThreshold>(c, "touchDragThreshold", "touchDragThresholdSet");
    InputCamera::Field<&UICamera::touchClickThreshold>(c, "touchClickThreshold", "touchClickThresholdSet");
    InputCamera::Field<&UICamera::rangeDistance>(c, "rangeDistance", "rangeDistanceSet");
    c.fn("horizontalAxisName", InputCamera::GetText<&UICamera::horizontalAxisName>)
        .fn("horizontalAxisNameSet", InputCamera::Set<&UICamera::horizontalAxisName>);
    c.fn("verticalAxisName", InputCamera::GetText<&UICamera::verticalAxisName>)
        .fn("verticalAxisNameSet", InputCamera::Set<&UICamera::verticalAxisName>);
    c.fn("horizontalPanAxisName", InputCamera::GetText<&UICamera::horizontalPanAxisName>)
        .fn("horizontalPanAxisNameSet", InputCamera::Set<&UICamera::horizontalPanAxisName>);
    c.fn("verticalPanAxisName", InputCamera::GetText<&UICamera::verticalPanAxisName>)
        .fn("verticalPanAxisNameSet", InputCamera::Set<&UICamera::verticalPanAxisName>);
    c.fn("scrollAxisName", InputCamera::GetText<&UICamera::scrollAxisName>)
        .fn("scrollAxisNameSet", InputCamera::Set<&UICamera::scrollAxisName>);
    InputCamera::Field<&UICamera::commandClick>(c, "commandClick", "commandClickSet");
    // These take no find-id and index: the value is the setter's first and only argument, unlike
    // with the Field setters above.
    c.fn("showTooltips", &Read<&UICamera::showTooltips>).fn("showTooltipsSet", &Write<&UICamera::showTooltips>);
    c.fn("ignoreAllEvents", &Read<&UICamera::ignoreAllEvents>)
        .fn("ignoreAllEventsSet", &Write<&UICamera::ignoreAllEvents>);
    c.fn("ignoreControllerInput", &Read<&UICamera::ignoreControllerInput>)
        .fn("ignoreControllerInputSet", &Write<&UICamera::ignoreControllerInput>);
    // Loose lets the setter take a compound value as loose numbers, three for a Vector3, while the
    // getter returns it whole.
    c.fn("lastWorldPosition", &Read<&UICamera::lastWorldPosition>)
        .fn("lastWorldPositionSet", Loose<&Write<&UICamera::lastWorldPosition>>);
    c.fn("currentTouchID", &Read<&UICamera::currentTouchID>).fn("currentTouchIDSet", &Write<&UICamera::currentTouchID>);
    c.fn("autoResetLockState", &Read<&UICamera::autoResetLockState>)
        .fn("autoResetLockStateSet", &Write<&UICamera::autoResetLockState>);
    c.fn("isDragging", &Read<&UICamera::isDragging>).fn("isDraggingSet", &Write<&UICamera::isDragging>);
    c.fn("GetAxis", &UICamera::GetAxis);
    c.fn("RemoveTouch", &UICamera::RemoveTouch);
    c.fn("RegistOnScreenResize", &AddTo<s_resizeCallbacks>);
    c.fn("RemoveOnScreenResize", &RemoveFrom<s_resizeCallbacks>);
    // The list is handed over whole, even when it is empty, whereas the hover callbacks are called
    // one by one from here.
    c.fn("CallOnScreenResize", [] { CsCallLuaMgr::LuaCallBackMgrCallOnScreenResizeDic(s_resizeCallbacks); });
    // From here on, several getters are static functions of UICamera and not variables, so they
    // are bound directly instead of through Read and Write.
    c.fn("disableController", &UICamera::disableController).fn("disableControllerSet", &UICamera::SetDisableController);
    c.fn("lastEventPosition", &UICamera::lastEventPosition)
        .fn("lastEventPositionSet", Loose<&UICamera::SetLastEventPosition>);
    c.fn("inputHasFocus", &UICamera::inputHasFocus);
    c.fn("RegistOnHover", &AddTo<s_hoverCallbacks>);
    c.fn("RemoveOnHover", &RemoveFrom<s_hoverCallbacks>);
    c.fn("CallOnHover", &CallOnHover);
    c.fn("isOverUI", &UICamera::isOverUI);
    c.fn("uiHasFocus", &UICamera::uiHasFocus);
    c.fn("hoveredObject", &UICamera::hoveredObject);
    c.fn("IsHoveredSameObject", &IsHovered);
    c.fn("CountInputSources", &UICamera::CountInputSources);
    c.fn("dragCount", &UICamera::dragCount);
    c.fn("_Raycast", Loose<&UICamera::_Raycast>);
    c.fn("EngineCallCameraUpdate", &UICamera::EngineCallCameraUpdate);
    // These three work on one camera and need its find-id and index, unlike the static functions
    // around them.
    c.fn("ProcessMouse", InputCamera::Call<&UICamera::ProcessMouse>);
    c.fn("ProcessTouches", InputCamera::Call<&UICamera::ProcessTouches>);
    c.fn("ProcessOthers", InputCamera::Call<&UICamera::ProcessOthers>);
    // The wrapper is bound instead of the method, so that the test for a current touch isn't
    // passed by.
    c.fn("ProcessTouch", &ProcessTouch);
    c.fn("CancelNextTooltip", &UICamera::CancelNextTooltip);
    // The lambda fixes the script's form to no arguments and no result, whatever HideTooltip
    // itself takes or returns.
    c.fn("HideTooltip", [] { UICamera::HideTooltip(); });
}

}  // namespace bindings
