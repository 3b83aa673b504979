#pragma once

#include "element/play/ObjectTrack.h"

namespace element {

/// Something between two ends, each of which is a figure's mount point or a place that the caller gives.
class BoneLinkTrackData : public AttachBoneTrackData {
public:
    core::eBoneName TargetBone = core::eBoneName::eEffect;  ///< AttachPoint is where it begins
    FlyPathKind Mode = FlyPathKind::eSrc2Dest;              ///< each kind's file has it at another place

    /// The mount points of the caster and of the target.
    core::eBoneName srcBone() const { return OnSource ? AttachPoint : TargetBone; }
    core::eBoneName targetBone() const { return OnSource ? TargetBone : AttachPoint; }

    void Transfer(RecordStream& stream) override;
};

class FlyTrackData : public BoneLinkTrackData {
public:
    float LingerTime = 0;       ///< seconds that it stays where it has arrived
    bool FaceDirection = true;  ///< it looks to where it flies. Each kind's file has it at another place

    void Transfer(RecordStream& stream) override;
};

/// The base of all that lies between two ends, and of all that flies from one to the other.
///
/// It makes the thing as soon as both ends can be found, waits until that is loaded, and calls Fly in each step from
/// then on. It ends with the figures at its ends. What flies derives its record from FlyTrackData; what is stretched
/// between the ends needs no more than this:
///
///     bool RopeTrack::Fly(float) {
///         if (!ComputeLaunchPoint() || !ComputeTargetPoint()) return false;
///         rope_->srcPos = flyPos_, rope_->destPos = targetPoint_;
///         return true;
///     }
class FlyTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

protected:
    bool Prepare() override;
    bool Begin() override { return CreateFlyObject(); }
    bool OnUpdate(float step) final;
    /// Its thing is there, and hasn't arrived yet. False ends the track.
    virtual bool Fly(float step) = 0;

    /// Finds flyPos_. False while its figure isn't there.
    virtual bool ComputeLaunchPoint();
    /// Finds targetPoint_.
    virtual bool ComputeTargetPoint();
    /// Both are found, and the flight is about to begin. False where it would never arrive.
    virtual bool PlanWay() { return true; }
    bool CreateFlyObject();
    /// Where the track has keys for its rotation, the first one bends the whole flight. From then on it isn't aimed
    /// anew.
    void ApplyRotationKey();

    // ---- For what flies ----

    /// The target anew, where the flight follows it. False when it is lost.
    bool FollowTarget() { return !followsTarget_ || ComputeTargetPoint(); }
    /// Towards the target, and not past it. True when it is so near, as a squared distance.
    bool HomingStep(float speed, float seconds, float nearby = ElementDataConst::kArrived);
    /// Looks there where the record says FaceDirection: on the ground, or also up and down.
    void TurnTo(engine::Vector3 point);
    void LookAt(engine::Vector3 point);
    /// It is over, or stays at the place for its LingerTime. For the end of Fly.
    bool Arrive(engine::Vector3 place);

    const Figure *origin_ = nullptr, *destination_ = nullptr;  ///< its ends; nobody for a position of the caller's
    engine::Vector3 flyPos_, targetPoint_;
    engine::Vector3 launchOffset_, targetOffset_;  ///< added to what is found
    bool followsTarget_ = true;
    bool isFlat_ = false;  ///< it stays at depth 0

private:
    bool MustTurnTo(engine::Vector3 point);

    engine::Vector3 facing_;  ///< the direction in which it was last turned
    bool hasArrived_ = false;
    float linger_ = 0;  ///< seconds that are left
};

}  // namespace element
