/*
 * Draws the scene as seen from the camera's node, and converts points between world, viewport and
 * screen. Render runs the listeners, then Draw, which gathers a DrawList through Collect and
 * AddLines before it sets up the GPU; with image effects the scene goes into a temporary picture
 * that Finish passes from step to step. Matrices and pixel sizes are worked out at the call, so
 * they follow the node and the target without an update. Renders can nest, so Render puts the
 * shared state back when it ends.
 */
#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/render/DrawList.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Renderer.h"
#include "engine/render/Submissions.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

// In the order of enabling, which need not be the drawing order. The list is never freed, so a
// camera that goes late can still take itself out.
std::vector<Camera*>& ActiveCameras() {
    static std::vector<Camera*>& cameras = *new std::vector<Camera*>;
    return cameras;
}
Camera* s_current = nullptr;

/// The enabled components of a node that are a T too.
template <class T>
std::vector<std::pair<Handle<Component>, T*>> FindHooks(const Node& node) {
    // The handle goes along with the plain pointer because one hook may destroy the component of a
    // later one; callers test it right before the call.
    std::vector<std::pair<Handle<Component>, T*>> hooks;
    for (Component* component : node.Components())
        if (T* hook = component->IsActiveAndEnabled() ? dynamic_cast<T*>(component) : nullptr)
            hooks.emplace_back(component, hook);
    return hooks;
}

}  // namespace

// CopyFrom goes through this list too. State that is kept out of it, such as a set aspect,
// projection or replacement shader, has to be copied there by hand.
ENGINE_DEFINE(Camera, Component, "Camera") {
    type.Stored("depth", &Camera::depth)
        .Stored("cullingMask", &Camera::cullingMask)
        .Stored("clearFlags", &Camera::clearFlags)
        .Stored("background", &Camera::background)
        .Stored("orthographic", &Camera::orthographic)
        .Stored("orthographicSize", &Camera::orthographicSize)
        .Stored("fieldOfView", &Camera::fieldOfView)
        .Stored("nearClipPlane", &Camera::nearClipPlane)
        .Stored("farClipPlane", &Camera::farClipPlane)
        .Stored("layerCullDistances", &Camera::layerCullDistances)
        .Stored("rect", &Camera::rect)
        .Stored("seesFog", &Camera::seesFog)
        .Stored("allowHDR", &Camera::allowHDR)
        .Stored("allowMSAA", &Camera::allowMSAA)
        .Stored("useOcclusionCulling", &Camera::useOcclusionCulling)
        .Stored("cameraType", &Camera::cameraType)
        .Stored("depthTextureMode", &Camera::depthTextureMode)
        .Stored("eventMask", &Camera::eventMask)
        .Stored("renderingPath", &Camera::renderingPath)
        .Stored("targetDisplay", &Camera::targetDisplay)
        .Stored("transparencySortMode", &Camera::transparencySortMode)
        .Stored("targetTexture", &Camera::target_)
        .Stored("targetDepth", &Camera::targetDepth_);
}

void Camera::OnEnable() {
    ActiveCameras().push_back(this);
}
void Camera::OnDisable() {
    std::erase(ActiveCameras(), this);
}

std::vector<Camera*> Camera::All() {
    std::vector<Camera*> cameras;
    FindAll(cameras);
    return cameras;
}

void Camera::FindAll(std::vector<Camera*>& cameras) {
    cameras = ActiveCameras();
    // The instance ID settles equal depths, so two cameras at depth 0 don't swap places when the
    // order of enabling changes.
    std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
        return std::pair(a->depth, a->GetInstanceID()) < std::pair(b->depth, b->GetInstanceID());
    });
}

Camera* Camera::Main() {
    Camera* oldest = nullptr;
    for (Camera* camera : ActiveCameras())
        if (camera->GetNode().tag == "MainCamera" && (!oldest || camera->GetInstanceID() < oldest->GetInstanceID()))
            oldest = camera;
    return oldest;
}

Camera* Camera::Current() {
    return s_current;
}

