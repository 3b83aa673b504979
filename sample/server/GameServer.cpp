/*
 * Runs a game server for clients on this machine, in one thread of its own. The constructor opens
 * the listener and then starts Serve, which waits with poll, reads the requests of its clients,
 * passes the time on to their games and accepts new ones. Lines, book and lights are used on that
 * thread. Other threads reach it through atomic flags, which it looks at in each round, and
 * through the list of heard requests under the mutex.
 */
#include "server/GameServer.h"

#include <algorithm>
#include <atomic>
#include <list>
#include <map>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/log/Log.h"
#include "net/wire/FrameReader.h"
#include "server/Lighthouse.h"

namespace sample {
namespace {

/// One client, on the server's thread.
class Line {
public:
    Line(int socket, const Protocol& protocol, HarbourBook& book, std::map<std::string, Lighthouse::Light>& lights,
         Lighthouse::Say sayToAll)
        : socket_(socket),
          protocol_(protocol),
          game_({book, lights, [this](const auto& message, const auto& values) { Say(message, values); },
                 std::move(sayToAll)}) {
        Send(protocol.Greeting());
    }
    // The function given to game_ holds this, so a line can't move; the list builds it in place.
    Line(const Line&) = delete;
    ~Line() { close(socket_); }

    int Socket() const { return socket_; }
    Lighthouse& Game() { return game_; }
    void Say(const std::string& message, const engine::Value::List& values) const {
        Send(protocol_.Write(message, values));
    }

    /// Answers the requests for which `take` holds. False when the client is gone, or talks nonsense.
    template <class Take>
    bool Receive(Take take) {
        const std::span<std::uint8_t> space = frames_.Space();
        const ssize_t count = recv(socket_, space.data(), space.size(), 0);
        if (count <= 0) return false;
        frames_.Add(static_cast<std::size_t>(count));
        try {
            // One receive can bring several frames or a part of one, so this goes on until no
            // whole frame is left.
            for (; auto content = frames_.Next(); frames_.Drop()) {
                const Protocol::Heard request = protocol_.Read(*content);
                if (take(request)) game_.Hear(request);
            }
            return true;
        } catch (const std::exception& error) {
            engine::Log::Error(std::string("the game server hangs up: ") + error.what());
            return false;
        }
    }

private:
    /// Waits for a slow client, which is on this machine.
    void Send(const core::Bytes& frame) const {
        // send may take less than it is given, so this goes on with the rest. MSG_NOSIGNAL turns a
        // closed connection into an error instead of a signal that would end the process.
        for (std::size_t sent = 0; sent < frame.size();) {
            const ssize_t count = send(socket_, frame.data() + sent, frame.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) return;  // the next receive tells
            sent += static_cast<std::size_t>(count);
        }
    }

    int socket_;
    const Protocol& protocol_;
    net::FrameReader frames_;
    Lighthouse game_;
};

}  // namespace

struct GameServer::Running {
    Running(std::string_view messages, std::string book) : protocol(messages), book(std::move(book)) {}

    const Protocol protocol;
    HarbourBook book;
    std::map<std::string, Lighthouse::Light> lights;
    std::list<Line> lines;
    int listener = -1, port = 0;
    std::atomic<bool> isStopping = false, hangsUp = false, isMute = false;
    mutable std::mutex mutex;
    std::vector<Protocol::Heard> heard;  ///< under the mutex
    std::thread thread;

    void Listen() {
        sockaddr_in address = {};
        socklen_t length = sizeof address;
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* place = reinterpret_cast<sockaddr*>(&address);
        listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        // The port in the address is 0, so the system picks a free one, and getsockname tells
        // which. A failed socket gives -1, which makes bind fail, so one test covers it all.
        if (bind(listener, place, length) != 0 || listen(listener, 8) != 0 ||
            getsockname(listener, place, &length) != 0)
            throw std::runtime_error("the game server can't listen");
        port = ntohs(address.sin_port);
    }

    void Serve() {
        // The longest wait, so that games get the time and flags are seen while no client talks.
        constexpr int kTick = 50;  // milliseconds
        while (!isStopping) {
            std::vector<pollfd> waiting = {{listener, POLLIN, 0}};
            for (const Line& line : lines) waiting.push_back({line.Socket(), POLLIN, 0});
            poll(waiting.data(), waiting.size(), kTick);
            // Reading and clearing the flag in one step lets a call of DropLines hang up once.
            if (hangsUp.exchange(false)) lines.clear();
            const auto now = Lighthouse::s_clock.load()();
            lines.remove_if([&](Line& line) {
                // Each line left was there when waiting was filled, since new ones join at the end
                // of a round, so the search finds it.
                const auto found = std::ranges::find(waiting, line.Socket(), &pollfd::fd);
                if (found->revents && !line.Receive([this](const auto& request) { return Note(request); })) return true;
                line.Game().Pass(now);
                return false;
            });
            if (!waiting[0].revents) continue;
            if (const int socket = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC); socket >= 0)
                lines.emplace_back(socket, protocol, book, lights,
                                   [this](const auto& message, const auto& values) { SayToAll(message, values); });
        }
        lines.clear();
    }

    void SayToAll(const std::string& message, const engine::Value::List& values) {
        for (Line& line : lines)
            if (line.Game().IsKept()) line.Say(message, values);
    }

    /// True where it is answered.
    bool Note(const Protocol::Heard& request) {
        // Requests are written down even while the server is mute.
        std::lock_guard lock(mutex);
        heard.push_back(request);
        return !isMute;
    }
};

GameServer::GameServer(std::string_view messages, std::string book)
    : running_(std::make_unique<Running>(messages, std::move(book))) {
    // Comes before the thread, so that the port is known and clients can connect once the
    // constructor is done.
    running_->Listen();
    running_->thread = std::thread([running = running_.get()] { running->Serve(); });
}

GameServer::~GameServer() {
    // Serve sees the flag at its next round. The listener stays open until the thread has ended,
    // because it is polled until then.
    running_->isStopping = true;
    running_->thread.join();
    close(running_->listener);
}

int GameServer::Port() const {
    return running_->port;
}

void GameServer::DropLines() {
    // Takes effect in the next round. The listener stays open, so clients can connect again.
    running_->hangsUp = true;
}

void GameServer::SetMute(bool isMute) {
    running_->isMute = isMute;
}

std::vector<Protocol::Heard> GameServer::Heard() const {
    std::lock_guard lock(running_->mutex);
    return running_->heard;
}

}  // namespace sample
