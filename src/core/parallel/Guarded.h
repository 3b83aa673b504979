#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "core/log/FrameworkLog.h"

namespace core {

/// engine::Guard for what the framework calls: its own logger tells of a failure, as of all its errors.
template <class Call>
bool Guarded(std::string_view where, Call&& call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        FrameworkLog::Error(std::string(where) + " " + error.what());
        return false;
    }
}

}  // namespace core