void Camera::SetTargetTexture(Handle<RenderTexture> texture) {
    target_ = texture;
    // A depth buffer left over from SetTargetBuffers would keep Render on its path for buffers of
    // the camera's own.
    targetDepth_ = nullptr;
}

void Camera::SetTargetBuffers(Handle<RenderTexture> color, Handle<RenderTexture> depth) {
    target_ = color;
    targetDepth_ = depth;
}

namespace {
Vector2 TargetSize(const RenderTexture* target) {
    if (target) return {static_cast<float>(target->Width()), static_cast<float>(target->Height())};
    if (Window::IsOpen()) return {static_cast<float>(Window::Width()), static_cast<float>(Window::Height())};
    Window::Options usual;
    return {static_cast<float>(usual.width), static_cast<float>(usual.height)};
}
}  // namespace

Rect Camera::PixelRect() const {
    Vector2 size = TargetSize(TargetTexture());
    // The edges are clamped, not the width, so a part that sticks out is cut: x -0.5 and width 1
    // on a target 800 wide give left 0 and a width of 400.
    float left = Clamp01(rect.x), lower = Clamp01(rect.y);
    return {left * size.x, lower * size.y, (Clamp01(rect.XMax()) - left) * size.x,
            (Clamp01(rect.YMax()) - lower) * size.y};
}

void Camera::SetPixelRect(Rect pixels) {
    Vector2 size = TargetSize(TargetTexture());
    rect = {pixels.x / size.x, pixels.y / size.y, pixels.width / size.x, pixels.height / size.y};
}

int Camera::PixelWidth() const {
    return static_cast<int>(std::lround(PixelRect().width));
}
int Camera::PixelHeight() const {
    return static_cast<int>(std::lround(PixelRect().height));
}

float Camera::Aspect() const {
    // 0 or less means not set, so SetAspect(0) goes back to the target's shape. An empty rectangle
    // counts as square, which avoids a division by zero.
    if (aspect_ > 0) return aspect_;
    Rect pixels = PixelRect();
    return pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1;
}

Matrix4x4 Camera::CameraToWorldMatrix() const {
    // The node looks along +z and camera space along -z, hence the -1: what is 5 ahead of the node
    // has z -5 here. The node's scale is left out, so it doesn't distort the picture.
    return Matrix4x4::TRS(GetTransform().Position(), GetTransform().Rotation(), {1, 1, -1});
}
Matrix4x4 Camera::WorldToCameraMatrix() const {
    return CameraToWorldMatrix().Inverse();
}

Matrix4x4 Camera::ProjectionMatrix() const {
    if (hasProjection_) return projection_;
    // The limits keep the volume from collapsing, as Unproject needs the inverse. Perspective also
    // needs a near plane in front of the eye, while an orthographic one may be 0 or negative. Size
    // 5 with aspect 2 shows 20 by 10.
    float height = std::max(orthographicSize, 0.0001f), width = height * Aspect();
    float nearest = orthographic ? nearClipPlane : std::max(nearClipPlane, 0.001f);
    float farthest = std::max(farClipPlane, nearest + 0.001f);
    return orthographic ? Matrix4x4::Ortho(-width, width, -height, height, nearest, farthest)
                        : Matrix4x4::Perspective(std::clamp(fieldOfView, 0.01f, 179.0f), Aspect(), nearest, farthest);
}

void Camera::SetProjectionMatrix(const Matrix4x4& projection) {
    projection_ = projection;
    hasProjection_ = true;
}

Vector3 Camera::WorldToViewportPoint(Vector3 point) const {
    Vector3 seen = WorldToCameraMatrix().MultiplyPoint3x4(point);
    Vector3 clip = ProjectionMatrix().MultiplyPoint(seen);
    // Clip space runs from -1 to 1, the viewport from 0 to 1. z is the distance ahead, taken from
    // camera space and not from the clip depth; it is negative for a point behind the camera.
    return {clip.x * 0.5f + 0.5f, clip.y * 0.5f + 0.5f, -seen.z};
}

