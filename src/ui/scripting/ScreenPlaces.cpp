/*
 * Converts places between the scene, the screen and the interface, and keeps the screen's fitting
 * values. A scene point goes through the main camera to a screen point, from there through
 * UICamera's camera into the interface's world, and last into the local space of a part or layer.
 * Pointer places join that path at the screen point. Conversions through a camera throw if it is
 * missing, unless the method tests for it beforehand.
 */
#include <cmath>

#include "engine/host/Input.h"
#include "engine/log/Error.h"
#include "engine/render/Camera.h"
#include "platform/phone/ScreenAdapter.h"
#include "ui/input/UICamera.h"
#include "ui/scripting/UIUtilBridge.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/PartRules.h"

/// The part of UIUtilBridge that deals with places.
namespace ui {
namespace {

using engine::Transform;
using engine::Vector3;
using platform::ScreenAdapter;

Transform& Place(UIUtilBridge::Part part) {
    return NeedPart(part.findId, part.index, PartRules::kResource).GetTransform();
}

engine::Camera& Need(engine::Camera* camera) {
    if (!camera) throw engine::NullReferenceError("Camera");
    return *camera;
}

Vector3 ToInterface(Vector3 screenPoint) {
    return Need(UICamera::mainCamera()).ScreenToWorldPoint(screenPoint);
}

/// Where the interface's camera shows what the player's shows there.
Vector3 FromScene(Vector3 world) {
    // Kept in the shared worldPos, which the next conversion overwrites.
    UIUtilBridge::worldPos = world;
    const Vector3 seen = Need(engine::Camera::Main()).WorldToScreenPoint(world);
    // Only x and y go on. The depth seen by the scene's camera is replaced by 0, so near and far
    // points on the same pixel give the same place.
    return ToInterface({seen.x, seen.y, 0});
}

}  // namespace

// ---- The screen ----

void UIUtilBridge::SetUseNotchView(bool useNotch, bool editorTestAnchor) {
    UseNotchView = useNotch;
    _EditorTestAnchor = editorTestAnchor;
    UIShowFacade::Instance->SetUseNotchView();
}

void UIUtilBridge::SetFitWidthHeight(float width, float height, float rate) {
    ScreenAdapter::fitResolutionWidth = width;
    ScreenAdapter::fitResolutionHeight = height;
    // A rate of zero or less keeps the present aspect. All values are set before
    // UpdateScreenSizes, which gets no arguments.
    if (rate > 0) ScreenAdapter::designAspect = rate;
    ScreenAdapter::UpdateScreenSizes();
    UIShowFacade::Instance->SetUseNotchView();
}

int UIUtilBridge::GetScreenWidth() {
    // Measures the safe area, not the whole screen, and drops the fraction.
    return static_cast<int>(ScreenAdapter::safeArea.width);
}
int UIUtilBridge::GetScreenHeight() {
    return static_cast<int>(ScreenAdapter::safeArea.height);
}
float UIUtilBridge::GetLeftAdpateAnchor() {
    return UIShowFacade::Instance->leftAdaptNode->GetTransform().LocalPosition().x;
}
float UIUtilBridge::GetRightAdpateAnchor() {
    return UIShowFacade::Instance->rightAdaptNode->GetTransform().LocalPosition().x;
}

// ---- From the scene to the interface ----

Vector3 UIUtilBridge::WorldToUILocalPosRelative(Vector3 world, Part reference) {
    return Place(reference).InverseTransformPoint(FromScene(world));
}

// The place is counted in the reference's space but set in that of the target's parent, so the two
// spaces have to agree, as when the reference is that parent.
void UIUtilBridge::WorldToUILocalPosByGo(Vector3 world, Part reference, Part target) {
    Place(target).SetLocalPosition(WorldToUILocalPosRelative(world, reference));
}

void UIUtilBridge::WorldToUILocalPosByGoInHeadPanel(Vector3 world, Part target, int layer) {
    // Without the interface's camera the target stays where it is instead of the call throwing.
    // The scene's camera is still required.
    if (!UICamera::mainCamera()) return;
    const Transform* space = UIShowFacade::Instance->GetLayer(layer);
    const Vector3 place = FromScene(world);
    Place(target).SetLocalPosition(space ? space->InverseTransformPoint(place) : Vector3());
}

// x and y are counted in the part's own space, not in the world. For a part at (100, 50) in the
// layer, neither turned nor scaled, (10, 0) gives (110, 50). A missing part or layer gives zero.
Vector3 UIUtilBridge::WorldPosToLayoutLocalPos(float x, float y, Part part, int layer) {
    const Node* node = FindPart(part.findId, part.index, PartRules::kResource);
    const Transform* space = UIShowFacade::Instance->GetLayer(layer);
    return node && space ? space->InverseTransformPoint(node->GetTransform().TransformPoint({x, y, 0})) : Vector3();
}

// Takes x and y as interface world coordinates, so no camera is involved.
Vector3 UIUtilBridge::WorldPosToLayoutLocalPosQuick(float x, float y, int layer) {
    worldPos = {x, y, 0};
    const Transform* space = UIShowFacade::Instance->GetLayer(layer);
    return space ? space->InverseTransformPoint(worldPos) : Vector3();
}

// ---- The pointer ----

Vector3 UIUtilBridge::GetMousePosition() {
    const engine::Vector2 place = engine::Input::MousePosition();
    return {place.x, place.y, 0};
}

// Uses the place of the last click, not where the pointer is now.
Vector3 UIUtilBridge::GetMouseWorldPos() {
    const engine::Vector2 place = UICamera::lastClickPosition();
    return ToInterface({place.x, place.y, 0});
}

// The result is in the space of the part's parent, so it can serve as the part's local position.
// Without a parent it stays a world place.
Vector3 UIUtilBridge::GetRelateMousePiont(int findId, int index) {
    const Transform* parent = NeedPart(findId, index, PartRules::kInSlot).GetTransform().Parent();
    const Vector3 place = ToInterface(GetMousePosition());
    return parent ? parent->InverseTransformPoint(place) : place;
}

// ---- Numbers ----

float UIUtilBridge::AngleOffset(float x1, float y1, float x2, float y2) {
    const float difference =
        std::abs(engine::Angle(engine::kRight, {x1, y1, 0}) - engine::Angle(engine::kRight, {x2, y2, 0}));
    // Folds the difference into 0..90, so opposite directions count as the same line: 170 and 10
    // degrees differ by 160, which gives 20.
    return difference > 90 ? 180 - difference : difference;
}

Vector3 UIUtilBridge::Vector3Rotate(Vector3 vector, Vector3 axis, float degrees) {
    return engine::Quaternion::AngleAxis(degrees, axis) * vector;
}

// Each axis is tested alone and exactly 5 is still near: from (0, 0), (5, 5) is no change but (6,
// 0) is.
bool UIUtilBridge::IsLocChange(float x1, float y1, float x2, float y2) {
    constexpr float kNearby = 5;
    return std::abs(x1 - x2) > kNearby || std::abs(y1 - y2) > kNearby;
}

}  // namespace ui
