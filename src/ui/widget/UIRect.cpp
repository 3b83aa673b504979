/*
 * Keeps the tree of interface rectangles and brings each one to where its anchors ask. OnInitRect
 * enters a rectangle in its parent's list, along which Invalidate and Fade travel down; OnDestroy
 * takes it out, as does OnDisable once the node is inactive. ResetAnchors looks up what the
 * targets carry, UpdateAnchorsNow first settles what the rectangle depends on, and ApplyAnchors is
 * then left to derived classes. Three fields steer this: anchorsKnown_ for the lookup,
 * anchorsDirty_ for work that is due, anchorFrame_ for the frame last settled. A change of target
 * needs ResetAnchors before the next settling.
 */
#include "ui/widget/UIRect.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"

namespace ui {

using engine::Transform;
using engine::Vector3;

ENGINE_DEFINE(UIRect, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.UIRect") {
    type.Stored("mAnchorType", &UIRect::mAnchorType)
        .Stored("leftAnchor", &UIRect::leftAnchor)
        .Stored("rightAnchor", &UIRect::rightAnchor)
        .Stored("bottomAnchor", &UIRect::bottomAnchor)
        .Stored("topAnchor", &UIRect::topAnchor)
        .Stored("updateAnchors", &UIRect::updateAnchors)
        .Member("finalAlpha", &UIRect::finalAlpha)
        .Member("mChanged", &UIRect::mChanged)
        .Method("GetAlpha", &UIRect::GetAlpha)
        .Method("SetAlpha", &UIRect::SetAlpha)
        .Method("ParentHasChanged", &UIRect::ParentHasChanged)
        .Method("ResetAnchors", &UIRect::ResetAnchors)
        .Method("UpdateAnchors", &UIRect::UpdateAnchors)
        .Method("ResetAndUpdateAnchors", &UIRect::ResetAndUpdateAnchors)
        .Method("UpdateWindowsAnchors", &UIRect::UpdateWindowsAnchors);
}

// ---- Life ----

void UIRect::Awake() {
    started_ = false;
}

void UIRect::OnEnable() {
    if (updateAnchors == AnchorUpdate::eOnEnable) {
        anchorsDirty_ = true;
        anchorsKnown_ = false;
    }
    // Before Start has run, joining the parent is left to Start, so that OnInitRect comes before
    // OnStartRect and runs once for both.
    if (started_) OnInitRect();
    anchorFrame_ = -1;
}

void UIRect::Start() {
    started_ = true;
    OnInitRect();
    OnStartRect();
    // Once more with this frame's update: others start after this one, and the screen may have changed its size.
    anchorsDirty_ = true;
    anchorFrame_ = -1;
}

// Settle may have called this earlier in the same frame for a rectangle that depends on this one.
// The frame check then ends the second call, so that neither the anchors nor OnFrameUpdate run
// twice.
void UIRect::Update() {
    if (!anchorsKnown_) ResetAnchors();
    int frame = engine::Time::FrameCount();
    if (anchorFrame_ == frame) return;
    if (anchorsDirty_ || updateAnchors == AnchorUpdate::eOnUpdate) UpdateAnchorsNow(frame);
    OnFrameUpdate();
}

void UIRect::OnDisable() {
    // Where the rectangle alone is switched off, those below stay, and what is above still has to reach them.
    if (GetNode().ActiveInHierarchy()) return;
    LeaveParent();
    // Enabled children join again through their own OnInitRect. One that is switched off gets no
    // such call, so its entry has to stay.
    std::erase_if(children_, [](const engine::Handle<UIRect>& child) { return !child || child->IsEnabled(); });
}

void UIRect::OnDestroy() {
    LeaveParent();
    // With both flags cleared, a child searches anew at its next parent() or JoinParent and no
    // longer relies on the handle to this one.
    for (const engine::Handle<UIRect>& child : children_)
        if (child) child->hasJoined_ = child->parentKnown_ = false;
}

void UIRect::OnInitRect() {
    mChanged = true;
    JoinParent();
}

// ---- What is above and below ----

UIRect* UIRect::FindParent() const {
    // The search starts one node up, so that a rectangle can't find itself.
    Transform* above = GetTransform().Parent();
    return above ? above->GetNode().GetComponentInParent<UIRect>() : nullptr;
}

// The flag is kept apart from the handle so that "none above" is remembered too, and the topmost
// doesn't search at each call. The answer stays until LeaveParent or JoinParent renews it or the
// parent is destroyed, so a node that moves needs ParentHasChanged.
UIRect* UIRect::parent() const {
    if (!parentKnown_) {
        parentKnown_ = true;
        parent_ = FindParent();
    }
    return parent_.Get();
}

UIRoot* UIRect::root() const {
    const UIRect* top = this;
    while (const UIRect* above = top->parent()) top = above;
    return top->GetNode().GetComponentInParent<UIRoot>();
}

engine::Camera* UIRect::anchorCamera() const {
    return UITools::FindCameraForLayer(GetNode().layer);
}

// Searches afresh instead of asking parent(), whose remembered answer may be from before a move.
// LeaveParent has to run before parent_ is overwritten, because it finds the old list through it.
void UIRect::JoinParent() {
    UIRect* above = FindParent();
    if (hasJoined_ && above == parent_.Get()) return;
    LeaveParent();
    parent_ = above;
    parentKnown_ = true;
    if (!above) return;
    hasJoined_ = true;
    above->children_.push_back(this);
    if (!above->IsEnabled()) above->JoinParent();  // nobody else does it for one that is switched off
}

void UIRect::LeaveParent() {
    UIRect* above = parent_.Get();
    parent_ = nullptr;
    parentKnown_ = false;
    if (!std::exchange(hasJoined_, false) || !above) return;
    auto isThis = [this](const engine::AnyHandle& child) { return child.Peek() == this; };
    auto found = std::find_if(above->children_.begin(), above->children_.end(), isThis);
    // The entry can be gone already: OnDisable of the parent drops its enabled children without
    // telling them.
    if (found != above->children_.end()) above->children_.erase(found);
}

void UIRect::ParentHasChanged() {
    // Below an inactive node it only leaves; enabling it later joins it to whatever is above by
    // then.
    GetNode().ActiveInHierarchy() ? JoinParent() : LeaveParent();
}

// ---- Alpha ----

void UIRect::SetAlpha(float /*alpha*/) {}

void UIRect::Invalidate(bool includeChildren) {
    mChanged = true;
    if (!includeChildren) return;
    // Going by index and reading the size each time keeps the loop valid even if a child's call
    // changes the list. Handles to destroyed children give null and are passed over.
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (UIRect* child = children_[i].Get()) child->Invalidate(true);
}

void UIRect::Fade() {
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (UIRect* child = children_[i].Get()) child->Fade();
}

// ---- Anchors ----

bool UIRect::GetIsAnchoredHorizontally() const {
    // One side with a target is enough. The points themselves are null until CreateAnchors has
    // run.
    return isFullyAnchored() && ((leftAnchor && leftAnchor->target) || (rightAnchor && rightAnchor->target));
}

bool UIRect::GetIsAnchoredVertically() const {
    return isFullyAnchored() && ((bottomAnchor && bottomAnchor->target) || (topAnchor && topAnchor->target));
}

template <class F>
void UIRect::ForEachAnchor(F&& work) const {
    for (const std::shared_ptr<AnchorPoint>* anchor : {&leftAnchor, &bottomAnchor, &rightAnchor, &topAnchor})
        if (*anchor) work(**anchor);
}

// Marks the anchors as due even where there are none, so the next Update passes through
// UpdateAnchorsNow once. A camera is looked up only for a target without a rectangle of its own;
// for the others it is cleared, so nothing stays from an earlier target.
void UIRect::ResetAnchors() {
    anchorsDirty_ = anchorsKnown_ = true;
    if (!isFullyAnchored()) return;
    ForEachAnchor([](AnchorPoint& anchor) {
        anchor.rect = anchor.target ? anchor.target->GetNode().GetComponent<UIRect>() : nullptr;
        bool needsCamera = anchor.target && !anchor.rect;
        anchor.targetCam = needsCamera ? UITools::FindCameraForLayer(anchor.target->GetNode().layer) : nullptr;
    });
}

// Settles at once, whatever updateAnchors says and even if this frame was settled before.
// UpdateWindowsAnchors does the same without asking GetCanBeAnchored.
void UIRect::UpdateAnchors() {
    if (!isAnchored()) return;
    anchorsDirty_ = true;
    anchorFrame_ = -1;
    UpdateAnchorsNow(engine::Time::FrameCount());
}

void UIRect::UpdateWindowsAnchors() {
    engine::Log::Info("UpdateWindowsAnchors");
    UpdateAnchorsNow(engine::Time::FrameCount());
}

void UIRect::ResetAndUpdateAnchors() {
    ResetAnchors();
    UpdateAnchors();
}

// Climbs first and works on the way back, so the topmost rectangle is settled before those below.
// It goes through Update so that targets not looked up yet are found first. The condition repeats
// the one in Update because a rectangle with nothing due would otherwise run OnFrameUpdate each
// time that something depends on it.
void UIRect::Settle(int frame) {
    if (UIRect* above = parent()) above->Settle(frame);
    if (isFullyAnchored() && (anchorsDirty_ || updateAnchors == AnchorUpdate::eOnUpdate) && anchorFrame_ != frame)
        Update();
}

void UIRect::UpdateAnchorsNow(int frame) {
    // Both are set before anything else is settled. If A is anchored to B and B to A, B's call
    // back to A finds this frame's number and stops; set later, the two would call each other
    // without end.
    anchorsDirty_ = false;
    anchorFrame_ = frame;
    if (!isFullyAnchored()) return;
    // The parent comes first because FindEdges gives the sides in its space.
    if (UIRect* above = parent()) above->Settle(frame);
    bool hasTarget = false;
    ForEachAnchor([&](AnchorPoint& anchor) {
        if (!anchor.target) return;
        hasTarget = true;
        if (anchor.rect) anchor.rect->Settle(frame);
    });
    if (hasTarget) ApplyAnchors();
}

// Points that exist are kept, so their relative and absolute parts survive a change of target.
void UIRect::CreateAnchors() {
    for (std::shared_ptr<AnchorPoint>* anchor : {&leftAnchor, &bottomAnchor})
        if (!*anchor) *anchor = std::make_shared<AnchorPoint>(0.0f);
    for (std::shared_ptr<AnchorPoint>* anchor : {&rightAnchor, &topAnchor})
        if (!*anchor) *anchor = std::make_shared<AnchorPoint>(1.0f);
}

void UIRect::SetAnchorType(AnchorType type) {
    if (type == mAnchorType) return;
    mAnchorType = type;
    // Has to come before the lines below, which use all four points without a check.
    CreateAnchors();
    if (type != AnchorType::None) return;
    leftAnchor->Set(nullptr, 0, 0);
    bottomAnchor->Set(nullptr, 0, 0);
    rightAnchor->Set(nullptr, 1, 0);
    topAnchor->Set(nullptr, 1, 0);
}

void UIRect::SetTarget(Transform* target) {
    // Whoever names a target wants the rectangle to be anchored.
    if (target && mAnchorType == AnchorType::None) mAnchorType = AnchorType::Unified;
    CreateAnchors();
    // Only the target changes here. The rectangle and camera noted in each point still belong to
    // the old one until ResetAnchors, which is why the callers go on to ResetAndUpdateAnchors.
    ForEachAnchor([target](AnchorPoint& anchor) { anchor.target = target; });
}

void UIRect::SetAnchorTransform(Transform* target) {
    SetAnchorType(AnchorType::Unified);
    SetTarget(target);
    ResetAndUpdateAnchors();
}

void UIRect::SetAnchor(engine::Node* target) {
    SetTarget(target ? &target->GetTransform() : nullptr);
    ResetAndUpdateAnchors();
}

// The relative parts stay at 0 and 1, so positive offsets on the left and negative ones on the
// right shrink it: on a target from -100 to 100, left 10 and right -10 give -90 to 90.
void UIRect::SetAnchor(engine::Node* target, int left, int bottom, int right, int top) {
    SetAnchor(target, Sides{.leftOffset = left, .bottomOffset = bottom, .rightOffset = right, .topOffset = top});
}

// The type of the arguments picks the overload: 0, 0, 1, 1 as whole numbers are offsets, while
// 0.0f, 0.0f, 1.0f, 1.0f cover the target.
void UIRect::SetAnchor(engine::Node* target, float left, float bottom, float right, float top) {
    SetAnchor(target, Sides{.left = left, .bottom = bottom, .right = right, .top = top});
}

void UIRect::SetAnchor(engine::Node* target, const Sides& sides) {
    SetTarget(target ? &target->GetTransform() : nullptr);
    auto set = [](AnchorPoint& anchor, float relative, int absolute) {
        anchor.relative = relative;
        anchor.absolute = absolute;
    };
    set(*leftAnchor, sides.left, sides.leftOffset);
    set(*rightAnchor, sides.right, sides.rightOffset);
    set(*bottomAnchor, sides.bottom, sides.bottomOffset);
    set(*topAnchor, sides.top, sides.topOffset);
    ResetAndUpdateAnchors();
}

// Both upright sides hang on the parent's left edge and both level ones on its top, so the size
// stays fixed when the parent grows. For left 10, top 20, width 100 and height 50 the offsets are
// left 10, right 110, top -20 and bottom -70.
void UIRect::SetScreenRect(int left, int top, int width, int height) {
    Transform* above = GetTransform().Parent();
    SetAnchor(above ? &above->GetNode() : nullptr, Sides{.left = 0,
                                                         .leftOffset = left,
                                                         .bottom = 1,
                                                         .bottomOffset = -top - height,
                                                         .right = 0,
                                                         .rightOffset = left + width,
                                                         .top = 1,
                                                         .topOffset = -top});
}

// ---- Places ----

FourPoints UIRect::GetSides(Transform* relativeTo) const {
    if (const engine::Camera* camera = anchorCamera())
        return UITools::GetSides(*camera, GetCameraRayDistance(), relativeTo);
    // Without a camera the rectangle counts as a single point, the same for all four sides.
    Vector3 place = GetTransform().Position();
    if (relativeTo) place = relativeTo->InverseTransformPoint(place);
    return {place, place, place, place};
}

float UIRect::GetCameraRayDistance() const {
    const engine::Camera* camera = anchorCamera();
    if (!camera) return 0;
    if (!camera->orthographic) {
        const Transform& eye = camera->GetTransform();
        // The distance is where the camera's line of sight meets the plane of this rectangle. If
        // it misses, or the camera is orthographic, the middle of the clip range serves.
        engine::Plane plane(GetTransform().Rotation() * Vector3{0, 0, -1}, GetTransform().Position());
        float distance = 0;
        if (plane.Raycast({eye.Position(), eye.Forward()}, distance)) return distance;
    }
    return UITools::MiddleDepth(*camera);
}

// Takes the target from the picture of its own camera into the world of the camera that draws this
// rectangle. The viewport is turned into a part of the screen in between: 0.5 in a camera with x
// 0.5 and width 0.5 becomes 0.75. Without a camera on either side the rectangle's present place is
// returned.
Vector3 UIRect::GetAnchorLocalPos(const AnchorPoint& anchor, Transform* relativeTo) const {
    const engine::Camera* camera = anchorCamera();
    const engine::Camera* shows = anchor.targetCam.Get();
    if (!camera || !shows || !anchor.target) return GetTransform().LocalPosition();
    Vector3 point = shows->WorldToViewportPoint(anchor.target->Position());
    point.x = point.x * shows->rect.width + shows->rect.x;
    point.y = point.y * shows->rect.height + shows->rect.y;
    point = camera->ViewportToWorldPoint(point);
    if (relativeTo) point = relativeTo->InverseTransformPoint(point);
    // Rounds x and y to whole units, halves upwards: 2.5 becomes 3 and -2.5 becomes -2.
    return {std::floor(point.x + 0.5f), std::floor(point.y + 0.5f), point.z};
}

UIRect::Edges UIRect::FindEdges(const Edges& now) const {
    Transform* above = GetTransform().Parent();
    /// Most rectangles have all four sides on one target.
    struct Target {
        const Transform* transform = nullptr;
        std::optional<FourPoints> sides;
        Vector3 place;
    } last;
    // Remembers just the last target, and the reference it returns points to that one slot, so it
    // has to be used before the next call. A null target doesn't get here; both callers return
    // first.
    auto find = [&](const AnchorPoint& anchor) -> const Target& {
        const Transform* target = anchor.target.Get();
        if (target == last.transform) return last;
        last = {target, anchor.GetSides(above), {}};
        if (!last.sides) last.place = GetAnchorLocalPos(anchor, above);
        return last;
    };
    auto across = [&](const std::shared_ptr<AnchorPoint>& anchor, float otherwise) {
        if (!anchor || !anchor->target) return otherwise;
        const Target& on = find(*anchor);
        // Sides are ordered left, top, right, bottom. From -100 to 100, a relative part of 0.25
        // gives -50, and an absolute one of 5 moves it to -45.
        float line = on.sides ? engine::Lerp((*on.sides)[0].x, (*on.sides)[2].x, anchor->relative) : on.place.x;
        return line + static_cast<float>(anchor->absolute);
    };
    auto upwards = [&](const std::shared_ptr<AnchorPoint>& anchor, float otherwise) {
        if (!anchor || !anchor->target) return otherwise;
        const Target& on = find(*anchor);
        float line = on.sides ? engine::Lerp((*on.sides)[3].y, (*on.sides)[1].y, anchor->relative) : on.place.y;
        return line + static_cast<float>(anchor->absolute);
    };
    Edges edges;
    edges.left = across(leftAnchor, now.left);
    edges.right = across(rightAnchor, now.right);
    edges.bottom = upwards(bottomAnchor, now.bottom);
    edges.top = upwards(topAnchor, now.top);

    // The depth counts only if all points share one target and that has no sides; otherwise z
    // stays 0.
    bool isOneTarget = true;
    ForEachAnchor([&](const AnchorPoint& anchor) { isOneTarget &= anchor.target.Get() == last.transform; });
    if (isOneTarget && !last.sides) edges.z = last.place.z;
    return edges;
}

// A rectangle moved by hand would be pulled back at the next settling unless its offsets are
// brought in line. The right side is set for x + width, the top for y + height.
void UIRect::AnchorTo(float x, float y, float width, float height) {
    if (!isAnchored()) return;
    Transform* above = GetTransform().Parent();
    if (leftAnchor) leftAnchor->SetHorizontal(above, x);
    if (rightAnchor) rightAnchor->SetHorizontal(above, x + width);
    if (bottomAnchor) bottomAnchor->SetVertical(above, y);
    if (topAnchor) topAnchor->SetVertical(above, y + height);
}

}  // namespace ui
