/*
 * Declares the singleton base, a render type and the system timer to scripts. The singleton's
 * entries pass its own members on, while the timer's go through small functions that choose which
 * clock answers. That choice rests on one shared pointer: it is empty until a script makes a
 * clock, and from then on the script's clock takes the place of the client's.
 */
#include "bindings/script/ScriptBindings.h"
#include "client/global/GameGlobal.h"
#include "core/objects/RenderContext.h"
#include "core/objects/Singleton.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"

namespace bindings {

namespace {

using client::SystemTimerBridge;

/// The last clock that a script has made. The scripts' functions ask it instead of the client's.
std::shared_ptr<SystemTimerBridge> ownClock;

// The script and ownClock share the new clock, so it lives on when the script drops it. A second
// call replaces the first clock for all later questions.
std::shared_ptr<SystemTimerBridge> MakeClock() {
    return ownClock = std::make_shared<SystemTimerBridge>();
}
// Makes a plain function without arguments out of each getter. Since no clock is passed in, a
// script that still holds an older clock also gets the newest one's answer.
template <double (SystemTimerBridge::*time)() const>
double Ask() {
    const auto& clock = ownClock ? ownClock : client::GameGlobal::SystemTimer;
    // Reached when no script has made a clock and the client's is not set either.
    if (!clock) throw engine::NullReferenceError("SystemTimerBridge");
    return (clock.get()->*time)();
}

}  // namespace

void BindServices(script::Binder& binder) {
    using S = core::Singleton;
    binder.cls<core::RenderContext>("Tessark.CommonSystem.Core.RenderDevice");
    auto c = binder.cls<S>();
    c.fn("IsAutoUpdate", &S::IsAutoUpdate);
    c.fn("InitSingleton", &S::InitSingleton);
    c.fn("UnInitSingleton", &S::UnInitSingleton);
    c.fn("QuestIOData", &S::QuestIOData);
    c.fn("UpdateForCreate", &S::UpdateForCreate);
    c.fn("SingletonUpdate", &S::SingletonUpdate);
    c.fn("UpdateForDestroy", &S::UpdateForDestroy);
    c.fn("WaitForSync", &S::WaitForSync);
    c.fn("PrepareRender", &S::PrepareRender);
    c.fn("OnRestTime", &S::OnRestTime);
    c.fn("OnFrameTimeOut", &S::OnFrameTimeOut);
    c.fn("OnCanStartRender", &S::OnCanStartRender);
    c.fn("OnEngineQualityLevelChange", &S::OnEngineQualityLevelChange);
    c.fn("OnEngineInitedAndProLoadResLoaded", &S::OnEngineInitedAndProLoadResLoaded);
    c.fn("OnReSize", &S::OnReSize);
    c.fn("PauseSingleton", &S::PauseSingleton);
    c.fn("FocusSingleton", &S::FocusSingleton);
    c.fn("OnDeviceReCreate", &S::OnDeviceReCreate);
    c.fn("OnLowMemoryCallback", &S::OnLowMemoryCallback);
    c.ctor<bool, int, int>();
    c.var("s_CurFrameState", &S::s_CurFrameState);
    c.prop("FrameTimeOutTime", &S::FrameTimeOutTime);
    c.prop("SingletonType", &S::SingletonType);
    c.prop("SingletonUpdateType", &S::SingletonUpdateType);

    auto timer = binder.cls<SystemTimerBridge>();
    timer.fn("getTotalTime", &Ask<&SystemTimerBridge::getTotalTime>);
    timer.fn("getDistanceTime", &Ask<&SystemTimerBridge::getDistanceTime>);
    timer.fn("getRunTime", &Ask<&SystemTimerBridge::getRunTime>);
    // A function instead of a ctor entry, so that MakeClock runs and records the clock for Ask.
    timer.fn("new", &MakeClock);
}

}  // namespace bindings
