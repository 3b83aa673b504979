#include "script/state/LuaUnPackThreadMgr.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace script {

namespace {

int ThreadCount() {
    return std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
}

}  // namespace

struct LuaUnPackThreadMgr::State {
    const std::chrono::steady_clock::time_point deadline = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    std::mutex mutex;
    std::condition_variable changed;
    int waiting = 0;  ///< files that aren't written yet
    bool success = true;

    /// Until fewer files than that are waiting. False when one has failed or the time is over.
    bool WaitBelow(int count) {
        std::unique_lock lock(mutex);
        return changed.wait_until(lock, deadline, [&] { return waiting < count || !success; }) && success;
    }
    void Write(const std::string& path, const core::Bytes& bytes) {
        const bool written = engine::Guard("lua unpack", [&] {
            engine::File::Writer file(path);
            file.Write(bytes);
            file.Finish(false);
        });
        std::lock_guard lock(mutex);
        --waiting;
        success = success && written;
        changed.notify_all();
    }
};

LuaUnPackThreadMgr::LuaUnPackThreadMgr() : state_(std::make_shared<State>()), workers_("LuaUnpack", ThreadCount()) {
    running_ = true;
}

LuaUnPackThreadMgr::~LuaUnPackThreadMgr() {
    running_ = false;
}

bool LuaUnPackThreadMgr::Enqueue(std::string path, core::Bytes bytes) {
    if (!state_->WaitBelow(ThreadCount())) return false;
    {
        std::lock_guard lock(state_->mutex);
        ++state_->waiting;
    }
    workers_.AddWork([state = state_, path = std::move(path), bytes = std::move(bytes)](const engine::Value&) mutable {
        state->Write(path, std::exchange(bytes, {}));
    });
    workers_.DrainFinished();
    return true;
}

bool LuaUnPackThreadMgr::Wait() {
    if (state_->WaitBelow(1)) return true;
    std::lock_guard lock(state_->mutex);
    engine::Log::Error(state_->success ? "lua解压超时 NeedDoTask = " + std::to_string(state_->waiting)
                                       : "解压失败 Result = false");
    return false;
}

}  // namespace script
