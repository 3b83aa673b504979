/*
 * Keeps a panel's clip rectangle and answers what it lets show. The rectangle is a base region,
 * with centre and size, plus an offset that moves the centre; changes to either drop the cached
 * matrix and limits, for child panels too, before listeners are told. The visibility tests bring
 * world points into the panel's space through UpdateMatrix and compare them with those limits. The
 * rest treats the panel as a rectangle for anchors, and pushes content back inside it. A panel
 * without clipping falls back on the screen or its anchor camera.
 */
#include <algorithm>
#include <cmath>

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/base/UIQuestions.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"
#include "ui/widget/UIWidget.h"

/// What lies inside a panel's rectangle, and what doesn't.
namespace ui {

using engine::Matrix4x4;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

namespace {

// Differences up to 0.001 count as none, so that rounding doesn't invalidate the panels and call
// the listeners.
bool Differ(float a, float b) {
    return std::abs(a - b) > 0.001f;
}

}  // namespace

// ---- Settings ----

void UIPanel::SetClipping(ClipMode mode) {
    if (mode == clipping_) return;
    clipping_ = mode;
    InvalidateClipping();
}

int UIPanel::clipCount() const {
    int count = 0;
    for (const UIPanel* panel = this; panel; panel = panel->parentPanel()) count += panel->hasClipping();
    return count;
}

void UIPanel::SetBaseClipRegion(Vector4 region) {
    if (!Differ(region.x, clipRange_.x) && !Differ(region.y, clipRange_.y) && !Differ(region.z, clipRange_.z) &&
        !Differ(region.w, clipRange_.w))
        return;
    clipRange_ = region;
    InvalidateClipping();
    // The scroll is brought up to date before the listeners run.
    if (PanelScroll* scroll = PanelScroll::Find(*this)) scroll->UpdatePosition();
    if (onClipMove) onClipMove(this);
}

void UIPanel::SetClipOffset(Vector2 offset) {
    if (!Differ(offset.x, clipOffset_.x) && !Differ(offset.y, clipOffset_.y)) return;
    clipOffset_ = offset;
    InvalidateClipping();
    if (onClipMove) onClipMove(this);
}

void UIPanel::SetClipSoftness(Vector2 softness) {
    clipSoftness_ = softness;
}

void UIPanel::SetClipTexture(engine::Texture* texture) {
    clipTexture_ = texture;
}

// No frame has the number -1, so the next UpdateMatrix computes anew even within the same frame.
// Panels below follow by recursion through their parent handles.
void UIPanel::InvalidateClipping() {
    matrixFrame_ = -1;
    resized_ = true;
    for (UIPanel* panel : s_list)
        if (panel->parentPanel_.Get() == this) panel->InvalidateClipping();
}

Vector2 UIPanel::GetViewSize() const {
    return clipping_ != ClipMode::eNone ? Vector2{clipRange_.z, clipRange_.w} : UITools::GetScreenSize();
}

Vector4 UIPanel::finalClipRegion() const {
    Vector2 size = GetViewSize();
    if (clipping_ == ClipMode::eNone) return {0, 0, size.x, size.y};
    return {clipRange_.x + clipOffset_.x, clipRange_.y + clipOffset_.y, size.x, size.y};
}

// ---- What shows ----

void UIPanel::UpdateMatrix() {
    int frame = engine::Time::FrameCount();
    // Many widgets ask in one frame, so the work is done once, unless the transform has moved
    // since.
    if (matrixFrame_ == frame && !GetTransform().HasChanged()) return;
    matrixFrame_ = frame;
    worldToLocal_ = GetTransform().WorldToLocalMatrix();
    // Base centre x 10, offset 5 and width 200 give limits from -85 to 115. They are in the
    // panel's own space, hence the matrix for each tested point.
    Vector2 center{clipRange_.x + clipOffset_.x, clipRange_.y + clipOffset_.y}, half = GetViewSize() * 0.5f;
    min_ = center - half;
    max_ = center + half;
}

const Matrix4x4& UIPanel::worldToLocal() {
    UpdateMatrix();
    return worldToLocal_;
}

bool UIPanel::IsVisible(const FourPoints& worldPoints) {
    UpdateMatrix();
    Vector3 first = worldToLocal_.MultiplyPoint3x4(worldPoints[0]);
    // The box starts at the first corner, as one started at the origin would always contain it.
    // For a turned widget it is larger than the shape, so a near miss can count as visible, but
    // nothing that shows is dropped. Touching an edge counts as inside.
    engine::Bounds box{first, {}};
    for (Vector3 point : worldPoints) box.Encapsulate(worldToLocal_.MultiplyPoint3x4(point));
    Vector3 min = box.Min(), max = box.Max();
    return max.x >= min_.x && max.y >= min_.y && min.x <= max_.x && min.y <= max_.y;
}

bool UIPanel::IsVisibleWorldPos(Vector3 worldPoint) {
    // Tests this panel alone; the clipping of panels above it isn't asked.
    if (alpha_ < kLeastAlpha) return false;
    if (!hasClipping()) return true;
    UpdateMatrix();
    Vector3 point = worldToLocal_.MultiplyPoint3x4(worldPoint);
    return point.x >= min_.x && point.y >= min_.y && point.x <= max_.x && point.y <= max_.y;
}

bool UIPanel::IsWidgetVisible(const UIWidget& widget) {
    std::optional<FourPoints> corners;
    for (UIPanel* panel = this; panel; panel = panel->parentPanel()) {
        // A widget that hides off screen is tested against panels without clipping too, where the
        // limits come from the screen's size.
        if (!panel->hasClipping() && !widget.hideIfOffScreen) continue;
        // The corners are the same for each panel on the way up, so they are fetched once, and not
        // at all when no panel needs them.
        if (!corners) corners = widget.GetWorldCorners();
        if (!panel->IsVisible(*corners)) return false;
    }
    return true;
}

bool UIPanel::LeavesSomethingOf(const UIWidget& widget) {
    // Spares the walk when neither the widget nor a panel could hide it.
    return !(widget.hideIfOffScreen || hasCumulativeClipping()) || IsWidgetVisible(widget);
}

// Walks up until it meets the panel that draws the widget. It gives up at the first other panel
// with no clipping from itself or above, as beyond it nothing more can clip.
bool UIPanel::Affects(const UIWidget* widget) const {
    const PanelBase* drawnBy = widget ? widget->panel.Get() : nullptr;
    if (!drawnBy) return false;
    for (const UIPanel* panel = this; panel; panel = panel->parentPanel()) {
        if (panel == drawnBy) return true;
        if (!panel->hasCumulativeClipping()) return false;
    }
    return false;
}

// ---- As a rectangle ----

namespace {

FourPoints Moved(FourPoints points, const Matrix4x4& matrix) {
    for (Vector3& point : points) point = matrix.MultiplyPoint3x4(point);
    return points;
}

FourPoints CornersOf(Vector4 region) {
    float x = region.x - region.z / 2, y = region.y - region.w / 2;
    // A region of 100 by 50 around 0 gives (-50, -25), (-50, 25), (50, 25) and (50, -25). GetSides
    // relies on neighbours following each other in this order.
    return {{{x, y, 0}, {x, y + region.w, 0}, {x + region.z, y + region.w, 0}, {x + region.z, y, 0}}};
}

}  // namespace

bool UIPanel::usedForUI() const {
    const engine::Camera* camera = anchorCamera();
    return camera && camera->orthographic;
}

FourPoints UIPanel::GetLocalCorners() const {
    if (clipping_ != ClipMode::eNone) return CornersOf(finalClipRegion());
    // This and GetWorldCorners call each other, but under opposite clip modes, so neither comes
    // back to itself. A change to one condition needs the same change in the other.
    return Moved(GetWorldCorners(), GetTransform().WorldToLocalMatrix());
}

FourPoints UIPanel::GetWorldCorners() const {
    if (clipping_ != ClipMode::eNone) return Moved(GetLocalCorners(), GetTransform().LocalToWorldMatrix());
    if (const engine::Camera* camera = anchorCamera()) return UITools::GetWorldCorners(*camera, GetCameraRayDistance());
    FourPoints corners = CornersOf(finalClipRegion());
    if (anchorOffset)
        for (Vector3& corner : corners) corner += GetTransform().Position();
    return corners;
}

FourPoints UIPanel::GetSides(Transform* relativeTo) const {
    const engine::Camera* camera = anchorCamera();
    FourPoints sides;
    if (clipping_ != ClipMode::eNone) {
        FourPoints corners = GetWorldCorners();
        // Each side is the middle between two neighbouring corners, in the order left, top, right,
        // bottom; the remainder joins the last corner to the first.
        for (std::size_t i = 0; i < 4; ++i) sides[i] = (corners[i] + corners[(i + 1) % 4]) * 0.5f;
    } else if (camera && anchorOffset) {
        sides = UITools::GetSides(*camera, GetCameraRayDistance());
        for (Vector3& side : sides) side += GetTransform().Position();
    } else {
        return UIRect::GetSides(relativeTo);
    }
    return relativeTo ? Moved(sides, relativeTo->WorldToLocalMatrix()) : sides;
}

void UIPanel::ApplyAnchors() {
    // Without clipping there is no region for the anchors to set.
    if (clipping_ == ClipMode::eNone) return;
    Vector3 place = GetTransform().LocalPosition();
    Vector4 region = finalClipRegion();
    // Edges are counted in the parent's space, the region in the panel's own. With the panel at
    // 100, base centre 0 and offset 20, x is 120; edges at 20 and 220 have their middle at 120,
    // and taking off 100 and 20 gives base 0 again. The offset, where scrolling is kept, is left
    // alone.
    float x = place.x + region.x, y = place.y + region.y;
    Edges edges = FindEdges({x - region.z / 2, y - region.w / 2, x + region.z / 2, y + region.w / 2});
    SetBaseClipRegion({(edges.left + edges.right) / 2 - place.x - clipOffset_.x,
                       (edges.bottom + edges.top) / 2 - place.y - clipOffset_.y,
                       std::max({edges.right - edges.left, 2.0f, clipSoftness_.x}),
                       std::max({edges.top - edges.bottom, 2.0f, clipSoftness_.y})});
}

void UIPanel::SetRect(float x, float y, float width, float height) {
    // Clearing the lowest bit makes an odd 101 into 100, so that half the size stays whole; 2 is
    // the least. The anchors below still get the size as it was asked for.
    auto even = [](float size) { return static_cast<float>(std::max(UIMath::FloorHalf(size) & ~1, 2)); };
    Vector3 place = GetTransform().LocalPosition();
    SetBaseClipRegion(
        {x + width / 2 - place.x - clipOffset_.x, y + height / 2 - place.y - clipOffset_.y, even(width), even(height)});
    AnchorTo(x, y, width, height);
}

// ---- Keeping content inside ----

Vector3 UIPanel::CalculateConstrainOffset(Vector2 min, Vector2 max) const {
    // Bounds with both corners at the origin stand for no content, which needs no push.
    if (min.SqrMagnitude() <= 0.00001f && max.SqrMagnitude() <= 0.00001f) return {};
    Vector4 region = finalClipRegion();
    Vector2 center{region.x, region.y}, half{region.z / 2, region.w / 2};
    // The soft border is taken off on both sides: width 200 with softness 10 leaves 180 for the
    // content.
    if (softBorderPadding && clipping_ == ClipMode::eSoftClip) half -= clipSoftness_;
    Vector2 offset = UIMath::ComputeConstrainOffset(min, max, center - half, center + half);
    return {offset.x, offset.y, 0};
}

bool UIPanel::ConstrainTargetToBounds(Transform& target, bool immediate) {
    engine::Bounds bounds = UIMath::CalculateRelativeWidgetBounds(&GetTransform(), &target);
    return ConstrainTargetToBounds(target, bounds, immediate);
}

bool UIPanel::ConstrainTargetToBounds(Transform& target, engine::Bounds& bounds, bool immediate) {
    float scale = 1;
    if (clipping_ == ClipMode::eNone)
        if (const UIRoot* top = root()) scale = top->pixelSizeAdjustment();
    // An unclipped region is in screen pixels, the bounds in the root's units. With an adjustment
    // of 2, an edge at 300 is compared as 150, and a push of -20 comes back as -40.
    Vector3 min = bounds.Min() * (1 / scale), max = bounds.Max() * (1 / scale);
    Vector3 offset = CalculateConstrainOffset({min.x, min.y}, {max.x, max.y}) * scale;
    // Written as a negation so that an offset that isn't a number also ends here, and doesn't
    // reach the transform.
    if (!(offset.SqrMagnitude() > 0)) return false;
    NodeSprings& springs = core::Ask<NodeSprings>();
    // The spring moves the target over time, so the caller's bounds stay as they are; only the
    // immediate way below shifts them along.
    if (!immediate) {
        springs.Begin(target.GetNode(), target.LocalPosition() + offset, 13);
        return true;
    }
    target.SetLocalPosition(target.LocalPosition() + offset);
    bounds.center += offset;
    // A spring from an earlier call would otherwise go on pulling the target towards its old goal.
    springs.Stop(target.GetNode());
    return true;
}

}  // namespace ui
