/*
 * Keeps the functions of a script's table and calls them for the node's events. SetLuaObj fills
 * the slots; End empties them and passes the end on to the nodes below.
 */
#include "script/calls/LuaSceneBehaviour.h"

#include <utility>

#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace script {

ENGINE_DEFINE(LuaSceneBehaviour, engine::Component, "CCore.Behaviours.LuaSceneBehaviour") {}

void LuaSceneBehaviour::MakeNode(engine::Node* parent, const std::string& name, const ScriptTable& table) {
    auto* node = engine::Create<engine::Node>(name);
    // The parent comes first, so that the table's Awake already finds the node in its place.
    if (parent) node->GetTransform().SetParent(&parent->GetTransform());
    node->AddComponent<LuaSceneBehaviour>()->SetLuaObj(table);
}

void LuaSceneBehaviour::Call(ScriptFn function) {  // a copy: it may destroy the component
    if (function) function.Call();
}

void LuaSceneBehaviour::SetLuaObj(const ScriptTable& table) {
    // A second table is logged, yet still replaces the first.
    if (table_) engine::Log::Error("重复设置 table");
    table_ = table;
    const std::pair<const char*, ScriptFn&> functions[] = {
        {"Start", start_},           {"OnEnable", onEnable_},       {"OnDisable", onDisable_}, {"Update", update_},
        {"LateUpdate", lateUpdate_}, {"FixedUpdate", fixedUpdate_}, {"OnDestroy", onDestroy_}};
    for (auto& [name, function] : functions) function = ScriptFn(table.Get<engine::Value>(name));
    // Must precede Awake, which may read it.
    table.Set("gameObject", engine::Value(&GetNode()));
    Call(ScriptFn(table.Get<engine::Value>("Awake")));
}

void LuaSceneBehaviour::OnDismantle() {
    Component::OnDismantle();
    End();
}

void LuaSceneBehaviour::End() {
    if (!table_) return;
    // Cleared before OnDestroy runs, so that a second End, from there or from the loop below,
    // returns at once.
    table_ = {};
    start_ = onEnable_ = onDisable_ = update_ = lateUpdate_ = fixedUpdate_ = {};
    std::exchange(onDestroy_, {})();
    for (LuaSceneBehaviour* behaviour : GetNode().GetComponentsInChildren<LuaSceneBehaviour>(true)) behaviour->End();
}

}  // namespace script
