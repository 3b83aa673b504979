// Where a figure stands, and how it walks and turns.
#include "object/display/ForEach.h"

namespace object {

using engine::Vector3;

void DisplayObject::SetPos(float x, float z) {
    if (!root_) return;
    auto* pick = Get<PickFeature>();
    if (root_->IsFlat())
        root_->SetPosXY(x, z);
    else
        pick ? pick->SetPosXZ(x, z) : root_->SetPosXZ(x, z);
}
void DisplayObject::SetPosXYZ(Vector3 position) {
    if (auto* pick = Get<PickFeature>()) pick->SetPosDirty(false);
    if (root_) root_->SetPos(position);
}
void DisplayObject::GetPosValue(Vector3& position) const {
    if (root_) position = info_->m_pos;
}
Vector3 DisplayObject::GetMapPlace() const {
    if (!root_ || !root_->HasParent()) return info_->m_pos;
    const std::shared_ptr<DisplayObject> mount = GetMount();
    return mount ? mount->GetMapPlace() : root_->GetWorldPos();
}
std::shared_ptr<DisplayObject> DisplayObject::GetMount() const {
    const AttachFeature* attached = root_ && root_->HasParent() ? GetAttachFeature() : nullptr;
    return attached ? attached->GetParent() : nullptr;
}
std::shared_ptr<DisplayObject> DisplayObject::GetWalker() {
    const std::shared_ptr<DisplayObject> mount = GetMount();
    return mount ? mount->GetWalker() : shared_from_this();
}
void DisplayObject::SetHeightOffset(float height) {
    if (root_) root_->SetHeightOffset(height);
}
void DisplayObject::SetDirection(float direction) {
    if (root_) root_->SetRotate(direction);
}
float DisplayObject::GetDirection() const {
    return root_ ? root_->GetRotate() : 0;
}
void DisplayObject::SetEuler(Vector3 angles) {
    if (root_) root_->SetEuler(angles);
}
Vector3 DisplayObject::GetDirectionXYZ() const {
    return root_ ? root_->GetDirectionXYZ() : Vector3();
}
void DisplayObject::MoveTo(Vector3 target, float speed) {
    if (root_) root_->MoveTo(target.x, root_->IsFlat() ? target.y : target.z, speed);
}
void DisplayObject::StopMove() {
    if (root_) root_->StopMove();
}
void DisplayObject::SetMoveSpeed(float speed) {
    if (root_) root_->SetMoveSpeed(speed);
}
void DisplayObject::RotateTo(Vector3 point, float time) {
    if (root_) root_->RotateToPos(point, time);
}
void DisplayObject::RotateByDir(Vector3 direction, float time) {
    if (root_) root_->RotateByDir(direction, time);
}
void DisplayObject::RotateToDirection(float direction, float time) {
    if (root_) root_->RotateTo(direction, time);
}
void DisplayObject::StopRotate() {
    if (root_) root_->ClearMoveState(MoveObjectWrapper::kTurn);
}

PathSlot::Path DisplayObject::Go(Vector3 target, float speed, float turnTime) {
    auto* path = Get<PathSlot>();
    return path ? path->Go(target, speed, turnTime) : PathSlot::Path();
}
PathSlot::Path DisplayObject::GotoPath(const PathSlot::Path& path, float speed, float turnTime) {
    auto* walk = Get<PathSlot>();
    return walk ? walk->GotoPath(path, speed, turnTime) : PathSlot::Path();
}
const MoveObjectWrapper::Path& DisplayObject::GetMovePath() const {
    static const MoveObjectWrapper::Path none;
    return root_ ? root_->GetMovePath() : none;
}

}  // namespace object
