/*
 * Checks preferences, plugins, application folders, device facts, screen and permissions against a
 * real folder tree named "host" below the working directory. The fixture empties that tree and
 * starts the host before a test, and stops it and clears the shared plugins, frames and window
 * after. Most of what is tested is state shared by the whole process, so a test that changes the
 * environment or adds a listener undoes that itself. Where a test needs a second run of the
 * program, it sets the application up with another folder and then with the first again, so values
 * have to come back from disk.
 */
#include <cstdlib>
#include <filesystem>
#include <thread>

#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/host/Host.h"
#include "engine/host/Plugins.h"
#include "engine/host/Preferences.h"
#include "engine/host/Screen.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

class HostTest : public ::testing::Test {
protected:
    // The old tree goes before Host::Start, so that no preferences or device id of an earlier test
    // are found. The slash at the end of the folder is on purpose: FoldersHaveNoSlashAtTheEnd
    // expects it to be gone.
    void SetUp() override {
        std::filesystem::remove_all("host");
        Use("host/one/");
        Host::Start();
    }
    void TearDown() override {
        Host::Stop();
        Plugins::Clear();
        Frame::Clear();
        Window::Close();
    }
    static void Use(const std::string& folder, RuntimePlatform platform = RuntimePlatform::WindowsPlayer) {
        Application::SetUp({.platform = platform, .persistentFolder = folder, .cacheFolder = "host/cache"});
    }
};

TEST_F(HostTest, PreferencesOutliveTheRun) {
    // The length 3 is needed because the text holds a zero byte, at which a plain literal would
    // end after one byte. The tab, line breaks and backslashes of the other text are what a file
    // made of lines has to escape, in keys as well as in values.
    const std::string odd = "a\tb\\n\nc\\", notText("\xff\0\x01", 3);
    Preferences::SetText("odd " + odd, odd);
    Preferences::SetText("bytes", notText);
    Preferences::SetText("empty", "");
    // This is -(2^53 + 1), the first whole number below zero that a double can't hold. On a way
    // through a double it would come back as -9007199254740992.
    Preferences::SetInteger("big", -9007199254740993);
    Preferences::SetNumber("third", 1.0 / 3);
    Preferences::SetText("gone", "x");
    Preferences::Delete("gone");
    Preferences::Save();
    Use("host/two");
    // Reading from the second folder pushes the first one's values out of memory, so the checks
    // after the next Use see what Save wrote.
    EXPECT_EQ(Preferences::GetText("bytes", "none"), "none");
    Use("host/one");
    EXPECT_EQ(Preferences::GetText("odd " + odd), odd);
    EXPECT_EQ(Preferences::GetText("bytes"), notText);
    EXPECT_EQ(Preferences::GetText("empty", "fallback"), "");
    EXPECT_EQ(Preferences::GetInteger("big"), -9007199254740993);
    EXPECT_EQ(Preferences::GetNumber("third"), 1.0 / 3);
    // A value isn't turned into another type: asking for a stored integer as text gives the
    // fallback.
    EXPECT_EQ(Preferences::GetText("big", "fallback"), "fallback");
    EXPECT_FALSE(Preferences::Has("gone"));
    Preferences::DeleteAll();
    EXPECT_FALSE(Preferences::Has("odd"));
}

TEST_F(HostTest, BrokenPreferencesAreKeptAside) {
    Preferences::SetText("a", "1");
    Preferences::SetText("b", "2");
    Preferences::Save();
    const std::string good = File::ReadText("host/one/preferences");
    // Three kinds of damage: the last two bytes cut off, the first line missing, and nothing left
    // at all.
    for (const std::string& broken :
         {good.substr(0, good.size() - 2), good.substr(good.find('\n') + 1), std::string()}) {
        // The other folder has to be read in between. Otherwise the values of host/one could still
        // be in memory and the broken file would not be looked at.
        Use("host/other");
        Preferences::Has("a");
        File::Write("host/one/preferences", broken);
        Use("host/one");
        // A damaged file is given up as a whole, with no single values saved from it. Its exact
        // bytes are kept beside it, and each round replaces the copy of the round before.
        EXPECT_FALSE(Preferences::Has("b")) << broken;
        EXPECT_EQ(File::ReadText("host/one/preferences.broken"), broken);
    }
}

TEST_F(HostTest, PreferencesThatCantBeWrittenAreAnErrorAndStay) {
    // A folder that isn't empty stands where the file belongs, so it can be neither read as a file
    // nor simply replaced by one.
    std::filesystem::create_directories("host/one/preferences/in the way");
    Use("host/other");
    Preferences::Has("a");
    Use("host/one");
    Preferences::SetText("a", "1");
    // Made once more in case reading has moved the first folder aside; if it is still there, this
    // does nothing.
    std::filesystem::create_directories("host/one/preferences/in the way");
    EXPECT_THROW(Preferences::Save(), Error);
    EXPECT_EQ(Preferences::GetText("a"), "1");
    std::filesystem::remove_all("host/one/preferences");
    // The failed Save must neither drop the values nor count them as saved, or this second one
    // would have nothing to write.
    Preferences::Save();
    EXPECT_TRUE(std::filesystem::is_regular_file("host/one/preferences"));
}

