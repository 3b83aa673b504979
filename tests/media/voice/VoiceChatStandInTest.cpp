#include <filesystem>

#include <unistd.h>

#include "client/config/BuildConfig.h"
#include "engine/sound/Microphone.h"
#include "media/sound/Sounds.h"
#include "media/voice/SdkVoiceBackend.h"
#include "media/voice/VoiceChatStandIn.h"

namespace media {
namespace {

TEST_F(Sounds, WhatWasSaidIsHeardAgain) {
    client::BuildConfig::CachePersistentDataPath = "data";
    VoiceChatStandIn::SwitchOn();
    SdkVoiceBackend voices;
    std::vector<Recognition> answers;
    ASSERT_TRUE(voices.InitVoice({}, [&](const Recognition& answer) { answers.push_back(answer); }));
    engine::Microphone::SetVoice([](std::span<float> samples) {
        // Two samples up and two down, at half strength.
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = i % 4 < 2 ? 0.5f : -0.5f;
    });
    std::uint32_t id = 0;
    ASSERT_EQ(voices.BeginRecord(id), 0);
    // 16 frames of an eighth make the 2 seconds that the text and the record time give below.
    Run(16);
    EXPECT_EQ(voices.GetVolume(), 49);
    voices.FinishRecord();
    voices.Tick();
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].code, 0);
    EXPECT_EQ(answers[0].text, "♪ 2″");
    EXPECT_EQ(voices.GetVoiceRecordTime(answers[0].url), 2);

    // The folder carries the user's id and is open to its owner alone.
    const std::string folder = std::filesystem::temp_directory_path() / ("voices-" + std::to_string(geteuid()));
    EXPECT_TRUE(std::filesystem::exists(folder + "/" + answers[0].url + ".silk"));
    EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all);

    // Somebody else gets the message.
    for (const bool isReceiver : {false, true}) {
        if (isReceiver) voices.RemoveVoice(answers[0].url);
        voices.PlayVoice(answers[0].url);
        voices.Tick();
        Run(2);
        EXPECT_GT(Heard().x, 0.1f);
        // With the two frames before, 18 frames or 2.25 seconds have passed, more than the message
        // lasts.
        Run(16);
        voices.Tick();
        EXPECT_FALSE(voices.IsAnyVoicePlaying());
        EXPECT_EQ(Heard().x, 0);
    }
    // A url that would lead out of the folder plays nothing.
    voices.PlayVoice("../../etc/passwd");
    voices.Tick();
    EXPECT_FALSE(voices.IsAnyVoicePlaying());
    engine::Microphone::SetVoice(nullptr);
}

}  // namespace
}  // namespace media
