#pragma once

#include "element/flight/BasicFlyTrack.h"

namespace element {

class SplineFlyTrackData : public BasicFlyTrackData {
public:
    float WaveAmplitude = 2;  ///< units
    float WaveExponent = 1;   ///< above 1 the wave comes later in the flight
    int WaveCount = 1;        ///< half waves
    float WaveAngle = 0;      ///< degrees about the way: 0 for up, 90 for sideways

    void Transfer(RecordStream& stream) override;
};

class SplineFly3DTrackData : public BasicFlyTrackData {
public:
    SplineFly3DTrackData() { InitialSpeed = 9, Acceleration = -9; }
};

/// What has a curved way always follows its target, and knows from the start how long it flies.
class CurvedFlyTrack : public BasicFlyTrack {
public:
    using BasicFlyTrack::BasicFlyTrack;

protected:
    bool Prepare() override;
    bool Begin() override;

    float elapsed_ = 0, flightTime_ = 0;  ///< seconds
};

/// Winds up and down, or from side to side, on a straight way over the ground.
class SplineFlyTrack : public CurvedFlyTrack {
public:
    using CurvedFlyTrack::CurvedFlyTrack;

protected:
    bool PlanWay() override;
    bool Fly(float step) override;

private:
    engine::Vector3 WaveOffset() const;
    engine::Quaternion waveRotation_;
};

/// Thrown: Acceleration is the gravity. Its arc leads to where the target was at the start.
class SplineFly3DTrack : public CurvedFlyTrack {
public:
    using CurvedFlyTrack::CurvedFlyTrack;

protected:
    bool PlanWay() override;
    bool Fly(float step) override;

private:
    engine::Vector3 velocity_, ball_;
};

}  // namespace element
