#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <thread>

#include <poll.h>

#include "core/stream/Bytes.h"
#include "net/link/SocketSystem.h"

namespace net {

/// One attempt to talk to a server, with the thread that finds the host, connects, sends and receives. It
/// is never used again: whoever wants to connect once more makes a new one.
class ServerLine {
public:
    enum class Stage { Connecting, Connected, Over };
    /// Takes a frame's content, on the line's thread. False leaves the frame; it comes again after Resume,
    /// and nothing more is received until then.
    using FrameTaker = std::function<bool(std::span<const std::uint8_t> content)>;

    /// It is over when the server says nothing for `patience` before its first whole frame has come; 0 waits for ever.
    /// A server that goes silent later is found by the system, which asks it now and then.
    ServerLine(std::string host, int port, FrameTaker takeFrame, std::chrono::milliseconds patience = {});
    /// Hangs up. What was sent goes out first, as far as the system takes it at once.
    ~ServerLine();

    Stage GetStage() const { return stage_; }
    /// It was connected, and may still be.
    bool HasConnected() const { return hasConnected_; }
    /// Why it is over.
    int ErrorCode() const { return errorCode_; }
    /// -1 while there is none.
    int Socket() const { return socket_; }

    /// The note is logged once all is on its way; none without a text.
    void Send(core::Bytes bytes, std::string note = {});
    void Resume() {
        if (isHeldBack_) wake_.Raise();
    }

private:
    struct Parcel {
        core::Bytes bytes;
        std::size_t sent = 0;
        std::string note;
    };

    void Run();
    void Connect();
    void Serve();
    /// Sleeps until the line is woken, or one of the events happens to the descriptor; tells whether it did.
    bool Wait(int descriptor, short events);
    /// The first one is that of `wake_`. Throws when the server has used up the line's patience.
    void Wait(std::span<pollfd> descriptors, std::chrono::milliseconds atMost);
    /// Sends what the system takes. False when nothing is left.
    bool Flush();

    const std::string host_;
    const int port_;
    const FrameTaker takeFrame_;
    const std::chrono::milliseconds patience_;
    std::optional<std::chrono::steady_clock::time_point> deadline_;  ///< of its next word, until the first frame

    Signal wake_;
    std::atomic<bool> isStopping_ = false, isHeldBack_ = false, hasConnected_ = false;
    std::atomic<Stage> stage_ = Stage::Connecting;
    std::atomic<int> errorCode_ = 0, socket_ = -1;

    std::mutex mutex_;
    std::deque<Parcel> outgoing_;  ///< under the mutex

    std::thread thread_;  ///< the last member: it uses all others
};

}  // namespace net
