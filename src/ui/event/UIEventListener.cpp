/*
 * Takes the events of a node and passes them to the handlers registered for them. Each message
 * goes through a Call method, which runs the matching list with the node; a click also queues
 * numbers for the scripts. The messages defined here check the node's collider first, but the Call
 * methods don't, so calling one directly reaches the handlers in either case.
 */
#include "ui/event/UIEventListener.h"

#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UITools.h"

namespace ui {

ENGINE_DEFINE(UIEventListener, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.UIEventListener") {
    type.Stored("parameter", &UIEventListener::parameter)
        .Method("OnSubmit", &UIEventListener::OnSubmit)
        .Method("OnClick", &UIEventListener::OnClick)
        .Method("OnDoubleClick", &UIEventListener::OnDoubleClick)
        .Method("OnHover", &UIEventListener::OnHover)
        .Method("OnPress", &UIEventListener::OnPress)
        .Method("OnSelect", &UIEventListener::OnSelect)
        .Method("OnScroll", &UIEventListener::OnScroll)
        .Method("OnDragStart", &UIEventListener::OnDragStart)
        .Method("OnDrag", &UIEventListener::OnDrag)
        .Method("OnDragOver", &UIEventListener::OnDragOver)
        .Method("OnDragOut", &UIEventListener::OnDragOut)
        .Method("OnDragEnd", &UIEventListener::OnDragEnd)
        .Method("OnDrop", &UIEventListener::OnDrop)
        .Method("OnKey", &UIEventListener::OnKey)
        .Method("OnTooltip", &UIEventListener::OnTooltip);
}

bool UIEventListener::isColliderEnabled() const {
    return UITools::HasEnabledCollider(&GetNode());
}

void UIEventListener::SetScriptClick(int findId, int componentIndex, int callbackId) {
    scriptClick_ = {findId, componentIndex, callbackId};
}

void UIEventListener::Clear() {
    // Grouped by the arguments of their handlers, as each loop needs pointers of one type. A new
    // list has to be added here too.
    for (EventHandlers<>* list :
         {&submit_, &beforeClick_, &click_, &afterClick_, &doubleClick_, &dragStart_, &dragOver_, &dragOut_, &dragEnd_})
        list->Clear();
    for (EventHandlers<bool>* list : {&hover_, &press_, &select_, &tooltip_}) list->Clear();
    scroll_.Clear();
    drag_.Clear();
    drop_.Clear();
    key_.Clear();
}

// Handlers run before the scripts' numbers are queued, so one that throws keeps the click from the
// scripts as well. The numbers are those of SetScriptClick, whatever node is given.
void UIEventListener::CallonClick(Node* object) {
    click_.Call(s_DicClickID, object);
    if (scriptClick_.callbackId > 0)
        script::LuaCallbackQueue::AddIntIntCallback(scriptClick_.callbackId, scriptClick_.componentIndex,
                                                    scriptClick_.findId);
}

void UIEventListener::OnClick() {
    // Checked once for all three steps: a handler that disables the collider before the click
    // doesn't stop the click.
    if (!isColliderEnabled()) return;
    CallonBeforeClick(&GetNode());
    CallonClick(&GetNode());
    CallonAfterClick(&GetNode());
}

void UIEventListener::OnSubmit() {
    if (isColliderEnabled()) CallonSubmit(&GetNode());
}
void UIEventListener::OnDoubleClick() {
    if (isColliderEnabled()) CallonDoubleClick(&GetNode());
}
void UIEventListener::OnHover(bool isOver) {
    if (isColliderEnabled()) CallonHover(&GetNode(), isOver);
}
void UIEventListener::OnPress(bool isPressed) {
    if (isColliderEnabled()) CallOnPress(&GetNode(), isPressed);
}
void UIEventListener::OnSelect(bool selected) {
    if (isColliderEnabled()) CallonSelect(&GetNode(), selected);
}
void UIEventListener::OnScroll(float delta) {
    if (isColliderEnabled()) CallonScroll(&GetNode(), delta);
}
// Needs the collider, unlike the start, the moves and the end of a drag, which are passed on
// unchecked.
void UIEventListener::OnDragOver() {
    if (isColliderEnabled()) CallonDragOver(&GetNode());
}
void UIEventListener::OnDragOut() {
    if (isColliderEnabled()) CallonDragOut(&GetNode());
}
void UIEventListener::OnDrop(engine::Handle<Node> dropped) {
    if (isColliderEnabled()) CallonDrop(&GetNode(), dropped.Get());
}
void UIEventListener::OnKey(int key) {
    if (isColliderEnabled()) CallonKey(&GetNode(), key);
}
void UIEventListener::OnTooltip(bool show) {
    if (isColliderEnabled()) CallonTooltip(&GetNode(), show);
}

}  // namespace ui
