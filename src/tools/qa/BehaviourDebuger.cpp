/*
 * Each event becomes one info line that joins the event's name and the node's.
 */
#include "tools/qa/BehaviourDebuger.h"

#include "engine/log/Log.h"

namespace tools {

ENGINE_DEFINE(BehaviourDebuger, engine::Component, "BehaviourDebuger") {}

void BehaviourDebuger::Log(const char* event) const {
    engine::Log::Info(std::string(event) + " go:" + Name());
}

}  // namespace tools
