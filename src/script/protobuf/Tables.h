#pragma once

#include <google/protobuf/message.h>
#include <lua.hpp>

#include "script/binder/ProtobufModule.h"

/// Messages as the tables of scripts. sample/game/pb.lua tells what scripts see of it.
///
/// Both may raise Lua errors, which end no C++ object. So they hold none while they call Lua, and the caller keeps the
/// message where it is ended all the same. What they throw leaves values on the stack.
namespace script {

/// Fills an empty message from the table on top of the stack. Throws ArgumentError with the path of what doesn't fit.
void FillMessage(lua_State* lua, const ProtobufNeeds& needs, google::protobuf::Message& message);

/// Throws DataError where a required field is missing.
void PushTable(lua_State* lua, const ProtobufNeeds& needs, const google::protobuf::Message& message);

/// A required field that the message itself lacks, or null.
const google::protobuf::FieldDescriptor* FindMissing(const google::protobuf::Message& message);

}  // namespace script
