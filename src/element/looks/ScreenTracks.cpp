/*
 * Shakes the camera or holds an object in front of it. Both tracks get their camera through
 * PipelineOf, which gives null while there is no camera manager, and then they carry on without
 * it.
 */
#include "element/looks/ScreenTracks.h"

#include <utility>

#include "element/data/RecordStream.h"
#include "render/camera/RenderSystemManager.h"

namespace element {

namespace {

std::shared_ptr<render::CameraPipeline> PipelineOf(core::WorldType world) {
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetPipeline(world) : nullptr;
}

}  // namespace

void CameraEffectTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(AmplitudeX, AmplitudeY, AmplitudeZ, DecayX, DecayY, DecayZ));
    stream.Since(28, FIELDS(ShakeFocus));
}

bool CameraEffectTrack::Begin() {
    const object::DisplayObjectManager* objects = object::DisplayObjectManager::Instance;
    const std::uint32_t own = objects ? objects->GetVIPObject() : 0;
    // Other figures' fights leave the player's camera alone: the track fails to begin unless the
    // player's own figure is one of the two.
    if (own != Param().SourceId && own != Param().TargetId) return false;
    const auto& record = Record<CameraEffectTrackData>();
    if (const auto pipeline = PipelineOf(core::WorldType::eTrueWorld))
        shake_ = pipeline->StartShake({.directOffset = record.ShakeFocus,
                                       .duration = Duration(),
                                       .amplitudeX = record.AmplitudeX,
                                       .amplitudeY = record.AmplitudeY,
                                       .amplitudeZ = record.AmplitudeZ,
                                       .decayX = record.DecayX,
                                       .decayY = record.DecayY,
                                       .decayZ = record.DecayZ},
                                      GetSpeed());
    // Without a pipeline the track has begun all the same, and shake_ is not set.
    return true;
}

void CameraEffectTrack::OnDestroy(bool) {
    // Taking the number out first lets a second call do nothing, as 0 stops no shake.
    const int shake = std::exchange(shake_, 0);
    const auto pipeline = shake != 0 ? PipelineOf(core::WorldType::eTrueWorld) : nullptr;
    if (pipeline) pipeline->StopShake(shake);
}

bool PostSpriteTrack::Begin() {
    const int resource = Param().GetResId(Record<PostSpriteTrackData>());
    // Resource 0 means nothing to show, yet the track begins and takes its time.
    return resource == 0 || CreateObject({.resId = resource, .useYaw = false});
}

void PostSpriteTrack::OnObjectCreated() {
    const auto pipeline = PipelineOf(Param().WorldType);
    if (!pipeline || !pipeline->GetCameraObject()) return;
    constexpr float kDistance = 10;
    // Attached first, so that the 10 units ahead count from the camera and the picture moves with
    // it.
    Object()->SetParent(pipeline->GetCameraObject());
    Object()->SetPos(engine::kForward * kDistance);
    Object()->SetScale(engine::kOne);  // the picture's, whoever is how large
}

}  // namespace element
