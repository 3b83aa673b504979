#pragma once

#include <memory>

namespace tools {

/// Lets a tool in the local network speak to the game server in the player's name: what it sends goes out as it is.
///
/// Only builds for the inner network have it. Bytes come on a thread of its own, and go out on the main thread, with
/// the next frame. Main thread only.
class TestSocketServer {
public:
    static constexpr int kPort = 11052;

    static TestSocketServer& Instance();
    /// Opens it at the device's own address, or closes it.
    void Init();
    bool IsOpen() const { return open_ != nullptr; }

private:
    class Listener;
    TestSocketServer();
    ~TestSocketServer();
    void Close();
    void Forward();

    std::unique_ptr<Listener> open_;
    int step_ = 0, quitListener_ = 0;
};

}  // namespace tools
