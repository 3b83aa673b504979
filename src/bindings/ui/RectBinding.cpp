/*
 * Publishes two UI component types, the anchored rectangle and the UI root, to scripts as named
 * bridge classes. A script names a component by a findId and an index; the Component wrapper turns
 * that pair into the object, then calls the bound method or reaches the bound field. Where the
 * script's arguments don't fit the C++ method, a small lambda stands in between. BindRects is the
 * way in and hands the same binder to both private functions.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "ui/show/UIShowFacade.h"
#include "ui/widget/UIRect.h"
#include "ui/widget/UIRoot.h"

namespace bindings {

namespace {

void BindRect(script::Binder& binder) {
    using ui::UIRect;
    using Rect = Component<UIRect>;
    auto c = binder.cls<Rect>("luaBridge.UIBridge.UIRectBridge");
    c.ctor();
    // Field takes two script names, first the one that reads and then the one that writes.
    Rect::Field<&UIRect::finalAlpha>(c, "finalAlpha", "finalAlphaSet");
    c.fn("isFullyAnchored", Rect::Call<&UIRect::isFullyAnchored>);
    c.fn("GetIsAnchoredHorizontally", Rect::Call<&UIRect::GetIsAnchoredHorizontally>);
    c.fn("GetIsAnchoredVertically", Rect::Call<&UIRect::GetIsAnchoredVertically>);
    c.fn("GetCanBeAnchored", Rect::Call<&UIRect::GetCanBeAnchored>);
    c.fn("isAnchored", Rect::Call<&UIRect::isAnchored>);
    c.fn("GetAlpha", Rect::Call<&UIRect::GetAlpha>).fn("SetAlpha", Rect::Call<&UIRect::SetAlpha>);
    c.fn("CalculateFinalAlpha", Rect::Call<&UIRect::CalculateFinalAlpha>);
    c.fn("GetLocalCorners", Rect::Call<&UIRect::GetLocalCorners>);
    c.fn("GetWorldCorners", Rect::Call<&UIRect::GetWorldCorners>);
    c.fn("Invalidate", Rect::Call<&UIRect::Invalidate>);
    c.fn("UpdateAnchors", Rect::Call<&UIRect::UpdateAnchors>);
    c.fn("SetScreenRect", Rect::Call<&UIRect::SetScreenRect>);
    c.fn("ResetAnchors", Rect::Call<&UIRect::ResetAnchors>);
    c.fn("ResetAndUpdateAnchors", Rect::Call<&UIRect::ResetAndUpdateAnchors>);
    c.fn("SetRect", Rect::Call<&UIRect::SetRect>);
    c.fn("ParentHasChanged", Rect::Call<&UIRect::ParentHasChanged>);
    c.fn("SetAnchorTransform", [](int findId, int index, bool left) {
        const ui::UIShowFacade& screen = *ui::UIShowFacade::Instance;
        // Instance and the chosen node are dereferenced at once, before the rect is looked up, so
        // the facade and its two adapt nodes have to exist before a script calls this.
        engine::Node& edge = *(left ? screen.leftAdaptNode : screen.rightAdaptNode);
        // The rect gets the address of the node's own transform, not a copy.
        Rect::At(findId, index).SetAnchorTransform(&edge.GetTransform());
    });
}

void BindRoots(script::Binder& binder) {
    using ui::UIRoot;
    using Roots = Component<UIRoot>;
    auto c = binder.cls<Roots>("luaBridge.UIBridge.UIRootBridge");
    c.ctor();
    Roots::Field<&UIRoot::manualWidth>(c, "manualWidth", "manualWidthSet");
    Roots::Field<&UIRoot::manualHeight>(c, "manualHeight", "manualHeightSet");
    Roots::Field<&UIRoot::minimumHeight>(c, "minimumHeight", "minimumHeightSet");
    Roots::Field<&UIRoot::maximumHeight>(c, "maximumHeight", "maximumHeightSet");
    Roots::Field<&UIRoot::fitWidth>(c, "fitWidth", "fitWidthSet");
    Roots::Field<&UIRoot::fitHeight>(c, "fitHeight", "fitHeightSet");
    Roots::Field<&UIRoot::adjustByDPI>(c, "adjustByDPI", "adjustByDPISet");
    Roots::Field<&UIRoot::shrinkPortraitUI>(c, "shrinkPortraitUI", "shrinkPortraitUISet");
    c.fn("activeHeight", Roots::Call<&UIRoot::activeHeight>);
    c.fn("pixelSizeAdjustment", Roots::Call<&UIRoot::pixelSizeAdjustment>)
        .fn("GetPixelSizeAdjustment", Roots::Call<&UIRoot::GetPixelSizeAdjustment>);
    // The bool stays in the signature for the scripts that pass it, but true and false do the
    // same.
    c.fn(
        "UpdateScale", [](int findId, int index, bool /*unused*/) { Roots::At(findId, index).UpdateScale(); }, true);
    // These two are bound as they are, not through Roots::Call, so the wrapper looks up no root
    // for them.
    c.fn("Broadcast", &UIRoot::Broadcast);
    c.fn("BroadcastParam", &UIRoot::BroadcastParam);
}

}  // namespace

void BindRects(script::Binder& binder) {
    for (auto bind : {BindRect, BindRoots}) bind(binder);
}

}  // namespace bindings
