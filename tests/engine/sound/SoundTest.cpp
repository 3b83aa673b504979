/*
 * Plays sounds on a clock the tests move by hand and measures what reaches the device, from single
 * clips and sources up to banks, events, buses and the microphone. A test usually sets something,
 * runs frames of 0.125 seconds and then reads the loudness at the end of the last frame or the
 * position in the sound. Because changes take effect in a frame, a level is read only after one
 * has run. The studio tests add a bank built in memory, whose main tone has constant strength, so
 * expected levels are plain products of volumes.
 */
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <string>
#include <thread>

#include <gtest/gtest.h>

#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Device.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Studio.h"
#include "engine/sound/Voice.h"

namespace engine {
namespace {

// Builds a WAV file of 16 bit PCM in memory. The header takes 44 bytes, and the RIFF size leaves
// out the first 8, hence 36 + size: eight samples give 16 bytes of data and a RIFF size of 52.
std::vector<std::uint8_t> MakeWave(int channels, int rate, const std::vector<std::int16_t>& samples) {
    std::vector<std::uint8_t> file;
    // Writes the lowest byte first, as WAV wants it, whatever the byte order of the machine.
    auto number = [&](std::uint32_t value, int size) {
        for (int i = 0; i < size; ++i) file.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
    };
    auto text = [&](std::string_view word) { file.insert(file.end(), word.begin(), word.end()); };
    auto size = static_cast<std::uint32_t>(samples.size() * 2);
    text("RIFF"), number(36 + size, 4), text("WAVEfmt "), number(16, 4), number(1, 2);
    number(static_cast<std::uint32_t>(channels), 2), number(static_cast<std::uint32_t>(rate), 4);
    number(static_cast<std::uint32_t>(rate * channels * 2), 4), number(static_cast<std::uint32_t>(channels * 2), 2);
    number(16, 2), text("data"), number(size, 4);
    for (std::int16_t sample : samples) number(static_cast<std::uint16_t>(sample), 2);
    return file;
}

class SoundTest : public testing::Test {
protected:
    SoundTest() {
        Time::SetClock([this] { return now_; });
        // One frame runs after the clock is set and before the studio starts, so the engine's time
        // already follows this clock.
        Frame::Run();
        Studio::Start();
    }
    ~SoundTest() override {
        Studio::Release();
        Frame::Clear();
        Time::SetClock(nullptr);
    }
    // The clock moves before the frame, so each frame covers 0.125 seconds that have just passed.
    // Eight of them make one second.
    void Run(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            now_ += 0.125;
            Frame::Run();
        }
    }
    /// How loud it was at the very end of the last frame, left and right. Changes are eased in before.
    static Vector2 Heard() {
        // Looks at the last eight values, which are four pairs of left and right. With nothing
        // played the loop doesn't run and the result is zero.
        std::span<const float> played = SoundDevice::LastPlayed();
        Vector2 loudest;
        for (std::size_t i = played.size() - std::min<std::size_t>(played.size(), 8); i + 1 < played.size(); i += 2)
            loudest = {std::max(loudest.x, std::abs(played[i])), std::max(loudest.y, std::abs(played[i + 1]))};
        return loudest;
    }
    /// A tone that is the same in every moment.
    static std::vector<float> Hum(int count, float strength = 0.5f) {
        // The sign changes with every sample, so the absolute value is the same wherever it is
        // measured.
        std::vector<float> samples;
        for (int i = 0; i < count; ++i) samples.push_back(i % 2 ? strength : -strength);
        return samples;
    }

