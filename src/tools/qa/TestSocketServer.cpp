#include "tools/qa/TestSocketServer.h"

#include <cerrno>
#include <mutex>
#include <thread>
#include <vector>

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "client/config/BuildConfig.h"
#include "client/config/LoginBridge.h"
#include "client/log/CLog.h"
#include "core/stream/Bytes.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Frame.h"
#include "net/link/NetSocketManager.h"
#include "net/link/SocketSystem.h"

namespace tools {
namespace {

using client::CLog;

/// Closes it with its end.
class Socket {
public:
    explicit Socket(int number) : number_(number) {}
    Socket(Socket&& other) noexcept : number_(std::exchange(other.number_, -1)) {}
    Socket& operator=(Socket&& other) noexcept {
        std::swap(number_, other.number_);
        return *this;
    }
    ~Socket() {
        if (number_ >= 0) close(number_);
    }
    int Number() const { return number_; }

private:
    int number_;
};

Socket Listen(const std::string& host, int port) {
    const net::HostAddress address = net::HostAddress::Parse(host, port);
    if (address.length == 0) throw engine::Error("this device has no address in a network");
    Socket socket(::socket(address.place.ss_family, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    const int on = 1;
    setsockopt(socket.Number(), SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    if (bind(socket.Number(), reinterpret_cast<const sockaddr*>(&address.place), address.length) != 0 ||
        listen(socket.Number(), 5) != 0)
        throw net::SocketError::FromSystem(errno);
    return socket;
}

}  // namespace

class TestSocketServer::Listener {
public:
    Listener(const std::string& host, int port) : socket_(Listen(host, port)), thread_([this] { Run(); }) {}
    ~Listener() {
        stop_.Raise();
        thread_.join();
    }
    /// What came since the last call, a piece for each receive.
    std::vector<core::Bytes> Take() {
        std::lock_guard lock(mutex_);
        return std::exchange(heard_, {});
    }

private:
    void Run() {
        std::vector<Socket> visitors;
        while (!stop_.IsRaised()) {
            std::vector<pollfd> waiting = {{stop_.Descriptor(), POLLIN, 0}, {socket_.Number(), POLLIN, 0}};
            for (const Socket& visitor : visitors) waiting.push_back({visitor.Number(), POLLIN, 0});
            poll(waiting.data(), waiting.size(), -1);
            for (std::size_t i = visitors.size(); i-- > 0;)
                if (waiting[i + 2].revents && !Receive(visitors[i]))
                    visitors.erase(visitors.begin() + static_cast<int>(i));
            if (!waiting[1].revents) continue;
            if (Socket visitor(accept4(socket_.Number(), nullptr, nullptr, SOCK_CLOEXEC)); visitor.Number() >= 0) {
                CLog::Info("连接！！！");
                visitors.push_back(std::move(visitor));
            }
        }
    }
    /// False once the visitor has hung up.
    bool Receive(const Socket& visitor) {
        constexpr std::size_t kMost = 1 << 20;
        core::Bytes bytes(kMost);
        const ssize_t count = recv(visitor.Number(), bytes.data(), bytes.size(), 0);
        if (count < 0) CLog::Info("发送错误！！！！！！");
        if (count <= 0) return false;
        CLog::Info("length:" + std::to_string(count));
        bytes.resize(static_cast<std::size_t>(count));
        std::lock_guard lock(mutex_);
        heard_.push_back(std::move(bytes));
        return true;
    }

    Socket socket_;
    net::Signal stop_;
    std::mutex mutex_;
    std::vector<core::Bytes> heard_;  ///< under the mutex
    std::thread thread_;              ///< the last member: it uses all others
};

TestSocketServer::TestSocketServer() = default;
TestSocketServer::~TestSocketServer() = default;

TestSocketServer& TestSocketServer::Instance() {
    static TestSocketServer server;
    return server;
}

void TestSocketServer::Close() {
    if (!open_) return;
    CLog::Info("关闭socket!!!");
    open_.reset();
    engine::Frame::RemoveStep(step_);
    engine::Frame::RemoveListener(quitListener_);
}

void TestSocketServer::Init() {
    if (open_) return Close();
    if (!client::BuildConfig::isInnerNet)
        return engine::Log::Warning("only builds for the inner network have a test server");
    engine::Guard("the test server", [&] {
        open_ = std::make_unique<Listener>(client::LoginBridge::GetLocalIp(), kPort);
        step_ = engine::Frame::AddStep(engine::Phase::Input, [this] { Forward(); });
        quitListener_ = engine::Frame::AddListener([this](engine::Frame::Event event, bool) {
            if (event == engine::Frame::Event::Quit) Close();
        });
        CLog::Error("开启socket!!!");
    });
}

void TestSocketServer::Forward() {
    for (core::Bytes& bytes : open_->Take()) {
        const std::size_t count = bytes.size();
        const auto connection = net::NetSocketManager::Instance->GetConnection(true);
        if (connection && connection->SendBytes(std::move(bytes)))
            CLog::Info("sendBytes.Length:" + std::to_string(count));
    }
}

}  // namespace tools