void Camera::Unproject(Vector3 point, Vector3& nearest, Vector3& farthest) const {
    Matrix4x4 back = ProjectionMatrix().Inverse();
    nearest = back.MultiplyPoint({point.x * 2 - 1, point.y * 2 - 1, -1});
    farthest = back.MultiplyPoint({point.x * 2 - 1, point.y * 2 - 1, 1});
}

Vector3 Camera::ViewportToWorldPoint(Vector3 point) const {
    Vector3 nearest, farthest;
    Unproject(point, nearest, farthest);
    float depth = farthest.z - nearest.z;
    // The line from near to far is straight in camera space, so z gives the share along it for
    // both kinds of projection. With planes at 0.3 and 1000, a distance of 0.3 gives 0 and 1000
    // gives 1.
    float part = depth != 0 ? (-point.z - nearest.z) / depth : 0;
    return CameraToWorldMatrix().MultiplyPoint3x4(Lerp(nearest, farthest, part));
}

Ray Camera::ViewportPointToRay(Vector3 point) const {
    Vector3 nearest, farthest;
    Unproject(point, nearest, farthest);
    Matrix4x4 toWorld = CameraToWorldMatrix();
    // Starts on the near plane, not at the eye. A direction taken from both ends suits parallel
    // and perspective views alike.
    return {toWorld.MultiplyPoint3x4(nearest), toWorld.MultiplyVector(farthest - nearest).Normalized()};
}

Vector3 Camera::ViewportToScreenPoint(Vector3 point) const {
    Rect pixels = PixelRect();
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}
Vector3 Camera::ScreenToViewportPoint(Vector3 point) const {
    Rect pixels = PixelRect();
    auto part = [](float value, float from, float size) { return size > 0 ? (value - from) / size : 0; };
    return {part(point.x, pixels.x, pixels.width), part(point.y, pixels.y, pixels.height), point.z};
}
Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    return ViewportToScreenPoint(WorldToViewportPoint(point));
}
Vector3 Camera::ScreenToWorldPoint(Vector3 point) const {
    return ViewportToWorldPoint(ScreenToViewportPoint(point));
}
Ray Camera::ScreenPointToRay(Vector3 point) const {
    return ViewportPointToRay(ScreenToViewportPoint(point));
}

std::array<Plane, 6> Camera::FrustumPlanes() const {
    const Matrix4x4 toClip = ProjectionMatrix() * WorldToCameraMatrix();
    // A point is inside where x lies between -w and w, and likewise y and z, so row 3 plus or
    // minus an axis row gives the two planes of that axis. Dividing by the length makes the
    // results world distances, which Touches compares with a box's reach.
    auto side = [&](int axis, float sign) {
        const Vector4 row = toClip.Row(3) + toClip.Row(axis) * sign;
        const Vector3 normal{row.x, row.y, row.z};
        const float length = std::max(normal.Magnitude(), 1e-20f);
        return Plane{normal / length, row.w / length};
    };
    return {side(0, 1), side(0, -1), side(1, 1), side(1, -1), side(2, 1), side(2, -1)};
}

void Camera::CopyFrom(const Camera& other) {
    struct Same : CloneMap {
        AnyHandle Map(AnyHandle object) const override { return object; }
    };
    bool enabled = IsEnabled();
    CopyStored(TypeOf<Camera>(), this, &other, Same());
    SetEnabled(enabled);
    // From here on comes what the stored list leaves out. Position and rotation are taken in world
    // space, so the two nodes may have different parents; the scale stays.
    aspect_ = other.aspect_;
    hasProjection_ = other.hasProjection_;
    projection_ = other.projection_;
    replacement_ = other.replacement_;
    replacesType_ = other.replacesType_;
    GetTransform().SetPosition(other.GetTransform().Position());
    GetTransform().SetRotation(other.GetTransform().Rotation());
}

void Camera::SetReplacementShader(Handle<Shader> shader, std::string_view tag) {
    replacement_ = shader;
    replacesType_ = shader && tag == "RenderType";
}

