/*
 * Publishes the scroll views and their helpers to scripts, and carries drag events back to them. A
 * script registers a callback number for a view; the number is stored in a static table under the
 * view's node, and a fixed C++ handler is attached to the view. When the view raises the event,
 * the handler passes the number to LuaCallbackQueue. Removing detaches that same handler. The
 * remaining bindings look a component up by findId and index and forward the call, with lambdas
 * where arguments are dropped or steps are joined.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/scene/Node.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UIEventListener.h"
#include "ui/layout/UIGrid.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/scroll/UICenterOnSelect.h"
#include "ui/scroll/UIDragScrollView.h"

namespace bindings {

namespace {

using engine::Vector2;
using script::CsCallLuaMgr;
using script::LuaCallbackQueue;
using ui::UIScrollView;
using AnyView = Component<UIScrollView>;

// ---- Drags, on their way to the scripts. A node has one callback for each, the last that was given ----

void OnDragMoving(Vector2 offset, Vector2 position, int callback) {
    // The view gives the callback number last and the queue wants it first, so this function
    // reorders them. It is a named function so that registering and removing can pass the very
    // same handler.
    LuaCallbackQueue::CallOnDragingNotification(callback, offset, position);
}

// The template arguments pick the event: the table for its numbers, the view's method that
// attaches, and the handler to attach. The table is bound by reference and so has static storage,
// shared by the views that use this event.
template <ui::CallbackIds& ids, auto add, auto handler>
void RegistDrag(int findId, int index, int callback) {
    UIScrollView& view = AnyView::At(findId, index);
    // The number goes in before the handler is attached, so the handler is never attached without
    // one. A second registration replaces the number and calls add again with the same handler.
    ids.Set(view.GetNode(), callback);
    (view.*add)(handler);
}

// The handler has to be the one RegistDrag was given for the same event, since it tells the view
// what to detach. The callback number is ignored, and the entry in the table stays where it is. By
// default a missing view is treated as kFails says; where Find returns null instead, nothing
// happens.
template <auto remove, auto handler, Missing missing = kFails>
void RemoveDrag(int findId, int index, int /*callback*/) {
    if (UIScrollView* view = AnyView::Find(findId, index, missing)) (view->*remove)(handler);
}

/// Scripts hear nothing of it; only the node's listener is made.
void RegistStopped(int findId, int index, int /*callback*/) {
    ui::UIEventListener::Get(ui::NeedPart(findId, index, ui::PartRules::kTarget));
}

// ---- The game's own lists ----

void RegistSection(int findId, int index, int gridFindId, int gridIndex, int callback) {
    // The grid may be missing: Find can then give null, which is passed on as it is. The scroll
    // view itself is fetched with At and is required. The callback number travels with the handler
    // here and does not go through a table of numbers by node.
    ui::UIGrid* grid = Component<ui::UIGrid>::Find(gridFindId, gridIndex, kQuietWithoutComponent);
    Component<ui::MyUIScrollView>::At(findId, index)
        .RegiestGetSection(grid, &LuaCallbackQueue::CallOnDragStartNotification, callback);
}

