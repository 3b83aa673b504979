#pragma once

#include "element/flight/FlyTrack.h"

namespace element {

/// Speeds count for a second; angles are radians.
class SpecialFlyTrackData : public FlyTrackData {
public:
    float CircleTime = 0.5f;
    float AngularSpeed = 8, AngularAcceleration = 0;
    float Radius = 0.7f, RadiusGrowth = 0;
    float LineSpeed = 16, LineAcceleration = 0;
    /// From the launch to the circle's centre, by chance between these two.
    engine::Vector3 CentreOffsetMin, CentreOffsetMax{1, 0, 0.3f};
    SplineBlendMode Order = SplineBlendMode::eSinToLiner;

    void Transfer(RecordStream& stream) override;
};

/// Circles over the ground for a while, beside its launch or beside its target, and flies straight otherwise. Where the
/// circle lies and which way it turns is chance.
class SpecialFlyTrack : public FlyTrack {
public:
    using FlyTrack::FlyTrack;

protected:
    bool Prepare() override;
    bool Begin() override;
    void OnObjectCreated() override { TurnTo(targetPoint_); }
    bool Fly(float step) override;
    bool ComputeTargetPoint() override;

private:
    bool BeginsWithCircle() const { return Record<SpecialFlyTrackData>().Order == SplineBlendMode::eSinToLiner; }
    /// False when the target is lost or, on the last line, the flight over.
    bool LineStep(float step, bool isLast);
    void CircleStep(float step);
    void BeginCircleAtTarget();

    float speed_ = 0;
    bool isCircling_ = false;
    engine::Vector3 centre_;
    float angle_ = 0, angularSpeed_ = 0, radius_ = 0, circled_ = 0;  ///< `circled_`: seconds
};

}  // namespace element
