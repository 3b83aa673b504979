#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/web/WebCall.h"

namespace engine {

/// One exchange on its way, shared by the request and the thread that runs it.
struct WebJob {
    explicit WebJob(WebCall call) : call(std::move(call)) {}

    // Settled before the start.
    WebCall call;
    int timeout = 0, answerLimit = 0, stallLimit = 0;
    std::int64_t bodyLimit = 0;
    bool inPieces = false;  ///< the bytes are taken as they come

    // Written by the thread, read at any time.
    std::atomic<std::int64_t> received = 0, expected = -1, bodyStart = 0;
    std::atomic<int> status = 0;

    std::atomic<bool> isAborted = false;  ///< set by the request, which is then no longer interested

    std::mutex mutex;
    std::vector<std::uint8_t> bytes;  ///< under the mutex: came and wasn't taken
    bool isPaused = false;            ///< under the mutex: the server waits until bytes are taken
    std::string contentType;          ///< under the mutex

    // The outcome, written before `isDone` rises.
    bool hasNetworkError = false;
    std::string error;
    std::atomic<bool> isDone = false;
};

/// The thread behind all WebRequests.
namespace WebThread {

void Start(std::shared_ptr<WebJob> job);
/// Lets the thread look at its jobs at once.
void Wake();
/// Fails what still runs and joins the thread.
void Stop();

}  // namespace WebThread
}  // namespace engine
