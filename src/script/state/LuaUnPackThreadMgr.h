#pragma once

#include <memory>
#include <string>

#include "core/parallel/WorkerGroup.h"
#include "core/stream/Bytes.h"

namespace script {

/// Writes unpacked files on threads of its own while the main thread unpacks the next ones.
///
/// One pack at a time: see IsRunning before making one. Main thread only.
class LuaUnPackThreadMgr {
public:
    /// Whether LuaUnpackTask writes on threads.
    static inline bool UseThreads = true;
    static bool IsRunning() { return running_; }

    LuaUnPackThreadMgr();
    ~LuaUnPackThreadMgr();
    LuaUnPackThreadMgr(const LuaUnPackThreadMgr&) = delete;

    /// Waits while as many files are being written as the device has processors. False when it's no use to go
    /// on: a file couldn't be written, or a minute has passed since the start.
    bool Enqueue(std::string path, core::Bytes bytes);
    /// Waits for the last files. False in the same cases, which are logged.
    bool Wait();

private:
    struct State;
    static inline bool running_ = false;

    std::shared_ptr<State> state_;  ///< the threads use it too, and may outlive a failed run
    core::WorkerGroup workers_;
};

}  // namespace script
