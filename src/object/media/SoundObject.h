#pragma once

#include "media/sound/EngineSound.h"
#include "object/display/AttachItem.h"
#include "object/node/FastObjectFactory.h"

namespace object {

/// A sound that stands in a scene, or hangs on something that moves. Make one from the info that
/// media::SoundSingleton::CreateSoundInfo gives:
///
///     auto info = SoundSingleton::Instance->CreateSoundInfo("surf");
///     info->m_pos = rocks;
///     DisplayObjectManager::Instance->CreateFrameworkObject({}, info);
///
/// It begins as soon as its bank is there, pauses while the object isn't active, and the object ends with it. Its node
/// is the sound's.
class SoundObject : public MoveObjectWrapper {
public:
    using MoveObjectWrapper::MoveObjectWrapper;
    ~SoundObject() override { SoundObject::Destroy(); }

    /// None before its bank is there, and after its end.
    media::EngineSound3D* GetSound() const { return sound_.get(); }
    /// From the start.
    void BeginPlay();
    void SetVolume(float volume);
    /// Seconds from the start.
    void SetTimeLine(float seconds);
    /// Of further sounds that it has. Nobody gives it any.
    void ResumeAll() {}
    void StopAll() {}
    void PauseAll() {}

    /// Sounds aren't kept for others: a new one costs as much.
    bool Release() override { return false; }
    void Destroy() override;

protected:
    engine::Node* CopyOf(resource::ResourceItem& bank, core::CameraLayer layer) override;
    void ApplyActive() override;

private:
    void OnSoundDestroyed();

    std::shared_ptr<media::EngineSound3D> sound_;
};

/// A sound that hangs on a figure. The attach info names it.
class SoundAttachItem : public AttachItem {
public:
    using AttachItem::AttachItem;

protected:
    std::shared_ptr<render::DisplayInfo> MakeInfo() override;
};

class SoundObjectFactory : public FastObjectFactory {
public:
    SoundObjectFactory() : FastObjectFactory(core::ObjectType::eSoundObject, "sndobj") {}

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override;
};

}  // namespace object