/// The pictures between a drawn scene and the target.
struct Camera::Images {
    std::vector<std::pair<Handle<Component>, ImageEffect*>> steps;
    RenderTexture* scene = nullptr;  ///< its colours
    RenderTexture* depth = nullptr;
    RenderTexture* end = nullptr;
};

void Camera::Render() {
    if (!Gpu::IsReady()) return;
    // A hook may render another camera in the middle of this one. The destructor puts the state
    // back on the early returns too.
    struct Restore {
        Camera* camera = s_current;
        std::optional<Submissions::Area> area = Submissions::area;
        Handle<RenderTexture> active = RenderTexture::Active();
        ~Restore() {
            s_current = camera;
            Submissions::area = area;
            RenderTexture::SetActive(active.Get());
        }
    } restore;
    s_current = this;
    Submissions::area.reset();
    // These hooks run before the rectangle, the image steps and the target are read, so what they
    // change still counts for this picture.
    for (auto& [component, hook] : FindHooks<CameraListener>(GetNode()))
        if (component) Guard(*component, "OnPreCull", [&hook = hook] { hook->OnPreCull(); });

    const Rect pixels = PixelRect();
    if (pixels.width < 1 || pixels.height < 1) return;  // as in a window that was made very small
    Images images{FindHooks<ImageEffect>(GetNode())};
    std::erase_if(images.steps, [](const auto& step) { return !step.second->IsOn(); });
    // Here the scene goes straight into the camera's own buffers. `images.end` stays null, so the
    // last step ends in the window. The target is read again after the listeners, as OnPostRender
    // may have changed it.
    if (targetDepth_) {
        Draw(TargetTexture(), targetDepth_.Get(), pixels);
        TellRendered(TargetTexture());
        images.scene = TargetTexture();
        images.depth = targetDepth_.Get();
        if (!images.steps.empty() && images.scene) Finish(images);
        return;
    }
    Submissions::area = {target_, pixels};
    if (images.steps.empty()) {
        Draw(TargetTexture(), nullptr, pixels);
        return TellRendered(TargetTexture());
    }
    const int width = PixelWidth(), height = PixelHeight();
    const Rect whole{0, 0, static_cast<float>(width), static_cast<float>(height)};
    images.scene = RenderTexture::GetTemporary(width, height);
    images.depth = RenderTexture::GetTemporary(width, height, 24, RenderTextureFormat::Depth);
    images.end = TargetTexture();
    // Depth and Nothing keep the colours that are already there. The temporary picture lacks them,
    // so the target's part is copied in first.
    if (clearFlags > ClearFlags::SolidColor)
        Gpu::Copy(Submissions::Target(TargetTexture()), pixels, images.scene, whole);
    Draw(images.scene, images.depth, whole);
    TellRendered(images.scene);
    Finish(images);
    RenderTexture::ReleaseTemporary(images.scene);
    RenderTexture::ReleaseTemporary(images.depth);
}

void Camera::TellRendered(RenderTexture* scene) {
    RenderTexture::SetActive(scene);
    for (auto& [component, hook] : FindHooks<CameraListener>(GetNode()))
        if (component) Guard(*component, "OnPostRender", [&hook = hook] { hook->OnPostRender(); });
}

void Camera::Finish(Images& images) {
    static const PropertyId depthTexture("_CameraDepthTexture"), planes("_CameraPlanes");
    // An effect may render another camera whose Finish sets these two as well; unless they were
    // put back, later steps here would read the wrong depth.
    struct Restore {
        Handle<Texture> depth = Shader::Globals().GetTexture(depthTexture);
        Vector4 view = Shader::Globals().GetVector(planes);
        ~Restore() {
            Shader::Globals().SetTexture(depthTexture, depth);
            Shader::Globals().SetVector(planes, view);
        }
    } restore;
    Shader::Globals().SetTexture(depthTexture, images.depth);
    Shader::Globals().SetVector(planes, {nearClipPlane, farClipPlane, orthographic ? 1.0f : 0.0f, 0});

    RenderTexture* picture = images.scene;
    // Three steps go from the scene to A, from A to B and from B to the end. A single step goes
    // from the scene to the end and needs no further picture.
    for (std::size_t i = 0; i < images.steps.size(); ++i) {
        const bool isLast = i + 1 == images.steps.size();
        RenderTexture* next =
            isLast ? images.end : RenderTexture::GetTemporary(images.scene->Width(), images.scene->Height());
        picture->BorrowDepth(images.depth);
        RenderTexture::SetActive(next);
        auto& [component, effect] = images.steps[i];
        bool done = component && Guard(*component, "OnRenderImage",
                                       [&effect = effect, picture, next] { effect->OnRenderImage(picture, next); });
        // Where the component is gone or its call failed, a plain copy takes the step's place;
        // otherwise the next step would get a picture that nobody filled.
        if (!done) Graphics::Blit(picture, next);
        picture->BorrowDepth(nullptr);
        // The scene's picture belongs to Render, so just the ones made in this loop are given
        // back, after the step that read them.
        if (picture != images.scene) RenderTexture::ReleaseTemporary(picture);
        picture = next;
    }
}

