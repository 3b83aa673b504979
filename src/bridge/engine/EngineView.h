#pragma once

#include "core/enums/WorldTypes.h"
#include "core/service/PostEffectKind.h"
#include "engine/maths/Vector.h"

namespace render {
class PostEffect;
}

namespace bridge {

/// The bridge's way to cameras and image effects. render::RenderSystemManager and core::ScreenConfig say more.
class EngineView {
public:
    /// 20 for a world without a camera.
    static float GetCameraFar(core::WorldType world);
    /// Always behind the near plane.
    static void SetCameraFar(core::WorldType world, float distance);
    /// Degrees.
    static void SetFov(float degrees);
    /// The screen has another size. With the switch on, cameras and objects are fitted to it.
    static void OnScreenResize();
    static inline bool s_bFitToScreen = true;

    /// Where the true world's camera stands from now on, and where it comes back to. Angles are degrees.
    static void SetCameraLookAtDistance(float distance);
    static void SetCameraLookAtAngle(float degrees);
    static void SetCameraRotateAngle(float degrees);
    static float GetCameraLookAtDistance();
    static float GetCameraLookAtAngle();
    static float GetCameraRotateAngle();

    /// The point of a world, at that height, which is seen at this point of the screen.
    static engine::Vector3 RaycastFromScreen(float height, engine::Vector3 screen, core::WorldType world);

    /// Distortion is also switched on for all that would distort, at high quality.
    static render::PostEffect* AddPostEffect(core::PostEffectKind effect, core::WorldType world);
    static void RemovePostEffect(core::PostEffectKind effect, core::WorldType world);

protected:
    EngineView() = default;
    ~EngineView() = default;
};

}  // namespace bridge
