/*
 * Keeps all active panels in one sorted list and each panel's widgets in drawing order. The first
 * panel to enter the list registers the update step for all of them, and the last to leave removes
 * it and clears the shared draw calls and material pools. Changes to widgets mostly set flags:
 * CleanList settles gaps and order when the list is next needed, isDirty asks for one draw call to
 * be refilled, and mRebuild for the draw calls to be made anew. Final alpha is cached by frame
 * number, with -1 meaning unknown.
 */
#include "ui/panel/UIPanel.h"

#include <algorithm>
#include <span>
#include <tuple>

#include "engine/graphics/Material.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/draw/MaterialPools.h"
#include "ui/panel/CreateUI.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using engine::Transform;

ENGINE_DEFINE(UIPanel, PanelBase, "Tessark.CommonSystem.UICommon.UI.UIPanel") {
    // The strings name the stored values and differ from the members in places, as mAlpha does
    // from alpha_. A member can be renamed freely, but a changed string no longer matches data
    // that was stored under it.
    type.Stored("showInPanelTool", &UIPanel::showInPanelTool)
        .Stored("generateNormals", &UIPanel::generateNormals)
        .Stored("generateUV2", &UIPanel::generateUV2)
        .Stored("shadowMode", &UIPanel::shadowMode)
        .Stored("cullWhileDragging", &UIPanel::cullWhileDragging)
        .Stored("alwaysOnScreen", &UIPanel::alwaysOnScreen)
        .Stored("anchorOffset", &UIPanel::anchorOffset)
        .Stored("softBorderPadding", &UIPanel::softBorderPadding)
        .Stored("updateDCTransform", &UIPanel::updateDCTransform)
        .Stored("renderQueue", &UIPanel::renderQueue)
        .Stored("startingRenderQueue", &UIPanel::startingRenderQueue)
        .Stored("mClipTexture", &UIPanel::clipTexture_, &UIPanel::clipTexture, &UIPanel::SetClipTexture)
        .Stored("mAlpha", &UIPanel::alpha_, &UIPanel::GetAlpha, &UIPanel::SetAlpha)
        .Stored("mClipping", &UIPanel::clipping_, &UIPanel::clipping, &UIPanel::SetClipping)
        .Stored("mClipRange", &UIPanel::clipRange_, &UIPanel::baseClipRegion, &UIPanel::SetBaseClipRegion)
        .Stored("mClipSoftness", &UIPanel::clipSoftness_, &UIPanel::clipSoftness, &UIPanel::SetClipSoftness)
        .Stored("mDepth", &UIPanel::depth_, &UIPanel::depth, &UIPanel::SetRawDepth)
        .Stored("mSortingOrder", &UIPanel::sortingOrder_, &UIPanel::sortingOrder, &UIPanel::SetSortingOrder)
        .Stored("mClipOffset", &UIPanel::clipOffset_, &UIPanel::clipOffset, &UIPanel::SetClipOffset)
        .Member("drawCallClipRange", &UIPanel::drawCallClipRange)
        .Member("mRebuild", &UIPanel::mRebuild)
        .Method("RebuildAllDrawCalls", &UIPanel::RebuildAllDrawCalls)
        .Method("SetDirty", &UIPanel::SetDirty)
        .Method("Refresh", &UIPanel::Refresh);
}

// ---- Life ----

void UIPanel::OnEnable() {
    mRebuild = true;
    layer_ = GetNode().layer;
    UIRect::OnEnable();
    // No frame has the number -1, so both values are worked out again at their next use.
    matrixFrame_ = alphaFrame_ = -1;
}

void UIPanel::OnInitRect() {
    // A panel that is already listed must not be entered twice, as the update would then meet it
    // twice.
    if (std::find(s_list.begin(), s_list.end(), this) != s_list.end()) return;
    UIRect::OnInitRect();
    Transform* above = GetTransform().Parent();
    // The search starts at the parent, because from its own node the panel would find itself.
    parentPanel_ = above ? Find(*above) : nullptr;
    mRebuild = resized_ = true;
    matrixFrame_ = alphaFrame_ = -1;
    if (s_list.empty()) s_step = engine::Frame::AddStep(engine::Phase::LateUpdate, &UIPanel::UpdateAll);
    const auto isBefore = [](const UIPanel* a, const UIPanel* b) { return CompareFunc(a, b) < 0; };
    // SetDepth can leave the list unsorted when told not to sort, and upper_bound gives a useful
    // place only in a sorted one.
    if (!std::is_sorted(s_list.begin(), s_list.end(), isBefore)) SortList();
    s_list.insert(std::upper_bound(s_list.begin(), s_list.end(), this, isBefore), this);
}