void Camera::RenderTo(RenderTexture& texture) {
    // With buffers of its own only the last picture goes elsewhere.
    Handle<RenderTexture>& end = targetDepth_ ? Submissions::window : target_;
    struct Restore {
        Handle<RenderTexture>& end;
        Handle<RenderTexture> before;
        ~Restore() { end = before; }
    } restore{end, end};
    // Swapping the target itself makes PixelRect and Aspect follow the texture. With buffers of
    // the camera's own they still follow its colour buffer.
    end = &texture;
    Render();
}

namespace {

bool Touches(std::span<const Plane> planes, const Bounds& bounds) {
    return std::all_of(planes.begin(), planes.end(), [&](const Plane& plane) {
        Vector3 n = plane.normal, e = bounds.extents;
        // Half the box's size along the normal. A centre 3 outside with a reach of 4 gives 1,
        // which touches; 5 outside gives -1. A box near a corner may pass although it is out of
        // view, which costs a draw but loses nothing.
        float reach = std::abs(n.x) * e.x + std::abs(n.y) * e.y + std::abs(n.z) * e.z;
        return plane.GetDistanceToPoint(bounds.center) + reach >= 0;
    });
}

/// Some shaders place things themselves, so that bounds say nothing.
bool HasOwnPlace(const Renderer& renderer) {
    const Material* material = renderer.SharedMaterial();
    return material && material->GetShader() && material->GetShader()->Recipe().placesItself;
}

/// As a view wants it. None where nothing fades.
std::optional<Vector4> FindFog() {
    const RenderSettings& settings = RenderSettings::Get();
    if (!settings.fog) return std::nullopt;
    const float density = std::max(settings.fogDensity, 0.0f);
    if (settings.fogMode == 2) return Vector4{0, 1, density, 0};
    if (settings.fogMode != 1) return Vector4{0, 1, 0, density};
    // From 10 to 50 the depth is 40, which gives -0.025 and 1.25: distance * x + y is then 1 at 10
    // and 0 at 50. The minimum keeps equal distances from dividing by zero.
    const float depth = std::max(settings.fogEndDistance - settings.fogStartDistance, 0.001f);
    return Vector4{-1 / depth, settings.fogEndDistance / depth, 0, 0};
}

}  // namespace

