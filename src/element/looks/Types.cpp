/*
 * Ties each kind of look track to the class that plays it and the class that holds its record.
 */
#include "element/looks/Types.h"

#include "element/looks/AnimationTrack.h"
#include "element/looks/FigureLookTracks.h"
#include "element/looks/PostEffectTrack.h"
#include "element/looks/ScreenTracks.h"
#include "element/looks/SilentTracks.h"
#include "element/play/ElementTrackFactory.h"

void element::RegisterLookTracks() {
    using enum ElementTrackType;
    RegisterTrack<AnimationTrack, AnimationTrackData>(eAniamtion);
    RegisterTrack<HideTrack, HideTrackData>(eHide);
    RegisterTrack<InverseVisibleTrack, InverseVisibleTrackData>(eInverseVisible);
    RegisterTrack<ColorExTrack, ColorExTrackData>(eColorEx);
    RegisterTrack<AfterImageTrack, AfterImageTrackData>(eAfterImage);
    RegisterTrack<CameraEffectTrack, CameraEffectTrackData>(eCameraEffect);
    // Three kinds share one class and one record; which effect is shown depends on EffectKind in
    // the record, not on the kind of track.
    RegisterTrack<PostEffectTrack, PostEffectTrackData>(eBlur, eDistortion, ePostEffect);
    RegisterTrack<PostSpriteTrack, PostSpriteTrackData>(ePostSprite);
    // This and the next three are all SilentTrack under other names and differ only in the record
    // they keep.
    RegisterTrack<SlowMotionTrack, SlowMotionTrackData>(eSlowMotion);
    RegisterTrack<SceneLightTrack, SceneLightTrackData>(eSceneLight);
    RegisterTrack<HeadTitleTrack, HeadTitleTrackData>(eHeadTitle);
    RegisterTrack<FootPrintTrack, FootPrintTrackData>(eFootPrint);
}
