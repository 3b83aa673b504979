/*
 * Holds at most one camera pipeline per world and works out where the true world's camera stands,
 * how its lens is set and what it draws. A target from outside gains its offsets in
 * SetLookAtTarget; UpdateCameraPlacement turns that sum and the numbers of ScreenConfig into a
 * position and a rotation. The view blend in SingletonUpdate changes only such numbers, so the
 * camera follows at the next placement. While the camera is lent, placements and map settings land
 * in the own... members and are put back on its return. PrepareRender lets the pipelines draw once
 * the engine is ready and RenderOpen is set.
 */
#include "render/camera/RenderSystemManager.h"

#include <cmath>

#include "core/config/ScreenConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/enums/ServiceTypes.h"
#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"
#include "render/camera/ViewTests.h"
#include "render/graph/GraphManager.h"

namespace render {

using core::FrameworkLog;
using core::ScreenConfig;
using core::WorldType;
using data::CameraSetting;
using engine::Camera;
using engine::Handle;
using engine::RenderTexture;
using engine::Texture;
using engine::Vector3;

namespace {

// Scripts and messages give a view as CameraSetting writes it: "x_y_z_distance_angle_speed".
void BlendToSetting(const std::string& text) {
    CameraSetting view;
    view.FromString(text);
    // Before the start and after the end there is no instance, and the request is dropped.
    if (RenderSystemManager::Instance) RenderSystemManager::Instance->BlendToView(view);
}
void ApplySetting(const std::string& text) {
    CameraSetting view;
    view.FromString(text);
    if (RenderSystemManager::Instance) RenderSystemManager::Instance->ApplyCameraView(view);
}

void Blur(RenderTexture* texture, int passes) {
    // BlurTexture takes a reference, so a missing texture has to be caught here.
    if (texture && RenderSystemManager::Instance) RenderSystemManager::Instance->BlurTexture(*texture, passes);
}

}  // namespace

// The quoted names are what callers by name use, so they must stay when a C++ method is renamed.
// BlendToView, ApplyCameraView and BlurTexture go through the helpers above, since their callers
// give a text or a pointer that may be null.
ENGINE_DEFINE(RenderSystemManager, core::Singleton, "Tessark.RenderSystem.RenderSystemManager") {
    type.Method("GetWorldCamera", &RenderSystemManager::GetWorldCamera)
        .Method("GetMainCamera", &RenderSystemManager::GetMainCamera)
        .Method("GetMainCameraObject", &RenderSystemManager::GetMainCameraObject)
        .Method("GetCachedMainCamera", &RenderSystemManager::GetCachedMainCamera)
        .Method("SetMainCamera", &RenderSystemManager::SetMainCamera)
        .Method("GetCameraEulerAngles", &RenderSystemManager::GetCameraEulerAngles)
        .Method("GetCameraLocalPosition", &RenderSystemManager::GetCameraLocalPosition)
        .Method("SetLookAtTarget", &RenderSystemManager::SetLookAtTarget)
        .Method("SetLookAtTargetXZ", &RenderSystemManager::SetLookAtTargetXZ)
        .Method("GetLookAtPosBias", &RenderSystemManager::GetLookAtPosBias)
        .Method("SetLookAtPosBias", &RenderSystemManager::SetLookAtPosBias)
        .Method("GetLookAtHeightBias", &RenderSystemManager::GetLookAtHeightBias)
        .Method("SetLookAtHeightBias", &RenderSystemManager::SetLookAtHeightBias)
        .Method("GetCameraBias", &RenderSystemManager::GetCameraBias)
        .Method("SetCameraBias", &RenderSystemManager::SetCameraBias)
        .Method("GetShakeOffset", &RenderSystemManager::GetShakeOffset)
        .Method("SetShakeOffset", &RenderSystemManager::SetShakeOffset)
        .Method("GetLookAtOffset", &RenderSystemManager::GetLookAtOffset)
        .Method("SetLookAtOffset", &RenderSystemManager::SetLookAtOffset)
        .Method("FocusPosOffset", &RenderSystemManager::FocusPosOffset)
        .Method("UpdateCameraPlacement", &RenderSystemManager::UpdateCameraPlacement)
        .Static("BlendToView", &BlendToSetting)
        .Static("ApplyCameraView", &ApplySetting)
        .Method("ResetView", &RenderSystemManager::ResetView)
        .Method("TweenOrthographicSize", &RenderSystemManager::TweenOrthographicSize)
        .Method("ApplyCameraConfig", &RenderSystemManager::ApplyCameraConfig)
        .Method("OpenRender", &RenderSystemManager::OpenRender)
        .Method("CloseRender", &RenderSystemManager::CloseRender)
        .Method("SetMinimalCullingMask", &RenderSystemManager::SetMinimalCullingMask)
        .Method("CaptureWorld", &RenderSystemManager::CaptureWorld)
        .Static("BlurTexture", &Blur);
}

RenderSystemManager::RenderSystemManager()
    : Service(true, core::SingletonUpdateType::eRenderSingleton, core::eRenderSingleton) {}
// The pipeline comes first: GetMainCamera finds the camera through it, and the two calls after it
// need that camera.
void RenderSystemManager::InitSingleton() {
    SetPipeline(CameraPipeline::Open<BasicWorldPipeline>(WorldType::eTrueWorld));
    MainCameraFrustum::Rebind(GetMainCamera());
    ApplyCameraConfig();
    ScreenConfig::DepthViewFactor = ScreenConfig::HorizontalViewFactor = 1;
}

// Each place is emptied before its pipeline is destroyed, so whoever asks during Destroy already
// finds none. The local pointer keeps the pipeline alive until Destroy returns.
void RenderSystemManager::UnInitSingleton() {
    namedTextures_.clear();
    if (core::PoolSingleton::Instance) core::PoolSingleton::Instance->ClearCache(core::PoolObjectType::eRenderState);
    // Those who end after the cameras may still ask for them: they are told that there are none.
    for (std::shared_ptr<CameraPipeline>& place : pipelines_)
        if (const std::shared_ptr<CameraPipeline> pipeline = std::exchange(place, nullptr)) pipeline->Destroy();
    mainCamera_ = {};
    MainCameraFrustum::Rebind({});
}

// ---- Worlds ----

std::shared_ptr<CameraPipeline> RenderSystemManager::GetPipeline(WorldType world) const {
    const auto index = static_cast<std::size_t>(world);
    // A negative world becomes a huge index in the cast and fails this check too.
    if (index >= kWorlds) throw core::OutOfRangeError();
    return pipelines_[index];
}

// The pipeline must not be null, as it is asked for its world. Setting the same one again does
// nothing, so OnAttached isn't repeated; it runs after the storing and can already find the
// pipeline through GetPipeline. A pipeline that is replaced is only let go, not destroyed through
// Destroy.
void RenderSystemManager::SetPipeline(std::shared_ptr<CameraPipeline> pipeline) {
    const auto index = static_cast<std::size_t>(pipeline->World());
    if (index >= kWorlds) throw core::OutOfRangeError();
    if (pipelines_[index] == pipeline) return;
    pipelines_[index] = pipeline;
    pipeline->OnAttached();
}

// Compares addresses, not worlds: a pipeline that was replaced earlier can't take out its
// successor.
void RenderSystemManager::RemovePipeline(const CameraPipeline& pipeline) {
    for (std::shared_ptr<CameraPipeline>& place : pipelines_)
        if (place.get() == &pipeline) place = nullptr;
}

Camera* RenderSystemManager::GetWorldCamera(WorldType world) const {
    const std::shared_ptr<CameraPipeline> pipeline = GetPipeline(world);
    return pipeline ? pipeline->GetCamera() : nullptr;
}

engine::Node* RenderSystemManager::GetMainCameraObject() const {
    const std::shared_ptr<CameraPipeline> pipeline = GetPipeline(WorldType::eTrueWorld);
    return pipeline ? pipeline->GetCameraObject() : nullptr;
}

// Falls back to the true world's camera when none is set, and keeps that answer for the next
// calls.
Camera* RenderSystemManager::GetCachedMainCamera() {
    if (!mainCamera_) mainCamera_ = GetMainCamera();
    return mainCamera_.Get();
}

// Leaves the pipelines alone: GetMainCamera and the placement stay with the true world's camera,
// while the frustum tests change over to this one at once.
void RenderSystemManager::SetMainCamera(Handle<Camera> camera) {
    mainCamera_ = camera;
    MainCameraFrustum::Rebind(camera);
}

engine::Matrix4x4 RenderSystemManager::GetCameraToWorldMatrix(WorldType world) const {
    const Camera* camera = GetWorldCamera(world);
    return camera ? camera->CameraToWorldMatrix() : engine::Matrix4x4();
}

Vector3 RenderSystemManager::GetCameraEulerAngles(WorldType world) const {
    if (const Camera* camera = GetWorldCamera(world)) return camera->GetTransform().LocalEulerAngles();
    // Two cases are told apart: the world has a pipeline but no camera, or it has no pipeline at
    // all.
    engine::Log::Error(GetPipeline(world)
                           ? "相机为空"
                           : "找不到该类型相机" + std::string(core::WorldTypeConvert::GetWorldName(world)));
    return {};
}

Vector3 RenderSystemManager::GetCameraLocalPosition(WorldType world) {
    if (const Camera* camera = GetWorldCamera(world)) cachedLocalPosition_ = camera->GetTransform().LocalPosition();
    return cachedLocalPosition_;
}

// ---- Where the true world's camera looks ----

void RenderSystemManager::SetLookAtTarget(Vector3 target) {
    // The bare target is kept beside the sum, so that a changed bias or shake can be added afresh.
    // Adding to the sum instead would pile up: shakes of 1 and then 2 would move the target by 3,
    // not by 2.
    baseTarget_ = target;
    lookAtTarget_ = target + lookAtPosBias_ + cameraBias_ + shakeOffset_;
}

void RenderSystemManager::SetLookAtPosBias(Vector3 bias) {
    lookAtPosBias_ = bias;
    SetLookAtTarget(baseTarget_);
}

void RenderSystemManager::SetShakeOffset(Vector3 offset) {
    shakeOffset_ = offset;
    SetLookAtTarget(baseTarget_);
}

void RenderSystemManager::UpdateCameraPlacement() {
    // lookAtOffset_ and the height enter only the point looked at, not the position below, which
    // starts from lookAtTarget_. That is why they turn the camera without moving it.
    lookPoint_ = lookAtTarget_ + lookAtOffset_ + engine::kUp * ScreenConfig::LookAtHeight;
    const float distance = ScreenConfig::CameraDepth;
    const float pitch = ScreenConfig::CameraAngle * engine::kDegToRad;
    const float yaw = ScreenConfig::CameraRotation * engine::kDegToRad;
    // A vector of length 1 from the target to the camera. With yaw 0 and pitch 30 degrees it is
    // about (0, 0.5, -0.87), so a distance of 10 puts the camera 5 above the target and 8.7 behind
    // it along z.
    const Vector3 back{std::cos(pitch) * std::sin(yaw), std::sin(pitch), -std::cos(pitch) * std::cos(yaw)};
    const Vector3 position = lookAtTarget_ + back * distance;
    PlaceCamera(position, engine::Quaternion::LookRotation(lookPoint_ - position));
    // Runs last, so the callback finds the new position and look point.
    onPlaced_();
}

// Noted even while the camera is lent: the game goes on placing it, and SetCameraLent later puts
// it at the latest of these places.
void RenderSystemManager::PlaceCamera(Vector3 position, engine::Quaternion rotation) {
    ownPosition_ = position;
    ownRotation_ = rotation;
    Camera* camera = isCameraLent_ ? nullptr : GetMainCamera();
    if (!camera) return;
    camera->GetTransform().SetPosition(position);
    camera->GetTransform().SetRotation(rotation);
}

void RenderSystemManager::SetCameraLent(bool isLent) {
    // A second loan in a row must not get further, or the borrower's values would be saved as the
    // game's own.
    if (isLent == isCameraLent_) return;
    isCameraLent_ = isLent;
    Camera* camera = GetMainCamera();
    if (!camera) return;
    if (isLent) {
        ownFarClip_ = camera->farClipPlane;
        ownBackground_ = camera->background;
        // Saved from the camera itself, so it also has a place to return to if nothing is placed
        // during the loan.
        ownPosition_ = camera->GetTransform().Position();
        ownRotation_ = camera->GetTransform().Rotation();
    } else {
        camera->farClipPlane = ownFarClip_;
        camera->background = ownBackground_;
        // Moves the camera only because isCameraLent_ has been cleared above; PlaceCamera would
        // otherwise just note the values.
        PlaceCamera(ownPosition_, ownRotation_);
    }
}

// The references lead into the camera or, during a loan, into the saved values. Ask anew after
// each SetCameraLent instead of keeping them, or writes end up on the wrong side.
std::optional<RenderSystemManager::OwnSettings> RenderSystemManager::GetOwnSettings() {
    Camera* camera = GetMainCamera();
    if (!camera) return std::nullopt;
    if (isCameraLent_) return OwnSettings{ownFarClip_, ownBackground_};
    return OwnSettings{camera->farClipPlane, camera->background};
}

void RenderSystemManager::ApplyCameraConfig() {
    // During a loan the lens is the borrower's; who wants the game's lens even then calls
    // ApplyOwnView directly.
    if (!isCameraLent_) ApplyOwnView();
}

void RenderSystemManager::ApplyOwnView() {
    Camera* camera = GetMainCamera();
    if (!camera) return;
    // The borrower may have changed the background, so the game's comes from the saved value.
    // Without a loan the camera already carries it.
    if (isCameraLent_) camera->background = ownBackground_;
    camera->orthographic = ScreenConfig::Orthographic;
    if (camera->orthographic) {
        camera->orthographicSize = ScreenConfig::OrthographicSize;
        camera->rect = {0, 0, 1, 1};
    } else {
        camera->fieldOfView = ScreenConfig::FieldOfView;
    }
    camera->farClipPlane = ScreenConfig::FarClip;
    camera->nearClipPlane = ScreenConfig::NearClip;
}

// ---- Views that the camera glides to ----

void RenderSystemManager::Tween::Start(float seconds) {
    *this = {.runs = true, .elapsed = 0, .duration = seconds};
}

// The last step gives exactly 1, however far the time overshoots: of 2 seconds, 1.5 give 0.75 and
// 2.1 give 1. A duration of 0 also ends here with 1 and is never divided by.
float RenderSystemManager::Tween::Move(float deltaTime) {
    elapsed += deltaTime;
    runs = elapsed < duration;
    return runs ? elapsed / duration : 1;
}

CameraSetting RenderSystemManager::CurrentView() const {
    return {.position = cameraBias_, .distance = ScreenConfig::CameraDepth, .angle = ScreenConfig::CameraAngle};
}

// Moves nothing yet. Distance and angle count from the next UpdateCameraPlacement, the bias only
// once SetLookAtTarget has built the sum again.
void RenderSystemManager::ApplyCameraView(const CameraSetting& view) {
    cameraBias_ = view.position;
    ScreenConfig::CameraDepth = view.distance;
    ScreenConfig::CameraAngle = view.angle;
}

void RenderSystemManager::BlendToView(const CameraSetting& view) {
    constexpr float kSlowest = 0.001f;
    // Starts from the view as it is now, so a new blend can take over from a running one without a
    // jump.
    viewFrom_ = CurrentView();
    // Kept for ResetView, which goes back at the speed of the latest blend.
    viewFrom_.speed = view.speed;
    viewTo_ = view;
    // A bias that moves by 10 at speed 5 takes 2 seconds. A speed of 0 or less counts as 0.001,
    // which avoids dividing by zero but makes the same way last 10000 seconds.
    viewBlend_.Start(Distance(viewFrom_.position, viewTo_.position) / (view.speed > 0 ? view.speed : kSlowest));
    // If the bias stays where it is, the time is 0, and a change of distance or angle alone is
    // applied at once.
    if (viewBlend_.duration > 0) return;
    viewBlend_.runs = false;
    ApplyCameraView(viewTo_);
}

void RenderSystemManager::ResetView() {
    CameraSetting view = CurrentView();
    view.position = {};
    // A default depth of 0 or less counts as not given, and the present distance stays.
    if (ScreenConfig::DefaultCameraDepth > 0) view.distance = ScreenConfig::DefaultCameraDepth;
    view.angle = ScreenConfig::DefaultCameraAngle;
    view.speed = viewFrom_.speed;
    BlendToView(view);
}

// Begins at CameraDepth, since SingletonUpdate gives depth and size the same value. With 0 seconds
// the size is reached in the next update.
void RenderSystemManager::TweenOrthographicSize(float size, float seconds) {
    sizeFrom_ = ScreenConfig::CameraDepth;
    sizeTo_ = size;
    sizeTween_.Start(seconds);
}

// The size comes after the view, so while both run its depth is the one that stays.
void RenderSystemManager::SingletonUpdate(float, float deltaTime) {
    if (viewBlend_.runs) {
        CameraSetting view;
        CameraSetting::LerpTo(viewFrom_, viewTo_, view, viewBlend_.Move(deltaTime));
        ApplyCameraView(view);
    }
    if (sizeTween_.runs) {
        // From 10 to 6 in 2 seconds, after half a second: a quarter of the way, so 9.
        const float size = engine::Lerp(sizeFrom_, sizeTo_, sizeTween_.Move(deltaTime));
        ScreenConfig::CameraDepth = ScreenConfig::OrthographicSize = size;
        // A lent camera keeps its borrower's size; ScreenConfig still gets the new one.
        if (Camera* camera = isCameraLent_ ? nullptr : GetMainCamera()) camera->orthographicSize = size;
    }
    // Box and sphere tests use these planes until the next update or Rebind, even if the camera is
    // placed again in between.
    MainCameraFrustum::Recompute();
}

// ---- Drawing ----

void RenderSystemManager::PrepareRender() {
    if (!engineInited_ || !RenderOpen) return;
    // The copy holds the pipeline while it renders, even if it is taken out of its place
    // meanwhile.
    for (const std::shared_ptr<CameraPipeline>& place : pipelines_)
        if (const std::shared_ptr<CameraPipeline> pipeline = place) pipeline->Render();
}

void RenderSystemManager::SetCullingMask(int mask) {
    if (Camera* camera = GetMainCamera()) camera->cullingMask = mask;
}

// Two switches belong together: RenderOpen stops or allows the pipelines in PrepareRender, and the
// mask decides which layers the true world's camera shows. Opening also undoes
// SetMinimalCullingMask.
void RenderSystemManager::OpenRender() {
    RenderOpen = true;
    SetCullingMask(core::LayerMaskUtil::FromWorld(WorldType::eTrueWorld));
}
void RenderSystemManager::CloseRender() {
    RenderOpen = false;
    SetCullingMask(static_cast<int>(core::LayerMask::eIgonreRayCast));
}
void RenderSystemManager::SetMinimalCullingMask() {
    SetCullingMask(static_cast<int>(core::LayerMask::eWater) | static_cast<int>(core::LayerMask::eSceneModel));
}

RenderTexture* RenderSystemManager::CaptureWorld(WorldType world) {
    if (Camera* camera = GetWorldCamera(world)) return CameraPipeline::RenderToTexture(*camera);
    FrameworkLog::Warning("找不到目标cameraWorld");
    return nullptr;
}

// Each pass blurs along x into a texture of half the size and along y back into the given one, so
// the result ends up in place and the next pass builds on it. A texture of 512 by 256 goes through
// one of 256 by 128.
void RenderSystemManager::BlurTexture(RenderTexture& texture, int passes) {
    constexpr int kMostPasses = 5, kBlurShader = 12026;
    if (passes < 1) return;
    // Too many passes fall back to one, not to the limit: 5 blurs five times, 6 once.
    if (passes > kMostPasses) {
        FrameworkLog::Warning("模糊次数kq上限为5次");
        passes = 1;
    }
    const Handle<engine::Shader> shader =
        GraphManager::Instance ? GraphManager::Instance->GetShader(kBlurShader) : nullptr;
    // Tested before the material and the temporary texture are made, so nothing has to be given
    // back here.
    if (!shader) return engine::Log::Error("there is no shader " + std::to_string(kBlurShader) + " that blurs");
    const Handle<engine::Material> material = engine::Create<engine::Material>(shader.Get());
    RenderTexture* half = RenderTexture::GetTemporary(texture.Width() / 2, texture.Height() / 2, 0, texture.Format());
    for (; passes > 0; --passes) {
        material->SetVector("_Offsets", {1, 0, 0, 0});
        engine::Graphics::Blit(&texture, half, material.Get());
        material->SetVector("_Offsets", {0, 1, 0, 0});
        engine::Graphics::Blit(half, &texture, material.Get());
    }
    RenderTexture::ReleaseTemporary(half);
    engine::DestroyImmediate(material);
}

void RenderSystemManager::SetWorldParam(WorldType, float) {
    engine::Log::Error("parameters of worlds are not available yet");
}

// True says only that the world has a pipeline, not that the pipeline has put the object into a
// queue.
bool RenderSystemManager::AddToWorldQueue(WorldType world, int queue, engine::Node& object) {
    const std::shared_ptr<CameraPipeline> pipeline = GetPipeline(world);
    if (pipeline) pipeline->AddObject(queue, object);
    return pipeline != nullptr;
}
bool RenderSystemManager::RemoveFromWorldQueue(WorldType world, int queue, engine::Node& object) {
    const std::shared_ptr<CameraPipeline> pipeline = GetPipeline(world);
    if (pipeline) pipeline->RemoveObject(queue, object);
    return pipeline != nullptr;
}

void RenderSystemManager::SetBuiltinTexture(const std::string& name, Handle<Texture> texture) {
    namedTextures_[name] = texture;
}

Handle<Texture> RenderSystemManager::GetBuiltinTexture(const std::string& name) const {
    // Looks up without adding, so asking for an unknown name leaves the map as it was.
    const auto found = namedTextures_.find(name);
    return found == namedTextures_.end() ? nullptr : found->second;
}

}  // namespace render