// Fills the list from the active renderers, which are tested against the frustum, and from the
// submitted things, which are tested for layer and camera, and meshes for the layer's distance
// too.
void Camera::Collect(DrawList& list) {
    const std::array<Plane, 6> planes = FrustumPlanes();
    auto sees = [this](int layer) { return (cullingMask >> (layer & 31) & 1) != 0; };
    auto isTooFar = [this](int layer, auto findBounds) {
        const std::size_t place = layer & 31;
        if (place >= layerCullDistances.size() || layerCullDistances[place] <= 0) return false;
        const Vector3 forward = GetTransform().Forward();
        // A plane across the view that faces back to the camera, so the limit counts depth, not
        // the straight way to the eye. With a limit of 50, a box 60 ahead with reach 5 gives 50 -
        // 60 + 5 = -5 and is left out.
        const Plane end{-forward, Dot(forward, GetTransform().Position()) + layerCullDistances[place]};
        return !Touches({&end, 1}, findBounds());
    };
    list.room_.renderers = Renderer::Active();  // hooks may change the list
    for (Renderer* renderer : list.room_.renderers) {
        const int layer = renderer->GetNode().layer;
        if (!sees(layer)) continue;
        Bounds bounds = renderer->GetBounds();
        const bool isOutside = !Touches(planes, bounds) || isTooFar(layer, [&] { return bounds; });
        if (isOutside && !HasOwnPlace(*renderer)) continue;
        // Comes after the culling, so that it isn't run for what is left out. It may switch the
        // renderer off, which is why that is asked again below.
        if (renderer->beforeDraw) Guard(*renderer, "beforeDraw", [&] { renderer->beforeDraw(); });
        if (!renderer->IsActiveAndEnabled()) continue;
        renderer->lastSeen_ = Time::FrameCount();
        list.SetPlace(*renderer, bounds.center);
        Guard(*renderer, "Draw", [&] { renderer->Draw(list); });
    }
    for (const Submissions::Thing& thing : Submissions::Things()) {
        const Camera* only = thing.placement.camera;
        if (!sees(thing.placement.layer) || (only && only != this) || !thing.material) continue;
        const MaterialPropertyBlock* block = thing.block.IsEmpty() ? nullptr : &thing.block;
        if (Mesh* mesh = thing.mesh.Get()) {
            if (isTooFar(thing.placement.layer, [&] { return mesh->bounds.Transformed(thing.world); })) continue;
            list.SetPlace(thing.placement, thing.world.MultiplyPoint3x4(mesh->bounds.center), block);
            list.AddMesh(*mesh, thing.world, *thing.material);
        } else if (!thing.corners.empty()) {
            list.SetPlace(thing.placement, thing.corners[0].position, block);
            int quads = static_cast<int>(thing.corners.size() / 4);
            std::copy(thing.corners.begin(), thing.corners.end(),
                      list.AddQuads(quads, *thing.material, thing.texture.Get()).begin());
        }
    }
}

void Camera::AddLines(DrawList& list) const {
    if (Submissions::Lines().empty()) return;
    static Handle<Material> paint;
    if (!paint) paint = Create<Material>(Shader::Find("tessark/other/line"));
    const Vector3 eye = GetTransform().Position(), forward = GetTransform().Forward();
    // The world size of one pixel, for perspective at a distance of 1. An orthographic size of 5
    // on 500 pixels gives 10 / 500 = 0.02.
    const float pixel = 2 * (orthographic ? orthographicSize : std::tan(fieldOfView * kDegToRad / 2)) /
                        std::max(PixelRect().height, 1.0f);
    for (const auto& [placement, from, to, color] : Submissions::Lines()) {
        if (!(cullingMask >> (placement.layer & 31) & 1) || (placement.camera && placement.camera != this)) continue;
        const Vector3 look = orthographic ? forward : (from + to) / 2 - eye;
        const Vector3 side = Cross(to - from, look).Normalized();
        auto half = [&](Vector3 at) { return side * (pixel * (orthographic ? 1 : Dot(at - eye, forward)) * 0.75f); };
        list.SetPlace(placement, from, nullptr);
        const QuadVertex quad[] = {{from - half(from), {}, color},
                                   {from + half(from), {}, color},
                                   {to + half(to), {}, color},
                                   {to - half(to), {}, color}};
        std::copy(std::begin(quad), std::end(quad), list.AddQuads(1, *paint).begin());
    }
}

