#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "core/objects/TrackedObject.h"
#include "data/types/CameraRecords.h"
#include "engine/objects/Delegate.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"

namespace core {
class RenderContext;
}

namespace render {

class CullContext;
class RenderPass;

/// The camera of one world of objects, its picture and its shake.
///
///     auto pipeline = CameraPipeline::Open<CameraPipeline>(core::WorldType::eCutSceneWorld);
///     RenderSystemManager::Instance->SetPipeline(pipeline);
///
/// Whoever opens one destroys it; those that are registered at the end are destroyed by the render system. Photo
/// stages derive from it to make other cameras. Main thread only.
class CameraPipeline : public core::TrackedObject {
public:
    /// Makes the pipeline, then its camera. Throws engine::Error when there is none.
    template <class T, class... Arguments>
    static std::shared_ptr<T> Open(Arguments&&... arguments) {
        auto pipeline = std::make_shared<T>(std::forward<Arguments>(arguments)...);
        static_cast<CameraPipeline&>(*pipeline).Build();
        return pipeline;
    }
    /// Only Open completes it. The texture is kept, but the camera draws into it only after SetTarget.
    explicit CameraPipeline(core::WorldType world, engine::Handle<engine::RenderTexture> target = {});
    ~CameraPipeline() override;
    /// Ends the camera and its node.
    void Destroy() override;

    core::WorldType World() const { return world_; }
    /// None once the pipeline or the node was destroyed.
    engine::Camera* GetCamera() const { return camera_.Get(); }
    engine::Node* GetCameraObject() const { return cameraObject_.Get(); }
    /// Cameras of higher depth draw later.
    virtual float GetDepth() const { return static_cast<float>(world_); }

    bool Active() const { return active_; }
    void SetActive(bool active);
    engine::RenderTexture* GetTarget() const { return target_.Get(); }
    virtual void SetTarget(engine::Handle<engine::RenderTexture> target);

    float GetFarClip() const { return camera_->farClipPlane; }
    /// At least 1 behind the near one.
    void SetFarClip(float distance);

    /// Screen points count pixels; z is the distance in front of the camera. False once the camera is gone.
    bool ScreenToWorld(engine::Vector3 screen, engine::Vector3& point) const;
    bool WorldToScreen(engine::Vector3 point, engine::Vector3& screen) const;

    /// The interface's cameras show the node and all below it from now on, and not this one.
    static void MoveToUIWorld(engine::Node& object);
    /// What the camera shows, in a new texture as large as the screen, which is the caller's.
    static engine::RenderTexture* RenderToTexture(engine::Camera& camera);

    // ---- Shaking ----

    /// Both replace a running one. The number stops just this shake, and is never used twice.
    int StartShake(float seconds, float amplitude, float decay);
    /// `speed` 2 takes half the time.
    int StartShake(const data::CameraShakeParam& shake, float speed = 1);
    /// Whatever shakes, or nothing where another has taken the place of that one.
    void StopShake();
    void StopShake(int number);
    bool IsShaking() const { return isShaking_; }
    /// From now on the shake moves only by SeekShake, to that many seconds since its start. Until it stops.
    void SetShakeManual() { shakeManual_ = true; }
    void SeekShake(float time);

    /// Once a frame, by the render system.
    virtual void Render();
    /// It was registered in the place of none or another.
    virtual void OnAttached() {}

    // ---- Objects by queue, for who chooses and draws them by himself. The engine's cameras need none. ----

    /// Each frame the pass gets what the context chose below the camera's node. Without a context it is only kept.
    void AddDrawQueue(std::shared_ptr<RenderPass> queue, std::shared_ptr<CullContext> culler = nullptr);
    const std::shared_ptr<RenderPass>& GetDrawQueue(int index) const;
    /// For pipelines that keep such lists. This one throws core::AbstractMethodError.
    virtual void AddObject(int queue, engine::Node& object);
    virtual void RemoveObject(int queue, engine::Node& object);
    virtual void UpdateObject(int queue, engine::Node& object);
    virtual void ClearObjects(int queue);

    engine::RenderTexture* GetAuxTarget() const { return nullptr; }
    void SetRenderCallback(const engine::Delegate<void()>&) {}
    void UploadClearColour(core::RenderContext&) {}

protected:
    /// Sets `cameraObject_` and `camera_`. False when it can't.
    virtual bool CreateCamera();

    engine::Handle<engine::Node> cameraObject_;
    engine::Handle<engine::Camera> camera_;

private:
    void Build();
    void AdvanceShake(float seconds);
    void ApplyShake(engine::Vector3 offset);

    core::WorldType world_;
    engine::Handle<engine::RenderTexture> target_;
    bool active_ = true;
    std::vector<std::pair<std::shared_ptr<RenderPass>, std::shared_ptr<CullContext>>> queues_;

    data::CameraShakeParam shake_;
    bool isShaking_ = false, shakeManual_ = false;
    int shakeNumber_ = 0;
    float shakeSpeed_ = 1, shakeElapsed_ = 0, shakePhase_ = 0;
    engine::Vector3 amplitude_;
    engine::Vector3 shakenPosition_, shakenBy_;  ///< where the last step left the camera
};

/// The true world's. The other two are for devices that need another one: all see the same.
struct BasicWorldPipeline : CameraPipeline {
    using CameraPipeline::CameraPipeline;
};
struct CulledWorldPipeline : CameraPipeline {
    using CameraPipeline::CameraPipeline;
};
struct LiteWorldPipeline : CameraPipeline {
    using CameraPipeline::CameraPipeline;
};

}  // namespace render
