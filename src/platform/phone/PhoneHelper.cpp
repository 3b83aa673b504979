#include "platform/phone/PhoneHelper.h"

#include <random>
#include <utility>

#include "core/log/Secrets.h"
#include "core/web/HttpUtils.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "platform/phone/AndroidPhoneInterface.h"
#include "platform/phone/PhoneHelperBridge.h"

namespace platform {

using engine::Log::Info;

namespace {

std::unique_ptr<IPhoneInterface>& Phone() {
    static std::unique_ptr<IPhoneInterface> phone;
    return phone;
}

std::string ToText(const engine::Value& argument) {
    if (argument.IsNone()) return "null";
    if (argument.IsBool()) return argument.AsBool() ? "True" : "False";
    if (!argument.IsNumber()) return argument.AsText();
    const std::int64_t whole = argument.AsInteger();
    return argument == engine::Value(whole) ? std::to_string(whole) : engine::ToText(argument.AsNumber());
}

std::string NewGuid() {
    std::random_device random;
    std::string guid = "xxxxxxxx-xxxx-4xxx-xxxx-xxxxxxxxxxxx";
    for (char& digit : guid)
        if (digit == 'x') digit = "0123456789abcdef"[random() % 16];
    return guid;
}

}  // namespace

void PhoneHelper::Serve() {
    static class : public client::PhoneProxy {
        NetworkType GetCurNetType() override { return PhoneHelper::GetCurNetType(); }
        std::string GetPid() override { return PhoneHelper::GetPid(); }
        std::string GetGid() override { return PhoneHelper::GetGid(); }
        void ReportEvent(const std::string& category, const std::string& id, const std::string& key,
                         const std::string& value) override {
            PhoneHelper::ReportEvent(category, id, key, value);
        }
        void RestartApplication() override { PhoneHelperBridge::RestartApplication(); }

        core::Provided<client::PhoneProxy> provided_{*this};
    } phone;
    core::HttpUtils::DeviceId = &GetIMEI;
}

IPhoneInterface& PhoneHelper::phoneInterface() {
    std::unique_ptr<IPhoneInterface>& phone = Phone();
    if (!phone && isAndroid()) phone = std::make_unique<AndroidPhoneInterface>();
    if (!phone) phone = std::make_unique<DefaultPhoneInterface>();
    return *phone;
}

void PhoneHelper::SetPhoneInterface(std::unique_ptr<IPhoneInterface> phone) {
    Phone() = std::move(phone);
    reportEventEnabled_ = true;
    loginWaitsForInit = false;
}

std::string PhoneHelper::GetUICid() {
    std::string id = phoneInterface().GetUICid();
    if (!id.empty()) Info("phoneinterface getuicid " + id);
    return id;
}

void PhoneHelper::ReportEvent(const std::string& category, const std::string& id, const std::string& key,
                              const std::string& value) {
    if (!reportEventEnabled_ || GetPlugin().empty()) return;
    const std::string event = category + "__" + id + "__" + key + "__" + value;
    Info(event);
    phoneInterface().CallStatic("ReportEvent", {event});
    reportEventEnabled_ = CurCallError().empty();
}

int PhoneHelper::GetBattery() {
    return engine::Saturate<int>(engine::Device::Battery() * 100);
}

std::string PhoneHelper::GetDeviceId() {
    std::string id = engine::Device::Id();
    if (id.empty()) engine::Log::Warning("获取不到设备唯一标识");
    return id;
}

std::string PhoneHelper::GetDeviceName() {
    return engine::Device::Name();
}

std::string PhoneHelper::GetPackageName() {
    Info("getpackagename" + engine::Application::Identifier());
    return engine::Application::Identifier();
}

std::string PhoneHelper::GetPackageVersion() {
    Info("getpackageversion");
    return engine::Application::Version();
}

std::string PhoneHelper::GetIMEI() {
    constexpr const char* kKey = "__GetIMEI";
    std::string id = phoneInterface().GetIMEI();
    if (id.empty()) id = engine::Preferences::GetText(kKey);
    if (!id.empty()) return id;
    id = NewGuid();
    engine::Preferences::SetText(kKey, id);
    try {
        engine::Preferences::Save();
    } catch (const engine::Error& error) {
        engine::Log::Exception(error, "The device may get another id next time");
    }
    return id;
}

NetworkType PhoneHelper::GetCurNetType() {
    return engine::Device::HasNetwork() ? phoneInterface().GetCurNetType() : NetworkType::NONE;
}

void PhoneHelper::CallStatic(const std::string& method, const engine::Value::List& arguments) {
    Info("CallStatic " + method + core::WithoutSecrets(JoinArgs(arguments)));
    phoneInterface().CallStatic(method, arguments);
}

std::optional<std::string> PhoneHelper::CallStaticParmReturn(const std::string& method, const engine::Value& value) {
    return phoneInterface().CallStaticWithReturn(method,
                                                 value.IsNone() ? engine::Value::List() : engine::Value::List{value});
}

std::string PhoneHelper::JoinArgs(const engine::Value& arguments) {
    if (!arguments.IsList()) return "null";
    std::string text;
    for (const engine::Value& argument : arguments.AsList()) text += ToText(argument) + " ";
    return text;
}

}  // namespace platform
