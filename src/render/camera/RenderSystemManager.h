#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/objects/RenderContext.h"
#include "core/objects/Service.h"
#include "core/service/Provided.h"
#include "engine/objects/Delegate.h"
#include "render/camera/CameraPipeline.h"
#include "resource/questions/TextureRegistry.h"

namespace render {

/// Knows the cameras of all worlds, and moves the one of the true world.
///
/// That camera looks at a target, mostly the player's own character, from the distance and angles of
/// core::ScreenConfig. Whoever moves the target calls UpdateCameraPlacement:
///
///     RenderSystemManager::Instance->SetLookAtTarget(hero);
///     RenderSystemManager::Instance->UpdateCameraPlacement();
///
/// The true world's pipeline is there from the start and stays the same; others are registered by their owners.
/// Most callers come also before the start and after the end, and test `Instance`. Main thread only.
class RenderSystemManager : public core::Service<RenderSystemManager>, public resource::BuiltinTextures {
    ENGINE_TYPE(RenderSystemManager);

public:
    RenderSystemManager();

    // ---- Worlds. They throw core::OutOfRangeError from eMaxWorld on. ----

    /// None for a world without a pipeline. So are all after the end.
    std::shared_ptr<CameraPipeline> GetPipeline(core::WorldType world) const;
    void SetPipeline(std::shared_ptr<CameraPipeline> pipeline);
    /// Takes it out of its place, if it is still there.
    void RemovePipeline(const CameraPipeline& pipeline);
    engine::Camera* GetWorldCamera(core::WorldType world) const;
    engine::Camera* GetMainCamera() const { return GetWorldCamera(core::WorldType::eTrueWorld); }
    engine::Node* GetMainCameraObject() const;
    /// What the player looks through: the true world's camera, or that of a cut-scene, which sets its own.
    engine::Camera* GetCachedMainCamera();
    void SetMainCamera(engine::Handle<engine::Camera> camera);

    engine::Matrix4x4 GetCameraToWorldMatrix(core::WorldType world) const;
    /// Degrees. A world without a camera is logged.
    engine::Vector3 GetCameraEulerAngles(core::WorldType world) const;
    /// Once the camera is gone, the latest answer.
    engine::Vector3 GetCameraLocalPosition(core::WorldType world);

    // ---- Where the true world's camera looks ----

    /// The point to follow. The camera looks at its sum with the three below.
    void SetLookAtTarget(engine::Vector3 target);
    /// Looks exactly there, at height 0.
    void SetLookAtTargetXZ(float x, float z) { lookAtTarget_ = {x, 0, z}; }
    engine::Vector3 GetLookAtPosBias() const { return lookAtPosBias_; }
    void SetLookAtPosBias(engine::Vector3 bias);
    float GetLookAtHeightBias() const { return lookAtPosBias_.y; }
    void SetLookAtHeightBias(float height) { SetLookAtPosBias({0, height, 0}); }
    /// Counts from the next SetLookAtTarget on.
    engine::Vector3 GetCameraBias() const { return cameraBias_; }
    void SetCameraBias(engine::Vector3 bias) { cameraBias_ = bias; }
    engine::Vector3 GetShakeOffset() const { return shakeOffset_; }
    void SetShakeOffset(engine::Vector3 offset);

    /// Turns the camera without moving it.
    engine::Vector3 GetLookAtOffset() const { return lookAtOffset_; }
    void SetLookAtOffset(engine::Vector3 offset) { lookAtOffset_ = offset; }
    /// The point that it looks at.
    engine::Vector3 FocusPosOffset() const { return lookPoint_; }

    /// Puts the camera where it belongs now.
    void UpdateCameraPlacement();
    /// There until the next placement.
    void PlaceCamera(engine::Vector3 position, engine::Quaternion rotation);
    /// Somebody else moves it until it is given back, such as a cut-scene. It stays where they put it, and goes back to
    /// where the game has put it last.
    void SetCameraLent(bool isLent);
    /// What maps give the true world's camera. While that is lent, it is for when it comes back.
    struct OwnSettings {
        float& farClip;
        engine::Color& background;
    };
    /// None without a camera.
    std::optional<OwnSettings> GetOwnSettings();
    /// Runs after each placement. One at a time.
    void SetCameraUpdatedCallback(engine::Delegate<void()> callback) { onPlaced_ = std::move(callback); }

