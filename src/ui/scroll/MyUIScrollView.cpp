/*
 * Adds to the scroll view a choice of how content is measured, a glide to the content pivot, and a
 * check for more rows when a drag ends. Bounds are computed on demand and cached, and the panel
 * ratio builds on them. For sections, the stored grid's items are measured against the clip offset
 * before the stored callback runs.
 */
#include "ui/scroll/MyUIScrollView.h"

#include <cmath>

#include "core/math/MathEx.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "ui/layout/UIGrid.h"
#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/ItemBoundsUtil.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using core::MathEx::LerpClamped;
using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(MyUIScrollView, UIScrollView, "UIExtend.List.MyUIScrollView") {
    type.Stored("CalcCellSize", &MyUIScrollView::CalcCellSize)
        .Stored("springBack", &MyUIScrollView::springBack)
        .Stored("PixelFix", &MyUIScrollView::PixelFix);
}

engine::Bounds MyUIScrollView::bounds() {
    // Tests the flag and sets it in one step; the bounds are measured again only after something
    // clears areBoundsKnown_.
    if (std::exchange(areBoundsKnown_, true)) return bounds_;
    const engine::Transform* own = &GetTransform();
    bounds_ = PixelFix ? UIMath::CalculateRelativeWidgetBounds(own, own, false, false)
                       : ItemBoundsUtil::CalculateRelativeItemBounds(own, own, false);
    return bounds_;
}

void MyUIScrollView::UpdateOneScrollbar(UIProgressBar& bar, const Extent& extent, bool isInverted) {
    if (extent.content <= extent.view) return SetBarSize(bar, 1);
    // Content of 1000 with 200 before the view and 300 after it gives 0.2 and 0.3, and so a bar
    // size of 0.5.
    const float before = engine::Clamp01(extent.before / extent.content);
    const float after = engine::Clamp01(extent.after / extent.content);
    bar.SetValue(BarValue(before, after, isInverted));
    SetBarSize(bar, 1 - (before + after));
}

float MyUIScrollView::GetVerticalBoundPanelRatio() {
    const float height = panel() ? panel()->height() : 0;
    return height == 0 ? 0 : (bounds().Size().y + 2 * SoftEdges().y) / height;
}

void MyUIScrollView::ScrollIgnoringActive(float delta) {
    if (IsEnabled()) AddScroll(delta);
}

void MyUIScrollView::SpringToPivot() {
    if (!panel() || panel()->clipping() != ClipMode::eSoftClip || !springBack) return;
    DisableSpring();
    const engine::Bounds content = UIMath::CalculateRelativeWidgetBoundsSelf(&GetTransform(), false);
    const engine::Vector4 clip = panel()->finalClipRegion();
    const Vector3 min = content.Min(), max = content.Max(), size = content.Size();
    if (size.x == 0 || size.y == 0 || clip.w < size.y) return;
    const Vector2 half{clip.z / 2, clip.w / 2}, soft = SoftEdges(), part = UIMath::GetPivotOffset(contentPivot);
    // x and y are the clip centre that puts the content at its pivot. Content from 0 to 200 in a
    // view 300 wide with softness 10 gives 140 for a left pivot and 60 for a right one; the panel
    // then moves by the current centre minus this one.
    const float x = LerpClamped(min.x + half.x - soft.x, max.x - half.x + soft.x, part.x);
    const float y = LerpClamped(max.y - half.y + soft.y, min.y + half.y - soft.y, 1 - part.y);
    Vector3 target = GetTransform().LocalPosition();
    if (canMoveHorizontally()) target.x += clip.x - x;
    if (canMoveVertically()) target.y += clip.y - y;
    SpringPanel::Begin(GetNode(), target, SpringPanel::kToPivot);
}

void MyUIScrollView::StartSpringPanel(float x, float y) {
    if (!panel()) throw engine::NullReferenceError("UIPanel");
    const bool isFree = canMoveHorizontally() && canMoveVertically();
    // Along a single axis the values are added to the current place, so a y of 50 at 120 leads to
    // 170; with both axes free they are the place itself.
    const Vector3 place = isFree ? Vector3() : GetTransform().LocalPosition();
    GlideTo({place.x + x, place.y + y, 0}, panel()->clipSoftness());
}

void MyUIScrollView::RemoveSpringPanel() {
    engine::Destroy(GetNode().GetComponent<SpringPanel>());
}

// ---- Sections ----

void MyUIScrollView::RegiestGetSection(UIGrid* grid, SectionCallback callback, int id) {
    grid_ = grid;
    getSection_ = std::move(callback);
    callbackId_ = id;
    RegistonDragFinished({this, &MyUIScrollView::OnDragFinishedCheckSection});
}

void MyUIScrollView::RemoveGetSection() {
    RemoveonDragFinished({this, &MyUIScrollView::OnDragFinishedCheckSection});
    grid_ = nullptr;
    getSection_ = nullptr;
}

void MyUIScrollView::OnDragFinishedCheckSection(int /*id*/) {
    if (!grid_ || !panel()) return;
    const UIGrid::Children items = grid_->CollectChildren();
    if (items.empty()) return;
    const std::optional<float> height = MeasureSection(items);
    // The clip offset falls as the view moves down. With a view of 400 and a section of 1000 the
    // bound is -600: an offset of -650 calls back, -500 doesn't.
    if (height && panel()->clipOffset().y < panel()->height() - *height) getSection_(callbackId_);
}

// Needs a grid and at least one item, which the caller has checked.
std::optional<float> MyUIScrollView::MeasureSection(const std::vector<engine::Transform*>& items) const {
    if (!CalcCellSize) return grid_->cellHeight * static_cast<float>(items.size());
    const auto* first = items.front()->GetNode().GetComponent<UIWidget>();
    const auto* last = items.back()->GetNode().GetComponent<UIWidget>();
    if (!first || !last) {
        engine::Log::Error("Grid下Item没有挂UIWidget组件！");
        return {};
    }
    // Distance between the items' middles plus half of each: items at 0 and -400 with heights 100
    // and 60 give 400 + 50 + 30 = 480.
    return std::abs(items.back()->LocalPosition().y - items.front()->LocalPosition().y) +
           static_cast<float>(first->height() / 2 + last->height() / 2);
}

}  // namespace ui