    double now_ = 10;
};

TEST_F(SoundTest, FilesGiveTheirSamples) {
    std::vector<std::uint8_t> file = MakeWave(2, 11025, {16384, -16384, 8192, 0, 0, 0, 32767, -32768});
    AudioClip* clip = Create<AudioClip>();
    ASSERT_TRUE(clip->LoadFile(file));
    EXPECT_EQ(clip->Channels(), 2);
    EXPECT_EQ(clip->Frequency(), 11025);
    ASSERT_EQ(clip->Frames(), 4);
    float samples[4];
    clip->GetData(samples, 0);
    // Samples are divided by 32768: 16384 becomes 0.5 and 8192 becomes 0.25. The eight values in
    // two channels make four frames.
    EXPECT_EQ(samples[0], 0.5f);
    EXPECT_EQ(samples[1], -0.5f);
    EXPECT_EQ(samples[2], 0.25f);

    // Cuts the file off inside its header. A failed load must leave the clip as it was, with its
    // four frames.
    file.resize(20);
    EXPECT_FALSE(clip->LoadFile(file));
    EXPECT_FALSE(clip->LoadFile({}));
    EXPECT_EQ(clip->Frames(), 4);
}

TEST_F(SoundTest, ClipsKeepWhatLiesInside) {
    AudioClip* clip = Create<AudioClip>("clip", 4, 1, 8000);
    const float written[] = {1, 2, 3};
    // Starts one frame before the clip, so the 1 is dropped and 2 and 3 land in frames 0 and 1.
    // The next call puts its 1 in frame 3 and loses the rest.
    clip->SetData(written, -1);
    clip->SetData(written, 3);
    float read[6];
    // Frames outside the clip read as 0, here the first and the last of the six.
    clip->GetData(read, -1);
    EXPECT_EQ(std::vector<float>(read, read + 6), (std::vector<float>{0, 2, 3, 0, 1, 0}));
    EXPECT_THROW(Create<AudioClip>("clip", -1, 1, 8000), ArgumentError);
}

TEST_F(SoundTest, SourcesPlayInTheirPlaceAndEnd) {
    AudioClip* clip = Create<AudioClip>("hum", 8000, 1, 8000);
    clip->SetData(Hum(8000));
    Node* ear = Create<Node>("ear");
    ear->AddComponent<AudioListener>();
    ear->GetTransform().SetEulerAngles({0, 90, 0});  // looks along x, so that -z is on its right
    Node* node = Create<Node>("radio");
    AudioSource* source = node->AddComponent<AudioSource>();
    source->clip = clip;
    source->Play();
    Run(4);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->Time(), 0.5f, 0.01f);
    Vector2 flat = Heard();
    EXPECT_GT(flat.x, 0.2f);
    EXPECT_NEAR(flat.x, flat.y, 0.01f);

    source->spatialBlend = 1;
    // Without this the jump to the new place would change the pitch, and with it the position
    // checked further down.
    source->dopplerLevel = 0;
    node->GetTransform().SetPosition({0, 0, -4});
    Run(2);
    EXPECT_GT(Heard().y, 5 * Heard().x);
    EXPECT_LT(Heard().y, 0.5f * flat.y);

    // Six frames have played, 0.75 seconds. The pause must hold that position through twenty more
    // frames.
    source->Pause();
    Run(20);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(Heard(), Vector2());
    EXPECT_NEAR(source->Time(), 0.75f, 0.01f);
    source->UnPause();
    // Three frames would lead to 1.125 seconds, past the end of the one second clip, so the source
    // stops and its time returns to 0.
    Run(3);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Time(), 0);

    source->loop = true;
    source->SetTime(0.9f);
    source->Play();
    Run(30);
    EXPECT_TRUE(source->IsPlaying());
    node->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    Run(2);
    EXPECT_EQ(Heard(), Vector2());
}

