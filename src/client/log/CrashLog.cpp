/*
 * Writes a report of a fatal signal into the newest log file. Start opens its own descriptor to
 * that file and sets the handlers up; OnCrash then works with that descriptor, fixed buffers and
 * the stack, so the ids must be kept beforehand.
 */
#include "client/log/CrashLog.h"

#include <algorithm>
#include <csignal>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include "client/log/CLog.h"
#include "engine/objects/Guard.h"

namespace client {
namespace {

// A crashed program may neither allocate nor lock, so all is made before.

constexpr int kSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
int s_file = -1;
char s_application[64], s_player[64];

void Keep(char (&place)[64], std::string_view text) {
    // One byte is left for the closing zero: of 70 bytes, 63 stay.
    const std::size_t length = std::min(text.size(), sizeof place - 1);
    std::memcpy(place, text.data(), length);
    place[length] = 0;
}

void Say(std::string_view text) {
    if (write(s_file, text.data(), text.size()) < 0) return;  // nobody is left to tell
}

void OnCrash(int signal) {
    // Two digits: signal 8 becomes 08, and 11 stays 11.
    const char digits[] = {static_cast<char>('0' + signal / 10), static_cast<char>('0' + signal % 10)};
    Say("\n[Error] the client has crashed: signal ");
    Say({digits, 2});
    Say(", application ");
    Say(s_application);
    Say(", player ");
    Say(s_player);
    Say("\n");
    void* callers[64];
    backtrace_symbols_fd(callers, backtrace(callers, 64), s_file);
    raise(signal);  // which now ends the program
}

}  // namespace

void CrashLog::Start(const std::string& applicationId) {
    Keep(s_application, applicationId);
    std::vector<std::string> files;
    engine::Guard("crash reports", [&] { files = CLog::GetLogFiles(); });
    // Once set up, another Start changes only the application id. Without a file, a later Start
    // may still succeed.
    if (s_file >= 0 || files.empty()) return;
    // The list runs from oldest to newest; O_APPEND puts the report behind what the log has
    // written.
    s_file = open(files.back().c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    if (s_file < 0) return;

    void* warmUp[1];
    backtrace(warmUp, 1);            // its first call allocates
    static char s_stack[64 * 1024];  // the program's own may be what is full
    const stack_t stack = {s_stack, 0, sizeof s_stack};
    sigaltstack(&stack, nullptr);
    struct sigaction action = {};
    action.sa_handler = OnCrash;
    // SA_RESETHAND puts the default action back before OnCrash runs, so the same signal doesn't
    // enter it twice.
    action.sa_flags = SA_ONSTACK | static_cast<int>(SA_RESETHAND);
    for (int signal : kSignals) sigaction(signal, &action, nullptr);
}

void CrashLog::SetUserId(const std::string& playerId) {
    Keep(s_player, playerId);
}

}  // namespace client
