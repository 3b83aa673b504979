/*
 * Turns the drag of one finger into a direction and a rate from 0 to 1. ClickBegin notes the place
 * and the finger, TouchDragProcess begins the drag and moves the thumb, and ResetIfRelease puts
 * the stick away. These static calls go to inst, the joystick that started last, and do nothing
 * without one. Between drags the stick stays active but out of sight, until a timer deactivates
 * it.
 */
#include "ui/joystick/Joystick.h"

#include <utility>

#include "client/events/TimerManager.h"
#include "engine/render/Camera.h"
#include "platform/phone/ScreenAdapter.h"
#include "render/camera/RenderSystemManager.h"
#include "ui/input/UICamera.h"
#include "ui/sprite/UISprite.h"

namespace ui {
namespace {

using client::TimerManager;
using engine::Vector2;
using engine::Vector3;

constexpr Vector3 kOutOfSight{0, 5000, 0};
constexpr int kStaysActive = 180'000;  ///< milliseconds

// Without a main camera the point comes back unchanged.
Vector3 ToWorld(Vector3 point) {
    const engine::Camera* camera = UICamera::mainCamera();
    return camera ? camera->ScreenToWorldPoint(point) : point;
}

}  // namespace

ENGINE_DEFINE(Joystick, StreamDataBehaviour, "CCore.Joystick.Joystick") {
    type.Stored("parentTrans", &Joystick::parentTrans)
        .Stored("texArea", &Joystick::texArea)
        .Stored("texTouch", &Joystick::texTouch)
        .Stored("radiusPixel", &Joystick::radiusPixel);
}

void Joystick::Start() {
    inst = this;
    GetTransform().SetLocalPosition(kOutOfSight);
}

void Joystick::OnDestroy() {
    // Otherwise the timer could still call Hide on a destroyed joystick.
    TimerManager::Instance->KillTimer(hideTimer_);
    // A joystick that started later may have taken over inst, and then it stays.
    if (inst.Get() == this) inst = nullptr;
}

// ---- Touches ----

void Joystick::ClickBegin(Vector3 point, int fingerId) {
    if (!inst) return;
    inst->beginPoint_ = point;
    inst->fingerId_ = fingerId;
}

void Joystick::TouchDragProcess(Vector3 point, int fingerId) {
    if (!inst || fingerId != inst->fingerId_) return;
    const engine::Rect area = platform::ScreenAdapter::safeArea;
    if (!inst->isDragging_) {
        // Tested until the drag has begun; from then on the finger may move anywhere.
        if (point.x < area.x || point.x > area.width) return;
        inst->BeginDrag();
    }
    inst->Drag(point);
}

void Joystick::SetPos() {
    // Shows the stick at the last noted place before the finger moves. The drag counts as begun,
    // so TouchDragProcess no longer tests the area.
    if (inst) inst->BeginDrag();
}

void Joystick::ResetIfRelease(int fingerId) {
    if (inst && fingerId == inst->fingerId_) inst->Reset();
}

void Joystick::BeginDrag() {
    // Stops a pending Hide, which would deactivate the stick during the drag, and leaves -1 for no
    // timer.
    TimerManager::Instance->KillTimer(std::exchange(hideTimer_, -1));
    if (!GetNode().ActiveInHierarchy()) GetNode().SetActive(true);
    isDragging_ = true;
    const Vector3 place = ToWorld(beginPoint_);
    GetTransform().SetLocalPosition(parentTrans ? parentTrans->InverseTransformPoint(place) : place);
}

void Joystick::Drag(Vector3 point) {
    Vector3 offset = GetTransform().InverseTransformPoint(ToWorld(point));
    // Keeps the thumb inside the circle. With a radius of 100, an offset of (300, 400) has length
    // 500 and becomes (60, 80), so the direction is (0.6, 0.8) and the rate 1.
    if (offset.Magnitude() > radiusPixel) offset = offset.Normalized() * radiusPixel;
    thumb_ = {offset.x, offset.y};
    moveDir_ = thumb_.Normalized();
    moveRate_ = radiusPixel > 0 ? thumb_.Magnitude() / radiusPixel : 0;
    if (texTouch) texTouch->GetTransform().SetLocalPosition(offset);
    if (texArea) texArea->GetTransform().SetLocalEulerAngles({0, 0, -AngleOffset(moveDir_.x, moveDir_.y)});
}

void Joystick::Reset() {
    GetTransform().SetLocalPosition(kOutOfSight);
    fingerId_ = -1;
    isDragging_ = false;
    thumb_ = moveDir_ = {};
    if (texTouch) texTouch->GetTransform().SetLocalPosition({});
    // The old timer goes first, so that one Hide at most is pending. It comes after 180 seconds
    // without a new drag.
    TimerManager::Instance->KillTimer(hideTimer_);
    hideTimer_ = TimerManager::Instance->AddTimer({this, &Joystick::Hide}, kStaysActive, 1);
}

void Joystick::Hide() {
    // This timer has run out, so its number mustn't be killed later.
    hideTimer_ = -1;
    GetNode().SetActive(false);
}

// ---- Where it points ----

float Joystick::AngleOffset(float x, float y) {
    // The angle lies between 0 and 180 and doesn't tell left from right, so the sign of x does:
    // (1, 0) gives 90 and (-1, 0) gives 360 - 90 = 270.
    const float angle = engine::Angle(engine::kUp, Vector3{x, y, 0});
    return x < 0 ? 360 - angle : angle;
}

Vector3 Joystick::GetMoveDir() {
    const Vector2 direction = GetDirXY();
    const render::RenderSystemManager* render = render::RenderSystemManager::Instance;
    if (!render || direction == Vector2()) return {};
    // Turns the direction from the camera's space into the world's. MultiplyVector leaves out the
    // camera's position, which has no meaning for a direction.
    return render->GetCameraToWorldMatrix(core::WorldType::eTrueWorld)
        .MultiplyVector({direction.x, direction.y, 0})
        .Normalized();
}

}  // namespace ui