TEST_F(SoundTest, WhatComesNearerSoundsHigher) {
    AudioClip* clip = Create<AudioClip>("horn", 80000, 1, 8000);
    Node* ship = Create<Node>("ship");
    AudioSource* source = ship->AddComponent<AudioSource>();
    source->clip = clip;
    source->spatialBlend = 1;
    source->Play();
    // Moves the ship, runs a frame and returns how much of the clip was played in it. The clip is
    // silent, as only its position matters.
    auto passed = [&, last = 0.0f](float z) mutable {
        ship->GetTransform().SetPosition({0, 0, z});
        Run();
        return source->Time() - std::exchange(last, source->Time());
    };
    // Brings the ship to a steady speed before anything is measured. 5 units in 0.125 seconds are
    // 40 a second, so the next frame plays 343 / 303 of its length, about 0.1415 seconds.
    passed(100), passed(95);
    EXPECT_NEAR(passed(90), 0.125f * 343 / (343 - 40), 0.002f);
    passed(95);
    EXPECT_NEAR(passed(100), 0.125f * 343 / (343 + 40), 0.002f);
    // The jump itself isn't measured. The frame after it, at rest, must run at normal speed again.
    passed(2000);
    EXPECT_NEAR(passed(2000), 0.125f, 0.002f) << "it was put elsewhere";
}

// The four events cover a looped tone, a sound in space, a short file and one that can't be read.
// Parent buses such as "bus:/Music" may be named by groups and snapshots without being listed.
SoundBank MakeBank() {
    SoundBank bank;
    bank.buses = {{"bus:/Music/Battle", 1}, {"bus:/Voice", 0.5f}};
    bank.groups = {{"vca:/Music", {"bus:/Music"}}};
    SoundBank::Sample second{1, 8000, {}};
    // One second of a 16 bit tone, low byte first: a high byte of 64 makes 16384, or 0.5, and 192
    // makes -16384, or -0.5.
    for (int i = 0; i < 8000; ++i)
        second.bytes.insert(second.bytes.end(), {0, static_cast<std::uint8_t>(i % 2 ? 64 : 192)});
    // The second sample holds a whole WAV file of 0.25 seconds and leaves its own channels and
    // rate at 0. The third is too short to be a sound.
    bank.samples = {second, {0, 0, MakeWave(1, 8000, std::vector<std::int16_t>(2000, 0))}, {0, 0, {1, 2, 3}}};
    bank.events.resize(4);
    bank.events[0].path = "event:/battle";
    bank.events[0].bus = "bus:/Music/Battle";
    bank.events[0].loop = true;
    bank.events[0].fadeOut = 1;
    bank.events[1].path = "event:/step";
    bank.events[1].is3D = true;
    bank.events[2].path = "event:/short";
    bank.events[2].sample = 1;
    bank.events[3].path = "event:/broken";
    bank.events[3].sample = 2;
    bank.snapshots = {{"snapshot:/Menu", {{"bus:/Music", 0}}, 0}};
    return bank;
}

TEST_F(SoundTest, BanksReadWhatWasWrittenAndRefuseTheRest) {
    std::vector<std::uint8_t> bytes = MakeBank().Write();
    SoundBank bank = SoundBank::Read(bytes);
    EXPECT_EQ(bank.buses[1].volume, 0.5f);
    EXPECT_EQ(bank.groups[0].buses[0], "bus:/Music");
    EXPECT_EQ(bank.samples[0].bytes.size(), 16000u);
    EXPECT_TRUE(bank.events[0].loop);
    EXPECT_EQ(bank.events[0].maxDistance, 20);
    EXPECT_EQ(bank.snapshots[0].buses[0].path, "bus:/Music");
    EXPECT_EQ(bank.Write(), bytes);

    // Cuts the bank at every length below 200 and then at steps of 997, to keep the test quick.
    // Each shortened bank must be refused.
    for (std::size_t size = 0; size < bytes.size(); size += size < 200 ? 1 : 997)
        EXPECT_THROW(SoundBank::Read(std::span(bytes).first(size)), DataError);
    std::fill_n(bytes.begin() + 8, 4, std::uint8_t{255});
    EXPECT_THROW(SoundBank::Read(bytes), DataError);
    // A bus path must begin with "bus:/". The next case puts a valid path back, so that only the
    // sample number 3 is wrong, as there are samples 0 to 2.
    bank.events[0].bus = "Music";
    EXPECT_THROW(SoundBank::Read(bank.Write()), DataError);
    bank.events[0].bus = "bus:/";
    bank.events[0].sample = 3;
    EXPECT_THROW(SoundBank::Read(bank.Write()), DataError);
}

