#pragma once

#include <gtest/gtest.h>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"

namespace script {

/// A state with a reporter of what is logged meanwhile.
class ScriptFixture : public testing::Test {
protected:
    ScriptFixture() {
        engine::Log::SetEnabled(false);
        listener_ =
            engine::Log::AddListener([this](const engine::Log::Message& message) { log += message.text + "\n"; });
    }
    ~ScriptFixture() override {
        state.reset();
        engine::ObjectStore::Clear();
        engine::Log::RemoveListener(listener_);
    }

    /// All results of the expression as Lua writes them, with commas between. `log` has what it logged.
    std::string Eval(const std::string& expression) {
        log.clear();
        return state
            ->DoString(
                "local function join(...)"
                "  local t = {...} for i = 1, select('#', ...) do t[i] = tostring(t[i]) end return table.concat(t, ',')"
                " end return join(" +
                expression + ")")
            .AsText();
    }

    std::string log;
    std::unique_ptr<LuaState> state = std::make_unique<LuaState>();

private:
    int listener_;
};

}  // namespace script