void Camera::DrawSky() const {
    const Material* sky = RenderSettings::Get().skybox.Get();
    if (!sky || !sky->GetShader()) return;
    // Each side from its lower left corner on, as one sees it from within.
    struct Side {
        PropertyId texture;
        Vector3 corner, up, right;
    };
    static const Side kSides[] = {
        {"_FrontTex", {-1, -1, 1}, {0, 2, 0}, {2, 0, 0}}, {"_BackTex", {1, -1, -1}, {0, 2, 0}, {-2, 0, 0}},
        {"_LeftTex", {-1, -1, -1}, {0, 2, 0}, {0, 0, 2}}, {"_RightTex", {1, -1, 1}, {0, 2, 0}, {0, 0, -2}},
        {"_UpTex", {-1, 1, 1}, {0, 0, -2}, {2, 0, 0}},    {"_DownTex", {-1, -1, -1}, {0, 0, 2}, {2, 0, 0}},
    };
    // Four corners in a row for each side, in the order of kSides, so that DrawQuads below can
    // pick a side by its index.
    std::vector<QuadVertex> corners;
    for (const Side& side : kSides)
        for (const auto [u, v] : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}})
            corners.push_back({side.corner + side.right * u + side.up * v, {u, v}});

    Gpu::View view;
    constexpr float kFlatView = 60;  // a camera without perspective sees this much of it
    // A parallel view would show the cube as a flat box, hence a perspective of its own. The
    // cube's corners are about 1.73 away, well between 0.1 and 10.
    const Matrix4x4 projection =
        orthographic ? Matrix4x4::Perspective(kFlatView, Aspect(), 0.1f, 10) : ProjectionMatrix();
    // Rotation without position keeps the camera in the middle of the cube, so moving never brings
    // the sky nearer.
    view.worldToClip = projection * Matrix4x4::TRS({}, GetTransform().Rotation(), {1, 1, -1}).Inverse();
    // Wrapped each hour, since a float loses fine steps as it grows; just under 3600 they are
    // still about 0.00024 seconds.
    view.seconds = static_cast<float>(std::fmod(Time::Now(), 3600));
    Gpu::SetView(view);
    if (const Light* sun = Light::Find(0)) Gpu::SetLighting({.direction = sun->GetTransform().Forward()});
    Gpu::LoadQuads(corners);
    const ShaderRecipe& recipe = sky->GetShader()->Recipe();
    for (std::size_t i = 0; i < std::size(kSides); ++i) {
        if (!Gpu::UsePass(recipe, recipe.passes[0], *sky, nullptr, sky->GetTexture(kSides[i].texture))) return;
        Gpu::SetWorld({}, 0);
        Gpu::DrawQuads(i, 1);
    }
}

void Camera::Draw(RenderTexture* target, RenderTexture* depthFrom, Rect pixels) {
    target = Submissions::Target(target);
    DrawList list(*this);
    // Collecting runs hooks that may render other cameras and so change the GPU's target and view.
    // Both are set after it for that reason.
    Collect(list);
    AddLines(list);

    const bool ownDepth = depthFrom && depthFrom == targetDepth_.Get();
    RenderTexture* lent = nullptr;  // things hide one another in a texture without depth, too
    if (target && !depthFrom && target->DepthBits() == 0 && target->Format() != RenderTextureFormat::Depth)
        depthFrom = lent = RenderTexture::GetTemporary(target->Width(), target->Height(), 24);
    Gpu::SetTarget(target, depthFrom, pixels);
    // The colour is cleared for Skybox too, so the background shows where no sky is drawn. A
    // temporary depth may hold leftovers and is cleared even with Nothing, while one from
    // SetTargetBuffers is then kept.
    Gpu::Clear(clearFlags <= ClearFlags::SolidColor ? &background : nullptr,
               (depthFrom && !ownDepth) || clearFlags != ClearFlags::Nothing);
    if (clearFlags == ClearFlags::Skybox && !replacement_) DrawSky();
    // Set after DrawSky, which puts in a view of its own without the camera's position.
    Gpu::View view;
    view.worldToClip = ProjectionMatrix() * WorldToCameraMatrix();
    view.position = GetTransform().Position();
    view.seconds = static_cast<float>(std::fmod(Time::Now(), 3600));
    if (seesFog && !orthographic) view.fog = FindFog();
    view.fogColor = RenderSettings::Get().fogColor;
    Gpu::SetView(view);
    list.Draw(replacement_.Get(), replacesType_);
    RenderTexture::ReleaseTemporary(lent);
}

}  // namespace engine
