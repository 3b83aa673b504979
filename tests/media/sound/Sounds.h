/*
 * Builds a small world of sounds in memory and lets tests play it and measure what comes out. The
 * static makers write tones, a bank, a WAV clip and a sound config as bytes, and the constructor
 * puts these where the loader looks and waits until the player has its sound table. From then on a
 * test moves everything by hand: Run advances the shared clock and RunUntil leaves it standing.
 * Heard reads the played samples, while sounds that end leave their handles in a list.
 */
#pragma once

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "core/parallel/Waiting.h"
#include "core/stream/Zlib.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Studio.h"
#include "media/bank/SoundConfig.h"
#include "media/bank/Types.h"
#include "media/sound/SoundSingleton.h"
#include "media/sound/Types.h"
#include "resource/registry/Loads.h"

namespace media {

/// A small game with sounds, and an ear at what is heard. Frames take an eighth of a second.
///
/// Sounds: "bell" of half a second, "surf" in space and "song" without an end, in the bank 301; "lost" in the bank 302
/// without a file.
class Sounds : public resource::Loads {
protected:
    explicit Sounds(bool hasEvents = true) {
        // This has to come first, as MakeConfig reads the flag when it writes the config below.
        core::GameConfig::s_bUseAudioEngine = hasEvents;
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
        RegisterBankTypes();
        RegisterSoundTypes();
        player->InitSingleton();
        AddFile(301, resource::ResType::eSound, hasEvents ? MakeBank(0.5f) : MakeClip());
        Add(302, nullptr, "", resource::ResType::eSound);
        AddFile(16, resource::ResType::eSoundConfig, MakeConfig());
        resources->LoadResourceById(16);
        // The table comes from a resource loaded over several frames, so tests may only start once
        // it is there.
        EXPECT_TRUE(RunUntil([this] { return player->GetSoundTable() != nullptr; }));
    }
    ~Sounds() override {
        if (player) player->UnInitSingleton();
        // Dropped here and not with the other members: `ended` is declared after `player` and so
        // is destroyed before it, and an end callback that came that late would write to a dead
        // list.
        player = nullptr;
        engine::Frame::Clear();
        // The clock holds `this`, so it must not stay behind when the fixture goes.
        engine::Time::SetClock(nullptr);
        core::GameConfig::s_bUseAudioEngine = true;
    }

