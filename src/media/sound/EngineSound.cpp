/*
 * Takes a sound from its request to its end as a small state machine. SetSound waits for the bank,
 * OnBankEnded configures the source, BeginPlay starts it, and FrameUpdate moves the fades and
 * notices the end. The source can vanish with its node at any time, so it is tested before use.
 * False from Stop or FrameUpdate asks the owner to call Destroy, which tells the end if that
 * hasn't happened yet. The sound in space adds a node of its own.
 */
#include "media/sound/EngineSound.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"

namespace media {

EngineSound::EngineSound(int handle, const SoundRequest& request)
    : handle_(handle),
      userValue_(request.userValue),
      group_(request.group),
      autoRelease_(request.autoRelease),
      endCallback_(request.endCallback),
      volumeOrigin_(request.volume) {
    config_.loop = request.loop && !core::GameConfig::s_bUseAudioEngine;
    config_.parameters = request.parameters;
}

EngineSound::~EngineSound() = default;

void EngineSound::SetSound(std::shared_ptr<const SoundInfo> sound) {
    if (source_) source_->Clear();
    sound_ = std::move(sound);
    state_ = State::eWaiting;
    if (sound_) return bank_.Load({.id = sound_->Bank->ResID}, {this, &EngineSound::OnBankEnded});
    engine::Log::Error("不存在该kq声音资源 请检查kq声音资源名字");
    state_ = State::eOver;
}

void EngineSound::OnBankEnded() {
    // It may have been stopped meanwhile.
    if (state_ != State::eWaiting) return;
    // Over unless it can begin: without bank or source the next FrameUpdate ends the sound. It
    // also has to leave eWaiting here, because BeginPlay refuses a waiting sound.
    state_ = State::eOver;
    if (!bank_.IsThere() || !source_) return;
    source_->ApplyConfig(*sound_, *bank_.Get(), config_);
    BeginPlay(AutoFadeInValue);
}

void EngineSound::BeginPlay(float fadeIn) {
    if (state_ == State::eWaiting || !source_) return;
    state_ = State::ePlaying;
    fade_ = fadeIn > 0 ? 0.0f : 1.0f;
    // Per millisecond: a fade-in of 2 seconds gives 0.0005, so 2000 ms take the fade from 0 to 1.
    fadeRate_ = fadeIn > 0 ? 0.001f / fadeIn : 0;
    Refresh();
    source_->SetTime(0);
    source_->Play();
    // A pause asked for while the bank was loading only left the flag, so it takes effect here.
    if (paused_) source_->Pause();
}

void EngineSound::Pause() {
    if (std::exchange(paused_, true) || !source_) return;
    if (state_ == State::ePlaying || state_ == State::eFadingOut) source_->Pause();
}

void EngineSound::Resume() {
    const bool wasPaused = std::exchange(paused_, false);
    // A stop while waiting dropped the bank, so the sound is loaded again in that case; with the
    // bank still there it starts at once, without a fade.
    if (state_ == State::eStopped) return bank_.IsThere() ? BeginPlay() : SetSound(sound_);
    if (!wasPaused || state_ == State::eWaiting || !source_) return;
    source_->UnPause();
    if (!source_->IsPlaying()) source_->Play();  // its node was switched off meanwhile
}

bool EngineSound::Stop(float fadeOut, bool release) {
    releaseOnStop_ = release;
    const bool isOn = state_ == State::ePlaying || state_ == State::eFadingOut;
    if (isOn && !paused_ && fadeOut > 0 && fade_ > 0) {
        state_ = State::eFadingOut;
        // From 1 over 2 seconds the rate is -0.0005. Asked again at 0.5 it would be -0.00025, and
        // the minimum keeps the faster one.
        fadeRate_ = std::min(fadeRate_, -fade_ * 0.001f / fadeOut);  // who asks again doesn't put it off
        return true;
    }
    if (state_ == State::eWaiting) bank_.Reset();
    if (state_ != State::eWaiting && source_) source_->Stop();
    state_ = State::eStopped;
    return !release;
}

bool EngineSound::FrameUpdate(float frameTime) {
    const bool isHeard = source_ && !paused_ && source_->IsPlaying();
    if (isHeard && fadeRate_ != 0) {
        fade_ = std::clamp(fade_ + fadeRate_ * frameTime, 0.0f, 1.0f);
        if (fade_ == 1) fadeRate_ = 0;
        Refresh();
    }
    // A paused fade-out waits. Once the fade reaches 0, or the source has ended or gone, Stop
    // without a fade time finishes it and answers whether to destroy.
    if (state_ == State::eFadingOut) return (source_ && paused_) || (isHeard && fade_ > 0) || Stop(0, releaseOnStop_);
    if (state_ == State::ePlaying && !isHeard) {
        if (!source_)
            state_ = State::eOver;  // somebody has ended its node
        else if (!paused_ && config_.loop)
            source_->Play();
        else if (!paused_)
            state_ = State::eOver;
    }
    if (state_ != State::eOver) return true;
    // With auto-release the false leads to Destroy, which tells the end. Otherwise it is told here
    // and the sound stays, ready for Resume.
    if (autoRelease_) return false;
    state_ = State::eStopped;
    TellEnd();
    return true;
}

void EngineSound::Destroy() {
    if (source_) source_->Clear();
    bank_.Reset();
    state_ = State::eStopped;
    TellEnd();
}

void EngineSound::TellEnd() {
    // Emptied before the call, so a callback that destroys this very sound doesn't hear of the end
    // twice.
    if (const SoundEndCallback callback = std::exchange(endCallback_, {}))
        engine::Guard("the end of a sound", [&] { callback(handle_, userValue_); });
}

void EngineSound::Refresh() {
    if (!source_ || state_ == State::eWaiting) return;
    source_->SetVolume(fade_ * volumeScale_ * volumeOrigin_);
    source_->SetMute(mute_);
}

void EngineSound::SetVolumeOrigin(float volume) {
    volumeOrigin_ = volume;
    Refresh();
}

void EngineSound::SetVolumeScale(float volume) {
    volumeScale_ = volume;
    Refresh();
}

void EngineSound::SetMute(bool mute) {
    mute_ = mute;
    Refresh();
}

int EngineSound::SoundTimeLine() const {
    return source_ && state_ != State::eWaiting ? static_cast<int>(source_->Time() * 1000) : 0;
}

void EngineSound::SetSoundTimeLine(int time) {
    if (source_ && state_ != State::eWaiting) source_->SetTime(static_cast<float>(time) / 1000);
}

// ---- In space ----

EngineSound3D::EngineSound3D(int handle, const SoundRequest& request)
    : EngineSound(handle, request), node_(engine::Create<engine::Node>("sound")) {
    config_.spatialMix = 1;
    SetAudioSource(TessarkAudioSourceBase::Add(*node_));
}

engine::Node* EngineSound3D::Object() const {
    return node_.Get();
}

engine::Vector3 EngineSound3D::SoundVector() const {
    return node_ ? node_->GetTransform().Position() : engine::Vector3();
}

void EngineSound3D::SetSoundVector(engine::Vector3 position) {
    if (node_) node_->GetTransform().SetPosition(position);
}

bool EngineSound3D::FrameUpdate(float frameTime) {
    if (AudioSource()) AudioSource()->UpdatePosition();
    return EngineSound::FrameUpdate(frameTime);
}

void EngineSound3D::Destroy() {
    // The base goes first, while the node that carries the source still exists; so the end
    // callback comes before onDestroyed.
    EngineSound::Destroy();
    if (node_) engine::DestroyImmediate(node_);
    if (const auto callback = std::exchange(onDestroyed, {})) callback();
}

}  // namespace media
