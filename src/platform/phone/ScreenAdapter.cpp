/*
 * Measures the device's screen, chooses whether the picture is fitted by width or by height, and
 * sets a resolution of the same shape. UpdateScreenSizes measures once, until originSizeInited is
 * reset, and chooses the fit anew on each later call. InitScreenInfoAfterResolutionChanged
 * measures again but leaves the resolution alone. Both work on GameGlobal::ScreenSize, which holds
 * the longer side as x whichever way the device is held.
 */
#include "platform/phone/ScreenAdapter.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "platform/phone/PhoneHelper.h"

namespace platform {

using client::BuildConfig;
using client::CLog;
using client::GameGlobal;
using engine::ToText;
namespace Screen = engine::Screen;

namespace {

std::string PictureSize(const char* between = " ") {
    return std::to_string(Screen::Width()) + between + std::to_string(Screen::Height());
}

// Needs a device.y above zero, which MeasureDevice has checked. A screen of 2200 by 2000 has the
// ratio 1.1, below 1.2, and so counts as having no notch.
void ReadNotchHeight(engine::Vector2 device) {
    ScreenAdapter::notchHeight = static_cast<float>(PhoneHelper::GetScreenAdapationHeight());
    if (device.x / device.y < 1.2f) ScreenAdapter::notchHeight = 0;
}

/// False for a screen without a size.
bool MeasureDevice() {
    // With a braced list minmax returns values; with two plain arguments it would return
    // references to temporaries that are gone after this line.
    const auto [shorter, longer] =
        std::minmax({ScreenAdapter::GetDeviceScreenWidth(), ScreenAdapter::GetDeviceScreenHeight()});
    // Checked before anything is stored, so a failed measurement leaves the earlier size and notch
    // in place.
    if (shorter <= 0) return false;
    GameGlobal::ScreenSize = {static_cast<float>(longer), static_cast<float>(shorter)};
    ReadNotchHeight(GameGlobal::ScreenSize);
    return true;
}

std::string DeviceSize() {
    return "w = " + ToText(GameGlobal::ScreenSize.x) + "  h = " + ToText(GameGlobal::ScreenSize.y);
}

/// Whether the phone tells the size of its screen. One that doesn't isn't asked in every frame.
void AskPhoneForScreen() {
    if (!BuildConfig::IsAndroid()) return;
    // The width itself isn't needed here. The call is made for the error text it leaves behind,
    // which must be read before another call to the phone can replace it.
    PhoneHelper::GetScreenWidth();
    ScreenAdapter::hasGetDeviceScreen = PhoneHelper::CurCallError().empty();
}

void TakeWholePicture() {
    ScreenAdapter::safeArea = {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

/// What the phone says, if it does.
int DevicePixels(int (*ask)(), int picture) {
    // 0 stands for "not told", so an answer of zero or less also falls back to the picture's size.
    const int pixels = BuildConfig::IsAndroid() && ScreenAdapter::hasGetDeviceScreen ? ask() : 0;
    return pixels > 0 ? pixels : picture;
}

}  // namespace

void ScreenAdapter::UpdateScreenSizes() {
    Screen::SetFullScreen(!BuildConfig::IsWindows());
    if (!originSizeInited) {
        // originSizeInited stays false here, so the next update tries again.
        if (!MeasureDevice()) return;
        originSizeInited = true;
        CLog::Info("Origin Screen Size " + DeviceSize() + " " + ToText(notchHeight) + " " + PictureSize());
        // Comes after the measurement. hasGetDeviceScreen starts as false, so a first measurement
        // takes the picture's size, and later calls can use the phone's.
        AskPhoneForScreen();
    }
    const engine::Vector2 device = GameGlobal::ScreenSize;
    if (BuildConfig::IsWindows()) {
        // The squarish rule of ReadNotchHeight isn't applied on Windows, and the resolution isn't
        // touched.
        notchHeight = static_cast<float>(PhoneHelper::GetScreenAdapationHeight());
    } else {
        ReadNotchHeight(device);
        CLog::Info("Screen0 " + DeviceSize() + " " + ToText(notchHeight) + " " + PictureSize());
        // The two extra pixels let a screen of exactly the design's shape fit the height: 1280 by
        // 720 without a notch gives 1282 / 720 = 1.781, just above 1.778. A screen of 1920 by 1200
        // with a notch of 96 gives 1826 / 1200 = 1.52 and fits the width.
        isFitWidth = (device.x + 2 - notchHeight) / device.y < designAspect;
        if (isFitWidth) {
            // The notch is added in design units, and the height follows the device's shape. For
            // 1920 by 1200 with a notch of 96 the width is 1280 + 64 = 1344 and the height 840.
            const float width = designWidth + notchHeight * designWidth / device.x;
            SetResolution(width, device.y * width / device.x);
        } else {
            SetResolution(device.x * designHeight / device.y, designHeight);
        }
        CLog::Info("Screen1 w = " + PictureSize("  h = "));
        CLog::Info("Screen2 w = " + std::to_string(Screen::DisplayWidth()) +
                   "  h = " + std::to_string(Screen::DisplayHeight()));
        CLog::Info("DeviceScreen w = " + std::to_string(GetDeviceScreenWidth()) +
                   "  h = " + std::to_string(GetDeviceScreenHeight()) + " notchHeight=" + ToText(notchHeight));
    }
    TakeWholePicture();
}

// Depends on isFitWidth, so the update sets that first. Only the ratio of the arguments counts for
// the size: 1344 by 840 becomes 1280 by 800 when the width is fitted to 1280, and 1600 by 720
// stays so when the height is fitted to 720.
void ScreenAdapter::SetResolution(float width, float height) {
    const float targetWidth = isFitWidth ? fitResolutionWidth : fitResolutionHeight * width / height;
    const float targetHeight = isFitWidth ? fitResolutionWidth * height / width : fitResolutionHeight;
    const std::string line = "SetResolution w=" + ToText(width) + "  h=" + ToText(height) +
                             " wt=" + ToText(targetWidth) + " ht=" + ToText(targetHeight);
    CLog::InfoNoLog(line);
    engine::Log::Info(line);  // also while the client is under review
    const int pixelsWide = engine::Saturate<int>(std::floor(targetWidth));
    const int pixelsHigh = engine::Saturate<int>(std::floor(targetHeight));
    if (pixelsWide > 0 && pixelsHigh > 0) Screen::SetResolution(pixelsWide, pixelsHigh, !BuildConfig::IsWindows());
}

void ScreenAdapter::InitScreenInfoAfterResolutionChanged() {
    if (!BuildConfig::IsAndroid()) return;
    CLog::Info("InitScreenInfoAfterResolutionChanged");
    Screen::SetFullScreen(true);
    if (!MeasureDevice()) return;
    CLog::Info("Origin Screen Size " + DeviceSize() + "  " + ToText(notchHeight) +
               " orientation:" + std::string(Screen::OrientationName(Screen::Orientation())));
    // Asked again because the phone's answer may have changed; the measurement above still went by
    // the earlier one.
    AskPhoneForScreen();
    TakeWholePicture();
}

float ScreenAdapter::LiuHaiWidthRate() {
    return safeArea.x / static_cast<float>(Screen::Width());
}

// The height is stored before the delegate runs, so listeners that read notchHeight find the new
// value.
void ScreenAdapter::SetNotchHeight(float height) {
    notchHeight = height;
    OnNotchChange();
}

int ScreenAdapter::GetDeviceScreenWidth() {
    return DevicePixels(&PhoneHelper::GetScreenWidth, Screen::Width());
}

int ScreenAdapter::GetDeviceScreenHeight() {
    return DevicePixels(&PhoneHelper::GetScreenHeight, Screen::Height());
}

}  // namespace platform