void BindScrollView(script::Binder& binder) {
    using ui::UIScrollView;
    using ScrollView = Component<UIScrollView>;
    auto c = binder.cls<ScrollView>("luaBridge.UIBridge.UIScrollViewBridge", script::kNilIsFalse);
    c.ctor();
    // The enums, flags and factors below are plain fields, each published as a reader and a
    // writer. Writing one sets the field and runs no other method of the view from here.
    ScrollView::Field<&UIScrollView::movement>(c, "GetMovement", "SetMovement");
    ScrollView::Field<&UIScrollView::dragEffect>(c, "GetDragEffect", "SetDragEffect");
    ScrollView::Field<&UIScrollView::restrictWithinPanel>(c, "GetRestrictWithinPanel", "SetRestrictWithinPanel");
    ScrollView::Field<&UIScrollView::constrainOnDrag>(c, "GetConstrainOnDrag", "SetConstrainOnDrag");
    ScrollView::Field<&UIScrollView::disableDragIfFits>(c, "GetDisableDragIfFits", "SetDisableDragIfFits");
    ScrollView::Field<&UIScrollView::iOSDragEmulation>(c, "GetiOSDragEmulation", "SetiOSDragEmulation");
    ScrollView::Field<&UIScrollView::smoothDragStart>(c, "GetSmoothDragStart", "SetSmoothDragStart");
    ScrollView::Field<&UIScrollView::scrollWheelFactor>(c, "GetScrollWheelFactor", "SetScrollWheelFactor");
    ScrollView::Field<&UIScrollView::momentumAmount>(c, "GetMomentumAmount", "SetMomentumAmount");
    ScrollView::Field<&UIScrollView::dampenStrength>(c, "GetDampenStrength", "SetDampenStrength");
    ScrollView::Field<&UIScrollView::showScrollBars>(c, "GetShowScrollBars", "SetShowScrollBars");
    ScrollView::Field<&UIScrollView::customMovement>(c, "GetCustomMovement", "SetCustomMovement");
    ScrollView::Field<&UIScrollView::contentPivot>(c, "GetContentPivot", "SetContentPivot");
    c.fn("RegistonDragStarted", &RegistDrag<UIScrollView::s_DicDragStart, &UIScrollView::RegistonDragStarted,
                                            &LuaCallbackQueue::CallOnDragStartNotification>);
    // Of the three drag removals this one alone passes kQuiet, so a script may remove the drag
    // start handler from a view that is already gone.
    c.fn("RemoveonDragStarted",
         &RemoveDrag<&UIScrollView::RemoveonDragStarted, &LuaCallbackQueue::CallOnDragStartNotification, kQuiet>);
    // Fires the callback by its number through CsCallLuaMgr, not through LuaCallbackQueue as the
    // attached handlers do. The findId and index are ignored, so no view has to exist.
    c.fn("CallonDragStarted",
         [](int, int, int callback) { CsCallLuaMgr::LuaCallBackMgrCallOnDragStartNotification(callback); });
    c.fn("RegistonDragFinished", &RegistDrag<UIScrollView::s_DicProgressFiniish, &UIScrollView::RegistonDragFinished,
                                             &LuaCallbackQueue::CallOnDragFinishedNotification>);
    c.fn("RemoveonDragFinished",
         &RemoveDrag<&UIScrollView::RemoveonDragFinished, &LuaCallbackQueue::CallOnDragFinishedNotification>);
    c.fn("CallonDragFinished",
         [](int, int, int callback) { CsCallLuaMgr::LuaCallBackMgrCallOnDragFinishedNotification(callback); });
    c.fn("RegistonDragingMoving",
         &RegistDrag<UIScrollView::s_DicDragID, &UIScrollView::RegistonDragingMoving, &OnDragMoving>);
    c.fn("RemoveonDragingMoving", &RemoveDrag<&UIScrollView::RemoveonDragingMoving, &OnDragMoving>);
    c.fn("RegistonStoppedMoving", &RegistStopped);
    // Registering attached no callback, so there is none to detach. The listener made on the node
    // stays.
    c.fn("RemoveonStoppedMoving", [](int, int, int) {});
    c.fn("GetIsDragging", ScrollView::Call<&UIScrollView::isDragging>);
    c.fn("canMoveHorizontally", ScrollView::Call<&UIScrollView::canMoveHorizontally>);
    c.fn("canMoveVertically", ScrollView::Call<&UIScrollView::canMoveVertically>);
    c.fn("shouldMoveHorizontally", ScrollView::Call<&UIScrollView::shouldMoveHorizontally>);
    c.fn("shouldMoveVertically", ScrollView::Call<&UIScrollView::shouldMoveVertically>);
    c.fn("CheckScrollbars", ScrollView::Call<&UIScrollView::CheckScrollbars>);
    // Both flags are true when a script leaves them out. With one given, the other still falls
    // back to true.
    c.fn("RestrictWithinBounds", ScrollView::Call<&UIScrollView::RestrictWithinBounds>, true, true);
    c.fn("DisableSpring", ScrollView::Call<&UIScrollView::DisableSpring>);
    c.fn("UpdateScrollbars", ScrollView::Call<&UIScrollView::UpdateScrollbars>, true);
    // The last flag is accepted and ignored: whatever it holds, the amount is set and the view
    // updated in the same call.
    c.fn("SetDragAmount", [](int findId, int index, float x, float y, bool /*unused*/) {
        ScrollView::At(findId, index).SetDragAmountAndUpdate(x, y);
    });
    c.fn("InvalidateBounds", ScrollView::Call<&UIScrollView::InvalidateBounds>);
    c.fn("ResetPosition", ScrollView::Call<&UIScrollView::ResetPosition>);
    c.fn("UpdatePosition", ScrollView::Call<&UIScrollView::UpdatePosition>);
    c.fn("OnScrollBar", ScrollView::Call<&UIScrollView::OnScrollBar>);
    c.fn("MoveRelative", ScrollView::Call<&UIScrollView::MoveRelative>);
    c.fn("Press", ScrollView::Call<&UIScrollView::Press>);
    c.fn("Drag", ScrollView::Call<&UIScrollView::Drag>);
    c.fn("Scroll", ScrollView::Call<&UIScrollView::Scroll>);
    c.fn("LateUpdate", ScrollView::Call<&UIScrollView::LateUpdate>);
}

