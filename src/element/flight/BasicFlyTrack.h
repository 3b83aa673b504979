#pragma once

#include "element/flight/FlyTrack.h"

namespace element {

/// Speeds are units a second. The offset of the launch is AttachOffset.
class BasicFlyTrackData : public FlyTrackData {
public:
    float InitialSpeed = 8, Acceleration = 0;      ///< the latter for each second
    engine::Vector3 TargetOffset;                  ///< as seen from the target
    bool FollowTarget = true;                      ///< else it flies on in its first direction until the element ends
    engine::Vector3 StoredVectorA, StoredVectorB;  ///< no track reads these and the next two
    bool StoredFlag = false;
    int StoredInt = 0;

    void Transfer(RecordStream& stream) override;
};

/// Flies straight at its target, which may move. Only games of type 2 know depth. Callers can also throw it in a
/// direction, see ElementRequest::FlyDirection.
class BasicFlyTrack : public FlyTrack {
public:
    using FlyTrack::FlyTrack;

protected:
    bool Prepare() override;
    bool Begin() override;
    void OnObjectCreated() override { TurnTo(targetPoint_); }
    bool Fly(float step) override;
    bool ComputeTargetPoint() override;

    float speed_ = 0;
    bool isAimedOnce_ = false;  ///< it flies on through what it was aimed at
};

using FlyVarySpeedTrackData = BasicFlyTrackData;

/// The same with the speed that the track's keys for its offset say. Their times count from the round's beginning.
class FlyVarySpeedTrack : public BasicFlyTrack {
public:
    using BasicFlyTrack::BasicFlyTrack;

protected:
    bool Begin() override;
    void OnFrameKeys(float time, float step) override;

private:
    KeyWalk speeds_;
};

}  // namespace element
