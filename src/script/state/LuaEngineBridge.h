#pragma once

#include <memory>

#include "core/objects/Singleton.h"
#include "script/binder/LuaState.h"

namespace script {

/// Owns the scripts' state, starts the game's scripts in it and drives them each frame.
///
/// Made by the game's engine bridge, which sets Instance, and drops it before the program ends: on a quit the
/// state lives on until then. What a script fails with reaches the caller.
class LuaEngineBridge : public core::Singleton {
public:
    LuaEngineBridge() : Singleton(true, core::eLuaSingleton, core::eLuaSingleton) {}

    static inline std::shared_ptr<LuaEngineBridge> Instance;

    /// None before the start and after the end.
    const std::shared_ptr<LuaState>& lua() const { return lua_; }
    void SetLua(std::shared_ptr<LuaState> state) { lua_ = std::move(state); }

    /// Loads the scripts that everything else needs. Without a state it makes one. The framework's services are
    /// there by now; those of the scripts come between this call and EndAddSingleton.
    void BeginAddSingleton(std::shared_ptr<LuaState> state = {});
    void EndAddSingleton();

    /// Before and after the update of all services. BeginAddSingleton puts them into the frame.
    void CallUpdatePre() const { CallWithTime(updatePre_); }
    void CallUpdate() const { CallWithTime(update_); }
    /// The scripts' own end. A failure is logged, since the services still have to end.
    void CallEnd() const;

    bool IsAutoUpdate(bool) const override { return running_; }
    void InitSingleton() override {}
    bool UnInitOnQuit() const override { return false; }
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void PrepareRender() override;

private:
    void StartScripts();
    void CallTimed(const char* name) const;
    void CallWithTime(const ScriptFn& function) const;

    std::shared_ptr<LuaState> lua_;
    bool running_ = false;
    ScriptTable bridge_;
    ScriptFn updatePre_, update_, prepareRender_;
};

}  // namespace script
