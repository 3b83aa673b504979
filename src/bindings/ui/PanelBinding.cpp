/*
 * Exposes the panel to scripts, with data members bound by Field and methods by Call, on the panel
 * found by find id and index. Scripts hand over points as lists of floats, so the visibility test
 * and the constrain offset first go through functions that build vectors from those lists. Results
 * such as sizes and clip regions come straight from the panel.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "ui/panel/UIPanel.h"

namespace bindings {

namespace {

using Coordinates = const std::vector<float>*;

// Works for a shape given by four corners, where IsVisibleWorldPos is bound directly. The lists
// come as pointers, and FromList makes a vector of each before the panel is looked up.
bool PanelShows(int findId, int index, Coordinates a, Coordinates b, Coordinates c, Coordinates d) {
    using engine::Vector3;
    // The corners keep the order in which the script passed them.
    const ui::FourPoints points{FromList<Vector3>(a), FromList<Vector3>(b), FromList<Vector3>(c), FromList<Vector3>(d)};
    return Component<ui::UIPanel>::At(findId, index).IsVisible(points);
}

// The same conversion with two-part vectors: min and max become the two ends of the area, and
// swapping them in the call would swap the corners the panel works with.
engine::Vector3 PanelOffset(int findId, int index, Coordinates min, Coordinates max) {
    const auto from = FromList<engine::Vector2>(min), to = FromList<engine::Vector2>(max);
    return Component<ui::UIPanel>::At(findId, index).CalculateConstrainOffset(from, to);
}

}  // namespace

void BindPanel(script::Binder& binder) {
    using ui::UIPanel;
    using Panel = Component<UIPanel>;
    auto c = binder.cls<Panel>("luaBridge.UIBridge.UIPanelBridge");
    c.ctor();
    Panel::Field<&UIPanel::showInPanelTool>(c, "showInPanelTool", "showInPanelToolSet");
    Panel::Field<&UIPanel::generateNormals>(c, "generateNormals", "generateNormalsSet");
    Panel::Field<&UIPanel::generateUV2>(c, "generateUV2", "generateUV2Set");
    Panel::Field<&UIPanel::widgetsAreStatic>(c, "widgetsAreStatic", "widgetsAreStaticSet");
    Panel::Field<&UIPanel::cullWhileDragging>(c, "cullWhileDragging", "cullWhileDraggingSet");
    Panel::Field<&UIPanel::alwaysOnScreen>(c, "alwaysOnScreen", "alwaysOnScreenSet");
    Panel::Field<&UIPanel::anchorOffset>(c, "anchorOffset", "anchorOffsetSet");
    Panel::Field<&UIPanel::softBorderPadding>(c, "softBorderPadding", "softBorderPaddingSet");
    Panel::Field<&UIPanel::startingRenderQueue>(c, "startingRenderQueue", "startingRenderQueueSet");
    Panel::Field<&UIPanel::drawCallClipRange>(c, "drawCallClipRange", "drawCallClipRangeSet");
    // Bound by its address and not through Call, so there is no lookup of a panel by find id and
    // index.
    c.fn("nextUnusedDepth", &UIPanel::nextUnusedDepth);
    c.fn("GetCanBeAnchored", Panel::Call<&UIPanel::GetCanBeAnchored>);
    c.fn("GetAlpha", Panel::Call<&UIPanel::GetAlpha>).fn("SetAlpha", Panel::Call<&UIPanel::SetAlpha>);
    c.fn("depth", Panel::Call<&UIPanel::depth>);
    // The lambda hands over the depth alone and returns nothing to the script.
    c.fn("depthSet", [](int findId, int index, int depth) { Panel::At(findId, index).SetDepth(depth); });
    c.fn("sortingOrder", Panel::Call<&UIPanel::sortingOrder>)
        .fn("sortingOrderSet", Panel::Call<&UIPanel::SetSortingOrder>);
    c.fn("width", Panel::Call<&UIPanel::width>);
    c.fn("height", Panel::Call<&UIPanel::height>);
    c.fn("halfPixelOffset", Panel::Call<&UIPanel::halfPixelOffset>);
    c.fn("usedForUI", Panel::Call<&UIPanel::usedForUI>);
    c.fn("clipCount", Panel::Call<&UIPanel::clipCount>);
    c.fn("hasClipping", Panel::Call<&UIPanel::hasClipping>);
    c.fn("hasCumulativeClipping", Panel::Call<&UIPanel::hasCumulativeClipping>);
    // The setter passes kQuiet, the only entry of this class to do so; the getter keeps the
    // default handling.
    c.fn("clipOffset", Panel::Call<&UIPanel::clipOffset>)
        .fn("clipOffsetSet", Panel::Call<&UIPanel::SetClipOffset, kQuiet>);
    c.fn("baseClipRegion", Panel::Call<&UIPanel::baseClipRegion>)
        .fn("baseClipRegionSet", Panel::Call<&UIPanel::SetBaseClipRegion>);
    // The final region can only be read. The base region and the clip offset around it are the
    // parts that scripts can write.
    c.fn("finalClipRegion", Panel::Call<&UIPanel::finalClipRegion>);
    c.fn("clipSoftness", Panel::Call<&UIPanel::clipSoftness>)
        .fn("clipSoftnessSet", Panel::Call<&UIPanel::SetClipSoftness>);
    c.fn("GetLocalCorners", Panel::Call<&UIPanel::GetLocalCorners>);
    c.fn("GetWorldCorners", Panel::Call<&UIPanel::GetWorldCorners>);
    c.fn("Invalidate", Panel::Call<&UIPanel::Invalidate>);
    c.fn("CalculateFinalAlpha", Panel::Call<&UIPanel::CalculateFinalAlpha>);
    c.fn("SetRect", Panel::Call<&UIPanel::SetRect>);
    // Bound to the function above because the panel's own IsVisible takes a FourPoints, which
    // scripts pass as four lists.
    c.fn("IsVisible", &PanelShows);
    c.fn("IsVisibleWorldPos", Panel::Call<&UIPanel::IsVisibleWorldPos>);
    c.fn("RebuildAllDrawCalls", Panel::Call<&UIPanel::RebuildAllDrawCalls>);
    c.fn("SetDirty", Panel::Call<&UIPanel::SetDirty>);
    c.fn("ParentHasChanged", Panel::Call<&UIPanel::ParentHasChanged>);
    c.fn("SortWidgets", Panel::Call<&UIPanel::SortWidgets>);
    c.fn("Refresh", Panel::Call<&UIPanel::Refresh>);
    // Needs the wrapper as well, since the panel's method takes vectors and scripts send lists.
    c.fn("CalculateConstrainOffset", &PanelOffset);
    c.fn("GetViewSize", Panel::Call<&UIPanel::GetViewSize>);
}

}  // namespace bindings
