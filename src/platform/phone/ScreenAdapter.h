#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"

namespace platform {

/// Fits the picture to the phone's screen, whose shape it keeps, and knows what a notch takes away.
///
/// The picture has the design's width on screens that are squarer than the design, and its height on all
/// others. A desktop window is left as it is. Main thread only.
class ScreenAdapter {
public:
    /// At the start and whenever the picture's size has changed. A screen without a size changes nothing.
    static void UpdateScreenSizes();
    /// Sets a picture with the shape of this one.
    static void SetResolution(float width, float height);
    /// A moment after the phone has changed its screen: measures it anew. Android only.
    static void InitScreenInfoAfterResolutionChanged();

    /// The whole picture, as of the last update.
    static engine::Rect Get() { return safeArea; }
    static inline engine::Rect safeArea;
    static float LiuHaiWidthRate();

    /// Pixels of the device; 0 without a notch and on squarish screens.
    static inline float notchHeight = 0;
    /// Until the next update.
    static void SetNotchHeight(float height);
    static inline engine::Delegate<void()> OnNotchChange;

    /// The device's own screen where the phone tells it, else the picture.
    static int GetDeviceScreenWidth();
    static int GetDeviceScreenHeight();
    static int GetCurrentWidth() { return GetDeviceScreenWidth(); }
    static int GetCurrentHeight() { return GetDeviceScreenHeight(); }
    static inline bool hasGetDeviceScreen = false;
    /// The device was measured. Off has the next update do it again.
    static inline bool originSizeInited = false;

    static constexpr float designWidth = 1280, designHeight = 720;
    /// Scripts change these three, and update then.
    static inline float designAspect = 16.0f / 9, fitResolutionWidth = 1280, fitResolutionHeight = 720;
    /// The last update has fitted the width, not the height.
    static inline bool isFitWidth = false;

    static constexpr bool Simulate_X = false;
    static constexpr float Simulate_iPhoneXScale = 1;
};

}  // namespace platform
