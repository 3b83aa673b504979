/*
 * Forwards the scripts' calls to the one NetSocketManager and keeps no state of its own.
 */
#pragma once

#include <string>

#include "net/link/NetSocketManager.h"

namespace net {

/// The scripts' hands on the socket manager. Main thread only.
class SocketBridge {
public:
    // Has no effect; a connection advances in SocketConnection::SingletonUpdate.
    static void EnterFrame() {}
    static void F_Connect(const std::string& host, int port, bool flagA, bool flagB, bool isMain) {
        Manager().F_Connect(host, port, flagA, flagB, isMain);
    }
    static void ResetWriteProtoStreamBuffer() { Manager().ResetWriteProtoStreamBuffer(); }
    static bool F_Send(int messageId, bool isMain) { return Manager().F_Send(messageId, isMain); }
    /// The second flag says nothing.
    static void F_Close(bool setError, bool, bool isMain) { Manager().F_Close(setError, isMain); }
    static bool F_ConnectState(bool isMain) { return Manager().F_ConnectState(isMain); }
    static bool IsConnected(bool isMain) { return Manager().IsConnected(isMain); }
    static bool IsCreateThread(bool isMain) { return Manager().IsCreateThread(isMain); }
    // Null becomes an absent list, which for a SocketConnection means all messages, while an empty
    // list keeps out ordinary ones. The ids are copied, so later changes to the vector don't reach
    // the filter.
    static void setReadMsg(const std::shared_ptr<std::vector<int>>& ids) {
        Manager().setReadMsg(ids ? std::optional(*ids) : std::nullopt);
    }
    static void SetSocketLogLevel(int level) { Manager().SetSocketLogLevel(level); }

private:
    // The manager's Instance has to be set before the first call that comes through here.
    static NetSocketManager& Manager() { return *NetSocketManager::Instance; }
};

}  // namespace net
