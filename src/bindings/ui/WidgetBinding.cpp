/*
 * Opens UIWidget to scripts: size, pivot, colour, depth, corners, border and the calls that
 * refresh its drawing. Functions built with Widget::Call or Widget::Field go straight to the
 * widget named by findId and index. The functions before BindWidget cover other cases: a change to
 * all widgets below a part, a colour given as four numbers, a border given as a list. Both depth
 * functions collect their widgets through WidgetsBelow, so they follow the same lookup rules.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/scene/Node.h"
#include "ui/label/UILabel.h"
#include "ui/widget/UIWidget.h"

namespace bindings {

namespace {

/// Those of the whole instance for an index of 0 or -1.
std::vector<ui::UIWidget*> WidgetsBelow(int findId, int index) {
    return ui::NeedPart(findId, index, ui::PartRules::kWidget).GetComponentsInChildren<ui::UIWidget>();
}

/// Labels lie above the pictures around them.
void SetChildrenDepth(int findId, int index, int base) {
    // base grows by one per widget, so the depths follow the order in which the widgets are
    // returned, and former depths are ignored. From base 100 a picture, a label and a picture get
    // 101, 111 and 103.
    for (ui::UIWidget* widget : WidgetsBelow(findId, index)) {
        const bool isLabel = widget->GetType().Is(engine::TypeOf<ui::UILabel>());
        // A label outranks pictures up to eight places after it; the ninth gets the same depth,
        // and the tenth lies higher.
        widget->SetDepth(base + (isLabel ? 10 : 1));
        ++base;
    }
}

// Shifts the depths and keeps their order: 3 and 7 with a step of 10 become 13 and 17, and a step
// of -10 moves them back.
void AddChildrenDepth(int findId, int index, int step) {
    for (ui::UIWidget* widget : WidgetsBelow(findId, index)) widget->SetDepth(widget->depth() + step);
}

// When Find gives null the colour is dropped and the script gets no result to tell it so.
void SetWidgetColor(int findId, int index, float r, float g, float b, float a) {
    if (ui::UIWidget* widget = Component<ui::UIWidget>::Find(findId, index)) widget->SetColor({r, g, b, a});
}

void SetWidgetBorder(int findId, int index, const std::vector<float>* border) {
    const auto sides = FromList<engine::Vector4>(border);
    Component<ui::UIWidget>::At(findId, index).SetBorder(sides);
}

}  // namespace

void BindWidget(script::Binder& binder) {
    using ui::UIWidget;
    using Widget = Component<UIWidget>;
    auto c = binder.cls<Widget>("luaBridge.UIBridge.UIWidgetBridge");
    c.ctor();
    Widget::Field<&UIWidget::autoResizeBoxCollider>(c, "autoResizeBoxCollider", "autoResizeBoxColliderSet");
    Widget::Field<&UIWidget::hideIfOffScreen>(c, "hideIfOffScreen", "hideIfOffScreenSet");
    Widget::Field<&UIWidget::aspectRatio>(c, "aspectRatio", "aspectRatioSet");
    Widget::Field<&UIWidget::fillGeometry>(c, "fillGeometry", "fillGeometrySet");
    Widget::Field<&UIWidget::isForceRayHit>(c, "isForceRayHit", "isForceRayHitSet");
    // GetPivot is served by pivotOffset, so do not assume that its result can be passed back to
    // pivotSet.
    c.fn("pivotSet", Widget::Call<&UIWidget::SetPivot>).fn("GetPivot", Widget::Call<&UIWidget::pivotOffset>);
    c.fn("width", Widget::Call<&UIWidget::width>);
    c.fn("height", Widget::Call<&UIWidget::height>);
    // Unlike SetDimensions, widthSet and heightSet pass kQuietWithoutBinder, so a failed lookup
    // may end differently for them.
    c.fn("widthSet", Widget::Call<&UIWidget::SetWidth, kQuietWithoutBinder>);
    c.fn("heightSet", Widget::Call<&UIWidget::SetHeight, kQuietWithoutBinder>);
    c.fn("SetDimensions", Widget::Call<&UIWidget::SetDimensions>);
    // Reading gives one colour value, while SetColor wants r, g, b and a as separate numbers.
    c.fn("color", Widget::Call<&UIWidget::color>).fn("SetColor", &SetWidgetColor);
    c.fn("GetAlpha", Widget::Call<&UIWidget::GetAlpha>).fn("SetAlpha", Widget::Call<&UIWidget::SetAlpha>);
    c.fn("CalculateFinalAlpha", Widget::Call<&UIWidget::CalculateFinalAlpha>);
    c.fn("CalculateCumulativeAlpha", Widget::Call<&UIWidget::CalculateCumulativeAlpha>);
    c.fn("isVisible", Widget::Call<&UIWidget::isVisible>);
    c.fn("hasVertices", Widget::Call<&UIWidget::hasVertices>);
    c.fn("GetGrayState", Widget::Call<&UIWidget::grayState>);
    c.fn("depth", Widget::Call<&UIWidget::depth>).fn("depthSet", Widget::Call<&UIWidget::SetDepth>);
    c.fn("raycastDepth", Widget::Call<&UIWidget::raycastDepth>);
    c.fn("SetChildrenDepth", &SetChildrenDepth);
    c.fn("AddChildrenDepth", &AddChildrenDepth);
    c.fn("GetLocalCorners", Widget::Call<&UIWidget::GetLocalCorners>);
    c.fn("GetWorldCorners", Widget::Call<&UIWidget::GetWorldCorners>);
    c.fn("GetLocalSize", Widget::Call<&UIWidget::GetLocalSize>);
    c.fn("localCenter", Widget::Call<&UIWidget::localCenter>);
    c.fn("worldCenter", Widget::Call<&UIWidget::worldCenter>);
    c.fn("GetDrawingDimensions", Widget::Call<&UIWidget::GetDrawingDimensions>);
    // SetBorder takes a list and turns it into a Vector4 through FromList, unlike the texture
    // class, where both border functions are bound through Call.
    c.fn("GetBorder", Widget::Call<&UIWidget::GetBorder>).fn("SetBorder", &SetWidgetBorder);
    c.fn("SetRect", Widget::Call<&UIWidget::SetRect>);
    c.fn("hasBoxCollider", Widget::Call<&UIWidget::hasBoxCollider>);
    c.fn("ResizeCollider", Widget::Call<&UIWidget::ResizeCollider>);
    c.fn("GetMinWidth", Widget::Call<&UIWidget::GetMinWidth>);
    c.fn("GetMinHeight", Widget::Call<&UIWidget::GetMinHeight>);
    c.fn("UpdateVisibility", Widget::Call<&UIWidget::UpdateVisibility>);
    c.fn("UpdateTransform", Widget::Call<&UIWidget::UpdateTransform>);
    c.fn("UpdateGeometry", Widget::Call<&UIWidget::UpdateGeometry>);
    c.fn("Invalidate", Widget::Call<&UIWidget::Invalidate>);
    c.fn("SetDirty", [](int findId, int index) { Widget::At(findId, index).SetDirty(); });
    c.fn("MarkAsChanged", Widget::Call<&UIWidget::MarkAsChanged>);
    c.fn("RemoveFromPanel", Widget::Call<&UIWidget::RemoveFromPanel>);
    c.fn("CheckLayer", Widget::Call<&UIWidget::CheckLayer>);
    c.fn("ParentHasChanged", Widget::Call<&UIWidget::ParentHasChanged>);
    c.fn("MakePixelPerfect", Widget::Call<&UIWidget::MakePixelPerfect>);
}

}  // namespace bindings
