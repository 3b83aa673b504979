/*
 * Links the main and cross-server connections with the scripts. Calls are routed by `isMain`, and
 * SingletonUpdate drives both connections, then the threaded parser, then the messages from
 * downloaded files. In the other direction ScriptReceiver passes decoded values, the login request
 * and callback texts on to the script layer. The handler for the server's version message is
 * registered in the constructor, and it updates the protocol definitions before it asks for the
 * login.
 */
#include "net/link/NetSocketManager.h"

#include "core/files/ClientLog.h"
#include "core/files/Gunzip.h"
#include "engine/objects/Guard.h"
#include "net/link/HttpBridge.h"
#include "net/link/MessageReceiver.h"
#include "net/wire/MessageParser.h"
#include "net/wire/MessageRegistry.h"
#include "net/wire/Messages.h"
#include "net/wire/NetShared.h"
#include "net/wire/ProtocolDefinitionCache.h"
#include "net/wire/ThreadedMessageParser.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"

namespace net {

namespace {

// The overrides are private, so they are reached only through the MessageReceiver interface.
class ScriptReceiver : public MessageReceiver {
    void ReceiveSocketMessage(MessageData& data) override {
        const script::MessagePools pools = {.ints = data.IntValues,
                                            .floats = data.FloatValues,
                                            .strings = data.StringValues,
                                            .stringBuffer = data.StringBuffer,
                                            .stringSpans = data.StringSpans,
                                            .words = data.UIntValues,
                                            .longs = data.LongValues,
                                            .typeDataLengths = data.TypeDataLengths};
        // The reset is handed over as a callable because its moment lies inside the call, between
        // filling the tables and running the scripts. A script that throws then doesn't get the
        // same values a second time.
        script::CsCallLuaMgr::ReceiveSocketMessage(pools, [&data] { data.Reset(); });
    }
    void SendLogin() override { script::CsCallLuaMgr::SendLogin(); }
    void AddEventCallback(int callbackId, const std::string& text) override {
        script::LuaCallbackQueue::AddEventCallback(callbackId, text);
    }
};

void OnMessageVersion(const MessageVersion& message) {
    core::ClientLog::Info("SM_MessageVersion " + message.version);
    // Unpacking or storing the definitions may throw. The guard contains that, so SendLogin below
    // still runs and the player isn't left waiting before the login.
    engine::Guard("SM_MessageVersion ", [&] {
        ProtocolDefinitionCache::Instance->UpdateVersion(message.version,
                                                         core::ZipUtil::GunzipToString(message.content));
    });
    core::Ask<MessageReceiver>().SendLogin();
}

}  // namespace

MessageReceiver& MessageReceiver::Nobody() {
    class NobodyListens : public MessageReceiver {
        void ReceiveSocketMessage(MessageData&) override {}
        void SendLogin() override {}
        void AddEventCallback(int, const std::string&) override {}
    };
    static NobodyListens nobody;
    return nobody;
}

ENGINE_DEFINE(NetSocketManager, core::Singleton, "CCore.Net.NetSocketManager") {}

// main_ is made here and never set to null, which is why other methods use it without a check. The
// reference cast in the handler throws std::bad_cast if a message of another type arrives under
// this id.
NetSocketManager::NetSocketManager() : Singleton(true, 50, 50), main_(std::make_shared<SocketConnection>(true)) {
    MessageRegistry::Instance->Register<MessageVersion>(
        MessageVersion::kId, [](NetMessage& message) { OnMessageVersion(dynamic_cast<MessageVersion&>(message)); });
}

// In a destructor the call resolves to this class's own UnInitSingleton, even for a derived
// object.
NetSocketManager::~NetSocketManager() {
    UnInitSingleton();
}

void NetSocketManager::Serve() {
    // Declared before `provided`, so it is destroyed after it: statics go in reverse order of
    // their construction.
    static ScriptReceiver receiver;
    static core::Provided<MessageReceiver> provided(receiver);
}

NetSocketManager& NetSocketManager::Find() {
    static const auto instance = std::make_shared<NetSocketManager>();  // its threads end before other statics
    return *instance;
}

void NetSocketManager::F_Connect(const std::string& host, int port, bool flagA, bool flagB, bool isMain) {
    // Must come before GetConnection, which would return null for a cross-server connection not
    // made yet. An existing one is used again.
    if (!isMain && !cross_) cross_ = std::make_shared<SocketConnection>(false);
    GetConnection(isMain)->F_Connect(host, port, flagA, flagB);
}

bool NetSocketManager::F_Send(int messageId, bool isMain) {
    // The condition also keeps the pointer from being null: F_Send(id, false) without cross_ turns
    // into GetConnection(true), which is main_.
    return GetConnection(isMain || !cross_)->F_Send(messageId);
}

void NetSocketManager::F_Close(bool setError, bool isMain) {
    // The local copy keeps the connection alive until its F_Close returns, even if cross_ is
    // cleared meanwhile. The main connection is only closed, while the cross-server one is also
    // dropped, so its next F_Connect makes a new object.
    if (std::shared_ptr<SocketConnection> connection = GetConnection(isMain)) connection->F_Close(setError);
    if (!isMain) cross_ = nullptr;
}

bool NetSocketManager::F_ConnectState(bool isMain) {
    std::shared_ptr<SocketConnection> connection = GetConnection(isMain);
    return connection && connection->F_ConnectState();
}

bool NetSocketManager::IsConnected(bool isMain) {
    std::shared_ptr<SocketConnection> connection = GetConnection(isMain);
    return connection && connection->IsConnected();
}

// Tells whether the connection is still being established; false where there is no cross-server
// connection.
bool NetSocketManager::IsCreateThread(bool isMain) {
    std::shared_ptr<SocketConnection> connection = GetConnection(isMain);
    return connection && connection->IsConnecting();
}

void NetSocketManager::setReadMsg(const std::optional<std::vector<int>>& ids) {
    main_->setReadMsg(ids);
    if (cross_) cross_->setReadMsg(ids);
}

void NetSocketManager::SetSocketLogLevel(int level) {
    main_->logLevel = level;
    if (cross_) cross_->logLevel = level;
}

void NetSocketManager::ResetWriteProtoStreamBuffer() {
    NetShared::WriteBuffer.Reset();
}

void NetSocketManager::InitSingleton() {
    MessageParser::InitData();
}

// Afterwards cross_ is null but main_ still exists, so later state queries for it remain possible.
void NetSocketManager::UnInitSingleton() {
    F_Close(false, false);
    F_Close(false, true);
    ThreadedMessageParser::Stop();
}

void NetSocketManager::SingletonUpdate(float time, float deltaTime) {
    main_->SingletonUpdate();
    // Holds its own reference, because a handler run by this update may close the cross-server
    // connection and so clear cross_. Without it the object could be destroyed in the middle of
    // its own update.
    if (std::shared_ptr<SocketConnection> cross = cross_) cross->SingletonUpdate();
    ThreadedMessageParser::SingletonUpdate();
    HttpBridge::SingletonUpdate(time, deltaTime);
}

}  // namespace net
