#pragma once

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/log/Log.h"

namespace core {

/// Ends a wait for what never comes: after a minute in which this process had the processors that it asked for.
class Patience {
public:
    bool IsLeft() {
        if (Clock::now() < end_) return true;
        const Clock::duration lost = LostTime();
        end_ += std::max(lost - std::exchange(counted_, lost), Clock::duration());
        return Clock::now() < end_;
    }

private:
    using Clock = std::chrono::steady_clock;

    /// For which threads of this process could have run while others used the processors.
    static Clock::duration LostTime() {
        long long all = 0;
        std::error_code none;  // other systems don't tell
        for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task", none)) {
            long long worked = 0, waited = 0;
            std::ifstream(thread.path() / "schedstat") >> worked >> waited;
            all += waited;
        }
        return std::chrono::nanoseconds(all);
    }

    Clock::time_point end_ = Clock::now() + std::chrono::seconds(60);
    Clock::duration counted_ = {};  ///< what was lost before the wait makes it longer too: nobody looks until its end
};

/// False when the condition never holds. It may run frames.
template <class Condition>
bool Until(Condition holds) {
    for (Patience patience; !holds();) {
        if (!patience.IsLeft()) return false;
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
