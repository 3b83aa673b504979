/*
 * Asks the engine for the type of each effect part from one place, so a new part has to be added
 * to a list here.
 */
#include "render/effectparts/Types.h"

#include "render/effectparts/CurveAnimation.h"
#include "render/effectparts/EffectControl.h"
#include "render/effectparts/MaterialParts.h"
#include "render/effectparts/Spread.h"
#include "render/effectparts/SpriteAnimation.h"
#include "render/effectparts/SpriteArea.h"
#include "render/effectparts/SpriteLink.h"
#include "render/effectparts/TimedParts.h"

// The fold calls TypeOf for each type in the list, from left to right.
template <class... T>
static void Name() {
    (engine::TypeOf<T>(), ...);
}

void render::RegisterEffectPartTypes() {
    Name<EffectControl, AniEffect, ParticleEffect, DelayEffect, RandTransform, RepeatEffect, RepeatMark,
         OnTimeDestroy>();
    Name<CurveAni, CurveRangeAni, CurveFadeAni, MeshEffect, MaterialColor, MaterialUv>();
    Name<ColorMaskAdd_o, ColorMaskFlow_o, RenderLayer, RenderLayerShare, Spread>();
    Name<SpriteRect_o, SpriteAni_n, SpriteAni_o, SpriteAni_s, SpriteSkinAni_o>();
    // The bases SpriteMesh_n, SpriteMesh_o and SpriteMesh_s are not listed.
    Name<SpriteMeshRender_o, SpriteArea_n, SpriteArea_o, SpriteArea_s, SpriteSkinArea_o, SpriteLink_o, MeshSize>();
}
