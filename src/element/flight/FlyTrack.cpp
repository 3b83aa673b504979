/*
 * Finds the two ends of a flight, creates the object between them and drives it until it has
 * arrived and lingered. Prepare resets the state of a round and resolves the ends, CreateFlyObject
 * computes both points and makes the object, and OnUpdate hands each step to Fly once that is
 * loaded. Subclasses steer through flyPos_, targetPoint_ and the offsets, and call HomingStep,
 * then TurnTo or LookAt, then Arrive.
 */
#include "element/flight/FlyTrack.h"

#include "element/data/RecordStream.h"
#include "engine/scene/Node.h"

namespace element {

using engine::Vector3;

void BoneLinkTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream.Enum(FIELDS(TargetBone), &core::ModelPartUtil::ToPartType);
}

void FlyTrackData::Transfer(RecordStream& stream) {
    BoneLinkTrackData::Transfer(stream);
    stream(FIELDS(LingerTime));
}

// ---- Its ends ----

bool FlyTrack::Prepare() {
    using enum FlyPathKind;
    hasArrived_ = false;
    followsTarget_ = true;
    // With no direction yet, the first turn of a round isn't skipped as being the same way.
    facing_ = {};
    const FlyPathKind mode = Record<BoneLinkTrackData>().Mode;
    // The first condition names the modes with the source at an end, the second those with the
    // target. So eSrc2Pos asks for the source alone, and eDest2Src for both.
    if (!WatchObjects(mode == eSrc2Pos || mode == eSrc2Dest || mode == eDest2Src || mode == eSrc2Src,
                      mode == ePos2Dest || mode == eSrc2Dest || mode == eDest2Src || mode == eDest2Dest))
        return false;
    // Just the address is kept, so the figure's entry must outlive its use here.
    origin_ = &ResolveSourceObject(mode).figure;
    destination_ = &ResolveTargetObject(mode).figure;
    return true;
}

bool FlyTrack::ComputeLaunchPoint() {
    const auto& record = Record<BoneLinkTrackData>();
    if (!GetPosition(*origin_, record.OnSource, record.AttachPoint, flyPos_)) return false;
    flyPos_ += launchOffset_;
    // After the offset, so that this can't bring depth back in.
    if (isFlat_) flyPos_.z = 0;
    return true;
}

bool FlyTrack::ComputeTargetPoint() {
    const auto& record = Record<BoneLinkTrackData>();
    // The opposite of OnSource, so this end is looked up on the other side from the launch.
    if (!GetPosition(*destination_, !record.OnSource, record.TargetBone, targetPoint_)) return false;
    targetPoint_ += targetOffset_;
    if (isFlat_) targetPoint_.z = 0;
    return true;
}

void FlyTrack::ApplyRotationKey() {
    const auto& keys = Keys().Rotation.Keys;
    if (keys.empty()) return;
    // Turns the way about flyPos_ and keeps its length: a target 5 units off stays 5 units off.
    targetPoint_ = flyPos_ + engine::Quaternion::Euler(keys.front().Value) * (targetPoint_ - flyPos_);
    followsTarget_ = false;
}

// ---- Its way ----

bool FlyTrack::CreateFlyObject() {
    if (Object()) return true;
    // The launch point comes first because aiming can start from flyPos_, and PlanWay comes last
    // because it needs both.
    if (!ComputeLaunchPoint() || !ComputeTargetPoint() || !PlanWay()) return false;
    const auto& record = Record<BoneLinkTrackData>();
    return CreateObject({.resId = Param().GetResId(record),
                         .position = flyPos_,
                         .withObjectScale = record.ScaleWithObject || Param().ScaleWithObject});
}

bool FlyTrack::OnUpdate(float step) {
    // A linger of 0.5 with steps of 0.2 leaves 0.3, 0.1 and then -0.1, so the third step ends it.
    if (hasArrived_) return (linger_ -= step) > 0;
    // Fly isn't called while the object loads, so its speeds and clocks stand still until then.
    return !Object().IsReady() || Fly(step);
}

bool FlyTrack::HomingStep(float speed, float seconds, float nearby) {
    Vector3 target = targetPoint_;
    // On flat maps a difference in depth neither moves the object nor keeps it from arriving.
    if (isFlat_) target.z = flyPos_.z;
    flyPos_ = StepTowards(flyPos_, target, speed, seconds);
    const bool isThere = (target - flyPos_).SqrMagnitude() <= nearby;
    Object()->SetPos(flyPos_);
    return isThere;
}

bool FlyTrack::Arrive(Vector3 place) {
    hasArrived_ = true;
    linger_ = Record<FlyTrackData>().LingerTime;
    Object()->SetPos(place);
    // Without a linger this is false, and the track ends in the step of its arrival.
    return linger_ > 0;
}

/// What has arrived keeps its direction. Others need no turn of less than half a degree, which nobody sees, and none
/// once the effect has ended its own node.
bool FlyTrack::MustTurnTo(Vector3 point) {
    constexpr float kSamePlace = 1e-10f, kSameWay = 7.6e-5f;  // squares of a distance and of an angle's sine
    if (!Record<FlyTrackData>().FaceDirection || !Object().IsReady() || !Object()->GetNode()) return false;
    Vector3 place;
    Object()->GetPosValue(place);
    const Vector3 way = point - place;
    const float length = way.SqrMagnitude();
    // As facing_ has length 1, the squared cross product is the squared sine times the squared
    // length, which saves a root. Half a degree has a sine of 0.0087, squared 7.6e-5. The dot
    // product rules out the opposite way, whose sine is small too.
    const bool isSameWay =
        engine::Dot(way, facing_) > 0 && engine::Cross(way, facing_).SqrMagnitude() < kSameWay * length;
    if (length < kSamePlace || isSameWay) return false;
    // Kept only when it does turn, so small changes add up: at 0.3 degrees a step, the second step
    // turns it.
    facing_ = way.Normalized();
    return true;
}
void FlyTrack::TurnTo(Vector3 point) {
    if (MustTurnTo(point)) Object()->SetDirection(point);
}
void FlyTrack::LookAt(Vector3 point) {
    if (MustTurnTo(point)) Object()->GetNode()->GetTransform().LookAt(point);
}

}  // namespace element
