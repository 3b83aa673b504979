/*
 * Runs Lua snippets against the socket, protocol and HTTP bridges and compares the answers, the
 * bytes left in the shared net buffers and the callbacks received. The fixture binds the three
 * bridges once per test and gives them the short script names S, P and H. Messages are checked in
 * both directions: scripts write into NetShared::WriteBuffer, which is then read from C++, and C++
 * fills NetShared::ReadBuffer for scripts to read. Both buffers are static, so a case has to set
 * up the one it uses before it runs.
 */
#include "bindings/BindingsFixture.h"
#include "bindings/net/NetBindings.h"
#include "engine/files/File.h"
#include "net/link/Listener.h"
#include "net/wire/NetShared.h"

namespace bindings {
namespace {

using net::NetShared;

class NetBindingsTest : public BindingsFixture {
protected:
    // Bind comes first because the script below looks the bridges up by their full names and would
    // find nothing to put into S, P and H.
    NetBindingsTest() {
        Bind({BindSocket, BindProto, BindHttp});
        state->DoString(
            "S, P, H = luaBridge.EngineBridge.SocketBridge, luaBridge.utils.ProtoBridge,"
            " luaBridge.EngineBridge.HttpBridge");
    }
};

// Integers are cut to the width of the field: 70000 is 0x11170, so WriteShort keeps 0x1170 and
// sends the high byte first. Longs and string lengths go out in a variable-length form that
// doubles values from zero up, so 1 becomes 2, and a string of two bytes starts with 4.
TEST_F(NetBindingsTest, AMessageIsWrittenFieldByField) {
    const struct {
        const char* write;
        // The whole buffer has to match, so an empty contribution shows too: WriteLong('\2') gets
        // one byte instead of eight and adds nothing, which leaves just the four bytes of the
        // float 1, 0x3F800000. In the Asc case the two bytes of one non-ASCII letter become a
        // single '?', so the length is still 2 and is written as 4.
        std::vector<int> bytes;
    } cases[] = {
        {"P.WriteShort(70000)", {0x11, 0x70}},
        {"P.WriteOneByte(-1) P.WriteOneByteByUInt(511) P.WriteBool(true)", {0xFF, 0xFF, 1}},
        {"P.WriteBigString('\\255\\0') P.WriteBigStringIntPtr('')", {4, 0xFF, 0, 0}},
        {"P.WriteBigStringAsc('a\\195\\164')", {4, 'a', '?'}},
        {"P.WriteQelmarLong(1, 0) P.WriteLong('\\2\\0\\0\\0\\0\\0\\0\\0')", {2, 4}},
        {"P.WriteLong('\\2') P.WriteFloat(1)", {0x3F, 0x80, 0, 0}},
    };
    // The reset keeps the bytes of one case out of the next, as all of them append to the same
    // static buffer.
    for (const auto& [write, bytes] : cases) {
        state->DoString("S.ResetWriteProtoStreamBuffer()");
        state->DoString(write);
        EXPECT_THAT(NetShared::WriteBuffer.Bytes(), testing::ElementsAreArray(bytes)) << write;
    }

    // Read in order: 200 stays unsigned as a byte, 0xFFFE is the short -2, and 3 is the int -2
    // because odd codes stand for negative numbers. Then 2 announces one byte, 'x'. The last
    // length, 8, announces four bytes while only 'y' is left, so that read answers nil.
    const core::Bytes message = {200, 0xFF, 0xFE, 3, 2, 'x', 8, 'y'};
    NetShared::ReadBuffer.SetBuffer(message, static_cast<int>(message.size()));
    Check({{"P.ReadOneByte(), P.ReadShort(), P.ReadInt(), P.ReadBigString(), P.ReadBigString()", "200,-2,-2,x,nil"}});
}

TEST_F(NetBindingsTest, TheLineAnswersWithoutAServer) {
    // A call without results counts as nil when another expression follows it and as nothing at
    // the end of the list, which is why setReadMsg and SetSocketLogLevel together give a single
    // "nil". The last two cases pass too few arguments, and the message has to name the method in
    // full.
    Check({{"S.IsConnected(), S.IsConnected(false), S.F_ConnectState(), S.F_Send(5)", "false,false,false,false",
            "发送协议失败"},
           {"S.setReadMsg({1, 2}), S.SetSocketLogLevel(0)", "nil"},
           {"S.F_Connect('host')", "", "invalid arguments to method: luaBridge.EngineBridge.SocketBridge.F_Connect"},
           {"S.F_Close()", "", "invalid arguments to method: luaBridge.EngineBridge.SocketBridge.F_Close"}});
}

TEST_F(NetBindingsTest, ADownloadAnswersThroughItsCallback) {
    // Declared before the listener, whose callback holds a reference to it, so the string outlives
    // the listener.
    std::string answers;
    net::Listener scripts;
    scripts.onCallback = [&](int id, const std::string& text) { answers += std::to_string(id) + " " + text + ";"; };
    // The file starts with the three bytes of a UTF-8 byte order mark. DownloadStringFile has to
    // hand over "hello" without them.
    engine::File::Write("there.txt", "\xEF\xBB\xBFhello");
    // The file is already there, so DownloadFile answers "exist" for id 5 and DownloadStringFile
    // answers the text for id 6.
    Check({{"H.DownloadFile('', 'there.txt', 5, false, nil), H.DownloadStringFile('', 'there.txt', 6, false, false)",
            "nil"},
           {"H.DownloadFile('', 'there.txt', 7, true, false)", ""},
           {"H.DownloadFile('', 'there.txt', 8)", "", "no overload for method takes '3' arguments"}});
    // The order of the answers counts as well. Id 7 returns nothing and calls nobody back, and id
    // 8 is refused for its three arguments before it could.
    EXPECT_EQ(answers, "5 exist;6 hello;");
}

}  // namespace
}  // namespace bindings
