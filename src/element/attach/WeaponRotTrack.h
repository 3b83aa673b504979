#pragma once

#include "element/attach/AttachPosTrack.h"

namespace element {

/// Speeds are turns a second.
class WeaponRotTrackData : public AttachPosTrackData {
public:
    WeaponRotTrackData() { PosOffset = {0, 1.5f, 0}; }

    float SpinSpeed = 4, SpinAccel = 0;    ///< about itself
    float OrbitSpeed = 1, OrbitAccel = 0;  ///< about the place
    float OrbitRadius = 2;
    float WeaponScale = 1;
    bool LayFlat = true;

    void Transfer(RecordStream& stream) override;
};

/// Something spins while it circles a place.
class WeaponRotTrack : public AttachPosTrack {
public:
    using AttachPosTrack::AttachPosTrack;

protected:
    bool Begin() override;
    void OnObjectCreated() override;
    bool OnUpdate(float step) override;

private:
    /// Degrees.
    struct Turn {
        float angle = 0, speed = 0, acceleration = 0;
        void Step(float seconds);
    };

    engine::Vector3 centre_;
    float radius_ = 0;
    Turn spin_, orbit_;
};

}  // namespace element