class StudioTest : public SoundTest {
protected:
    StudioTest() { EXPECT_EQ(Studio::LoadBank(MakeBank().Write(), bank_), Studio::kOk); }
    Studio::Instance Make(std::string_view path) {
        Studio::Event event;
        Studio::Instance instance;
        EXPECT_EQ(Studio::FindEvent(path, event), Studio::kOk) << path;
        EXPECT_EQ(event.CreateInstance(instance), Studio::kOk);
        return instance;
    }
    Studio::Bank bank_;
};

TEST_F(StudioTest, EventsPlayFadeAndEnd) {
    Studio::Instance battle = Make("event:/battle");
    EXPECT_EQ(battle.PlaybackState(), Studio::Instance::State::Stopped);
    // Positions are in milliseconds: 750 and one frame of 125 make 875.
    battle.SetTimelinePosition(750);
    EXPECT_EQ(battle.Start(), Studio::kOk);
    Run();
    int position = 0;
    battle.TimelinePosition(position);
    EXPECT_NEAR(position, 875, 2);
    Run(20);
    Vector2 loud = Heard();
    EXPECT_GT(loud.x, 0.2f);
    battle.SetPitch(2);
    battle.TimelinePosition(position);
    Run();
    int later = 0;
    battle.TimelinePosition(later);
    // At double pitch a frame covers 250 milliseconds. The loop may wrap from 1000 to 0 between
    // the two readings, which the added 1000 and the remainder even out.
    EXPECT_NEAR((later - position + 1000) % 1000, 250, 3);
    EXPECT_EQ(battle.Stop(true), Studio::kOk);
    // A released instance still fades out, and its handle becomes invalid only when the fade is
    // over.
    battle.Release();
    Run(4);
    EXPECT_EQ(battle.PlaybackState(), Studio::Instance::State::Stopping);
    // The fade takes one second, and 0.625 is 1 - 3 * 0.125: at the end of the fourth frame the
    // level stands where three frames have brought it.
    EXPECT_NEAR(Heard().x, loud.x * 0.625f, loud.x * 0.05f);
    Run(5);
    EXPECT_FALSE(battle.IsValid());
    EXPECT_EQ(battle.Start(), Studio::kInvalidHandle);

    Studio::Instance brief = Make("event:/short");
    brief.Start();
    Run();
    EXPECT_EQ(brief.PlaybackState(), Studio::Instance::State::Playing);
    Run(2);
    EXPECT_EQ(brief.PlaybackState(), Studio::Instance::State::Stopped);
    // It ended by itself but wasn't released, so the same instance can start again.
    EXPECT_EQ(brief.Start(), Studio::kOk);
    // The unreadable sample shows only on starting; finding the event and making the instance
    // still succeed.
    EXPECT_EQ(Make("event:/broken").Start(), Studio::kBadData);
}

TEST_F(StudioTest, BusesGroupsAndSnapshotsSetWhatIsHeard) {
    // The instance plays on although its handle is dropped at once.
    Make("event:/battle").Start();
    Run();
    Vector2 loud = Heard();
    auto expect = [&](float part, const char* what) {
        Run();
        EXPECT_NEAR(Heard().x, loud.x * part, loud.x * 0.05f) << what;
    };
    Studio::VolumeGroup music;
    ASSERT_EQ(Studio::FindVolumeGroup("vca:/Music", music), Studio::kOk);
    music.SetVolume(0.5f);
    expect(0.5f, "group");
    Studio::Bus bus, master, none;
    ASSERT_EQ(Studio::FindBus("bus:/Music/Battle", bus), Studio::kOk);
    EXPECT_EQ(Studio::FindBus("bus:/Nothing", none), Studio::kNotFound);
    EXPECT_EQ(none.SetVolume(1), Studio::kInvalidHandle);
    bus.SetVolume(0.5f);
    // Volumes along the way multiply: 0.5 from the group and 0.5 from the bus leave 0.25. The
    // snapshot below silences the parent bus, and stopping it brings the 0.25 back.
    expect(0.25f, "bus");
    Studio::Instance menu = Make("snapshot:/Menu");
    menu.Start();
    expect(0, "snapshot");
    menu.Stop(false);
    expect(0.25f, "no snapshot");
    ASSERT_EQ(Studio::FindBus("bus:/", master), Studio::kOk);
    master.SetPaused(true);
    expect(0, "pause");
    master.SetPaused(false);
    SoundDevice::SetSuspended(true);
    expect(0, "suspended");
    SoundDevice::SetSuspended(false);
    expect(0.25f, "all on");
    // Unloading cuts off the event that is playing and makes its path unknown.
    bank_.Unload();
    expect(0, "unloaded");
    Studio::Event event;
    EXPECT_EQ(Studio::FindEvent("event:/battle", event), Studio::kNotFound);
}

