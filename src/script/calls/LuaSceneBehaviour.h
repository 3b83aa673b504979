#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "script/binder/ScriptRef.h"

namespace script {

/// Lets a script's table act as a component: the node's events call the table's functions of these names, where
/// it has them. A function that fails is logged. When it ends, so do those below it, and "OnDestroy" is called
/// even where the node never was active.
class LuaSceneBehaviour : public engine::Component {
    ENGINE_TYPE(LuaSceneBehaviour);

public:
    /// A new node with one. Without a parent it is a root.
    static void MakeNode(engine::Node* parent, const std::string& name, const ScriptTable& table);

    const ScriptTable& LuaObj() const { return table_; }
    /// Gives the table the node as "gameObject", and calls its "Awake".
    void SetLuaObj(const ScriptTable& table);

    void Start() override { Call(start_); }
    void OnEnable() override { Call(onEnable_); }
    void OnDisable() override { Call(onDisable_); }
    void Update() override { Call(update_); }
    void LateUpdate() override { Call(lateUpdate_); }
    void FixedUpdate() override { Call(fixedUpdate_); }

protected:
    void OnDismantle() override;

private:
    static void Call(ScriptFn function);
    void End();

    ScriptTable table_;
    ScriptFn start_, onEnable_, onDisable_, update_, lateUpdate_, fixedUpdate_, onDestroy_;
};

}  // namespace script
