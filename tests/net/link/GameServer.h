/*
 * Gives network tests a plain TCP server on the loopback address, steered step by step from the
 * test's own thread. A GameServer listens from its constructor on, and Accept hands out one
 * Visitor for each client. The Visitor owns its socket, and through it a test sends, receives,
 * closes in good order or breaks the line off.
 */
#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/parallel/Waiting.h"
#include "core/stream/Bytes.h"

namespace net {

/// A client's connection, seen from the server. What it does, it does on the calling thread.
class Visitor {
public:
    explicit Visitor(int socket) : socket_(socket) {}
    // Leaves -1 behind, so that only one of the two closes the socket.
    Visitor(Visitor&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
    ~Visitor() { HangUp(); }

    void Say(std::span<const std::uint8_t> bytes) const {
        while (!bytes.empty()) {
            // A send may take only part of the bytes, hence the loop. The flag keeps a client that
            // has left from ending the whole process with SIGPIPE; the rest is then dropped
            // silently.
            ssize_t sent = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (sent <= 0) return;
            bytes = bytes.subspan(static_cast<std::size_t>(sent));
        }
    }
    /// As much as is asked for, less at the end.
    core::Bytes Hear(std::size_t count) const {
        core::Bytes bytes(count);
        // Blocks until all has come or the line ends. An error gives no bytes.
        ssize_t heard = recv(socket_, bytes.data(), count, MSG_WAITALL);
        bytes.resize(heard > 0 ? static_cast<std::size_t>(heard) : 0);
        return bytes;
    }
    void HangUp() {
        if (socket_ >= 0) close(std::exchange(socket_, -1));
    }
    /// Breaks the connection off.
    void Reset() {
        linger now = {1, 0};
        // Lingering for zero seconds makes close drop unsent data and send a reset instead of the
        // usual end.
        setsockopt(socket_, SOL_SOCKET, SO_LINGER, &now, sizeof now);
        HangUp();
    }

private:
    int socket_;
};

/// Listens on this machine.
class GameServer {
public:
    explicit GameServer(int family = AF_INET, int backlog = 64, int port = 0)
        : listener_(socket(family, SOCK_STREAM, 0)) {
        // Big enough for both families. The port lies at the same place in both structures, so
        // `sin6_port` serves IPv4 too.
        sockaddr_in6 address = {};
        socklen_t length = family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
        auto* place = reinterpret_cast<sockaddr*>(&address);
        place->sa_family = static_cast<sa_family_t>(family);
        address.sin6_port = htons(static_cast<std::uint16_t>(port));
        if (family == AF_INET)
            reinterpret_cast<sockaddr_in*>(place)->sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        else
            address.sin6_addr = in6addr_loopback;
        if (bind(listener_, place, length) != 0 || listen(listener_, backlog) != 0 ||
            getsockname(listener_, place, &length) != 0)
            throw std::runtime_error("the game server can't listen");
        // Port 0 lets the system choose, and getsockname has filled in its choice.
        port_ = ntohs(address.sin6_port);
    }
    ~GameServer() { close(listener_); }

    int Port() const { return port_; }
    /// Waits for a client.
    Visitor Accept() const {
        pollfd waiting = {listener_, POLLIN, 0};
        // Polls without waiting, so that a missing client ends in an exception and not in a test
        // that hangs in accept.
        if (!core::Until([&] { return poll(&waiting, 1, 0) == 1; })) throw std::runtime_error("no client came");
        return Visitor(accept(listener_, nullptr, nullptr));
    }

private:
    int listener_, port_;
};

}  // namespace net
