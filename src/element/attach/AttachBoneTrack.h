#pragma once

#include <optional>

#include "element/attach/Dissolving.h"
#include "element/play/ObjectTrack.h"

namespace element {

/// Hangs an effect or a thing on its figure, at a mount point.
///
/// A figure takes each resource only once at each place. The second track with it shows nothing, and leaves the first
/// one's alone.
class AttachBoneTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;

protected:
    bool Prepare() override { return WatchTrackObject(); }
    bool Begin() override;
    void RefreshVisible() override;
    void OnDestroy(bool restore) override;

    /// Hangs it there until the track's end, as large and as fast as record and caller want it.
    void Attach(object::DisplayObject& figure, object::DisplayAttachInfo info);
    /// None before it hangs there.
    object::MoveObjectWrapper* Attached() const;

private:
    /// Of the figure that has it; none without one.
    object::AttachFeature* Places() const;

    std::optional<object::DisplayAttachInfo> attached_;
};

class DissolveAttachBoneTrackData : public AttachBoneTrackData {};
using DissolveAttachBoneTrack = Dissolving<AttachBoneTrack>;

}  // namespace element