TEST_F(StudioTest, EventsInSpaceFadeWithDistance) {
    Studio::SetListener({0, 0, 10}, kForward, kUp);
    Studio::Instance step = Make("event:/step");
    // Two units to the listener's left, so the left side must be much louder.
    step.SetPlace({-2, 0, 10});
    step.Start();
    Run();
    Vector2 near = Heard();
    EXPECT_GT(near.x, 5 * near.y);
    step.SetDistances(1, 3);
    Run();
    EXPECT_NEAR(Heard().x, near.x / 7, near.x / 50);
    // Now on the right and far beyond the largest distance of 3, so the right side must be silent.
    step.SetPlace({50, 0, 10});
    Run();
    EXPECT_LT(Heard().y, 0.001f);
}

TEST_F(StudioTest, OfTooManySoundsTheImportantAndLoudOnesAreHeard) {
    // Allows two sounds at a time. The bank loaded by the fixture is still there afterwards.
    Studio::Start(2);
    Studio::Instance loud = Make("event:/battle"), middle = Make("event:/battle"), quiet = Make("event:/battle");
    loud.Start();
    Run();
    const float full = Heard().x;
    middle.SetVolume(0.5f);
    quiet.SetVolume(0.25f);
    middle.Start();
    quiet.Start();
    const auto expect = [&](float part, const char* what) {
        Run();
        EXPECT_NEAR(Heard().x, full * part, full * 0.02f) << what;
    };
    // The levels add up because the tones are in step: a frame is 1000 samples, an even number, so
    // the later ones start on the same sign. The two loudest give 1 + 0.5.
    expect(1.5f, "the loud ones");
    quiet.SetPriority(1);
    // The higher priority lets the quiet one in ahead of the middle one, 1 + 0.25. When the loud
    // one stops, both have room, 0.5 + 0.25.
    expect(1.25f, "it matters more");
    loud.Stop(false);
    expect(0.75f, "there is room again");
}

TEST_F(StudioTest, TheWholeMixTellsHowLoudAndHowHighItIs) {
    EXPECT_EQ(Studio::Level(), 0);
    std::vector<float> tone(48000);
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] = 0.5f * std::sin(kPi * 2 * 1500 * static_cast<float>(i) / 48000);
    Studio::Bus voice;
    Studio::FindBus("bus:/Voice", voice);
    voice.SetVolume(1);
    Studio::Instance instance;
    EXPECT_EQ(voice.Play(tone, 1, 48000, instance), Studio::kOk);
    Run();
    EXPECT_NEAR(Studio::Level(), 0.5f, 0.01f);
    voice.SetVolume(0.5f);
    const std::vector<float> bands = Studio::Spectrum();
    ASSERT_EQ(bands.size(), 1024u);
    // The 1024 bands share 24000 Hz, about 23.44 Hz each, so 1500 Hz falls on band 64. Band 60,
    // only some 94 Hz lower, must be almost silent.
    EXPECT_NEAR(bands[64], 0.25f, 0.01f) << "1500 of 24000 Hz";
    EXPECT_LT(bands[60], 0.01f);
}

