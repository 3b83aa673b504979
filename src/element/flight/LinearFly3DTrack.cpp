/*
 * Flies an object through space at one target, or through a list of targets in turn. Prepare works
 * out the offsets, Begin sets the speed and creates the object, and Fly follows the target, homes
 * in on it and asks Reach whether that was the last one. For many targets, Reach moves
 * destination_ along the list, and the next step aims at the new one.
 */
#include "element/flight/LinearFly3DTrack.h"

#include <utility>

#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using engine::Vector3;

void LinearFly3DTrackData::Transfer(RecordStream& stream) {
    FlyTrackData::Transfer(stream);
    stream(FIELDS(InitialSpeed, Acceleration, FaceDirection, LaunchOffset, TargetOffset));
    stream(FIELDS(RandomLaunchOffset, LaunchOffsetMin, LaunchOffsetMax));
    stream(FIELDS(RandomTargetOffset, TargetOffsetMin, TargetOffsetMax, UseFixedRotation, FixedRotation));
    stream.Enum(FIELDS(Mode), &ToFlyPathKind);
}

namespace {

Vector3 RandomBetween(Vector3 min, Vector3 max) {
    using core::MathEx::RandomRange;
    // Each axis is drawn by itself, so the result lies anywhere in the box between the two
    // corners.
    return {RandomRange(min.x, max.x), RandomRange(min.y, max.y), RandomRange(min.z, max.z)};
}

}  // namespace

bool LinearFly3DTrack::Prepare() {
    const auto& record = Record<LinearFly3DTrackData>();
    const float yaw = ResolveSourceObject(record.Mode).yaw;
    launchOffset_ = record.LaunchOffset;
    if (record.RandomLaunchOffset) launchOffset_ += RandomBetween(record.LaunchOffsetMin, record.LaunchOffsetMax);
    launchOffset_ = RotateByYaw(launchOffset_, yaw);
    // The launch offset is drawn anew in each Prepare, the target's just in the first. Both turn
    // with the yaw of the source.
    if (!std::exchange(hasTargetOffset_, true)) {
        targetOffset_ = record.TargetOffset + CallersOffset();
        if (record.RandomTargetOffset) targetOffset_ += RandomBetween(record.TargetOffsetMin, record.TargetOffsetMax);
        targetOffset_ = RotateByYaw(targetOffset_, yaw);
    }
    return FlyTrack::Prepare();
}

bool LinearFly3DTrack::ComputeTargetPoint() {
    if (!FlyTrack::ComputeTargetPoint()) return false;
    ApplyRotationKey();
    return true;
}

bool LinearFly3DTrack::Begin() {
    const auto& record = Record<LinearFly3DTrackData>();
    speed_ = record.InitialSpeed;
    if (!CreateFlyObject()) return false;
    // Once is enough where FaceDirection is off, as MustTurnTo then refuses each later turn.
    if (record.UseFixedRotation) Object()->SetEuler(record.FixedRotation);
    return true;
}

bool LinearFly3DTrack::Fly(float step) {
    if (!FollowTarget()) return false;
    // Steps count here, not seconds: an Acceleration of 0.1 adds 6 units a second within 60
    // frames, whatever time they take.
    speed_ += Record<LinearFly3DTrackData>().Acceleration;
    const bool isThere = HomingStep(speed_, step);
    LookAt(targetPoint_);
    // It goes on while it is under way or has another target; Arrive decides after the last.
    return !isThere || !Reach() || Arrive(targetPoint_);
}

// ---- Through many ----

ThroughFlyTrack::ThroughFlyTrack(Setup setup)
    : LinearFly3DTrack(std::move(setup)), targets_(Param().TargetIds.begin(), Param().TargetIds.end()) {}

bool ThroughFlyTrack::Begin() {
    // An empty list has no first or last element for the pointers here and in Reach.
    if (targets_.empty()) {
        ReportOnce("元素-传入飞行穿透目kq标对象，数量为零，无法播放元kq素!");
        return false;
    }
    // Replaces the end that FlyTrack::Prepare chose, and must come before the object is created,
    // which computes the first target point. The list is const, so pointers into it stay valid.
    destination_ = targets_.data();
    return LinearFly3DTrack::Begin();
}

bool ThroughFlyTrack::Reach() {
    // With three targets, the first two give false and move on, the third gives true. The aim can
    // change because this class leaves out the rotation key, which would stop the following.
    const bool isLast = destination_ == &targets_.back();
    if (!isLast) ++destination_;
    return isLast;
}

}  // namespace element
