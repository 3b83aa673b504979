#pragma once

#include "element/figures/MovingTrack.h"

namespace element {

class KnockBackTrackData : public TrackData {
public:
    KnockBackTrackData() { OnSource = false; }

    float SpareValue = 1;    ///< nobody reads it
    bool FaceOther = false;  ///< it is turned to whoever pushes it
    float InitialSpeed = 8;  ///< units per second
    float Acceleration = 10;

    void Transfer(RecordStream& stream) override;
};

/// Pushes its figure straight to the target position that the caller gives, whatever stands there or on the way.
class KnockBackTrack : public MovingTrack {
public:
    using MovingTrack::MovingTrack;

protected:
    bool Prepare() override { return WatchTrackObject(); }
    bool Start(const std::shared_ptr<object::DisplayObject>& figure) final;
    bool Move(object::DisplayObject& figure, float step) final;
    void PutToEnd(object::DisplayObject& figure) final { figure.SetPosXYZ(target_); }
    bool MovesMount() const final { return true; }

    bool isFlat_ = false;

private:
    engine::Vector3 place_, target_;
    float speed_ = 0;
};

/// The same on a flat map, where the figure keeps its depth. A target of the skill is pushed to the source position.
class KnockBack2DTrack : public KnockBackTrack {
public:
    explicit KnockBack2DTrack(Setup setup) : KnockBackTrack(std::move(setup)) { isFlat_ = true; }
};

}  // namespace element
