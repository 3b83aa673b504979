#pragma once

#include <memory>

#include "core/objects/Service.h"
#include "object/media/VideoObject.h"

namespace object {

/// Plays videos over the game's picture, each known by its id. 0 stands for the latest one.
///
/// A video ends by itself, and its id with it, unless it loops. With an id that means nothing, or that of a video which
/// isn't loaded yet, nothing happens. Main thread only.
class VideoSingleton : public core::Service<VideoSingleton> {
    ENGINE_TYPE(VideoSingleton);

public:
    VideoSingleton();

    /// `onFinished` comes at each end, and once where the video can't be played. 0 where there are no videos.
    std::uint32_t CreateVideo(int resourceId, const VideoFinishedCallback& onFinished, bool playWhenReady = true,
                              bool loop = false);
    void DestroyVideo(std::uint32_t id);

    void PlayVideo(std::uint32_t id);
    void PauseVideo(std::uint32_t id);
    void StopVideo(std::uint32_t id);
    bool IsPlaying(std::uint32_t id) const;
    bool IsLoop(std::uint32_t id) const;
    void SetLoop(std::uint32_t id, bool loop);
    bool IsMute(std::uint32_t id) const;
    void SetMute(std::uint32_t id, bool mute);
    float GetVolume(std::uint32_t id) const;
    void SetVolume(std::uint32_t id, float volume);

    void InitSingleton() override {}
    void UnInitSingleton() override {}

private:
    std::shared_ptr<VideoObject> Find(std::uint32_t id) const;

    std::uint32_t last_ = 0;
};

}  // namespace object
