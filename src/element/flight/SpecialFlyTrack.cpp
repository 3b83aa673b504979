/*
 * Combines a straight flight with a circle, in either order. Beginning with the circle, it goes
 * round a point near the launch for CircleTime and then flies to the target. Otherwise it flies to
 * a point beside the target, circles from there and then flies in. Fly picks the phase from
 * isCircling_ and circled_; speed_ grows on the straight parts and carries over from one to the
 * next.
 */
#include "element/flight/SpecialFlyTrack.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using core::MathEx::RandomRange;
using engine::Vector3;

void SpecialFlyTrackData::Transfer(RecordStream& stream) {
    FlyTrackData::Transfer(stream);
    stream(FIELDS(CentreOffsetMin, CentreOffsetMax, CircleTime, AngularSpeed, AngularAcceleration, Radius, RadiusGrowth,
                  LineSpeed, LineAcceleration, FaceDirection));
    stream.Enum(FIELDS(Mode), &ToFlyPathKind);
    stream.Enum(FIELDS(Order), &ToSplineBlendMode);
}

bool SpecialFlyTrack::Prepare() {
    const auto& record = Record<SpecialFlyTrackData>();
    const auto isTails = [] { return RandomRange(0, 1) < 0.5f; };
    speed_ = record.LineSpeed;
    radius_ = record.Radius;
    circled_ = 0;
    isCircling_ = BeginsWithCircle();
    float side = 0;  // of the target, where it circles there
    // Height is drawn here because the launch point includes it, and the circle then keeps it. The
    // centre's x and z follow in Begin, once flyPos_ is known.
    if (isCircling_)
        launchOffset_.y = RandomRange(record.CentreOffsetMin.y, record.CentreOffsetMax.y);
    else
        side = RandomRange(0.5f, 1) * radius_ * (isTails() ? -1.0f : 1.0f);
    targetOffset_ = RotateByYaw({side, 0, 0}, ResolveSourceObject(record.Mode).yaw);
    const bool isTurnedRound = isCircling_ ? isTails() : side > 0;
    angularSpeed_ = isTurnedRound ? -record.AngularSpeed : record.AngularSpeed;
    return FlyTrack::Prepare();
}

bool SpecialFlyTrack::Begin() {
    if (!CreateFlyObject()) return false;
    if (!isCircling_) return true;
    const auto& record = Record<SpecialFlyTrackData>();
    const float yaw = ResolveSourceObject(record.Mode).yaw;
    const Vector3 min = RotateByYaw(record.CentreOffsetMin, yaw), max = RotateByYaw(record.CentreOffsetMax, yaw);
    centre_ = flyPos_ + Vector3{RandomRange(min.x, max.x), 0, RandomRange(min.z, max.z)};
    angle_ = RandomRange(0, 2 * engine::kPi);
    // A step of 0 puts the object on the circle without changing angle, speed or radius.
    CircleStep(0);
    return true;
}

bool SpecialFlyTrack::ComputeTargetPoint() {
    if (!FlyTrack::ComputeTargetPoint()) return false;
    ApplyRotationKey();
    return true;
}

bool SpecialFlyTrack::Fly(float step) {
    if (!isCircling_) {
        LineStep(step, false);
        return true;  // also without its target: it may be back after the circle
    }
    const float time = Record<SpecialFlyTrackData>().CircleTime;
    // A circle at the beginning stops before it would pass its time, the other one after it has.
    // With a CircleTime of 1 and steps of 0.4, that makes two circling steps or three.
    const bool isOver = BeginsWithCircle() ? circled_ + step > time : circled_ > time;
    circled_ += step;
    if (isOver) return LineStep(step, true);
    CircleStep(step);
    return true;
}

bool SpecialFlyTrack::LineStep(float step, bool isLast) {
    // A squared distance, so about 0.42 units.
    constexpr float kNearby = 0.18f;
    if (!ComputeTargetPoint()) return false;
    speed_ += Record<SpecialFlyTrackData>().LineAcceleration * step;
    const bool isThere = HomingStep(speed_, step, kNearby);
    TurnTo(targetPoint_);
    if (!isThere) return true;
    // It stays where it is, as a jump over the rest of that distance could be seen.
    if (isLast) return Arrive(flyPos_);
    BeginCircleAtTarget();
    return true;
}

/// The circle's edge is where the flight was aimed at until now, and the target lies on the way to its centre.
void SpecialFlyTrack::BeginCircleAtTarget() {
    const Vector3 edge = targetPoint_;
    isCircling_ = true;
    // Without the offset, the next line finds the target itself, as does the last straight flight.
    targetOffset_ = {};
    ComputeTargetPoint();
    const Vector3 way = core::MathEx::Direction(targetPoint_, edge);
    centre_ = edge + way * radius_;
    // The angle points from the centre back to the edge, so the circle begins where the flight was
    // aimed. With the edge at the origin, a way of (0, 0, 1) and a radius of 2, the centre is at z
    // = 2 and half a turn leads back to 0.
    angle_ = std::atan2(-way.x, -way.z);
}

void SpecialFlyTrack::CircleStep(float step) {
    const auto& record = Record<SpecialFlyTrackData>();
    angle_ += angularSpeed_ * step;
    // The acceleration acts on the amount and the sign is put back, so slowing down can stop the
    // circling but not reverse it: -2 with an acceleration of -1 and a step of 0.5 becomes -1.5.
    angularSpeed_ =
        std::copysign(std::max(std::abs(angularSpeed_) + record.AngularAcceleration * step, 0.0f), angularSpeed_);
    radius_ += record.RadiusGrowth * step;
    flyPos_.x = centre_.x + std::sin(angle_) * radius_;
    flyPos_.z = centre_.z + std::cos(angle_) * radius_;
    Object()->SetPos(flyPos_);
    // The target point isn't computed anew while circling, so it faces where the target was last
    // found.
    TurnTo(targetPoint_);
}

}  // namespace element
