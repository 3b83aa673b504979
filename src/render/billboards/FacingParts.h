#pragma once

#include "engine/render/Camera.h"

namespace render {

/// Sits on a camera, and works out once a frame how the parts that face it must stand.
class CameraRotation : public engine::Component {
    ENGINE_TYPE(CameraRotation);

public:
    engine::Vector3 V_LookDir() const { return lookDir_; }  ///< towards the viewer
    engine::Quaternion V_LookRot() const { return lookRot_; }

    void Start() override;
    void Update() override;

private:
    engine::Handle<engine::Camera> camera_;
    engine::Vector3 lookDir_;
    engine::Quaternion lookRot_;
};

/// Faces the viewer. All of them ask the same CameraRotation: that of the main camera, unless another was set.
class FaceCamera : public engine::Component {
    ENGINE_TYPE(FaceCamera);

public:
    static CameraRotation* V_CameraRote() { return s_shared.Get(); }
    /// The first one on or below the node. Nothing changes where there is none.
    static void SetCameraRoot(const engine::Node& node);

    void Awake() override { Update(); }
    void Update() override;

private:
    static inline engine::Handle<CameraRotation> s_shared;
};

/// Stays upright, and turns to the main camera.
class PlatCamera : public engine::Component {
    ENGINE_TYPE(PlatCamera);

public:
    void Awake() override;
    void Update() override;

private:
    static inline engine::Handle<engine::Transform> s_camera;
};

/// Turns about its own forward axis, so that its flat side faces the main camera.
class RotCamera : public engine::Component {
    ENGINE_TYPE(RotCamera);

public:
    void Awake() override;
    void Update() override;

private:
    engine::Handle<engine::Transform> camera_;
};

}  // namespace render
