#pragma once

#include <cstdint>
#include <string_view>

struct lua_State;

/// Between the scripts' state and its module for protocol buffers, which are not linked with each other.
namespace script {

struct ProtobufNeeds {
    void (*pushLong)(lua_State*, std::int64_t);
    const std::int64_t* (*toLong)(lua_State*, int index);  ///< null where the value is none
    bool (*isUtf8)(std::string_view);
};

/// The module's function "OpenProtobuf", which pushes the library's table.
using OpenProtobufFunction = int(lua_State*, const ProtobufNeeds&);

}  // namespace script
