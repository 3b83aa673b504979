/*
 * Hands the factor of each tween step to a native listener and then to the script queue. The from
 * and to values are not read here.
 */
#include "ui/tween/TweenCallback.h"

#include "script/calls/LuaCallbackQueue.h"

namespace ui {

ENGINE_DEFINE(TweenCallback, UITweener, "UIExtend.Tween.TweenCallback") {
    type.Stored("from", &TweenCallback::from)
        .Stored("to", &TweenCallback::to)
        .Stored("fromVec", &TweenCallback::fromVec)
        .Stored("toVec", &TweenCallback::toVec)
        .Stored("fromInt", &TweenCallback::fromInt)
        .Stored("toInt", &TweenCallback::toInt)
        .Stored("fromColor", &TweenCallback::fromColor)
        .Stored("toColor", &TweenCallback::toColor)
        .Stored("fromDouble", &TweenCallback::fromDouble)
        .Stored("toDouble", &TweenCallback::toDouble);
}

// The listener runs first, so a callback id that it sets in `luaOnUpdate` already counts in this
// step. Ids of 0 and below queue nothing, and scripts aren't told `isFinished`.
void TweenCallback::OnUpdate(float factor, bool isFinished) {
    onUpdate(*this, factor, isFinished);
    if (luaOnUpdate.callbackId <= 0) return;
    luaOnUpdate.floatValue = factor;
    script::LuaCallbackQueue::AddIntFloatCallback(luaOnUpdate.callbackId, luaOnUpdate.intValue, factor);
}

}  // namespace ui
