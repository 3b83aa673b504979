#pragma once

#include "element/figures/MovingTrack.h"
#include "element/looks/FigureChange.h"

/// What happens to a figure that was hit.
namespace element {

class DisplayDeadTrackData : public TrackData {
public:
    DisplayDeadTrackData() { OnSource = false; }

    engine::Vector3 SinkDirection{0, -1, 0};  ///< twice as long, it sinks twice as fast
    float SinkSpeed = 0.5f;                   ///< units per second
    float EndAlpha = 0;

    void Transfer(RecordStream& stream) override;
};

/// The figure sinks into the ground and fades. It stays so, and without a shadow, until somebody deletes it.
class DisplayDeadTrack : public MovingTrack {
public:
    using MovingTrack::MovingTrack;

private:
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) override;
    bool Move(object::DisplayObject& figure, float step) override;
    void PutToEnd(object::DisplayObject& figure) override;

    void Sink(object::DisplayObject& figure, engine::Vector3 depth);

    engine::Vector3 place_, sunk_;  ///< where it fell, and how far it is from there
    bool isHanging_ = false;        ///< then its place is that in its seat
    float alpha_ = 1;
};

class AttackedShakeTrackData : public TrackData {
public:
    float ShakeTime = 1;      ///< seconds
    float ShakeDistance = 1;  ///< how far it is pushed
    bool FaceOther = false;   ///< it looks at the other figure from then on

    void Transfer(RecordStream& stream) override;
};

/// Jolts its figure away from the other one and back. One that is shaken already waits for the end of that.
///
/// A figure that walks on meanwhile is jolted beside its way.
class AttackedShakeTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    bool Begin() override;
    bool OnUpdate(float step) override;
    void OnDestroy(bool restore) override;
    /// How far it can be pushed before something is in the way.
    float FreeDistance(engine::Vector3 way) const;
    void Push(object::DisplayObject& figure, engine::Vector3 offset);

    engine::Vector3 push_;         ///< the whole one
    engine::Vector3 home_, last_;  ///< where it would be, and where the last step has put it
    float elapsed_ = 0, duration_ = 0;
    Figure shaken_;  ///< the mount of a rider, also once he is off
    FigureChange<IsTaken<AttackedShakeTrack>> shake_;
};

}  // namespace element
