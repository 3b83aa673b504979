#pragma once

#include <string>
#include <string_view>

#include "engine/log/Error.h"

namespace core {

/// These mark broken contracts. Ordinary failures, such as a missing file, are logged and reported
/// through completion callbacks instead.

/// An operation that each derived class was meant to provide.
class AbstractMethodError : public engine::Error {
public:
    AbstractMethodError() : Error("An abstract method was called!") {}
};

class OutOfRangeError : public engine::Error {
public:
    explicit OutOfRangeError(std::string_view text = {}) : Error(std::string(text) + "超出允许的范围") {}
};

/// A stream opened for reading was written to.
class StreamReadOnlyError : public engine::Error {
public:
    explicit StreamReadOnlyError(std::string_view text = {}) : Error(std::string(text) + "Stream only can Read!") {}
};

/// A stream opened for writing was read from.
class StreamWriteOnlyError : public engine::Error {
public:
    explicit StreamWriteOnlyError(std::string_view text = {}) : Error(std::string(text) + "Stream only can Write!") {}
};

}  // namespace core
