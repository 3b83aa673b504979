#include <new>

#include <google/protobuf/stubs/logging.h>

#include "engine/log/Error.h"
#include "script/protobuf/Definitions.h"
#include "script/protobuf/Tables.h"

namespace script {

using google::protobuf::Message;

namespace {

/// What the functions share.
struct Library {
    const ProtobufNeeds* needs = nullptr;
    std::unique_ptr<Definitions> definitions;  ///< none once the state ends: other things' finalizers may still call
};

/// What one call needs to have ended, also where a Lua error leaves it.
struct Call {
    std::unique_ptr<Message> message;
    std::string text;  ///< on its way to Lua
};

/// Pushes a new object, which the collector empties. Those that were made later go first.
template <class T>
T& PushOwned(lua_State* lua, const char* name) {
    void* memory = lua_newuserdata(lua, sizeof(T));
    if (luaL_newmetatable(lua, name)) {
        lua_pushcfunction(lua, [](lua_State* lua) {
            const T ended = std::move(*static_cast<T*>(lua_touserdata(lua, 1)));
            return 0;
        });
        lua_setfield(lua, -2, "__gc");
    }
    lua_setmetatable(lua, -2);
    return *new (memory) T;
}

/// Does a function's work, which pushes the results. What it throws becomes a Lua error.
template <class Work>
int Run(lua_State* lua, Work work) {
    Library& library = *static_cast<Library*>(lua_touserdata(lua, lua_upvalueindex(1)));
    if (!library.definitions) return luaL_error(lua, "the scripts have ended");
    Call& call = PushOwned<Call>(lua, "script.ProtobufCall");
    const int top = lua_gettop(lua);
    bool hasFailed = false;
    try {
        work(library, call);
    } catch (const std::exception& error) {
        hasFailed = true;
        call.text = error.what();
    }
    call.message.reset();
    if (!hasFailed) return lua_gettop(lua) - top;
    luaL_where(lua, 1);
    lua_pushlstring(lua, call.text.data(), call.text.size());
    lua_concat(lua, 2);
    return lua_error(lua);
}

std::string_view CheckText(lua_State* lua, int index) {
    luaL_checktype(lua, index, LUA_TSTRING);
    std::size_t length;
    const char* text = lua_tolstring(lua, index, &length);
    return {text, length};
}

int Load(lua_State* lua) {
    const std::string_view text = CheckText(lua, 1);
    return Run(lua, [=](Library& library, Call&) { library.definitions->Load(text); });
}

int Encode(lua_State* lua) {
    const std::string_view name = CheckText(lua, 1);
    luaL_checktype(lua, 2, LUA_TTABLE);
    return Run(lua, [=](Library& library, Call& call) {
        call.message = library.definitions->Create(std::string(name));
        lua_pushvalue(lua, 2);
        FillMessage(lua, *library.needs, *call.message);
        lua_pop(lua, 1);
        if (!call.message->SerializePartialToString(&call.text)) throw engine::DataError("the message is too long");
        lua_pushlstring(lua, call.text.data(), call.text.size());
    });
}

int Decode(lua_State* lua) {
    const std::string_view name = CheckText(lua, 1), bytes = CheckText(lua, 2);
    return Run(lua, [=](Library& library, Call& call) {
        call.message = library.definitions->Create(std::string(name));
        if (!call.message->ParsePartialFromArray(bytes.data(), static_cast<int>(bytes.size())))
            throw engine::DataError("the " + std::to_string(bytes.size()) + " bytes are damaged, or no " +
                                    std::string(name));
        PushTable(lua, *library.needs, *call.message);
    });
}

}  // namespace

extern "C" int OpenProtobuf(lua_State* lua, const ProtobufNeeds& needs) {
    google::protobuf::SetLogHandler(nullptr);  // it would print what the errors say
    PushOwned<Library>(lua, "script.Protobuf") = {&needs, std::make_unique<Definitions>()};
    lua_newtable(lua);
    struct Function {
        const char* name;
        lua_CFunction function;
    };
    for (const auto& [name, function] : {Function{"load", Load}, {"encode", Encode}, {"decode", Decode}}) {
        lua_pushvalue(lua, -2);
        lua_pushcclosure(lua, function, 1);
        lua_setfield(lua, -2, name);
    }
    return 1;
}

}  // namespace script
