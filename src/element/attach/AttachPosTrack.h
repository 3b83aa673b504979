#pragma once

#include "element/attach/Dissolving.h"
#include "element/play/ObjectTrack.h"

namespace element {

class AttachPosTrackData : public ObjectTrackData {
public:
    engine::Vector3 PosOffset;
    bool PosExtraFlag = false;
    bool UseYaw = true;
    /// Each time it stands somewhere else, between both.
    bool UseRandomOffset = false;
    engine::Vector3 RandomMin, RandomMax;

    void Transfer(RecordStream& stream) override;
};

/// Puts an effect or a thing where the caller says, and plays the track's frame keys on it.
///
/// In games of type 4 it moves with the caller's SetPosition.
class AttachPosTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

protected:
    bool Prepare() override;
    bool Begin() override { return Show(GetParamPosition(Record().OnSource), true); }
    void OnDestroy(bool restore) override;

    bool Show(engine::Vector3 place, bool withFrameKeys);
    /// From the place at which it is shown.
    engine::Vector3 Offset() const { return offset_; }

private:
    void OnSetPosition(engine::Vector3 position);

    engine::Vector3 offset_;
    int listener_ = 0;
};

class DissolveAttachPosTrackData : public AttachPosTrackData {};
using DissolveAttachPosTrack = Dissolving<AttachPosTrack>;

}  // namespace element
