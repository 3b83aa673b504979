/*
 * Keeps places in the tree of transforms and turns local values into world values. The local
 * fields are the truth; the world matrix is a cache that setters mark as stale and
 * LocalToWorldMatrix rebuilds when read, parents first. World setters convert through the parent
 * and end in the local ones. SetParent relinks both ends, can keep the world place, and finally
 * lets the node refresh its active state.
 */
#include "engine/scene/Transform.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"

namespace engine {

ENGINE_DEFINE(Transform, Component, "Transform") {
    type.Stored("localPosition", &Transform::localPosition_)
        .Stored("localRotation", &Transform::localRotation_)
        .Stored("localScale", &Transform::localScale_);
}

// A told child is skipped because its whole subtree has been marked since the last read. So told_
// may only be true while everything below is marked, and moving a parent repeatedly costs one
// walk.
void Transform::InvalidateAll() {
    told_ = stale_ = changed_ = true;
    for (Transform* child : children_)
        if (!child->told_) child->InvalidateAll();
}

void Transform::CountMove() {
    for (Transform* above = parent_; above; above = above->parent_) ++above->movesBelow_;
}

void Transform::WatchMoves() {
    // Stops at the first watched ancestor, as those above it are watched already; SetParent keeps
    // this true for new parents.
    for (Transform* above = this; above && !above->watched_; above = above->parent_) above->watched_ = true;
}

void Transform::ClearChanged() {
    changed_ = false;
    // Without this, the next move of an ancestor would stop at a told node and never set changed_
    // here again.
    for (Transform* read = this; read && read->told_; read = read->parent_) read->told_ = false;
}

void Transform::SetLocalRotation(Quaternion rotation) {
    localRotation_ = rotation.Normalized();
    Invalidate();
}

void Transform::SetLocalScale(Vector3 scale) {
    localScale_ = scale;
    Invalidate();
}

const Matrix4x4& Transform::LocalToWorldMatrix() const {
    if (stale_) {
        world_ = Matrix4x4::TRS(localPosition_, localRotation_, localScale_);
        if (parent_) world_ = parent_->LocalToWorldMatrix() * world_;
        told_ = stale_ = false;
    }
    return world_;
}

Vector3 Transform::Position() const {
    return parent_ ? parent_->TransformPoint(localPosition_) : localPosition_;
}

Quaternion Transform::Rotation() const {
    Quaternion rotation = localRotation_;
    // Multiplied from the local rotations, as a matrix with uneven scale can't be split cleanly
    // into a rotation.
    for (Transform* above = parent_; above; above = above->parent_) rotation = above->localRotation_ * rotation;
    return rotation;
}

// Takes the rotation out and reads the diagonal, so skew is lost. Below a parent scaled (2, 1, 1),
// a child turned 90 degrees about z with scale 1 gives (1, 2, 1).
Vector3 Transform::LossyScale() const {
    const Matrix4x4& world = LocalToWorldMatrix();
    Quaternion back = Rotation().Inverse();
    auto along = [&](Vector3 axis) { return back * world.MultiplyVector(axis); };
    return {along(kRight).x, along(kUp).y, along(kForward).z};
}

void Transform::SetPosition(Vector3 position) {
    SetLocalPosition(parent_ ? parent_->InverseTransformPoint(position) : position);
}

void Transform::SetRotation(Quaternion rotation) {
    SetLocalRotation(parent_ ? parent_->Rotation().Inverse() * rotation : rotation);
}

void Transform::Translate(Vector3 offset, bool inWorld) {
    SetPosition(Position() + (inWorld ? offset : Rotation() * offset));
}

void Transform::Rotate(Vector3 degrees, bool inWorld) {
    Quaternion turn = Quaternion::Euler(degrees);
    if (inWorld)
        SetRotation(turn * Rotation());
    else
        SetLocalRotation(localRotation_ * turn);
}

void Transform::OnDismantle() {
    DestroyImmediate(&GetNode());
    Component::OnDismantle();
}

namespace {
/// Looks from both ends: the last children go first when a whole tree does, the first ones when somebody walks
/// through them all.
template <class T>
void Leave(std::vector<T*>& list, T* self) {
    // With three entries this compares 0 and 2, then 1 with itself. An empty list ends it at the
    // first test, and a missing entry changes nothing.
    for (std::size_t first = 0, last = list.size(); first < last--; ++first)
        if (list[first] == self || list[last] == self) {
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(list[first] == self ? first : last));
            return;
        }
}
}  // namespace

void Transform::Detach() {
    if (parent_)
        Leave(parent_->children_, this);
    else
        Leave(World::Get().roots, &GetNode());
    parent_ = nullptr;
}

void Transform::SetParent(Transform* parent, bool keepWorld) {
    if (parent == parent_) return;
    if (parent && !Handle<Transform>(parent)) throw NullReferenceError("Transform");
    // IsChildOf counts the transform itself, so this refuses itself as well as its descendants as
    // the parent.
    if (parent && parent->IsChildOf(*this)) throw ArgumentError(GetNode().name + " can't be put below itself");
    struct Place {
        Vector3 position, scale;
        Quaternion rotation;
    } before;
    if (keepWorld) before = {Position(), LossyScale(), Rotation()};
    // Counted before Detach, while parent_ still leads to the old ancestors that lose this one.
    if (watched_) CountMove();
    Detach();
    parent_ = parent;
    if (parent)
        parent->children_.push_back(this);
    else
        World::Get().roots.push_back(&GetNode());
    if (parent && watched_) parent->WatchMoves();
    if (keepWorld) {
        Vector3 above = parent ? parent->LossyScale() : kOne;
        // A world scale of 6 below a parent of 2 becomes 3 locally. A parent scale of 0 can't be
        // undone, so the world value is taken as it is.
        auto part = [](float whole, float by) { return by != 0 ? whole / by : whole; };
        localScale_ = {part(before.scale.x, above.x), part(before.scale.y, above.y), part(before.scale.z, above.z)};
        SetRotation(before.rotation);
        SetPosition(before.position);
    }
    Invalidate();
    // Comes last because it can run hooks, which then find the links and the place finished.
    GetNode().RefreshActive();
}

Transform* Transform::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children_[static_cast<std::size_t>(index)] : nullptr;
}

void Transform::SetSiblingIndex(int index) {
    auto move = [&](auto& list, auto* self) {
        // Taken out first, so the limit is the size without it: with 4 siblings, index 9 becomes
        // 3, the last place.
        std::erase(list, self);
        list.insert(list.begin() + std::clamp(index, 0, static_cast<int>(list.size())), self);
    };
    if (parent_)
        move(parent_->children_, this);
    else
        move(World::Get().roots, &GetNode());
}

bool Transform::IsChildOf(const Transform& ancestor) const {
    for (const Transform* above = this; above; above = above->parent_)
        if (above == &ancestor) return true;
    return false;
}

Transform& Transform::Root() {
    Transform* top = this;
    while (top->parent_) top = top->parent_;
    return *top;
}

Transform* Transform::Find(std::string_view path) const {
    std::size_t end = path.find('/');
    std::string_view first = path.substr(0, end);
    for (Transform* child : children_) {
        if (child->GetNode().name != first) continue;
        if (end == std::string_view::npos) return child;
        // Siblings may share a name: if the rest of the path isn't below this one, the next is
        // tried.
        if (Transform* found = child->Find(path.substr(end + 1))) return found;
    }
    return nullptr;
}

}  // namespace engine
