/*
 * Puts the socket bridge's functions on one script class, bound by address with no adapters
 * between.
 */
#include "bindings/net/NetBindings.h"
#include "engine/objects/Kinds.h"
#include "net/link/SocketBridge.h"
#include "script/binder/Binder.h"

namespace bindings {

void BindSocket(script::Binder& binder) {
    using S = net::SocketBridge;
    auto c = binder.cls<S>("luaBridge.EngineBridge.SocketBridge");
    c.fn("EnterFrame", &S::EnterFrame);
    c.fn("IsConnected", &S::IsConnected, true);
    c.fn("IsCreateThread", &S::IsCreateThread, true);
    c.fn("F_ConnectState", &S::F_ConnectState, true);
    // Values after the address go to the binder with the function. Nothing is called here, so
    // binding opens no connection.
    c.fn("F_Connect", &S::F_Connect, false, false, true);
    c.fn("ResetWriteProtoStreamBuffer", &S::ResetWriteProtoStreamBuffer);
    c.fn("F_Send", &S::F_Send, true);
    c.fn("F_Close", &S::F_Close, false, true);
    c.fn("setReadMsg", &S::setReadMsg);
    c.fn("SetSocketLogLevel", &S::SetSocketLogLevel);
    c.ctor();
}

}  // namespace bindings
