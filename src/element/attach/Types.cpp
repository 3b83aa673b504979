/*
 * Ties each element type of this group to two classes: the track that plays it and the data class
 * that holds its record.
 */
#include "element/attach/Types.h"

#include "element/attach/AttachBoneTrack.h"
#include "element/attach/AttachPosTrack.h"
#include "element/attach/FollowObjectTrack.h"
#include "element/attach/LinkLinesTrack.h"
#include "element/attach/RandomFlyTrack.h"
#include "element/attach/SoundTrack.h"
#include "element/attach/SpiralTrack.h"
#include "element/attach/WeaponRotTrack.h"
#include "element/play/ElementTrackFactory.h"

void element::RegisterAttachTracks() {
    using enum ElementTrackType;
    // Both classes of a pair must fit together, since a track casts its record to the data class
    // it expects.
    RegisterTrack<AttachBoneTrack, AttachBoneTrackData>(eAttachBone);
    RegisterTrack<DissolveAttachBoneTrack, DissolveAttachBoneTrackData>(eDissolveAttachBone);
    RegisterTrack<AttachPosTrack, AttachPosTrackData>(eAttachPos);
    RegisterTrack<DissolveAttachPosTrack, DissolveAttachPosTrackData>(eDissolveAttachPostion);
    RegisterTrack<FollowObjectTrack, FollowObjectTrackData>(eFollowObject);
    RegisterTrack<WeaponRotTrack, WeaponRotTrackData>(eWeaponRot);
    RegisterTrack<SoundTrack, SoundTrackData>(eSound);
    RegisterTrack<LinkObjectTrack, LinkObjectTrackData>(eLinkObject);
    RegisterTrack<LightningBoltTrack, LightningBoltTrackData>(eLightingBolt);
    RegisterTrack<SpiralTrack, SpiralTrackData>(eSpiral);
    RegisterTrack<RandomFlyTrack, RandomFlyTrackData>(eRandomFly);
    // Both random flights share one data class; the track class alone decides the plane in which
    // the units move.
    RegisterTrack<RandomFly2DTrack, RandomFlyTrackData>(eRandomFly2D);
}
