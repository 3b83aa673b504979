#pragma once

#include <chrono>
#include <functional>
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
    struct Harbour {
        HarbourBook& book;  ///< shared by all keepers
        Say say;            ///< to this one
        Say sayToAll;       ///< to everyone who keeps a light, this one too
    };
    explicit Lighthouse(Harbour harbour) : harbour_(std::move(harbour)) {}

    bool IsKept() const { return isKept_; }
    void Hear(const Protocol::Heard& request);
    /// Again and again: ships pass by themselves.
    void Pass(std::chrono::steady_clock::time_point now);

private:
    void Open(const Protocol::Heard& login);
    void TellOil();

    Harbour harbour_;
    std::string name_;
    bool isKept_ = false, isLit_ = true;
    int bells_ = 0, casks_ = 40, oil_ = 100;  ///< what is in the lamp, in percent
    std::size_t ships_ = 0;
    std::chrono::steady_clock::time_point nextShip_{};
};

}  // namespace sample
