#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "net/link/ServerLine.h"
#include "net/wire/MessageData.h"

namespace net {

/// The connection to one game server, as often as it is made anew.
///
/// It never connects by itself: the scripts react to its events, which the frame step raises. The server's end of
/// a connection is an error event like any other, and so is a main server that doesn't greet. Main thread only.
class SocketConnection {
public:
    /// Main or cross-server: that decides the names of its events.
    explicit SocketConnection(bool isMain) : isMain_(isMain) {}

    /// Begins to connect. The flags are only logged. While there is a socket already, nothing is begun: the
    /// connect event is raised again, or an error event where it isn't connected.
    void F_Connect(const std::string& host, int port, bool flagA, bool flagB);
    bool F_ConnectState();
    /// Sends what the shared write buffer holds. False, with an error event to come, while it can't.
    bool F_Send(int messageId);
    /// Sends bytes as they are, without a frame. False, and no event, while it can't.
    bool SendBytes(core::Bytes bytes);
    /// An error event follows where it is asked for, and the events that were still to come are dropped.
    void F_Close(bool setError);
    /// Ids of the messages to take, none for all. The server's message -1107 ends it.
    void setReadMsg(std::optional<std::vector<int>> ids);

    /// Gives the scripts what came on all connections, then calls the client's own handlers. This one's events come
    /// around it: that of a new connection before the handlers, that of its end last. A failure in one doesn't
    /// keep the others.
    void SingletonUpdate();

    /// From the moment when the connection was made until it is closed here.
    bool IsConnected() const { return line_ && line_->HasConnected(); }
    /// Since a connect was begun and until it ends. F_ConnectState changes it to what it returns.
    bool IsConnecting();
    /// The system's number, -1 without one.
    int GetSocket() const { return line_ ? line_->Socket() : -1; }

    /// The main server may be silent for so long before its first message has come.
    static inline std::chrono::milliseconds s_greetingLimit{20'000};
    /// 1 logs every message that comes, 2 also when it waits for the scripts, 3 also what was sent.
    std::atomic<int> logLevel = 0;

private:
    /// What one line has decoded and not delivered yet.
    struct Arrival {
        MessageData values;
        std::unique_ptr<ReceivedMessage> message;
        bool isWaiting = false;
    };

    // On the line's thread.
    bool TakeFrame(std::span<const std::uint8_t> content, Arrival& arrival);
    void Decode(std::span<const std::uint8_t> content, Arrival& arrival);
    bool IsWanted(int messageId);

    /// Notes what has become of the line.
    void Look();
    void SetError(int code);

    const bool isMain_;
    std::mutex mutex_;
    std::optional<std::vector<int>> readFilter_;  ///< under the mutex

    ServerLine::Stage seenStage_ = ServerLine::Stage::Connecting;
    bool connecting_ = false, connectedPending_ = false, hasError_ = false;
    int errorCode_ = 0;
    std::unique_ptr<ServerLine> line_;  ///< the last member: its thread uses the others
};

}  // namespace net
