/*
 * Plays sounds through the player and listens to what the device gives out. A test starts a sound,
 * runs frames while its bank loads and plays, and compares Heard(), the handles in ended and the
 * count of sources with what is due. Volumes are mostly measured against a loudness heard earlier
 * in the same test. Tests on Sounds use events, those on Clips do without.
 */
#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "media/bank/AudioEngineHost.h"
#include "media/sound/Sounds.h"
#include "media/sound/StudioListener.h"
#include "render/info/DisplayInfo.h"
#include "resource/questions/UnpackManager.h"

namespace media {
namespace {

using engine::Node, engine::Vector2, engine::Vector3;
using testing::Contains, testing::ElementsAre, testing::HasSubstr;

std::shared_ptr<SoundCollection> MakeSounds() {
    auto sounds = std::make_shared<AudioEngineHost>();
    // Goes through the written form of the configuration, so each call gives a separate
    // collection.
    core::QelmarStream stream(Sounds::MakeConfig());
    sounds->Load(stream);
    return sounds;
}

TEST_F(Sounds, EverySoundEndsOnce) {
    struct Case {
        const char *name, *sound;
        std::function<void(int handle)> meanwhile = [](int) {};
    };
    const Case cases[] = {
        {"it plays to its end", "bell"},
        {"it is stopped while its bank loads", "bell", [&](int handle) { player->Stop(handle); }},
        {"it is stopped while it plays", "song", [&](int handle) { Run(5), player->Stop(handle, 2); }},
        {"it is paused and then stopped", "song",
         [&](int handle) { Run(5), player->Pause(handle), player->Stop(handle, 2); }},
        {"it is paused while its bank loads", "bell",
         [&](int handle) { player->Pause(handle), Run(9), player->ResumeSound(handle); }},
        {"its owner destroys it", "song", [&](int handle) { player->DestroySound(handle); }},
        {"it is muted", "bell", [&](int) { player->SetGroupMute(SoundGroup::eSG_Group3, true); }},
        {"an update replaces all sounds", "bell", [&](int) { player->InitSoundBank(MakeSounds()); }},
        {"its bank has no file", "lost"},
        {"its bank doesn't know it", "unknown"},
    };
    for (const Case& each : cases) {
        // Even a sound that can't play gets a handle above 0, as its end is reported later like
        // that of the others.
        const int handle = player->Play2DSound(Request(each.sound));
        ASSERT_GT(handle, 0);
        each.meanwhile(handle);
        EXPECT_TRUE(core::Until([&] { return IsOver(handle) || (Run(), false); })) << each.name;
        Run(3);
        EXPECT_THAT(ended, ElementsAre(handle)) << each.name;
        EXPECT_EQ(Heard(), Vector2()) << each.name;
        ended.clear();
    }
    // The cases ran one after another and shared a single source.
    EXPECT_EQ(SourceCount(), 1);
}

TEST_F(Sounds, AfterManySoundsNothingIsLeft) {
    PlayNow(Request("bell"));
    Run(6);
    // The comma runs these in order and keeps the last value, the loudness of a bell that nothing
    // has disturbed yet.
    const Vector2 loud = (PlayNow(Request("bell")), Run(2), Heard());
    EXPECT_GT(loud.x, 0.1f);
    // The device has fewer voices than that.
    for (int i = 0; i < 600; ++i) player->Stop(PlayNow(Request(i % 2 ? "song" : "bell")));
    Run(6);
    EXPECT_EQ(Heard(), Vector2());
    EXPECT_EQ(SourceCount(), 2);
    PlayNow(Request("bell"));
    Run(2);
    // Exactly as loud as before, so none of the 600 still takes a voice or changes a volume.
    EXPECT_EQ(Heard(), loud);
    Run(6);
    // Two bells, 600 sounds in the loop and the last bell: 603.
    EXPECT_EQ(ended.size(), 603u);

    // The bank goes when nobody has needed it for a while.
    EXPECT_EQ(resources->GetManager(resource::ResType::eSound)->GetWaitingCount(), 1);
    Run(130);
    engine::Studio::Event event;
    EXPECT_EQ(engine::Studio::FindEvent("event:/bell", event), engine::Studio::kNotFound);
}

TEST_F(Sounds, ABankWithADamagedSoundServesUntilABetterOneComes) {
    engine::SoundBank bank;
    bank.samples = {Hum(500, 0.5f), {.bytes = {1, 2, 3}}};
    bank.events = {{.path = "event:/bell"}};
    AddFile(301, resource::ResType::eSound, bank.Write());
    const resource::ResInfoPtr info = table->GetResInfo(301);
    info->m_MD5 = "00";
    engine::File::Write(info->GetPackFilePath(), "x");
    // Moves the bank from its download address to the local path, so that the damaged local file
    // is what gets loaded.
    resource::s_files[info->GetPackFilePath()] = resource::s_files[info->GetFullUrl()];
    resource::s_files.erase(info->GetFullUrl());
    resource::UnpackManager::s_localFileError = false;
    for (const char* time : {"first", "second"}) {
        PlayNow(Request("bell"));
        Run(2);
        EXPECT_GT(Heard().x, 0.1f) << "its good sounds are heard the " << time << " time";
        Run(130);  // the bank goes meanwhile
    }
    // Reads the flag and clears it in one step, so the next test begins without it.
    EXPECT_TRUE(std::exchange(resource::UnpackManager::s_localFileError, false)) << "the repair has to know";
}

TEST_F(Sounds, VolumesOfSoundsAndGroups) {
    using enum SoundGroup;
    SoundRequest request = Request("song", eSG_Group1);
    const int song = PlayNow(request);
    Run(2);
    const Vector2 loud = Heard();
    const auto expect = [&](float part, const char* what) {
        // Two frames let a change reach the output; the result may be off by 2 percent of the full
        // loudness.
        Run(2);
        EXPECT_NEAR(Heard().x, part * loud.x, 0.02f * loud.x) << what;
    };
    player->SetVolume(song, 0.5f);
    expect(0.5f, "its own volume");
    player->SetVolume(song, 1);
    player->SetGroupVolume(eSG_Group1, 0.5f);
    expect(1, "the group has no volume group: what plays goes on");
    // The 0.5 set above was remembered and takes effect with the path.
    player->SetSoundGroupVCAPath(eSG_Group1, "Music");
    expect(0.5f, "now it has one");
    player->SetGroupMute(eSG_Group1, true);
    expect(0, "mute");
    player->SetGroupVolume(eSG_Group1, 0.25f);
    expect(0, "still mute");
    player->SetGroupMute(eSG_Group1, false);
    expect(0.25f, "heard again");
    player->ActiveSnapshot("Storm");
    expect(0, "the snapshot ducks the music");
    player->DeactiveSnapshot("Storm");
    player->Stop(song);
    EXPECT_THROW(player->SetGroupVolume(eSG_Max, 1), core::OutOfRangeError);

    player->SetGroupVolume(eSG_Group1, 1);

    // Without a volume group, the sounds that begin from then on follow.
    player->SetGroupMute(eSG_Group2, true);
    request.group = eSG_Group2;
    request.volume = 0.5f;
    const int quiet = PlayNow(request);
    expect(0, "it began mute");
    player->SetGroupMute(eSG_Group2, false);
    expect(0.5f, "and is heard when the group is");
    player->ChangeSoundGroup(quiet, eSG_Group1);
    // The sound keeps its own 0.5, and the new group's 0.5 comes on top: 0.25.
    player->SetGroupVolume(eSG_Group1, 0.5f);
    expect(0.25f, "now it follows the other group");
    player->Stop(quiet);

    // A path without a matching volume group is accepted here and throws once a volume is set.
    player->SetSoundGroupVCAPath(eSG_Group4, "Nothing");
    EXPECT_THROW(player->SetGroupVolume(eSG_Group4, 0.5f), engine::Error);
}

TEST_F(Sounds, SoundsInSpaceComeFromTheirNode) {
    Node* camera = engine::Create<Node>("camera");
    SoundSingleton::EnsureListener(*camera);
    SoundSingleton::EnsureListener(*camera);
    EXPECT_EQ(camera->GetComponents<StudioListener>().size(), 1u);

    const auto surf = player->CreateUngroupedSound({});
    surf->SetSoundVector({-5, 0, 0});
    surf->SetSound(player->FindSound("surf"));
    ASSERT_TRUE(RunUntil([&] { return surf->SoundTimeLine() > 0 || (now += 0.1, false); }));
    Run(2);
    const Vector2 left = Heard();
    EXPECT_GT(left.x, 4 * left.y);
    // The listener is now 5 to the left of the sound instead of 5 to the right, so the two
    // channels swap.
    camera->GetTransform().SetPosition({-10, 0, 0});
    Run(2);
    EXPECT_NEAR(Heard().y, left.x, 0.01f) << "the other side";
    // The distance grows from 5 to 42, as the camera is still at -10.
    surf->Object()->GetTransform().SetPosition({32, 0, 0});
    Run(2);
    EXPECT_NEAR(Heard().y, left.x * 0.62f, 0.05f) << "far away";

    // A cut-scene hears through its own camera.
    Node* other = engine::Create<Node>("cut-scene");
    SoundSingleton::EnsureListener(*other);
    // The sound at 32 is 5 to the left of this one, the same place as in the first measurement.
    other->GetTransform().SetPosition({37, 0, 0});
    Run(2);
    EXPECT_NEAR(Heard().x, left.x, 0.01f);
    // Without an active second camera the first one hears again, with the sound to its right.
    other->SetActive(false);
    Run(2);
    EXPECT_GT(Heard().y, Heard().x);

    int destroyed = 0;
    surf->onDestroyed = [&] { ++destroyed; };
    // A paused sound makes no progress of its own, yet it has to end all the same when its node
    // goes.
    surf->Pause();
    engine::DestroyImmediate(surf->Object());
    Run(3);
    EXPECT_TRUE(IsOver(surf->Handle()));
    EXPECT_EQ(destroyed, 1);
    EXPECT_EQ(Heard(), Vector2());
}

TEST_F(Sounds, UnknownNamesAndUpdates) {
    // 0 says that no sound was started for an unknown name; after UnInitSingleton() the answer is
    // -1 instead.
    EXPECT_EQ(player->Play2DSound(Request("Bells")), 0);
    EXPECT_EQ(player->CheckSound("Bells"), -1);
    EXPECT_EQ(player->CheckSound("BELL"), 301);
    EXPECT_FALSE(player->PreloadSound("Bells"));
    EXPECT_FALSE(player->CreateSoundInfo("Bells"));
    PlayNow(Request("bell"));
    Run(2);
    const Vector2 loud = Heard();
    Run(6);

    // As an update does it: new files, then the configuration in place.
    const resource::ResourcePtr config = resources->GetLoadedResource(16);
    // Feeds new bytes to the configuration that is already loaded. Parse() runs between the two
    // SetReloading() calls, which mark it as a replacement rather than a first load.
    const auto reload = [&](core::Bytes bytes) {
        config->SetReloading(true);
        config->SkipCompressOnSetStream = true;
        config->SetStream(std::make_shared<core::QelmarStream>(std::move(bytes)));
        config->Parse();
        config->SetReloading(false);
    };
    player->ActiveSnapshot("Storm");
    int stopped = 0;
    const std::vector<float> voice(80'000, 0.1f);
    EXPECT_TRUE(player->PlayVoice(voice, {}, [&] { ++stopped; }));
    // Half as strong as the bell heard above, hence loud.x / 2 at the end.
    AddFile(301, resource::ResType::eSound, MakeBank(0.25f));
    reload(MakeConfig());
    EXPECT_EQ(stopped, 1);
    EXPECT_TRUE(player->PlayVoice(voice, {}, {})) << "also after the update";
    player->StopPlayVoice();
    PlayNow(Request("song"));
    Run(2);
    EXPECT_EQ(Heard(), Vector2()) << "the snapshot is still active";
    player->DeactiveSnapshot("Storm");
    Run(2);
    EXPECT_NEAR(Heard().x, loud.x / 2, 0.01f) << "the new file";

    core::LogLines lines;
    core::Bytes broken = MakeConfig();
    // Three bytes short, so parsing fails; the error is logged and the earlier configuration stays
    // in use.
    broken.resize(broken.size() - 3);
    reload(broken);
    EXPECT_THAT(lines.Take(), Contains(HasSubstr("sound configuration is broken")));
    EXPECT_EQ(player->CheckSound("bell"), 301);
    resources->UnloadResource(config);
}

TEST_F(Sounds, WhatIsLeftAtTheEndIsTold) {
    const auto surf = player->CreateUngroupedSound({});
    surf->SetSound(player->FindSound("surf"));
    player->Play2DSound(Request("song"));
    core::LogLines lines;
    // Ends the 2D song, which is reported in ended, while the sound in space that nobody destroyed
    // is named in the log.
    player->UnInitSingleton();
    EXPECT_THAT(lines.Take(), ElementsAre(HasSubstr("程序结kq束时还有3D声音surf还没销毁")));
    EXPECT_EQ(ended.size(), 1u);
    EXPECT_EQ(player->Play2DSound(Request("song")), -1);
}

// ---- A game without events ----

class Clips : public Sounds {
protected:
    Clips() : Sounds(false) {}
};

TEST_F(Clips, FadesLoopsAndGroups) {
    SoundRequest request = Request("bell");
    request.loop = true;
    request.fadeInTime = 0.5f;
    const int handle = PlayNow(request);
    Run(3);
    const Vector2 half = Heard();
    Run(4);
    const Vector2 loud = Heard();
    EXPECT_GT(loud.x, 0.2f);
    EXPECT_NEAR(half.x, loud.x / 2, 0.15f * loud.x);
    Run(10);
    EXPECT_EQ(Heard(), loud) << "it begins anew";

    // Acts on a playing sound at once, whereas with events the group first needs a path.
    player->SetGroupVolume(request.group, 0.5f);
    Run(2);
    EXPECT_NEAR(Heard().x, loud.x / 2, 0.01f);
    player->SetGroupMute(request.group, true);
    Run(2);
    EXPECT_LT(Heard().x, 0.001f);
    player->SetGroupVolume(request.group, 0.25f);
    player->SetGroupMute(request.group, false);
    Run(2);
    EXPECT_NEAR(Heard().x, loud.x / 4, 0.01f) << "changed while it was mute";
    player->SetGroupVolume(request.group, 0.5f);
    player->Pause(handle);
    Run(2);
    EXPECT_EQ(Heard(), Vector2());
    player->ResumeSound(handle);
    // The fade-out of 0.5 seconds stands still during the pause. The second Stop() with 9 seconds
    // doesn't begin another: with the group at 0.5, a quarter of loud means that the first fade is
    // half done.
    player->Stop(handle, 0.5f);
    Run();
    player->Pause(handle);
    Run(9);
    player->ResumeSound(handle);
    player->Stop(handle, 9);
    Run(2);
    EXPECT_NEAR(Heard().x, loud.x / 4, 0.1f * loud.x) << "the fade-out goes on";
    EXPECT_TRUE(ended.empty());
    Run(3);
    EXPECT_THAT(ended, ElementsAre(handle));
    EXPECT_TRUE(IsOver(handle));

    // The fade-out of a sound that isn't heard ends at once.
    const int paused = PlayNow(request);
    player->Pause(paused);
    player->Stop(paused, 5);
    EXPECT_TRUE(IsOver(paused));

    request.loop = false;
    // Without autoRelease the sound reports its end but stays, so it can be started again;
    // destroying it then adds no further report.
    request.autoRelease = false;
    const int kept = PlayNow(request);
    Run(8);
    EXPECT_THAT(ended, ElementsAre(handle, paused, kept));
    player->ResumeSound(kept);
    Run(2);
    EXPECT_GT(Heard().x, 0.1f);
    player->DestroySound(kept);
    EXPECT_EQ(ended.size(), 3u);
}

TEST_F(Clips, ASoundWithoutAFileCanBeChangedAndStopped) {
    SoundRequest request = Request("lost");
    request.autoRelease = false;
    const int lost = player->Play2DSound(request);
    ASSERT_TRUE(RunUntil([&] { return !ended.empty(); }));
    player->SetGroupVolume(request.group, 0.5f);
    player->SetSoundTime(lost, 1);
    player->Pause(lost);
    player->Stop(lost);
    EXPECT_TRUE(IsOver(lost));
}

TEST_F(Sounds, ASourceForgetsTheSoundBefore) {
    SoundRequest quiet = Request("bell");
    // If the source kept this 0.5 and applied it again, the second bell would be at a quarter.
    quiet.volume = 0.5f;
    std::vector<Vector2> heard;
    for (int i = 0; i < 2; ++i) {
        PlayNow(quiet);
        Run(2);
        heard.push_back(Heard());
        Run(6);
    }
    EXPECT_GT(heard[0].x, 0);
    EXPECT_EQ(heard[0], heard[1]);
    const int handle = player->CreateUngroupedSound(quiet)->Handle();
    player->DestroySound(handle);
    Run();
    EXPECT_FALSE(engine::Node::Find("sound")) << "one in space takes its node along";
}

TEST_F(Sounds, SettingsHoldForWhatComesLater) {
    using enum SoundGroup;
    // The settings are made while no bank is there and have to reach the sounds that start after
    // InitSoundBank().
    player->ReleaseSoundBank();
    player->SetSoundGroupVCAPath(eSG_Group1, "Music");
    player->SetGroupMute(eSG_Group1, true);
    player->SetGroupMute(eSG_Group2, true);
    player->InitSoundBank(MakeSounds());
    player->Pause(player->Play2DSound(Request("bell")));  // its bank isn't there yet
    PlayNow(Request("song", eSG_Group1));
    PlayNow(Request("bell", eSG_Group2));
    // Lifting the mute of one group must leave the other two mute.
    player->SetGroupMute(eSG_Group3, false);  // another one
    for (int i = 0; i < 20; ++i) {
        Run();
        EXPECT_EQ(Heard(), Vector2()) << i;
    }
}

TEST_F(Sounds, ASoundThatCanNotPlayMayBeTriedAgainAndAgain) {
    int ends = 0;
    SoundRequest request = Request("unknown");
    request.endCallback = [&](int, int) {
        // Starts the same sound again from its own end. Were that end reported at once, the calls
        // would nest up to a hundred deep; a frame between them prevents it.
        if (++ends < 100) player->Play2DSound(request);
    };
    PlayNow(request);
    Run(3);
    EXPECT_GT(ends, 0);
    EXPECT_LT(ends, 5) << "once a frame";
    // Stops the chain, since the next end no longer counts below 100; the frames after it let the
    // last sound end while ends and request still exist.
    ends = 100;
    Run(3);
}

}  // namespace
}  // namespace media