    void AddFile(int id, resource::ResType kind, const core::Bytes& bytes) {
        // An id is registered only once, so a second call with the same id just replaces the bytes
        // behind its url.
        if (!table->GetResInfo(id)) Add(id, nullptr, "", kind);
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
    }

public:
    /// A tone that is the same in every moment.
    static engine::SoundBank::Sample Hum(int milliseconds, float strength) {
        // At 8000 samples a second a millisecond has 8 of them, so 500 ms make 4000 samples or
        // 8000 bytes. The sign flips with each sample while the size stays, which is why Heard can
        // look at any few of them.
        engine::SoundBank::Sample sample{1, 8000, {}};
        const auto level = static_cast<std::int16_t>(strength * 32767);
        for (int i = 0; i < milliseconds * 8; ++i) {
            const int value = i % 2 ? level : -level;
            // Two bytes for each sample, the low one first.
            sample.bytes.insert(sample.bytes.end(),
                                {static_cast<std::uint8_t>(value), static_cast<std::uint8_t>(value >> 8)});
        }
        return sample;
    }
    static core::Bytes MakeBank(float strength) {
        engine::SoundBank bank;
        // Events choose a sample by its index here: "surf" takes the second, which lasts 60
        // seconds or 480 frames of Run.
        bank.samples = {Hum(500, strength), Hum(60'000, strength)};
        bank.events = {{.path = "event:/bell", .bus = "bus:/Effects"},
                       {.path = "event:/surf", .bus = "bus:/Effects", .sample = 1, .is3D = true},
                       {.path = "event:/song", .bus = "bus:/Music", .loop = true}};
        return bank.Write();
    }
    /// Half a second as a WAV file.
    static core::Bytes MakeClip() {
        const engine::SoundBank::Sample hum = Hum(500, 0.5f);
        core::QelmarStream file;
        const int size = static_cast<int>(hum.bytes.size());
        // The RIFF size counts what follows its own 8 bytes: 4 for "WAVE", 24 for the format
        // chunk, 8 for the head of the data chunk, and then the samples. For 8000 bytes that is
        // 8036.
        file.WriteUTF8Chars("RIFF"), file.WriteInt(36 + size), file.WriteUTF8Chars("WAVEfmt ");
        // One channel of 2 bytes, 8000 times a second, gives the 16000 bytes a second.
        file.WriteInt(16), file.WriteShort(1), file.WriteShort(1), file.WriteInt(8000), file.WriteInt(16000);
        file.WriteShort(2), file.WriteShort(16), file.WriteUTF8Chars("data"), file.WriteInt(size),
            file.Write(hum.bytes);
        return std::move(*file.DetachMemoryStream());
    }
    static SoundConfig MakeContent() {
        engine::SoundBank master;
        master.groups = {{"vca:/Effects", {"bus:/Effects"}}, {"vca:/Music", {"bus:/Music"}}};
        master.snapshots = {{"snapshot:/Storm", {{"bus:/Music", 0}}}};
        SoundConfig config;
        config.master.file = master.Write();
        config.masterStrings.file = engine::SoundBank().Write();
        // The numbers must match the ids under which the constructor adds its files.
        config.banks = {{"town", "r301", 301}, {"lost", "r302", 302}};
        // MakeBank writes no event for "lost" or "unknown", so these two are names in the config
        // with nothing behind them.
        config.sounds = {{"Bell", "event:/bell"},
                         {"surf", "event:/surf"},
                         {"song", "event:/song"},
                         {"lost", "event:/lost", 1},
                         {"unknown", "event:/unknown"}};
        return config;
    }
    static core::Bytes MakeConfig(SoundConfig config = MakeContent()) {
        core::QelmarStream stream;
        config.Transfer(stream, core::GameConfig::s_bUseAudioEngine);
        return std::move(*stream.DetachMemoryStream());
    }

protected:
    void Run(int frames = 1) {
        while (frames-- > 0) {
            // An eighth is exact in binary, so the clock gathers no rounding error: 16 frames from
            // 10 give exactly 12.
            now += 0.125;
            Frame(0.125f);
            if (player) player->SingletonUpdate(0, 0.125f);
            engine::Frame::Run();
        }
    }
    /// Frames that take no time, while workers are busy.
    template <class Condition>
    bool RunUntil(Condition holds) {
        // False means that waiting was given up before the condition held. Unlike Run, this needs
        // a player.
        return core::Until([&] {
            Frame(0);
            player->SingletonUpdate(0, 0);
            engine::Frame::Run();
            return holds();
        });
    }
    /// How loud it was at the very end of the last frame, left and right.
    static engine::Vector2 Heard() {
        const std::span<const float> played = engine::SoundDevice::LastPlayed();
        engine::Vector2 loudest;
        // Takes the last 8 values, four pairs of left and right, or all if there are fewer. Of
        // 1024 values it starts at 1016.
        for (std::size_t i = played.size() - std::min<std::size_t>(played.size(), 8); i + 1 < played.size(); i += 2)
            loudest = {std::max(loudest.x, std::abs(played[i])), std::max(loudest.y, std::abs(played[i + 1]))};
        return loudest;
    }

    SoundRequest Request(const std::string& name, SoundGroup group = SoundGroup::eSG_Group3) {
        // The callback holds the fixture, so a request must not be used after it.
        return {.soundName = name, .group = group, .endCallback = [this](int handle, int) { ended.push_back(handle); }};
    }
    bool IsOver(int handle) const { return !player->FindPlayingSound(handle, false); }
    /// Plays it as soon as its bank is there.
    int PlayNow(const SoundRequest& request) {
        player->PreloadSound(request.soundName);
        // The name has to be in the sound table, because what FindSound gives is used unchecked.
        RunUntil([&] { return player->FindSound(request.soundName)->IsPreloaded(); });
        const int handle = player->Play2DSound(request);
        // Takes back the preload from above, so that no call leaves one behind.
        player->UnloadSound(request.soundName);
        return handle;
    }
    int SourceCount() const {
        return static_cast<int>(engine::Node::Find("2DSoundMgr")->GetComponents<TessarkAudioSourceBase>().size());
    }

    double now = 10;
    // A pointer, so that a test can drop the player early; Run and the destructor allow for that.
    std::unique_ptr<SoundSingleton> player = std::make_unique<SoundSingleton>();
    std::vector<int> ended;
};

}  // namespace media
