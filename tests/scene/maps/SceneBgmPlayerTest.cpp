/*
 * Feeds SceneBgmPlayer seconds by hand and watches the sound handles, which count up from 1, to
 * see when a sound starts and ends.
 */
#include <gtest/gtest.h>

#include "media/bank/AudioEngineHost.h"
#include "media/sound/Sounds.h"
#include "scene/maps/SceneBgmPlayer.h"

namespace scene {
namespace {

class MusicOfMaps : public media::Sounds {
protected:
    MusicOfMaps() {
        media::SoundConfig config = MakeContent();
        config.sounds.push_back({"7", "event:/bell"});
        core::QelmarStream stream(MakeConfig(std::move(config)));
        auto sounds = std::make_shared<media::AudioEngineHost>();
        sounds->Load(stream);
        player->InitSoundBank(std::move(sounds));
    }
};

TEST_F(MusicOfMaps, OneSoundPlaysAtATimeAndEndsWithTheMap) {
    constexpr int kFirst = 1, kSecond = 2;  // handles
    {
        SceneBgmPlayer music({7}, 40, 2);
        // The last argument is the wait before the first sound: 1.5 + 0.5 reaches 2, and handle 1
        // begins.
        music.Update(1.5f);
        EXPECT_TRUE(IsOver(kFirst));
        music.Update(0.5f);
        EXPECT_FALSE(IsOver(kFirst));
        music.Update(100);
        EXPECT_TRUE(IsOver(kSecond)) << "the first one still plays";
        ASSERT_TRUE(core::Until([&] { return Run(), IsOver(kFirst); }));
        // The pause of 40 counts from the end of the first sound; the 100 seconds spent while it
        // played don't shorten it.
        music.Update(39);
        EXPECT_TRUE(IsOver(kSecond));
        music.Update(1);
        EXPECT_FALSE(IsOver(kSecond));
    }
    EXPECT_TRUE(IsOver(kSecond));
}

TEST_F(MusicOfMaps, WhatIsntThereIsntAskedForInEachFrame) {
    core::LogLines log;
    SceneBgmPlayer music({8}, 0, 0);
    for (int i = 0; i < 40; ++i) music.Update(0.125f);
    SceneBgmPlayer silence({0}, 0, 0);
    silence.Update(0);
    EXPECT_EQ(log.Take().size(), 1u);
    // Each new player gets past the absent 8s to 7 in its first Update, and the failures use up no
    // handle.
    for (int handle = 1; handle < 6; ++handle) {
        SceneBgmPlayer more({8, 8, 8, 7}, 0, 0);
        more.Update(0);
        EXPECT_FALSE(IsOver(handle));
    }
}

}  // namespace
}  // namespace scene
