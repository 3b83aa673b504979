/*
 * Lets an engine sound stand in for a scene object's node. CopyOf creates the sound once the bank
 * is there, ApplyActive pauses or resumes it, and the end of either side ends the other:
 * OnSoundDestroyed releases the object, Destroy destroys the sound. Calls that come before the
 * sound exists, or after it, do nothing to it.
 */
#include "object/media/SoundObject.h"

#include <utility>

#include "core/config/GameConfig.h"
#include "engine/scene/Node.h"
#include "media/sound/SoundSingleton.h"

namespace object {

using media::SoundSingleton;

engine::Node* SoundObject::CopyOf(resource::ResourceItem& bank, core::CameraLayer layer) {
    SoundSingleton* player = SoundSingleton::Instance;
    if (!player) return nullptr;
    bank.CreateInstance(layer);
    sound_ = player->CreateUngroupedSound({});
    // The delegate points at this object, so Destroy has to clear it before the object goes.
    sound_->onDestroyed = {this, &SoundObject::OnSoundDestroyed};
    sound_->SetSoundVector(m_ObjectInfo->m_pos);
    sound_->SetSound(player->FindSound(m_ObjectInfo->m_strName));
    return sound_->Object();
}

void SoundObject::ApplyActive() {
    MoveObjectWrapper::ApplyActive();
    if (!sound_) return;
    if (IsActive())
        sound_->Resume();
    else
        sound_->Pause();
}

void SoundObject::OnSoundDestroyed() {
    // Cleared first, so that a Destroy which follows from the release finds no sound left to
    // destroy.
    sound_ = nullptr;
    if (DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->ReleaseFrameworkObject(m_uId, m_ObjectInfo->m_bMapFlag, false);
}

void SoundObject::Destroy() {
    // Taking the sound out makes a second call harmless, such as the destructor's. Its callback is
    // cleared before DestroySound, which therefore can't lead back into OnSoundDestroyed.
    const std::shared_ptr<media::EngineSound3D> sound = std::exchange(sound_, nullptr);
    if (sound) sound->onDestroyed = {};
    MoveObjectWrapper::Destroy();
    if (sound && SoundSingleton::Instance) SoundSingleton::Instance->DestroySound(sound->Handle());
}

void SoundObject::BeginPlay() {
    if (sound_) sound_->BeginPlay();
}

void SoundObject::SetVolume(float volume) {
    if (sound_) sound_->SetVolumeScale(volume);
}

void SoundObject::SetTimeLine(float seconds) {
    // Whole milliseconds: 1.5 becomes 1500, and any fraction is cut off.
    if (sound_) sound_->SetSoundTimeLine(static_cast<int>(seconds * 1000));
}

std::shared_ptr<render::DisplayInfo> SoundAttachItem::MakeInfo() {
    return SoundSingleton::Instance ? SoundSingleton::Instance->CreateSoundInfo(Info().m_strName) : nullptr;
}

std::shared_ptr<DisplayElement> SoundObjectFactory::NewObject(std::uint32_t id,
                                                              std::shared_ptr<render::DisplayInfo> info,
                                                              const DisplayCreateCallback& onCreated) {
    return std::make_shared<SoundObject>(id, std::move(info), core::ObjectType::eSoundObject, onCreated);
}

}  // namespace object
