#pragma once

#include "element/flight/FlyTrack.h"

namespace element {

class LinearFly3DTrackData : public FlyTrackData {
public:
    float InitialSpeed = 8;  ///< units a second
    float Acceleration = 0;  ///< for each frame, however long it takes
    engine::Vector3 LaunchOffset, TargetOffset;
    bool RandomLaunchOffset = false, RandomTargetOffset = false;  ///< between the next two is added
    engine::Vector3 LaunchOffsetMin, LaunchOffsetMax, TargetOffsetMin, TargetOffsetMax;
    bool UseFixedRotation = false;
    engine::Vector3 FixedRotation;  ///< degrees; of what doesn't look to where it flies

    void Transfer(RecordStream& stream) override;
};

/// Flies straight at its target, up and down too, in every kind of game. Offsets count as seen from where it comes
/// from.
class LinearFly3DTrack : public FlyTrack {
public:
    using FlyTrack::FlyTrack;

protected:
    bool Prepare() override;
    bool Begin() override;
    void OnObjectCreated() override { LookAt(targetPoint_); }
    bool Fly(float step) override;
    bool ComputeTargetPoint() override;
    /// True where that was the last target.
    virtual bool Reach() { return true; }
    /// What the caller adds to the target.
    virtual engine::Vector3 CallersOffset() const { return Param().LinearFlyOffset; }

private:
    float speed_ = 0;
    bool hasTargetOffset_ = false;  ///< the same in all rounds
};

using ThroughFlyTrackData = LinearFly3DTrackData;

/// Flies through all figures that the caller names, one after another, and hits at the last one.
class ThroughFlyTrack : public LinearFly3DTrack {
public:
    explicit ThroughFlyTrack(Setup setup);

protected:
    bool Begin() override;
    bool ComputeTargetPoint() override { return FlyTrack::ComputeTargetPoint(); }
    bool Reach() override;
    engine::Vector3 CallersOffset() const override { return {}; }

private:
    const std::vector<Figure> targets_;
};

}  // namespace element
