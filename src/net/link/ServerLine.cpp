#include "net/link/ServerLine.h"

#include <cerrno>
#include <cstring>
#include <utility>

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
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

}  // namespace

ServerLine::ServerLine(std::string host, int port, FrameTaker takeFrame, std::chrono::milliseconds patience)
    : host_(std::move(host)),
      port_(port),
      takeFrame_(std::move(takeFrame)),
      deadline_(patience.count() > 0 ? std::optional(std::chrono::steady_clock::now() + patience) : std::nullopt),
      thread_([this] { Run(); }) {}

ServerLine::~ServerLine() {
    isStopping_ = true;
    wake_.Raise();
    thread_.join();
    if (socket_ < 0) return;
    if (shutdown(socket_, SHUT_RDWR) != 0 && stage_ == Stage::Connected)
        engine::Log::Error(std::string("关闭socket出错，错误信息为:") + std::strerror(errno));
    close(socket_);
}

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

bool ServerLine::Wait(int descriptor, short events) {
    // Without events not even a hang-up counts: it would wake the thread again and again.
    pollfd waiting[] = {{wake_.Descriptor(), POLLIN, 0}, {events ? descriptor : -1, events, 0}};
    int milliseconds = -1;
    if (deadline_) {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(*deadline_ - std::chrono::steady_clock::now());
        if (left.count() <= 0) throw SocketError(eSocketTimedOut, "the server says nothing");
        milliseconds = static_cast<int>(left.count());
    }
    poll(waiting, 2, milliseconds);
    if (waiting[0].revents) wake_.Clear();
    return waiting[1].revents != 0;
}

void ServerLine::Connect() {
    HostAddress host = HostAddress::Parse(host_, port_);
    if (host.length == 0) {
        std::shared_ptr<const HostLookup> lookup = HostLookup::Start(host_, port_);
        while (!lookup->done.IsRaised()) {
            Wait(lookup->done.Descriptor(), POLLIN);
            if (isStopping_) return;
        }
        host = lookup->result;
        if (host.length == 0) throw SocketError(eSocketRefused, "DNS Error" + host.error);
    }

    socket_ = socket(host.place.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (socket_ < 0) throw SocketError::FromSystem(errno);
    SetOption(socket_, IPPROTO_TCP, TCP_NODELAY, 1);
    // A server that has gone without a word is noticed within a minute or two.
    SetOption(socket_, SOL_SOCKET, SO_KEEPALIVE, 1);
    SetOption(socket_, IPPROTO_TCP, TCP_KEEPIDLE, 30);
    SetOption(socket_, IPPROTO_TCP, TCP_KEEPINTVL, 10);
    SetOption(socket_, IPPROTO_TCP, TCP_KEEPCNT, 3);
    SetOption(socket_, IPPROTO_TCP, TCP_USER_TIMEOUT, 60'000);
    if (connect(socket_, reinterpret_cast<const sockaddr*>(&host.place), host.length) == 0) return;
    if (errno != EINPROGRESS) throw SocketError::FromSystem(errno);
    while (!Wait(socket_, POLLOUT))
        if (isStopping_) return;
    int error = 0;
    socklen_t length = sizeof error;
    getsockopt(socket_, SOL_SOCKET, SO_ERROR, &error, &length);
    if (error != 0) throw SocketError::FromSystem(error);
}

void ServerLine::Serve() {
    FrameReader frames;
    while (true) {
        isHeldBack_ = false;
        while (auto content = frames.Next()) {
            if (isStopping_) break;
            deadline_.reset();
            isHeldBack_ = !takeFrame_(*content);
            if (isHeldBack_) break;
            frames.Drop();
        }
        bool hasMore = Flush();
        if (isStopping_) return;
        short events = static_cast<short>((isHeldBack_ ? 0 : POLLIN) | (hasMore ? POLLOUT : 0));
        if (!Wait(socket_, events) || isHeldBack_) continue;

        std::span<std::uint8_t> space = frames.Space();
        ssize_t count = recv(socket_, space.data(), space.size(), 0);
        if (count == 0) throw SocketError(eSocketClosedByServer, "closed by the server");
        if (count > 0)
            frames.Add(static_cast<std::size_t>(count));
        else if (errno != EAGAIN && errno != EINTR)
            throw SocketError::FromSystem(errno);
    }
}

bool ServerLine::Flush() {
    std::lock_guard lock(mutex_);
    while (!outgoing_.empty()) {
        Parcel& parcel = outgoing_.front();
        ssize_t count =
            send(socket_, parcel.bytes.data() + parcel.sent, parcel.bytes.size() - parcel.sent, MSG_NOSIGNAL);
        if (count < 0) {
            if (errno == EAGAIN) return true;
            // What the server said before it hung up still counts: the error comes with the next receive.
            outgoing_.clear();
            return false;
        }
        parcel.sent += static_cast<std::size_t>(count);
        if (parcel.sent < parcel.bytes.size()) continue;
        if (!parcel.note.empty()) client::CLog::Info(parcel.note);
        outgoing_.pop_front();
    }
    return false;
}

}  // namespace net
