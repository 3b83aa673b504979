/*
 * Plays bank events and voices through engine::Studio. Load reads the config, loads the two master
 * banks and registers the sounds; PlayVoice sends samples to the voice bus, and UpdateFrame
 * notices when they have run out and triggers the stop callback.
 */
#include "media/bank/AudioEngineHost.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "media/bank/SoundConfig.h"

namespace media {

namespace Studio = engine::Studio;

void AudioEngineHost::Initialize() {
    CheckResult(Studio::Start(std::min(s_nMaxChannels, 256)), "the audio engine's start");
}

void AudioEngineHost::Release() {
    if (initializated()) CheckResult(Studio::Release(), "the audio engine's end");
}

bool AudioEngineHost::CheckResult(int result, std::string_view call) {
    if (result != Studio::kOk)
        engine::Log::Error(std::string("加载kq失败 错误内容:") + Studio::ResultName(result) + " " + std::string(call));
    return result == Studio::kOk;
}

AudioEngineHost::~AudioEngineHost() {
    voice_.Stop(false);
    masterBank_.Unload();
    masterStringsBank_.Unload();
}

void AudioEngineHost::Load(core::QelmarStream& stream) {
    SoundConfig config;
    config.Transfer(stream, true);
    // Without a started engine both banks are skipped without an error, and the sounds are still
    // registered.
    for (auto [master, bank] : {std::pair(&config.master, &masterBank_), {&config.masterStrings, &masterStringsBank_}})
        if (int result = initializated() ? Studio::LoadBank(master->file, *bank) : Studio::kOk)
            engine::Log::Error("加载Bank" + master->name + "失败 内容" + Studio::ResultName(result));
    Add(config);
}

void AudioEngineHost::UpdateFrame() {
    if (voice_ && voice_.PlaybackState() == Studio::Instance::State::Stopped) StopPlayVoice();
}

std::vector<float> AudioEngineHost::StopRecordVoice() {
    constexpr int kBlock = 320;
    // Rounds up to whole blocks: position 1000 gives 1319 / 320 = 4 blocks, so 1280 samples.
    return recorder_.Stop((recorder_.Position() + kBlock - 1) / kBlock * kBlock);
}

bool AudioEngineHost::PlayVoice(std::span<const float> samples, const VoiceFormat& format, VoiceStopCallback onStop) {
    voice_.Stop(false);
    voice_ = {};
    // The callback of a replaced voice is dropped uncalled. The new one is stored only after
    // success, so a false return means it never comes.
    onVoiceStopped_ = {};
    Studio::Bus bus;
    if (!CheckResult(Studio::FindBus("bus:/Record", bus), "the bus for voices")) return false;
    bus.SetVolume(format.volume);
    if (!CheckResult(bus.Play(samples, format.channels, format.rate, voice_), "playing a voice")) {
        voice_ = {};
        return false;
    }
    onVoiceStopped_ = std::move(onStop);
    return true;
}

void AudioEngineHost::StopPlayVoice() {
    voice_.Stop(false);
    voice_ = {};
    // It may start the next voice.
    if (const VoiceStopCallback onStop = std::exchange(onVoiceStopped_, {})) onStop();
}

}  // namespace media
