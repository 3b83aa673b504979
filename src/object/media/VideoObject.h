#pragma once

#include "engine/video/VideoPlayer.h"
#include "object/node/FastObjectFactory.h"
#include "object/node/MoveObjectWrapper.h"

namespace object {

class VideoObject;
using VideoFinishedCallback = engine::Delegate<void(VideoObject&)>;

/// A video over all that the main camera shows. Each has a player of its own, on the camera's node.
///
/// Before its resource is there it doesn't play, and what is set has no effect. Make one through the VideoSingleton.
class VideoObject : public MoveObjectWrapper {
public:
    using MoveObjectWrapper::MoveObjectWrapper;
    ~VideoObject() override { VideoObject::Destroy(); }

    /// At each end, also of one that starts again. One that can't be played ends at once.
    VideoFinishedCallback finishedCallback;

    void Play();
    void Pause();
    void Stop();
    bool IsPlaying() const { return player_ && player_->IsPlaying(); }
    bool IsLooping() const { return player_ && player_->isLooping; }
    void SetLooping(bool loop);
    bool IsMute() const { return player_ && player_->mute; }
    void SetMute(bool mute);
    float Volume() const { return player_ ? player_->volume : 0; }
    void SetVolume(float volume);

    bool FrameUpdate(float time, float deltaTime) override;
    /// Videos aren't kept for others.
    bool Release() override { return false; }
    void Destroy() override;

protected:
    engine::Node* CopyOf(resource::ResourceItem& video, core::CameraLayer layer) override;

private:
    void OnPlayerEvent(engine::VideoPlayer&, engine::VideoEvent event, const std::string&);

    engine::Handle<engine::VideoPlayer> player_;
    resource::ResInfoPtr file_;  ///< none for an address
    bool isBroken_ = false;
};

class VideoObjectFactory : public FastObjectFactory {
public:
    VideoObjectFactory() : FastObjectFactory(core::ObjectType::eVideoObject, "videoobj") {}

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override;
};

}  // namespace object
