/*
 * Checks sound collections with and without events, AudioEngineHost and EngineAudioCollection,
 * through their common base. One test writes a configuration and loads it whole, cut short and
 * altered; the others record and play voices. For those the fixture drives the clock and the
 * microphone, and Run() steps both the collection and the engine, so lengths and volumes can be
 * worked out.
 */
#include <algorithm>
#include <thread>

#include <gmock/gmock.h>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"
#include "engine/sound/Microphone.h"
#include "media/bank/AudioEngineHost.h"
#include "media/bank/EngineAudioCollection.h"
#include "media/bank/SoundConfig.h"

namespace media {
namespace {

using testing::Each, testing::ElementsAre, testing::Key, testing::SizeIs;

SoundConfig MakeConfig() {
    SoundConfig config;
    config.master.name = "master";
    config.master.file = {1, 2, 3};  // no bank, which costs the sounds of that bank alone
    config.banks = {{"town", "town", 301}};
    // The last number is an index into the banks: 0 is the town bank, while 1 lies past the end
    // and -1 before the beginning, so two of the three sounds have no bank.
    config.sounds = {{"Bell", "event:/bell", 0}, {"lost", "event:/lost", 1}, {"lost too", "event:/lost", -1}};
    return config;
}

TEST(SoundCollectionTest, ReadsWhatWasWritten) {
    for (const bool hasEvents : {true, false}) {
        const auto load = [&](const core::Bytes& bytes) {
            std::shared_ptr<SoundCollection> sounds;
            if (hasEvents)
                sounds = std::make_shared<AudioEngineHost>();
            else
                sounds = std::make_shared<EngineAudioCollection>();
            core::QelmarStream stream(bytes);
            sounds->Load(stream);
            return sounds;
        };
        core::QelmarStream written;
        MakeConfig().Transfer(written, hasEvents);
        const core::Bytes bytes(written.GetBytes().begin(), written.GetBytes().end());
        const auto sounds = load(bytes);
        // The key is in lower case, and Find() takes BELL and Bell alike.
        EXPECT_THAT(sounds->SoundMap, ElementsAre(Key("bell"))) << "a sound without a bank is left out";
        EXPECT_EQ(sounds->Find("BELL")->EventPath, hasEvents ? "event:/bell" : "");
        EXPECT_EQ(sounds->Find("Bell")->Bank->ResID, 301);
        // Each proper beginning of the bytes, from none to one short of whole, has to be refused.
        for (std::size_t size = 0; size < bytes.size(); ++size)
            EXPECT_THROW(load({bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(size)}), engine::Error);
        core::Bytes greedy = bytes;
        std::fill_n(greedy.end() - 4, 4, std::uint8_t{0x7F});
        EXPECT_NO_THROW(load(greedy));
    }
}

/// Both back ends record and play voices.
class VoiceTest : public testing::TestWithParam<bool> {
protected:
    VoiceTest() {
        engine::Time::SetClock([this] { return now_; });
        engine::Microphone::SetVoice([](std::span<float> samples) { std::ranges::fill(samples, 0.5f); });
        engine::Frame::Run();
        AudioEngineHost::Initialize();
        if (GetParam())
            sounds_ = std::make_shared<AudioEngineHost>();
        else
            sounds_ = std::make_shared<EngineAudioCollection>();
        sounds_->Initialization(*engine::Create<engine::Node>("player"));
    }
    ~VoiceTest() override {
        // The collection goes first, while the audio engine and the node it was set up with still
        // exist.
        sounds_ = nullptr;
        AudioEngineHost::Release();
        engine::Frame::Clear();
        engine::Microphone::SetVoice(nullptr);
        engine::Time::SetClock(nullptr);
    }
    void Run(int frames = 1) {
        while (frames-- > 0) {
            now_ += 0.125;
            sounds_->UpdateFrame();
            engine::Frame::Run();
        }
    }
    static float Heard() {
        const std::span<const float> played = engine::SoundDevice::LastPlayed();
        // The absolute value, because the voices alternate between -0.5 and 0.5 and the last
        // sample may be either.
        return played.empty() ? 0 : std::abs(played.back());
    }

    double now_ = 10;
    std::shared_ptr<SoundCollection> sounds_;
};

TEST_P(VoiceTest, ItRecords) {
    EXPECT_EQ(sounds_->GetRecordVolume(), 0);
    EXPECT_TRUE(sounds_->StopRecordVoice().empty());
    sounds_->RecordVoice(2, 8000);
    // Five steps of 0.125 seconds at 8000 samples a second make 5000 samples.
    Run(5);
    EXPECT_EQ(sounds_->GetRecordVolume(), 49.5f);
    now_ += 0.0001;  // not a whole block
    std::vector<float> samples = sounds_->StopRecordVoice();
    // With events the recording comes in whole blocks, so the 5000 samples are filled up to 5120.
    // Without them the full two seconds come back, 16000. In both cases silence follows the part
    // that was recorded.
    EXPECT_EQ(samples.size(), GetParam() ? 5120u : 16000u);
    const auto silence = std::ranges::find(samples, 0.0f);
    EXPECT_NEAR(silence - samples.begin(), 5000, 1);
    EXPECT_THAT(std::vector(silence, samples.end()), Each(0.0f));
    EXPECT_EQ(sounds_->GetRecordVolume(), 0);

    // Too long to hold, no length at all, and a negative rate: each gives an empty recording
    // instead of an error.
    for (const auto& [seconds, rate] : {std::pair(2'000'000'000, 48000), {0, 8000}, {5, -1}}) {
        sounds_->RecordVoice(seconds, rate);
        EXPECT_TRUE(sounds_->StopRecordVoice().empty());
    }
}

TEST_P(VoiceTest, AVoiceEndsOnce) {
    std::vector<float> samples(4000);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = i % 2 ? 0.5f : -0.5f;
    int first = 0, second = 0, third = 0;
    // 4000 samples at this rate last half a second, four steps of Run().
    const VoiceFormat format{.rate = 8000, .volume = 0.5f};
    EXPECT_TRUE(sounds_->PlayVoice(samples, format, [&] { ++first; }));
    // One that ends may start the next.
    EXPECT_TRUE(sounds_->PlayVoice(samples, format, [&] {
        if (++second == 1) sounds_->PlayVoice(samples, format, [&] { ++third; });
    }));
    Run(2);
    EXPECT_GT(Heard(), 0.05f);
    // Seven steps have passed since the start, so the second voice is over and the third, begun by
    // its callback, is what is heard.
    Run(5);
    EXPECT_EQ(second, 1);
    EXPECT_EQ(third, 0);
    EXPECT_GT(Heard(), 0.05f);
    sounds_->StopPlayVoice();
    // The second call finds nothing to stop and must not call back again.
    sounds_->StopPlayVoice();
    Run(2);
    EXPECT_EQ(Heard(), 0);
    EXPECT_EQ(third, 1);
    EXPECT_EQ(first, 0) << "another voice took its place";

    // A refused voice returns false and leaves its callback uncalled.
    EXPECT_FALSE(sounds_->PlayVoice(samples, {.channels = 9}, [&] { ++first; }));
    Run();
    EXPECT_EQ(first, 0);
}

INSTANTIATE_TEST_SUITE_P(BackEnds, VoiceTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "events" : "clips"; });

}  // namespace
}  // namespace media