void UIPanel::OnDisable() {
    ReleaseDrawCalls();
    matrixFrame_ = alphaFrame_ = -1;
    // The count matters: a panel that was never listed must not tear down what is shared just
    // because the list is empty.
    if (std::erase(s_list, this) > 0 && s_list.empty()) {
        engine::Frame::RemoveStep(s_step);
        UIDrawCall::ReleaseAllDrawCalls();
        // The pools are cleared after the draw calls have ended, since those may still hand
        // materials back.
        MergerMaterialPool::Clear();
        UIDrawCallMaterialPool::ClearAll();
    }
    UIRect::OnDisable();
}

void UIPanel::ParentHasChanged() {
    UIRect::ParentHasChanged();
    Transform* above = GetTransform().Parent();
    parentPanel_ = above ? Find(*above) : nullptr;
    resized_ = true;
}

UIPanel* UIPanel::Find(Transform& transform, bool createIfMissing, int layer) {
    // The panel may sit on the given node itself or on one above it; a new one is made only on
    // request.
    if (UIPanel* panel = transform.GetNode().GetComponentInParent<UIPanel>()) return panel;
    return createIfMissing ? UITools::CreateUI(&transform, false, layer) : nullptr;
}

// ---- Order ----

void UIPanel::SortList() {
    std::sort(s_list.begin(), s_list.end(), [](UIPanel* a, UIPanel* b) { return CompareFunc(a, b) < 0; });
}

int UIPanel::nextUnusedDepth() {
    // All are searched instead of taking the last, because the list may be out of order. Depths 0,
    // 7 and 3 give 8, and an empty list gives 0.
    auto highest =
        std::max_element(s_list.begin(), s_list.end(), [](UIPanel* a, UIPanel* b) { return a->depth_ < b->depth_; });
    return highest == s_list.end() ? 0 : (*highest)->depth_ + 1;
}

void UIPanel::SetDepth(int depth, bool sortNow) {
    if (depth == depth_) return;
    depth_ = depth;
    // Without this the list keeps its old order until something else sorts it.
    if (sortNow) SortList();
}

void UIPanel::SetSortingOrder(int order) {
    if (order == sortingOrder_) return;
    sortingOrder_ = order;
    auto place = std::find(s_list.begin(), s_list.end(), this);
    // The panel's position in the list is handed on to its draw calls. A panel not in the list
    // only remembers the order.
    if (place != s_list.end()) PlaceDrawCalls(static_cast<int>(place - s_list.begin()));
}

// ---- Alpha ----

void UIPanel::SetAlpha(float alpha) {
    // Clamped before the comparison, so setting 1.5 on a panel that is at 1 changes nothing.
    alpha = engine::Clamp01(alpha);
    if (alpha == alpha_) return;
    // True only when the alpha crosses the threshold upwards; what lies below is then invalidated
    // as well.
    bool appears = alpha_ <= kLeastAlpha && alpha > kLeastAlpha;
    // Has to be read before Invalidate, which sets alphaFrame_ to -1.
    bool isKnown = alphaFrame_ == engine::Time::FrameCount();  // in this frame, also to what lies below
    resized_ = true;
    alpha_ = alpha;
    Invalidate(appears);
    if (isKnown && !appears) Fade();
}

float UIPanel::CalculateFinalAlpha(int frame) {
    // The chain of parents is walked once per frame, and later calls get the stored product. An
    // alpha of 0.5 below a parent with a final 0.8 gives 0.4.
    if (frame != alphaFrame_) {
        alphaFrame_ = frame;
        UIRect* above = parent();
        finalAlpha = above ? above->CalculateFinalAlpha(frame) * alpha_ : alpha_;
    }
    return finalAlpha;
}

void UIPanel::Invalidate(bool includeChildren) {
    alphaFrame_ = -1;
    UIRect::Invalidate(includeChildren);
}

void UIPanel::Fade() {
    alphaFrame_ = -1;
    UIRect::Fade();
}

void UIPanel::SetDirty() {
    // The widgets stay in their draw calls and only the geometry is marked for refilling; mRebuild
    // isn't touched.
    for (engine::Handle<UIDrawCall>& drawCall : drawCalls_)
        if (drawCall) drawCall->isDirty = true;
    Invalidate(true);
}

// ---- Widgets ----

const std::vector<UIWidget*>& UIPanel::widgets() {
    // Callers get a list without null entries and in drawing order.
    CleanList();
    return widgets_;
}

