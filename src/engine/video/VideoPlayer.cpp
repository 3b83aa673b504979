/*
 * Plays a film from a clip, a file or an address. Load picks the source and makes a decoder, or a
 * download that Update turns into one. Update then moves through prepared, started and running, at
 * most one stage a frame, and sends an event at each change. While sound plays, it sets the clock
 * that pictures are chosen by; otherwise frame time does. Listeners may stop, reopen or destroy
 * the player, so events come last in each step.
 */
#include "engine/video/VideoPlayer.h"

#include <algorithm>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"
#include "engine/video/VideoDecoder.h"
#include "engine/web/WebRequest.h"

namespace engine {

ENGINE_DEFINE(VideoClip, Object, "VideoClip") {}
ENGINE_DEFINE(VideoPlayer, Component, "VideoPlayer") {
    type.Stored("clip", &VideoPlayer::clip)
        .Stored("url", &VideoPlayer::url)
        .Stored("isLooping", &VideoPlayer::isLooping)
        .Stored("playOnAwake", &VideoPlayer::playOnAwake)
        .Stored("renderMode", &VideoPlayer::renderMode)
        .Stored("targetTexture", &VideoPlayer::targetTexture)
        .Stored("volume", &VideoPlayer::volume)
        .Stored("mute", &VideoPlayer::mute)
        .Stored("targetSource", &VideoPlayer::targetSource)
        .Method("Play", &VideoPlayer::Play)
        .Method("Pause", &VideoPlayer::Pause)
        .Method("Stop", &VideoPlayer::Stop);
}

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::OnEnable() {
    if (playOnAwake) Play();
}

void VideoPlayer::OnDisable() {
    Stop();
}

void VideoPlayer::OnDismantle() {
    Component::OnDismantle();
    Forget();
    DestroyImmediate(picture_);
}

// The clip is cleared because Load prefers it to the url. For an address, true only means that
// loading was begun; a failed download is told later as an Error event.
bool VideoPlayer::Open(std::string path, bool absolute, bool play) {
    Stop();
    Forget();
    clip = nullptr;
    bool isAddress = path.find("://") != std::string::npos;
    if (!absolute) path = File::StaysInside(path) ? Application::PackageFolder() + "/" + path : "";
    url = std::move(path);
    std::error_code none;
    bool exists = !url.empty() && (isAddress || std::filesystem::is_regular_file(url, none));
    if (!exists)
        Fail("there is no video " + url);
    else if (play)
        Play();
    else
        Load();
    return exists;
}

// prepared_ falls together with the decoder, which Length relies on when it uses decoder_
// unchecked.
void VideoPlayer::Forget() {
    if (download_) download_->Dispose();
    download_ = nullptr;
    decoder_ = nullptr;
    prepared_ = false;
}

void VideoPlayer::Load() {
    // Clip and url can be changed from outside, so they are compared with what was opened. The
    // same source keeps its decoder, and Play needn't read it again.
    if ((decoder_ || download_) && openClip_ == clip && openUrl_ == url) return;
    Stop();
    Forget();
    openClip_ = clip;
    openUrl_ = url;
    if (clip) {
        decoder_ = std::make_unique<VideoDecoder>(VideoDecoder::Source{{}, clip->File()});
    } else if (url.find("://") != std::string::npos) {
        download_ = std::make_shared<WebRequest>(url);
        download_->Send();
    } else if (!url.empty()) {
        decoder_ = std::make_unique<VideoDecoder>(VideoDecoder::Source{url, nullptr});
    }
}

bool VideoPlayer::IsPrepared() const {
    return prepared_;
}
double VideoPlayer::Length() const {
    return prepared_ ? decoder_->Seconds() : 0;
}

void VideoPlayer::Play() {
    Load();
    // May be true while the source is still opening; Update starts the film once it is ready.
    playing_ = (decoder_ || download_) && IsActiveAndEnabled();
    if (playing_ && voice_ && voice_->IsPaused()) voice_->Play();  // it would begin anew while it plays or is over
}

// begun_ and time_ stay, so Play goes on from here.
void VideoPlayer::Pause() {
    playing_ = false;
    if (voice_) voice_->Pause();
}

void VideoPlayer::Stop() {
    // Only a film that has begun has used up pictures. The decoder stays, ready to play from the
    // start.
    if (decoder_ && begun_) decoder_->Rewind();
    playing_ = begun_ = false;
    voice_ = nullptr;
    time_ = 0;
}

// Works on a copy, since a listener may add or remove others, and ends once one of them has
// destroyed the player.
void VideoPlayer::Tell(VideoEvent event, const std::string& text) {
    Handle<VideoPlayer> self(this);
    const auto all = listeners;
    for (const auto& listener : all) {
        if (!self) return;
        Guard(*this, "listeners", [&] { listener(*this, event, text); });
    }
}

// Cleans up before telling, so that a listener can open another video at once.
void VideoPlayer::Fail(const std::string& text) {
    Stop();
    Forget();
    Tell(VideoEvent::Error, text);
}

void VideoPlayer::Update() {
    constexpr float kLongestStep = 1;  // a phone that comes back after an hour goes on where it was
    if (download_ && download_->IsDone()) {
        // Taken out first, so that a finished download is handled once.
        std::shared_ptr<WebRequest> done = std::exchange(download_, nullptr);
        if (!done->ErrorText().empty()) return Fail(done->ErrorText());
        auto bytes = std::make_shared<const std::vector<std::uint8_t>>(done->TakeBytes());
        decoder_ = std::make_unique<VideoDecoder>(VideoDecoder::Source{{}, std::move(bytes)});
    }
    if (!decoder_ || decoder_->GetState() == VideoDecoder::State::Opening) return;
    if (decoder_->GetState() == VideoDecoder::State::Failed) return Fail("the video can't be read");
    // After an event everything may be different, so the next step waits for the next frame.
    if (!std::exchange(prepared_, true)) return Tell(VideoEvent::Prepared);
    if (!playing_) return;
    // The first frame stays at time 0, to show the opening picture along with the start of the
    // sound.
    if (!std::exchange(begun_, true)) {
        StartSound();
        ShowPicture();
        return Tell(VideoEvent::Started);
    }
    // The larger value keeps time from running backwards when the voice lags behind. Once the
    // sound is over, frame time carries the remaining pictures.
    if (voice_ && voice_->IsPlaying())
        time_ = std::max(time_, voice_->Time());
    else
        time_ += std::min(Time::UnscaledDeltaTime(), kLongestStep);
    RefreshSound();
    ShowPicture();
    if (decoder_->IsOver(time_)) End();
}

// A loop leaves begun_ set, so Started isn't sent again. Its sound restarts before the event,
// because a listener may call Stop.
void VideoPlayer::End() {
    time_ = 0;
    voice_ = nullptr;
    decoder_->Rewind();
    if (isLooping) {
        StartSound();
        return Tell(VideoEvent::LoopPoint);
    }
    playing_ = begun_ = false;
    Handle<VideoPlayer> self(this);
    Tell(VideoEvent::LoopPoint);
    // The first event may have destroyed the player.
    if (self) Tell(VideoEvent::Finished);
}

void VideoPlayer::StartSound() {
    if (!decoder_->Sound()) return;
    SoundDevice::Run();
    voice_ = std::make_unique<Voice>(decoder_->Sound());
    // Volume is set before playing, so a muted film makes no sound at its start.
    RefreshSound();
    voice_->Play();
}

void VideoPlayer::RefreshSound() {
    if (!voice_) return;
    const AudioSource* source = targetSource.Get();
    // Either mute silences it, and the volumes multiply: 0.5 with a source at 0.8 gives 0.4.
    voice_->SetVolume(mute || (source && source->mute) ? 0 : volume * (source ? source->volume : 1));
}

void VideoPlayer::ShowPicture() {
    std::optional<VideoDecoder::Picture> due = decoder_->Take(time_);
    // With nothing new due, the texture keeps the last picture.
    if (!due) return;
    if (!picture_) {
        picture_ = Create<Texture2D>(due->width, due->height);
        picture_->wrapMode = WrapMode::Clamp;
    }
    if (picture_->Width() != due->width || picture_->Height() != due->height) picture_->Resize(due->width, due->height);
    picture_->LoadRawData(due->pixels);
    picture_->Apply();
    if (renderMode == RenderMode::RenderTexture && targetTexture) Graphics::Blit(picture_.Get(), targetTexture.Get());
}

void VideoPlayer::OnPostRender() {
    // begun_ stays set during a pause, which leaves the picture standing, and falls at Stop, which
    // hides it.
    if (renderMode == RenderMode::CameraNearPlane && begun_ && picture_)
        Graphics::Blit(picture_.Get(), RenderTexture::Active());
}

}  // namespace engine
