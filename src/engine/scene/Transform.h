#pragma once

#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/scene/Component.h"

namespace engine {

/// Where a node stands, and who its parent and children are. Every node has one from birth, and goes with it.
class Transform : public Component {
    ENGINE_TYPE(Transform);

public:
    Vector3 LocalPosition() const { return localPosition_; }
    Quaternion LocalRotation() const { return localRotation_; }
    Vector3 LocalScale() const { return localScale_; }
    Vector3 LocalEulerAngles() const { return localRotation_.EulerAngles(); }
    void SetLocalPosition(Vector3 position) {
        localPosition_ = position;
        Invalidate();
    }
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);
    void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    /// Exact only while no ancestor is scaled unevenly across a turned child.
    Vector3 LossyScale() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::Euler(degrees)); }

    Vector3 Forward() const { return Rotation() * kForward; }
    Vector3 Up() const { return Rotation() * kUp; }
    Vector3 Right() const { return Rotation() * kRight; }
    void SetForward(Vector3 direction) { SetRotation(Quaternion::LookRotation(direction)); }
    void SetUp(Vector3 direction) { SetRotation(Quaternion::FromToRotation(kUp, direction)); }
    void SetRight(Vector3 direction) { SetRotation(Quaternion::FromToRotation(kRight, direction)); }
    void LookAt(Vector3 point, Vector3 up = kUp) { SetRotation(Quaternion::LookRotation(point - Position(), up)); }
    void Translate(Vector3 offset, bool inWorld = false);
    void Rotate(Vector3 degrees, bool inWorld = false);

    const Matrix4x4& LocalToWorldMatrix() const;
    Matrix4x4 WorldToLocalMatrix() const { return LocalToWorldMatrix().Inverse(); }
    Vector3 TransformPoint(Vector3 point) const { return LocalToWorldMatrix().MultiplyPoint3x4(point); }
    Vector3 InverseTransformPoint(Vector3 point) const { return WorldToLocalMatrix().MultiplyPoint3x4(point); }
    Vector3 TransformDirection(Vector3 direction) const { return Rotation() * direction; }
    Vector3 InverseTransformDirection(Vector3 direction) const { return Rotation().Inverse() * direction; }

    /// Raised by any write to this transform or an ancestor, until a reader clears it.
    bool HasChanged() const { return changed_; }
    void ClearChanged();
    /// Grows with each write to a transform below this one, as far as somebody watches them.
    unsigned MovesBelow() const { return movesBelow_; }
    /// Has all above count the writes to this transform, and to those between.
    void WatchMoves();

    Transform* Parent() const { return parent_; }
    /// Keeps the place in the world, or else the local values. A transform can't go below itself.
    void SetParent(Transform* parent, bool keepWorld = true);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    /// Null outside 0 to ChildCount() - 1.
    Transform* Child(int index) const;
    const std::vector<Transform*>& Children() const { return children_; }
    void SetSiblingIndex(int index);
    bool IsChildOf(const Transform& ancestor) const;  ///< also of itself
    Transform& Root();
    /// By name or by a path such as "panel/title", inactive ones too. Null when there is none.
    Transform* Find(std::string_view path) const;

protected:
    void OnDismantle() override;

private:
    friend class Node;
    friend class NodeCloner;
    void Invalidate() {
        if (watched_) CountMove();
        if (!told_) InvalidateAll();
    }
    void CountMove();
    void InvalidateAll();
    void Detach();

    /// Since the last write here nobody has read this transform or one below, so the next has nothing to tell.
    mutable bool told_ = true;
    mutable bool stale_ = true;
    bool changed_ = true;
    bool watched_ = false;  ///< and so is all above
    unsigned movesBelow_ = 0;
    Vector3 localPosition_, localScale_ = kOne;
    Quaternion localRotation_;
    Transform* parent_ = nullptr;
    std::vector<Transform*> children_;
    mutable Matrix4x4 world_;
};

}  // namespace engine
