/*
 * Drives the tool server from both ends: a `net::GameServer` plays the game's server, and plain
 * sockets play the tools. What a tool says goes to TestSocketServer, from there through the
 * connection of NetSocketManager, and is heard at `player`. The server runs in the engine's
 * frames, so the test has to keep frames going while it listens. Init works as a switch: it opens
 * a closed server and closes an open one.
 */
#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "core/parallel/Waiting.h"
#include "engine/host/Device.h"
#include "engine/scene/Frame.h"
#include "net/link/GameServer.h"
#include "net/link/NetSocketManager.h"
#include "tools/qa/TestSocketServer.h"

namespace tools {
namespace {

/// An address of this machine that no other run of the test has.
sockaddr_in OwnAddress() {
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_port = htons(TestSocketServer::kPort);
    address.sin_addr.s_addr = htonl(0x7F000000u | (static_cast<std::uint32_t>(getpid()) % 0xFFFFFEu + 1));
    return address;
}

net::Visitor Connect(const sockaddr_in& address) {
    const int tool = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(tool, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    return net::Visitor(tool);
}

TEST(TestSocketServer, SendsTheGameServerWhatAToolSays) {
    const sockaddr_in address = OwnAddress();
    engine::Device::Pretend("hostAddress", std::string(inet_ntoa(address.sin_addr)));
    TestSocketServer& server = TestSocketServer::Instance();
    client::BuildConfig::isInnerNet = false;
    server.Init();
    EXPECT_FALSE(server.IsOpen()) << "players don't have it";

    client::BuildConfig::isInnerNet = true;
    const net::GameServer game;
    const auto& sockets = net::NetSocketManager::Instance;
    sockets->F_Connect("127.0.0.1", game.Port());
    const net::Visitor player = game.Accept();
    ASSERT_TRUE(core::Until([&] { return sockets->F_ConnectState(); }));

    server.Init();
    ASSERT_TRUE(server.IsOpen());
    Connect(address).Reset();  // a tool that breaks off doesn't end it
    // Both words have four bytes, the number that Say and Hear are given below.
    for (const char* text : {"ring", "dark"}) {
        const net::Visitor tool = Connect(address);
        tool.Say({reinterpret_cast<const std::uint8_t*>(text), 4});
        core::Bytes heard;
        std::atomic<bool> isOver = false;
        // Hear blocks, so it waits on a thread of its own while this one runs the frames that pass
        // the bytes on.
        std::thread listening([&] {
            heard = player.Hear(4);
            isOver = true;
        });
        // The comma makes the condition run a frame at each look and still count as false. If the
        // wait gives up, closing the socket ends Hear, as `join` would hang otherwise.
        if (!core::Until([&] { return isOver || (engine::Frame::Run(), false); })) sockets->F_Close(false);
        listening.join();
        EXPECT_EQ(std::string(heard.begin(), heard.end()), text);
    }
    server.Init();
    EXPECT_FALSE(server.IsOpen());
    // Between closing and opening again lies one frame.
    engine::Frame::Run();
    server.Init();
    EXPECT_TRUE(server.IsOpen()) << "it opens at the same place again";
    server.Init();
    sockets->F_Close(false);
    engine::Device::Pretend("hostAddress", {});
    client::BuildConfig::isInnerNet = false;
}

}  // namespace
}  // namespace tools
