/*
 * Writes each message as a line, to the writer if one is set and to the standard streams
 * otherwise, and passes it on to the listeners. Listeners run on the main thread: what other
 * threads log waits in a queue until Deliver hands it over there. One mutex guards the listeners
 * and the queue, another the writer, and no listener is called while its thread holds either for
 * the log.
 */
#include "engine/log/Log.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include "engine/log/LogWriter.h"

namespace engine::Log {
namespace {

struct State {
    std::mutex mutex;
    std::vector<std::pair<int, Listener>> listeners;
    std::vector<Message> waiting;
    int lastId = 0;
    std::mutex writerMutex;
    std::function<void(LogType, std::string_view)> writer;
    std::atomic<bool> enabled = true;
    std::atomic<std::thread::id> mainThread = std::this_thread::get_id();
};

State& GetState() {
    static State& state = *new State;  // other threads may log while statics go
    return state;
}

/// Made before any other thread can be the first to log, and pass for the main one.
[[maybe_unused]] const State& s_state = GetState();

int s_inListener = 0;  // id of the listener that runs; main thread only

// Works on a copy so that the mutex is free while listeners run; they may then log, add or remove
// listeners without locking it twice. One removed meanwhile still gets this message.
void Hand(const Message& message) {
    std::vector<std::pair<int, Listener>> listeners;
    {
        std::lock_guard lock(GetState().mutex);
        listeners = GetState().listeners;
    }
    for (auto& [id, listener] : listeners) {
        // What a listener logs itself isn't handed back to it, as that would never end.
        if (id == s_inListener) continue;
        // Handing can nest when a listener logs, so the outer id is put back afterwards.
        int outer = std::exchange(s_inListener, id);
        try {
            listener(message);
        } catch (const std::exception& error) {
            // Goes straight to stderr, since logging it would call the listeners again.
            std::fprintf(stderr, "[Exception] a log listener failed: %s\n", error.what());
        }
        s_inListener = outer;
    }
}

void Write(LogType type, std::string_view text, std::string stackTrace = {}) {
    State& state = GetState();
    // Switching the log off silences the lines, except those of exceptions; listeners get the
    // message either way.
    if (state.enabled || type == LogType::Exception) {
        static constexpr const char* kNames[] = {"[Error] ", "[Assert] ", "[Warning] ", "", "[Exception] "};
        std::string line = kNames[static_cast<int>(type)];
        line.append(text).append("\n");
        // Held while the line is written, so lines of two threads don't mix and the writer isn't
        // replaced while it runs. A writer must therefore not write to the log itself, which would
        // lock this mutex again.
        std::lock_guard lock(state.writerMutex);
        if (state.writer)
            state.writer(type, line);
        else
            std::fwrite(line.data(), 1, line.size(), type == LogType::Info ? stdout : stderr);
    }
    Message message{type, std::string(text), std::move(stackTrace)};
    if (IsMainThread()) {
        Hand(message);
    } else {
        std::lock_guard lock(state.mutex);
        // With nobody to hear them, messages aren't queued.
        if (!state.listeners.empty()) state.waiting.push_back(std::move(message));
    }
}

}  // namespace

void Info(std::string_view text) {
    Write(LogType::Info, text);
}
void Warning(std::string_view text) {
    Write(LogType::Warning, text);
}
void Error(std::string_view text) {
    Write(LogType::Error, text);
}

// Where "Loading" and the error "no file" give "Loading: no file". A text that ends in a space is
// joined as it is, and an empty one leaves the error's words alone. The stack is that of this
// call, not of the throw; moreStack is added below it.
void Exception(const std::exception& error, std::string_view where, std::string_view moreStack) {
    std::string text(where), stack = StackTrace();
    if (!text.empty() && !text.ends_with(' ')) text += ": ";  // some lines are known in another form
    if (!moreStack.empty()) stack.append("\n").append(moreStack);
    Write(LogType::Exception, text + error.what(), std::move(stack));
}

// Starts at 1 to leave out this function, looks at 64 frames at most and skips those without a
// symbol name. A name that can't be demangled, such as that of a C function, is shown as it is;
// readable is null then, which free accepts.
std::string StackTrace() {
    void* frames[64];
    int count = backtrace(frames, 64);
    std::string text;
    for (int i = 1; i < count; ++i) {
        Dl_info info;
        if (!dladdr(frames[i], &info) || !info.dli_sname) continue;
        char* readable = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
        text.append("  at ").append(readable ? readable : info.dli_sname).append("\n");
        std::free(readable);
    }
    return text;
}

void SetWriter(std::function<void(LogType, std::string_view)> writer) {
    std::lock_guard lock(GetState().writerMutex);
    GetState().writer = std::move(writer);
}

void SetEnabled(bool enabled) {
    GetState().enabled = enabled;
}
bool IsEnabled() {
    return GetState().enabled;
}

// Ids start at 1, so the 0 in s_inListener matches no listener.
int AddListener(Listener listener) {
    std::lock_guard lock(GetState().mutex);
    GetState().listeners.emplace_back(++GetState().lastId, std::move(listener));
    return GetState().lastId;
}

void RemoveListener(int id) {
    std::lock_guard lock(GetState().mutex);
    std::erase_if(GetState().listeners, [id](const auto& entry) { return entry.first == id; });
}

// Empties the queue under the lock but hands out after it, so that listeners and other threads can
// log meanwhile. What other threads add then waits for the next call.
void Deliver() {
    std::vector<Message> waiting;
    {
        std::lock_guard lock(GetState().mutex);
        waiting.swap(GetState().waiting);
    }
    for (const Message& message : waiting) Hand(message);
}

// Makes the calling thread the main one. Until then it is the thread that created the state.
void SetMainThread() {
    GetState().mainThread = std::this_thread::get_id();
}
bool IsMainThread() {
    return GetState().mainThread.load() == std::this_thread::get_id();
}

}  // namespace engine::Log