class Receiver : public Component {
    ENGINE_TYPE(Receiver);

public:
    // Adds the text before it throws, so a test can tell a call that failed from one that never
    // came.
    void OnAnswer(const std::string& text) {
        heard += text;
        if (text == "!") throw Error("a receiver fails");
    }
    std::string heard;
};
ENGINE_DEFINE(Receiver, Component, "Test.Host.Receiver") {
    type.Method("OnAnswer", &Receiver::OnAnswer);
}

TEST_F(HostTest, PluginsAreCalledByName) {
    const char* name = "com.example.Plugin";
    EXPECT_THROW(Plugins::CallStatic(name, "Add"), PluginAbsentError);
    Plugins::Register(name, "Add",
                      [](const Value::List& a) { return Value(a.at(0).AsInteger() + a.at(1).AsInteger()); });
    // 2^40 + 2 doesn't fit into 32 bits, so both the arguments and the result have to stay 64 bits
    // wide.
    EXPECT_EQ(Plugins::CallStatic(name, "Add", {2, std::int64_t{1} << 40}), Value((std::int64_t{1} << 40) + 2));
    // The empty list makes a.at(0) throw inside the method, and the caller gets that exception.
    EXPECT_THROW(Plugins::CallStatic(name, "Add", {}), std::exception) << "the method's own failure";
    EXPECT_THROW(Plugins::CallStatic(name, "Other"), PluginAbsentError);
    // The method takes itself away while it runs, as registering nullptr removes it. It then still
    // reads its captured name, so CallStatic has to keep the function alive until it returns.
    Plugins::Register(name, "Once", [&](const Value::List&) {
        Plugins::Register(name, "Once", nullptr);
        return Value(name);
    });
    EXPECT_EQ(Plugins::CallStatic(name, "Once").AsText(), name);
    EXPECT_THROW(Plugins::CallStatic(name, "Once"), PluginAbsentError);
}

TEST_F(HostTest, RepliesReachTheirObjectInALaterFrame) {
    Receiver* receiver = Create<Node>("Game")->AddComponent<Receiver>();
    // Neither a reply to a node that doesn't exist nor a receiver that throws may hold up the
    // replies behind them.
    Plugins::Reply("Nobody", "OnAnswer", "?");
    Plugins::Reply("Game", "OnAnswer", "!");
    // Replies may come from any thread. The join makes sure that all five are waiting before the
    // frame runs, and that heard is still empty then shows that Reply itself calls nobody.
    std::thread([] {
        for (char c = 'a'; c <= 'e'; ++c) Plugins::Reply("Game", "OnAnswer", std::string(1, c));
    }).join();
    EXPECT_EQ(receiver->heard, "");
    Frame::Run();
    EXPECT_EQ(receiver->heard, "!abcde");
}

TEST_F(HostTest, TheEndGoesRoundOnce) {
    int heard = 0;
    int listener = Frame::AddListener([&](Frame::Event event, bool) { heard += event == Frame::Event::Quit; });
    Preferences::SetText("last", "word");
    // The first request wins: the Quit after it neither changes the ending to Quit nor raises a
    // second event. The second Frame::Run below would show one.
    Application::Restart();
    Application::Quit();
    EXPECT_EQ(heard, 0) << "not within the call";
    Frame::Run();
    Frame::Run();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(Application::Ended(), Application::Ending::Restart);
    // Nobody called Save, so the end of the run has written the preferences.
    EXPECT_TRUE(std::filesystem::exists("host/one/preferences"));
    // The listener holds a reference to the local counter and must go before the counter does.
    Frame::RemoveListener(listener);
}

TEST_F(HostTest, FoldersHaveNoSlashAtTheEnd) {
    EXPECT_EQ(Application::PersistentFolder(), "host/one");
    EXPECT_TRUE(std::filesystem::is_directory("host/cache"));
    setenv("XDG_DATA_HOME", "host/home", 1);
    // Without a persistent folder it is made from XDG_DATA_HOME and the identifier, here
    // "host/home" and "my.game".
    Application::SetUp({.identifier = "my.game", .cacheFolder = "host/cache"});
    EXPECT_EQ(Application::PersistentFolder(), "host/home/my.game");
    EXPECT_TRUE(Application::DataFolder().ends_with("/data"));
    unsetenv("XDG_DATA_HOME");
}

