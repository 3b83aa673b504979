#pragma once

#include "element/attach/AttachPosTrack.h"

namespace element {

class FollowObjectTrackData : public AttachPosTrackData {
public:
    core::eBoneName AttachPoint = core::eBoneName::eEffect;
    bool EndOnLost = true;  ///< it ends with the figure, or when that falls; else it stays where it was
    bool StickToGround = false;

    void Transfer(RecordStream& stream) override;
};

/// Stays beside a mount point of its figure without turning with it. It is seen while the figure is.
class FollowObjectTrack : public AttachPosTrack {
public:
    using AttachPosTrack::AttachPosTrack;

protected:
    bool Prepare() override;
    bool Begin() override;
    void OnObjectCreated() override { OnUpdate(0); }
    bool OnUpdate(float step) override;

private:
    engine::Vector3 PlaceBeside(const object::DisplayObject& figure);
};

}  // namespace element
