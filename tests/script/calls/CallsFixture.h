#pragma once

#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "engine/log/Log.h"
#include "script/binder/LuaState.h"
#include "script/state/LuaEngineBridge.h"

namespace script {

/// A state whose functions note their calls: whatever the framework looks for in a table that `Answer` made is
/// a function that writes its name and arguments to the notes.
class CallsFixture : public testing::Test {
protected:
    CallsFixture() {
        engine::Log::SetEnabled(false);
        LuaEngineBridge::Instance = std::make_shared<LuaEngineBridge>();
        LuaEngineBridge::Instance->SetLua(std::make_shared<LuaState>());
        Run(R"(
            notes = {}
            function note(...)
                local t = {...}
                for i = 1, select('#', ...) do t[i] = tostring(t[i]) end
                notes[#notes + 1] = table.concat(t, ' ')
            end
            function Answer(name)
                _G[name] = setmetatable({}, {__index = function(_, key)
                    return function(...) note(name .. '.' .. key, ...) end
                end})
            end)");
    }
    ~CallsFixture() override { LuaEngineBridge::Instance.reset(); }

    static std::string Run(const std::string& script) {
        return LuaEngineBridge::Instance->lua()->DoString(script).AsText();
    }
    /// All since the last time, with line breaks between.
    static std::string Notes() { return Run("local t = table.concat(notes, '\\n') notes = {} return t"); }

    core::LogLines log;
};

}  // namespace script
