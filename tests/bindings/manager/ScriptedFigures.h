/*
 * Gives a test a world of figures together with a Lua state that is bound to it. The constructor
 * installs that state as the process-wide LuaEngineBridge::Instance, and Run() sends code there;
 * Eval() and Check() add the log lines that the code caused. Tables made by the Lua function
 * Answer write calls from C++ into the Lua list notes, which Notes() returns and empties.
 */
#pragma once

#include "bindings/BindingsFixture.h"
#include "object/registry/Figures.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"

namespace bindings {

/// The small world of object::Figures, driven by scripts. What the framework tells them is noted.
class ScriptedFigures : public object::Figures {
protected:
    explicit ScriptedFigures(std::initializer_list<void (*)(script::Binder&)> binds) {
        script::Binder binder;
        for (auto bind : binds) bind(binder);
        const auto state = std::make_shared<script::LuaState>();
        state->AddClasses();
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(state);
        // Join counts with select('#') because nil would cut a plain table short: Join(1, nil)
        // gives "1,nil". A table from Answer returns its preset results first, makes and keeps a
        // table for keys with "Buffer" in them, and otherwise gives a function that notes its key
        // and arguments.
        Run(R"(
            function Join(...)
                local t = {...} for i = 1, select('#', ...) do t[i] = tostring(t[i]) end return table.concat(t, ',')
            end
            notes = {}
            function Answer(name, results)
                _G[name] = setmetatable(results or {}, {__index = function(self, key)
                    if key:find('Buffer') then self[key] = {} return self[key] end
                    return function(...) notes[#notes + 1] = key .. ' ' .. Join(...) end
                end})
            end)");
    }
    ~ScriptedFigures() override {
        // Queued callbacks still need the Lua state, so they are delivered before it is let go.
        script::LuaCallbackQueue::Flush();
        script::LuaEngineBridge::Instance.reset();
    }

    static std::string Run(const std::string& code) {
        return script::LuaEngineBridge::Instance->lua()->DoString(code).AsText();
    }
    /// Since the last time, with "; " between.
    static std::string Notes() { return Run("local t = table.concat(notes, '; ') notes = {} return t"); }
    /// All results as Lua writes them, with commas between. `log` has what it logged.
    std::string Eval(const std::string& expression) {
        // Throws away older lines, so that log belongs to this expression alone.
        lines.Take();
        const std::string result = Run("return Join(" + expression + ")");
        log.clear();
        for (const std::string& line : lines.Take()) log += line + "\n";
        return result;
    }
    void Check(const std::vector<ScriptCase>& cases) {
        for (const auto& [call, result, logged] : cases) {
            EXPECT_EQ(Eval(call), result) << call;
            EXPECT_THAT(log, testing::HasSubstr(logged)) << call;
            // The log has to be empty exactly when no text is expected, since an empty text is
            // found in whatever was logged.
            EXPECT_EQ(log.empty(), !*logged) << call << ": " << log;
        }
    }

    core::LogLines lines;
    std::string log;
};

}  // namespace bindings
