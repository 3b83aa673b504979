/*
 * Lets scripts register parts of the interface that can be dragged, and moves the target of the
 * one drag that is going on. RegDrag stores a DragInfo under a new index and listens for presses;
 * OnPress or StartDrag picks the index, and Begin notes where the pointer grips the target. Step
 * then makes the target follow the pointer and tells the scripts. currentDragIdx is shared by all
 * of this, and 0 means that nothing is being dragged.
 */
#include "bridge/input/DragBridgeManager.h"

#include <algorithm>
#include <cmath>

#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/render/Camera.h"
#include "engine/strings/Convert.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UIEventListener.h"
#include "ui/input/UICamera.h"

namespace bridge {

using engine::Node;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using script::LuaCallbackQueue;

namespace {

// As both limits of an axis it leaves that axis free. It is a power of two and so exact as a
// float, which is why Limit can compare with ==.
constexpr float kAnywhere = 2147483648.0f;
constexpr int kDeadZone = 10;

/// As the node sees it, in whole units.
Vector2 PointerFrom(const Transform& place) {
    const engine::Camera* camera = ui::UICamera::mainCamera();
    if (!camera) throw engine::NullReferenceError("Camera");
    const Vector2 pointer = detail::PointerOnScreen();
    // The pointer has no depth of its own, so it takes that of the node. The point found in the
    // world then lies at the same depth as the node before it is turned into the node's own space.
    const float depth = camera->WorldToScreenPoint(place.Position()).z;
    const Vector3 point = place.InverseTransformPoint(camera->ScreenToWorldPoint({pointer.x, pointer.y, depth}));
    // Cuts towards zero: 3.7 becomes 3 and -3.7 becomes -3.
    return {std::trunc(point.x), std::trunc(point.y)};
}

float Limit(float value, float least, float greatest) {
    if (least == kAnywhere && greatest == kAnywhere) return value;
    return value < least ? least : std::min(value, greatest);
}

}  // namespace

// `ids` holds the binder and part to press, the binder and part to move, the callback after a move
// and the one during it. `limits` holds the least x and y, then the greatest x and y. The result
// is the index for UnregDrag, or 0 if the first binder isn't there.
int DragBridgeManager::RegDrag(const std::vector<int>* ids, const std::vector<float>* limits) {
    if (!ids || ids->size() < 6 || !limits || limits->size() < 4)
        throw engine::ArgumentError("a drag needs six ids and four limits");
    // Taken before the binder is looked up, so a failed registration uses up a number too.
    const int index = ++idx;
    if (!core::Ask<core::TemplateProxy>().HasBinder(ids->at(0))) return 0;
    const auto info = std::make_shared<DragInfo>();
    info->pressObject = &detail::PartOf(ids->at(0), ids->at(1));
    info->target = &detail::PartOf(ids->at(2), ids->at(3));
    info->rect = {limits->at(0), limits->at(1), limits->at(2), limits->at(3)};
    info->idx = index;
    info->callbackId = ids->at(4);
    info->dragingCallbackId = ids->at(5);
    UpdateDragDic(index, info);
    ui::UIEventListener::Get(*info->pressObject).RegistOnPress(&OnPress);
    return index;
}

void DragBridgeManager::UnregDrag(int index) {
    // The drag is ended while its entry still exists, and only then is the entry erased.
    if (index == currentDragIdx) DoEndDragHandler();
    DragDic()->erase(index);
}

void DragBridgeManager::Clear() {
    DoEndDragHandler();
    DragDic()->clear();
}

void DragBridgeManager::OnPress(Node* node, bool isPressed, int) {
    // Releases are ignored here, and a second press can't take over a running drag.
    if (!isPressed || currentDragIdx != 0) return;
    currentDragIdx = FindIndex(node);
    if (currentDragIdx != 0) Begin();
}

void DragBridgeManager::StartDrag(int findId, int index) {
    if (const int found = FindIndex(&detail::PartOf(findId, index))) currentDragIdx = found;
    if (currentDragIdx != 0) Begin();
}

void DragBridgeManager::Begin() {
    const InfoPtr info = Find(currentDragIdx);
    if (!info || !info->target) return DoEndDragHandler();
    const Transform& target = info->target->GetTransform();
    beginTargetX = engine::Saturate<int>(target.LocalPosition().x);
    beginTargetY = engine::Saturate<int>(target.LocalPosition().y);
    // Measured in the target's own space, so this is the spot at which the target is held.
    const Vector2 pointer = PointerFrom(target);
    beginX = lastMouseX = engine::Saturate<int>(pointer.x);
    beginY = lastMouseY = engine::Saturate<int>(pointer.y);
    Run(&Step);
    Step();
}

void DragBridgeManager::Step() {
    const InfoPtr info = Find(currentDragIdx);
    if (!info || !info->target) return DoEndDragHandler();
    Transform& target = info->target->GetTransform();
    const Vector2 pointer = PointerFrom(target);
    // The target's space moves with it, so this is the way still to go and not the whole way since
    // the start. Held at 5 with the pointer now at 25, the way is 20; once the target has moved by
    // that, the pointer is at 5 again and the way is 0.
    const Vector3 way{pointer.x - static_cast<float>(beginX), pointer.y - static_cast<float>(beginY), 0};
    // Small ways are left to add up: the target stays until one axis reaches 10 units.
    if (std::abs(way.x) < kDeadZone && std::abs(way.y) < kDeadZone) return;

    const Vector3 before = target.LocalPosition();
    Vector3 after = before + target.LocalRotation() * engine::Scale(way, target.LocalScale());  // as the parent sees it
    // Four zeros mean no limits at all, not a target fixed at the origin.
    if (!EqualToZero(info->rect)) {
        after.x = Limit(after.x, info->rect.x, info->rect.z);
        after.y = Limit(after.y, info->rect.y, info->rect.w);
    }
    // Reports how far the target goes on each axis, without the direction and after the limits,
    // together with the pointer's place in the target's space before the move.
    if (info->dragingCallbackId != 0)
        LuaCallbackQueue::CallOnDragingNotification(info->dragingCallbackId, {std::abs(after.x - before.x), pointer.x},
                                                    {std::abs(after.y - before.y), pointer.y});
    // z becomes 0 with every move, whatever it was before.
    target.SetLocalPosition({after.x, after.y, 0});
    if (info->callbackId != 0) LuaCallbackQueue::AddIntIntCallback(info->callbackId, 0, 0);
}

}  // namespace bridge
