/*
 * Starts a program through the search path and polls for its end, keeping the result because a
 * child's status can be collected just once.
 */
#include "engine/host/OtherProgram.h"

#include <chrono>
#include <cstring>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/log/Error.h"

namespace engine {

OtherProgram::OtherProgram(const std::string& file, const std::vector<std::string>& arguments) {
    std::vector<char*> texts{const_cast<char*>(file.c_str())};
    for (const std::string& argument : arguments) texts.push_back(const_cast<char*>(argument.c_str()));
    // The list must end with a null pointer. Its texts are borrowed from the parameters, which
    // outlive the call.
    texts.push_back(nullptr);
    if (const int error = posix_spawnp(&id_, file.c_str(), nullptr, nullptr, texts.data(), environ))
        throw Error(file + " can't be started: " + std::strerror(error));
}

std::optional<int> OtherProgram::Wait(double seconds) {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds kPause(20);
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    // Asks at least once, so 0 seconds is a check without a pause.
    while (!result_) {
        int status = 0;
        // 0 means that it still runs. An end by a signal gives -1.
        if (waitpid(id_, &status, WNOHANG) != 0)
            result_ = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
        else if (Clock::now() >= end)
            break;
        else
            std::this_thread::sleep_for(kPause);
    }
    return result_;
}

}  // namespace engine
