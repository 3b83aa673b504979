
/*
 * Sends one message from a server on this machine through the socket manager to Lua and notes what
 * the script finds in its pool tables. It does so twice over the same tables, with two BuildConfig
 * switches off and then on.
 */
#include "client/config/BuildConfig.h"
#include "core/parallel/Waiting.h"
#include "net/link/GameServer.h"
#include "net/link/NetSocketManager.h"
#include "net/wire/FrameReader.h"
#include "net/wire/Hex.h"
#include "net/wire/MessageParser.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/CsCallLuaMgr.h"

namespace net {
namespace {

using script::CallsFixture;

TEST_F(CallsFixture, ScriptsGetWhatTheServerSays) {
    Run(R"(
        CallTimer = {}
        SocketPoolData = {poolIntList = {}, poolStringList = {}, poolFloatList = {}, poolUIntList = {},
                          poolTypeDataLengthList = {}}
        SocketManager = {ReceiveSocketMessage = function(...)
            note(...)
            for _, name in ipairs({'poolIntList', 'poolStringList', 'poolUIntList', 'poolTypeDataLengthList'}) do
                note(unpack(SocketPoolData[name]))
            end
        end})");
    script::CsCallLuaMgr::InitLuaTable();
    NetSocketManager::Serve();
    MessageParser::SetTable(std::make_shared<PoolFirstTypeCC>(
        std::vector<PoolFirstTypeCCAttr>{{5, {{"", PoolTypeCodes::String}, {"", PoolTypeCodes::Long}}}}));

    GameServer server;
    NetSocketManager& manager = *NetSocketManager::Instance;
    for (bool isWhole : {false, true}) {
        client::BuildConfig::UseLongByte = client::BuildConfig::UseProtoStringByteBuff = isWhole;
        manager.F_Connect("127.0.0.1", server.Port());
        Visitor visitor = server.Accept();
        visitor.Say(MakeFrame(5, Hex("04 41 42 02")));
        std::string notes;
        core::Until([&] {
            manager.SingletonUpdate(0, 0);
            return !(notes = Notes()).empty();
        });
        using namespace std::string_literals;
        // 04 41 42 is a length of 2 and AB, 02 is the long 1. With the switches off the long fills
        // two slots, 0 and 1; with them on, one slot of eight bytes. The 1 after those bytes is
        // left in the second slot from the first pass, since the last count says 1. The s keeps
        // the text whole past its zeros.
        EXPECT_EQ(notes, isWhole ? "1 1 0 4 1\n5\nAB\n\1\0\0\0\0\0\0\0 1\n1 0 1 1"s : "1 1 0 4 2\n5\nAB\n0 1\n1 0 1 2");
        manager.F_Close(false);
    }
    client::BuildConfig::UseLongByte = client::BuildConfig::UseProtoStringByteBuff = false;
    manager.UnInitSingleton();
    MessageParser::SetTable(nullptr);
}

}  // namespace
}  // namespace net
