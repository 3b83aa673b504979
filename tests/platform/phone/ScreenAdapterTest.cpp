/*
 * Checks how ScreenAdapter turns the size of a screen and its notch into a resolution, a fitting
 * mode and the sizes kept for the rest of the client. Tests set a resolution, let FakePhone answer
 * for the device, call UpdateScreenSizes and read the static results. The first measurement is
 * remembered, so a test that wants a fresh one has to clear originSizeInited beforehand.
 */
#include <gtest/gtest.h>

#include "client/global/GameGlobal.h"
#include "engine/host/Screen.h"
#include "platform/phone/FakePhone.h"
#include "platform/phone/ScreenAdapter.h"

namespace platform {
namespace {

namespace Screen = engine::Screen;

class ScreenAdapterTest : public testing::Test {
protected:
    // Clearing before the test as well as after it makes the result independent of measurements
    // taken elsewhere in the same process.
    ScreenAdapterTest() { Forget(); }
    ~ScreenAdapterTest() override {
        Forget();
        // The handler set by the notch test refers to a local variable of that test, so it must
        // not stay behind.
        ScreenAdapter::OnNotchChange = {};
        Screen::SetResolution(1280, 720, false);
    }
    void Forget() { ScreenAdapter::originSizeInited = ScreenAdapter::hasGetDeviceScreen = false; }
    FakePhone phone;
};

TEST_F(ScreenAdapterTest, ThePictureKeepsTheShapeOfTheScreen) {
    // Wide screens get 720 rows: 2400 by 1080 gives 720 * 2400 / 1080 = 1600 columns. Narrower
    // ones get 1280 columns: 2048 by 1536 gives 960 rows, and 1100 by 1000 gives 1163.6, cut to
    // 1163. The notch counts for the mode, not for the picture: 1920 - 100 leaves 1820 by 1080,
    // about 1.69 and below 16:9, so the width is fitted although the picture remains 1280 by 720.
    const struct {
        int width, height, notch, pictureWidth, pictureHeight;
        bool isFitWidth;
        float notchHeight;
    } cases[] = {{2400, 1080, 90, 1600, 720, false, 90},  {1080, 2340, 80, 1560, 720, false, 80},  // held upright
                 {2048, 1536, 0, 1280, 960, true, 0},     {1920, 1080, 0, 1280, 720, false, 0},
                 {1920, 1080, 100, 1280, 720, true, 100},  // too little beside the notch
                 {1100, 1000, 50, 1280, 1163, true, 0}};
    for (const auto& c : cases) {
        // Without this the later rows would be judged by the size remembered from the first.
        Forget();
        Screen::SetResolution(c.width, c.height, true);
        phone.Answer("GetScreenAdapationHeight", c.notch);
        ScreenAdapter::UpdateScreenSizes();
        EXPECT_EQ(Screen::Width(), c.pictureWidth) << c.width;
        EXPECT_EQ(Screen::Height(), c.pictureHeight) << c.width;
        EXPECT_EQ(ScreenAdapter::isFitWidth, c.isFitWidth) << c.width;
        EXPECT_EQ(ScreenAdapter::notchHeight, c.notchHeight) << c.width;
        // The rectangle covers the whole picture, with no strip taken off for the notch.
        const engine::Rect whole{0, 0, static_cast<float>(c.pictureWidth), static_cast<float>(c.pictureHeight)};
        EXPECT_EQ(ScreenAdapter::Get(), whole);
        EXPECT_TRUE(Screen::IsFullScreen());
    }
}

// On Windows neither shape nor resolution is adjusted; what changes is that full screen is left.
TEST_F(ScreenAdapterTest, ADesktopWindowKeepsItsSize) {
    phone.Use(engine::RuntimePlatform::WindowsPlayer);
    Screen::SetResolution(1000, 900, true);
    ScreenAdapter::UpdateScreenSizes();
    EXPECT_EQ(Screen::Width(), 1000);
    EXPECT_FALSE(Screen::IsFullScreen());
    EXPECT_EQ(ScreenAdapter::safeArea.height, 900);
    EXPECT_EQ(client::GameGlobal::ScreenSize.x, 1000);
}

TEST_F(ScreenAdapterTest, ThePhoneKnowsTheWholeScreen) {
    Screen::SetResolution(1280, 720, true);
    phone.Answer("GetScreenWidth", 2400);
    phone.Answer("GetScreenHeight", 1080);
    ScreenAdapter::UpdateScreenSizes();
    EXPECT_EQ(client::GameGlobal::ScreenSize.x, 1280) << "not asked before the first measurement";
    EXPECT_EQ(ScreenAdapter::GetDeviceScreenWidth(), 2400);
    // From here on the phone's answer replaces the engine's own size, which is still 1280.
    ScreenAdapter::InitScreenInfoAfterResolutionChanged();
    EXPECT_EQ(client::GameGlobal::ScreenSize.x, 2400);

    // One that stops answering must not leave a screen of size 0.
    engine::Plugins::Clear();
    // Forces a new measurement now that no plugin answers, so both sizes have to come from the
    // engine's 1280 by 720.
    ScreenAdapter::originSizeInited = false;
    ScreenAdapter::UpdateScreenSizes();
    EXPECT_EQ(client::GameGlobal::ScreenSize.x, 1280);
    EXPECT_EQ(ScreenAdapter::GetDeviceScreenHeight(), 720);
}

TEST_F(ScreenAdapterTest, ANotchFromTheScriptsLastsUntilTheNextUpdate) {
    bool moves = false;
    ScreenAdapter::OnNotchChange = [&] { moves = true; };
    // The handler runs during the call itself, so the flag can be read straight afterwards.
    ScreenAdapter::SetNotchHeight(33);
    EXPECT_TRUE(moves);
    EXPECT_EQ(ScreenAdapter::notchHeight, 33);
    phone.Answer("GetScreenAdapationHeight", 12);
    ScreenAdapter::UpdateScreenSizes();
    EXPECT_EQ(ScreenAdapter::notchHeight, 12);
}

}  // namespace
}  // namespace platform
