/*
 * Gives a node in a flat scene its sorting group and its 2D collider. The group is found or added
 * when the option becomes a root or when EnsureSortGroup runs, and `_sg` holds it for later
 * switching. ApplyColliderShape brings collider and body in line with the shape data, keeping a
 * component that fits and destroying one that doesn't.
 */
#include "render/option/GameObjectOption2D.h"

#include "engine/physics/Collider2D.h"
#include "engine/scene/Node.h"
#include "render/picking/ColliderShape.h"

namespace render {

ENGINE_DEFINE(GameObjectOption2D, GameObjectOption, "Tessark.CommonSystem.Proxy.Component.GameObjectOption2D") {}

void GameObjectOption2D::SetIsRoot(bool isRoot) {
    GameObjectOption::SetIsRoot(isRoot);
    if (!isRoot) return;
    _sg = GetNode().GetComponent<engine::SortingGroup>();
    if (_sg)
        _sg->SetEnabled(sortGroupEnabled_);
    else
        _sg = GetNode().AddComponent<engine::SortingGroup>();
}

// The wish is stored even while there is no group, so that a later SetIsRoot(true) can apply it to
// a group it finds on the node.
void GameObjectOption2D::SetSortGroupEnabled(bool enabled) {
    sortGroupEnabled_ = enabled;
    if (_sg) _sg->SetEnabled(enabled);
}

void GameObjectOption2D::EnsureSortGroup() {
    if (!ensured_) _sg = GetNode().GetOrAddComponent<engine::SortingGroup>();
    ensured_ = true;
}

namespace {

/// The node's own where it is of that kind; any other is replaced, at once: shapes can change twice in a frame.
template <class T>
T& ColliderOf(engine::Node& node) {
    // Asked for by the base class, so a box is found where a circle is wanted: it fails the type
    // test, is destroyed, and a circle collider takes its place.
    auto* collider = node.GetComponent<engine::Collider2D>();
    if (collider && collider->GetType().Is(engine::TypeOf<T>())) return static_cast<T&>(*collider);
    if (collider) engine::DestroyImmediate(collider);
    return *node.AddComponent<T>();
}

}  // namespace

void GameObjectOption2D::ApplyColliderShape(const ShapeData* shape) {
    engine::Node& node = GetNode();
    auto* body = node.GetComponent<engine::Rigidbody2D>();
    if (!shape) {
        engine::DestroyImmediate(node.GetComponent<engine::Collider2D>());
        engine::DestroyImmediate(body);
        return;
    }
    if (auto* circle = dynamic_cast<const CircleShapeData*>(shape)) {
        auto& collider = ColliderOf<engine::CircleCollider2D>(node);
        collider.offset = circle->Position;
        collider.radius = circle->Radius;
        collider.isTrigger = circle->isTrigger;
    } else if (auto* quad = dynamic_cast<const QuadShapeData*>(shape)) {
        auto& collider = ColliderOf<engine::BoxCollider2D>(node);
        collider.offset = quad->offset;
        collider.size = quad->size;
        collider.isTrigger = quad->isTrigger;
    } else if (auto* triangle = dynamic_cast<const TriangleShapeData*>(shape)) {
        ColliderOf<engine::PolygonCollider2D>(node).points = {triangle->Point0, triangle->Point1, triangle->Point2};
    }
    // `body` was looked up before the shape was applied; adding one only where it was empty keeps
    // repeated calls from piling up bodies.
    if (shape->needsBody && !body) node.AddComponent<engine::Rigidbody2D>();
    if (!shape->needsBody) engine::DestroyImmediate(body);
}

}  // namespace render
