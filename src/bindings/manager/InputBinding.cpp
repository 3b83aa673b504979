// Fingers, the pointer, and what can be dragged and turned with them.
#include <optional>

#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/input/DragBridgeManager.h"
#include "bridge/input/RotateBridgeManagers.h"
#include "bridge/input/TouchStateBridgeManager.h"
#include "core/input/TouchManager.h"
#include "core/log/Errors.h"
#include "engine/render/Camera.h"
#include "render/camera/RenderSystemManager.h"
#include "script/binder/ScriptManual.h"
#include "ui/input/UICamera.h"

namespace bindings {

namespace {

using bridge::DragBridgeManager;
using bridge::RoleRotateBridgeManager;
using bridge::RoundRotateBridgeManager;
using core::TouchManager;
using engine::Camera;
using engine::Vector2;
using engine::Vector3;
using ui::UICamera;

// ---- Drags ----

/// The state that all managers of gestures have.
template <class Manager>
void BindGestures(script::Class<Manager>& c) {
    // The template takes the address of each member below, so a manager that lacks one fails to
    // compile here. UpdateDragDic and Clear stay with the callers, as just two of the three
    // managers bind them.
    c.fn("UnregDrag", &Manager::UnregDrag);
    c.fn("DoEndDragHandler", &Manager::DoEndDragHandler);
    c.ctor();
    c.var("currentDragIdx", &Manager::currentDragIdx);
    c.var("beginX", &Manager::beginX).var("beginY", &Manager::beginY);
    c.var("lastMouseX", &Manager::lastMouseX).var("lastMouseY", &Manager::lastMouseY);
    c.var("idx", &Manager::idx).var("loopId", &Manager::loopId);
    // Bound through a lambda, so the dictionary is asked for when a script reads the property and
    // not while binding. No setter is given.
    c.prop("DragDic", [] { return Manager::DragDic(); });
}

// Registers the three managers of gestures. Each opens its class, adds the functions that are its
// own, lets BindGestures add the common ones, then adds the fields that describe its kind of drag,
// such as a start position or a start angle. RegDrag is bound by each of them because its
// parameters can differ.
void BindDrags(script::Binder& binder) {
    auto drag = binder.cls<DragBridgeManager>("luaBridge.manager.DragBridgeManager");
    drag.fn("RegDrag", &DragBridgeManager::RegDrag);
    drag.fn("UpdateDragDic", &DragBridgeManager::UpdateDragDic);
    drag.fn("Clear", &DragBridgeManager::Clear);
    drag.fn("StartDrag", &DragBridgeManager::StartDrag);
    drag.fn("EqualToZero", &DragBridgeManager::EqualToZero);
    BindGestures(drag);
    drag.var("beginTargetX", &DragBridgeManager::beginTargetX).var("beginTargetY", &DragBridgeManager::beginTargetY);

    auto role = binder.cls<RoleRotateBridgeManager>("luaBridge.manager.RoleRotateBridgeManager");
    role.fn("RegDrag", &RoleRotateBridgeManager::RegDrag);
    BindGestures(role);
    role.var("startAngle", &RoleRotateBridgeManager::startAngle).var("curData", &RoleRotateBridgeManager::curData);

    auto round = binder.cls<RoundRotateBridgeManager>("luaBridge.manager.RoundRotateBridgeManager");
    // The three zeros line up with the last three parameters, which the names below call onTurn,
    // onStart and onEnd: a script that leaves one out passes 0 for it.
    round.fn("RegDrag", &RoundRotateBridgeManager::RegDrag, 0, 0, 0);
    // Nine names, in the order of the parameters of RegDrag. The path has to match the class name
    // given to cls and the function name given to fn; a parameter added or moved in C++ needs the
    // same change here.
    script::NameArguments("luaBridge.manager.RoundRotateBridgeManager.RegDrag",
                          "window part targetWindow targetPart radius isVertical onTurn onStart onEnd");
    round.fn("UpdateDragDic", &RoundRotateBridgeManager::UpdateDragDic);
    round.fn("Clear", &RoundRotateBridgeManager::Clear);
    BindGestures(round);
    round.var("beginTargetRZ", &RoundRotateBridgeManager::beginTargetRZ);
}

// ---- Fingers ----

struct TouchBridgeManager {};

// Hands scripts a copy of the finger's path, so the list they hold doesn't change with later
// touches. A finger without a path raises an error that carries its number, which keeps it apart
// from a path that is empty.
std::vector<Vector2> GetFingerIDkPathPots(int finger) {
    const auto* path = bridge::ServiceOf<TouchManager>().GetFingerIDkPathPots(finger);
    if (!path) throw core::OutOfRangeError(std::to_string(finger));
    return *path;
}

// TouchManager's handlers come in five kinds (touch, end, one end, move, stationary), each with
// Add, Remove and Clear. The quoted names are what scripts call, so their spelling has to stay as
// it is even if a C++ method is renamed.
void BindTouches(script::Binder& binder) {
    auto c = binder.cls<TouchBridgeManager>("luaBridge.manager.TouchBridgeManager");
    c.fn("GetFingerIDkPathPots", &GetFingerIDkPathPots);
    c.fn("AddMutilTouchEndHandler", OnService<&TouchManager::AddMutilTouchEndHandler>);
    c.fn("RemoveMutilTouchEndHandler", OnService<&TouchManager::RemoveMutilTouchEndHandler>);
    c.fn("ClearMutilTouchEndHandler", OnService<&TouchManager::ClearMutilTouchEndHandler>);
    c.fn("AddMutilTouchHandler", OnService<&TouchManager::AddMutilTouchHandler>);
    c.fn("RemoveMutilTouchHandler", OnService<&TouchManager::RemoveMutilTouchHandler>);
    c.fn("ClearMutilTouchHandler", OnService<&TouchManager::ClearMutilTouchHandler>);
    c.fn("AddMutilTouchOneEndHandler", OnService<&TouchManager::AddMutilTouchOneEndHandler>);
    c.fn("RemoveMutilTouchOneEndHandler", OnService<&TouchManager::RemoveMutilTouchOneEndHandler>);
    c.fn("ClearMutilTouchOneEndHandler", OnService<&TouchManager::ClearMutilTouchOneEndHandler>);
    c.fn("AddMutilTouchMoveHandler", OnService<&TouchManager::AddMutilTouchMoveHandler>);
    c.fn("RemoveMutilTouchMoveHandler", OnService<&TouchManager::RemoveMutilTouchMoveHandler>);
    c.fn("ClearMutilTouchMoveHandler", OnService<&TouchManager::ClearMutilTouchMoveHandler>);
    c.fn("AddMutilTouchStationaryHandler", OnService<&TouchManager::AddMutilTouchStationaryHandler>);
    c.fn("RemoveMutilTouchStationaryHandler", OnService<&TouchManager::RemoveMutilTouchStationaryHandler>);
    c.fn("ClearMutilTouchStationaryHandler", OnService<&TouchManager::ClearMutilTouchStationaryHandler>);
    c.ctor();

    using bridge::TouchStateBridgeManager;
    auto states = binder.cls<TouchStateBridgeManager>("luaBridge.manager.TouchStateBridgeManager");
    states.fn("AutoRegTouchState", &TouchStateBridgeManager::AutoRegTouchState, 0);
    states.fn("UnRegTouchState", &TouchStateBridgeManager::UnRegTouchState);
    states.fn("GetCallbackIdByHandleId", &TouchStateBridgeManager::GetCallbackIdByHandleId);
    states.ctor();
}

// ---- The interface's cameras ----

struct UICameraBridgeManager {};

// The event position has no depth, so z is 0. As the converters below read z as the distance from
// the camera, a script has to put in its own distance before it turns this into a point of the
// world.
Vector3 LastEventPosition() {
    const Vector2 place = UICamera::lastEventPosition();
    return {place.x, place.y, 0};
}
// No value means that nothing is hovered, which differs from a hovered object whose name is empty.
std::optional<std::string> GetHoveredObjectName() {
    const engine::Node* object = UICamera::hoveredObject();
    if (!object) return {};
    return object->name;
}
// True just for the very object that FindPart returns: hovering its child or its parent gives
// false. The check for null comes first because, with no such part and nothing hovered, two null
// pointers would compare equal and give true.
bool CheckHoveredObjectIs(int findId, int index) {
    const engine::Node* object = ui::FindPart(findId, index, ui::PartRules::kContainer);
    return object && UICamera::hoveredObject() == object;
}

// This and SceneCamera share one signature so that either can be the find argument of Convert.
Camera* InterfaceCamera() {
    return UICamera::mainCamera();
}
// Gives null while there is no RenderSystemManager, and leaves it to Convert to turn that into an
// error.
Camera* SceneCamera() {
    auto* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetMainCamera() : nullptr;
}

/// Points on the screen are pixels, with the distance from the camera as z.
template <Camera* (*find)(), Vector3 (Camera::*convert)(Vector3) const>
Vector3 Convert(Vector3 point) {
    // The camera is looked up on each call, so a change of the main camera needs no new binding.
    const Camera* camera = find();
    if (!camera) throw engine::NullReferenceError("Camera");
    return (camera->*convert)(point);
}
// Overwrites the three numbers with the converted point. The result is kept apart until convert
// has returned, so a missing camera throws before x, y or z has changed.
template <Vector3 (*convert)(Vector3)>
void InPlace(float& x, float& y, float& z) {
    const Vector3 point = convert({x, y, z});
    x = point.x, y = point.y, z = point.z;
}

void BindCameras(script::Binder& binder) {
    auto c = binder.cls<UICameraBridgeManager>("luaBridge.manager.UICameraBridgeManager");
    c.fn("IsOverUI", &UICamera::isOverUI);
    c.fn("IsOverUIFinger", &UICamera::IsOverUIFinger);
    // currentTouch, lastWorldPosition and currentTouchID are plain variables. The lambdas read
    // them at the time of the call; passing their values here would freeze them at binding.
    c.fn("ExistCurrentTouch", [] { return UICamera::currentTouch != nullptr; });
    c.fn("LastWorldPosition", [] { return UICamera::lastWorldPosition; });
    c.fn("LastEventPosition", &LastEventPosition);
    c.fn("CurrentTouchID", [] { return UICamera::currentTouchID; });
    c.fn("GetHoveredObjectName", &GetHoveredObjectName);
    c.fn("CheckHoveredObjectIs", &CheckHoveredObjectIs);

    // Two cameras times two directions. Names without a digit use the interface's camera, names
    // with a 2 the scene's. Each is bound twice: through Loose, and with XYZ at the end through
    // InPlace. So WorldToScreenPoint2XYZ runs InPlace, then Convert with SceneCamera, then
    // Camera::WorldToScreenPoint. The pointers are constexpr because they serve as template
    // arguments below.
    constexpr auto toScreen = &Convert<&InterfaceCamera, &Camera::WorldToScreenPoint>;
    constexpr auto toScreen2 = &Convert<&SceneCamera, &Camera::WorldToScreenPoint>;
    constexpr auto toWorld = &Convert<&InterfaceCamera, &Camera::ScreenToWorldPoint>;
    constexpr auto toWorld2 = &Convert<&SceneCamera, &Camera::ScreenToWorldPoint>;
    c.fn("WorldToScreenPoint", Loose<toScreen>).fn("WorldToScreenPointXYZ", &InPlace<toScreen>);
    c.fn("WorldToScreenPoint2", Loose<toScreen2>).fn("WorldToScreenPoint2XYZ", &InPlace<toScreen2>);
    c.fn("ScreenToWorldPoint", Loose<toWorld>).fn("ScreenToWorldPointXYZ", &InPlace<toWorld>);
    c.fn("ScreenToWorldPoint2", Loose<toWorld2>).fn("ScreenToWorldPoint2XYZ", &InPlace<toWorld2>);
    c.ctor();
}

}  // namespace

// The three groups register different classes, and none uses what another has registered.
void BindInput(script::Binder& binder) {
    BindDrags(binder);
    BindTouches(binder);
    BindCameras(binder);
}

}  // namespace bindings
