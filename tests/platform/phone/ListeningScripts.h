/*
 * Runs a phone receiver against a real Lua state whose listeners write each call down as a line of
 * text. A test sends a message to the root node or lets frames pass, and then reads the lines with
 * Heard. The clock, the host and the script bridge are global, so only one such object may live at
 * a time, and the destructor takes them down again.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/host/Host.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"

namespace platform {

/// Scripts that write down what the framework tells them of the phone, and the root node with the receiver.
/// Time goes on with Pass only.
template <class Receiver>
class ListeningScripts {
public:
    ListeningScripts() {
        // Members are initialised before this body runs, so the clock already reads 100 here.
        engine::Time::SetClock([this] { return now_; });
        engine::Host::Start();
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        // The two receivers have no functions of their own: their metatable makes a recording
        // function for whatever name is asked for. Counting with select keeps nil arguments, and a
        // userdata list, indexed from 0, is written as [a|b]. Queued callbacks are written as
        // number:text.
        Lua().DoString(R"lua(
            heard = {}
            local function text(value)
                if type(value) ~= "userdata" then return tostring(value) end
                local parts = {}
                for i = 0, #value - 1 do parts[#parts + 1] = value[i] end
                return "[" .. table.concat(parts, "|") .. "]"
            end
            local listener = {__index = function(_, name)
                return function(...)
                    local parts = {}
                    for i = 1, select("#", ...) do parts[i] = text((select(i, ...))) end
                    heard[#heard + 1] = name .. "(" .. table.concat(parts, ", ") .. ")"
                end
            end}
            LuaPhoneReceive, LuaPeltoReceive = setmetatable({}, listener), setmetatable({}, listener)
            CallTimer = {SingletonUpdate = function() end}

            LuaCallBackMgr = {}
            for _, kind in ipairs {"int", "uint", "string", "float", "bool"} do
                for i = 0, 5 do LuaCallBackMgr["CallOnTouchDic_" .. kind .. "Buffer" .. i] = {} end
            end
            function LuaCallBackMgr.CallStringDelegateList(count)
                for i = 1, count do
                    heard[#heard + 1] = LuaCallBackMgr.CallOnTouchDic_intBuffer0[i] .. ":" ..
                        LuaCallBackMgr.CallOnTouchDic_stringBuffer0[i]
                end
            end
        )lua");
        // Comes after the script, which defines the Lua tables.
        script::CsCallLuaMgr::InitLuaTable();
        root->tag = "Game";
        root->AddComponent<Receiver>();
        engine::Frame::Run();  // the frames' time starts with this clock
    }
    ~ListeningScripts() {
        engine::Host::Stop();
        engine::Frame::Clear();
        script::LuaEngineBridge::Instance.reset();
        // The clock function holds this object's address and must not outlive it.
        engine::Time::SetClock({});
    }

    /// In frames of a tenth of a second.
    void Pass(double seconds) {
        // The margin of 0.01 absorbs rounding in the sums of 0.1: Pass(0.3) stops near 100.3 after
        // 3 frames, without a fourth. Pass(0.25) gives 3 as well.
        for (double end = now_ + seconds; now_ < end - 0.01;) {
            now_ += 0.1;
            engine::Frame::Run();
        }
    }
    /// What the scripts heard since the last call, a line each.
    std::string Heard() {
        // Delivers the callbacks still waiting, so that their lines are in the result.
        script::LuaCallbackQueue::Flush();
        return Lua().DoString("local all = table.concat(heard, '\\n') heard = {} return all").AsText();
    }
    // Lines not yet taken by Heard come back too, ahead of those for this message.
    std::string Send(const std::string& message, const std::string& text) {
        root->SendMessage(message, text);
        return Heard();
    }

    engine::Node* root = engine::Create<engine::Node>("Game");

private:
    static script::LuaState& Lua() { return *script::LuaEngineBridge::Instance->lua(); }
    double now_ = 100;
};

}  // namespace platform
