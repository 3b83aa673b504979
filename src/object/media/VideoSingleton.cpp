/*
 * Makes videos as framework objects and steers them by id. It stores no video, just the latest id:
 * each call looks its object up through Find in the DisplayObjectManager. CreateVideo gives the
 * new video a callback that passes each end on and then destroys the video unless it loops, so a
 * caller needs DestroyVideo only to end one early or to end a looping one.
 */
#include "object/media/VideoSingleton.h"

#include "core/enums/ServiceTypes.h"

namespace object {

ENGINE_DEFINE(VideoSingleton, core::Singleton, "Tessark.ObjectSystem.VideoSystem.VideoSingleton") {
    type.Method("DestroyVideo", &VideoSingleton::DestroyVideo)
        .Method("PlayVideo", &VideoSingleton::PlayVideo)
        .Method("PauseVideo", &VideoSingleton::PauseVideo)
        .Method("StopVideo", &VideoSingleton::StopVideo)
        .Method("IsPlaying", &VideoSingleton::IsPlaying)
        .Method("IsLoop", &VideoSingleton::IsLoop)
        .Method("SetLoop", &VideoSingleton::SetLoop)
        .Method("IsMute", &VideoSingleton::IsMute)
        .Method("SetMute", &VideoSingleton::SetMute)
        .Method("GetVolume", &VideoSingleton::GetVolume)
        .Method("SetVolume", &VideoSingleton::SetVolume);
}

VideoSingleton::VideoSingleton()
    : Service(false, core::SingletonUpdateType::eVideoSingleton, core::SingletonId::eVideoSingleton) {}

std::uint32_t VideoSingleton::CreateVideo(int resourceId, const VideoFinishedCallback& onFinished, bool playWhenReady,
                                          bool loop) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects) return 0;
    const std::shared_ptr<render::DisplayInfo> info = render::DisplayInfo::Take();
    info->m_eResType = resource::ResType::eVideo;
    info->m_uResID = resourceId;
    info->m_eObjectType = core::ObjectType::eVideoObject;
    // Runs when the resource is there, since SetLooping and Play do nothing before the video has
    // its player.
    const auto onReady = [=](DisplayElement& element, int, const std::shared_ptr<engine::Record>&) {
        auto& video = dynamic_cast<VideoObject&>(element);
        video.SetLooping(loop);
        if (playWhenReady) video.Play();
    };
    const std::uint32_t id = objects->CreateFrameworkObject(onReady, info);
    if (id == 0) return 0;
    // Kept only after a success, so a failed call leaves 0 standing for the video before it.
    last_ = id;
    Find(id)->finishedCallback = [this, onFinished](VideoObject& video) {
        // Both are read before onFinished, which may itself destroy the video or change its
        // looping. A looping video is told of and kept; a broken one has had its looping turned
        // off by FrameUpdate, so it is destroyed here.
        const std::uint32_t own = video.GetId();
        const bool goesOn = video.IsLooping();
        onFinished(video);
        if (!goesOn) DestroyVideo(own);
    };
    return id;
}

// last_ isn't reset when its video goes. After videos 7 and 9, with 9 destroyed, 0 still looks for
// 9 and doesn't fall back to 7.
std::shared_ptr<VideoObject> VideoSingleton::Find(std::uint32_t id) const {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    return objects ? std::dynamic_pointer_cast<VideoObject>(objects->GetFrameworkObject(id ? id : last_, true))
                   : nullptr;
}

// Releases by the video's own id, as the one given may be 0. Find has a result only where the
// manager exists, so Instance needs no second test.
void VideoSingleton::DestroyVideo(std::uint32_t id) {
    if (const auto video = Find(id))
        DisplayObjectManager::Instance->ReleaseFrameworkObject(video->GetId(), true, false);
}

void VideoSingleton::PlayVideo(std::uint32_t id) {
    if (const auto video = Find(id)) video->Play();
}

void VideoSingleton::PauseVideo(std::uint32_t id) {
    if (const auto video = Find(id)) video->Pause();
}

void VideoSingleton::StopVideo(std::uint32_t id) {
    if (const auto video = Find(id)) video->Stop();
}

bool VideoSingleton::IsPlaying(std::uint32_t id) const {
    const auto video = Find(id);
    return video && video->IsPlaying();
}

bool VideoSingleton::IsLoop(std::uint32_t id) const {
    const auto video = Find(id);
    return video && video->IsLooping();
}

void VideoSingleton::SetLoop(std::uint32_t id, bool loop) {
    if (const auto video = Find(id)) video->SetLooping(loop);
}

bool VideoSingleton::IsMute(std::uint32_t id) const {
    const auto video = Find(id);
    return video && video->IsMute();
}

void VideoSingleton::SetMute(std::uint32_t id, bool mute) {
    if (const auto video = Find(id)) video->SetMute(mute);
}

// 0 also where there is no such video, so it can't be told from a silent one.
float VideoSingleton::GetVolume(std::uint32_t id) const {
    const auto video = Find(id);
    return video ? video->Volume() : 0;
}

void VideoSingleton::SetVolume(std::uint32_t id, float volume) {
    if (const auto video = Find(id)) video->SetVolume(volume);
}

}  // namespace object
