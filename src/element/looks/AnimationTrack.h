#pragma once

#include "element/play/ElementTrack.h"

namespace element {

/// Its figure plays an animation, which goes on when the track has ended. The caster's caller is told of its end.
class AnimationTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    bool Prepare() override { return WatchTrackObject(); }
    bool Begin() override;
};

}  // namespace element