    /// Moves bias, distance and angle over to the view's, at its speed. The way of the bias sets the time.
    void BlendToView(const data::CameraSetting& view);
    /// Back to what the map asks for.
    void ResetView();
    /// At once.
    void ApplyCameraView(const data::CameraSetting& view);
    void TweenOrthographicSize(float size, float seconds);
    /// After a change of the view's settings in core::ScreenConfig.
    void ApplyCameraConfig();
    /// A lent camera sees what the game's would from there. Its borrower changes that as he likes.
    void ApplyOwnView();

    // ---- Drawing ----

    /// Scenes are closed while they load: then the true world's camera shows nothing.
    static inline bool RenderOpen = true;
    void OpenRender();
    void CloseRender();
    /// Water and models only.
    void SetMinimalCullingMask();

    /// What a world's camera shows, in a new texture, which is the caller's. None without a camera.
    engine::RenderTexture* CaptureWorld(core::WorldType world);
    /// Blurs the texture itself, 1 to 5 times.
    void BlurTexture(engine::RenderTexture& texture, int passes);

    /// Textures for everyone, by name: "transparent", "pink" and others. None for an unknown name.
    void SetBuiltinTexture(const std::string& name, engine::Handle<engine::Texture> texture) override;
    engine::Handle<engine::Texture> GetBuiltinTexture(const std::string& name) const override;

    /// Wherever it belongs: switches the object on or off.
    void SetObjectActive(bool active, engine::Node& object, core::WorldType) { object.SetActive(active); }
    /// False for a world without a pipeline. Most have no queues to put objects into, see CameraPipeline::AddObject.
    bool AddToWorldQueue(core::WorldType world, int queue, engine::Node& object);
    bool RemoveFromWorldQueue(core::WorldType world, int queue, engine::Node& object);

    // ---- What the engine's own cameras and lights do by themselves. These change nothing, and answer zero and none.

    void SetWorldParam(core::WorldType world, float value);
    void BlendWorldParam(core::WorldType world, float value) { SetWorldParam(world, value); }
    void SetWorldColor(core::WorldType, unsigned /*color*/, float) {}
    void SetLightDir(engine::Vector3) {}
    void SetUIRoot(core::WorldType, engine::Node&) {}
    void SetSceneRoot(core::WorldType, engine::Node&) {}
    void SetBackRenderObjects(const std::vector<engine::Node*>&, const std::vector<engine::Camera*>&) {}
    core::RenderContext* GetRenderContext() { return &renderContext_; }
    core::RenderContext* GetRenderDevice() const { return nullptr; }
    engine::Vector2 GetMousePos() const { return {}; }

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void PrepareRender() override;
    void OnEngineInitedAndProLoadResLoaded() override { engineInited_ = true; }

private:
    /// From one value to another in some seconds.
    struct Tween {
        bool runs = false;
        float elapsed = 0, duration = 0;

        void Start(float seconds);
        /// The part of the way, 1 at its end.
        float Move(float deltaTime);
    };
    data::CameraSetting CurrentView() const;
    void SetCullingMask(int mask);

    static constexpr std::size_t kWorlds = static_cast<std::size_t>(core::WorldType::eMaxWorld);
    std::array<std::shared_ptr<CameraPipeline>, kWorlds> pipelines_;
    engine::Handle<engine::Camera> mainCamera_;
    core::RenderContext renderContext_;
    bool engineInited_ = false, isCameraLent_ = false;
    std::map<std::string, engine::Handle<engine::Texture>> namedTextures_;
    core::Provided<resource::BuiltinTextures> provided_{*this};

    engine::Vector3 baseTarget_, lookAtTarget_, lookPoint_;
    engine::Vector3 lookAtPosBias_{0, 0.986f, 0}, cameraBias_, shakeOffset_, lookAtOffset_;
    engine::Vector3 cachedLocalPosition_;
    engine::Delegate<void()> onPlaced_;

    Tween viewBlend_, sizeTween_;
    data::CameraSetting viewFrom_, viewTo_;
    float sizeFrom_ = 0, sizeTo_ = 0;
    float ownFarClip_ = 0;  ///< and the next ones: of the lent camera
    engine::Color ownBackground_;
    engine::Vector3 ownPosition_;
    engine::Quaternion ownRotation_;
};

}  // namespace render
