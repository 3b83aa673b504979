#pragma once

#include <string>

namespace core {

enum class DeviceLevel : int { unknowed = 0, low = 1, normal = 2, high = 3 };

/// Knows how strong the devices are that the game was tried on. Main thread only.
namespace DeviceLevelTable {

/// By the graphics device. A name that isn't listed is logged, and gets the level of the first listed
/// one that it holds.
DeviceLevel GetDeviceLevel();
/// By the exact model of the phone or tablet.
DeviceLevel GetModelLevel();

/// All that the engine tells about the device: "name:value|name:value".
std::string GetSystemInfo();

}  // namespace DeviceLevelTable
}  // namespace core
