/*
 * Follows sound banks from the export to a playing event. A shell script stands in for the sound
 * tool and copies prepared banks into the project's build folder; ExportSoundBanks runs it,
 * ListBankNames looks at what came out, and LoadSoundBanks gives it to the audio engine. The
 * export has to succeed before the later steps find anything.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/sound/SoundBank.h"
#include "media/bank/AudioEngineHost.h"
#include "tools/scene/SoundProject.h"

namespace tools {
namespace {

TEST(SoundProject, MakesBanksAndLoadsThem) {
    const std::string folder = std::filesystem::absolute("sounds"), project = folder + "/project/game.project";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "/project/Build/Desktop");
    // A bank from an earlier build, which must be gone from the list after the export.
    engine::File::Write(folder + "/project/Build/Desktop/old.bank", std::string_view("x"));
    // In the tool's place: it copies banks that are there already.
    s_soundTool = folder + "/tool";
    // The fourth argument is the platform and the fifth the project's path, so the banks go to
    // project/Build/Desktop. With no bank beside the script, `cp` fails and the script with it.
    engine::File::Write(s_soundTool, std::string_view("#!/bin/sh\n"
                                                      "to=\"$(dirname \"$5\")/Build/$4\"\n"
                                                      "mkdir -p \"$to\" && cp \"$(dirname \"$0\")\"/*.bank \"$to\"\n"));
    EXPECT_FALSE(ExportSoundBanks("Desktop", project)) << "nobody may run it yet";
    std::filesystem::permissions(s_soundTool, std::filesystem::perms::owner_all);
    EXPECT_FALSE(ExportSoundBanks("Desktop", project)) << "it has nothing to copy";

    const auto write = [&](const std::string& name, const engine::SoundBank& content) {
        engine::File::Write(folder + "/" + name + ".bank", content.Write());
    };
    engine::SoundBank bank;
    for (const char* master : {"Master Bank", "Master Bank.strings"}) write(master, bank);
    bank.samples.push_back({1, 48000, {0, 0}});
    bank.events.emplace_back().path = "event:/pier/Bell";
    write("harbour", bank);
    EXPECT_TRUE(ExportSoundBanks("Desktop", project));
    // The two master banks are there as well, but the list leaves them out.
    EXPECT_THAT(ListBankNames("Desktop", project), testing::ElementsAre("harbour"));

    media::AudioEngineHost::Initialize();
    // Lives outside the block, so that it can still be asked after the banks have gone.
    engine::Studio::Event bell;
    {
        const auto sounds = LoadSoundBanks("Desktop", project);
        // The key is the last part of "event:/pier/Bell", in small letters.
        ASSERT_TRUE(sounds && sounds->Find("bell"));
        EXPECT_EQ(engine::Studio::FindEvent(sounds->Find("bell")->EventPath, bell), engine::Studio::kOk);
    }
    // With `sounds` gone, its banks are unloaded and the event ends with them.
    EXPECT_FALSE(bell.IsValid());
    EXPECT_FALSE(LoadSoundBanks("Mobile", project));
    media::AudioEngineHost::Release();
}

}  // namespace
}  // namespace tools