TEST_F(StudioTest, SamplesOfTheClientPlayOnABus) {
    Studio::Bus voice;
    Studio::FindBus("bus:/Voice", voice);
    Studio::Instance instance;
    EXPECT_EQ(voice.Play(Hum(4000), 1, 8000, instance), Studio::kOk);
    Run(2);
    EXPECT_GT(Heard().x, 0.1f);
    EXPECT_TRUE(instance.IsValid());
    // The 4000 samples last 0.5 seconds. Once they are over the instance goes by itself, without a
    // call to Release.
    Run(4);
    EXPECT_FALSE(instance.IsValid());
    EXPECT_EQ(voice.Play({}, 0, 8000, instance), Studio::kBadValue);
}

TEST_F(StudioTest, BanksComeAndGoOnAnotherThread) {
    std::vector<std::uint8_t> file = MakeBank().Write();
    std::atomic<bool> done = false;
    // Loads and unloads the same bank while the main thread looks up and starts its events.
    std::thread worker([&] {
        for (int i = 0; i < 20; ++i) {
            Studio::Bank bank;
            EXPECT_EQ(Studio::LoadBank(file, bank), Studio::kOk);
            EXPECT_EQ(bank.LoadSamples(), Studio::kBadData);  // one of them is broken
            bank.Unload();
        }
        done = true;
    });
    while (!done) {
        Studio::Event event;
        Studio::Instance instance;
        // The worker may unload a bank between these two calls, so either may fail here. Failing
        // is no error; the test asks only that both threads get through.
        if (Studio::FindEvent("event:/battle", event) == Studio::kOk && event.CreateInstance(instance) == Studio::kOk)
            instance.Start();
        Run();
    }
    worker.join();
}

TEST_F(SoundTest, ThreadsMayMakeSoundsUntilTheProgramHasEnded) {
    // The child process starts the test program afresh instead of only forking it, which matters
    // because other threads may be running by now.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    auto end = [] {
        for (int i = 0; i < 3; ++i)
            std::thread([] {
                while (true) SoundBuffer(Pcm{1, 8000, std::vector<float>(100)});
            }).detach();
        // Gives the threads time to be busy making buffers when exit begins to tear down the
        // program's static objects. They are detached, so nothing waits for them.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        std::exit(0);
    };
    // Repeated because the outcome depends on how the threads happen to be timed.
    for (int i = 0; i < 5; ++i) EXPECT_EXIT(end(), testing::ExitedWithCode(0), "");
}

TEST_F(SoundTest, TheMicrophoneRecordsWhatIsSaid) {
    Microphone::SetVoice([](std::span<float> samples) { std::ranges::fill(samples, 0.5f); });
    EXPECT_FALSE(Microphone::Devices().empty());
    Handle<AudioClip> clip = Microphone::Start(1, 8000);
    // Recording follows the clock without a frame being run: 0.5 seconds at 8000 a second are 4000
    // samples.
    now_ += 0.5;
    EXPECT_TRUE(Microphone::IsRecording());
    EXPECT_EQ(Microphone::Position(), 4000);
    float around[2];
    // Reads across the edge of the recording: sample 3999 is the last one written and 4000 is
    // still empty.
    clip->GetData(around, 3999);
    EXPECT_EQ(around[0], 0.5f);
    EXPECT_EQ(around[1], 0);
    now_ += 1;
    // After 1.5 seconds the one second clip is full, so recording has stopped by itself at 8000.
    EXPECT_FALSE(Microphone::IsRecording());
    EXPECT_EQ(Microphone::Position(), 8000);

    clip = Microphone::Start(1, 8000);
    now_ += 0.25;
    Microphone::End();
    // End keeps the position reached, 0.25 * 8000.
    EXPECT_EQ(Microphone::Position(), 2000);
    // Destroying the clip that is being filled must end the recording too.
    DestroyImmediate(Microphone::Start(1, 8000));
    EXPECT_FALSE(Microphone::IsRecording());
    Microphone::SetVoice(nullptr);
}

}  // namespace
}  // namespace engine
