// Where a figure stands, and how it walks and turns.
#include "object/display/ForEach.h"

namespace object {

using engine::Vector3;

void DisplayObject::SetPos(float x, float z) {
    if (!root_) return;
    auto* pick = Get<PickFeature>();
    // Flat roots lie in the XY plane, so the second coordinate becomes their y. MoveTo makes the
    // same choice when it picks target.y or target.z. The pick feature has no say for them.
    if (root_->IsFlat())
        root_->SetPosXY(x, z);
    else
        pick ? pick->SetPosXZ(x, z) : root_->SetPosXZ(x, z);
}
void DisplayObject::SetPosXYZ(Vector3 position) {
    if (auto* pick = Get<PickFeature>()) pick->SetPosDirty(false);
    if (root_) root_->SetPos(position);
}
// Without a root the caller's value stays as it was, so it should be set beforehand.
void DisplayObject::GetPosValue(Vector3& position) const {
    if (root_) position = info_->m_pos;
}
Vector3 DisplayObject::GetMapPlace() const {
    // A free figure answers with its stored place. A mounted one asks its mount, and so on
    // outwards: for a rider on a horse on a ship, the ship's place counts. Under a parent that is
    // no mount, the root's world position is taken.
    if (!root_ || !root_->HasParent()) return info_->m_pos;
    const std::shared_ptr<DisplayObject> mount = GetMount();
    return mount ? mount->GetMapPlace() : root_->GetWorldPos();
}
std::shared_ptr<DisplayObject> DisplayObject::GetMount() const {
    const AttachFeature* attached = root_ && root_->HasParent() ? GetAttachFeature() : nullptr;
    return attached ? attached->GetParent() : nullptr;
}
std::shared_ptr<DisplayObject> DisplayObject::GetWalker() {
    const AttachFeature* attached = GetAttachFeature();
    // One who still waits for his seat has no parent node yet, so GetMount would give null. Taking
    // the attach parent directly sends his orders to the mount already. The recursion ends at the
    // outermost mount, or at the figure itself.
    const std::shared_ptr<DisplayObject> mount =
        attached && attached->AwaitsSeat() ? attached->GetParent() : GetMount();
    return mount ? mount->GetWalker() : shared_from_this();
}
void DisplayObject::SetHeightOffset(float height) {
    if (root_) root_->SetHeightOffset(height);
}
void DisplayObject::SetDirection(float direction) {
    // Turning acts on the figure's own root, mounted or not, while walking goes through GetWalker.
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

// ---- Its ways ----

void DisplayObject::MoveTo(Vector3 target, float speed) {
    const std::shared_ptr<DisplayObject> walker = GetWalker();
    const std::shared_ptr<MoveObjectWrapper>& root = walker->root_;
    // The sender is noted once the root has accepted the move. A refused one leaves the earlier
    // sender in charge.
    if (root && root->MoveTo(target.x, root->IsFlat() ? target.y : target.z, speed)) walker->SetSender(*this);
}
PathSlot::Path DisplayObject::Go(Vector3 target, float speed, float turnTime) {
    return Send([&](PathSlot& walker) { return walker.Go(target, speed, turnTime); });
}
PathSlot::Path DisplayObject::GotoPath(const PathSlot::Path& path, float speed, float turnTime) {
    return Send([&](PathSlot& walker) { return walker.GotoPath(path, speed, turnTime); });
}
template <class F>
PathSlot::Path DisplayObject::Send(F&& go) {
    const std::shared_ptr<DisplayObject> walker = GetWalker();
    auto* ways = walker->Get<PathSlot>();
    // An empty path also stands for a walker that has no path feature or no root.
    if (!ways || !walker->root_) return {};
    PathSlot::Path path = go(*ways);
    const MoveObjectWrapper::Path& way = walker->root_->GetMovePath();
    // One that was found but doesn't lead there isn't gone.
    if (!path.empty() && !way.empty() && way.back() == path.back()) walker->SetSender(*this);
    return path;
}
void DisplayObject::SetSender(DisplayObject& sender) {
    // A figure that sends itself clears the entry, which takes control from a rider who sent it
    // before. The weak pointer lets a sender vanish while his mount still walks.
    sender_ = &sender == this ? std::weak_ptr<DisplayObject>() : sender.weak_from_this();
    if (&sender != this && sender.root_) sender.root_->StopMove();  // he may still walk, until he sits
}

/// Who goes the way that it has chosen. Mounts that others have sent are no business of their riders.
std::shared_ptr<DisplayObject> DisplayObject::GetSent() {
    std::shared_ptr<DisplayObject> walker = GetWalker();
    // If a rider sent his horse, his StopMove, SetMoveSpeed and GetMovePath reach the horse. If
    // the horse set off by itself, its sender is empty and they reach the rider's own root. A
    // sender that is gone locks to null and matches nobody.
    return walker->sender_.lock().get() == this ? walker : shared_from_this();
}
void DisplayObject::StopMove() {
    const std::shared_ptr<DisplayObject> sent = GetSent();
    if (sent->root_) sent->root_->StopMove();
}
void DisplayObject::SetMoveSpeed(float speed) {
    const std::shared_ptr<DisplayObject> sent = GetSent();
    if (sent->root_) sent->root_->SetMoveSpeed(speed);
}
const MoveObjectWrapper::Path& DisplayObject::GetMovePath() {
    // Static, because the caller gets a reference that must outlive this call.
    static const MoveObjectWrapper::Path none;
    const std::shared_ptr<DisplayObject> sent = GetSent();
    return sent->root_ ? sent->root_->GetMovePath() : none;
}

void DisplayObject::TakeWayFrom(DisplayObject& walker) {
    const std::shared_ptr<DisplayObject> sender = walker.sender_.lock();
    // A way passes on if its sender is now carried by this figure, or is this figure. When a rider
    // changes from horse A to horse B, B takes over what he ordered from A. After dismounting he
    // takes it himself, and SetSender then clears his own entry.
    if (!sender || sender->GetWalker().get() != this) return;
    walker.sender_.reset();
    SetSender(*sender);
    if (root_ && walker.root_) root_->TakeWayFrom(*walker.root_);
}

}  // namespace object
