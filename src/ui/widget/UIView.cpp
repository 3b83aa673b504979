/*
 * Finds the camera that interface code measures against, gives the corners and sides of its
 * picture at a depth, and fits colliders to widgets. The camera is searched once and kept until
 * ForgetCamera or its end. Corners and sides both come from InFrontOf in world space, and
 * IntoSpace then takes them into the space asked for. AddWidgetCollider settles which kind of
 * collider a node has and leaves the fitting to UpdateWidgetCollider.
 */
#include "ui/widget/UIView.h"

#include "engine/host/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"
#include "ui/base/UIQuestions.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui::UITools {
namespace {

using engine::Camera;
using engine::Node;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;

engine::Handle<Camera> s_camera;  ///< of all layers

// A camera registered for the interface wins, then the main one if it draws the layer, then the
// first that does.
Camera* SearchCamera(int layer) {
    if (Camera* camera = core::Ask<UICameras>().FindForLayer(layer)) return camera;
    // Keeps the shift between 0 and 31, beyond which it would be undefined: layer 5 gives the mask
    // 32.
    auto draws = [mask = 1 << (layer & 31)](const Camera* camera) { return camera && (camera->cullingMask & mask); };
    if (Camera* main = Camera::Main(); draws(main)) return main;
    for (Camera* camera : Camera::All())
        if (draws(camera)) return camera;
    return nullptr;
}

FourPoints IntoSpace(FourPoints points, const Transform* space) {
    if (!space) return points;
    engine::Matrix4x4 matrix = space->WorldToLocalMatrix();
    for (Vector3& point : points) point = matrix.MultiplyPoint3x4(point);
    return points;
}

/// `places` run from -1 to 1 across the picture.
FourPoints InFrontOf(const Camera& camera, float depth, const Vector2 (&places)[4], Vector3 shift = {}) {
    FourPoints points;
    // A perspective camera takes places from 0 to 1, so -1 becomes 0 and 0 becomes 0.5. The shift
    // isn't used here.
    if (!camera.orthographic) {
        for (int i = 0; i < 4; ++i)
            points[i] = camera.ViewportToWorldPoint({(places[i].x + 1) / 2, (places[i].y + 1) / 2, depth});
        return points;
    }
    Vector2 screen = GetScreenSize();
    float height = camera.orthographicSize;
    // Half the width, as the size is half the height: size 1 with a full viewport on 1920 by 1080
    // gives about 1.78.
    float width = height * (screen.x / screen.y) * (camera.rect.width / camera.rect.height);
    const Transform& eye = camera.GetTransform();
    Vector3 origin = eye.Position() + shift;
    engine::Quaternion turn = eye.Rotation();
    for (int i = 0; i < 4; ++i) points[i] = origin + turn * Vector3{places[i].x * width, places[i].y * height, depth};
    return points;
}

struct Fit {
    Vector3 center, size;
};

// Corners 0 and 2 lie opposite each other, so their middle is the center and their difference the
// size. A node without a widget is measured by its bounds, made flat.
Fit FitTo(const Node& node, bool considerInactive) {
    if (const UIWidget* widget = node.GetComponent<UIWidget>()) {
        FourPoints corners = widget->GetLocalCorners();
        return {(corners[0] + corners[2]) * 0.5f, corners[2] - corners[0]};
    }
    engine::Bounds bounds = UIMath::CalculateRelativeWidgetBoundsSelf(&node.GetTransform(), considerInactive);
    return {bounds.center, {bounds.Size().x, bounds.Size().y, 0}};
}

void Update(engine::BoxCollider& collider, bool considerInactive) {
    Fit fit = FitTo(collider.GetNode(), considerInactive);
    const UIWidget* widget = collider.GetNode().GetComponent<UIWidget>();
    // A widget that draws only part of itself is hit only there. Dimensions of 0, 0, 50, 100 are
    // left, bottom, right and top, and give the center 25, 50 and the size 50, 100.
    if (widget && widget->drawRegion() != engine::Vector4{0, 0, 1, 1}) {
        engine::Vector4 drawn = widget->GetDrawingDimensions();
        fit = {{(drawn.x + drawn.z) / 2, (drawn.y + drawn.w) / 2, 0}, {drawn.z - drawn.x, drawn.w - drawn.y, 0}};
    }
    collider.center = fit.center;
    collider.size = fit.size;
}

/// The engine's flat box, or the light one.
template <class Box>
void UpdateFlat(Box& collider, bool considerInactive) {
    Fit fit = FitTo(collider.GetNode(), considerInactive);
    collider.offset = {fit.center.x, fit.center.y};
    collider.size = {fit.size.x, fit.size.y};
}

bool IsFlatLayer(int layer) {
    const UICameras& cameras = core::Ask<UICameras>();
    const Camera* camera = cameras.FindForLayer(layer);
    // Without a registered camera the layer isn't flat, so AddWidgetCollider gives the node a box
    // with depth.
    if (!camera) return false;
    UICameraEventType type = cameras.EventType(*camera);
    return type == UICameraEventType::eWorld_2D || type == UICameraEventType::eUI_2D;
}

}  // namespace

