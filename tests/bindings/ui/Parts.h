#pragma once

#include <gmock/gmock.h>

#include "core/questions/TemplateProxy.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/Interface.h"

namespace bindings {

/// A component, a call of the scripts for it, and what that gives. "@" stands for find-id and index.
struct PartCase {
    const engine::Type& type;
    const char *call, *result;
    /// What is said to be missing without the instance, and with another component there.
    bool failsWithoutBinder = true, failsForAnother = true;
};

/// One window with the find-id 7. Scripts name its parts by the indices that Add gives; 1 is its top node.
class Parts : public ui::Interface, public core::TemplateProxy {
protected:
    explicit Parts(std::initializer_list<void (*)(script::Binder&)> binds) {
        script::Binder binder;
        for (auto bind : binds) bind(binder);
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        Lua().AddClasses();
        // Each function notes its name and what it gets, by arguments or by the tables.
        Run(R"(
            setmetatable(_G, {__index = luaBridge.UIBridge})
            told, tables = {}, {}
            LuaCallBackMgr = setmetatable({}, {__index = function(_, name)
                return function(...)
                    local text = name
                    for place = 1, 9 do
                        for _, values in ipairs(tables) do
                            if values[place] ~= nil then text = text .. ' ' .. tostring(values[place]) end
                            values[place] = nil
                        end
                    end
                    if text == name then
                        for _, value in ipairs({...}) do text = text .. ' ' .. tostring(value) end
                    end
                    told[#told + 1] = text
                end
            end})
            for _, kind in ipairs({'int', 'float', 'bool', 'uint', 'string'}) do
                for i = 0, 5 do
                    tables[#tables + 1] = {}
                    rawset(LuaCallBackMgr, 'CallOnTouchDic_' .. kind .. 'Buffer' .. i, tables[#tables])
                end
            end)");
        Told();
        logged.clear();
    }
    ~Parts() override { script::LuaEngineBridge::Instance.reset(); }

    template <class T>
    T& Add() {
        return static_cast<T&>(Add(engine::TypeOf<T>()));
    }
    engine::Component& Add(const engine::Type& type) {
        engine::Node* node = AddNode("part", panel->GetTransform());
        parts.push_back(type.Is(engine::TypeOf<engine::Transform>()) ? &node->GetTransform()
                                                                     : node->AddComponent(type));
        return *parts.back();
    }
    /// Of the part that was added last.
    int Index() const { return static_cast<int>(parts.size()) + 1; }

    static script::LuaState& Lua() { return *script::LuaEngineBridge::Instance->lua(); }
    static std::string Run(const std::string& script) { return Lua().DoString(script).AsText(); }
    /// All results, with commas between.
    std::string Eval(std::string call, int findId, int index) {
        for (std::size_t at; (at = call.find('@')) != call.npos;)
            call.replace(at, 1, std::to_string(findId) + ", " + std::to_string(index));
        return Run(
            "local function join(...)"
            "  local t = {} for i = 2, select('#', ...) do t[i - 1] = tostring((select(i, ...))) end"
            "  return table.concat(t, ',') end return join(pcall(function() return " +
            call + " end))");
    }
    /// What has reached the scripts since the last time, in the order of their functions.
    std::string Told() {
        script::LuaCallbackQueue::Flush();
        return Run("local text = table.concat(told, ' | ') told = {} return text");
    }

    /// Each call works, and says so where the instance is gone or something else lies there.
    void Check(std::initializer_list<PartCase> cases) {
        for (const PartCase& row : cases) {
            Add(row.type);
            logged.clear();
            EXPECT_EQ(Eval(row.call, 7, Index()), row.result) << row.call;
            EXPECT_EQ(TakeLogged(), "") << row.call;
            Eval(row.call, 8, Index());
            EXPECT_EQ(SaysWhatIsMissing(), row.failsWithoutBinder) << row.call;
            Eval(row.call, 7, 1);
            EXPECT_EQ(SaysWhatIsMissing(), row.failsForAnother) << row.call;
        }
    }
    bool SaysWhatIsMissing() {
        const std::string text = TakeLogged();
        return text.find(" has no ") != text.npos || text.find("none was used as") != text.npos;
    }
    std::string TakeLogged() {
        engine::Log::Deliver();
        return std::exchange(logged, {});
    }

    std::vector<engine::Component*> parts;

private:
    bool HasBinder(int findId) override { return findId == 7; }
    engine::Object* GetComponent(int findId, int index, bool) override {
        if (findId != 7) return nullptr;
        if (index == 1) return &root->GetTransform();
        return index > 1 && index <= Index() ? parts[static_cast<std::size_t>(index - 2)] : nullptr;
    }
    engine::Node* GetBoundNode(int findId, int index, bool logIfMissing) override {
        auto* found = static_cast<engine::Component*>(GetComponent(findId, index, logIfMissing));
        return found ? &found->GetNode() : nullptr;
    }
    engine::Node* GetRoot(int findId) override { return findId == 7 ? &root->GetNode() : nullptr; }

    core::Provided<core::TemplateProxy> provided_{*this};
};

}  // namespace bindings
