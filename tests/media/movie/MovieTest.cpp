/*
 * Plays films through MoviePlayHelper on the whole screen and in windows, and checks that the
 * caller is told once about the end, whatever ends the film. The notes come by way of Lua: an end
 * puts its number into a buffer, Flush() hands it over, and the script in the fixture notes it.
 * Files are read beside the frames, so the tests repeat frames until something shows. The last
 * fixture covers films whose files are damaged.
 */
#include <functional>

#include "client/config/BuildConfig.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/program/Program.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"
#include "media/movie/MoviePlayHelper.h"
#include "media/movie/MovieView.h"
#include "resource/questions/FeatureTable.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/Loads.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/LuaCallbackQueue.h"

namespace media {
namespace {

using engine::VideoPlayer;
using testing::ElementsAre;

/// A second of grey, twice as wide as high.
std::string MakeFilm() {
    // Each frame has 8 times 4 = 32 bytes of brightness and, as C444 keeps colour at full size,
    // twice 32 for colour. Ten frames at 10 a second last one second.
    std::string file = "YUV4MPEG2 W8 H4 F10:1 Ip A1:1 C444\n";
    for (int i = 0; i < 10; ++i) file += "FRAME\n" + std::string(32, '\x80') + std::string(64, '\x80');
    return file;
}

class MovieTest : public script::CallsFixture {
protected:
    MovieTest() {
        engine::Time::SetClock([this] { return now; });
        engine::Program::Start(
            {.application = {}, .window = {.width = 320, .height = 180, .headless = true}, .silent = true});
        client::BuildConfig::CachePersistentDataPath = "data";
        engine::File::Write("data/movie/harbour_v0.mp4", MakeFilm());
        engine::File::Write("data/movie/broken_v0.mp4", std::string(500, 'x'));
        // Lays out six buffers for each of the five kinds. The callback takes count numbers from
        // the front of the first int buffer and removes them as it notes them, so a number isn't
        // noted again later.
        Run(R"(
            LuaCallBackMgr = {}
            for _, kind in ipairs{'int', 'uint', 'string', 'float', 'bool'} do
                for i = 0, 5 do LuaCallBackMgr['CallOnTouchDic_' .. kind .. 'Buffer' .. i] = {} end
            end
            function LuaCallBackMgr.CallOnVoiceDelegateList(count)
                for i = 1, count do note(table.remove(LuaCallBackMgr.CallOnTouchDic_intBuffer0, 1)) end
            end)");
    }
    ~MovieTest() override {
        engine::Program::Stop();
        engine::Time::SetClock(nullptr);
    }
    void Frame(double seconds) {
        now += seconds;
        engine::Frame::Run();
        script::LuaCallbackQueue::Flush();
    }
    /// Reading happens beside the frames.
    bool RunUntil(const std::function<bool()>& holds) {
        // Time stands still here, so a film doesn't move on while its file is being read.
        return core::Until([&] { return Frame(0), holds(); });
    }
    static MovieView* View() {
        const engine::Node* node = engine::Node::Find("MovieView");
        return node ? node->GetComponent<MovieView>() : nullptr;
    }
    static bool Plays() { return View() && View()->_player->Picture(); }

