#pragma once

#include <optional>

#include "element/figures/MovingTrack.h"
#include "element/looks/FigureChange.h"

/// Tracks that bring their figure to the other one, or to the target position that the caller gives.
namespace element {

class ApproachTrackData : public TrackData {
public:
    // To the other figure.
    float StopDistance = 0;        ///< is left between the two, beside half the other one's size
    engine::Vector3 TargetOffset;  ///< from where it stands, turned with it

    LinkTargetMode LinkMode = LinkTargetMode::eLink2Pos;
};

/// Knows where an approach ends.
template <class Track>
class ApproachTrack : public Track {
public:
    using Track::Track;

protected:
    /// For one who stands at `place`; who is near enough stays there. `position` is for those that go to no figure.
    /// None where the other figure isn't there.
    std::optional<engine::Vector3> FindStop(engine::Vector3 place, engine::Vector3 position);

    float gap_ = 0;  ///< what is left before the target
};

class ChargeTrackData : public ApproachTrackData {
public:
    float InitialSpeed = 8;  ///< units per second
    float Acceleration = 10;

    void Transfer(RecordStream& stream) override;
};

/// Runs there, ever faster, also after a target that moves. Nobody charges twice at the same time.
class ChargeTrack : public ApproachTrack<MovingTrack> {
public:
    using ApproachTrack::ApproachTrack;

private:
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) override;
    bool Move(object::DisplayObject& figure, float step) override;
    void PutToEnd(object::DisplayObject& figure) override { figure.SetPosXYZ(stop_); }
    bool MovesMount() const override { return true; }
    void OnDestroy(bool restore) override;

    engine::Vector3 place_, stop_;
    float speed_ = 0;
    FigureChange<IsTaken<ChargeTrack>> charge_;
};

class TeleportTrackData : public ApproachTrackData {
public:
    bool FaceDirection = true;    ///< it looks to where it has gone
    bool HideWhileMoving = true;  ///< until the track's end

    void Transfer(RecordStream& stream) override;
};

/// Is there at once. Who is near enough already goes when the other has moved away.
class TeleportTrack : public ApproachTrack<ElementTrack> {
public:
    using ApproachTrack::ApproachTrack;

private:
    bool Prepare() override { return WatchTrackObject(); }
    bool Begin() override;
    void OnDestroy(bool restore) override;

    FigureChange<WasShown> hiddenMount_, hidden_;
};

}  // namespace element
