/*
 * Sets and reads the screen's brightness through a device plug-in, and falls back to the engine's
 * own screen value where the plug-in is absent. Call turns that absence into an empty result, on
 * which the setter and the getter choose their path. Change messages go to the node that Find
 * makes.
 */
#include "client/files/BrightnessSetting.h"

#include "engine/host/Plugins.h"
#include "engine/host/Screen.h"
#include "engine/scene/Node.h"

namespace client {

ENGINE_DEFINE(BrightnessSetting, engine::Component, "BrightnessSetting") {
    type.Method("SetBrightness", &BrightnessSetting::SetBrightness)
        .Method("GetBrightness", &BrightnessSetting::GetBrightness)
        .Method("OnBrightnessChanged", &BrightnessSetting::OnBrightnessChanged);
}

namespace {

/// None on a device without the plug-in.
std::optional<engine::Value> Call(const char* method, const engine::Value::List& arguments = {}) {
    try {
        return engine::Plugins::CallStatic("com.tessark.engineplugin.Brightness", method, arguments);
    } catch (const engine::PluginAbsentError&) {
        return std::nullopt;
    }
}

}  // namespace

BrightnessSetting& BrightnessSetting::Find() {
    static engine::Handle<BrightnessSetting> s_instance;
    // An empty handle leads to a new node, so a handler registered on an earlier one is not
    // carried over.
    if (!s_instance) s_instance = engine::Create<engine::Node>("BrightnessSetting")->AddComponent<BrightnessSetting>();
    return *s_instance;
}

void BrightnessSetting::SetBrightness(float brightness) {
    if (!Call("setScreenBrightness", {brightness})) engine::Screen::SetBrightness(brightness);
}

float BrightnessSetting::GetBrightness() {
    std::optional<engine::Value> brightness = Call("getScreenBrightness");
    // A screen value of -1 is no brightness, so the system's is asked for instead.
    if (brightness && brightness->AsNumber() == -1) brightness = Call("getSystemBrightness");
    return brightness ? static_cast<float>(brightness->AsNumber()) : engine::Screen::Brightness();
}

void BrightnessSetting::RegisterBrightnessChange(BrightnessChangedHandler handler) {
    // Stored before the device is told, so that its first message already finds the handler.
    onChanged_ = std::move(handler);
    Call("registerBrightnessChange", {Name()});
}
void BrightnessSetting::UnregisterBrightnessChange() {
    onChanged_ = {};
    Call("unRegisterBirghtnessChange");
}

}  // namespace client