    double now = 10;
    MoviePlayHelper& movies = *MoviePlayHelper::Instance;
};

TEST_F(MovieTest, EveryFilmEndsOnce) {
    struct Case {
        const char *name, *film;
        std::function<void()> meanwhile = [] {};
    };
    // Waiting for Plays first makes sure that the film really began; the 2 seconds then pass its
    // length of one. Skipping twice must not report twice.
    const Case cases[] = {
        {"it plays to its end", "harbour", [&] { RunUntil(&Plays), Frame(2); }},
        {"it is skipped", "harbour", [&] { RunUntil(&Plays), movies.SkipMovie(), movies.SkipMovie(); }},
        {"it is skipped before it begins", "harbour", [&] { movies.SkipMovie(); }},
        {"it is broken", "broken"},
        {"there is no such film", "missing"}};
    for (const Case& each : cases) {
        movies.PlayVideo(each.film, 7, {.skip = true});
        each.meanwhile();
        EXPECT_TRUE(RunUntil([] { return !View(); })) << each.name;
        Frame(1);
        EXPECT_EQ(Notes(), "7") << each.name;
    }
    client::BuildConfig::isMicroend = true;
    movies.PlayVideo("missing", 5, {});
    client::BuildConfig::isMicroend = false;
    Frame(0);
    EXPECT_EQ(Notes(), "5") << "nobody knows where it could be fetched";
    movies.PlayVideo("harbour", 8, {});
    // Replaces the film before it, whose 8 is dropped without a note; 9 follows once this one is
    // skipped.
    movies.PlayVideo("harbour", 9, {});
    Frame(0);
    EXPECT_EQ(Notes(), "") << "another film takes its place";
    movies.SkipMovie();
    Frame(0);
    EXPECT_EQ(Notes(), "9");
}

TEST_F(MovieTest, ItFillsTheScreen) {
    movies.PlayVideo("harbour", 0, {.skip = true});
    ASSERT_TRUE(RunUntil(&Plays));
    Frame(0);
    Frame(0);
    engine::Texture2D* screen = engine::Graphics::Capture();
    // The film is 2:1 and fills 320 by 160 of the 320 by 180 pixels, which leaves 10 rows above
    // and below; row 5 is in one of them. Its brightness of 128 is on a scale from 16 to 235, so
    // (128 - 16) * 255 / 219 gives about 130.
    EXPECT_NEAR(screen->GetPixel(160, 90).g, 130, 3);
    EXPECT_EQ(screen->GetPixel(160, 5).g, 0) << "a film of another shape isn't stretched";
    movies.SkipMovie();
}

TEST_F(MovieTest, FilmsPlayInWindows) {
    struct Displays : MovieDisplays {
        // Only number 3 has a player, so the call for 4 below finds none and must change nothing.
        VideoPlayer* FindPlayer(int findId, int) override { return findId == 3 ? player.Get() : nullptr; }
        engine::Handle<VideoPlayer> player = engine::Create<engine::Node>("screen")->AddComponent<VideoPlayer>();
        core::Provided<MovieDisplays> provided{*this};
    } displays;
    movies.PlayUIVideo(4, 0, "harbour");
    movies.PlayUIVideo(3, 0, "harbour");
    EXPECT_EQ(displays.player->url, "data/movie/harbour_v0.mp4");
    movies.SetVidoVolume(0.25f, 3, 0);
    EXPECT_EQ(displays.player->volume, 0.25f);
    // A full path is taken as it stands, without the folder and the _v0 ending that a name gets.
    movies.PlayUIVideoFullPath(3, 0, "other.mp4");
    EXPECT_EQ(displays.player->url, "other.mp4");
}

/// "harbour" is the resource 301, which was downloaded.
class DamagedFilmTest : public resource::Loads, resource::FeatureTable {
protected:
    DamagedFilmTest() {
        engine::Program::Start({.application = {.packageFolder = "package"},
                                .window = {.width = 320, .height = 180, .headless = true},
                                .silent = true});
        client::BuildConfig::CachePersistentDataPath = "data";
    }
    ~DamagedFilmTest() override { engine::Program::Stop(); }
    // Other names give 0 and so have no resource; their files are found by name.
    int GetFeatureResId(const std::string& name) const override { return name == "harbour" ? 301 : 0; }

    core::Provided<resource::FeatureTable> provided_{*this};
};

TEST_F(DamagedFilmTest, GoesSoThatABetterOneComes) {
    struct Displays : MovieDisplays {
        VideoPlayer* FindPlayer(int, int) override { return player.Get(); }
        engine::Handle<VideoPlayer> player = engine::Create<engine::Node>("screen")->AddComponent<VideoPlayer>();
        core::Provided<MovieDisplays> provided{*this};
    } displays;
    MoviePlayHelper& movies = *MoviePlayHelper::Instance;
    const resource::ResInfoPtr info = Add(301, nullptr, "", resource::ResType::eVideo);
    // No file has this sum, so the bytes written below count as damaged.
    info->m_MD5 = "00";
    engine::File::Write("package/movie/pier.mp4", MakeFilm());
    // Both films are tried in a window and on the whole screen: harbour is a resource with a path
    // of its own, while pier has a whole copy in the package.
    for (const std::string name : {"harbour", "pier"})
        for (const bool isWhole : {false, true}) {
            const std::string path = name == "pier" ? "data/movie/pier_v0.mp4" : info->GetPackFilePath();
            resource::UnpackManager::s_localFileErrorMes.clear();
            engine::File::Write(path, std::string(500, 'x'));
            isWhole ? movies.PlayVideo(name, 0, {}) : movies.PlayUIVideo(1, 0, name);
            EXPECT_TRUE(core::Until([&] { return engine::Frame::Run(), !std::filesystem::exists(path); })) << path;
            EXPECT_EQ(resource::UnpackManager::s_localFileErrorMes.empty(), name == "pier") << "the package has it";
        }

    const std::string path = "data/movie/odd_v0.mp4";
    // The same bytes in both places: removing the downloaded file would bring nothing better.
    for (const std::string& place : {path, std::string("package/movie/odd.mp4")})
        engine::File::Write(place, std::string(500, 'x'));
    movies.PlayUIVideo(1, 0, "odd");
    EXPECT_TRUE(core::Until([&] { return engine::Frame::Run(), !displays.player->IsPlaying(); }));
    EXPECT_TRUE(std::filesystem::exists(path)) << "it is as good as the package's";
}

}  // namespace
}  // namespace media
