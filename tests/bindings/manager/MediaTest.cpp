/*
 * Drives the sound, voice and film bridges from Lua strings and compares both the answers and the
 * logged text. Media binds them and sets the Lua globals S, V and F, which its tables of calls go
 * through row by row: a call, its expected result and, where something is to be logged, a piece of
 * that text. Films works on a real picture instead: it writes a small film to disk, has a script
 * play it and runs engine frames until the picture shows it and the film ends.
 */
#include <filesystem>

#include "bindings/BindingsFixture.h"
#include "bindings/manager/ManagerBindings.h"
#include "bindings/ui/Parts.h"
#include "bridge/display/Types.h"
#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Frame.h"
#include "engine/video/VideoPlayer.h"
#include "media/sound/SoundSingleton.h"
#include "media/voice/VoiceManager.h"
#include "ui/sprite/UITexture.h"

namespace bindings {
namespace {

class Media : public BindingsFixture {
protected:
    Media() {
        Bind({BindMedia});
        state->DoString(
            "M = luaBridge.manager S, V, F = M.SoundBridgeManager, M.VoiceBridgeManager, M.MovieBridgeManager");
    }
};

TEST_F(Media, SoundsTakeAnythingThatScriptsSay) {
    Check({{"S.SoundPlay2D('bell', 0)", "", "none was used as a SoundSingleton"}});
    // The same call before and after this line shows the order that callers must keep: without a
    // SoundSingleton it fails outright, with one it gets as far as the sound and answers -1.
    media::SoundSingleton sounds;
    // A parameter is a name and a number joined by '$': 'speed$1.5' passes, while 'speed' has no
    // number and 'speed$fast' has a word in its place. Groups are checked too: 0 and 2 are
    // accepted, -1, 10 and 99 are out of range.
    Check(
        {{"S.SoundPlay2D('bell', 0)", "-1", "SoundHandle == null"},
         {"S.SoundPlay2D('bell', 0, 1, 0, false, true, 7, {'speed$1.5'})", "-1", "SoundHandle == null"},
         {"S.SoundPlay2D('bell', 0, 1, 0, false, true, 7, {'speed'})", "", "\"speed\" is no parameter"},
         {"S.SoundPlay2D('bell', 0, 1, 0, false, true, 7, {'speed$fast'})", "", "is no parameter"},
         {"S.SoundPlay2D('bell', 10)", "", "超出允许的范围"},
         {"S.SoundPlay2D('bell', -1)", "", "超出允许的范围"},
         {"S.SoundPlay2D('bell')", "", "invalid arguments to method: luaBridge.manager.SoundBridgeManager.SoundPlay2D"},
         {"S.SoundStop(77)", "", "77"},
         {"S.SoundSetGroupVolume(2, 0.5)", ""},
         {"S.SoundGetGroupVolume(2)", "0.5"},
         {"S.SoundSetGroupVolume(99, 0.5)", "", "超出允许的范围"},
         {"S.SoundSetGroupMute(2, true)", ""},
         {"S.SetSoundGroupVCAPath(2, 'Music')", ""},
         {"S.ActiveSnapshot('Storm')", "", "Storm"},
         {"S.DeactiveSnapshot('Storm')", "", "Storm"},
         {"S.PreloadSounds(nil)", ""},
         {"S.PreloadSounds({'bell'})", "", "bell"},
         {"S.UnloadSounds({})", ""},
         {"S.OnButtonPress()", ""},
         {"S.SoundPlayEndCallback(12, 7)", ""}});
}

TEST_F(Media, VoicesAndFilmsAnswerBeforeThereAreAny) {
    // Several calls in one row give one answer, joined with commas in the order of the calls.
    Check({{"V.GetLastVoice(), V.IsVoicePlaying('x'), V.IsAnyVoicePlaying(), V.GetVoiceRecordTime('x')",
            "nil,false,false,0"},
           {"V.InitVeskSdk('keeper', 1, 10000, '', '')", "", "DeletePath"},
           {"V.StartRecord(0, 1, 2, 0, -1)", "-1", "开始录音"},
           {"V.GetVolume(), V.SetMicVolume(50)", "0,-1"},
           {"F.InitVideo('storm')", "", "none was used as a Node"},
           {"V.PlayVoice('')", ""},
           {"V.StopVoice()", ""},
           {"V.RemoveVoice('x')", ""},
           {"V.StopRecord(false)", "", "取消录音"},
           {"V.ClearAllData()", "", "DeletePath"},
           {"F.SkipMovie()", ""},
           {"F.SetVidoVolume(0.5, 0, 0)", ""},
           {"F.SetVidoVolume(0.5, 7, 99)", ""},
           {"F.PlayUIVideo(7, 99, 'storm')", ""},
           {"F.PlayUIVideoFullPath(7, 99, 'storm.mp4')", ""},
           {"F.PlayVideo('storm', 3, 1, true)", "", "boolean"}});
}

/// A window whose pictures show films.
class Films : public Parts {
protected:
    Films() : Parts({BindMedia}) {
        bridge::RegisterDisplayTypes();
        Run("F = luaBridge.manager.MovieBridgeManager");
    }
};

TEST_F(Films, PlayOnPicturesOfWindows) {
    auto& picture = Add<ui::UITexture>();
    // Whatever the file name says, this is an uncompressed Y4M film of 8 by 4 pixels. C444 keeps
    // three full planes, so a frame has 8 * 4 * 3 = 96 bytes, and ten frames at 50 a second last
    // 0.2 seconds.
    std::string film = "YUV4MPEG2 W8 H4 F50:1 Ip A1:1 C444\n";
    for (int i = 0; i < 10; ++i) film += "FRAME\n" + std::string(96, '\x80');
    engine::File::Write("film.mp4", film);
    Eval("F.PlayUIVideoFullPath(@, '" + std::filesystem::absolute("film.mp4").string() + "')", 7, Index());
    // The comma runs a frame first and then gives the test as the value, so the engine moves on
    // between two looks at the picture.
    const auto shows = [&] { return engine::Frame::Run(), picture.mainTexture() != nullptr; };
    EXPECT_TRUE(core::Until(shows));
    EXPECT_EQ(picture.mainTexture()->Width(), 8);
    Eval("F.SetVidoVolume(0.25, @)", 7, Index());
    const auto* player = picture.GetNode().GetComponent<engine::VideoPlayer>();
    ASSERT_TRUE(player);
    // 0.25 has an exact binary form, so comparing floats for equality holds here.
    EXPECT_EQ(player->volume, 0.25f);

    // When it is over, the picture can show something else again, and goes on with that when its window comes back.
    EXPECT_TRUE(core::Until([&] { return engine::Frame::Run(), !player->IsPlaying(); }));
    const engine::Handle<engine::Texture> portrait = engine::Create<engine::Texture2D>(4, 4);
    picture.SetMainTexture(portrait.Get());
    for (bool isShown : {true, false, true}) {
        picture.GetNode().SetActive(isShown);
        // Five frames give a finished player time to put its own texture back, which the check
        // below would notice in all three rounds.
        for (int i = 0; i < 5; ++i) engine::Frame::Run();
        EXPECT_EQ(picture.mainTexture(), portrait.Get());
    }

    // A widget that is no UITexture: the request is dropped without a log line, although no such
    // film was written.
    Add<ui::UIWidget>();
    Eval("F.PlayUIVideoFullPath(@, 'missing.mp4')", 7, Index());
    EXPECT_EQ(TakeLogged(), "") << "only pictures show films";
}

}  // namespace
}  // namespace bindings