Camera* FindCameraForLayer(int layer) {
    // The layer matters only while no camera is held; later calls get the same one for any layer.
    if (!s_camera) s_camera = SearchCamera(layer);
    return s_camera.Get();
}

void ForgetCamera() {
    s_camera = nullptr;
}

Vector2 GetScreenSize() {
    return {static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height())};
}

float MiddleDepth(const Camera& camera) {
    return (camera.nearClipPlane + camera.farClipPlane) / 2;
}

FourPoints GetWorldCorners(const Camera& camera, float depth, const Transform* relativeTo) {
    // From the lower left corner clockwise, while GetSides starts at the left side and also goes
    // clockwise.
    return IntoSpace(InFrontOf(camera, depth, {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}), relativeTo);
}

FourPoints GetSides(const Camera& camera, float depth, const Transform* relativeTo) {
    // Half a pixel, so that what stands in the middle of an odd number of pixels stays sharp.
    Vector2 screen = GetScreenSize();
    Vector3 shift;
    if (static_cast<int>(screen.x) & 1) shift.x = -1 / screen.x;
    // At an orthographic size of 1 the rows share two units, so with 1081 of them one is 2 / 1081
    // high and half of it 1 / 1081.
    if (static_cast<int>(screen.y) & 1) shift.y = 1 / screen.y;
    return IntoSpace(InFrontOf(camera, depth, {{-1, 0}, {0, 1}, {1, 0}, {0, -1}}, shift), relativeTo);
}

// Only the first kind found is fitted, the light box before the others, and a node without any
// stays as it is.
void UpdateWidgetCollider(Node& node, bool considerInactive) {
    auto* quick = UIConfig::s_bUseColliderProxy ? node.GetComponent<render::BoxCollider2DQuick>() : nullptr;
    if (quick)
        UpdateFlat(*quick, considerInactive);
    else if (auto* box = node.GetComponent<engine::BoxCollider>())
        Update(*box, considerInactive);
    else if (auto* flat = node.GetComponent<engine::BoxCollider2D>())
        UpdateFlat(*flat, considerInactive);
}

void AddWidgetCollider(Node& node, bool considerInactive) {
    if (UIConfig::s_bUseColliderProxy) {
        if (auto* box = node.GetComponent<engine::BoxCollider>()) engine::DestroyImmediate(box);
        node.GetOrAddComponent<render::BoxCollider2DQuick>();
    } else if (const auto* collider = node.GetComponent<engine::Collider>()) {
        // Another shape, such as a sphere, was put there on purpose of its node and is neither
        // replaced nor resized. A box that exists is just fitted again and keeps its isTrigger.
        if (!collider->GetType().Is(engine::TypeOf<engine::BoxCollider>())) return;
    } else if (!node.GetComponent<engine::BoxCollider2D>()) {
        if (IsFlatLayer(node.layer))
            node.AddComponent<engine::BoxCollider2D>()->isTrigger = true;
        else
            node.AddComponent<engine::BoxCollider>()->isTrigger = true;
    }
    UpdateWidgetCollider(node, considerInactive);
}

}  // namespace ui::UITools
