// uses: core/parallel core/service engine/scene engine/sound media/bank media/sound resource/registry
// What the sound player costs beside the audio engine alone. Ratios count, not times: each name says beside what.
#include <algorithm>

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "Files.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/ThreadPool.h"
#include "core/stream/Zlib.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundBank.h"
#include "media/bank/SoundConfig.h"
#include "media/bank/Types.h"
#include "media/sound/SoundSingleton.h"
#include "media/sound/Types.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"

namespace {

using namespace media;
using resource::ResInfo, resource::ResType;
namespace Studio = engine::Studio;

// Plays, moves and loads sounds through the sound player and, for comparison, through the audio
// engine directly. Game starts the services with banks and settings made in memory and waits until
// they are ready. After that nothing advances by itself: a case calls Game's Frame for all the
// services, or only the audio engine's update where the rest should not count.
constexpr int kBank = 300, kBigBank = 301, kConfig = 16;

// Sound 0 is flat and plays once; all later ones are in space and loop. Each event uses the sample
// of its own number, so events and samples must be added in step.
core::Bytes MakeBank(int sounds, int seconds) {
    engine::SoundBank bank;
    for (int i = 0; i < sounds; ++i) {
        engine::SoundBank::Event event;
        event.path = "event:/" + std::to_string(i);
        event.is3D = event.loop = i > 0;
        event.sample = static_cast<std::uint32_t>(i);
        bank.events.push_back(event);
        // A second takes 88,200 bytes, two for each of 44,100 samples. Two sounds of 60 seconds
        // and 40 sounds of 3 seconds therefore both come to 10,584,000 bytes.
        bank.samples.push_back({1, 44100, std::vector<std::uint8_t>(static_cast<std::size_t>(seconds * 88200), 100)});
    }
    return bank.Write();
}

/// The services around the sounds of a game: "0" is flat, "1" in space.
struct Game {
    Game() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        // Engine time comes from this counter and not from the real clock, so each Frame is a
        // sixtieth of a second however long it takes.
        engine::Time::SetClock([this] { return now; });
        resource::RegisterRegistryTypes();
        RegisterBankTypes();
        RegisterSoundTypes();
        threads.InitSingleton();
        resources.InitSingleton();
        downloads.InitSingleton();
        player.InitSingleton();
        auto table = std::make_shared<resource::ResInfoTable>();
        std::static_pointer_cast<resource::ResInfoResource>(
            resources.LoadResource(std::make_shared<ResInfo>("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1), {}))
            ->SetTable(table);
        SoundConfig config;
        // A bank without events or samples is enough for both master files.
        config.master.file = config.masterStrings.file = engine::SoundBank().Write();
        config.banks = {{"bank", "bank", kBank}};
        config.sounds = {{"0", "event:/0"}, {"1", "event:/1"}};
        core::QelmarStream stream;
        // Writes the settings into the stream, whose bytes are then stored like any other
        // resource.
        config.Transfer(stream, true);
        // Makes a record and puts the compressed bytes under the path that the record gives. Both
        // must be there before the id is loaded.
        const auto add = [&](int id, ResType kind, std::span<const std::uint8_t> bytes) {
            auto info = std::make_shared<ResInfo>("r" + std::to_string(id), "", 0, kind, 10, id);
            table->AddResInfo(info);
            bench::s_files[info->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
        };
        add(kConfig, ResType::eSoundConfig, stream.GetBytes());
        add(kBank, ResType::eSound, MakeBank(2, 60));
        add(kBigBank, ResType::eSound, MakeBank(40, 3));
        resources.LoadResourceById(kConfig);
        resources.LoadResourceById(kBank);
        // Waits for two things: the player must know the sound by name, and the bank behind it
        // must be loaded. Only then can a case start without measuring the loading.
        while (!player.FindSound("0") ||
               !resources.GetManager(ResType::eSound)->GetLoadedResources().at(kBank)->IsLoaded())
            Frame();
    }
    ~Game() {
        // Shuts down in the reverse order of the start, the player first because it was started
        // last on top of the others.
        player.UnInitSingleton();
        downloads.UnInitSingleton();
        resources.UnInitSingleton();
        threads.UnInitSingleton();
        core::WorkerGroup::JoinAbandoned(10);
        engine::Frame::Clear();
    }
    void Frame() {
        now += 1.0 / 60;
        threads.UpdateForCreate(0, 0);
        resources.SingletonUpdate(0, 1.0f / 60);
        downloads.UpdateForDestroy(0, 0);
        player.SingletonUpdate(0, 1.0f / 60);
        engine::Frame::Run();
    }

    double now = 10;
    // Declared ahead of the services, so it is constructed before them and destroyed after them.
    bench::MemoryLoaders loaders;
    core::ThreadPoolManager threads;
    data::CsvTableRegistry tables;
    resource::ResourceService resources;
    resource::DownloadManager downloads;
    SoundSingleton player;
};

// ---- A flat sound, from its start to its end ----

void PlayWithStudio(benchmark::State& state) {
    Game game;
    Studio::Event event;
    // Found once outside the loop, so the search by path is not part of the time.
    Studio::FindEvent("event:/0", event);
    for (auto _ : state) {
        Studio::Instance instance;
        event.CreateInstance(instance);
        instance.Start();
        instance.Stop(false);
        instance.Release();
        Studio::Update();
    }
}
BENCHMARK(PlayWithStudio);

void PlayWithPlayer_BesideStudio(benchmark::State& state) {
    Game game;
    SoundParam request;
    request.soundName = "0";
    for (auto _ : state) {
        // The same steps as in PlayWithStudio, but through the player. Only the audio engine is
        // updated, as there, so the other services do not blur the ratio.
        game.player.Stop(game.player.Play2DSound(request));
        Studio::Update();
    }
}
BENCHMARK(PlayWithPlayer_BesideStudio);

/// What 10,000 sounds leave in memory, after the first hundred.
void PlayWithPlayer_Leaves(benchmark::State& state) {
    Game game;
    SoundParam request;
    request.soundName = "0";
    // Returns the heap bytes in use after so many sounds. Each sound gets a full frame, so that
    // work put off to the next update is done before the next sound starts.
    const auto play = [&](int count) {
        while (count-- > 0) game.player.Stop(game.player.Play2DSound(request)), game.Frame();
        return static_cast<double>(mallinfo2().uordblks);
    };
    for (auto _ : state) {
        // The first hundred fill whatever is allocated once and then kept. If 40,000 bytes
        // remained after the 10,000 that follow, that would be 4 for each sound.
        const double before = play(100);
        state.counters["bytes"] = play(10'000) - before;
    }
}
// One iteration is enough, as the counter is the result and the time is not.
BENCHMARK(PlayWithPlayer_Leaves)->Iterations(1)->Unit(benchmark::kMillisecond);

// ---- A frame of 64 sounds that move ----

constexpr int kMoving = 64;

void MoveWithStudio(benchmark::State& state) {
    Game game;
    Studio::Event event;
    Studio::FindEvent("event:/1", event);
    std::vector<Studio::Instance> sounds(kMoving);
    for (Studio::Instance& sound : sounds) event.CreateInstance(sound), sound.Start();
    float place = 0;
    for (auto _ : state) {
        place += 0.01f;
        for (const Studio::Instance& sound : sounds) Studio::Instance(sound).SetPlace({place, 0, 5});
        // Both moving cases run the full frame, so the services weigh the same on each side.
        game.Frame();
    }
}
BENCHMARK(MoveWithStudio);

void MoveWithPlayer_BesideStudio(benchmark::State& state) {
    Game game;
    // Gives the player a listener in the scene for the sounds in space that follow.
    SoundSingleton::EnsureListener(*engine::Create<engine::Node>("ear"));
    std::vector<std::shared_ptr<EngineSound3D>> sounds(kMoving);
    for (auto& sound : sounds) {
        sound = game.player.CreateUngroupedSound({});
        sound->SetSound(game.player.FindSound("1"));
    }
    float place = 0;
    for (auto _ : state) {
        place += 0.01f;
        for (const auto& sound : sounds) sound->SetSoundVector({place, 0, 5});
        game.Frame();
    }
}
BENCHMARK(MoveWithPlayer_BesideStudio);

// ---- The longest frame while a bank of 10 MB loads, beside as many idle ones: the median of all loads ----

void LoadBank_LongestFrame(benchmark::State& state) {
    Game game;
    // Measures with the real clock, since the game's own time moves by a fixed step.
    const auto time = [&] {
        const auto start = std::chrono::steady_clock::now();
        game.Frame();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    };
    std::vector<double> idle, loading;
    for (auto _ : state) {
        // A new zero for each load, raised below to the longest frame seen.
        idle.push_back(0), loading.push_back(0);
        resource::ResourceRef bank;
        bank.Load({.id = kBigBank});
        int frames = 0;
        for (; bank.GetState() == resource::ResourceRef::State::eOnItsWay; ++frames)
            loading.back() = std::max(loading.back(), time());
        // The reference must be dropped before the clean-up, or the bank would stay in use and the
        // next iteration would not load it anew.
        bank.Reset();
        game.resources.CleanUpAllManagers();
        while (frames-- > 0) idle.back() = std::max(idle.back(), time());
    }
    // Reorders the list only as far as needed to put the middle value in place. For 40 loads it
    // takes index 20, the upper of the two middle values. One slow frame caused by something else
    // thus hardly shifts the result.
    const auto median = [](std::vector<double>& times) {
        std::ranges::nth_element(times, times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2));
        return times[times.size() / 2];
    };
    state.counters["idle_ms"] = median(idle);
    state.counters["loading_ms"] = median(loading);
}
// Each iteration adds one value to both lists, so this is also the number of loads behind each
// median.
BENCHMARK(LoadBank_LongestFrame)->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace
