/*
 * Runs one TCP connection on a thread of its own, from the name lookup to the hang-up. Run calls
 * Connect, which lets the found addresses compete until one answers, and then Serve, which loops
 * over handing out frames, sending the queue and receiving. Both sleep in poll() with the
 * descriptor of wake_ beside their own, so other threads get their attention by changing shared
 * state first and raising that signal after. Errors travel as exceptions up to Run, which turns
 * them into a code and the stage Over.
 */
#include "net/link/ServerLine.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <utility>
#include <vector>

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "client/log/CLog.h"
#include "engine/log/Log.h"
#include "net/link/SocketSystem.h"
#include "net/wire/FrameReader.h"

namespace net {

namespace {

void SetOption(int socket, int level, int option, int value) {
    setsockopt(socket, level, option, &value, sizeof value);
}

constexpr std::chrono::milliseconds kForever(-1);
/// Of each address before the next one is called too.
constexpr std::chrono::milliseconds kHeadStart(250);

/// Calls to the addresses of one server, until one of them answers.
class Calls {
public:
    // Entry 0 stays the wake descriptor, as ServerLine::Wait expects; the calls start at index 1.
    explicit Calls(const Signal& wake) : descriptors_{{wake.Descriptor(), POLLIN, 0}} {}
    Calls(const Calls&) = delete;
    ~Calls() {
        // Closes the calls that lost. The one that answered has left the list in TakeAnswered, so
        // its socket stays open.
        for (std::size_t i = 1; i < descriptors_.size(); ++i) close(descriptors_[i].fd);
    }

    // A failure is noted and not thrown, so that the next address still gets its turn.
    void Begin(const HostAddress& host) {
        const int call = socket(host.place.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (call < 0) return Fail(errno);
        SetOption(call, IPPROTO_TCP, TCP_NODELAY, 1);
        // A server that has gone without a word is noticed within a minute or two.
        SetOption(call, SOL_SOCKET, SO_KEEPALIVE, 1);
        // An idle connection is given up after 30 + 3 * 10 = 60 seconds without a reply.
        SetOption(call, IPPROTO_TCP, TCP_KEEPIDLE, 30);
        SetOption(call, IPPROTO_TCP, TCP_KEEPINTVL, 10);
        SetOption(call, IPPROTO_TCP, TCP_KEEPCNT, 3);
        SetOption(call, IPPROTO_TCP, TCP_USER_TIMEOUT, 60'000);
        // A non-blocking connect normally ends in EINPROGRESS; its outcome shows later, when the
        // socket becomes writable.
        if (connect(call, reinterpret_cast<const sockaddr*>(&host.place), host.length) != 0 && errno != EINPROGRESS) {
            // Before close(), which may change errno.
            Fail(errno);
            close(call);
        } else {
            descriptors_.push_back({call, POLLOUT, 0});
        }
    }

    /// The socket of one that was answered, as poll() has told; -1 without one.
    int TakeAnswered() {
        int answered = -1;
        // Takes out the calls that have ended: failed ones are closed, the first good one is
        // returned. Once there is one, the rest stay in the list for the destructor. The wake
        // entry is passed over because it asks for POLLIN.
        std::erase_if(descriptors_, [&](const pollfd& call) {
            if (call.events != POLLOUT || !call.revents || answered >= 0) return false;
            int error = 0;
            socklen_t length = sizeof error;
            // poll() reports a failed connect too, so only SO_ERROR tells whether this one
            // succeeded.
            getsockopt(call.fd, SOL_SOCKET, SO_ERROR, &error, &length);
            if (error == 0) {
                answered = call.fd;
            } else {
                Fail(error);
                close(call.fd);
            }
            return true;
        });
        return answered;
    }

    bool AreOver() const { return descriptors_.size() == 1; }
    /// Of the first that failed.
    const SocketError& Failure() const { return *failure_; }
    std::span<pollfd> Descriptors() { return descriptors_; }

private:
    void Fail(int error) {
        if (!failure_) failure_ = SocketError::FromSystem(error);
    }

    std::vector<pollfd> descriptors_;  ///< that which wakes the line, and those of the calls
    std::optional<SocketError> failure_;
};

}  // namespace

// The deadline runs from here, so the lookup and the calls use up patience as well.
ServerLine::ServerLine(std::string host, int port, FrameTaker takeFrame, std::chrono::milliseconds patience)
    : host_(std::move(host)),
      port_(port),
      takeFrame_(std::move(takeFrame)),
      patience_(patience),
      deadline_(patience.count() > 0 ? std::optional(std::chrono::steady_clock::now() + patience) : std::nullopt),
      thread_([this] { Run(); }) {}

// The flag is set before the signal, so that the woken thread finds it. The socket is touched only
// after the join, when the thread can't use it any more.
ServerLine::~ServerLine() {
    isStopping_ = true;
    wake_.Raise();
    thread_.join();
    if (socket_ < 0) return;
    // After the server's end a failing shutdown is no surprise, so it is logged only for a line
    // that was still connected.
    if (shutdown(socket_, SHUT_RDWR) != 0 && stage_ == Stage::Connected)
        engine::Log::Error(std::string("关闭socket出错，错误信息为:") + std::strerror(errno));
    close(socket_);
}

// Callable at any stage: what is given while the line still connects waits in the queue until
// Serve runs.
void ServerLine::Send(core::Bytes bytes, std::string note) {
    {
        std::lock_guard lock(mutex_);
        outgoing_.push_back({std::move(bytes), 0, std::move(note)});
    }
    wake_.Raise();
}

void ServerLine::Run() {
    try {
        Connect();
        if (isStopping_) return;
        // Before the stage, because SocketConnection::Look asks HasConnected as soon as it sees
        // the stage change. The error code below precedes Over for the same reason.
        hasConnected_ = true;
        stage_ = Stage::Connected;
        Serve();
        return;
    } catch (const SocketError& error) {
        client::CLog::Info("socket " + host_ + ": " + error.what());
        errorCode_ = error.code;
    } catch (const std::exception& error) {
        engine::Log::Error("socket " + host_ + ": " + error.what());
        errorCode_ = eSocketFrameTooLong;
    }
    stage_ = Stage::Over;
}

// poll() skips an entry with descriptor -1 and leaves its revents at 0, so without events the
// answer is false.
bool ServerLine::Wait(int descriptor, short events) {
    // Without events not even a hang-up counts: it would wake the thread again and again.
    pollfd waiting[] = {{wake_.Descriptor(), POLLIN, 0}, {events ? descriptor : -1, events, 0}};
    Wait(waiting, kForever);
    return waiting[1].revents != 0;
}

// Returning says nothing about the cause: it may be an event, the signal, the time or an
// interruption. Callers therefore check their own conditions in a loop, and a deadline that passes
// in poll() is thrown by the next call.
void ServerLine::Wait(std::span<pollfd> descriptors, std::chrono::milliseconds atMost) {
    if (deadline_) {
        // Rounded up: 0.4 ms left would otherwise become 0, and the line would time out early.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(*deadline_ - std::chrono::steady_clock::now());
        if (left.count() <= 0) throw SocketError(eSocketTimedOut, "the server says nothing");
        // kForever is -1, which std::min would choose. With 180 ms left, both a wait for ever and
        // one of 250 ms become 180 ms.
        atMost = atMost == kForever ? left : std::min(atMost, left);
    }
    poll(descriptors.data(), descriptors.size(), static_cast<int>(atMost.count()));
    // Cleared before the caller looks at the shared state again, so a Raise that comes later wakes
    // the next poll().
    if (descriptors[0].revents) wake_.Clear();
}

void ServerLine::Connect() {
    const std::shared_ptr<const HostLookup> lookup = HostLookup::Start(host_, port_);
    // A loop, since a Send can wake the thread before the lookup is done.
    while (!lookup->done.IsRaised()) {
        Wait(lookup->done.Descriptor(), POLLIN);
        if (isStopping_) return;
    }
    if (lookup->places.empty()) throw SocketError(eSocketRefused, "DNS Error" + lookup->error);

    // From here some of its addresses may be out of reach, such as all of one family, often without a word.
    Calls calls(wake_);
    // With two addresses, the second is called after 250 ms of silence while the first goes on,
    // and whichever answers first wins. If the first is refused after 40 ms, the second is called
    // at once.
    for (auto next = lookup->places.begin(); socket_ < 0 && !isStopping_;) {
        if (next != lookup->places.end()) calls.Begin(*next++);
        const bool isLast = next == lookup->places.end();
        // All calls have failed by now, and there was at least one address, so Failure() has a
        // value.
        if (calls.AreOver() && isLast) throw calls.Failure();
        if (calls.AreOver()) continue;
        // Even the wait for ever ends at the deadline, which Wait applies.
        Wait(calls.Descriptors(), isLast ? kForever : kHeadStart);
        socket_ = calls.TakeAnswered();
    }
}

void ServerLine::Serve() {
    FrameReader frames;
    while (true) {
        // Reset on each turn, so that a frame refused before is offered again after any wake-up.
        isHeldBack_ = false;
        while (auto content = frames.Next()) {
            if (isStopping_) break;
            deadline_.reset();
            isHeldBack_ = !takeFrame_(*content);
            if (isHeldBack_) break;
            // Only after it was taken: a refused frame has to stay at the front for the next turn.
            frames.Drop();
        }
        // Comes before the stop check, so that what was queued before the destructor gets one more
        // try.
        bool hasMore = Flush();
        if (isStopping_) return;
        // While a frame is held back, unread data stays with the system, and TCP slows the server
        // down. POLLOUT is asked for only with something left to send, since a socket is writable
        // nearly all the time and poll() would return at once.
        short events = static_cast<short>((isHeldBack_ ? 0 : POLLIN) | (hasMore ? POLLOUT : 0));
        if (!Wait(socket_, events) || isHeldBack_) continue;

        std::span<std::uint8_t> space = frames.Space();
        ssize_t count = recv(socket_, space.data(), space.size(), 0);
        // Zero bytes mean that the server has ended its side in good order.
        if (count == 0) throw SocketError(eSocketClosedByServer, "closed by the server");
        if (count > 0) {
            frames.Add(static_cast<std::size_t>(count));
            if (deadline_) deadline_ = std::chrono::steady_clock::now() + patience_;  // the first one can be large
        } else if (errno != EAGAIN && errno != EINTR) {
            throw SocketError::FromSystem(errno);
        }
    }
}

// The mutex is held while sending, which is short because the socket doesn't block.
bool ServerLine::Flush() {
    std::lock_guard lock(mutex_);
    while (!outgoing_.empty()) {
        Parcel& parcel = outgoing_.front();
        // MSG_NOSIGNAL makes a broken connection an error here; SIGPIPE would end the process by
        // default.
        ssize_t count =
            send(socket_, parcel.bytes.data() + parcel.sent, parcel.bytes.size() - parcel.sent, MSG_NOSIGNAL);
        if (count < 0) {
            if (errno == EAGAIN) return true;
            // What the server said before it hung up still counts: the error comes with the next receive.
            outgoing_.clear();
            return false;
        }
        // If the system takes 600 of 1000 bytes, the next turn offers the other 400.
        parcel.sent += static_cast<std::size_t>(count);
        if (parcel.sent < parcel.bytes.size()) continue;
        if (!parcel.note.empty()) client::CLog::Info(parcel.note);
        outgoing_.pop_front();
    }
    return false;
}

}  // namespace net