void BindListView(script::Binder& binder) {
    using ui::MyUIScrollView;
    using ListView = Component<MyUIScrollView>;
    auto c = binder.cls<ListView>("luaBridge.UIBridge.MyUIScrollViewBridge");
    c.ctor();
    ListView::Field<&MyUIScrollView::PixelFix>(c, "GetPixelFix", "SetPixelFix");
    c.fn("DoScroll", ListView::Call<&MyUIScrollView::Scroll>);
    c.fn("SetDragAmountAndUpdate", ListView::Call<&MyUIScrollView::SetDragAmountAndUpdate>);
    // LateUpdate is called by hand right after the scroll, so the view works through the new
    // scroll state within this call. The order matters: run first, it would see the state from
    // before the scroll.
    c.fn("DoScrollNoActivite", [](int findId, int index, float delta) {
        MyUIScrollView& view = ListView::At(findId, index);
        view.ScrollIgnoringActive(delta);
        view.LateUpdate();
    });
    // The script's flag is dropped and true is passed on, so a call with false still updates as
    // for true. UpdateScrollbars on UIScrollViewBridge differs, as it forwards the flag it was
    // given.
    c.fn(
        "DoUpdateScrollbars",
        [](int findId, int index, bool /*unused*/) { ListView::At(findId, index).UpdateScrollbars(true); }, true);
    c.fn("RegiestGetSection", &RegistSection);
    c.fn("RemoveGetSection", ListView::Call<&MyUIScrollView::RemoveGetSection>);
    c.fn("GetVerticalBoundPanelRatio", ListView::Call<&MyUIScrollView::GetVerticalBoundPanelRatio>);
    // The script name and the method differ: stopping goes to DisableSpring, while removing below
    // is a separate method.
    c.fn("StopSpringPanel", ListView::Call<&MyUIScrollView::DisableSpring>);
    c.fn("StartSpringPanel", ListView::Call<&MyUIScrollView::StartSpringPanel>);
    c.fn("RemoveSpringPanel", ListView::Call<&MyUIScrollView::RemoveSpringPanel>);
}

void BindDragScroll(script::Binder& binder) {
    using ui::MyUIDragScrollView;
    using DragScroll = Component<MyUIDragScrollView>;
    auto c = binder.cls<DragScroll>("luaBridge.UIBridge.MyUIDragScrollViewBridge");
    c.ctor();
    DragScroll::Field<&MyUIDragScrollView::mAutoFind>(c, "GetAutoFind", "SetAutoFind");
    DragScroll::Field<&MyUIDragScrollView::mStarted>(c, "GetStarted", "SetStarted");
    c.fn("DoOnPan", DragScroll::Call<&MyUIDragScrollView::OnPan>);
}

void BindCenterOnChild(script::Binder& binder) {
    using ui::UICenterOnChild;
    using CenterOnChild = Component<UICenterOnChild>;
    auto c = binder.cls<CenterOnChild>("luaBridge.UIBridge.UICenterOnChildBridge");
    c.ctor();
    c.fn("SetEnable", CenterOnChild::Call<&UICenterOnChild::SetEnabled>);
    c.fn("Recenter", CenterOnChild::Call<&UICenterOnChild::Recenter>);
}

void BindCenterOnSelect(script::Binder& binder) {
    using ui::UICenterOnSelect;
    using CenterOnSelect = Component<UICenterOnSelect>;
    // The name ends in "Bridger", unlike its neighbours. Scripts find the class by this exact
    // text, so it has to stay as it is.
    auto c = binder.cls<CenterOnSelect>("luaBridge.UIBridge.UICenterOnSelectBridger", script::kNilIsFalse);
    c.ctor();
    c.fn("OnSelect", CenterOnSelect::Call<&UICenterOnSelect::BeginCenter>);
    // Looks for a component of the general engine type, so the node needs no UICenterOnSelect. The
    // result is passed on without a test, which means StopSpring has to accept null.
    c.fn("StopSpring", [](int findId, int index) {
        UICenterOnSelect::StopSpring(Component<engine::Component>::Find(findId, index, kQuietWithoutComponent));
    });
}

}  // namespace

void BindScrollViews(script::Binder& binder) {
    // The braced list works because the functions share one signature; a binder function with
    // other parameters would not compile here.
    for (auto bind : {BindScrollView, BindListView, BindDragScroll, BindCenterOnChild, BindCenterOnSelect})
        bind(binder);
}

}  // namespace bindings
