#include "script/state/LuaEngineBridge.h"

#include <filesystem>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/service/ScriptFrame.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Convert.h"
#include "script/binder/LuaConst.h"
#include "script/state/LuaFileUtils.h"

namespace script {

namespace {

void LogTime(const std::string& text) {
    core::FrameworkLog::Log(text + " " + engine::ToText(core::RuntimeUtil::RealTimer()));
}

void OpenDebugger(LuaState& lua) {
    if (!std::filesystem::is_directory(LuaConst::zbsDir())) {
        engine::Log::Warning("ZeroBraneStudio not install or LuaConst.zbsDir not right");
        return;
    }
    LuaFileUtils::searchPaths.push_back(LuaConst::zbsDir() + "?.lua");
    lua.DoString("DebugServerIp = 'localhost'");
}

class Frame final : public core::ScriptFrame {
    void UpdatePre() override {
        if (LuaEngineBridge::Instance) LuaEngineBridge::Instance->CallUpdatePre();
    }
    void Update() override {
        if (LuaEngineBridge::Instance) LuaEngineBridge::Instance->CallUpdate();
    }

    core::Provided<core::ScriptFrame> provided_{*this};
};

}  // namespace

void LuaEngineBridge::BeginAddSingleton(std::shared_ptr<LuaState> state) {
    if (state) lua_ = std::move(state);
    running_ = true;
    StartScripts();
    static Frame frame;
    CallTimed("BeginAddSingleton");
}

void LuaEngineBridge::EndAddSingleton() {
    CallTimed("EndAddSingleton");
}

void LuaEngineBridge::StartScripts() {
    LuaFileUtils::Serve();
    LogTime("lua open libs and bind start time");
    if (!lua_) lua_ = std::make_shared<LuaState>();
    if (!lua_->Globals().Get<ScriptTable>("os")) lua_->DoString("os = {}");
    lua_->GetTable("os").Set("is64", sizeof(void*) == 8);
    if (LuaConst::openDebugger) OpenDebugger(*lua_);
    lua_->AddClasses();
    LogTime("lua open libs and bind end time");

    LogTime("lua preload kq script start time");
    lua_->Require("Tessark.LuaEngineBridge");
    bridge_ = lua_->GetTable("LuaEngineBridge");
    updatePre_ = bridge_.Get<ScriptFn>("UpdatePre");
    update_ = bridge_.Get<ScriptFn>("Update");
    prepareRender_ = bridge_.Get<ScriptFn>("PrepareRender");
    lua_->Require("Core.Main.LuaPreloadBegin");
    lua_->Require("Core.Main.LuaPreloadEnd");
    LogTime("lua preload kq script end time");
}

void LuaEngineBridge::CallTimed(const char* name) const {
    if (!running_) return;
    const std::string text = std::string("lua kq ") + name + " script ";
    LogTime(text + "start time");
    bridge_.Call(name);
    LogTime(text + "end time");
}

void LuaEngineBridge::CallWithTime(const ScriptFn& function) const {
    if (running_ && function)
        function.Call(core::RuntimeUtil::Timer(), core::GameConfig::Time(), core::GameConfig::DTime());
}

void LuaEngineBridge::CallEnd() const {
    if (running_) engine::Guard("LuaEngineBridge.End", [&] { bridge_.Call("End"); });
}

void LuaEngineBridge::PrepareRender() {
    if (prepareRender_) prepareRender_.Call();
}

void LuaEngineBridge::SingletonUpdate(float, float) {
    if (running_) lua_->Step();
}

void LuaEngineBridge::UnInitSingleton() {
    if (!std::exchange(running_, false)) return;
    bridge_ = {};
    updatePre_ = update_ = prepareRender_ = {};
    lua_.reset();
}

}  // namespace script
