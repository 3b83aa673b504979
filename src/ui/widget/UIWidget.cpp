/*
 * Keeps a widget's size, colour, place and order, and turns each change into work for the panel
 * that draws it. Setters raise flags: `mChanged` asks for new geometry, `moved_` for a new place
 * in the panel, `recolored_` for new colours. The frame step reads them: UpdateTransform finds the
 * place, UpdateColors tries to get by with colours alone, and UpdateGeometry does the rest and
 * clears the flags, so it has to come last. A widget takes part once it has started, is active and
 * has joined a panel. At the end stand size states for widgets over the world, and a widget that
 * draws nothing.
 */
#include "ui/widget/UIWidget.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/config/ScreenConfig.h"
#include "engine/graphics/Material.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"
#include "ui/base/UIQuestions.h"
#include "ui/draw/UIBufferCache.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIView.h"

namespace ui {

using engine::Matrix4x4;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

namespace {

// Held against SqrMagnitude, so the limit is a distance of 0.001 units.
constexpr float kSmallestMove = 0.000001f;  ///< in units of the panel, squared

}  // namespace

/// What widgets over the world keep about their size.
struct UIWidget::SizeStates {
    WidgetStateSet states;
    float waiting = 0;  ///< a size that came before the start
    // A `uiCameraSize` of 0 stands for a context that hasn't been given yet; GetStateScaleFactor
    // then answers 0 instead of dividing by it.
    float rootScale = 0, uiCameraSize = 0, trueCameraSize = 0, radius = 2;
    bool hasStarted = false;
};

ENGINE_DEFINE(UIWidget, UIRect, "Tessark.CommonSystem.UICommon.Internal.UIWidget") {
    // Pivot, width and height are tied to the raw setters: these leave the node in place and the
    // anchors alone, where SetPivot would shift the node and SetWidth might move anchored edges.
    type.Stored("mColor", &UIWidget::color_, &UIWidget::color, &UIWidget::SetColor)
        .Stored("mGrayState", &UIWidget::isGray_, &UIWidget::grayState, &UIWidget::SetGrayState)
        .Stored("mPivot", &UIWidget::pivot_, &UIWidget::pivot, &UIWidget::SetRawPivot)
        .Stored("mWidth", &UIWidget::width_, &UIWidget::width, &UIWidget::SetRawWidth)
        .Stored("mHeight", &UIWidget::height_, &UIWidget::height, &UIWidget::SetRawHeight)
        .Stored("mDepth", &UIWidget::depth_, &UIWidget::depth, &UIWidget::SetDepth)
        .Stored("mMat", &UIWidget::material_)
        .Stored("nMatId", &UIWidget::nMatId)
        .Stored("mDrawRegion", &UIWidget::drawRegion_, &UIWidget::drawRegion, &UIWidget::SetDrawRegion)
        .Stored("needCalculateBound", &UIWidget::needCalculateBound)
        .Stored("isBlankWidgeNode", &UIWidget::isBlankWidgeNode)
        .Stored("autoResizeBoxCollider", &UIWidget::autoResizeBoxCollider)
        .Stored("hideIfOffScreen", &UIWidget::hideIfOffScreen)
        .Stored("keepAspectRatio", &UIWidget::keepAspectRatio)
        .Stored("aspectRatio", &UIWidget::aspectRatio)
        .Stored("fillGeometry", &UIWidget::fillGeometry)
        .Stored("isForceRayHit", &UIWidget::isForceRayHit)
        .Member("isUVScrollWidget", &UIWidget::isUVScrollWidget)
        .Member("isRectRender", &UIWidget::isRectRender)
        .Member("panelIndex", &UIWidget::panelIndex)
        .Method("MarkAsChanged", &UIWidget::MarkAsChanged)
        .Method("MakePixelPerfect", &UIWidget::MakePixelPerfect);
}

// ---- Life ----

UIWidget::UIWidget() = default;
// Defined here because `sizes_` can be destroyed only where SizeStates is a complete type, which
// the header doesn't offer.
UIWidget::~UIWidget() = default;

// AwakeColor takes a null `transform_` to mean that this hasn't run yet, and answers with the
// current colour until then.
void UIWidget::Awake() {
    UIRect::Awake();
    transform_ = &GetTransform();
    awakeColor_ = color_;
}

// Starts without a panel and with `moved_` set, so that the first step in a panel works out the
// place even if the transform reports no change.
void UIWidget::OnInitRect() {
    UIRect::OnInitRect();
    RemoveFromPanel();
    moved_ = true;
    Update();
}

void UIWidget::OnStartRect() {
    FindAndJoinPanel();
    if (!sizes_) return;
    sizes_->hasStarted = true;
    // `hasStarted` has to be set by now, or ApplySizeState would only store the size again.
    // Emptying `waiting` as it is read makes sure the size is applied once; 0 means that none
    // came.
    if (float waiting = std::exchange(sizes_->waiting, 0.0f); waiting > 0) ApplySizeState(waiting);
}

// Tries again each frame while there is no panel. This is also how a widget comes back after
// SetMaterial has taken it out.
void UIWidget::OnFrameUpdate() {
    if (!panel) FindAndJoinPanel();
}

void UIWidget::OnDisable() {
    RemoveFromPanel();
    UIRect::OnDisable();
}

// The three arrays go back to the cache. RemoveFromPanel may run a second time here, after
// OnDisable; with `panel` null it just clears the handles again.
void UIWidget::OnDestroy() {
    UIBufferCache::Return(geometry.verts);
    UIBufferCache::Return(geometry.uvs);
    UIBufferCache::Return(geometry.colors);
    RemoveFromPanel();
    UIRect::OnDestroy();
}

void UIWidget::OnApplicationPause(bool paused) {
    if (!paused) MarkAsChanged();
}

// ---- Size ----

void UIWidget::SetWidth(int width) {
    // Raised to the minimum before the comparison, so that asking for 0 on a widget already at its
    // minimum ends on the next line. Where the height decides the width, a width set by hand is
    // ignored.
    width = std::max(width, GetMinWidth());
    if (width == width_ || keepAspectRatio == AspectRatioSource::eBasedOnHeight) return;
    // Only targets count: a label that sizes itself calls itself anchored too.
    if (!UIRect::GetIsAnchoredHorizontally()) return SetDimensions(width, height_);
    bool left = leftAnchor && leftAnchor->target, right = rightAnchor && rightAnchor->target;
    float pivot = pivotOffset().x;
    int by = width - width_;
    // A side without a target is the one that moves. With targets on both sides the pivot decides:
    // 1 moves the left edge, 0 the right, anything else splits an even amount. Going from 100 to
    // 105 at 0.5 makes `by` 5, then 4, so the edges get -2 and 2. From 100 to 101 `by` becomes 0
    // and nothing happens; from 100 to 99 it becomes -2.
    if (!left || (right && pivot == 1))
        UIMath::AdjustWidgetEdges(*this, static_cast<float>(-by), 0, 0, 0);
    else if (!right || pivot == 0)
        UIMath::AdjustWidgetEdges(*this, 0, 0, static_cast<float>(by), 0);
    else if (by &= ~1)
        UIMath::AdjustWidgetEdges(*this, static_cast<float>(-by / 2), 0, static_cast<float>(by / 2), 0);
}

void UIWidget::SetHeight(int height) {
    height = std::max(height, GetMinHeight());
    if (height == height_ || keepAspectRatio == AspectRatioSource::eBasedOnWidth) return;
    if (!UIRect::GetIsAnchoredVertically()) return SetDimensions(width_, height);  // as above
    bool bottom = bottomAnchor && bottomAnchor->target, top = topAnchor && topAnchor->target;
    float pivot = pivotOffset().y;
    int by = height - height_;
    // The same choice as for the width, with the bottom in place of the left: with targets on both
    // sides, pivot 1 moves the bottom edge, 0 the top, and others split the even part.
    if (!bottom || (top && pivot == 1))
        UIMath::AdjustWidgetEdges(*this, 0, static_cast<float>(-by), 0, 0);
    else if (!top || pivot == 0)
        UIMath::AdjustWidgetEdges(*this, 0, 0, 0, static_cast<float>(by));
    else if (by &= ~1)
        UIMath::AdjustWidgetEdges(*this, 0, static_cast<float>(-by / 2), 0, static_cast<float>(by / 2));
}

void UIWidget::SetDimensions(int width, int height) {
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    auto w = static_cast<float>(width), h = static_cast<float>(height);
    // A fixed ratio overrides one of the two numbers: at 1.5 by height, asking for 80 by 100 gives
    // 150 by 100. Without a fixed ratio it is the ratio that follows, so 200 by 100 stores 2. The
    // tests for 0 keep both divisions sound.
    if (keepAspectRatio == AspectRatioSource::eBasedOnHeight)
        width_ = UIMath::RoundToEven(aspectRatio * h);
    else if (keepAspectRatio == AspectRatioSource::eBasedOnWidth && aspectRatio != 0)
        height_ = UIMath::RoundToEven(w / aspectRatio);
    else if (keepAspectRatio == AspectRatioSource::eFree && height != 0)
        aspectRatio = w / h;
    // The node stays where it is, but the corners shift around the pivot, and FindPlace compares
    // corners.
    moved_ = true;
    if (autoResizeBoxCollider) ResizeCollider();
    MarkAsChanged();
}

Vector2 UIWidget::pivotOffset() const {
    return UIMath::GetPivotOffset(pivot_);
}

// The lower left corner is read under the old pivot and again under the new one, and the node
// moves by the difference. At width 100 without scale, going from offset 0.5 to 0 takes that
// corner from -50 to 0 beside the node, so the node moves by -50 and the picture stays put.
void UIWidget::SetPivot(Pivot pivot) {
    if (pivot == pivot_) return;
    Vector3 before = GetWorldCorners()[0];
    pivot_ = pivot;
    mChanged = moved_ = true;
    Transform& transform = GetTransform();
    Vector3 way = before - GetWorldCorners()[0];
    transform.SetPosition(transform.Position() + Vector3{way.x, way.y, 0});
    Vector3 place = transform.LocalPosition();
    // Rounding to whole units may shift the picture by up to half a unit; the local depth is kept.
    transform.SetLocalPosition({std::nearbyint(place.x), std::nearbyint(place.y), place.z});
    if (autoResizeBoxCollider) ResizeCollider();
}

// Here the corners shift instead of the node: at width 100, offset 0.5 to 0 takes the left edge
// from -50 to 0.
void UIWidget::SetRawPivot(Pivot pivot) {
    if (pivot == pivot_) return;
    pivot_ = pivot;
    moved_ = true;
    if (autoResizeBoxCollider) ResizeCollider();
    MarkAsChanged();
}

// ---- Look ----

void UIWidget::SetColor(engine::Color color) {
    if (color == color_) return;
    // Compared before the old colour is overwritten. A new alpha can change whether the widget
    // shows, so it goes through Fade; other channels need new colours only.
    bool alphaChanged = color.a != color_.a;
    color_ = color;
    recolored_ = true;
    if (alphaChanged) Fade();
}

void UIWidget::SetAlpha(float alpha) {
    if (alpha == color_.a) return;
    color_.a = alpha;
    Fade();
}

void UIWidget::SetGrayState(bool gray) {
    if (gray == isGray_) return;
    isGray_ = gray;
    // Marks the whole geometry rather than the colours, so UpdateColors steps aside and
    // BuildGeometry is asked.
    mChanged = true;
}

// Own alpha times that of what is above: 0.5 under 0.8 gives 0.4. It takes no notice of the
// visibility flags, which FindVisibility depends on.
float UIWidget::CalculateCumulativeAlpha(int frame) {
    UIRect* above = parent();
    return above ? color_.a * above->CalculateFinalAlpha(frame) : color_.a;
}

// Worked out once per frame number. FindVisibility sets `alphaFrame_` to -1, so a change within
// the same frame is still seen.
float UIWidget::CalculateFinalAlpha(int frame) {
    if (alphaFrame_ != frame) {
        alphaFrame_ = frame;
        RefreshFinalAlpha(frame);
    }
    return finalAlpha;
}

void UIWidget::RefreshFinalAlpha(int frame) {
    finalAlpha = visibleByAlpha_ && inFront_ ? CalculateCumulativeAlpha(frame) : 0;
}

engine::Material* UIWidget::material() const {
    return material_.Get();
}

void UIWidget::SetMaterial(engine::Material* material) {
    if (material == material_.Get()) return;
    // CompareByDepth orders equal depths by material, so the widget leaves the panel while it
    // still has the old one. OnFrameUpdate joins it again.
    RemoveFromPanel();
    material_ = material;
    MarkAsChanged();
}

engine::Texture* UIWidget::mainTexture() const {
    const engine::Material* drawn = material();
    return drawn ? drawn->MainTexture() : nullptr;
}

engine::Shader* UIWidget::shader() const {
    const engine::Material* drawn = material();
    return drawn ? drawn->GetShader() : nullptr;
}

void UIWidget::SetOnRender(RenderCallback callback) {
    if (onRender_ == callback) return;
    // Taken before the overwrite, since the panel is handed the old callback beside a widget that
    // already holds the new one.
    const RenderCallback before = onRender_.Get();
    onRender_ = std::move(callback);
    if (panel) panel->ChangeRenderCallback(*this, before);
}

void UIWidget::SetDrawRegion(Vector4 region) {
    if (region == drawRegion_) return;
    drawRegion_ = region;
    if (autoResizeBoxCollider) ResizeCollider();
    MarkAsChanged();
}

void UIWidget::RaisePostFill(int first) {
    if (onPostFill) onPostFill(this, first, geometry.verts, geometry.uvs, geometry.colors);
}

// ---- Whether it shows ----

bool UIWidget::isVisible() const {
    // `finalAlpha` is the value of the last refresh; nothing is worked out here.
    return visibleByAlpha_ && visibleByPanel_ && inFront_ && finalAlpha > kLeastAlpha && IsActiveAndEnabled();
}

bool UIWidget::UpdateVisibility(bool visibleByAlpha, bool visibleByPanel) {
    if (visibleByAlpha == visibleByAlpha_ && visibleByPanel == visibleByPanel_) return false;
    mChanged = true;
    visibleByPanel_ = visibleByPanel;
    // What a clip is about to fade in keeps its geometry.
    visibleByAlpha_ = visibleByAlpha || GetNode().GetComponentInParent<engine::Animator>() ||
                      GetNode().GetComponentInParent<engine::Animation>();
    return true;
}

void UIWidget::FindVisibility() {
    // Dropped even where there is no panel, so that UpdateGeometry, which looks for a number below
    // 0, works the alpha out anew later.
    alphaFrame_ = -1;
    PanelBase* drawnBy = panel.Get();
    if (!drawnBy) return;
    int frame = engine::Time::FrameCount();
    // Asks for the cumulative alpha, not the final one: the final alpha is 0 while
    // `visibleByAlpha_` is false, so a hidden widget could not come back by it.
    UpdateVisibility(CalculateCumulativeAlpha(frame) > kLeastAlpha, drawnBy->LeavesSomethingOf(*this));
    // Has to follow UpdateVisibility, whose flag it reads.
    RefreshFinalAlpha(frame);
}

void UIWidget::Invalidate(bool includeChildren) {
    mChanged = true;
    FindVisibility();
    if (includeChildren) UIRect::Invalidate(true);
}

// Sets `recolored_` and not `mChanged`, which leaves UpdateColors a chance to avoid a rebuild.
// Where visibility flips, UpdateVisibility asks for the rebuild itself.
void UIWidget::Fade() {
    recolored_ = true;
    FindVisibility();
    UIRect::Fade();
}

// ---- Order and panel ----

void UIWidget::SetDepth(int depth) {
    if (depth == depth_) return;
    PanelBase* drawnBy = panel.Get();
    // Taken out under the old depth and put back under the new one, because `depth_` is what
    // CompareByDepth sorts by.
    if (drawnBy) drawnBy->RemoveWidget(*this);
    depth_ = depth;
    if (drawnBy) drawnBy->AddWidget(*this);
    OnDepthChanged();
}

int UIWidget::raycastDepth() {
    if (!panel) FindAndJoinPanel();
    // Panel depth 3 and own depth 25 give 30025. The product is formed in 64 bits, as a panel
    // depth of 300000 already exceeds an int; such a sum ends at the limit below.
    std::int64_t above = panel ? std::int64_t{panel->depth()} * 10000 : 0;
    // The largest number means a node that can't be picked.
    return std::min(engine::Saturate<int>(above + depth_), std::numeric_limits<int>::max() - 1);
}

int UIWidget::CompareByDepth(const UIWidget& a, const UIWidget& b) {
    if (a.depth_ != b.depth_) return a.depth_ < b.depth_ ? -1 : 1;
    const engine::Material *first = a.material(), *second = b.material();
    // At equal depth, widgets of one material come out equal, those with a material go before
    // those without, and the rest follow the instance IDs, which keeps the same material together.
    if (first == second) return 0;
    if (!first || !second) return first ? -1 : 1;
    return first->GetInstanceID() < second->GetInstanceID() ? -1 : 1;
}

// Own depths count only where the panels compare as equal.
int UIWidget::CompareByPanelThenDepth(const UIWidget& a, const UIWidget& b) {
    int panels = PanelBase::CompareFunc(a.panel.Get(), b.panel.Get());
    return panels ? panels : CompareByDepth(a, b);
}

void UIWidget::FindAndJoinPanel() {
    // May be called at any time: a widget that has a panel, hasn't started or isn't active is left
    // as it is.
    if (panel || !HasStarted() || !IsActiveAndEnabled()) return;
    PanelBase* found = PanelBase::FindAbove(GetTransform());
    if (!found) found = core::Ask<PanelMaker>().MakeAbove(GetTransform(), GetNode().layer);
    // Set before the steps below, since CheckLayer and FindVisibility read it.
    panel = found;
    if (!found) return;
    // The stored corners belong to the space of an earlier panel, or of none, so the place has to
    // be found again.
    moved_ = true;
    transform_->WatchMoves();
    found->AddWidget(*this);
    CheckLayer();
    Invalidate(true);
}

void UIWidget::RemoveFromPanel() {
    if (PanelBase* drawnBy = panel.Get()) drawnBy->RemoveWidget(*this);
    panel = nullptr;
    // Without a draw call SetDirty takes its first branch, which looks for a panel.
    drawCall = nullptr;
}

void UIWidget::CheckLayer() {
    if (panel && panel->GetNode().layer != GetNode().layer) GetNode().layer = panel->GetNode().layer;
}

void UIWidget::ParentHasChanged() {
    UIRect::ParentHasChanged();
    // A widget without a panel has nothing to leave; OnFrameUpdate finds it one.
    if (!panel) return;
    if (PanelBase::FindAbove(GetTransform()) == panel.Get()) return Invalidate(true);  // other alpha
    RemoveFromPanel();
    FindAndJoinPanel();
}

// An inactive widget isn't marked, and needn't be: joining a panel calls Invalidate, which sets
// `mChanged`.
void UIWidget::MarkAsChanged() {
    if (IsActiveAndEnabled()) mChanged = true;
}

bool UIWidget::SetDirty() {
    // Without a draw call, a hidden or empty widget has nothing to refresh. One that should show
    // only needs to be in a panel.
    if (!drawCall) {
        if (!isVisible() || !hasVertices()) return false;
        FindAndJoinPanel();
        return HasPanel();
    }
    if (panel) panel->RefillDrawCallOf(*this);
    return true;
}

// ---- Where it lies ----

FourPoints UIWidget::GetLocalCorners() const {
    Vector2 pivot = pivotOffset();
    auto width = static_cast<float>(width_), height = static_cast<float>(height_);
    // A size of 100 by 40 with pivot offset 0.5 starts at -50, -20. The order is lower left, upper
    // left, upper right, lower right; other methods rely on corners 0 and 2 being opposite.
    float x = -pivot.x * width, y = -pivot.y * height;
    return {{{x, y, 0}, {x, y + height, 0}, {x + width, y + height, 0}, {x + width, y, 0}}};
}

FourPoints UIWidget::GetWorldCorners() const {
    FourPoints corners = GetLocalCorners();
    const Matrix4x4& matrix = GetTransform().LocalToWorldMatrix();
    for (Vector3& corner : corners) corner = matrix.MultiplyPoint3x4(corner);
    return corners;
}

FourPoints UIWidget::GetSides(Transform* relativeTo) const {
    FourPoints corners = GetWorldCorners(), sides;
    if (relativeTo) {
        Matrix4x4 matrix = relativeTo->WorldToLocalMatrix();
        for (Vector3& corner : corners) corner = matrix.MultiplyPoint3x4(corner);
    }
    // Each side is the middle of two neighbouring corners, which gives left, top, right, bottom.
    // The remainder joins corner 3 to corner 0 for the last.
    for (std::size_t i = 0; i < 4; ++i) sides[i] = (corners[i] + corners[(i + 1) % 4]) * 0.5f;
    return sides;
}

Vector2 UIWidget::GetLocalSize() const {
    FourPoints corners = GetLocalCorners();
    return {corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

Vector3 UIWidget::localCenter() const {
    FourPoints corners = GetLocalCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

Vector3 UIWidget::worldCenter() const {
    return GetTransform().TransformPoint(localCenter());
}

Vector4 UIWidget::GetDrawingDimensions() const {
    FourPoints corners = GetLocalCorners();
    Vector3 low = corners[0], high = corners[2];
    auto part = [](float from, float to, float at) { return engine::Lerp(from, to, engine::Clamp01(at)); };
    // With x at 0.25 and a centred width of 100, the left edge is -50 + 25 = -25. The values 0 and
    // 1 take the corner itself, so a full region has no rounding error; others are clamped to that
    // range.
    return {drawRegion_.x == 0 ? low.x : part(low.x, high.x, drawRegion_.x),
            drawRegion_.y == 0 ? low.y : part(low.y, high.y, drawRegion_.y),
            drawRegion_.z == 1 ? high.x : part(low.x, high.x, drawRegion_.z),
            drawRegion_.w == 1 ? high.y : part(low.y, high.y, drawRegion_.w)};
}

engine::Bounds UIWidget::ComputeBounds(Transform* relativeTo) const {
    FourPoints corners = GetLocalCorners();
    if (relativeTo) {
        Matrix4x4 matrix = relativeTo->WorldToLocalMatrix() * GetTransform().LocalToWorldMatrix();
        for (Vector3& corner : corners) corner = matrix.MultiplyPoint3x4(corner);
    }
    // Starts as a point on the first corner; a box around the origin would take in a place where
    // the widget may not be.
    engine::Bounds bounds{corners[0], {}};
    for (Vector3 corner : corners) bounds.Encapsulate(corner);
    return bounds;
}

void UIWidget::SetRect(float x, float y, float width, float height) {
    Vector2 pivot = pivotOffset();
    int w = UIMath::FloorHalf(width), h = UIMath::FloorHalf(height);
    // With a centred pivot an even size keeps both halves whole: 101 becomes 100, with 50 to each
    // side.
    if (pivot.x == 0.5f) w &= ~1;
    if (pivot.y == 0.5f) h &= ~1;
    Transform& transform = GetTransform();
    transform.SetLocalPosition(
        {std::floor(x + width * pivot.x + 0.5f), std::floor(y + height * pivot.y + 0.5f), transform.LocalPosition().z});
    SetWidth(std::max(w, GetMinWidth()));
    SetHeight(std::max(h, GetMinHeight()));
    // The anchors get the rectangle as it was passed in, not the rounded size.
    AnchorTo(x, y, width, height);
}

void UIWidget::ApplyAnchors() {
    Transform& transform = GetTransform();
    Vector3 place = transform.LocalPosition();
    Vector2 pivot = pivotOffset();
    // Rebuilds the current edges from node, pivot and size: place 10, offset 0.5 and width 100
    // give -40 and 60. FindEdges answers with the edges that the anchors ask for.
    float left = place.x - pivot.x * static_cast<float>(width_),
          bottom = place.y - pivot.y * static_cast<float>(height_);
    Edges now{left, bottom, left + static_cast<float>(width_), bottom + static_cast<float>(height_)};
    Edges edges = FindEdges(now);
    // Out of sight when the edges lie behind and `hideIfOffScreen` is set; RefreshFinalAlpha then
    // gives 0. Going either way asks for new geometry.
    const bool wasInFront = std::exchange(inFront_, edges.z >= 0 || !hideIfOffScreen);
    mChanged |= inFront_ != wasInFront;

    // The node goes where the pivot falls between the new edges: 0 and 200 at offset 0.5 give 100.
    Vector3 to{std::nearbyint(engine::Lerp(edges.left, edges.right, pivot.x)),
               std::nearbyint(engine::Lerp(edges.bottom, edges.top, pivot.y)), place.z};
    int width = UIMath::FloorHalf(edges.right - edges.left), height = UIMath::FloorHalf(edges.top - edges.bottom);
    if (keepAspectRatio != AspectRatioSource::eFree && aspectRatio != 0) {
        if (keepAspectRatio == AspectRatioSource::eBasedOnHeight)
            width = UIMath::RoundToEven(static_cast<float>(height) * aspectRatio);
        else
            height = UIMath::RoundToEven(static_cast<float>(width) / aspectRatio);
    }
    // Comes after the ratio, so where the two disagree the minimum wins.
    width = std::max(width, GetMinWidth());
    height = std::max(height, GetMinHeight());

    // Squared, so shifts below about 0.03 units leave the node alone. A widget out of sight still
    // moves but isn't marked, as its return to sight marks it above.
    if ((to - place).SqrMagnitude() > 0.001f) {
        transform.SetLocalPosition(to);
        mChanged |= inFront_;
    }
    if (!TakeSize(width, height)) return;
    mChanged |= inFront_;
    if (autoResizeBoxCollider) ResizeCollider();
}

void UIWidget::MakePixelPerfect() {
    Transform& transform = GetTransform();
    Vector3 place = transform.LocalPosition(), scale = transform.LocalScale();
    transform.SetLocalPosition({std::nearbyint(place.x), std::nearbyint(place.y), std::nearbyint(place.z)});
    // Only the sign of the scale survives, so a mirrored widget stays mirrored: -0.8 becomes -1,
    // and 0 becomes 1.
    transform.SetLocalScale({scale.x < 0 ? -1.0f : 1.0f, scale.y < 0 ? -1.0f : 1.0f, 1});
}

void UIWidget::AdoptScaleAsSize() {
    Vector3 scale = GetTransform().LocalScale();
    // The sign is dropped: a scale of 120 by -40 gives a size of 120 by 40.
    TakeSize(std::abs(UIMath::RoundToEven(scale.x)), std::abs(UIMath::RoundToEven(scale.y)));
    UITools::UpdateWidgetCollider(GetNode(), true);
}

// One setting for all widgets decides which kind of collider counts; the other kind on the node
// isn't noticed.
bool UIWidget::hasBoxCollider() const {
    if (UIConfig::s_bUseColliderProxy) return GetNode().GetComponent<render::Collider2DQuick>();
    return GetNode().GetComponent<engine::BoxCollider>();
}

void UIWidget::ResizeCollider() {
    if (IsActiveAndEnabled()) UITools::UpdateWidgetCollider(GetNode());
}

// ---- For the panel ----

/// Worked out from the places between widget and panel only, so that it stays the same to the last bit while the panel
/// moves.
Matrix4x4 UIWidget::WidgetToPanel() const {
    Matrix4x4 toPanel;
    // A widget on the panel's own node shares its space, so nothing is multiplied.
    if (transform_ == &panel->GetTransform()) return toPanel;
    toPanel = panel->SpaceOf(transform_->Parent());
    const Vector3 place = transform_->LocalPosition(), scale = transform_->LocalScale();
    const engine::Quaternion turn = transform_->LocalRotation();
    if (turn.x != 0 || turn.y != 0 || turn.z != 0) {
        toPanel = toPanel * Matrix4x4::TRS(place, turn, scale);
        return toPanel;
    }
    // Most widgets only move: that is less work, with the same result.
    float* m = toPanel.m;
    // The matrix is stored by columns, with the shift in 12 to 15. A parent shifted by 10 without
    // turn or scale and a place of 5 give 1 * 5 + 10 = 15.
    for (int i = 0; i < 4; ++i) m[12 + i] = m[i] * place.x + m[4 + i] * place.y + m[8 + i] * place.z + m[12 + i];
    // Scales the three axis columns after the shift is done; the other way round, the place would
    // be scaled too.
    for (int i = 0; i < 4 && scale != engine::kOne; ++i) {
        m[i] *= scale.x;
        m[4 + i] *= scale.y;
        m[8 + i] *= scale.z;
    }
    return toPanel;
}

bool UIWidget::FindPlace() {
    const Matrix4x4 toPanel = WidgetToPanel();
    // Done before the comparison, so the geometry has the new matrix even when the move is too
    // small to report.
    geometry.TransformToPanel(toPanel);
    // These entries mix x and y; with both at 0 the sides stay parallel to those of the panel.
    turned_ = toPanel.m[1] != 0 || toPanel.m[4] != 0;
    const Vector2 pivot = pivotOffset();
    const auto width = static_cast<float>(width_), height = static_cast<float>(height_);
    const float x = -pivot.x * width, y = -pivot.y * height;
    const Vector3 low = toPanel.MultiplyPoint3x4({x, y, 0}),
                  high = toPanel.MultiplyPoint3x4({x + width, y + height, 0});
    // Below the limit the stored corners stay as they were, so a slow drift adds up until it is
    // reported.
    if ((low - lowerLeft_).SqrMagnitude() <= kSmallestMove && (high - upperRight_).SqrMagnitude() <= kSmallestMove)
        return false;
    lowerLeft_ = low;
    upperRight_ = high;
    return true;
}

bool UIWidget::UpdateTransform(int /*frame*/) {
    if (!panel) return mChanged;
    if (moved_ || transform_->HasChanged()) {
        // Cleared before the callback runs, so that a change made in there can be told apart
        // below.
        transform_->ClearChanged();
        // In a panel with static widgets, a moved transform is ignored once there is geometry,
        // unless `moved_` was set explicitly. FindPlace can raise `moved_` but not take it back.
        if (moved_ || !panel->widgetsAreStatic || !geometry.hasVertices()) moved_ |= FindPlace();
    }
    if (moved_ && onChange) {
        onChange();
        // The callback may have moved the widget or taken it out of its panel, and FindPlace needs
        // the panel.
        if (panel && transform_->HasChanged()) FindPlace();  // it went elsewhere
    }
    return moved_ || mChanged;
}

bool UIWidget::UpdateColors(int frame) {
    // Anything beyond colour needs UpdateGeometry. So does a listener on `onPostFill`, whose own
    // changes to the colours would otherwise be overwritten.
    if (mChanged || moved_ || !fillGeometry || onPostFill || !geometry.hasVertices()) return false;
    float alpha = CalculateFinalAlpha(frame);
    if (!visibleByAlpha_ || alpha <= kLeastAlpha || (!recolored_ && alpha == lastAlpha_)) return false;
    // Where a class can't recolour, `recolored_` stays set and UpdateGeometry turns it into a
    // rebuild.
    if (!Recolor(geometry.colors)) return false;
    lastAlpha_ = alpha;
    recolored_ = false;
    return true;
}

bool UIWidget::UpdateGeometry(int frame) {
    // One that only moved has the alpha that it had.
    const bool mayFade = mChanged || recolored_ || alphaFrame_ < 0;
    const float alpha = mayFade ? CalculateFinalAlpha(frame) : finalAlpha;
    // New colours or an alpha other than the one last recorded now mean a full rebuild. The
    // exchange stands first so that the flag is cleared in any case.
    mChanged |= std::exchange(recolored_, false) || (visibleByAlpha_ && alpha != lastAlpha_);
    lastAlpha_ = alpha;
    // Leaves `mChanged` and `moved_` set, so that the work is done once there is a panel.
    if (!panel) return false;
    const bool changed = std::exchange(mChanged, false), moved = std::exchange(moved_, false);
    onlyMoved_ = !changed;
    // Read before Clear, because the result depends on what was there.
    const bool had = geometry.hasVertices();
    if (!changed) return moved && had;
    // Without a shader nothing can be drawn, so the geometry is emptied like that of a hidden
    // widget.
    const bool isDrawn = visibleByAlpha_ && alpha > kLeastAlpha && shader();
    if (fillGeometry) {
        geometry.Clear();
        if (isDrawn) BuildGeometry(geometry);
    }
    // True also when the geometry has just become empty: the quads that were drawn before have to
    // go.
    return had || (isDrawn && geometry.hasVertices());
}

// ---- Widgets over the world ----

void UIWidget::UseWidgetStates() {
    if (!sizes_) sizes_ = std::make_unique<SizeStates>();
}

void UIWidget::SetScaleContext(float rootScale, float uiCameraSize, float trueCameraSize, float radius) {
    UseWidgetStates();
    sizes_->rootScale = rootScale;
    sizes_->uiCameraSize = uiCameraSize;
    sizes_->trueCameraSize = trueCameraSize;
    sizes_->radius = radius;
}

void UIWidget::ApplySizeState(float absoluteSize) {
    if (!sizes_) return;
    if (!sizes_->hasStarted) {
        // A later size replaces one that is still waiting; OnStartRect applies the last.
        sizes_->waiting = absoluteSize;
        return;
    }
    // Hands on a copy, which stays valid even if an override adds or removes states while it runs.
    if (const WidgetState* state = sizes_->states.FindState(absoluteSize)) ApplyWidgetState(WidgetState(*state));
}

void UIWidget::AddWidgetState(const WidgetState& state) {
    UseWidgetStates();
    sizes_->states.Add(state);
}

void UIWidget::RemoveWidgetState(const WidgetState& state) {
    if (sizes_) sizes_->states.Remove(state);
}

void UIWidget::ClearWidgetStates() {
    if (sizes_) sizes_->states.Clear();
}

namespace {

// Measured along x only. Answers 1 where there is no parent or its scale is 0, so that callers can
// divide by it.
float ScaleAbove(const UIWidget& widget) {
    const Transform* above = widget.GetTransform().Parent();
    float scale = above ? above->LossyScale().x : 1;
    return scale != 0 ? scale : 1;
}

}  // namespace

float UIWidget::GetStateScaleFactor() const {
    if (!sizes_ || sizes_->uiCameraSize == 0) return 0;
    // With a root scale of 2, a camera size of 4 and 0.5 above, the first part is 2 / 4 / 0.5 = 1,
    // which leaves CameraSize2D itself.
    return sizes_->rootScale / sizes_->uiCameraSize / ScaleAbove(*this) * core::ScreenConfig::CameraSize2D;
}

float UIWidget::GetWorldPixelScale() const {
    // Here the camera size multiplies: 2 * 3 / 0.5 gives 12. Without states the answer is 0.
    return sizes_ ? sizes_->rootScale * sizes_->trueCameraSize / ScaleAbove(*this) : 0;
}

float UIWidget::StateRadius() const {
    return sizes_ ? sizes_->radius : 0;
}

// ---- Blank widgets ----

ENGINE_DEFINE(UIBlankWidget, UIWidget, "Tessark.CommonSystem.UICommon.Internal.UIBlankWidget") {}

// Alpha and the panel's clipping don't count here; together with hasVertices this keeps its place
// although its geometry is empty.
bool UIBlankWidget::isVisible() const {
    return IsActiveAndEnabled();
}

void UIBlankWidget::OnInitRect() {
    UIWidget::OnInitRect();
    // Set after the base class at each initialisation, so a stored value of true doesn't last.
    needCalculateBound = false;
}

void UIBlankWidget::SetSortingOrder(int order, int renderQueue) {
    auto* group = GetNode().GetComponent<engine::SortingGroup>();
    if (!group) return;
    group->sortingOrder = order;
    group->renderQueue = renderQueue;
}

}  // namespace ui
