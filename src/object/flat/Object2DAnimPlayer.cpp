/*
 * Links flat players into a tree of layers and turns them about the z axis. LinkToParent keeps the
 * parent pointer and the parent's list of children in step, and starts a new layer with the
 * parent's animation and direction. Release, Destroy and the destructor free all links, as these
 * are plain pointers. The two other classes here differ in which node they turn, and which way.
 */
#include "object/flat/Object2DAnimPlayer.h"

#include <algorithm>
#include <utility>

#include "core/config/ScreenConfig.h"
#include "engine/render/SortingGroup.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using engine::Vector3;
using render::DisplayInfo;

ENGINE_DEFINE(Object2DAnimPlayer, ModelObject, "Tessark.ObjectSystem.Object2D.Object2DAnimPlayer") {}
ENGINE_DEFINE(BallObject2D, Object2DAnimPlayer, "Tessark.ObjectSystem.Object2D.BallObject2D") {}
ENGINE_DEFINE(MinDynamicObject2D, ModelObject, "Tessark.ObjectSystem.Object2D.MinDynamicObject2D") {}

namespace {

std::shared_ptr<DisplayInfo> WithoutEvents(std::shared_ptr<DisplayInfo> info) {
    // Changes the caller's object, not a copy, so whoever shares this info sees the flag cleared.
    // It must not be null.
    info->m_bUseAnimEventTree = false;
    return info;
}

void TurnNode(engine::Node& node, float angle) {
    Vector3 angles = node.GetTransform().LocalEulerAngles();
    angles.z = angle;
    node.GetTransform().SetLocalEulerAngles(angles);
}

}  // namespace

Object2DAnimPlayer::Object2DAnimPlayer(std::uint32_t id, std::shared_ptr<DisplayInfo> info, core::ObjectType kind,
                                       DisplayCreateCallback onCreated)
    : ModelObject(id, WithoutEvents(std::move(info)), kind, std::move(onCreated)) {
    isFlat_ = true;
}

Object2DAnimPlayer::~Object2DAnimPlayer() {
    FreeAll();
}

// ---- Layers ----

void Object2DAnimPlayer::LinkToParent(Object2DAnimPlayer* parent) {
    // Leaves the old parent first, so a player is in one list at most, and linking twice to the
    // same parent makes no second entry.
    if (parent_) std::erase(parent_->children_, this);
    parent_ = parent;
    if (!parent) {
        SetSortOrders(nullptr);
        return SetPlaceAmongLayers(0);
    }
    parent->children_.push_back(this);
    PlayAnimation(parent->GetRequestedAnimation(), 0, false, 0);
    RotateTo(parent->GetRotate(), 0);
}

void Object2DAnimPlayer::SetPlaceAmongLayers(int order) {
    constexpr int kBeforeBody = 3001;  // whose pictures have the queue 3000
    const engine::Node *node = GetNode(), *above = parent_ ? parent_->GetNode() : nullptr;
    auto* group = node ? node->GetComponent<engine::SortingGroup>() : nullptr;
    if (!group) return;
    // What hangs at a point from the table isn't below the figure, and has its place among all others.
    const bool isBelow = above && node->GetTransform().IsChildOf(above->GetTransform());
    // Order 12 below the figure gives 12 with queue 3001; elsewhere, or without a parent, both
    // become 0.
    group->sortingOrder = isBelow ? order : 0;
    group->renderQueue = isBelow ? kBeforeBody : 0;
}

// Unlinking a child removes it from this list, which is what ends the loop.
void Object2DAnimPlayer::FreeAll() {
    while (!children_.empty()) children_.back()->LinkToParent(nullptr);
    LinkToParent(nullptr);
}

// ---- Turning ----

void Object2DAnimPlayer::RotateTo(float direction, float time) {
    // Without NeedRotation its own rotation stays as it is and the direction just goes on to the
    // layers.
    if (NeedRotation) return ModelObject::RotateTo(direction, time);
    for (Object2DAnimPlayer* child : std::vector(children_)) child->RotateTo(direction, time);
}

void Object2DAnimPlayer::SetDirection(Vector3 point) {
    // Scales the target point alone; the position subtracted afterwards is used as it is.
    core::ScreenConfig::ApplyViewScale(point);
    SetRotate(DirectionOf(point - GetWorldPos()));
}

void Object2DAnimPlayer::ApplyDirection() {
    TurnNode(*GetNode(), GetRotate());
}
void Object2DAnimPlayer::ApplyRotation() {
    // Sets the x and y angles to 0, unlike TurnNode, which keeps them.
    GetNode()->GetTransform().SetLocalEulerAngles({0, 0, GetRotate()});
}

// ---- Its life ----

void Object2DAnimPlayer::SetUseAnimationEventTree(bool, int) {
    // Both arguments are ignored: the stand animation becomes the default in either case.
    SetDefaultAnimation(resource::AnimationCsv::GetStandAnimId());
}

bool Object2DAnimPlayer::Release() {
    FreeAll();
    // Reset so that the next use through Reuse doesn't inherit it from the last attachment.
    NeedRotation = false;
    return ModelObject::Release();
}

void Object2DAnimPlayer::Reuse(std::uint32_t id, std::shared_ptr<DisplayInfo> info, DisplayCreateCallback onCreated) {
    // The new info loses its event flag just as in the constructor.
    ModelObject::Reuse(id, WithoutEvents(std::move(info)), std::move(onCreated));
}

void Object2DAnimPlayer::Destroy() {
    FreeAll();
    ModelObject::Destroy();
}

// ---- Flat figures with animations ----

void BallObject2D::ApplyInfo() {
    // Made first, so that the body node is there while the base class applies the info.
    GetOrCreatePartNode(Part::eBody, *GetNode());
    Object2DAnimPlayer::ApplyInfo();
}

void BallObject2D::SetDirection(Vector3 point) {
    // Layers are aimed at the point itself, so each works out the direction from its own position.
    if (!NeedRotation)
        for (Object2DAnimPlayer* child : std::vector(ChildNodes())) child->SetDirection(point);
    Object2DAnimPlayer::SetDirection(point);
}

void BallObject2D::ApplyDirection() {
    // Without NeedRotation the node keeps its angle and just the body turns, so layers outside the
    // body aren't turned along.
    if (NeedRotation) Object2DAnimPlayer::ApplyDirection();
    if (engine::Node* body = GetPartNode(Part::eBody)) TurnNode(*body, GetRotate());
}

// ---- Things ----

MinDynamicObject2D::MinDynamicObject2D(std::uint32_t id, std::shared_ptr<DisplayInfo> info, core::ObjectType kind,
                                       DisplayCreateCallback onCreated)
    : ModelObject(id, std::move(info), kind, std::move(onCreated)) {
    isFlat_ = true;
}

void MinDynamicObject2D::ApplyDirection() {
    // Turns the opposite way to the flat players: a rotation of 30 gives a z angle of -30.
    TurnNode(*GetNode(), -GetRotate());
}

}  // namespace object
