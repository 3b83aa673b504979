#pragma once

#include "element/play/ObjectTrack.h"

/// Tracks that change what the player sees of everything.
namespace element {

class CameraEffectTrackData : public TrackData {
public:
    float AmplitudeX = 1, AmplitudeY = 1, AmplitudeZ = 1;
    float DecayX = 0, DecayY = 0, DecayZ = 0;  ///< of the amplitude, each second
    bool ShakeFocus = true;                    ///< the camera only turns; else it moves

    void Transfer(RecordStream& stream) override;
};

/// Shakes the camera of the true world, where the player's own figure is the caster or the target.
class CameraEffectTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    bool Begin() override;
    void OnDestroy(bool restore) override;

    int shake_ = 0;  ///< its number; 0 for none
};

class PostSpriteTrackData : public ObjectTrackData {};

/// Holds something in front of the camera of its world: rain on the glass.
class PostSpriteTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;
    /// Without a resource it still takes its time and hits.
    bool IsFinished() const override { return ElementTrack::IsFinished(); }

private:
    bool Begin() override;
    void OnObjectCreated() override;
};

}  // namespace element
