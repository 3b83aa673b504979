#pragma once

#include <optional>

#include "element/play/ObjectTrack.h"

/// Tracks that move a thing which the caller has made and keeps: what somebody drops or picks up. Their own resource is
/// never shown, but they play only where they have one.
namespace element {

class DropFlyTrackData : public AttachBoneTrackData {
public:
    float InitialSpeed = 8;  ///< units per second
    float Acceleration = 2;
    bool FaceDirection = false;
    engine::Vector3 OffsetMin{-0.5f, 0, -0.5f}, OffsetMax{0.5f, 0, 0.5f};  ///< it misses the place by something between

    void Transfer(RecordStream& stream) override;
};

/// Draws the caller's DropFlyId to a mount point of the track's figure.
class DropFlyTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

private:
    bool Prepare() override { return WatchTrackObject(); }
    bool Begin() override;
    bool OnUpdate(float step) override;

    Figure item_;
    engine::Vector3 place_;
    std::optional<engine::Vector3> miss_;  ///< the same in each round
    float speed_ = 0;
};

class DropItemTrackData : public AttachBoneTrackData {
public:
    float FlightTime = 6;                            ///< seconds
    float UpSpeed = 2;                               ///< at first, in units per second
    float ScatterMin = 0, ScatterMax = 0.5f;         ///< how far from the mount point it begins
    engine::Vector3 SpinTurns{0, 0, 1};              ///< about each axis, in the whole flight
    bool SpinChild = false;                          ///< only the first part of the model turns
    float SpinDistance = 0;                          ///< as often as this fits into the way; 0 for once
    bool SpareFlag = false;                          ///< nobody reads it
    float MinLaunchHeight = 1, MaxLaunchHeight = 3;  ///< above the ground

    void Transfer(RecordStream& stream) override;
};

/// Throws the caller's DropItemId from a mount point of the track's figure to DropPos, where it lies down. Its middle
/// keeps to the curve, however it turns.
class DropItemTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

private:
    bool Begin() override;
    bool OnUpdate(float step) override;
    bool CaptureAtPrepare() override { return FindLaunch(); }
    void OnDestroy(bool restore) override;

    bool FindLaunch();
    void PlanWay(const object::MoveObjectWrapper& item);
    void Turn(object::MoveObjectWrapper& item, engine::Vector3 angles) const;

    Figure item_;
    engine::Handle<engine::Transform> child_;  ///< that turns; none where the whole item does
    engine::Vector3 launch_, landing_;
    engine::Vector3 speed_, fall_;    ///< units per second, at first; and what that gains in each
    engine::Vector3 spin_;            ///< degrees per second
    engine::Vector3 middle_, pivot_;  ///< from the item's place to its middle: as it began, and as the item sees it
    float elapsed_ = 0, duration_ = 0;
};

}  // namespace element
