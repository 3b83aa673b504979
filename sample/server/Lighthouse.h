#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <string>

#include "server/HarbourBook.h"
#include "server/Protocol.h"

namespace sample {

/// What the server's game does for one keeper.
///
/// It never tells sentences: a note is the name of a text and what belongs into it, and each player reads it in his own
/// language.
class Lighthouse {
public:
    using Say = std::function<void(const std::string& message, const engine::Value::List& values)>;
    /// What a keeper finds again when he comes back.
    struct Light {
        bool isLit = true;
        int oil = 100;  ///< in percent
        int casks = 40, bells = 0;
        std::size_t ships = 0;  ///< that have passed
        bool canSpare = false;  ///< the latest one, a cask
    };
    struct Harbour {
        HarbourBook& book;                     ///< shared by all keepers
        std::map<std::string, Light>& lights;  ///< by their accounts
        Say say;                               ///< to this one
        Say sayToAll;                          ///< to everyone who keeps a light, this one too
    };
    /// What ships go by. Tests put one here that waits for the client on a busy machine.
    static inline std::atomic<std::chrono::steady_clock::time_point (*)()> s_clock = &std::chrono::steady_clock::now;

    explicit Lighthouse(Harbour harbour) : harbour_(std::move(harbour)) {}

    bool IsKept() const { return light_ != nullptr; }
    void Hear(const Protocol::Heard& request);
    /// Again and again: ships pass by themselves.
    void Pass(std::chrono::steady_clock::time_point now);

private:
    void Open(const Protocol::Heard& login);
    void TellOil();

    Harbour harbour_;
    std::string name_;        ///< of the keeper whom the player has chosen
    Light* light_ = nullptr;  ///< from the login on
    std::chrono::steady_clock::time_point nextShip_{};
};

}  // namespace sample
