#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "core/base/FrameworkLog.h"

namespace core {

/// Runs one callback. What it throws costs one log entry and goes no further; the result tells.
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
