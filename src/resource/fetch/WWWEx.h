#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>

#include "core/stream/Bytes.h"
#include "engine/objects/Delegate.h"

namespace engine {
class WebRequest;
}

namespace resource {

/// Fetches the body of one address into memory, and gives up on a server that keeps it waiting.
///
/// It ends in a later frame. Whoever drops it before that isn't called. Main thread only.
class WWWEx {
public:
    struct Limits {
        std::chrono::milliseconds response{5000};   ///< until the answer begins
        std::chrono::milliseconds firstRead{3000};  ///< then until the body does, but never less than `response` in all
        std::chrono::milliseconds read{60'000};     ///< for each wait for more of it
        std::int64_t bytes = 64 << 20;              ///< a longer body is a failure
    };

    /// The callback comes once, well or not.
    WWWEx(const std::string& url, Limits limits, engine::Delegate<void()> onComplete);
    ~WWWEx();
    WWWEx(const WWWEx&) = delete;

    const std::string& url() const { return url_; }
    bool isDone() const { return isDone_; }
    float progress() const;
    /// Empty after a success. An answer that is an error of the server's is a failure.
    const std::string& error() const { return error_; }
    std::int64_t totalSize() const;  ///< as announced, else -1
    /// Once only; nothing before the end and after a failure.
    core::Bytes TakeBytes();

private:
    using Clock = std::chrono::steady_clock;

    void Watch();
    void OnAnswer(std::shared_ptr<engine::WebRequest> request);
    void End(std::string error);

    std::string url_, error_;
    Limits limits_;
    engine::Delegate<void()> onComplete_;
    std::shared_ptr<engine::WebRequest> request_;
    const Clock::time_point start_ = Clock::now();
    Clock::time_point lastMove_ = start_;
    std::int64_t received_ = 0;
    bool hasAnswer_ = false, isDone_ = false;
    int step_;
};

}  // namespace resource
