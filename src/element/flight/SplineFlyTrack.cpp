/*
 * Moves an object to its target on a wave over the ground or on a thrown arc. PlanWay works out
 * the flight time once from distance, speed and acceleration, and Fly then adds each step to
 * elapsed_ and places the object. PlanWay must come first, because Fly ends the flight by
 * flightTime_.
 */
#include "element/flight/SplineFlyTrack.h"

#include <algorithm>
#include <cmath>

#include "core/config/ScreenConfig.h"
#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using core::MathEx::Direction;
using engine::Vector3;

void SplineFlyTrackData::Transfer(RecordStream& stream) {
    BasicFlyTrackData::Transfer(stream);
    stream(FIELDS(WaveAmplitude, WaveExponent, WaveCount, WaveAngle));
}

bool CurvedFlyTrack::Prepare() {
    const bool isPrepared = BasicFlyTrack::Prepare();
    isAimedOnce_ = false;
    elapsed_ = 0;
    return isPrepared;
}

bool CurvedFlyTrack::Begin() {
    if (!BasicFlyTrack::Begin()) return false;
    Object()->SetRenderParam(0);  // the caller's AttachOverride means others
    return true;
}

// ---- In waves ----

bool SplineFlyTrack::PlanWay() {
    const auto& record = Record<SplineFlyTrackData>();
    const Vector3 way = targetPoint_ - flyPos_;
    const float distance = std::hypot(way.x, way.z), speed = record.InitialSpeed, growth = record.Acceleration;
    if (growth == 0 && speed == 0) {
        ReportOnce("曲线飞行轨迹，加速度为0且初始速度为0，无效飞行轨迹");
        return false;
    }
    // One that slows down too much ends where it stands still.
    const float lastSpeed = std::sqrt(std::max(speed * speed + 2 * growth * distance, 0.0f));
    // From v² = u² + 2as, the time is the change of speed divided by the acceleration. With 16
    // units, no initial speed and acceleration 2, lastSpeed is 8 and the flight takes 4 seconds.
    flightTime_ = growth == 0 ? distance / speed : (lastSpeed - speed) / growth;
    waveRotation_ = engine::Quaternion::AngleAxis(record.WaveAngle, Direction(targetPoint_, flyPos_));
    return true;
}

Vector3 SplineFlyTrack::WaveOffset() const {
    const auto& record = Record<SplineFlyTrackData>();
    if (flightTime_ <= 0 || elapsed_ > flightTime_) return {};
    // Half of the time with one half wave gives sin(π/2), the full amplitude; with an exponent of
    // 2 the part is 0.25 and the height 0.71. Whole half waves bring the offset back to zero at
    // the end.
    const float part = std::pow(elapsed_ / flightTime_, std::max(record.WaveExponent, 0.0f));
    const float height = std::sin(part * engine::kPi * static_cast<float>(record.WaveCount));
    Vector3 offset = waveRotation_ * Vector3{0, record.WaveAmplitude * height, 0};
    core::ScreenConfig::RemoveViewScale(offset);
    return offset;
}

bool SplineFlyTrack::Fly(float step) {
    if (!ComputeTargetPoint()) return false;
    elapsed_ += step;
    speed_ += Record<SplineFlyTrackData>().Acceleration * step;
    const Vector3 way = Direction(targetPoint_, flyPos_);
    const auto move = [length = speed_ * step](float from, float way, float to) {
        return way > 0 ? std::min(from + way * length, to) : std::max(from + way * length, to);
    };
    flyPos_.x = move(flyPos_.x, way.x, targetPoint_.x);
    flyPos_.z = move(flyPos_.z, way.z, targetPoint_.z);
    // flyPos_ stays on the straight line and the wave is added only to the shown place, so offsets
    // don't pile up from step to step.
    const Vector3 place = flyPos_ + WaveOffset();
    LookAt(place);
    Object()->SetPos(place);
    const bool isThere = (targetPoint_ - flyPos_).SqrMagnitude() <= ElementDataConst::kArrived;
    return (!isThere && elapsed_ < flightTime_) || Arrive(place);
}

// ---- Thrown ----

bool SplineFly3DTrack::PlanWay() {
    const auto& record = Record<SplineFly3DTrackData>();
    const Vector3 way = targetPoint_ - flyPos_;
    // What has no speed is there at once.
    flightTime_ = record.InitialSpeed > 0 ? way.Magnitude() / record.InitialSpeed : 0;
    // Solves way = v·t + a·t²/2 for v. With 18 units over level ground at speed 9 and acceleration
    // -9, the flight takes 2 seconds and starts with 9 upwards.
    velocity_ = flightTime_ > 0 ? way / flightTime_ - engine::kUp * (record.Acceleration * flightTime_ / 2) : Vector3();
    ball_ = flyPos_;
    return true;
}

bool SplineFly3DTrack::Fly(float step) {
    if (!ComputeTargetPoint()) return false;
    elapsed_ += step;
    if (flightTime_ <= elapsed_) return Arrive(targetPoint_);
    // The object gets the place from the step before, so that LookAt can turn it to where it goes
    // next.
    Object()->SetPos(ball_);
    ball_ += (velocity_ + engine::kUp * (Record<SplineFly3DTrackData>().Acceleration * elapsed_)) * step;
    LookAt(ball_);
    return true;
}

}  // namespace element
