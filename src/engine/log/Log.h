#pragma once

#include <cassert>
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

/// The numbers that log hooks receive.
enum class LogType { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

/// The console: one line to the terminal for each message, and a copy to every listener.
///
/// Any thread may log. Listeners are called on the main thread only: at once for its own messages,
/// with the next frame for those of other threads.
namespace Log {

struct Message {
    LogType type;
    std::string text;
    std::string stackTrace;
};
using Listener = std::function<void(const Message&)>;

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);
/// For errors that were caught at an edge: `where` says which piece of work ended, `moreStack` what called it
/// in another language.
void Exception(const std::exception& error, std::string_view where = "", std::string_view moreStack = "");

/// Names of the calling functions, innermost first, a line each.
std::string StackTrace();

/// Off drops everything but exceptions and what listeners get.
void SetEnabled(bool enabled);
bool IsEnabled();

/// The id ends the listening. A listener may log; what it logs reaches the others only.
int AddListener(Listener listener);
void RemoveListener(int id);

/// The frame loop's part: hands over what other threads logged.
void Deliver();
/// Declares the calling thread the main one.
void SetMainThread();
bool IsMainThread();

}  // namespace Log

/// States the rule where it could break. Tests stop there; players' builds don't ask.
inline void MainThreadOnly() {
    assert(Log::IsMainThread() && "main thread only");
}

}  // namespace engine