void UIPanel::CleanList() {
    // Gaps go first, because the sorting below dereferences every entry.
    if (hasGaps_) std::erase(widgets_, nullptr);
    if (needsSort_) {
        /// Asked for once each, not at each comparison.
        struct Entry {
            int depth;
            unsigned material;  ///< widgets without one come last
            int place;          ///< equal ones keep their order
            UIWidget* widget;
        };
        // Shared by all panels to save allocations, so it holds nothing of use between calls.
        static std::vector<Entry> entries;
        entries.clear();
        for (UIWidget* widget : widgets_) {
            const engine::Material* material = widget->material();
            // The id only serves to bring equal materials together within a depth, so it does no
            // harm that a negative one turns into a large number.
            entries.push_back({.depth = widget->depth(),
                               .material = material ? static_cast<unsigned>(material->GetInstanceID()) : ~0u,
                               .place = static_cast<int>(entries.size()),
                               .widget = widget});
        }
        std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
            return std::tie(a.depth, a.material, a.place) < std::tie(b.depth, b.material, b.place);
        });
        std::transform(entries.begin(), entries.end(), widgets_.begin(), [](const Entry& e) { return e.widget; });
    }
    // RemoveWidget finds a widget by its panelIndex, so the indices have to follow every move.
    if (hasGaps_ || needsSort_)
        for (std::size_t i = 0; i < widgets_.size(); ++i) widgets_[i]->panelIndex = static_cast<int>(i);
    hasGaps_ = needsSort_ = false;
}

void UIPanel::SortWidgets() {
    // Set by hand, so that the list is sorted even when no addition has asked for it.
    needsSort_ = true;
    CleanList();
}

void UIPanel::AddWidget(UIWidget& widget) {
    if (widget.isBlankWidgeNode) return;
    contentChanged_ = true;
    // A widget that belongs at the end costs no sorting: after one of depth 5, depth 7 is simply
    // appended, while depth 3 needs a sort. If the last entry is a gap there is nothing to compare
    // with, so the list is sorted to be sure.
    needsSort_ |= !widgets_.empty() && (!widgets_.back() || UIWidget::CompareByDepth(widget, *widgets_.back()) < 0);
    widget.panelIndex = static_cast<int>(widgets_.size());
    widgets_.push_back(&widget);
    if (widget.GetType().Is(engine::TypeOf<UIBlankWidget>()))
        mRebuild = true;  // it parts the draw calls
    else
        FindDrawCall(widget);
}

void UIPanel::RemoveWidget(UIWidget& widget) {
    auto index = static_cast<std::size_t>(widget.panelIndex);
    // An index may be out of date or belong to another panel, so the entry has to be this very
    // widget.
    if (widget.panelIndex < 0 || index >= widgets_.size() || widgets_[index] != &widget) return;
    // Leaves a gap instead of closing up, so that the indices of the other widgets stay valid
    // until CleanList.
    widgets_[index] = nullptr;
    widget.panelIndex = -1;
    hasGaps_ = contentChanged_ = true;
    UIDrawCall* drawCall = widget.drawCall.Get();
    if (!drawCall) return;
    // The draw call may get narrower, and another widget may fit beside it now. Not so among the rows of a list.
    constexpr std::size_t kNear = 8;
    // Looks at up to 16 entries around the gap: index 20 covers 12 to 27, index 3 covers 0 to 15.
    // The widget's own entry is already null and can't count as its twin.
    const auto near = std::span(widgets_).subspan(index - std::min(index, kNear));
    const bool hasTwin = std::ranges::any_of(near.first(std::min(near.size(), 2 * kNear)), [&](const UIWidget* other) {
        return other && other->drawCall == widget.drawCall && other->depth() == widget.depth();
    });
    // Only a widget at the first or last depth can narrow the range, and not while a twin holds
    // that depth. A twin too far away to be seen merely costs a rebuild.
    if ((widget.depth() == drawCall->depthStart || widget.depth() == drawCall->depthEnd) && !hasTwin) mRebuild = true;
    drawCall->isDirty = true;
    drawCall->ReleaseWidget(widget);
    // Cleared last, since the search for a twin compares against this handle.
    widget.drawCall = nullptr;
}

void UIPanel::RefillDrawCallOf(const UIWidget& widget) {
    // Only marks it, so several changes before the next refill are covered by one. A widget
    // without a draw call needs nothing.
    if (UIDrawCall* drawCall = widget.drawCall.Get()) drawCall->isDirty = true;
}

void UIPanel::ChangeRenderCallback(const UIWidget& widget, const RenderCallback& before) {
    UIDrawCall* drawCall = widget.drawCall.Get();
    if (!drawCall) return;
    // The test is needed because removing an empty callback would remove those of all other
    // widgets in the draw call too.
    if (before) drawCall->RemoveRenderCallback(before);
    drawCall->AddRenderCallback(widget.onRender());
}

}  // namespace ui
