/*
 * Moves, turns and scales a figure over a track's time, through the Start, Move and PutToEnd that
 * MovingTrack calls. Start copies the figure's present state into members, Move advances that copy
 * by one step and writes it to the figure, and PutToEnd sets the final state without regard to how
 * far the steps came. As the steps go on from the copy, what others do to the same property
 * meanwhile can be overwritten.
 */
#include "element/figures/TransformTracks.h"

#include <cmath>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "element/data/RecordStream.h"

namespace element {

using engine::Vector3;
using object::DisplayObject;

// ---- Moving ----

void MoveTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(Direction, Acceleration, InitialSpeed));
}

float MoveTrackData::GetMoveDistance() const {
    // The way under constant acceleration: from speed 0 with Acceleration 1, a duration of 2
    // seconds gives 2 units.
    const float distance = InitialSpeed * duration() + Acceleration / 2 * duration() * duration();
    return std::round(distance * 10000) / 10000;
}

bool MoveTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    const auto& record = Record<MoveTrackData>();
    figure->GetPosValue(place_);
    speed_ = record.InitialSpeed;
    way_ = record.Direction.Normalized();
    // Depth goes after the normalising, so on a flat map (3, 0, 4) becomes (0.6, 0, 0) and not a
    // full unit.
    if (!core::GameConfig::Is3DGame()) way_.z = 0;
    end_ = place_ + way_ * record.GetMoveDistance();
    return true;
}

bool MoveTrack::Move(DisplayObject& figure, float step) {
    const float gain = Record<MoveTrackData>().Acceleration * step;
    // The mean of the speeds before and after the step makes the sum independent of the frame rate
    // and equal to GetMoveDistance up to rounding. Two steps of 1 second from speed 0 with
    // Acceleration 1 give 0.5 + 1.5 = 2 units.
    place_ += way_ * ((speed_ + gain / 2) * step);
    speed_ += gain;
    figure.SetPosXYZ(place_);
    return true;
}

// ---- Turning ----

void ObjectRotateTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(TurnSpeed, TurnAcceleration));
}

bool ObjectRotateTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    start_ = figure->GetDirection();
    turned_ = 0;
    return true;
}

float ObjectRotateTrack::AngleAfter(float seconds) const {
    const auto& record = Record<ObjectRotateTrackData>();
    const float turns = (record.TurnSpeed + record.TurnAcceleration * seconds) * seconds;
    // Whole turns are dropped before the degrees are added. At 5 turns a second, 0.25 seconds make
    // 1.25 turns, of which 90 degrees are left; from a start of 300 that ends at 30.
    return std::fmod(start_ + std::fmod(turns, 1.0f) * 360, 360.0f);
}

bool ObjectRotateTrack::Move(DisplayObject& figure, float step) {
    figure.SetDirection(AngleAfter(turned_ += step));
    return true;
}

/// One that turns for ever ends as after one round.
void ObjectRotateTrack::PutToEnd(DisplayObject& figure) {
    figure.SetDirection(AngleAfter(Record().duration()));
}

// ---- Scaling ----

void ObjectScaleTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(TargetScale, GrowTime, ShrinkTime, Bounce));
}

bool ObjectScaleTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    const auto& record = Record<ObjectScaleTrackData>();
    // Move divides by the duration, and a refusal here comes before the figure is claimed.
    if (!(record.duration() > 0)) return false;
    if (!scaling_.Begin(figure)) {
        core::FrameworkLog::Warning("已经存在缩kq放轨迹作用于kq形象，无法继续添加!!" +
                                    std::to_string(figure->GetDisplayHandle()));
        return false;
    }
    scale_ = figure->GetSize();
    change_ = record.TargetScale - scale_;
    elapsed_ = 0;
    return true;
}

namespace {

/// By the part of a change that belongs to a step, and not past the goal.
float StepScale(float scale, float goal, float change, float part) {
    // The sign of the change doesn't matter, since scale and goal decide the direction. So one
    // change serves to grow and to shrink: from 1.3 to 1 with a change of 0.3 and a part of 0.2,
    // the step is 0.06 down to 1.24.
    const float step = std::abs(change * part);
    return scale < goal ? std::min(scale + step, goal) : std::max(scale - step, goal);
}

/// As the table of figures has it.
float UsualScale(const DisplayObject& figure) {
    return figure.DisplayConfig() ? figure.DisplayConfig()->scale : 1;
}

}  // namespace

bool ObjectScaleTrack::Move(DisplayObject& figure, float step) {
    const auto& record = Record<ObjectScaleTrackData>();
    const float before = scale_;
    const auto partOf = [step](float time) { return time > 0 ? step / time : 1; };
    // With Bounce the phase follows from the time before this step. With a GrowTime of 0.3, a
    // ShrinkTime of 0.5 and a duration of 2, it grows until 0.3, holds until 1.5 and then shrinks.
    // Where the phases overlap, growing goes first.
    if (!record.Bounce)
        scale_ = StepScale(scale_, record.TargetScale, change_, partOf(record.duration()));
    else if (elapsed_ < record.GrowTime)
        scale_ = StepScale(scale_, record.TargetScale, change_, partOf(record.GrowTime));
    else if (Duration() - elapsed_ <= record.ShrinkTime)
        scale_ = StepScale(scale_, UsualScale(figure), change_, partOf(record.ShrinkTime));
    else
        scale_ = record.TargetScale;
    if (scale_ != before) figure.SetSize(scale_);
    elapsed_ += step;
    return true;
}

void ObjectScaleTrack::PutToEnd(DisplayObject& figure) {
    const auto& record = Record<ObjectScaleTrackData>();
    figure.SetSize(record.Bounce ? UsualScale(figure) : record.TargetScale);
}

void ObjectScaleTrack::OnDestroy(bool restore) {
    // The final size is set while the figure is still claimed; only then is the claim given up.
    MovingTrack::OnDestroy(restore);
    scaling_.End(true);
}

}  // namespace element
