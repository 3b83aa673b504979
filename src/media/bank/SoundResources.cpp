/*
 * Turns the bytes of a sound resource into something playable, either a bank of events or a single
 * clip. The worker step parses or decodes and keeps the result in members; OnLoadFinished then
 * publishes it, and ReleaseAssets takes it back.
 */
#include "media/bank/SoundResources.h"

#include "core/stream/QelmarStream.h"
#include "media/bank/AudioEngineHost.h"
#include "resource/registry/DownLoadHelper.h"

namespace media {

namespace Studio = engine::Studio;

void StudioBankResource::ParseInWorker() {
    if (!Stream() || Stream()->Length() == 0 || !AudioEngineHost::initializated()) return;
    const std::string name = GetOrgName();
    // A bank that fails here leaves isDamaged_ unset and returns; OnLoadFinished then takes
    // isLoaded_ from the bank's own validity.
    if (!AudioEngineHost::CheckResult(Studio::LoadBank(Stream()->GetBytes(), bank_), "the bank " + name)) return;
    // One sound that can't be read doesn't silence the others.
    isDamaged_ = !AudioEngineHost::CheckResult(bank_.LoadSamples(), "a sound of the bank " + name);
}

void StudioBankResource::OnLoadFinished() {
    // Damaged samples don't stop the bank from counting as loaded; the file is noted as damaged
    // besides.
    isLoaded_ = bank_.IsValid();
    if (isDamaged_) resource::NoteDamagedFile(*Info());
    ResourceItem::OnLoadFinished();
}

void StudioBankResource::ReleaseAssets() {
    bank_.Unload();
    isLoaded_ = false;
}

void EngineAudioClipResource::ParseInWorker() {
    if (Stream()) samples_ = engine::DecodeSound(Stream()->GetBytes());
}

void EngineAudioClipResource::OnLoadFinished() {
    // Without samples, or once the resource is destroyed, no clip is made and IsLoaded stays
    // false.
    if (!IsDestroyed() && !samples_.samples.empty()) {
        clip_ = engine::Create<engine::AudioClip>();
        clip_->name = GetOrgName();
        clip_->Set(std::move(samples_));
    }
    ResourceItem::OnLoadFinished();
}

engine::Value EngineAudioClipResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    return clip_;
}

void EngineAudioClipResource::ReleaseAssets() {
    if (clip_) engine::DestroyImmediate(clip_);
}

}  // namespace media
