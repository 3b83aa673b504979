/*
 * Gives scripts sounds, voice messages and films, as three script classes. Sounds go to the
 * SoundSingleton service, voice to VoiceManager and its backend, films to MoviePlayHelper. What
 * happens later is told by number: a script hands over a tag or a callback id, and the end of a
 * sound is put on LuaCallbackQueue with its tag. The managers are looked up when a script calls,
 * so binding doesn't need them to exist yet.
 */
#include <optional>

#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "engine/strings/Convert.h"
#include "media/movie/MoviePlayHelper.h"
#include "media/sound/SoundSingleton.h"
#include "media/voice/VoiceManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/controls/ButtonPressEvents.h"
#include "ui/controls/UIButton.h"

namespace bindings {

namespace {

using engine::ArgumentError;
using media::MoviePlayHelper;
using media::SoundSingleton;
using media::VoiceManager;

// These three are empty: they only give the binder a type for each script class. The functions
// bound to them are free functions, lambdas or forwards to a manager, so an object of them carries
// no data.
struct SoundBridgeManager {};
struct VoiceBridgeManager {};
struct MovieBridgeManager {};

// ---- Sounds ----

void SoundPlayEndCallback(int soundId, int tag) {
    // The order turns round here: the sound comes first in the callback, the tag first in the
    // queue. Both are int, so a mix-up would compile.
    script::LuaCallbackQueue::AddSoundPlayEndCallback(tag, soundId);
}

/// From "name$1.5".
std::pair<std::string, float> ReadParameter(const std::string& text) {
    // For "name$1.5" the sign is at 4, so the name is the first four characters and the number is
    // read from index 5 on. The first sign splits the text, so a name can't contain one. Text
    // without a sign, or with something after it that doesn't parse, throws instead of being left
    // out.
    const std::size_t end = text.find('$');
    const auto value = end == std::string::npos ? std::nullopt : engine::ParseNumber<float>(text.substr(end + 1));
    if (!value) throw ArgumentError("\"" + text + "\" is no parameter of a sound");
    return {text.substr(0, end), *value};
}

// Builds the request, checks it, then plays it. Parameters are read and the group is checked
// before Play2DSound, so bad input throws with no sound started. The tag travels as userValue and
// comes back in SoundPlayEndCallback. autoPlay is ignored, but has to keep its place, or the tag
// and the parameters of script calls would shift.
int SoundPlay2D(const std::string& name, media::SoundGroup group, float volume, float fadeIn, bool loop,
                bool /*autoPlay*/, int tag, const std::vector<std::string>& parameters) {
    media::SoundRequest request{.soundName = name,
                                .group = group,
                                .volume = volume,
                                .endCallback = &SoundPlayEndCallback,
                                .userValue = tag,
                                .loop = loop,
                                .fadeInTime = fadeIn};
    for (const std::string& text : parameters) request.parameters.insert(ReadParameter(text));
    auto& sounds = bridge::ServiceOf<SoundSingleton>();
    sounds.GetGroupVolume(group);  // throws for a number that is no group's
    return sounds.Play2DSound(request);
}

// An empty list does nothing. A name that throws ends the loop, and the names after it are not
// preloaded.
void PreloadSounds(const std::vector<std::string>& names) {
    for (const std::string& name : names) bridge::ServiceOf<SoundSingleton>().PreloadSound(name);
}
void UnloadSounds(const std::vector<std::string>& names) {
    for (const std::string& name : names) bridge::ServiceOf<SoundSingleton>().UnloadSound(name);
}

/// From the first call on, scripts hear of each button that is pressed.
void OnButtonPress() {
    // The static makes Add run once, however often scripts call this; without it each call would
    // add a listener, and one press would be reported several times. The listener is not removed
    // here.
    static const int listener = ui::ButtonPressEvents::Add([](ui::UIButton* button) {
        if (button) script::CsCallLuaMgr::OnButtonClickSound(button->normalSprite());
    });
    static_cast<void>(listener);
}

void BindSounds(script::Binder& binder) {
    auto c = binder.cls<SoundBridgeManager>("luaBridge.manager.SoundBridgeManager");
    // The six values line up with the last six parameters: volume 1, fadeIn 0, loop false,
    // autoPlay true, tag 0 and no parameters. Just the name and the group have to be given.
    c.fn("SoundPlay2D", &SoundPlay2D, 1, 0, false, true, 0, nullptr);
    c.fn("SoundStop", OnService<&SoundSingleton::Stop>, 0, true);
    c.fn("SoundSetGroupVolume", OnService<&SoundSingleton::SetGroupVolume>);
    c.fn("SoundGetGroupVolume", OnService<&SoundSingleton::GetGroupVolume>);
    c.fn("SoundSetGroupMute", OnService<&SoundSingleton::SetGroupMute>);
    c.fn("SetSoundGroupVCAPath", OnService<&SoundSingleton::SetSoundGroupVCAPath>);
    c.fn("ActiveSnapshot", OnService<&SoundSingleton::ActiveSnapshot>);
    c.fn("DeactiveSnapshot", OnService<&SoundSingleton::DeactiveSnapshot>);
    c.fn("PreloadSounds", &PreloadSounds);
    c.fn("UnloadSounds", &UnloadSounds);
    c.fn("OnButtonPress", &OnButtonPress);
    c.fn("SoundPlayEndCallback", &SoundPlayEndCallback);
    c.ctor();
}

// ---- Voice messages, which scripts know by their urls ----

void InitVeskSdk(const std::string& playerId, int shortest, int longest, const std::string& speechLanguage,
                 const std::string& textLanguage) {
    // The longest time is part of the settings, while the shortest goes as an argument of its own.
    VoiceManager::Instance->InitVoice({.openId = playerId,
                                       .maxRecordLength = longest,
                                       .speechLanguage = speechLanguage,
                                       .textLanguage = textLanguage},
                                      shortest);
}
int StartRecord(int callback, int first, int second, std::uint32_t receiverHigh, std::uint32_t receiverLow) {
    // Scripts give the receiver's high half first, but the braces take the low half first. The
    // swap is needed, and both halves have the same type, so the compiler wouldn't notice if it
    // were lost.
    return VoiceManager::Instance->StartRecord(callback, {first, second, {receiverLow, receiverHigh}});
}
// Asked anew on each call and not kept, so a call reaches the backend that VoiceManager has at
// that time.
media::VoiceBackend& Backend() {
    return VoiceManager::Instance->Backend();
}

// Takes Backend as a function, not its result, so nothing is looked up while binding.
template <auto method>
constexpr auto Voice = CallOn<&Backend, method>;

void BindVoices(script::Binder& binder) {
    using media::VoiceBackend;
    auto c = binder.cls<VoiceBridgeManager>("luaBridge.manager.VoiceBridgeManager", script::kNilIsFalse);
    c.fn("InitVeskSdk", &InitVeskSdk);
    c.fn("StartRecord", &StartRecord);
    c.fn("StopRecord", [](bool send) { VoiceManager::Instance->StopRecord(send); });
    c.fn("ClearAllData", [] { VoiceManager::Instance->ClearAllData(); });
    c.fn("PlayVoice", Voice<&VoiceBackend::PlayVoice>);
    c.fn("StopVoice", [] { Backend().StopVoice(); });
    c.fn("GetLastVoice", Voice<&VoiceBackend::GetLastVoice>);
    c.fn("RemoveVoice", Voice<&VoiceBackend::RemoveVoice>);
    c.fn("GetVolume", Voice<&VoiceBackend::GetVolume>);
    c.fn("GetVoiceRecordTime", Voice<&VoiceBackend::GetVoiceRecordTime>);
    c.fn("IsVoicePlaying", Voice<&VoiceBackend::IsVoicePlaying>);
    c.fn("IsAnyVoicePlaying", Voice<&VoiceBackend::IsAnyVoicePlaying>);
    c.fn("SetMicVolume", Voice<&VoiceBackend::SetMicVolume>);
    c.ctor();
}

// ---- Films ----

void PlayVideo(const std::string& name, int callback, bool skipButton, bool otherButtons) {
    // The two flags become named fields here, which keeps them from being swapped further on.
    MoviePlayHelper::Instance->PlayVideo(name, callback, {.skip = skipButton, .others = otherButtons});
}

// The same pattern as Voice, with MoviePlayHelper itself as the target.
template <auto method>
constexpr auto Movie = CallOn<&TheOne<MoviePlayHelper>, method>;

void BindMovies(script::Binder& binder) {
    auto c = binder.cls<MovieBridgeManager>("luaBridge.manager.MovieBridgeManager", script::kNilIsFalse);
    c.fn("PlayVideo", &PlayVideo);
    c.fn("InitVideo", Movie<&MoviePlayHelper::InitVideo>);
    c.fn("SkipMovie", Movie<&MoviePlayHelper::SkipMovie>);
    c.fn("PlayUIVideo", Movie<&MoviePlayHelper::PlayUIVideo>);
    c.fn("PlayUIVideoFullPath", Movie<&MoviePlayHelper::PlayUIVideoFullPath>);
    c.fn("SetVidoVolume", Movie<&MoviePlayHelper::SetVidoVolume>);
    c.ctor();
}

}  // namespace

void BindMedia(script::Binder& binder) {
    BindSounds(binder);
    BindVoices(binder);
    BindMovies(binder);
}

}  // namespace bindings
