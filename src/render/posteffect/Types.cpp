/*
 * Asks the engine for the type of each class listed below in a single call, by a fold that runs
 * TypeOf over the whole list.
 */
#include "render/posteffect/Types.h"

#include "render/posteffect/CameraEffects.h"
#include "render/posteffect/MotionBlur.h"
#include "render/posteffect/ScreenEffects.h"

namespace render {

template <class... T>
static void Know() {
    (engine::TypeOf<T>(), ...);
}

void RegisterPostEffectTypes() {
    Know<BloomPlus, MotionBlurPlus, DepthOfField, GaussianBlur, Distortion, SceneDistortion, SpriteEffect, Gray,
         MotionBlur, CameraPerRender, BloomAndLensFlares, SpreadCamera, BrightnessContrastGamma>();
}

}  // namespace render
