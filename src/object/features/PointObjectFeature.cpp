/*
 * Builds a node for each enabled point in the model's table row, installs it as a mount point and
 * moves it along with the model. Reset builds the nodes, LateUpdate places them, and Release puts
 * back the mount points they replaced. points_ is the record of what has to be undone, so Release
 * runs before a rebuild, at a change of model and at the end.
 */
#include "object/features/PointObjectFeature.h"

#include <utility>

#include "engine/scene/Node.h"
#include "object/tables/ObjectTables.h"

namespace object {

ENGINE_DEFINE(PointObjectFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.PointObjectFeature") {}

void PointObjectFeature::Reset() {
    // Old points go first; otherwise the nodes of the last run would be noted as the mount points
    // to put back.
    Release();
    const auto table = TableOf<VirtualPointTable>();
    const auto row = table && Model() && IsInited() ? table->GetPointInfo(Model()->displayId) : nullptr;
    if (!row) return;
    for (int i = 0; i < ModelPointInfo::kPoints; ++i) {
        const ModelPointInfo::Point& point = row->points[static_cast<std::size_t>(i)];
        if (!point.isEnabled) continue;
        const core::eBoneName part = ModelPointInfo::GetPointPart(i);
        engine::Node* before = Handle()->GetPartNode(part);
        // The new node takes the name of the mount point it replaces, or the name of the part if
        // there was none.
        engine::Node* node = engine::Create<engine::Node>(
            before ? before->name : std::string(core::ModelPartUtil::GetPartName(static_cast<int>(part))));
        node->GetTransform().SetLocalEulerAngles(point.direction);
        Handle()->SetPartNode(part, node);
        // The offset is scaled once, here. A later change of scale doesn't reach it until the next
        // Reset.
        points_.push_back({.node = node,
                           .before = before,
                           .part = part,
                           .offset = engine::Scale(point.position, Handle()->GetScale()),
                           .rotatesOffset = point.rotatesOffset,
                           .takesRotation = point.takesRotation});
    }
    // Places the nodes at once instead of leaving them unplaced until the next frame. A hidden
    // figure's nodes wait until it is shown.
    LateUpdate(0, 0);
}

void PointObjectFeature::Release() {
    // points_ is emptied before the loop, so a second call, such as the destructor's after
    // Destroy, finds nothing to do.
    for (const Point& point : std::exchange(points_, {})) {
        if (Handle()) Handle()->SetPartNode(point.part, point.before.Get());
        if (!point.node) continue;
        // Guests have to leave while the node still exists.
        CopyState::FreeGuests(*point.node, 0);
        engine::DestroyImmediate(point.node);
    }
}

void PointObjectFeature::Destroy() {
    // Needs the handle to put the old mount points back, so it comes before the base call.
    Release();
    PointSlot::Destroy();
}

std::vector<engine::Node*> PointObjectFeature::GetPoints() const {
    std::vector<engine::Node*> nodes;
    for (const Point& point : points_)
        if (point.node) nodes.push_back(point.node.Get());
    return nodes;
}

void PointObjectFeature::LateUpdate(float, float) {
    if (!isShown_ || points_.empty() || !IsInited()) return;
    const engine::Transform& owner = Handle()->GetNode()->GetTransform();
    const engine::Vector3 place = owner.Position();
    const engine::Quaternion rotation = owner.Rotation();
    for (const Point& point : points_) {
        if (!point.node) continue;
        engine::Transform& own = point.node->GetTransform();
        // With rotatesOffset the point turns with the model: a point 1 to the right of a model
        // turned by 180 degrees about y lies 1 to the left. Without it the offset keeps its
        // direction in the scene.
        own.SetPosition(place + (point.rotatesOffset ? rotation * point.offset : point.offset));
        // Replaces the direction from the table, which other points keep.
        if (point.takesRotation) own.SetRotation(rotation);
    }
}

}  // namespace object
