#pragma once

#include <vector>

#include "engine/motion/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

/// Small parts of the scene behind the login.
namespace bridge {

/// Clips of new roles call its methods; the scripts then hear which clip that was.
class CreateRoleAniEnvent : public engine::Component {
    ENGINE_TYPE(CreateRoleAniEnvent);

public:
    engine::Handle<engine::Animator> animator;

    void OnClipEvent();
    void OnActionEvent();
};

/// Moves two strips of scenery towards the player, one behind the other and without end.
class LoginSceneCtrl : public engine::Component {
    ENGINE_TYPE(LoginSceneCtrl);

public:
    /// Those of these names, unless they are set.
    engine::Handle<engine::Node> firScene, secScene;
    float speed = 1;  ///< units a second
    float len = 0;    ///< of a strip; 0 for the second one's place

    void Awake() override;
    void Update() override;
};

/// Takes the shadows off its renderers.
class LoginShadowCloser : public engine::Component {
    ENGINE_TYPE(LoginShadowCloser);

public:
    std::vector<engine::Handle<engine::Renderer>> _toCloseShadow;

    void OnEnable() override;
};

/// Stored scenes have it. It does nothing.
class OriginCameraAdapt : public engine::Component {
    ENGINE_TYPE(OriginCameraAdapt);
};

/// States of the new roles' animations name them. They do nothing.
class StandAct : public engine::Record {
    ENGINE_TYPE(StandAct);
};
class CameraAttackAct : public engine::Record {
    ENGINE_TYPE(CameraAttackAct);
};

}  // namespace bridge
