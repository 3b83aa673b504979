#pragma once

#include <optional>
#include <string_view>

#include "engine/maths/Vector.h"

namespace engine {

enum class ScreenOrientation { Unknown = 0, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };

/// The picture that the client draws, in pixels: the window's, or 1280 × 720 while none is open.
/// Main thread only.
namespace Screen {

int Width();
int Height();
/// Dots per inch; 0 where the display doesn't tell.
float Dpi();

/// The display itself. On a phone that is the whole picture.
int DisplayWidth();
int DisplayHeight();
/// A window can't fill a display that isn't there, nor that of a phone: then only the size changes.
void SetResolution(int width, int height, bool fullScreen);
void SetFullScreen(bool fullScreen);
bool IsFullScreen();

/// The whole picture, unless something stands in for a notch; none takes that away.
Rect SafeArea();
void SetSafeArea(std::optional<Rect> area);

/// How the device is held. With AutoRotation it follows the picture and the flags.
ScreenOrientation Orientation();
void SetOrientation(ScreenOrientation orientation);
std::string_view OrientationName(ScreenOrientation orientation);
/// Whether the device may turn the picture to that orientation.
void SetAutoRotation(ScreenOrientation orientation, bool allowed);
bool IsAutoRotation(ScreenOrientation orientation);

/// 0 to 1, only remembered.
float Brightness();
void SetBrightness(float brightness);
void SetNeverSleeps(bool neverSleeps);

}  // namespace Screen
}  // namespace engine
