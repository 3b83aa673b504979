/*
 * Keeps the playing sounds in a map by handle and drives them once a frame. A request is looked up
 * in the current collection, gets a source and the volume and mute of its group, and stays in the
 * map until DestroySound takes it out. Callbacks may start or end sounds in the middle of this
 * work, so entries are removed and references held before a callback can run. Group settings are
 * stored here first and then go either to the sounds themselves or to a volume group of the audio
 * engine, not to both.
 */
#include "media/sound/SoundSingleton.h"

#include <utility>

#include "core/config/GameConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "engine/sound/Device.h"
#include "media/bank/AudioEngineHost.h"
#include "media/sound/StudioListener.h"
#include "render/camera/RenderSystemManager.h"
#include "render/info/DisplayInfo.h"
#include "resource/items/ResourceManager.h"

namespace media {

using core::FrameworkLog;
using core::GameConfig;
using resource::ResourceManager;
using resource::ResType;
namespace Studio = engine::Studio;

ENGINE_DEFINE(SoundSingleton, core::Singleton, "Tessark.ObjectSystem.SoundSystem.SoundSingleton") {
    type.Method("CheckSound", &SoundSingleton::CheckSound)
        .Method("PreloadSound", &SoundSingleton::PreloadSound)
        .Method("UnloadSound", &SoundSingleton::UnloadSound)
        .Method("Pause", &SoundSingleton::Pause)
        .Method("ResumeSound", &SoundSingleton::ResumeSound)
        .Method("Stop", &SoundSingleton::Stop)
        .Method("DestroySound", &SoundSingleton::DestroySound)
        .Method("GetVolume", &SoundSingleton::GetVolume)
        .Method("SetVolume", &SoundSingleton::SetVolume)
        .Method("SetSoundTime", &SoundSingleton::SetSoundTime)
        .Method("ChangeSoundGroup", &SoundSingleton::ChangeSoundGroup)
        .Method("GetGroupMute", &SoundSingleton::GetGroupMute)
        .Method("SetGroupMute", &SoundSingleton::SetGroupMute)
        .Method("GetGroupVolume", &SoundSingleton::GetGroupVolume)
        .Method("SetGroupVolume", &SoundSingleton::SetGroupVolume)
        .Method("SetSoundGroupVCAPath", &SoundSingleton::SetSoundGroupVCAPath)
        .Method("ActiveSnapshot", &SoundSingleton::ActiveSnapshot)
        .Method("DeactiveSnapshot", &SoundSingleton::DeactiveSnapshot)
        .Method("PauseAllSounds", &SoundSingleton::PauseAllSounds)
        .Method("ResumeAllSounds", &SoundSingleton::ResumeAllSounds)
        .Static("GetSoundLevel", &SoundSingleton::GetSoundLevel)
        .Static("GetSoundSpectrum", &SoundSingleton::GetSoundSpectrum)
        .Method("RecordVoice", &SoundSingleton::RecordVoice)
        .Method("GetRecordedVoice", &SoundSingleton::GetRecordedVoice)
        .Method("GetRecordLevel", &SoundSingleton::GetRecordLevel)
        .Method("StopPlayVoice", &SoundSingleton::StopPlayVoice);
}

SoundSingleton::SoundSingleton()
    : Service(true, core::SingletonUpdateType::eSoundSinleton, core::SingletonId::eSoundSinleton) {}

void SoundSingleton::InitSingleton() {
    if (core::PoolSingleton::Instance)
        core::PoolSingleton::Instance->RegisterPool(core::PoolObjectType::eSoundParam, core::MakePool<SoundParam>(32));
    player_ = engine::Create<engine::Node>("2DSoundMgr");
    if (GameConfig::s_bUseAudioEngine) AudioEngineHost::Initialize();
}

void SoundSingleton::UnInitSingleton() {
    // The collection goes first, so an end callback that asks for another flat sound in the loop
    // below gets -1 and can't prolong it.
    ReleaseSoundBank();
    // The last entry is looked up anew each time, since DestroySound removes it and its callback
    // may remove others. Only sounds in space and loops are reported; a flat sound that would have
    // ended by itself goes silently.
    while (!playing_.empty()) {
        const EngineSound& sound = *playing_.rbegin()->second;
        if (dynamic_cast<const EngineSound3D*>(&sound))
            engine::Log::Error("程序结kq束时还有3D声音" + sound.name() + "还没销毁");
        else if (sound.Loop())
            engine::Log::Error("程序结束时循环播放的声音" + sound.name() + "还没销毁");
        DestroySound(sound.Handle());
    }
    snapshots_.clear();
    // After the loop, because each destroyed flat sound puts its source back into this list.
    freeSources_.clear();
    if (player_) engine::DestroyImmediate(player_);
    if (GameConfig::s_bUseAudioEngine) AudioEngineHost::Release();
}

void SoundSingleton::SingletonUpdate(float, float deltaTime) {
    // Handles only grow, so those given out during this frame are at or above this bound.
    if (sounds_) sounds_->UpdateFrame();
    // Callbacks start and end sounds. Those that begin now have their turn in the next frame.
    const int end = nextHandle_;
    for (auto each = playing_.begin(); each != playing_.end() && each->first < end;) {
        // A copy on purpose: it keeps the sound alive if its own callback destroys it during
        // FrameUpdate.
        const auto [handle, sound] = *each;
        if (!sound->FrameUpdate(deltaTime * 1000)) DestroySound(handle);
        // Looked up by handle, as the old iterator is invalid once its entry is gone. After handle
        // 5 this finds the next higher one, whether 5 still exists or not.
        each = playing_.upper_bound(handle);
    }
}

// ---- The sounds that there are ----

void SoundSingleton::InitSoundBank(std::shared_ptr<SoundCollection> sounds) {
    // The configuration may hand over the same collection again; without this check the voice
    // would be cut off and the snapshots started anew for nothing.
    if (sounds == sounds_) return;
    // The names are noted before the change, and started again at the end, when the new collection
    // is in place.
    std::vector<std::string> active;
    for (const auto& [name, snapshot] : snapshots_)
        if (snapshot.PlaybackState() == Studio::Instance::State::Playing) active.push_back(name);

    ReleaseSoundBank();
    sounds_ = std::move(sounds);
    if (player_) sounds_->Initialization(*player_);
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    if (engine::Node* camera = cameras ? cameras->GetMainCameraObject() : nullptr) EnsureListener(*camera);

    // An update may have brought other files for the banks that only wait.
    resource::ResMgr* banks =
        ResourceManager::Instance ? ResourceManager::Instance->GetManager(ResType::eSound) : nullptr;
    if (banks) banks->ClearWaitingResources();
    // Only now, because ApplyToVCA sends nothing while there is no collection. Volumes and mutes
    // set before then reach their volume groups here.
    for (const Group& group : groups_) engine::Guard("the volume of sounds", [&] { ApplyToVCA(group); });
    for (const std::string& name : active) ActiveSnapshot(name);
}

void SoundSingleton::ReleaseSoundBank() {
    // The member is empty before the voice stops, so whatever that sets off finds no collection;
    // the local pointer keeps the old one alive until the call is done.
    if (const std::shared_ptr<SoundCollection> sounds = std::exchange(sounds_, nullptr)) sounds->StopPlayVoice();
}

std::shared_ptr<SoundInfo> SoundSingleton::FindSound(const std::string& name) const {
    // Both messages are only logged: an empty name is still looked up, and without a collection
    // the answer is null.
    if (!sounds_) FrameworkLog::Log("SoundHandle为空，请检查资源kq是否加载kq完成 " + name);
    if (name.empty()) FrameworkLog::Log("soundName为空 请为kq事件名字kq赋值");
    return sounds_ ? sounds_->Find(name) : nullptr;
}

int SoundSingleton::CheckSound(const std::string& name) const {
    if (name.empty()) engine::Log::Error("strSoundName is null or empty");
    const std::shared_ptr<SoundInfo> sound = FindSound(name);
    return sound ? sound->Bank->ResID : -1;
}

bool SoundSingleton::PreloadSound(const std::string& name) {
    const std::shared_ptr<SoundInfo> sound = FindSound(name);
    if (sound)
        sound->Preload();
    else
        engine::Log::Error("无法找到声音资源 " + name);
    return sound != nullptr;
}

bool SoundSingleton::UnloadSound(const std::string& name) {
    const std::shared_ptr<SoundInfo> sound = FindSound(name);
    if (sound)
        sound->Unload();
    else
        engine::Log::Error("无法找到声音资源 " + name);
    return sound != nullptr;
}

std::shared_ptr<render::DisplayInfo> SoundSingleton::CreateSoundInfo(const std::string& name) const {
    const std::shared_ptr<SoundInfo> sound = FindSound(name);
    if (!sound) return nullptr;
    std::shared_ptr<render::DisplayInfo> info = render::DisplayInfo::Take();
    info->m_strName = name;
    // The name is the sound's but the resource is its bank's, so sounds of one bank share the
    // resource number.
    info->m_uResID = sound->Bank->ResID;
    info->m_strResName = sound->Bank->ResName;
    info->m_eResType = ResType::eSound;
    info->m_eObjectType = core::ObjectType::eSoundObject;
    info->m_bMapFlag = false;
    return info;
}

// ---- Playing ----

int SoundSingleton::Play2DSound(const SoundRequest& request) {
    if (!sounds_) {
        engine::Log::Error("Return SoundSingleton._Play2DSound SoundHandle == null");
        return -1;
    }
    std::shared_ptr<SoundInfo> info = FindSound(request.soundName);
    if (!info) {
        engine::Log::Error("无法找到声音资源 " + request.soundName);
        return 0;
    }
    const auto sound = std::make_shared<EngineSound>(nextHandle_++, request);
    sound->SetAudioSource(TakeSource());
    if (!GameConfig::s_bUseAudioEngine) sound->AutoFadeInValue = request.fadeInTime;
    // Before SetSound, so the sound has its handle in the map and its group's volume and mute by
    // the time it can begin.
    Add(sound);
    sound->SetSound(std::move(info));
    return sound->Handle();
}

std::shared_ptr<EngineSound3D> SoundSingleton::CreateUngroupedSound(const SoundRequest& request) {
    // Changed on a copy, as the request belongs to the caller. The sound waits in the map, and
    // FrameUpdate keeps it, until the caller gives it something to play with SetSound.
    SoundRequest own = request;
    own.group = SoundGroup::eSG_UnGroup;
    own.endCallback = {};
    own.loop = false;
    auto sound = std::make_shared<EngineSound3D>(nextHandle_++, own);
    Add(sound);
    return sound;
}

void SoundSingleton::Add(const std::shared_ptr<EngineSound>& sound) {
    // First, because it throws for a number that is no group's, and then nothing has entered the
    // map.
    JoinGroup(*sound, sound->Group());
    playing_[sound->Handle()] = sound;
}

engine::Handle<TessarkAudioSourceBase> SoundSingleton::TakeSource() {
    // Sources are reused from the back. One whose node was destroyed meanwhile leaves an empty
    // handle, which is dropped here.
    while (!freeSources_.empty()) {
        const engine::Handle<TessarkAudioSourceBase> source = freeSources_.back();
        freeSources_.pop_back();
        if (source) return source;
    }
    // The carrying node may have been destroyed too; it is made again rather than leaving flat
    // sounds without a source.
    if (!player_) player_ = engine::Create<engine::Node>("2DSoundMgr");
    return TessarkAudioSourceBase::Add(*player_);
}

std::shared_ptr<EngineSound> SoundSingleton::FindPlayingSound(int handle, bool warn) const {
    const auto found = playing_.find(handle);
    // The caller gets a share in the sound, so it outlives the call even if a callback destroys
    // it. A sound that has ended without auto-release is still found here.
    if (found != playing_.end()) return found->second;
    if (warn) FrameworkLog::Warning("此声音已kq被销毁，请检查kq句柄" + std::to_string(handle));
    return nullptr;
}

void SoundSingleton::Pause(int handle) {
    if (const auto sound = FindPlayingSound(handle)) sound->Pause();
}

void SoundSingleton::ResumeSound(int handle) {
    if (const auto sound = FindPlayingSound(handle)) sound->Resume();
}

void SoundSingleton::Stop(int handle, float fadeOutSeconds, bool release) {
    const auto sound = FindPlayingSound(handle);
    // True means a fade-out is running or the sound is to be kept. In the first case
    // SingletonUpdate destroys it later, if release was asked for.
    if (sound && !sound->Stop(GameConfig::s_bUseAudioEngine ? 0 : fadeOutSeconds, release)) DestroySound(handle);
}

void SoundSingleton::DestroySound(int handle) {
    // Taken out before Destroy runs the callback: from within it the handle is already unknown,
    // and a second DestroySound for it does nothing.
    const auto entry = playing_.extract(handle);
    if (!entry) return;
    const std::shared_ptr<EngineSound> sound = entry.mapped();
    // Fetched before Destroy and put back after it, so a sound started by the end callback can't
    // take the source while it is still being given up.
    const engine::Handle<TessarkAudioSourceBase> source = sound->AudioSource();
    sound->Destroy();
    if (source) freeSources_.push_back(source);  // that of a sound in space has gone with its node
}

float SoundSingleton::GetVolume(int handle) const {
    const auto sound = FindPlayingSound(handle);
    return sound ? sound->VolumeScale() : 0;
}

void SoundSingleton::SetVolume(int handle, float volume) {
    // This is the same factor that the group sets. A later ChangeSoundGroup replaces it, and so
    // does SetGroupVolume when the audio engine is off.
    if (const auto sound = FindPlayingSound(handle)) sound->SetVolumeScale(volume);
}

void SoundSingleton::SetSoundTime(int handle, float seconds) {
    if (const auto sound = FindPlayingSound(handle)) sound->SetSoundTimeLine(static_cast<int>(seconds * 1000));
}

// ---- Groups ----

const SoundSingleton::Group& SoundSingleton::Find(SoundGroup group) const {
    const auto number = static_cast<std::size_t>(group);
    // The cast turns a negative number into a huge one, so one comparison catches both sides: 9 is
    // the last valid group, while 10 and -1 throw.
    if (number >= groups_.size()) throw core::OutOfRangeError("the group of a sound ");
    return groups_[number];
}

void SoundSingleton::ForEach(SoundGroup group, auto change) {
    // Walks the map directly, so the change must not start or destroy sounds.
    for (const auto& [handle, sound] : playing_)
        if (sound->Group() == group) change(*sound);
}

void SoundSingleton::JoinGroup(EngineSound& sound, SoundGroup number) {
    const Group& group = Find(number);
    // If a volume group applies the values, the sound itself stays at 1 and unmuted. Otherwise a
    // group volume of 0.5 would count twice and give 0.25.
    const bool isOwn = group.vca.empty() || !GameConfig::s_bUseAudioEngine;
    sound.SetGroup(number);
    sound.SetVolumeScale(isOwn ? group.volume : 1);
    sound.SetMute(isOwn && group.mute);
}

void SoundSingleton::ChangeSoundGroup(int handle, SoundGroup group) {
    if (const auto sound = FindPlayingSound(handle)) JoinGroup(*sound, group);
}

bool SoundSingleton::ApplyToVCA(const Group& group) const {
    if (!GameConfig::s_bUseAudioEngine || !AudioEngineHost::initializated() || group.vca.empty()) return false;
    // True although nothing was sent: the group has a volume group, so callers leave the single
    // sounds alone.
    if (!sounds_) return true;  // it gets them when its bank has come
    const std::string path = "vca:/" + group.vca;
    Studio::VolumeGroup vca;
    if (const int result = Studio::FindVolumeGroup(path, vca))
        throw engine::Error(path + " result:" + Studio::ResultName(result));
    // The audio engine gets a mute as volume 0. The stored volume stays, and comes back when the
    // mute ends.
    vca.SetVolume(group.mute ? 0 : group.volume);
    return true;
}

void SoundSingleton::SetGroupMute(SoundGroup group, bool mute) {
    Find(group).mute = mute;
    if (ApplyToVCA(Find(group))) return;
    // With the audio engine, what plays goes on; but what has begun mute is heard again.
    if (!mute || !GameConfig::s_bUseAudioEngine) ForEach(group, [&](EngineSound& sound) { sound.SetMute(mute); });
}

void SoundSingleton::SetGroupVolume(SoundGroup group, float volume) {
    Find(group).volume = volume;
    // With the audio engine, a muted group only stores the new volume, since sending it must wait
    // until SetGroupMute lifts the mute. A group without a volume group passes it on to sounds
    // that join later.
    if (!GameConfig::s_bUseAudioEngine)
        ForEach(group, [&](EngineSound& sound) { sound.SetVolumeScale(volume); });
    else if (!Find(group).mute)
        ApplyToVCA(Find(group));
}

void SoundSingleton::SetSoundGroupVCAPath(SoundGroup group, const std::string& path) {
    Find(group).vca = path;
    engine::Guard("the volume of sounds", [&] { ApplyToVCA(Find(group)); });
    // The path decides who applies the volume, so the sounds join again. With the audio engine and
    // a group volume of 0.5, naming a path sets them to 1, and an empty path sets them back to
    // 0.5.
    ForEach(group, [&](EngineSound& sound) { JoinGroup(sound, group); });
}

// ---- The whole mix ----

void SoundSingleton::ActiveSnapshot(const std::string& name) {
    // This makes an entry even if the event isn't found below. It stays invalid, so the next call
    // tries again, and DeactiveSnapshot has to test for validity as well as presence.
    Studio::Instance& snapshot = snapshots_[name];
    if (!snapshot.IsValid()) {
        const std::string path = "snapshot:/" + name;
        Studio::Event event;
        if (Studio::FindEvent(path, event) != Studio::kOk)
            return engine::Log::Error("启用快照时，没有找到Snapshot:" + path);
        event.CreateInstance(snapshot);
    }
    snapshot.Start();
}

void SoundSingleton::DeactiveSnapshot(const std::string& name) {
    const auto found = snapshots_.find(name);
    if (found == snapshots_.end() || !found->second.IsValid())
        return engine::Log::Error("关闭快照时，没有找到Snapshot:snapshot:/" + name);
    // The entry is kept, so that activating the snapshot again can start the same instance while
    // it is valid.
    found->second.Stop(false);
}

// Pauses the root bus and not the sounds, whose own pause flags stay as they are: one that was
// paused by its handle is still paused after ResumeAllSounds. Without the audio engine, or if the
// bus isn't found, nothing happens, and the device isn't suspended either.
void SoundSingleton::PauseAllSounds() {
    Studio::Bus all;
    if (!GameConfig::s_bUseAudioEngine || Studio::FindBus("bus:/", all) != Studio::kOk) return;
    all.SetPaused(true);
    engine::SoundDevice::SetSuspended(true);
}

void SoundSingleton::ResumeAllSounds() {
    Studio::Bus all;
    if (!GameConfig::s_bUseAudioEngine || Studio::FindBus("bus:/", all) != Studio::kOk) return;
    all.SetPaused(false);
    engine::SoundDevice::SetSuspended(false);
}

void SoundSingleton::EnsureListener(engine::Node& node) {
    if (GameConfig::s_bUseAudioEngine)
        node.GetOrAddComponent<StudioListener>();
    else
        node.GetOrAddComponent<engine::AudioListener>();
}

// ---- The player's voice ----

void SoundSingleton::RecordVoice(int seconds, int rate) {
    if (sounds_) sounds_->RecordVoice(seconds, rate);
}

std::vector<float> SoundSingleton::GetRecordedVoice() {
    // Fetching the samples also ends the recording. Without a collection there are none, and the
    // result is empty.
    return sounds_ ? sounds_->StopRecordVoice() : std::vector<float>();
}

float SoundSingleton::GetRecordLevel() const {
    return sounds_ ? sounds_->GetRecordVolume() : 0;
}

bool SoundSingleton::PlayVoice(std::span<const float> samples, const VoiceFormat& format, VoiceStopCallback onStop) {
    // Without a collection this is false, and onStop is dropped without being called.
    return sounds_ && sounds_->PlayVoice(samples, format, std::move(onStop));
}

void SoundSingleton::StopPlayVoice() {
    if (sounds_) sounds_->StopPlayVoice();
}

}  // namespace media
