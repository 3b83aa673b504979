#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"
#include "engine/objects/Value.h"
#include "net/wire/PoolFirstTypeCC.h"

namespace sample {

/// The messages between the game's scripts and its server, read from a text with a line for each:
///
///     1001 Login account:int token:string
///     -1204 Harbour boats:list<Boat> log:array<string> stock:map<string,int>
///
/// A type is bool, byte, short, int, long, float, string, the name of a message, or a collection of them. Values
/// stand in the order of the fields; a message inside another one is a list, and so is each entry of a map.
class Protocol {
public:
    /// Throws engine::DataError and names the line that it can't read.
    explicit Protocol(std::string_view text);

    /// Changes with the messages.
    const std::string& Version() const { return version_; }
    /// What clients read messages by, and the scripts write them by.
    std::string Json() const;
    /// The server's first word to a client.
    core::Bytes Greeting() const;

    /// A whole frame. Throws where the values don't fit.
    core::Bytes Write(const std::string& message, const engine::Value::List& values) const;

    struct Heard {
        std::string message;
        engine::Value::List values;
    };
    /// The content of a frame. Requests have no collections. Throws for a broken one.
    Heard Read(std::span<const std::uint8_t> content) const;

private:
    struct Message {
        std::string name;
        std::vector<net::PoolFirstTypeCCAttrEx> fields;
    };
    class Writer;

    int TypeCode(const std::string& name) const;
    net::PoolFirstTypeCCAttrEx ReadField(const std::string& text) const;

    std::map<int, Message> messages_;
    std::map<std::string, int, std::less<>> ids_;
    std::string version_;
};

}  // namespace sample
