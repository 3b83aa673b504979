/*
 * Helpers for the file work around updates, repairs and unpacking: they check paths and sums, word
 * failures for the player, and delete files. They keep no state between calls, so their order
 * doesn't matter. The deleting functions take disk errors as error codes instead of exceptions:
 * one logs and retries, the other passes over them.
 */
#include "resource/packs/ResourceFiles.h"

#include <chrono>
#include <exception>
#include <filesystem>
#include <thread>
#include <vector>

#include "engine/files/File.h"
#include "engine/files/Leftovers.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "resource/packs/FileDownload.h"
#include "resource/packs/VersionHandlers.h"
#include "resource/questions/URLLoaderBase.h"

namespace resource {

bool StaysInFolder(const ResInfo& info) {
    return engine::File::StaysInside(info.m_Url + info.name());
}

bool IsSameSum(std::string_view a, std::string_view b) {
    return engine::ToLower(a) == engine::ToLower(b);
}

std::string DiskErrorText(const std::string& why) {
    return std::string(kDiskErrorStart) + "，请检查存储空间是否足够: " + why;
}

std::string FailureText(const std::string& text, const std::exception& failure) {
    // The casts go by pointer, so another kind of exception gives null instead of throwing, and
    // its text stays without the words about storage.
    const bool isDisk = dynamic_cast<const engine::FileError*>(&failure) ||
                        dynamic_cast<const std::filesystem::filesystem_error*>(&failure);
    return isDisk ? DiskErrorText(text + failure.what()) : text + failure.what();
}

void DeleteFileFirmly(const std::string& path, const std::string& what) {
    constexpr int kTries = 10;
    for (int i = 0; i < kTries; ++i) {
        std::error_code error;
        std::filesystem::remove(path, error);
        // A file that isn't there counts as deleted, since remove sets no error for it. Ten
        // failures mean at least 20 ms of sleep on the calling thread.
        if (!error) return;
        engine::Log::Error(what + "(" + path + ")失败，原因:" + error.message() + ", 重试... ");
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

void SweepLeftovers(const std::string& folder, std::filesystem::file_time_type since) {
    const std::string repair = FileDownload::Beside(""), part = HttpFileLoader::PartPath(repair);
    constexpr std::chrono::milliseconds kDiskClock(20);  // the disk's clock ticks, and runs behind
    // Collected first and removed after the walk, as it is unspecified whether a running directory
    // iterator notices deletions.
    std::vector<std::filesystem::path> leftovers;
    std::error_code none;
    for (std::filesystem::recursive_directory_iterator entry(folder, none), end; entry != end; entry.increment(none)) {
        const std::string name = entry->path().filename().string();
        const bool isLeft = name.ends_with(repair) || name.ends_with(part) || engine::File::IsLeftover(name);
        // With `since` at 10.000 s the limit is 9.980 s: a file written at 9.970 goes, one written
        // at 9.985 stays.
        if (isLeft && entry->last_write_time(none) < since - kDiskClock) leftovers.push_back(entry->path());
    }
    for (const std::filesystem::path& path : leftovers) std::filesystem::remove(path, none);
}

}  // namespace resource
