/*
 * Answers for the scripts while nobody provides them: an event is lost with a warning, whereas
 * timers and stored messages are dropped silently.
 */
#include "client/global/ScriptProxy.h"

#include "engine/log/Log.h"

namespace client {

ScriptProxy& ScriptProxy::Nobody() {
    static class : public ScriptProxy {
        void RaiseEvent(const std::string&, const engine::Value&) override {
            engine::Log::Warning("CsCallLuaMgr is not inited");
        }
        void CallTimers(float, float) override {}
        void AddPrivateByJson(const std::string&) override {}
    } nobody;
    return nobody;
}

}  // namespace client
