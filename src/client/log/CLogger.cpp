/*
 * Appends log lines to a file of the day and limits how many files stay. Public calls go through
 * Locked, which takes the mutex, prepares the logger at the first use, runs the work and passes
 * the collected notes to the console after the unlock. Prepare removes old files and calls Open.
 * Log appends, keeps early lines in GameGlobal's text and, once the file is too big, calls
 * RollOver, which renames it and calls Open again.
 */
#include "client/log/CLogger.h"

#include <algorithm>
#include <cerrno>
#include <cstdint>
#include <filesystem>
#include <system_error>

#include <fcntl.h>
#include <sys/stat.h>

#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"

namespace client {

namespace fs = std::filesystem;

namespace {

/// In nanoseconds. Where the disk doesn't know when a file was made, the last change has to do.
std::int64_t CreationTime(const std::string& path) {
    struct statx status = {};
    statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME | STATX_MTIME, &status);
    const statx_timestamp& time = status.stx_mask & STATX_BTIME ? status.stx_btime : status.stx_mtime;
    return time.tv_sec * 1'000'000'000 + time.tv_nsec;
}

std::vector<std::string> FilesByAge(const std::string& folder) {
    std::vector<std::pair<std::int64_t, std::string>> files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file()) files.emplace_back(CreationTime(entry.path()), entry.path());
    std::ranges::sort(files);
    std::vector<std::string> paths;
    for (auto& [time, path] : files) paths.push_back(std::move(path));
    return paths;
}

std::string LastError() {
    return std::generic_category().message(errno);
}

/// Beyond this the older half goes.
constexpr std::size_t kEarlyLogLimit = 4 * 1024 * 1024;

void KeepEarly(std::string_view level, std::string_view message, std::string_view stack) {
    std::string& kept = GameGlobal::EarlyLogText;
    kept.append("\n").append(level).append("\n").append(message).append("\n").append(stack);
    // Just over 4 MiB, the search starts 2 MiB before the end and the cut falls on the next line
    // break, so about 2 MiB stay.
    if (kept.size() > kEarlyLogLimit) kept.erase(0, kept.find('\n', kept.size() - kEarlyLogLimit / 2));
}

}  // namespace

template <class Work>
void CLogger::Locked(Work work) {
    std::vector<std::pair<void (*)(std::string_view), std::string>> notes;
    {
        std::lock_guard lock(writeLock_);
        if (!isPrepared_) Prepare();
        work();
        // If the work throws, this is skipped and the notes wait for the next call.
        notes.swap(notes_);
    }
    // A listener that logs comes back into Locked, and the mutex is not recursive.
    for (const auto& [tell, text] : notes) tell(text);
}

void CLogger::Complain(std::string text) {
    notes_.emplace_back(engine::Log::Warning, std::move(text));
}

void CLogger::Prepare() {
    // Set before the attempt, so a failure isn't tried again with each line.
    isPrepared_ = true;
    const std::string& root = CLogSettings::RootPath;
    const std::string folder = (root.empty() ? engine::Application::PersistentFolder() : root) + "/CLOG";
    try {
        fs::create_directories(folder);
        std::vector<std::string> files = FilesByAge(folder);
        const auto kept = static_cast<std::size_t>(std::max(0, CLogSettings::KeepFileCount));
        std::error_code ignored;
        // With 12 files and 10 to keep, the first two go. The sum avoids a subtraction that would
        // wrap below zero when there are fewer files.
        for (std::size_t i = 0; i + kept < files.size(); ++i) fs::remove(files[i], ignored);
        folder_ = folder;
        Open();
    } catch (const std::exception& error) {
        Complain(std::string("CLogger Create Error ") + error.what());
    }
}

void CLogger::Open() {
    if (folder_.empty()) return;
    std::error_code ignored;
    fs::create_directories(folder_, ignored);  // a repair of the client may have taken it
    const std::string day = folder_ + "/" + name_ + "_" + LocalTime("%Y%m%d") + "_";
    // Tries _0 to _4 until one takes the heading. Append mode lets a restart on the same day go on
    // in _0.
    for (int n = 0; n < 5; ++n) {
        path_ = day + std::to_string(n) + ".txt";
        file_.open(path_, std::ios::binary | std::ios::app);
        // Also the test of the open: writing to a stream that didn't open fails.
        if (Append("\n[start_time]" + LocalTime("%H:%M:%S.", 3))) {
            notes_.emplace_back(engine::Log::Info, "CLogger InitFile " + path_);
            return;
        }
        Complain("clog error：\n" + path_ + ": " + LastError());
        file_.close();
        file_.clear();
    }
}

bool CLogger::Append(std::string_view text) {
    file_.write(text.data(), static_cast<std::streamsize>(text.size())).flush();
    return file_.good();
}

void CLogger::Log(std::string_view level, std::string_view message, bool withStack) {
    // Taken before the lock, so other threads don't wait for it.
    const std::string stack = withStack ? engine::Log::StackTrace() : "";
    Locked([&] {
        // While the file is closed, the line is missing from the early text as well.
        if (!file_.is_open()) return;
        std::string line = "\n";
        line.append(level).append(" [" + LocalTime("%H:%M:%S") + "] ").append(message).append(stack);
        if (!Append(line)) {
            const std::string fault = "[Error] CLoggger Error 1:" + LastError();
            Complain(fault);
            // Without this the error state would make each later write fail.
            file_.clear();
            if (!Append(fault)) Complain("[Error] CLoggger Error 1_1:" + LastError());
            file_.clear();
        }
        if (!GameGlobal::HasEnterSelectServer()) KeepEarly(level, message, stack);
        if (file_.tellp() > CLogSettings::MaxFileSize) RollOver();
    });
}

void CLogger::RollOver() {
    file_.close();
    const std::string moment = folder_ + "/" + name_ + "_" + LocalTime("%Y%m%d_%H%M%S");
    std::string target = moment + ".txt";
    // A rename would replace an existing file, so a second one in the same second gets _1.
    for (int n = 1; fs::exists(target); ++n) target = moment + "_" + std::to_string(n) + ".txt";
    std::error_code error;
    fs::rename(path_, target, error);
    if (error) Complain("[Error] CLoggger Error 1:" + error.message());
    Open();
}

void CLogger::Close() {
    Locked([this] { file_.close(); });
}

void CLogger::Reopen() {
    Locked([this] {
        file_.close();
        Open();
    });
}

std::vector<std::string> CLogger::GetLogFiles() {
    std::vector<std::string> files;
    // An empty folder_ makes this throw to the caller.
    Locked([&] { files = FilesByAge(folder_); });
    return files;
}

std::string CLogger::EarlyLogText() {
    std::string text;
    Locked([&] { text = GameGlobal::EarlyLogText; });
    return text;
}

}  // namespace client
