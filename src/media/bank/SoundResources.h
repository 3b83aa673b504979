#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/sound/Studio.h"
#include "resource/items/ResourceItem.h"

namespace media {

/// A bank of events. Its bytes are what engine::SoundBank::Write makes.
///
/// Everything is read on a worker, the sounds too, so that none of them holds up the frame that it begins in.
class StudioBankResource : public resource::ResourceItem {
public:
    using ResourceItem::ResourceItem;
    resource::ResFormat Format() const override { return resource::ResFormat::Data(resource::ResFormat::eInWorker); }
    void ParseInWorker() override;
    void OnLoadFinished() override;
    bool IsLoaded() const override { return isLoaded_; }

protected:
    void ReleaseAssets() override;

private:
    engine::Studio::Bank bank_;
    bool isLoaded_ = false, isDamaged_ = false;
};

/// A sound of its own, for games without events. Its bytes are a sound file. Instances are the one AudioClip.
class EngineAudioClipResource : public resource::ResourceItem {
public:
    using ResourceItem::ResourceItem;
    resource::ResFormat Format() const override { return resource::ResFormat::Data(resource::ResFormat::eInWorker); }
    void ParseInWorker() override;
    void OnLoadFinished() override;
    bool IsLoaded() const override { return static_cast<bool>(clip_); }
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    engine::Pcm samples_;
    engine::Handle<engine::AudioClip> clip_;
};

}  // namespace media
