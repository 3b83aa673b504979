#pragma once

#include <stdexcept>
#include <string>

namespace engine {

/// The root of everything that the client throws.
///
/// Caught at the edges, where one piece of work ends and the next must go on: a component's hook, a
/// callback, a routine, a worker's job, a call from a script.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// An object was used that is none, or was destroyed.
class NullReferenceError : public Error {
public:
    explicit NullReferenceError(const char* typeName) : Error(std::string("none was used as a ") + typeName) {}
};

/// The caller passed something that can't be meant.
class ArgumentError : public Error {
public:
    using Error::Error;
};

/// Bytes from a file, a server or a script are not what they should be.
class DataError : public Error {
public:
    using Error::Error;
};

/// A file or folder can't be read or written.
class FileError : public Error {
public:
    using Error::Error;
};

}  // namespace engine
