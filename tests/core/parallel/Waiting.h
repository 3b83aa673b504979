#pragma once

#include <chrono>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/log/Log.h"

namespace core {

/// False when the condition still doesn't hold after a time that is long on the busiest machine. It may run frames.
template <class Condition>
bool Until(Condition holds) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    return true;
}

/// What was logged since it was made, by other threads too.
class LogLines {
public:
    LogLines()
        : id_(engine::Log::AddListener([this](const engine::Log::Message& line) { lines_.push_back(line.text); })) {}
    ~LogLines() { engine::Log::RemoveListener(id_); }
    std::vector<std::string> Take() {
        engine::Log::Deliver();
        return std::exchange(lines_, {});
    }

private:
    std::vector<std::string> lines_;
    int id_;
};

}  // namespace core
