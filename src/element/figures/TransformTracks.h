#pragma once

#include "element/figures/MovingTrack.h"
#include "element/looks/FigureChange.h"

/// Tracks that move, turn or scale their figure for their time, whatever is around it.
namespace element {

class MoveTrackData : public TrackData {
public:
    engine::Vector3 Direction{1, 0, 0};
    float Acceleration = 1, InitialSpeed = 0;  ///< units and seconds

    /// The whole way.
    float GetMoveDistance() const;
    void Transfer(RecordStream& stream) override;
};

/// On flat maps it keeps its depth.
class MoveTrack : public MovingTrack {
public:
    using MovingTrack::MovingTrack;

private:
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) override;
    bool Move(object::DisplayObject& figure, float step) override;
    void PutToEnd(object::DisplayObject& figure) override { figure.SetPosXYZ(end_); }
    bool MovesMount() const override { return true; }

    engine::Vector3 place_, end_, way_;
    float speed_ = 0;
};

class ObjectRotateTrackData : public TrackData {
public:
    float TurnSpeed = 5;         ///< turns per second
    float TurnAcceleration = 0;  ///< the turns that it adds in the first second

    void Transfer(RecordStream& stream) override;
};

class ObjectRotateTrack : public MovingTrack {
public:
    using MovingTrack::MovingTrack;

private:
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) override;
    bool Move(object::DisplayObject& figure, float step) override;
    void PutToEnd(object::DisplayObject& figure) override;
    float AngleAfter(float seconds) const;

    float start_ = 0, turned_ = 0;  ///< degrees, and seconds
};

class ObjectScaleTrackData : public TrackData {
public:
    float TargetScale = 1.3f;
    float GrowTime = 0.3f, ShrinkTime = 0.5f;  ///< seconds
    bool Bounce = true;  ///< it grows, stays so, and ends with its usual size; else it takes the whole time to grow

    void Transfer(RecordStream& stream) override;
};

/// Only one at a time scales a figure.
class ObjectScaleTrack : public MovingTrack {
public:
    using MovingTrack::MovingTrack;

private:
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) override;
    bool Move(object::DisplayObject& figure, float step) override;
    void PutToEnd(object::DisplayObject& figure) override;
    void OnDestroy(bool restore) override;

    float scale_ = 1, change_ = 0;  ///< as it is now, and by how much it is to grow
    float elapsed_ = 0;
    FigureChange<IsTaken<ObjectScaleTrack>> scaling_;
};

}  // namespace element
