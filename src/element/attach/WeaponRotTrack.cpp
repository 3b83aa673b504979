/*
 * Spins an object about itself while it circles a place. Begin starts both turns at the figure's
 * rotation and keeps the centre, which isn't read again, so the orbit doesn't follow the figure.
 * The track still ends once the figure is no longer ready.
 */
#include "element/attach/WeaponRotTrack.h"

#include <cmath>

#include "element/data/RecordStream.h"

namespace element {

void WeaponRotTrackData::Transfer(RecordStream& stream) {
    AttachPosTrackData::Transfer(stream);
    stream(FIELDS(SpinSpeed, SpinAccel, OrbitSpeed, OrbitAccel, OrbitRadius, WeaponScale, LayFlat));
}

bool WeaponRotTrack::Begin() {
    const auto& record = Record<WeaponRotTrackData>();
    const std::shared_ptr<object::DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    const float direction = figure->GetRootNode()->GetRotate();
    // It gains twice its acceleration in a second.
    spin_ = {direction, record.SpinSpeed * 360, record.SpinAccel * 720};
    orbit_ = {direction, record.OrbitSpeed * 360, record.OrbitAccel * 720};
    radius_ = record.OrbitRadius;
    if (record.ScaleWithObject || Param().ScaleWithObject) radius_ *= figure->GetRootNode()->GetScale().x;
    centre_ = GetParamPosition(record.OnSource);
    return Show(centre_, false);
}

void WeaponRotTrack::OnObjectCreated() {
    const auto& record = Record<WeaponRotTrackData>();
    if (record.LayFlat) Object()->SetEuler({0, 0, 90});
    Object()->SetScale(engine::kOne * record.WeaponScale);
    // Puts the object on its orbit at once, without advancing either turn.
    OnUpdate(0);
}

bool WeaponRotTrack::OnUpdate(float step) {
    if (!TrackFigure().GetReady()) return false;
    if (!Object().IsReady()) return true;
    spin_.Step(step);
    orbit_.Step(step);
    Object()->SetRotate(spin_.angle);
    const float angle = orbit_.angle * engine::kDegToRad;
    const engine::Vector3 centre = centre_ + Offset();
    // Angle 0 lies along z and 90 degrees along x. The height isn't touched here.
    Object()->SetPosXZ(centre.x + radius_ * std::sin(angle), centre.z + radius_ * std::cos(angle));
    return true;
}

void WeaponRotTrack::Turn::Step(float seconds) {
    speed += acceleration * seconds;
    // Speed is raised first, so this step already uses it: 360 with an acceleration of 720 over
    // half a second gives 720, and the angle gains 360.
    angle = std::fmod(angle + speed * seconds, 360.0f);
}

}  // namespace element
