/*
 * Wraps the system calls beneath a connection: an eventfd as a signal that poll() can wait for,
 * errno values turned into the scripts' numbers, and address lookup. HostAddress::Parse and
 * HostLookup::Start share Find, the former on the calling thread for numeric addresses, the latter
 * on a detached thread that may ask the name service. That thread fills the record first and
 * raises its signal last, which is what makes the results readable to the waiting line.
 */
#include "net/link/SocketSystem.h"

#include <cerrno>
#include <cstring>
#include <thread>
#include <utility>

#include <netdb.h>
#include <sys/eventfd.h>
#include <unistd.h>

namespace net {
namespace {

/// Tells why where it finds nothing.
std::string Find(std::string host, int port, int flags, std::vector<HostAddress>& places) {
    // getaddrinfo takes IPv6 numbers without their brackets.
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    addrinfo wanted = {}, *list = nullptr;
    // Otherwise each address could be listed several times, once for each socket type.
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags | AI_NUMERICSERV;
    int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &list);
    if (error != 0) return gai_strerror(error);
    for (const addrinfo* entry = list; entry; entry = entry->ai_next) {
        HostAddress& found = places.emplace_back();
        found.length = entry->ai_addrlen;
        // Copied, since the list is freed below.
        std::memcpy(&found.place, entry->ai_addr, entry->ai_addrlen);
    }
    freeaddrinfo(list);
    return "";
}

}  // namespace

Signal::Signal() : descriptor_(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (descriptor_ < 0) throw SocketError::FromSystem(errno);
}
Signal::~Signal() {
    close(descriptor_);
}
void Signal::Raise() {
    // The flag comes before the write, so a thread woken by the descriptor finds IsRaised true.
    isRaised_ = true;
    eventfd_write(descriptor_, 1);
}
// One read takes the whole count: three raises wake once and are cleared together. Without a raise
// it returns at once, as the descriptor doesn't block.
void Signal::Clear() {
    isRaised_ = false;
    eventfd_t count;
    eventfd_read(descriptor_, &count);
}

SocketError SocketError::FromSystem(int error) {
    static constexpr std::pair<int, int> kCodes[] = {
        {EACCES, 10013},    {EMFILE, 10024},       {ENFILE, 10024},    {EAFNOSUPPORT, 10047}, {EADDRNOTAVAIL, 10049},
        {ENETDOWN, 10050},  {ENETUNREACH, 10051},  {ENETRESET, 10052}, {ECONNABORTED, 10053}, {ECONNRESET, 10054},
        {EPIPE, 10054},     {ENOBUFS, 10055},      {ENOMEM, 10055},    {ETIMEDOUT, 10060},    {ECONNREFUSED, 10061},
        {EHOSTDOWN, 10064}, {EHOSTUNREACH, 10065},
    };
    // For errors that the table doesn't list; ECONNREFUSED, for example, becomes 10061.
    int code = eSocketUnreachable;
    for (auto [known, number] : kCodes)
        if (known == error) code = number;
    return {code, std::strerror(error)};
}

HostAddress HostAddress::Parse(const std::string& host, int port) {
    std::vector<HostAddress> places;
    // AI_NUMERICHOST rules out a query to the name service, so a host name ends in an address of
    // length 0.
    Find(host, port, AI_NUMERICHOST, places);
    return places.empty() ? HostAddress() : places[0];
}

std::shared_ptr<const HostLookup> HostLookup::Start(const std::string& host, int port) {
    auto lookup = std::make_shared<HostLookup>();
    // The thread's own pointer keeps the record alive when the line that asked has stopped
    // waiting.
    std::thread([lookup, host, port] {
        lookup->error = Find(host, port, 0, lookup->places);
        lookup->done.Raise();
    }).detach();
    return lookup;
}

}  // namespace net
