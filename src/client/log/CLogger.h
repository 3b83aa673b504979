#pragma once

#include <fstream>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace client {

/// Writes the files behind CLog. Any thread.
class CLogger {
public:
    explicit CLogger(std::string name) : name_(std::move(name)) {}

    void Log(std::string_view level, std::string_view message, bool withStack);
    void Close();
    /// Goes on in the file of the day.
    void Reopen();
    std::vector<std::string> GetLogFiles();
    std::string EarlyLogText();

private:
    /// Runs the work under the lock, on a logger that is prepared.
    template <class Work>
    void Locked(Work work);

    // Under the lock.
    void Prepare();
    void Open();
    void RollOver();
    bool Append(std::string_view text);
    void Complain(std::string text);

    std::mutex writeLock_;
    const std::string name_;
    std::string folder_, path_;  ///< the folder stays empty where it can't be used
    std::ofstream file_;
    bool isPrepared_ = false;
    /// For the console. Its listeners may log, so it hears of them once the lock is released.
    std::vector<std::pair<void (*)(std::string_view), std::string>> notes_;
};

}  // namespace client
