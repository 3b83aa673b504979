/*
 * Puts a player on the main camera's node once the video's resource is there, and turns the
 * player's events into the finished callback. CopyOf makes the player; until then player_ is
 * empty, which is why the controls test it first. A loop point is reported straight from
 * OnPlayerEvent, an error only by FrameUpdate.
 */
#include "object/media/VideoObject.h"

#include <utility>

#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/kinds/DataResources.h"
#include "resource/registry/DownLoadHelper.h"

namespace object {

using engine::VideoEvent, engine::VideoPlayer;

// With no main camera, or a resource of another kind, it gives null before a player is made.
engine::Node* VideoObject::CopyOf(resource::ResourceItem& video, core::CameraLayer layer) {
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    engine::Node* camera = cameras ? cameras->GetMainCameraObject() : nullptr;
    auto* source = dynamic_cast<resource::VideoResource*>(&video);
    if (!camera || !source) return nullptr;
    player_ = camera->AddComponent<VideoPlayer>();
    player_->playOnAwake = false;
    player_->renderMode = VideoPlayer::RenderMode::CameraNearPlane;
    player_->listeners.push_back({this, &VideoObject::OnPlayerEvent});
    player_->url = source->Url;
    if (!source->IsUseUrl()) file_ = video.Info();
    player_->clip = dynamic_cast<engine::VideoClip*>(video.CreateInstance(layer).AsObject().Peek());
    return engine::Create<engine::Node>("video");  // empty: the picture is the camera's
}

void VideoObject::OnPlayerEvent(VideoPlayer&, VideoEvent event, const std::string&) {
    if (event == VideoEvent::LoopPoint) finishedCallback(*this);
    if (event != VideoEvent::Error) return;
    // Only noted here: FrameUpdate tells of the end, outside the player's own event.
    isBroken_ = true;
    if (file_) resource::DeleteDamagedFile(*file_, false);
    Wake();
}

bool VideoObject::FrameUpdate(float time, float deltaTime) {
    const bool lives = MoveObjectWrapper::FrameUpdate(time, deltaTime);
    if (!HasFailed() && !std::exchange(isBroken_, false)) return lives;
    // Looping goes off first because the callback may ask for it: VideoSingleton keeps a video
    // that loops, and would keep a broken one too.
    SetLooping(false);
    // Taken out before the call, so that a failure which lasts for several frames is told once.
    // The callback may destroy the video, hence IsDestroyed is asked afterwards.
    std::exchange(finishedCallback, {})(*this);
    return !IsDestroyed();
}

void VideoObject::Destroy() {
    finishedCallback = {};
    if (player_) {
        // The clip is known through the player alone, so its handle is copied before the player
        // goes.
        const engine::AnyHandle clip = player_->clip;
        engine::DestroyImmediate(player_);
        resource::DestroyAsset(clip);
    }
    MoveObjectWrapper::Destroy();
}

void VideoObject::Play() {
    if (player_) player_->Play();
}
void VideoObject::Pause() {
    if (player_) player_->Pause();
}
void VideoObject::Stop() {
    if (player_) player_->Stop();
}
void VideoObject::SetLooping(bool loop) {
    if (player_) player_->isLooping = loop;
}
void VideoObject::SetMute(bool mute) {
    if (player_) player_->mute = mute;
}
void VideoObject::SetVolume(float volume) {
    if (player_) player_->volume = volume;
}

std::shared_ptr<DisplayElement> VideoObjectFactory::NewObject(std::uint32_t id,
                                                              std::shared_ptr<render::DisplayInfo> info,
                                                              const DisplayCreateCallback& onCreated) {
    return std::make_shared<VideoObject>(id, std::move(info), core::ObjectType::eVideoObject, onCreated);
}

}  // namespace object
