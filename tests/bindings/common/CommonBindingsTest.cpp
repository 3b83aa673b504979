/*
 * Calls the common bridge and the picture loader from Lua and checks what the scripts get back,
 * through return values or through callbacks noted in a list. A local server answers the web
 * requests and records the paths asked for, which tells a download from a copy in memory or on
 * disk. Answers arrive only while frames run, so tests wait with Heard or Wait, and use Told where
 * the callback must already have happened. Files go to the folder w, which is emptied for each
 * test.
 */
#include <filesystem>

#include "bindings/common/CommonBindings.h"
#include "bindings/ui/Parts.h"
#include "client/config/BuildConfig.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "core/objects/Service.h"
#include "core/parallel/Waiting.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/graphics/Picture.h"
#include "engine/scene/Frame.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"
#include "resource/items/ResInfo.h"
#include "resource/update/ResUpdateManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/state/LuaCodeUnpacker.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/ReleasedPictures.h"

namespace ui {
ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}
}  // namespace ui

namespace bindings {
namespace {

using testing::HasSubstr;

/// Members that have no binding.
class Beacon : public engine::Component {
    ENGINE_TYPE(Beacon);

public:
    int level = 3;
    int Raise(int by) { return level += by; }
};
// Registers the members under text names; the reflection calls find them by these, without a
// script binding.
ENGINE_DEFINE(Beacon, engine::Component, "commonTest.Beacon") {
    type.Member("level", &Beacon::level).Method("Raise", &Beacon::Raise);
}

// A service whose life the test controls. Only Light is registered here, yet scripts also reach
// Instance by name.
class Tower : public core::Service<Tower> {
    ENGINE_TYPE(Tower);

public:
    Tower() : Service(false, 64, 64) {}
    void InitSingleton() override {}
    void UnInitSingleton() override {}
    int Light() { return 1; }
};
ENGINE_DEFINE(Tower, core::Singleton, "commonTest.Tower") {
    type.Method("Light", &Tower::Light);
}

// Sets up the scripts' side and the server for the tests below. The destructor's body runs before
// the members are destroyed, so the web is stopped while the server still exists.
class CommonBindingsTest : public Parts {
protected:
    CommonBindingsTest() : Parts({BindCommonBridge, BindUrlTextures}) {
        std::filesystem::remove_all("w");
        std::filesystem::create_directory("w");
        // The same folder as the relative w in the tests, which read and write its files directly.
        client::BuildConfig::CachePersistentDataPath = std::filesystem::absolute("w").string();
        engine::Create<engine::Node>("Game");
        // Stands in for the scripts that the bridge calls. Each function made by note adds one
        // line to told: its name, then its arguments, separated by blanks, such as 'answer 5 灯'.
        Run(R"(
            C, U = luaBridge.EngineBridge.CommonBridge, luaBridge.UIBridge.UrlLoadTextureBridge
            local function note(name) return function(...)
                local text = name
                for _, value in ipairs({...}) do text = text .. ' ' .. tostring(value) end
                told[#told + 1] = text
            end end
            LuaHttpManager = {OnHttpResponse = note('answer'), OnHttpError = note('error')}
            LuaUrlLoadTexture = {DoLoadTextureCompleteFunc = note('picture')}
            LuaEventMgr = {InstRaiseEventInt = note('event')})");
        try {
            script::CsCallLuaMgr::InitLuaTable();
        } catch (const std::exception&) {
            // These scripts have no timers.
        }
        // Throws away what the setup logged, so that a test sees only its own messages.
        TakeLogged();
    }
    ~CommonBindingsTest() override {
        engine::Web::Stop();
        // The path is static and would otherwise stay set after this test.
        client::BuildConfig::CachePersistentDataPath.clear();
    }

    /// What the scripts hear next.
    std::string Heard() {
        // Waits for the first line only. Told also empties the list, so the next call starts
        // afresh.
        Wait([] { return Run("return tostring(#told)") != "0"; });
        return Told();
    }
    template <class Test>
    void Wait(Test&& isDone) {
        // The condition is tested before a frame runs, so nothing advances if it already holds. A
        // failed assertion leaves only this function, and the calling test goes on.
        ASSERT_TRUE(core::Until([&] {
            if (isDone()) return true;
            engine::Frame::Run();
            // Callbacks for Lua are queued, and without this they would not reach told.
            script::LuaCallbackQueue::Flush();
            return false;
        }));
    }
    void Serve(const LocalServer::Visit& visit) {
        // Prefixes decide the answer, so /lamp.png and /lamp/res_version.kq both deliver the same
        // picture, 2 wide and 1 high.
        const std::string path = visit.Path();
        asked += path + " ";
        if (path.starts_with("/plain")) visit.Answer("灯");
        // The length is given because the data contains zero bytes, at which a plain C string
        // would end. The minus 1 leaves out the literal's own final zero.
        if (path.starts_with("/zip")) visit.Answer(std::string(zipped, sizeof zipped - 1));
        if (path.starts_with("/broken")) visit.Answer("no gzip data");
        if (path.starts_with("/gone")) visit.Answer("no such page", isGone ? "404 Not Found" : "200 OK");
        if (path.starts_with("/lamp")) {
            const engine::Color32 colors[] = {{255, 0, 0, 255}, {0, 0, 255, 255}};
            const std::vector<std::uint8_t> file = engine::Picture::EncodePng(2, 1, colors);
            visit.Answer(std::string(file.begin(), file.end()));
        }
    }

    static constexpr char zipped[] =
        "\x1f"
        "\x8b"
        "\x08"
        "\x00"
        "\x00"
        "\x00"
        "\x00"
        "\x00"
        "\x02"
        "\x03"
        "\x7b"
        "\xde"
        "\xb8"
        "\x1e"
        "\x00"
        "\x44"
        "\x08"
        "\x1d"
        "\x37"
        "\x03"
        "\x00"
        "\x00"
        "\x00";
    // Atomic, since a test changes it while the server is running. The server is declared last and
    // so destroyed first, before the values its handler uses.
    std::atomic<bool> isGone = true;
    std::string asked;
    LocalServer server{[this](const LocalServer::Visit& visit) { Serve(visit); }};
};

TEST_F(CommonBindingsTest, AnswersReachTheScriptsPlainZippedOrAsErrors) {
    const struct {
        const char *page, *heard;
    } cases[] = {{"/plain?a=1", "answer 5 灯"},
                 {"/zip?isZip=1", "answer 5 灯"},
                 {"/broken?isZip=1", "error 5"},
                 {"/gone", "error 5"}};
    // The isZip in the address decides about unpacking, as the last two arguments are false
    // throughout. Data that can't be unpacked reaches the script as an error, just like a 404
    // page.
    for (const auto& [page, heard] : cases) {
        Run("C.SendHttpRequest(5, '" + server.Url(page) + "', false, false)");
        EXPECT_EQ(Heard(), heard) << page;
    }
    EXPECT_THAT(TakeLogged(), HasSubstr("DecompressFromGzip get server list"));

    // The request itself works with the token, but the log may show only asterisks in its place.
    Run("C.SendHttpRequest(5, '" + server.Url("/plain?token=secret") + "')");
    EXPECT_EQ(Heard(), "answer 5 灯");
    EXPECT_THAT(client::CLog::EarlyLogText(),
                testing::AllOf(HasSubstr("token=***"), testing::Not(HasSubstr("secret"))));
}

TEST_F(CommonBindingsTest, OneRequestServesAllWhoWaitAndAFailureIsForgotten) {
    const std::string load = "C.LuaCallCSLoadTextByUrl('" + server.Url("/plain") + "', ";
    // Both calls run in one script with no frame between them, so the second joins the request
    // that is under way. One callback then carries both ids, each followed by the text.
    Run(load + "3) " + load + "4)");
    EXPECT_EQ(Heard(), "CallStringDelegateList 3 灯 4 灯");
    EXPECT_EQ(asked, "/plain ");

    const std::string retry = "C.LuaCallCSLoadTextByUrl('" + server.Url("/gone") + "', 6)";
    Run(retry);
    // The wait looks at the log, where the failure is reported.
    Wait([&] { return TakeLogged().find("http请求错误") != std::string::npos; });
    // From now on the page answers 200, so the same address succeeds only if the failure was not
    // remembered.
    isGone = false;
    Run(retry);
    EXPECT_EQ(Heard(), "CallStringDelegateList 6 no such page");
}

TEST_F(CommonBindingsTest, PicturesAreLoadedOnceAndKept) {
    auto& first = Add<ui::UITexture>();
    auto& second = Add<ui::UITexture>();
    const std::string lamp = server.Url("/lamp.png");
    // The last two numbers pick the widget: 7 and 2 reach the first, 7 and 3 the second.
    Run("url = '" + lamp + "' U.LoadTextureByUrl(url, 1, 7, 2)");
    EXPECT_EQ(Heard(), "picture " + lamp);
    Run("U.LoadTextureByUrl(url, 1, 7, 3)");
    // Told, not Heard: the picture is already in memory, so the callback comes at once, without a
    // frame.
    EXPECT_EQ(Told(), "picture " + lamp);
    ASSERT_TRUE(first.mainTexture());
    EXPECT_EQ(first.mainTexture(), second.mainTexture());
    // Width 2 and height 1, joined as text.
    EXPECT_EQ(Run("return U.GetTextureWidthByUrl(url) .. U.GetTextureHeightByUrl(url)"), "21");
    EXPECT_EQ(asked, "/lamp.png ");

    // Gone with its last holder, it comes from the device the next time; a damaged copy comes from the web.
    Run("U.StopLoadAndDestoryByUrl(url) U.StopLoadAndDestoryByUrl(url) U.LoadTextureByUrl(url, 1)");
    EXPECT_EQ(Heard(), "picture " + lamp);
    EXPECT_FALSE(first.mainTexture());
    EXPECT_EQ(asked, "/lamp.png ");
    Run("U.StopLoadCompleteByUrl(url)");
    // The copy on the device is named after the last part of the address. Overwriting it forces
    // the second download.
    engine::File::Write("w/lamp.png", "no picture");
    Run("U.LoadTextureByUrl(url, 1)");
    EXPECT_EQ(Heard(), "picture " + lamp);
    EXPECT_EQ(asked, "/lamp.png /lamp.png ");
    Run("U.StopLoadCompleteByUrl(url)");
}

TEST_F(CommonBindingsTest, PicturesThatWereLetGoEndWhenNothingShowsThem) {
    auto& picture = Add<ui::UITexture>();
    Run("url = '" + server.Url("/lamp.png") + "' U.LoadTextureByUrl(url, 0, 7, 2)");
    Heard();
    // The handle doesn't keep the texture alive; it turns false when the texture ends.
    const engine::Handle<engine::Texture> texture = picture.mainTexture();
    ASSERT_TRUE(texture);
    Run("U.StopLoadCompleteByUrl(url)");
    // The widget still shows the picture, so this sweep must spare it. A frame follows each sweep,
    // giving a removal time to take effect before the check.
    ui::ReleasedPictures::Sweep();
    engine::Frame::Run();
    EXPECT_TRUE(texture);
    picture.SetMainTexture(nullptr);
    ui::ReleasedPictures::Sweep();
    engine::Frame::Run();
    EXPECT_FALSE(texture);
}

// The address ends in the name of a file that already exists and must keep its content.
TEST_F(CommonBindingsTest, NoPictureTakesThePlaceOfAnotherFile) {
    engine::File::Write("w/res_version.kq", "5");
    Run("url = '" + server.Url("/lamp/res_version.kq") + "' U.LoadTextureByUrl(url, 2)");
    Heard();
    // Run gives back an empty text for a result that isn't a string, hence the tostring on the
    // next line.
    EXPECT_EQ(Run("return U.GetTextureWidthByUrl(url)"), "");
    EXPECT_EQ(Run("return tostring(U.GetTextureWidthByUrl(url))"), "2");
    EXPECT_EQ(engine::File::ReadText("w/res_version.kq"), "5");
    // Lets the picture go from memory, since otherwise the second load would say nothing about the
    // copy on the device.
    Run("U.StopLoadAndDestoryByUrl(url)");
    asked.clear();
    Run("U.LoadTextureByUrl(url, 1)");
    Heard();
    EXPECT_EQ(asked, "") << "yet the device has a copy";
    Run("U.StopLoadAndDestoryByUrl(url)");
}

TEST_F(CommonBindingsTest, ARepairLeavesOnlyWhatIsThePlayersAndAsksForANewStart) {
    // Hides the fixture's member of the same name; this one takes the text of the alert.
    std::string asked;
    script::LuaCodeUnpacker::ShowAlert = [&](const std::string& content, auto&, auto&, auto&, auto&, auto&) {
        asked = content;
    };
    engine::File::Write("w/res_version.kq", "5");
    engine::File::Write("w/packs/1.pack", "resources");
    engine::File::Write("w/zrstg.a", "installed versions");
    std::set<std::filesystem::path> kept = {"w/device_id", "w/preferences"};
    for (const std::filesystem::path& file : kept) engine::File::Write(file, "the player's");
    resource::ResInfo::s_writableRoot = "w/";
    // Added after the loop that writes the files, so repair.kq can only come from the repair
    // itself.
    kept.insert("w/repair.kq");  // the package's files stay, and may be the damaged ones
    resource::ResUpdateManager updates;
    updates.InitSingleton();
    Run("C.ClearGameRes()");
    updates.UpdateForCreate(0, 0);  // frames go on until the player has read it
    // The function refers to a local variable and must not outlive the test.
    script::LuaCodeUnpacker::ShowAlert = {};
    // Lists the top level only, so the packs folder itself has to be gone, not just its content.
    const std::filesystem::directory_iterator left("w");
    EXPECT_EQ(std::set<std::filesystem::path>(begin(left), end(left)), kept);
    EXPECT_EQ(asked, "修复完毕，请重新启动游戏。（确定后将关闭游戏）");
}

TEST_F(CommonBindingsTest, MembersAreFoundByName) {
    // Static, so that the Find function below can use it without a capture.
    static engine::Handle<Beacon> beacon;
    beacon = &Add<Beacon>();
    struct Beacons {};
    script::Binder()
        .cls<Beacons>("commonTest.Beacons")
        .fn("Find", []() -> engine::Component* { return beacon.Get(); })
        .fn("Add", [](int a, int b) { return a * 10 + b; })
        .fn("Last", [](const std::vector<std::string>& names) { return names.back(); });
    // Numbers are rounded half to even and surplus arguments dropped: 2.5 and 3.5 become 2 and 4,
    // so Add gives 2 * 10 + 4 = 24. True counts as 1. The order matters because the cases share
    // one beacon: Raise brings level from 3 to 7, a field name with an argument sets it to 5, and
    // without one reads it. Failures come back as text that starts with 'error:___', 9 characters
    // long.
    const struct {
        const char *call, *result;
    } cases[] = {
        {"C.ReflectCall('commonTest.Beacons', 'Add', 2.5, 3.5, 9)", "24"},
        {"C.ReflectCall('commonTest.Beacons', 'Add', '7', true)", "71"},
        {"C.ReflectCall('commonTest.Beacons', 'Add', 0, -2^31)", "-2147483648"},
        {"C.ReflectCall('commonTest.Beacons', 'Last', {'Gull', 'Reef'})", "Reef"},
        {"C.ReflectCallInst('commonTest.Beacons', 'Find', {}, 'Raise', 4)", "7"},
        {"C.ReflectCallInstObj(C.ReflectCallArgsArr('commonTest.Beacons', 'Find', nil), 'level', 5)", "nil"},
        {"C.ReflectCallInst('commonTest.Beacons', 'Find', {}, 'level')", "5"},
        {"C.ReflectCall('commonTest.Beacon', 'Raise', 1):sub(1, 9)", "error:___"},
        {"C.ReflectCall('commonTest.Beacons', 'Add', 1):sub(1, 9)", "error:___"},
        {"C.ReflectCall('commonTest.Nobody', 'Add'):sub(1, 9)", "error:___"},
        {"C.ReflectCallInstObj(nil, 'Add')", "error:___ReflectCallInstObj instObj null"},
    };
    for (const auto& [call, result] : cases) EXPECT_EQ(Eval(call, 0, 0), result) << call;
}

TEST_F(CommonBindingsTest, ScriptsDontKeepAServicePastItsEnd) {
    // Scripts name the type only as text, so the code asks for it once before they do.
    engine::TypeOf<Tower>();
    const char* call = "C.ReflectCallInst('commonTest.Tower', 'Instance', {}, 'Light')";
    auto tower = std::make_shared<Tower>();
    EXPECT_EQ(Eval(call, 0, 0), "1");
    // The script keeps its own reference to the service.
    Run("tower = C.ReflectCall('commonTest.Tower', 'Instance')");
    // This was the owning pointer. Afterwards both a new lookup and the reference kept by the
    // script must report null.
    tower = nullptr;
    EXPECT_FALSE(Tower::Instance);
    EXPECT_EQ(Eval(call, 0, 0), "error:___ReflectCallInst instObj null");
    EXPECT_EQ(Eval("C.ReflectCallInstObj(tower, 'Light')", 0, 0), "error:___ReflectCallInstObj instObj null");
}

TEST_F(CommonBindingsTest, AFilmGivesTheScreenBack) {
    Run("C.PlayFullScreenMovie('there is none.mp4')");
    // The file is missing, so the view has to go away by itself while frames run.
    Wait([] { return !engine::Node::Find("MovieView"); });
    Run("C.PlayFullScreenMovie('')");
    // Checked without a wait: an empty name must leave no view, even before the next frame.
    EXPECT_FALSE(engine::Node::Find("MovieView"));
}

TEST_F(CommonBindingsTest, EventsReachTheScriptsWithTheirNumbers) {
    // The event needs a manager, which exists only for this one call. Told is enough afterwards,
    // as the event is delivered during the call.
    client::GlobalEventManager::Instance = std::make_shared<client::GlobalEventManager>();
    Run("C.LuaCallCSEventInt('Tide', 5)");
    client::GlobalEventManager::Instance = nullptr;
    EXPECT_EQ(Told(), "event Tide 5");
}

TEST_F(CommonBindingsTest, TextsAndNumbersAreConverted) {
    // ToFillInt counts digits without the sign, never cuts a longer number, and here stops at 64
    // characters for a huge width. The Long functions take the high 32 bits first: 1 and 0 give
    // 4294967296, and two halves of all ones give -1. IsNaN is also true for 1e39, which is too
    // large for a float. Parsing accepts blanks around the number, grouping commas, brackets and a
    // trailing minus.
    const struct {
        const char *call, *result;
    } cases[] = {
        {"C.EscapeURL('a b/灯~')", "a+b%2f%e7%81%af~"},
        {"C.GetMD5('a')", "0cc175b9c0f1b6a831c399e269772661"},
        {"C.GetRoundDouble(2.5), C.GetRoundDouble(3.5), C.GetRoundDouble(-2.5)", "2,4,-2"},
        {"C.ToFillInt(7, 3), C.ToFillInt(-5, 3), C.ToFillInt(12345, 3), C.ToFillInt(7, 0)", "007,-005,12345,7"},
        {"#C.ToFillInt(7, 4294967295)", "64"},
        {"C.LongToString(4294967295, 4294967295), C.LongToNum(1, 0), C.LongToInt(1, 5)", "-1,4294967296,5"},
        {"C.LongToLong(0, 5) + 1", "6"},
        {"C.IsNaN(1e39), C.IsNaN(1)", "true,false"},
        {"C.TryParseDouble(' 1,234.5e3 '), C.TryParseDouble('(5)'), C.TryParseDouble('5-')", "true,true,true"},
        {"C.TryParseDouble(''), C.TryParseDouble('5x'), C.TryParseDouble('--5')", "false,false,false"},
        {"#C.GetSupportsRenderTextureFormat(), C.GetSafeArea().Length", "3,4"},
    };
    for (const auto& [call, result] : cases) EXPECT_EQ(Eval(call, 0, 0), result) << call;
    // Texts that can't be parsed are answered with false and must not be logged either.
    EXPECT_EQ(TakeLogged(), "");
}

}  // namespace
}  // namespace bindings
