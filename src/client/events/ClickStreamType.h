#pragma once

#include <map>
#include <memory>
#include <span>

namespace client {

/// The steps of a player's way into the game.
struct ClickStreamType {
    struct Step {
        const char* name;
        int code;
    };
    /// As scripts know them.
    static std::span<const Step> Steps();

    /// The publisher's SDK has ids of its own for some of them. Scripts may replace it.
    static std::shared_ptr<std::map<int, int>> ToSdkId;
};

}  // namespace client
