#pragma once

#include <exception>
#include <filesystem>
#include <string>
#include <string_view>

#include "resource/items/ResInfo.h"

/// What updates and repairs do with the files of resources. The sums and paths come from tables and servers.
namespace resource {

/// Resources with ids up to this one stay on the device, whatever their version.
inline constexpr int kLastOwnId = 360;
/// Its file lies in the folder of the resources. Others are left alone.
bool StaysInFolder(const ResInfo& info);
/// Whatever the letters' case.
bool IsSameSum(std::string_view a, std::string_view b);
/// For the player: that the device has no room for a file, or doesn't let it be written.
std::string DiskErrorText(const std::string& why);
/// For the player: `text` and what was thrown, as a DiskErrorText where the disk has refused.
std::string FailureText(const std::string& text, const std::exception& failure);

/// Deletes a file that others may hold for a moment: tries again for a while, and tells of each failure. `what` is
/// the beginning of the message. For workers.
void DeleteFileFirmly(const std::string& path, const std::string& what);
/// Deletes what killed programs have left beside the files that they were writing, repairing or updating. What anybody
/// has touched since then stays. For workers.
void SweepLeftovers(const std::string& folder, std::filesystem::file_time_type since);

}  // namespace resource
