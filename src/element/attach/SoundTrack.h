#pragma once

#include "element/attach/AttachBoneTrack.h"

namespace media {
class EngineSound;
}

namespace element {

/// The sound is known by its ResName; its ResId is the bank.
class SoundTrackData : public AttachBoneTrackData {
public:
    LinkTargetMode LinkMode = LinkTargetMode::eLink2Pos;  ///< of a sound in space: it hangs on the figure, or stands
    bool Positional = true;                               ///< in space

    void Transfer(RecordStream& stream) override;
};

/// A sound, from the track's start to its end. The offsets of the track's frame keys are its volumes, in x.
///
/// Only elements in which the player's own figure takes part are heard, unless the caller wants all of them to be.
class SoundTrack : public AttachBoneTrack {
public:
    using AttachBoneTrack::AttachBoneTrack;
    bool IsFinished() const override { return ElementTrack::IsFinished() || Record<SoundTrackData>().ResName.empty(); }

protected:
    bool Prepare() override;
    bool Begin() override;
    void OnFrameKeys(float time, float step) override;
    void OnDestroy(bool restore) override;

private:
    bool IsHeard() const;
    bool Play();
    bool PlayAt(engine::Vector3 place);
    void PlayFlat();
    /// None before it has begun, and after its end.
    media::EngineSound* Sound() const;

    int flatSound_ = 0;
    KeyWalk volume_;
};

}  // namespace element
