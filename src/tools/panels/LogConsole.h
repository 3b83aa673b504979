#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/log/Log.h"
#include "tools/panels/CircularBuffer.h"

namespace tools {

struct LogEntry {
    std::string message, stackTrace;
    std::int64_t number = 0;  ///< counts all messages
};

/// The latest messages of one kind.
struct LogChannel {
    std::size_t most;
    bool isShown = true;
    /// Off, nothing is kept or shown.
    bool isRecording = true;
    DynamicCircularBuffer<LogEntry> entries{};
};

/// The latest messages of the client's console, for GameDebugInfo. It keeps them only while EnableLog is on, and hears
/// none once LogCatch has silenced a console that said too much. Main thread only.
class LogConsole {
public:
    enum Kind { kLog, kError, kWarning };

    static inline bool EnableLog = false;

    static void OnLogMessage(const engine::Log::Message& message);
    static LogChannel& Channel(Kind kind) { return channels_[kind]; }
    /// What is shown, in the order in which it came.
    static std::vector<std::pair<Kind, const LogEntry*>> ShownEntries();
    static void Clear();

    /// Within a window of the developers' panels.
    static void Draw();

private:
    static void DrawButtons();
    static void DrawEntries();
    static void DrawDetail();

    static inline std::array<LogChannel, 3> channels_{LogChannel{200}, LogChannel{100}, LogChannel{100}};
    static inline std::int64_t nextNumber_ = 1;
    static inline std::optional<LogEntry> selected_;  ///< a copy: the entry itself serves a later message
    static inline bool showsDetail_ = false;
};

}  // namespace tools
