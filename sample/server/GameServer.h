#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "server/Protocol.h"

namespace sample {

/// The game's own server: a lighthouse over a busy strait, with one keeper for each line.
///
/// It sends the list of messages to everyone who comes, and the rest once he has logged in. It runs on a thread of
/// its own and a free port of this machine. All of it may be called on any thread.
class GameServer {
public:
    /// `book` is the file of the harbour book, which ends with the server where there is none.
    explicit GameServer(std::string_view messages, std::string book = {});
    ~GameServer();
    GameServer(const GameServer&) = delete;

    int Port() const;
    /// Hangs up on everybody.
    void DropLines();
    /// It greets those who come, and says nothing more.
    void SetMute(bool isMute);
    /// The requests so far, oldest first.
    std::vector<Protocol::Heard> Heard() const;

private:
    struct Running;
    std::unique_ptr<Running> running_;
};

}  // namespace sample
