/*
 * Moves a figure that was struck: one track lowers and fades it, the other pushes it aside and
 * brings it back. Both remember a base place and set the figure to that plus an offset at each
 * step. The base is read anew when something else has changed it: for the sinking, when the figure
 * gets or loses a parent; for the jolt, when it isn't where the last step put it. Nothing here
 * undoes the sinking, while the jolt takes its offset back in OnDestroy.
 */
#include "element/figures/HitTracks.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/math/MathEx.h"
#include "core/questions/SceneProxy.h"
#include "element/data/RecordStream.h"

namespace element {

using core::ScreenConfig;
using engine::Vector3;
using object::DisplayObject;

// ---- Death ----

void DisplayDeadTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(SinkDirection, SinkSpeed, EndAlpha));
    // Files up to version 36 hold one more flag, which must be passed over or the data behind it
    // would be read from the wrong place.
    if (stream.Version() <= 36) stream.Unused(false);
}

bool DisplayDeadTrack::Start(const std::shared_ptr<DisplayObject>& figure) {
    figure->GetPosValue(place_);
    isHanging_ = figure->GetRootNode()->HasParent();
    sunk_ = {};
    figure->DisableShadow();
    alpha_ = 1;
    return true;
}

bool DisplayDeadTrack::Move(DisplayObject& figure, float step) {
    const auto& record = Record<DisplayDeadTrackData>();
    Sink(figure, sunk_ += record.SinkDirection * (record.SinkSpeed * step));
    // Over 2 seconds with an EndAlpha of 0.2 it loses 0.4 per second. Without a duration it stays
    // at 1 until PutToEnd.
    if (Duration() > 0) alpha_ -= (1 - record.EndAlpha) / Duration() * step;
    figure.ForceSetAlpha(std::max(alpha_, 0.0f));
    return true;
}

void DisplayDeadTrack::PutToEnd(DisplayObject& figure) {
    const auto& record = Record<DisplayDeadTrackData>();
    // Worked out from the whole duration instead of sunk_, so the end doesn't depend on how the
    // steps fell.
    Sink(figure, record.SinkDirection * (record.SinkSpeed * Duration()));
    figure.ForceSetAlpha(record.EndAlpha);
}

void DisplayDeadTrack::Sink(DisplayObject& figure, Vector3 depth) {
    const bool isHanging = figure.GetRootNode() && figure.GetRootNode()->HasParent();
    // A place read under one parent doesn't hold under another. The exchange notes the new state
    // at once, so the place is read once per change.
    if (std::exchange(isHanging_, isHanging) != isHanging) figure.GetPosValue(place_);
    figure.SetPosXYZ(place_ + depth);
}

// ---- A jolt ----

void AttackedShakeTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(ShakeTime, ShakeDistance, FaceOther));
}

bool AttackedShakeTrack::Begin() {
    const auto& record = Record<AttackedShakeTrackData>();
    std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    const std::shared_ptr<DisplayObject> other = OtherFigure().GetReady();
    if (!figure || !other) return false;
    figure = figure->GetWalker();
    if (!shake_.Begin(figure)) {
        shake_.End(true);
        return false;
    }
    shaken_ = Figure(figure->GetDisplayHandle());
    const Vector3 from = other->GetMapPlace();
    figure->GetPosValue(home_);
    last_ = home_;
    if (record.FaceOther) MovingTrack::TurnTo(*figure, from);
    const Vector3 way = core::MathEx::Direction(home_, from);
    const float distance = FreeDistance(way);
    push_ = way * distance;
    elapsed_ = 0;
    duration_ = record.ShakeTime;
    // A shorter push takes less time, at the same pace: with a free distance of 0.5 out of 2, a
    // ShakeTime of 1 becomes 0.25. A ShakeDistance of 0 keeps the full time, as it can't be
    // divided by.
    if (record.ShakeDistance != 0) duration_ *= distance / record.ShakeDistance;
    return true;
}

float AttackedShakeTrack::FreeDistance(Vector3 way) const {
    const float distance = Record<AttackedShakeTrackData>().ShakeDistance;
    if (Param().WorldType == core::WorldType::eTrueWorld) return distance;
    const bool isScaled = core::GameConfig::GameType() != core::eGame3D;
    Vector3 from = home_, to = home_ + way * distance;
    // The probe works without the view scale, so its end point is scaled again before it is
    // compared with home_.
    if (isScaled) ScreenConfig::RemoveViewScale(from), ScreenConfig::RemoveViewScale(to);
    Vector3 end = to;  // without a map nothing is in the way
    if (core::Ask<core::SceneProxy>().ProbeLine(from.x, from.z, to.x, to.z, end) || end == to) return distance;
    if (isScaled) ScreenConfig::ApplyViewScale(end);
    return std::sqrt(core::MathEx::SqrDistance2D(end.x, end.z, home_.x, home_.z));
}

bool AttackedShakeTrack::OnUpdate(float step) {
    if (!TrackFigure().GetReady() || !OtherFigure().GetReady()) return false;
    if (!shake_.IsOn()) return true;
    const std::shared_ptr<DisplayObject> figure = shaken_.GetReady();
    if (!figure) return false;
    elapsed_ += step;
    // Also ends a jolt of no duration, before the division below.
    if (!(elapsed_ < duration_)) return false;
    // Rises evenly to the whole push at half time and falls back: half of it at a quarter, and
    // again at three quarters.
    Push(*figure, push_ * (1 - std::abs(2 * elapsed_ / duration_ - 1)));
    return true;
}

void AttackedShakeTrack::Push(DisplayObject& figure, Vector3 offset) {
    Vector3 place;
    figure.GetPosValue(place);
    // Whoever moved the figure since the last step has set a new home. If it was put at x 11 and
    // is found at 12, the offset now counts from 12. Height is left as found.
    if (place.x != last_.x || place.z != last_.z) home_ = place;
    last_ = {home_.x + offset.x, place.y, home_.z + offset.z};
    figure.SetPosXYZ(last_);
}

void AttackedShakeTrack::OnDestroy(bool) {
    const std::shared_ptr<DisplayObject> figure = shake_.IsOn() ? shaken_.Get() : nullptr;
    // An empty offset takes the figure home. This comes before the mark is given up, so that the
    // next jolt doesn't start from a displaced figure.
    if (figure) Push(*figure, {});
    shake_.End(true);
}

}  // namespace element
