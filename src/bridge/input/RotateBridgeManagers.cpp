/*
 * Two gestures that turn things by the pointer, built on the registrations and the step of
 * Gestures. A listener on the node finds its registration, stores where the pointer and the angle
 * began, and starts Step. Step compares the pointer with that beginning and not with the last
 * frame, so errors don't add up. The figure's angle goes to its script manager directly, the
 * dial's through LuaCallbackQueue.
 */
#include "bridge/input/RotateBridgeManagers.h"

#include <cmath>

#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UIEventListener.h"

namespace bridge {

using engine::Node;
using engine::Vector2;
using script::CsCallLuaMgr;
using script::LuaCallbackQueue;

namespace {

/// Stores where the pointer is. False where it hasn't moved.
template <class Manager>
bool FollowPointer() {
    const Vector2 pointer = detail::PointerOnScreen();
    const int x = static_cast<int>(pointer.x), y = static_cast<int>(pointer.y);
    // Both are whole pixels, so comparing them exactly is enough. Stop sets the stored place to 0,
    // 0, so the first look after it counts as a move unless the pointer is in that corner.
    if (x == Manager::lastMouseX && y == Manager::lastMouseY) return false;
    Manager::lastMouseX = x, Manager::lastMouseY = y;
    return true;
}

}  // namespace

// ---- Figures ----

int RoleRotateBridgeManager::RegDrag(int findId, int index, float angle) {
    const auto info = std::make_shared<RoleRotateInfo>();
    // Counting starts at 1, which leaves 0 to mean no registration.
    info->idx = ++idx;
    info->pressObject = &detail::PartOf(findId, index);
    UpdateDragDic(info->idx, info);
    startAngle = angle;
    ui::UIEventListener::Get(*info->pressObject).RegistOnPress(&OnPress);
    return info->idx;
}

void RoleRotateBridgeManager::UnregDrag(int index) {
    if (index == currentDragIdx) DoEndDragHandler();
    DragDic()->erase(index);
}

void RoleRotateBridgeManager::OnPress(Node* node, bool isPressed, int) {
    const int index = FindIndex(node);
    // A release is ignored: the gesture goes on until a script ends it or Step finds something
    // gone.
    if (!isPressed || currentDragIdx != 0 || index == 0) return;
    // Takes the place of the angle that RegDrag stored.
    startAngle = CsCallLuaMgr::GetDirection(index);
    currentDragIdx = index;
    curData = Find(index);
    const Vector2 pointer = detail::PointerOnScreen();
    beginX = static_cast<int>(pointer.x), beginY = static_cast<int>(pointer.y);
    Run(&Step);
}

void RoleRotateBridgeManager::Step() {
    if (!curData || !curData->pressObject || !Find(currentDragIdx)) return DoEndDragHandler();
    if (!FollowPointer<RoleRotateBridgeManager>()) return;
    // Begun at x 400 with 90 degrees, a pointer at x 385 gives 90 + 15 = 105.
    CsCallLuaMgr::RoleRotateMgrInstRotate(curData->idx,
                                          engine::Saturate<int>(startAngle + static_cast<float>(beginX - lastMouseX)));
}

// ---- Dials ----

int RoundRotateBridgeManager::RegDrag(int findId, int index, int targetFindId, int targetIndex, float radius,
                                      bool vertical, int rotateCallback, int startCallback, int endCallback) {
    // The number is spent even where 0 is returned, so indices can have gaps.
    const int number = ++idx;
    if (!core::Ask<core::TemplateProxy>().HasBinder(findId)) return 0;
    const auto info = std::make_shared<RoundRotateInfo>();
    info->pressObject = &detail::PartOf(findId, index);
    info->target = &detail::PartOf(targetFindId, targetIndex);
    info->radius = radius;
    info->top = vertical;
    info->idx = number;
    info->callbackId = rotateCallback;
    info->startCallbackId = startCallback;
    info->endCallbackId = endCallback;
    UpdateDragDic(number, info);
    ui::UIEventListener::Get(*info->pressObject).AddDragListener(&OnDrag);
    return number;
}

void RoundRotateBridgeManager::UnregDrag(int index) {
    // Ends the gesture before the entry is erased, since the end callback is read from that entry.
    if (index == currentDragIdx) DoEndDragHandler();
    const InfoPtr info = Find(index);
    if (!info) throw engine::ArgumentError("no dial is registered as " + std::to_string(index));
    DragDic()->erase(index);
    // Registrations of one node share its listener, so it stays until the last of them is erased.
    if (info->pressObject && FindIndex(info->pressObject.Get()) == 0)
        ui::UIEventListener::Get(*info->pressObject).RemoveDragListener(&OnDrag);
}

void RoundRotateBridgeManager::Clear() {
    DoEndDragHandler();
    DragDic()->clear();
}

void RoundRotateBridgeManager::DoEndDragHandler() {
    // Fetched before Stop, which sets currentDragIdx to 0.
    const InfoPtr info = Find(currentDragIdx);
    Stop();
    if (info && info->endCallbackId != 0) LuaCallbackQueue::AddIntIntCallback(info->endCallbackId, 0, 0);
}

void RoundRotateBridgeManager::OnDrag(Node* node, Vector2, int) {
    // While a gesture runs this gives 0, an index that RegDrag doesn't hand out, so further drag
    // events change nothing.
    const int index = currentDragIdx == 0 ? FindIndex(node) : 0;
    const InfoPtr info = Find(index);
    if (!info || !info->target) return;
    currentDragIdx = index;
    // Called for what it stores: the beginning is the pointer's present place, so Step reports
    // nothing until it moves.
    FollowPointer<RoundRotateBridgeManager>();
    beginX = lastMouseX, beginY = lastMouseY;
    beginTargetRZ = info->target->GetTransform().LocalEulerAngles().z;
    Run(&Step);
    if (info->startCallbackId != 0) LuaCallbackQueue::AddIntIntCallback(info->startCallbackId, 0, 0);
}

// With a radius of 100, a way of 50 gives 30 degrees, 150 gives 90 + 30 = 120, and 200 or more
// gives 180; a negative way mirrors this. A radius of 0 never reaches the division and gives a
// half turn.
float RoundRotateBridgeManager::AngleFor(float way, float radius) {
    const float length = std::abs(way);
    float angle = 180;
    if (length < radius)
        angle = std::asin(length / radius) * engine::kRadToDeg;
    else if (length < 2 * radius)
        angle = 90 + std::asin((length - radius) / radius) * engine::kRadToDeg;
    return way < 0 ? -angle : angle;
}

void RoundRotateBridgeManager::Step() {
    const InfoPtr info = Find(currentDragIdx);
    if (!info || !info->target) return DoEndDragHandler();
    if (!FollowPointer<RoundRotateBridgeManager>() || info->callbackId == 0) return;
    const int way = info->top ? lastMouseY - beginY : lastMouseX - beginX;
    const float now = info->target->GetTransform().LocalEulerAngles().z;
    // Begun at 20 degrees, with a way worth 30 and the target now at 35, the scripts get 20 + 30 -
    // 35 = 15 still to turn, and 35.
    LuaCallbackQueue::AddButtonClickCallback(
        info->callbackId, AngleFor(static_cast<float>(way), info->radius) + beginTargetRZ - now, now);
}

}  // namespace bridge
