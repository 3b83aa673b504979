/*
 * Puts the HTTP bridge's functions on one script class by handing their addresses straight to the
 * binder, with no adapters between, so changing a signature there changes the call for scripts.
 */
#include "bindings/net/NetBindings.h"
#include "engine/objects/Kinds.h"
#include "net/link/HttpBridge.h"
#include "script/binder/Binder.h"

namespace bindings {

void BindHttp(script::Binder& binder) {
    using H = net::HttpBridge;
    auto c = binder.cls<H>("luaBridge.EngineBridge.HttpBridge", script::kNilIsFalse);
    c.fn("SingletonUpdate", &H::SingletonUpdate);
    c.fn("DownloadFile", &H::DownloadFile);
    c.fn("UnPackBytes", &H::UnPackBytes);
    c.fn("DownloadByteFile", &H::DownloadByteFile);
    c.fn("DownloadStringFile", &H::DownloadStringFile);
    c.ctor();
}

}  // namespace bindings
