/*
 * Each lifecycle override passes its own name to one private Log, so the order of the lines shows
 * the order of the calls.
 */
#pragma once

#include "engine/scene/Component.h"

namespace tools {

/// Logs what happens to its node.
class BehaviourDebuger : public engine::Component {
    ENGINE_TYPE(BehaviourDebuger);

public:
    void Awake() override { Log("Awake"); }
    void OnEnable() override { Log("OnEnable"); }
    void Start() override { Log("Start"); }
    void OnDisable() override { Log("OnDisable"); }
    void OnDestroy() override { Log("OnDestroy"); }

private:
    void Log(const char* event) const;
};

}  // namespace tools
