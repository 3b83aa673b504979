#pragma once

#include "element/play/ObjectTrack.h"

namespace element {

/// Angles are radians from the x axis towards the z axis. The speeds count for a second.
class SpiralTrackData : public AttachBoneTrackData {
public:
    float StartAngle = 1, AngleSpeed = 0;
    float StartRadius = 1, RadiusSpeed = 0.1f;
    float StartHeight = 0, HeightSpeed = 0;  ///< in the world, whatever the centre's height
    LinkTargetMode LinkMode = LinkTargetMode::eLink2Obj;

    void Transfer(RecordStream& stream) override;
};

/// Something winds round a figure, or round a place that the caller gives.
class SpiralTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

protected:
    bool Prepare() override { return !HasFigure() || WatchTrackObject(); }
    bool Begin() override;
    bool OnUpdate(float step) override;

private:
    bool HasFigure() const { return Record<SpiralTrackData>().LinkMode == LinkTargetMode::eLink2Obj; }
    bool FindCentre();

    engine::Vector3 centre_;
    float angle_ = 0, radius_ = 0, height_ = 0;
};

}  // namespace element
