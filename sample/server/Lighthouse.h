#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <string>

#include "server/Protocol.h"

namespace sample {

/// What the server's game does for one keeper. Messages go out through `say`.
class Lighthouse {
public:
    using Say = std::function<void(const std::string& message, const engine::Value::List& values)>;
    explicit Lighthouse(Say say) : say_(std::move(say)) {}

    void Hear(const Protocol::Heard& request);
    /// Again and again: ships pass by themselves.
    void Pass(std::chrono::steady_clock::time_point now);

private:
    void TellOil();

    Say say_;
    bool isKeeper_ = false, isLit_ = true;
    int bells_ = 0, casks_ = 40, oil_ = 100;  ///< what is in the lamp, in percent
    std::size_t ships_ = 0;
    std::chrono::steady_clock::time_point nextShip_{};
};

}  // namespace sample
