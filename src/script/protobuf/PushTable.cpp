#include "engine/log/Error.h"
#include "script/protobuf/Tables.h"

namespace script {

using google::protobuf::EnumValueDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

constexpr int kItself = -1;  // in place of an item: the field isn't a list

template <class T>
T Get(const Message& message, const FieldDescriptor& field, int item,
      T (Reflection::*get)(const Message&, const FieldDescriptor*) const,
      T (Reflection::*getItem)(const Message&, const FieldDescriptor*, int) const) {
    const Reflection& reflection = *message.GetReflection();
    return item == kItself ? (reflection.*get)(message, &field) : (reflection.*getItem)(message, &field, item);
}

const Message& GetPart(const Message& message, const FieldDescriptor& field, int item) {
    const Reflection& reflection = *message.GetReflection();
    return item == kItself ? reflection.GetMessage(message, &field)
                           : reflection.GetRepeatedMessage(message, &field, item);
}

/// Text or bytes.
void PushText(lua_State* lua, const Message& message, const FieldDescriptor& field, int item) {
    static std::string unused;  // for texts that are kept in pieces, which these messages don't do
    const Reflection& reflection = *message.GetReflection();
    const std::string& text = item == kItself ? reflection.GetStringReference(message, &field, &unused)
                                              : reflection.GetRepeatedStringReference(message, &field, item, &unused);
    lua_pushlstring(lua, text.data(), text.size());
}

void PushEnum(lua_State* lua, const FieldDescriptor& field, int number) {
    const EnumValueDescriptor* value = field.enum_type()->FindValueByNumber(number);
    if (!value) return lua_pushinteger(lua, number);
    const std::string_view name = value->name();
    lua_pushlstring(lua, name.data(), name.size());
}

void PushValue(lua_State* lua, const ProtobufNeeds& needs, const Message& message, const FieldDescriptor& field,
               int item) {
    using R = Reflection;
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return lua_pushinteger(lua, Get(message, field, item, &R::GetInt32, &R::GetRepeatedInt32));
        case FieldDescriptor::CPPTYPE_INT64:
            return needs.pushLong(lua, Get(message, field, item, &R::GetInt64, &R::GetRepeatedInt64));
        case FieldDescriptor::CPPTYPE_UINT32:
            return lua_pushnumber(lua, Get(message, field, item, &R::GetUInt32, &R::GetRepeatedUInt32));
        case FieldDescriptor::CPPTYPE_UINT64:
            return needs.pushLong(
                lua, static_cast<std::int64_t>(Get(message, field, item, &R::GetUInt64, &R::GetRepeatedUInt64)));
        case FieldDescriptor::CPPTYPE_DOUBLE:
            return lua_pushnumber(lua, Get(message, field, item, &R::GetDouble, &R::GetRepeatedDouble));
        case FieldDescriptor::CPPTYPE_FLOAT:
            return lua_pushnumber(lua, Get(message, field, item, &R::GetFloat, &R::GetRepeatedFloat));
        case FieldDescriptor::CPPTYPE_BOOL:
            return lua_pushboolean(lua, Get(message, field, item, &R::GetBool, &R::GetRepeatedBool));
        case FieldDescriptor::CPPTYPE_ENUM:
            return PushEnum(lua, field, Get(message, field, item, &R::GetEnumValue, &R::GetRepeatedEnumValue));
        case FieldDescriptor::CPPTYPE_STRING:
            return PushText(lua, message, field, item);
        case FieldDescriptor::CPPTYPE_MESSAGE:
            return PushTable(lua, needs, GetPart(message, field, item));
    }
}

void PushItems(lua_State* lua, const ProtobufNeeds& needs, const Message& message, const FieldDescriptor& field) {
    const int count = message.GetReflection()->FieldSize(message, &field);
    if (!field.is_map()) {
        lua_createtable(lua, count, 0);
        for (int i = 0; i < count; ++i) {
            PushValue(lua, needs, message, field, i);
            lua_rawseti(lua, -2, i + 1);
        }
        return;
    }
    const FieldDescriptor &key = *field.message_type()->map_key(), &value = *field.message_type()->map_value();
    lua_createtable(lua, 0, count);
    for (int i = 0; i < count; ++i) {
        const Message& entry = GetPart(message, field, i);
        PushValue(lua, needs, entry, key, kItself);
        PushValue(lua, needs, entry, value, kItself);
        lua_rawset(lua, -3);
    }
}

}  // namespace

const FieldDescriptor* FindMissing(const Message& message) {
    const auto& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i)
        if (type.field(i)->is_required() && !message.GetReflection()->HasField(message, type.field(i)))
            return type.field(i);
    return nullptr;
}

void PushTable(lua_State* lua, const ProtobufNeeds& needs, const Message& message) {
    luaL_checkstack(lua, 16, "too many messages within each other");
    const Reflection& reflection = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    if (const FieldDescriptor* field = FindMissing(message))
        throw engine::DataError(std::string(type.full_name()) + " lacks " + std::string(field->name()));
    lua_createtable(lua, 0, type.field_count());
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor& field = *type.field(i);
        if (field.has_presence() && !field.has_default_value() && !reflection.HasField(message, &field)) continue;
        const std::string_view name = field.name();
        lua_pushlstring(lua, name.data(), name.size());
        if (field.is_repeated())
            PushItems(lua, needs, message, field);
        else
            PushValue(lua, needs, message, field, kItself);
        lua_rawset(lua, -3);
    }
}

}  // namespace script
