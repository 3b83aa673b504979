/*
 * Drives the first screen, its alerts and the logo movie in a headless program, on a clock that
 * the tests move by hand. Each test starts a new program over an emptied folder "w", acts on the
 * screen, runs frames and then reads labels, nodes or loaded texts. Loads take their data from
 * small files on disk, and their handlers append to a shared list in the order of arrival. Nothing
 * on the screen moves unless frames are run, so an expectation belongs to the frames and seconds
 * run before it.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "core/parallel/Waiting.h"
#include "engine/canvas/Button.h"
#include "engine/files/File.h"
#include "engine/host/Input.h"
#include "engine/host/Screen.h"
#include "engine/program/Program.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"
#include "platform/phone/ScreenAdapter.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/FirstLogoView.h"
#include "startup/first/FirstMeet.h"

namespace startup {
namespace {

using engine::Vector2;
using testing::ElementsAre;

class FirstMeetTest : public testing::Test {
protected:
    FirstMeetTest() {
        // The folder outlives a test, so it is emptied before the program starts and could find
        // files of an earlier one.
        std::filesystem::remove_all("w");
        engine::Program::Start({.application = {.packageFolder = std::filesystem::absolute("w/package"),
                                                .persistentFolder = std::filesystem::absolute("w/persistent")},
                                .window = {.width = 1440, .height = 720, .headless = true}});
        engine::Time::SetClock([this] { return clock_; });
        engine::Create<engine::Node>("Game");
        client::BuildConfig::isInnerNet = true;
        client::StartConfig::loadedConfig = true;
        for (const char* name : {"a", "b", "c"}) engine::File::Write(std::string("w/") + name, std::string_view(name));
    }
    ~FirstMeetTest() override {
        // The clock's lambda holds this fixture. It serves until the program has stopped, and must
        // be taken out before the fixture is gone.
        engine::Program::Stop();
        engine::Time::SetClock(nullptr);
        client::BuildConfig::isInnerNet = client::StartConfig::loadedConfig = false;
    }

    // The seconds are the total for all frames: Run(10, 4) moves the clock 0.4 s before each
    // frame. With the default of 0 the clock stands still.
    void Run(int frames, double seconds = 0) {
        for (int i = 0; i < frames; ++i) {
            clock_ += seconds / frames;
            // Real time has to pass too, as work outside the frame loop doesn't follow the test's
            // clock.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine::Frame::Run();
        }
    }
    /// Until so many files have come, and a little longer.
    void Load(std::size_t count) {
        // The comma runs one frame after each failed check and still yields false. A failed ASSERT
        // only leaves Load, so the calling test goes on to its own checks.
        ASSERT_TRUE(core::Until([&] { return loaded_.size() >= count || (Run(1), false); }));
        // The extra frames give a load that should not happen the chance to show up in loaded_.
        Run(20);
    }
    // Goes through the engine's input at the widget's own position, unlike a direct call of
    // onClick, so the widget must be visible and on top. The frames afterwards let the tap play
    // out.
    void Tap(engine::Component& widget) {
        const engine::Vector3 place = widget.GetTransform().Position();
        engine::Input::PlayTap({place.x, place.y});
        Run(4);
    }
    static std::string Url(const char* name) { return std::filesystem::absolute(std::string("w/") + name); }
    // Handlers add texts as they come, so loaded_ shows order as well as number.
    WebRequestDoneHandler Note() {
        return [this](std::shared_ptr<engine::WebRequest> request) { loaded_.push_back(request->Text()); };
    }

    double clock_ = 1;
    std::vector<std::string> loaded_;
};

TEST_F(FirstMeetTest, ShowsProgressAndLessForReviewers) {
    FirstMeet& screen = *FirstMeet::Instance;
    FirstLoadingView& view = *screen.loadingview;
    screen.ShowLoading("text", 0, 10);
    EXPECT_FALSE(view.GetNode().ActiveSelf());
    Run(10, 1);
    EXPECT_TRUE(view.GetNode().ActiveSelf());
    EXPECT_EQ(view.lab_desc->text, "text");
    // With the second run before, 5 of the 10 seconds have passed, hence 50%.
    Run(10, 4);
    EXPECT_EQ(view.lab_prog->text, "50%");
    // Now 11 seconds have passed, more than the 10 asked for, yet the bar waits at 98% until it is
    // told of the end.
    Run(10, 6);
    EXPECT_EQ(view.lab_prog->text, "98%");
    // The number is cut, not rounded, and starts at 1: 0.999 gives 99%, and 100% is kept for
    // exactly 1.
    for (const auto& [value, text] : {std::pair(0.0f, "1%"), {0.999f, "99%"}, {1.0f, "100%"}}) {
        screen.SetProgress(value);
        EXPECT_EQ(view.lab_prog->text, text);
    }
    Run(1);
    EXPECT_EQ(view.lab_prog->text, "100%") << "the bar has stopped by itself";

    // Puts the names that Find turns up into one string, in the order of this array, so that one
    // comparison covers both what is there and what is not.
    auto parts = [&] {
        std::string seen;
        for (const char* part : {"bar_loading", "bar_thumb", "lab_prog", "bg2", "eff_loading", "lab_desc"})
            if (engine::Node::Find(part)) seen += std::string(part) + " ";
        return seen;
    };
    EXPECT_EQ(parts(), "bar_loading bar_thumb lab_prog bg2 lab_desc ");
    // Without a loaded config the effect takes the place of the bar, its number and bg2; only the
    // description stays.
    client::StartConfig::loadedConfig = false;
    screen.ShowLoading("review", 1, 0);
    EXPECT_EQ(parts(), "eff_loading lab_desc ");
    client::StartConfig::loadedConfig = true;
    // The flag alone changes nothing on the screen; ApplyLayout reads it again without a new
    // ShowLoading.
    screen.ApplyLayout();
    EXPECT_EQ(parts(), "bar_loading bar_thumb lab_prog bg2 lab_desc ");
}

TEST_F(FirstMeetTest, LoadsOneThingAtATime) {
    FirstMeet& screen = *FirstMeet::Instance;
    screen.StartLoader(
        Url("a"),
        [&](std::shared_ptr<engine::WebRequest> request) {
            loaded_.push_back(request->Text());
            // A load may be started from the handler of the one before: the loader is free again
            // by the time it calls back.
            screen.StartLoader(Url("b"), Note(), 3, false);
        },
        3, false);
    EXPECT_EQ(screen.GetLoadingUrl(), Url("a"));
    // This and the next call come while "a" is under way. They are dropped, not queued, so "c"
    // never arrives.
    screen.StartLoader(Url("c"), Note(), 3, false);
    screen.StartLoaderWithMultiRequest({Url("c")}, Note(), 3, false);
    Load(2);
    EXPECT_THAT(loaded_, ElementsAre("a", "b")) << "others were refused";
    EXPECT_EQ(screen.GetLoadingUrl(), std::nullopt);
    EXPECT_EQ(FirstMeet::DownloadProgress(), 1);

    loaded_.clear();
    // A finished load leaves its progress at 1; StopLoader is what clears it.
    screen.StopLoader();
    EXPECT_EQ(FirstMeet::DownloadProgress(), std::nullopt);
    screen.StartLoaderWithMultiRequest({Url("a"), Url("b")}, Note(), 3, false);
    Load(2);
    // Only the number is compared, so the two may arrive in either order.
    EXPECT_EQ(loaded_.size(), 2u);
    screen.StartLoader(Url("c"), Note(), 3, false);
    // There is nothing to wait for when a load is refused, so a fixed number of frames gives it
    // time to turn up wrongly.
    Run(50);
    EXPECT_EQ(loaded_.size(), 2u) << "many loads end with StopLoader only";
    screen.StopLoader();
    screen.StartLoader(Url("c"), Note(), 3, false);
    screen.StopLoader();
    Run(50);
    EXPECT_EQ(loaded_.size(), 2u) << "what was stopped never calls back";
}

TEST_F(FirstMeetTest, EachAlertHasItsOwnButtons) {
    FirstMeet& screen = *FirstMeet::Instance;
    std::string pressed;
    // The name is copied, as the parameter is gone when the button is pressed; the string is
    // shared by all the buttons.
    auto press = [&](const char* name) { return [&pressed, name] { pressed += name; }; };
    screen.ShowAlert("old", press("ok"), press("cancel"), "确定", "取消");
    // Instance moves on to the next alert, so the first one needs a handle of its own.
    engine::Handle<FirstAlert> old = FirstAlert::Instance;
    screen.ShowAlert("new", press("retry"), {}, "重试", "");
    Run(1);
    EXPECT_FALSE(FirstAlert::Instance->btn_cancel->GetNode().ActiveSelf());
    // A lone button stands in the middle of the 1440 wide window, at 720. With a cancel button
    // beside it, it stands 139 further right, at 859.
    EXPECT_EQ(FirstAlert::Instance->btn_ok->GetTransform().Position(), (engine::Vector3{720, 260, 0}));
    EXPECT_EQ(old->btn_ok->GetTransform().Position(), (engine::Vector3{859, 260, 0}));

    // The older alert calls its own handler and is gone at once, without a frame, while the newer
    // one stays.
    old->btn_cancel->onClick();
    EXPECT_EQ(pressed, "cancel");
    EXPECT_FALSE(old);
    Tap(*FirstAlert::Instance->btn_ok);
    EXPECT_EQ(pressed, "cancelretry");
    EXPECT_FALSE(FirstAlert::Instance);
}

TEST_F(FirstMeetTest, AnAlertLeavesTheGameInSight) {
    FirstAlert::Show("text", {}, {}, "title", "ok", "cancel");
    Run(2);
    // HasInstance asks without creating the screen, which reading Instance would do.
    EXPECT_FALSE(FirstMeet::HasInstance());
    Tap(*FirstAlert::Instance->btn_ok);
    EXPECT_FALSE(FirstAlert::Instance);
}

TEST_F(FirstMeetTest, GoesAndComesBack) {
    // Bundles that can't be read must not keep the screen from coming up.
    for (const char* name : {"firstmeet", "firstmeet_v0"})
        engine::File::Write("w/persistent/FirstLoading/" + std::string(name) + ".assetbundle", "broken");
    FirstMeet::Instance->HideView(1);
    // Half of the one second given to HideView is over, so the node is still there; the next run
    // brings it to 1.5 s.
    Run(5, 0.5);
    EXPECT_TRUE(engine::Node::Find("FirstMeet"));
    Run(5, 1);
    EXPECT_FALSE(engine::Node::Find("FirstMeet"));
    const std::size_t count = engine::ObjectStore::Count();
    // Two rounds make a leak add up: one object left behind by each would exceed the single one
    // allowed.
    for (int i = 0; i < 2; ++i) {
        FirstMeet::Unload();
        EXPECT_TRUE(FirstMeet::IsDestory);
        FirstMeet::Instance->ShowLoading("again", 1, 0);
        EXPECT_FALSE(FirstMeet::IsDestory);
        Run(5, 1);
    }
    EXPECT_LE(engine::ObjectStore::Count(), count + 1) << "its pictures go with it";
}

TEST_F(FirstMeetTest, KeepsClearOfNotchesAndFillsTheScreen) {
    FirstMeet::Instance->ShowLoading("", 1, 0);
    const struct {
        int width, height;
        engine::Rect area;
        Vector2 anchorMin, anchorMax;
        // The expected scale is the larger of width / 1440 and height / 720, so that the picture
        // covers the screen: for 1024 x 768 that is 768 / 720, not 1024 / 1440. The anchors are
        // the safe area as a share of the screen: 256 / 2560 = 0.1 and (256 + 2048) / 2560 = 0.9.
        float scale;
    } cases[] = {
        {1280, 720, {0, 0, 1280, 720}, {0, 0}, {1, 1}, 1},
        {2560, 1080, {256, 0, 2048, 1080}, {0.1f, 0}, {0.9f, 1}, 2560 / 1440.0f},
        {1024, 768, {0, 0, 1024, 768}, {0, 0}, {1, 1}, 768 / 720.0f},
    };
    for (const auto& c : cases) {
        engine::Screen::SetResolution(c.width, c.height, false);
        platform::ScreenAdapter::safeArea = c.area;
        // No layout method is called here; the screen has to notice the new size and area in its
        // frames.
        Run(3, 1);
        const auto* panel = engine::Node::Find("panel")->GetComponent<engine::RectTransform>();
        EXPECT_EQ(panel->anchorMin, c.anchorMin) << c.width;
        EXPECT_EQ(panel->anchorMax, c.anchorMax) << c.width;
        EXPECT_EQ(FirstMeet::Instance->loadingview->img_bg->GetTransform().LocalScale().x, c.scale) << c.width;
    }
}

TEST_F(FirstMeetTest, ABrokenMovieIsOverAtOnce) {
    EXPECT_FALSE(FirstLogoView::ShowLogoMovie()) << "there is none";
    FirstLogoView::Unload();
    engine::File::Write("w/package/firstloading/logo.mp4", "no movie");
    int ends = 0;
    FirstLogoView::onFinish = [&] { ++ends; };
    // A file that is there counts as a start, even if it can't be played; the failure arrives
    // later through onFinish.
    EXPECT_TRUE(FirstLogoView::ShowLogoMovie());
    EXPECT_TRUE(core::Until([&] { return ends > 0 || (Run(1, 0.02), false); }));
    // More frames show that the end is told once and not repeated.
    Run(20, 1);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(FirstLogoView::isMovieFinished);
    FirstLogoView::Unload();
    // The handler is static and refers to the local counter, so it must not stay behind after the
    // test.
    FirstLogoView::onFinish = {};
}

}  // namespace
}  // namespace startup