TEST_F(HostTest, LanguageComesFromTheSystem) {
    struct {
        const char *locale, *culture;
        SystemLanguage language;
    } rows[] = {{"zh_CN.UTF-8", "zh-CN", SystemLanguage::ChineseSimplified},
                {"zh_TW", "zh-TW", SystemLanguage::ChineseTraditional},
                {"de_AT@euro", "de-AT", SystemLanguage::German},
                {"ko", "ko", SystemLanguage::Korean},
                {"fil_PH", "fil-PH", SystemLanguage::Unknown},
                {"C.UTF-8", "", SystemLanguage::Unknown}};
    for (const auto& row : rows) {
        // LC_ALL goes before the other locale variables, so the machine's own settings don't
        // matter. It changes with each row, so the answer can't be one kept from the first call.
        // The culture is the locale up to "." or "@", with "-" for "_".
        setenv("LC_ALL", row.locale, 1);
        EXPECT_EQ(Application::CultureName(), row.culture);
        EXPECT_EQ(Application::Language(), row.language) << row.locale;
    }
    unsetenv("LC_ALL");
}

TEST_F(HostTest, TheDeviceKeepsItsIdAndCanBeAnother) {
    std::string id = Device::Id();
    EXPECT_EQ(id.size(), 32u);
    Use("host/two");
    EXPECT_NE(Device::Id(), id);
    Use("host/one");
    EXPECT_EQ(Device::Id(), id);
    std::filesystem::create_directory("host/three");
    // Reading at offset 0 of this file fails although it exists. The device then gets an id all
    // the same, but the entry must not be overwritten.
    std::filesystem::create_symlink("/proc/self/mem", "host/three/device_id");  // nobody can read its beginning
    Use("host/three");
    EXPECT_EQ(Device::Id().size(), 32u);
    EXPECT_TRUE(std::filesystem::is_symlink("host/three/device_id")) << "it may be readable next time";
    EXPECT_GT(Device::SystemMemory(), 100);
    EXPECT_GE(Device::ProcessorCount(), 1);

    Device::Pretend("graphicsDeviceName", "Mali-T760 MP8");
    Device::Pretend("hasNetwork", false);
    EXPECT_EQ(Device::GraphicsName(), "Mali-T760 MP8");
    EXPECT_FALSE(Device::HasNetwork());
    auto report = Device::Report();
    // An assertion that ends the test, as the lines below index into the report. They also fix its
    // order, so a new entry before number 43 moves these numbers.
    ASSERT_EQ(report.size(), 52u);
    EXPECT_EQ(report[43].first, "graphicsDeviceName");
    EXPECT_EQ(report[43].second.AsText(), "Mali-T760 MP8");
    Device::Pretend("graphicsDeviceName", nullptr);
    Device::Pretend("hasNetwork", nullptr);
    EXPECT_EQ(Device::GraphicsName(), "") << "no window";
    Window::Open({.width = 16, .height = 16, .headless = true});
    EXPECT_NE(Device::GraphicsName(), "");
    // The report is asked for again because the one above was made before there was a window.
    EXPECT_GE(Device::Report()[19].second.AsInteger(), 2048) << "the largest texture";
}

TEST_F(HostTest, TheScreenIsThePicture) {
    Screen::SetResolution(1280, 720, false);
    EXPECT_EQ(Screen::SafeArea(), (Rect{0, 0, 1280, 720}));
    Screen::SetSafeArea(Rect{90, 0, 1190, 720});
    EXPECT_EQ(Screen::SafeArea().x, 90);
    Screen::SetSafeArea(std::nullopt);
    EXPECT_EQ(Screen::Orientation(), ScreenOrientation::LandscapeLeft);
    // 1280 by 720 is wider than high, so the picture lies on its side; with the left way forbidden
    // only the right one remains for it.
    Screen::SetAutoRotation(ScreenOrientation::LandscapeLeft, false);
    EXPECT_EQ(Screen::OrientationName(Screen::Orientation()), "LandscapeRight");
    Screen::SetAutoRotation(ScreenOrientation::LandscapeLeft, true);

    Use("host/one", RuntimePlatform::Android);
    Window::Open({.width = 240, .height = 108, .headless = true});
    EXPECT_EQ(Screen::Width(), 240);
    // With a window open the new size goes to the window too, and 72 by 160, higher than wide,
    // makes it Portrait.
    Screen::SetResolution(72, 160, true);
    EXPECT_TRUE(Screen::IsFullScreen());
    EXPECT_EQ(Window::Height(), 160);
    EXPECT_EQ(Screen::Orientation(), ScreenOrientation::Portrait);
}

TEST_F(HostTest, PermissionsAreGrantedUnlessRefused) {
    Application::SetPermissionAnswer("camera", false);
    for (const char* permission : {"camera", "microphone"}) {
        // Also a permission that will be granted isn't held before it has been asked for.
        EXPECT_FALSE(Application::HasPermission(permission));
        Application::RequestPermission(permission);
    }
    EXPECT_FALSE(Application::HasPermission("camera"));
    EXPECT_TRUE(Application::HasPermission("microphone"));
}

}  // namespace
}  // namespace engine
