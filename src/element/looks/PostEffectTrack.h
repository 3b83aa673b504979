#pragma once

#include "core/service/PostEffectKind.h"
#include "element/play/ElementTrack.h"
#include "resource/items/LoadedAsset.h"

namespace element {

class PostEffectTrackData : public ObjectTrackData {
public:
    core::PostEffectKind EffectKind = core::PostEffectKind::eSceneDistortion;

    void Transfer(RecordStream& stream) override;
};

/// Has an image effect on for its time, in the world of the element. The offset keys of the track change the effect's
/// parameters: x the first one, y and z the next.
///
/// The track's resource is the texture that the effect works with, if it takes one. Until that is loaded, nothing is
/// seen.
class PostEffectTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    class Use;
    bool Begin() override;
    void OnFrameKeys(float time, float step) override;
    void OnDestroy(bool restore) override;

    void SwitchOn();
    void OnTexture(const std::string& name);
    void ApplyKeys();

    KeyWalk keys_;
    resource::LoadedAsset<engine::Texture> texture_;
    std::shared_ptr<Use> use_;
};

}  // namespace element
