/*
 * Keeps the wish for a repair as an empty file, whose mere existence carries it from one run to
 * the next.
 */
#include "resource/questions/UnpackManager.h"

#include <filesystem>
#include <string_view>
#include <utility>

#include "engine/files/File.h"
#include "engine/objects/Guard.h"
#include "resource/items/ResInfo.h"

namespace resource {
namespace {

/// A file, so that the next run finds it too.
std::string RepairWish() {
    return ResInfo::s_writableRoot + "repair.kq";
}

}  // namespace

void UnpackManager::SetLocalFileError(std::string text) {
    s_localFileError = true;
    s_localFileErrorMes = std::move(text);
    WishForRepair();
}

void UnpackManager::WishForRepair() {
    // With an empty root the name would be relative to the working directory, so nothing is
    // written then.
    if (!ResInfo::s_writableRoot.empty())
        engine::Guard("the wish for a repair", [] { engine::File::Write(RepairWish(), std::string_view()); });
}

bool UnpackManager::NeedsRepair() {
    // The error code keeps this from throwing; a failed look counts as no wish.
    std::error_code none;
    return std::filesystem::exists(RepairWish(), none);
}

void UnpackManager::OnRepaired() {
    std::error_code none;
    std::filesystem::remove(RepairWish(), none);
}

}  // namespace resource
