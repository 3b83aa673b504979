/*
 * Turns presses and drags into movement of a node, of a camera or of a widget's side. The two
 * movers share one path: a press stops a running spring, each drag moves the target at once and
 * gathers momentum, and after the release LateUpdate plays that momentum out and may call
 * SpringBack. The camera kind replaces just MoveBy and SpringBack. The resizer stands apart: it
 * notes the size at the press and fits the widget to the whole way of the finger since then.
 */
#include "ui/scroll/UIDragObject.h"

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/base/UIQuestions.h"
#include "ui/event/RealTime.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(UIDragObject, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIDragObject") {
    type.Stored("target", &UIDragObject::target)
        .Stored("dragEffect", &UIDragObject::dragEffect)
        .Method("OnPress", &UIDragObject::OnPress)
        .Method("OnDrag", &UIDragObject::OnDrag);
}
ENGINE_DEFINE(UIDraggableCamera, UIDragObject, "Tessark.CommonSystem.UICommon.Interaction.UIDraggableCamera") {
    type.Stored("content", &UIDraggableCamera::content);
}
ENGINE_DEFINE(UIDragResize, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIDragResize") {
    type.Stored("target", &UIDragResize::target)
        .Stored("pivot", &UIDragResize::pivot)
        .Method("OnPress", &UIDragResize::OnPress)
        .Method("OnDrag", &UIDragResize::OnDrag);
}

namespace {

constexpr float kDragSlowing = 9, kDragSpring = 13;  ///< as scroll views have them
constexpr float kDragRest = 0.1f;                    ///< pixels

}  // namespace

// ---- Moving ----

void UIDragObject::OnPress(bool isPressed) {
    // A release comes through here too. It leaves isMoving_ set, so that LateUpdate can glide on
    // and spring back.
    isPressed_ = isPressed && IsEnabled();
    if (!isPressed_) return;
    isMoving_ = true;
    momentum_ = {};
    core::Ask<NodeSprings>().Stop(Target().GetNode());
}

void UIDragObject::OnDrag(Vector2 delta) {
    if (!isPressed_) return;
    // Adds 0.35 * 0.67 of the step, so 10 pixels give about 2.3. Without a drag effect momentum
    // stays zero and the glide ends in the first frame after the release.
    if (dragEffect != DragEffect::eNone) momentum_ = engine::Lerp(momentum_, momentum_ + delta * 0.35f, 0.67f);
    MoveBy(delta);
}

void UIDragObject::LateUpdate() {
    if (!isMoving_) return;
    // Runs while the finger is down as well, with the way thrown away: the momentum fades under a
    // resting finger, which then flings nothing when it lifts.
    const Vector2 way = UIMath::DampenVelocity(momentum_, kDragSlowing, RealTime::deltaTime());
    if (isPressed_) return;
    MoveBy(way);
    if (momentum_.Magnitude() > kDragRest) return;
    isMoving_ = false;
    if (dragEffect == DragEffect::eMomentumAndSpring) SpringBack();
}

void UIDragObject::OnDisable() {
    isPressed_ = isMoving_ = false;
}

void UIDragObject::MoveBy(Vector2 pixels) {
    const engine::Camera* camera = UITools::FindCameraForLayer(Target().GetNode().layer);
    if (!camera || pixels == Vector2{}) return;
    // Goes through the screen and keeps the depth there, so the target stays under the finger at
    // whatever distance it lies.
    const Vector3 place = camera->WorldToScreenPoint(Target().Position());
    Target().SetPosition(camera->ScreenToWorldPoint(place + Vector3{pixels.x, pixels.y, 0}));
}

void UIDragObject::SpringBack() {
    if (UIPanel* panel = UIPanel::Find(Target())) panel->ConstrainTargetToBounds(Target(), false);
}

// ---- Moving a camera ----

void UIDraggableCamera::MoveBy(Vector2 pixels) {
    const auto* camera = Target().GetNode().GetComponent<engine::Camera>();
    if (!camera || pixels == Vector2{}) return;
    const float depth = UITools::MiddleDepth(*camera);
    // The difference of two converted points leaves the pure way, without the camera's own
    // position in it.
    const Vector3 way =
        camera->ScreenToWorldPoint({pixels.x, pixels.y, depth}) - camera->ScreenToWorldPoint({0, 0, depth});
    // The camera goes against the finger, which makes the picture go with it.
    Target().SetPosition(Target().Position() - way);
}

void UIDraggableCamera::SpringBack() {
    engine::Transform& eye = Target();
    const auto* camera = eye.GetNode().GetComponent<engine::Camera>();
    if (!camera || !content) return;
    const engine::Bounds all = UIMath::CalculateRelativeWidgetBounds(&eye, content.Get());
    const FourPoints seen = UITools::GetWorldCorners(*camera, UITools::MiddleDepth(*camera), &eye);
    const Vector3 min = all.Min(), max = all.Max();
    const Vector2 out =
        UIMath::ComputeConstrainOffset({min.x, min.y}, {max.x, max.y}, {seen[0].x, seen[0].y}, {seen[2].x, seen[2].y});
    if (out == Vector2{}) return;
    // The offset would bring the content into view, so the camera takes its negative. It was
    // measured in the camera's own space and has to be scaled and turned before it can be added to
    // a local position.
    const Vector3 way = eye.LocalRotation() * engine::Scale(eye.LocalScale(), {-out.x, -out.y, 0});
    core::Ask<NodeSprings>().Begin(eye.GetNode(), eye.LocalPosition() + way, kDragSpring);
}

// ---- Resizing ----

UIWidget* UIDragResize::Target() const {
    return target ? target.Get() : GetNode().GetComponent<UIWidget>();
}

void UIDragResize::OnPress(bool isPressed) {
    const UIWidget* widget = Target();
    if (!isPressed || !widget) return;
    way_ = {};
    startWidth_ = widget->width();
    startHeight_ = widget->height();
}

void UIDragResize::OnDrag(Vector2 delta) {
    UIWidget* widget = Target();
    if (!widget || !IsEnabled() || pivot == Pivot::eCenter) return;
    way_ += delta * UIRoot::GetPixelSizeAdjustmentOf(GetNode());
    // From the size that it has by now: a limit may have held it back, and the side still goes with the finger.
    const float column = static_cast<int>(pivot) % 3 == 0 ? -1.0f : 1.0f,
                row = pivot >= Pivot::eBottomLeft ? -1.0f : 1.0f;
    // Passes what is still to grow: with the finger 30 units to the right and the width already 20
    // larger, 10 remain. On a side with column -1, a way of -30 leaves -10.
    UIMath::ResizeFromPivot(*widget, pivot, way_.x - column * static_cast<float>(widget->width() - startWidth_),
                            way_.y - row * static_cast<float>(widget->height() - startHeight_));
}

}  // namespace ui
