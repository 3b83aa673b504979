#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Delegate.h"

namespace engine {
class Routine;
}

namespace client {

class CLogger;

/// Set before the first line is logged. An empty path means the persistent folder.
struct CLogSettings {
    static inline std::string RootPath;
    static inline int KeepFileCount = 10;
    static inline std::int64_t MaxFileSize = 10 * 1024 * 1024;
};

/// The client's own log: text files in the folder "CLOG", of which a new start keeps the newest.
///
/// Any thread may log, and no such call throws: what goes wrong is told on the console. A line has left the
/// program when the call returns. Until the player chooses a server, all lines are kept in memory too.
class CLog {
public:
    static constexpr std::string_view LevelDebug = "[Debug]", LevelInfo = "[Info]", LevelWarn = "[Warn]",
                                      LevelError = "[Error]";

    static void Debug(std::string_view message) { Log(LevelDebug, message); }
    /// These two also go to the console, except while the client is under review.
    static void Info(std::string_view message);
    static void InfoU(std::string_view message) { Info(message); }
    static void InfoNoLog(std::string_view message) { Log(LevelInfo, message); }
    static void Warn(std::string_view message) { Log(LevelWarn, message); }
    static void Error(std::string_view message) { Log(LevelError, message); }
    static void ErrorNoLog(std::string_view message) { Log(LevelError, message); }

    // With the names of the calling functions.
    static void SDebug(std::string_view message) { Log(LevelDebug, message, true); }
    static void SInfo(std::string_view message) { Log(LevelInfo, message, true); }
    static void SWarn(std::string_view message) { Log(LevelWarn, message, true); }
    static void SError(std::string_view message) { Log(LevelError, message, true); }

    /// Closes the file. What is logged afterwards is lost, until a Pause or an upload ends.
    static void Dispose();

    /// Keeps the file closed while it lives, for who reads it whole.
    class Pause {
    public:
        Pause() { Dispose(); }
        Pause(const Pause&) = delete;
        ~Pause();
    };

    /// Full paths, the oldest file first. Throws where the folder can't be read.
    static std::vector<std::string> GetLogFiles();
    /// Sends them one by one, as forms with the fields "file_name" and "file". The first failure ends it.
    /// The log is closed meanwhile.
    static engine::Routine UploadFiles(std::string url, std::string prefix, engine::Delegate<void()> onSuccess = {},
                                       engine::Delegate<void()> onFail = {});

    /// What GameGlobal::EarlyLogText holds by now.
    static std::string EarlyLogText();

    /// Has the floors before this one log here too. The program calls it once, before it starts threads.
    static void Serve();

    /// Made at the first use, which opens the file.
    static const std::shared_ptr<CLogger>& logger();

private:
    static void Log(std::string_view level, std::string_view message, bool withStack = false);
};

}  // namespace client
