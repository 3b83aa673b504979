/*
 * Moves an object along a spiral whose angle, radius and height change at steady speeds. Begin
 * sets the start values and OnUpdate advances them; both call FindCentre first, so the spiral goes
 * along with a moving figure.
 */
#include "element/attach/SpiralTrack.h"

#include <cmath>

#include "element/data/RecordStream.h"

namespace element {

void SpiralTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream(FIELDS(StartAngle, AngleSpeed, StartRadius, RadiusSpeed, StartHeight, HeightSpeed));
    stream.Enum(FIELDS(LinkMode), &ToLinkTargetMode);
}

bool SpiralTrack::FindCentre() {
    const std::shared_ptr<object::DisplayObject> figure = TrackFigure().GetReady();
    if (!HasFigure())
        centre_ = GetParamPosition(Record().OnSource);
    else if (figure)
        centre_ = figure->GetMapPlace();
    // Fails only where a figure is needed and isn't ready; a given place is enough otherwise.
    return figure || !HasFigure();
}

bool SpiralTrack::Begin() {
    const auto& record = Record<SpiralTrackData>();
    angle_ = record.StartAngle;
    radius_ = record.StartRadius;
    height_ = record.StartHeight;
    if (!FindCentre() || !CreateObject({.resId = record.ResId, .position = centre_})) return false;
    Object()->SetScale(engine::kOne);  // whatever the caller's
    return true;
}

bool SpiralTrack::OnUpdate(float step) {
    const auto& record = Record<SpiralTrackData>();
    if (!Object() || !FindCentre()) return false;
    angle_ += record.AngleSpeed * step;
    radius_ += record.RadiusSpeed * step;
    height_ += record.HeightSpeed * step;
    // With a radius of 2, angle 0 lies 2 units along x from the centre, and an angle of about 1.57
    // lies 2 units along z.
    Object()->SetPos({centre_.x + radius_ * std::cos(angle_), height_, centre_.z + radius_ * std::sin(angle_)});
    return true;
}

}  // namespace element
