#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "resource/items/HttpFile.h"

namespace resource {

/// Where a file is on each of the content servers. Port 80 is left out, unless `withPort80` is set.
std::vector<std::string> ServerAddresses(const std::string& file, bool withPort80 = false);

/// Gets files from the content servers, one after the other.
///
/// All such downloads of the client share one line, so a download may have to wait for it: the owner calls Retry
/// each frame. It goes on where an earlier run of the program was cut off, and begins with the server that was asked
/// last. Main thread only.
class FileDownload {
public:
    /// For files that the player waits for, or that the game can do without: see HttpFile.
    static inline std::chrono::milliseconds Patience{20'000};

    FileDownload();
    ~FileDownload();
    FileDownload(const FileDownload&) = delete;

    /// `onEnded` comes in a later frame, well or not: see Md5. It may start the next download.
    void Start(HttpFile file, engine::Delegate<void()> onEnded);
    /// The same for a file that decides what is installed. One without the publisher's signature counts as failed, and
    /// doesn't stay. Servers have it under that name.
    void StartSigned(HttpFile file, std::string name, engine::Delegate<void()> onEnded);
    /// Asks again for a line that wasn't free.
    void Retry();
    /// Stops it. What has come stays for another download of the same file.
    void Stop();

    /// A download was started and hasn't ended, also while it waits.
    bool IsRunning() const;
    bool IsWaiting() const;
    /// 0 to 1, of the running download.
    float Progress() const;
    /// Of the file that has come; empty after a failure.
    const std::string& Md5() const { return md5_; }
    /// Why the device didn't take the file; empty where the servers are to blame.
    const std::string& DiskError() const { return diskError_; }
    /// It failed because the publisher hasn't signed what came.
    bool IsUnsigned() const { return isUnsigned_; }
    /// It ended because the file's patience was over.
    bool IsGivenUp() const { return isGivenUp_; }

    /// The same for the player.
    std::string DiskErrorText() const;

    /// Where to load a file whose predecessor serves until it is there.
    static std::string Beside(const std::string& path) { return path + ".new"; }
    /// Then moves it to its place, or drops it. False where it isn't there.
    static bool TakePlace(const std::string& path, bool isGood);

private:
    struct Run;
    void OnEnded(Run& run);
    void OnSignature(const Run& run);

    std::shared_ptr<Run> run_;
    std::string md5_, diskError_;
    bool isUnsigned_ = false, isGivenUp_ = false;
};

}  // namespace resource
