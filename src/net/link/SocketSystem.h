#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include <sys/socket.h>

#include "engine/log/Error.h"

namespace net {

/// The numbers that scripts know socket errors by.
enum SocketErrorCode {
    eSocketFrameTooLong = 10040,  ///< or a length that can't be true at all
    eSocketUnreachable = 10051,
    eSocketTimedOut = 10060,
    eSocketRefused = 10061,  ///< also a host that isn't known
    eSocketClosedByServer = 10101
};

class SocketError : public engine::Error {
public:
    SocketError(int code, const std::string& text) : Error(text), code(code) {}
    /// For the `errno` of a system call.
    static SocketError FromSystem(int error);

    int code;
};

/// Wakes a thread that waits in poll(). Any thread may raise it.
class Signal {
public:
    Signal();
    ~Signal();
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    /// What was written before it is seen by whoever finds it raised.
    void Raise();
    void Clear();
    bool IsRaised() const { return isRaised_; }
    /// Readable while it is raised.
    int Descriptor() const { return descriptor_; }

private:
    int descriptor_;
    std::atomic<bool> isRaised_ = false;
};

/// Where a server is.
struct HostAddress {
    sockaddr_storage place = {};
    socklen_t length = 0;  ///< 0 for none

    /// At once, for this machine's own addresses in numbers.
    static HostAddress Parse(const std::string& host, int port);
};

/// A question to the name service. Nothing can break one off, so it has a thread that nobody waits for;
/// that thread touches nothing but this record.
///
/// Numbers are asked for too, IPv6 ones also in brackets: where the network has IPv6 alone, the system may know a way
/// to an IPv4 number.
struct HostLookup {
    Signal done;
    // Once `done` is raised.
    std::vector<HostAddress> places;  ///< the one that the system likes best comes first
    std::string error;                ///< why there are none

    static std::shared_ptr<const HostLookup> Start(const std::string& host, int port);
};

}  // namespace net
