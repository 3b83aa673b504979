#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "core/objects/Singleton.h"
#include "core/service/Provided.h"
#include "net/link/SocketConnection.h"
#include "net/wire/MessageSender.h"

namespace net {

/// The way to the game servers: the main connection, which always exists, and the cross-server one, which
/// lives from its first connect until it is closed. Drives both, and the messages from files, once a frame.
///
/// A service like any other: uninitialising it joins all threads.
class NetSocketManager : public core::Singleton, public MessageSender {
    ENGINE_TYPE(NetSocketManager);

private:
    static NetSocketManager& Find();

public:
    NetSocketManager();
    ~NetSocketManager() override;

    /// Lets the client's start find the manager, and the manager the scripts. The program calls it once,
    /// before the start.
    static void Serve();
    /// Made when it is first asked for.
    static constexpr core::OnDemand<NetSocketManager, &Find> Instance{};

    void F_Connect(const std::string& host, int port, bool flagA = false, bool flagB = false, bool isMain = true);
    /// Without a cross-server connection its messages go to the main server.
    bool F_Send(int messageId, bool isMain = true);
    bool Send(int messageId) override { return F_Send(messageId); }
    void F_Close(bool setError, bool isMain = true);
    bool F_ConnectState(bool isMain = true);
    bool IsConnected(bool isMain = true);
    bool IsCreateThread(bool isMain = true);
    /// For the connections that exist, like the log level.
    void setReadMsg(const std::optional<std::vector<int>>& ids);
    void SetSocketLogLevel(int level);
    /// To be called before a message is written.
    void ResetWriteProtoStreamBuffer();
    /// None for a cross-server connection that doesn't exist.
    std::shared_ptr<SocketConnection> GetConnection(bool isMain) const { return isMain ? main_ : cross_; }

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;

private:
    std::shared_ptr<SocketConnection> main_, cross_;
    core::Provided<MessageSender> provided_{*this};
};

}  // namespace net
