/*
 * Ties each kind of figure track to the class that plays it and to the record class that holds its
 * data. A new kind needs its value in ElementTrackType and a line here.
 */
#include "element/figures/Types.h"

#include "element/figures/ApproachTracks.h"
#include "element/figures/DropTracks.h"
#include "element/figures/HitTracks.h"
#include "element/figures/KnockBackTrack.h"
#include "element/figures/TransformTracks.h"
#include "element/play/ElementTrackFactory.h"

void element::RegisterFigureTracks() {
    using enum ElementTrackType;
    RegisterTrack<KnockBackTrack, KnockBackTrackData>(eKnockBack);
    // Both knock-backs share one record class, so a field added for one of them is there for the
    // other too.
    RegisterTrack<KnockBack2DTrack, KnockBackTrackData>(eKnockBack2D);
    RegisterTrack<ChargeTrack, ChargeTrackData>(eCharge);
    RegisterTrack<TeleportTrack, TeleportTrackData>(eTeleport);
    RegisterTrack<MoveTrack, MoveTrackData>(eMove);
    RegisterTrack<ObjectRotateTrack, ObjectRotateTrackData>(eObjectRotate);
    RegisterTrack<ObjectScaleTrack, ObjectScaleTrackData>(eObjectScale);
    RegisterTrack<DropFlyTrack, DropFlyTrackData>(eDropFly);
    RegisterTrack<DropItemTrack, DropItemTrackData>(eDropItem);
    RegisterTrack<DisplayDeadTrack, DisplayDeadTrackData>(eDisplayDead);
    RegisterTrack<AttackedShakeTrack, AttackedShakeTrackData>(eAttackedShake);
}
