/*
 * Flies an object straight at a target, in a given direction, or with speeds taken from keys.
 * Prepare works out the offsets, Begin sets the speed and creates the object, and Fly then
 * accelerates, moves and turns it in each step. The base's followsTarget_ decides whether the aim
 * is found anew or stays as the launch left it.
 */
#include "element/flight/BasicFlyTrack.h"

#include "core/config/GameConfig.h"
#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using engine::Vector3;

void BasicFlyTrackData::Transfer(RecordStream& stream) {
    FlyTrackData::Transfer(stream);
    stream(FIELDS(StoredVectorA, StoredVectorB));
    stream.Enum(FIELDS(Mode), &ToFlyPathKind);
    stream(FIELDS(StoredInt, InitialSpeed, FaceDirection, StoredFlag, Acceleration, TargetOffset, FollowTarget));
}

bool BasicFlyTrack::Prepare() {
    const auto& record = Record<BasicFlyTrackData>();
    isFlat_ = !core::GameConfig::Is3DGame();
    isAimedOnce_ = !record.FollowTarget;
    // Each offset turns with the figure at its own end. FlyTrack::Prepare leaves both alone, so
    // they can be set before it.
    launchOffset_ = RotateByYaw(record.AttachOffset, ResolveSourceObject(record.Mode).yaw);
    targetOffset_ = RotateByYaw(record.TargetOffset, ResolveTargetObject(record.Mode).yaw);
    return FlyTrack::Prepare();
}

bool BasicFlyTrack::ComputeTargetPoint() {
    constexpr float kFar = 1000000;
    if (Param().UseFlyDirection) {
        // A throw is a flight to a point so far off that it isn't reached in practice: at 8 units
        // a second it would take about 35 hours. This needs flyPos_, so the launch point must be
        // found first.
        targetPoint_ = flyPos_ + Param().FlyDirection.Normalized() * kFar;
        followsTarget_ = false;
        return true;
    }
    if (!FlyTrack::ComputeTargetPoint()) return false;
    if (isAimedOnce_) {
        targetPoint_ = flyPos_ + core::MathEx::Direction(targetPoint_, flyPos_) * kFar;
        followsTarget_ = false;
    } else {
        ApplyRotationKey();
    }
    return true;
}

bool BasicFlyTrack::Begin() {
    speed_ = Record<BasicFlyTrackData>().InitialSpeed;
    return CreateFlyObject();
}

bool BasicFlyTrack::Fly(float step) {
    // What was thrown or bent doesn't follow, so the rest needs no more than the plain target.
    if (followsTarget_ && !FlyTrack::ComputeTargetPoint()) return false;
    speed_ += Record<BasicFlyTrackData>().Acceleration * step;
    const bool isThere = HomingStep(speed_, step);
    TurnTo(targetPoint_);
    return !isThere || Arrive(targetPoint_);
}

// ---- With speeds of its own ----

bool FlyVarySpeedTrack::Begin() {
    if (!BasicFlyTrack::Begin()) return false;
    Object()->SetRotate(0);  // whatever the track's direction
    speeds_ = KeyWalk(Keys().Offset);
    // Only x of an offset key counts, as the speed. Without keys InitialSpeed stays.
    if (speeds_.HasKeys()) speed_ = speeds_.Value().x;
    return true;
}

void FlyVarySpeedTrack::OnFrameKeys(float time, float) {
    // While MoveTo gives false, speed_ stays what Fly made of it, Acceleration included.
    if (speeds_.MoveTo(time)) speed_ = speeds_.Value().x;
}

}  // namespace element
