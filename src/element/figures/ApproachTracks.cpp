/*
 * Brings a figure up to another figure, or to a given position, by a run of many steps or by a
 * single jump. Both tracks take their end point from FindStop, which also leaves in gap_ the
 * distance to keep. The run asks for it again at each step, so its end shifts with the target,
 * while the jump asks once, in Begin. What they have marked or hidden on the figure is ended in
 * OnDestroy.
 */
#include "element/figures/ApproachTracks.h"

#include "core/log/FrameworkLog.h"
#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using core::MathEx::Direction;
using engine::Vector3;
using object::DisplayObject;

// Sets gap_ anew on each call, so read it only afterwards. With a StopDistance of 1 and a height
// of 2 the gap is 2: from 10 units away the result lies 2 short of the target, on the straight
// line to it.
template <class Track>
std::optional<Vector3> ApproachTrack<Track>::FindStop(Vector3 place, Vector3 position) {
    const auto& record = this->template Record<ApproachTrackData>();
    gap_ = 0;
    if (record.LinkMode == LinkTargetMode::eLink2Pos) return position;
    const std::shared_ptr<DisplayObject> other = this->OtherFigure().GetReady();
    if (!other) return std::nullopt;
    position = other->GetMapPlace() + Track::RotateByYaw(record.TargetOffset, this->GetOtherYaw());
    gap_ = record.StopDistance + 0.5f * (other->DisplayConfig() ? other->DisplayConfig()->height : 1);
    // Hands back `place` itself, so that callers can tell by an exact comparison that there is no
    // way to go.
    if (engine::Distance(position, place) <= gap_) return place;
    return position - Direction(position, place) * gap_;
}

// ---- Running ----

void ChargeTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(InitialSpeed, Acceleration, StopDistance, TargetOffset));
    stream.Enum(FIELDS(LinkMode), &ToLinkTargetMode);
}

bool ChargeTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    speed_ = Record<ChargeTrackData>().InitialSpeed;
    figure->GetPosValue(place_);
    const std::optional<Vector3> stop = FindStop(place_, Param().TargetPos);
    if (!stop || *stop == place_) return false;
    // Comes after the search for the stop, so a figure with nowhere to go isn't taken for a
    // charge.
    if (!charge_.Begin(figure)) {
        core::FrameworkLog::Warning("目标已经在冲锋过程中，无法重复冲锋同一对象!");
        return false;
    }
    stop_ = *stop;
    TurnTo(*figure, stop_);
    return true;
}

bool ChargeTrack::Move(DisplayObject& figure, float step) {
    const std::optional<Vector3> stop = FindStop(place_, Param().TargetPos);
    if (!stop) return false;
    stop_ = *stop;
    if (stop_ == place_) return false;
    // The speed grows before the step is made: from 8, with an acceleration of 10 and a step of
    // 0.1, this step already runs at 9.
    speed_ += Record<ChargeTrackData>().Acceleration * step;
    place_ = StepTowards(place_, stop_, speed_, step);
    figure.SetPosXYZ(place_);
    TurnTo(figure, stop_);
    const bool isToFigure = Record<ChargeTrackData>().LinkMode == LinkTargetMode::eLink2Obj;
    return core::MathEx::SqrDistance2D(place_.x, place_.z, stop_.x, stop_.z) >=
           (isToFigure ? gap_ : ElementDataConst::kArrived);
}

void ChargeTrack::OnDestroy(bool restore) {
    MovingTrack::OnDestroy(restore);
    charge_.End(true);
}

// ---- Vanishing here and being there ----

void TeleportTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(StopDistance, FaceDirection, HideWhileMoving, TargetOffset));
    stream.Enum(FIELDS(LinkMode), &ToLinkTargetMode);
}

bool TeleportTrack::Begin() {
    const auto& record = Record<TeleportTrackData>();
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    const std::shared_ptr<DisplayObject> walker = figure->GetWalker();
    if (record.HideWhileMoving) {
        hidden_.Begin(figure);
        hiddenMount_.Begin(walker);
        figure->SetShow(false);
        walker->SetShow(false);
    }
    Vector3 start;
    walker->GetPosValue(start);
    // The offset added here counts only for a fixed position and isn't turned. FindStop ignores
    // this argument for a figure and adds the offset itself, turned by that figure's yaw.
    const std::optional<Vector3> stop = FindStop(start, Param().TargetPos + record.TargetOffset);
    const bool isToFigure = record.LinkMode == LinkTargetMode::eLink2Obj;
    if (!stop || (isToFigure && *stop == start)) return false;
    // Must precede the move: once the walker stands on the stop, there is no direction left to
    // turn to.
    if (record.FaceDirection) MovingTrack::TurnTo(*walker, *stop);
    walker->SetPosXYZ(*stop);
    return true;
}

void TeleportTrack::OnDestroy(bool restore) {
    hiddenMount_.End(restore);
    hidden_.End(restore);  // after the mount, which shows its rider too
}

}  // namespace element
