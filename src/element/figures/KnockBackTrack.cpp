/*
 * Slides a figure to a goal that is fixed in Start, with the track carrying the place forward
 * itself, so that a move by others is overwritten at the next step.
 */
#include "element/figures/KnockBackTrack.h"

#include "element/data/RecordStream.h"

namespace element {

using engine::Vector3;
using object::DisplayObject;

void KnockBackTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(SpareValue, FaceOther, InitialSpeed, Acceleration));
}

bool KnockBackTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    const auto& record = Record<KnockBackTrackData>();
    speed_ = record.InitialSpeed;
    figure->GetPosValue(place_);
    target_ = isFlat_ && !record.OnSource ? Param().SourcePos : Param().TargetPos;
    // Move counts depth on a flat map, so a goal at another depth would draw the figure out of its
    // own.
    if (isFlat_) target_.z = place_.z;
    const std::shared_ptr<DisplayObject> other = record.FaceOther ? OtherFigure().GetReady() : nullptr;
    if (other) TurnTo(*figure, other->GetMapPlace(), isFlat_);
    return true;
}

bool KnockBackTrack::Move(DisplayObject& figure, float step) {
    speed_ += Record<KnockBackTrackData>().Acceleration * step;
    place_ = StepTowards(place_, target_, speed_, step);
    figure.SetPosXYZ(place_);
    Vector3 rest = target_ - place_;
    // Elsewhere a difference in height alone doesn't delay the arrival.
    if (!isFlat_) rest.y = 0;
    return rest.SqrMagnitude() >= ElementDataConst::kArrived;
}

}  // namespace element
