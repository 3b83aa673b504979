#include <algorithm>
#include <chrono>
#include <cmath>

#include "bindings/common/CommonBridge.h"
#include "bindings/manager/Figures.h"
#include "bridge/engine/ServiceOf.h"
#include "bridge/origin/OriginSceneManager.h"
#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "core/device/CodePatchBootstrap.h"
#include "core/device/CommonUtil.h"
#include "core/math/MathUtil.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/host/Input.h"
#include "engine/host/Screen.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "object/outfit/CombineRenderEquipFeature.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/ScreenAdapter.h"
#include "render/lod/EffectLODCollect.h"
#include "render/lod/EffectLODCollectExt.h"
#include "resource/items/ResourceConfig.h"
#include "resource/questions/UnpackManager.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "script/binder/Nilable.h"
#include "ui/base/UIConfig.h"
#include "ui/templates/UIResFacade.h"

namespace bindings {

namespace {

using client::CLog;
using client::GameGlobal;
using engine::Application::Platform;
using platform::PhoneHelper;
using platform::ScreenAdapter;
using render::EffectLODCollectExt;

template <auto value>
auto Always() {
    return value;
}
std::string Nothing() {
    return {};
}

template <auto* variable>
void SetTo(std::remove_pointer_t<decltype(variable)> value) {
    *variable = value;
}

// ---- Device and screen ----

std::vector<int> GetSafeArea() {
    const engine::Rect area = ScreenAdapter::Get();
    return {static_cast<int>(area.x), static_cast<int>(area.y), static_cast<int>(area.width),
            static_cast<int>(area.height)};
}

std::vector<float> GetMousePosition() {
    const engine::Vector2 position = engine::Input::MousePosition();
    return {position.x, position.y, 0};
}

/// Milliseconds since 1970.
std::string GetTimeStamp() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::to_string(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

/// Depth and shadow pictures go together, and colours with alpha are always there.
std::string GetRenderTextureFormats() {
    const std::string depth = core::CommonUtil::GetSupportsRenderTextureFormat();
    return depth + depth + "1";
}

// ---- Numbers ----

std::int64_t FromWords(std::uint32_t high, std::uint32_t low) {
    return static_cast<std::int64_t>(std::uint64_t{high} << 32 | low);
}

std::string ToFillInt(int value, std::uint32_t width) {
    constexpr std::size_t kWidest = 64;
    const std::string digits = std::to_string(std::abs(std::int64_t{value}));
    const std::size_t length = std::min<std::size_t>(width, kWidest);
    return (value < 0 ? "-" : "") + std::string(length > digits.size() ? length - digits.size() : 0, '0') + digits;
}

/// Also with blanks around it, commas between the digits, the sign behind it, or in brackets for a negative one.
bool ReadsAsNumber(std::string text) {
    const auto trim = [&text] {
        const std::size_t first = text.find_first_not_of(" \t\n\v\f\r"), last = text.find_last_not_of(" \t\n\v\f\r");
        text = first == text.npos ? "" : text.substr(first, last - first + 1);
    };
    trim();
    if (text.starts_with('(') && text.ends_with(')')) {
        text = text.substr(1, text.size() - 2);
    } else if (text.starts_with('-') || text.starts_with('+')) {
        text.erase(0, 1);
    } else if (text.ends_with('-') || text.ends_with('+')) {
        text.pop_back();
    }
    trim();
    if (text.starts_with("¤")) text.erase(0, std::string_view("¤").size());
    const auto wholeEnd = std::ranges::find_if_not(text, [](char c) { return (c >= '0' && c <= '9') || c == ','; });
    text.erase(std::remove(text.begin(), wholeEnd, ','), wholeEnd);
    const bool startsRight = !text.empty() && (std::isdigit(static_cast<unsigned char>(text[0])) || text[0] == '.');
    return text == "NaN" || text == "Infinity" || (startsRight && engine::ParseNumber<double>(text));
}

// ---- Effects, and what else can be switched ----

void SetEffectLOD(int level) {
    render::EffectLODCollect::SetEffectLOD(level);
    EffectLODCollectExt::SetEffectLOD(level);
}

/// In the scene before the login, what always faces the camera faces that of the roles.
void UpdateBillBoardCamera(std::uint32_t handle) {
    const auto* roles = bridge::OriginSceneManager::Instance->GetActionController();
    const auto figure = FindFigure(handle);
    if (figure && roles && roles->selectRoleCamera) figure->UpdateBillBoardCamera(*roles->selectRoleCamera);
}

void SetEffectLODConfig(bool isOn, int leastShown, int type, int order, const std::vector<float>& shares,
                        const std::vector<float>& limits) {
    using E = EffectLODCollectExt;
    const bool differs =
        isOn != E::LodEnable || leastShown != E::MinShowNum || type != E::LodType || order != E::BoundSortType;
    E::LodEnable = isOn;
    E::MinShowNum = leastShown;
    E::LodType = type;
    E::BoundSortType = order;
    E::LodShowNumConfig = shares;
    E::LodBoundLimitConfig = limits;
    if (differs) E::RecollectEffectLOD();
}

void SetEnterMap() {
    GameGlobal::HasEnterMap = true;
    GameGlobal::LowBrightnessWhenSaveEnergy = PhoneHelper::IsHasWriteSettingsPermission();
}

void SetDownloadSpeed(int speed) {
    resource::ResourceConfig::s_nDownloadSpeed = speed;
    CLog::Info("SetDownLoadSpeed =" + std::to_string(speed));
}

void SetSuitCombining(bool isOn) {
    object::CombineRenderEquipFeature::s_enabled = isOn;
    CLog::Info(std::string("SetSuitCombineCase  = ") + (isOn ? "True" : "False"));
}

void SetAreaCheck(bool isOn) {
    bridge::ServiceOf<scene::TerrainAreaEffectManager>().SetAreaCheck(isOn);
    CLog::Info(std::string("SetDuWuAstartCase = ") + (isOn ? "True" : "False"));
}

void RaiseEvent(const std::string& name, const engine::Value& value) {
    script::Need(client::GlobalEventManager::Instance).DispatchEvent(name, value);
}

void RaiseEventInt(const std::string& name, int value) {
    script::Need(client::GlobalEventManager::Instance).RaiseEventInt(name, value);
}

}  // namespace

void AddDeviceQueries(CommonClass& c) {
    using resource::UnpackManager;
    namespace CommonUtil = core::CommonUtil;

    c.fn("GetSafeArea", &GetSafeArea);
    c.fn("GetResolutionRate", [] { return static_cast<float>(engine::Screen::Width()) / engine::Screen::Height(); });
    c.fn("SetNotchHeight", &ScreenAdapter::SetNotchHeight);
    c.fn("GetNotchHeight", [] { return ScreenAdapter::notchHeight; });
    c.fn("GetSystemInfoMemorySize", &engine::Device::SystemMemory);
    c.fn("GetDeviceModel", [] { return engine::ToLower(engine::Device::Model()); });
    c.fn("GetOperatingSystem", &engine::Device::OperatingSystem);
    c.fn("GetMousePosition", &GetMousePosition);
    c.fn("GetRealtimeSinceStartup", &engine::Time::RealSeconds);
    c.fn("GetFrameCount", &engine::Time::FrameCount);
    c.fn("GetTimeStamp", &GetTimeStamp);
    c.fn("GetOpenGLVer", &CommonUtil::GetOpenGLVer);
    c.fn("GetSupportFormat", &CommonUtil::GetSupportFormat);
    c.fn("GetSupportsRenderTextureFormat", &GetRenderTextureFormats);
    c.fn("get_arch_abi", &core::CodePatchBootstrap::get_arch_abi);
    c.fn("GetIs64", &client::BuildConfig::Is64);
    c.fn("LuaCallCSGetGid", &PhoneHelper::GetGid);
    c.fn("GetLocalFileError", [] { return UnpackManager::s_localFileError; });
    c.fn("GetLocalFileErrorMes", [] { return UnpackManager::s_localFileErrorMes; });
    for (const char* name : {"GetBuildConfigContent", "GetLuaEmmyDebugInfo"}) c.fn(name, &Nothing);
    for (const char* name : {"IsInEditor", "IsApplicationEditor"}) c.fn(name, &engine::Application::IsEditor);
    c.fn("IsApplicationPlaying", &engine::Application::IsPlaying);
    c.fn("IsApplicationMobile", &engine::Application::IsPhone);
    c.fn("IS_VEXEL_ANDROID", &Always<true>);
    for (const char* name : {"IS_VEXEL_EDITOR", "IS_VEXEL_IPHONE", "IsVexelEditor", "isProfileMode"})
        c.fn(name, &Always<false>);
    c.fn("IsCanDebug", [](int /*level*/) { return false; });

    c.fn("GetRoundDouble", [](double value) { return CommonUtil::RoundHalfEven(value, 0); });
    c.fn("ToFillInt", &ToFillInt);
    c.fn("TryParseDouble", &ReadsAsNumber);
    c.fn("GetUTF8Str", [](const std::string& text) { return text; });
    c.fn("LongToString", [](std::uint32_t high, std::uint32_t low) { return std::to_string(FromWords(high, low)); });
    c.fn("LongToNum", [](std::uint32_t high, std::uint32_t low) { return static_cast<double>(FromWords(high, low)); });
    c.fn("LongToInt", [](std::uint32_t /*high*/, std::uint32_t low) { return static_cast<std::int32_t>(low); });
    c.fn("LongToLong", &FromWords);
    c.fn("IsNaN", [](double value) { return core::MathUtil::IsNaN(static_cast<float>(value)); });

    c.fn("SetEnterMap", &SetEnterMap);
    c.fn("SetIsLowBrightnessWhenSaveEnergy", &SetTo<&GameGlobal::LowBrightnessWhenSaveEnergy>);
    c.fn("GetIsLowBrightnessWhenSaveEnergy", [] { return GameGlobal::LowBrightnessWhenSaveEnergy; });
    c.fn("SetDownLoadSpeed", &SetDownloadSpeed);
    c.fn("SetUIMergerCall", &SetTo<&ui::UIConfig::s_bUIMerger>);
    c.fn("SetHDLable", &SetTo<&ui::UIConfig::s_bHDLabel>);
    c.fn("SetResUnDelay", &SetTo<&ui::UIResFacade::DelayToUnLoad>);
    c.fn("SetDuWuAstartCase", &SetAreaCheck);
    c.fn("SetSuitCombineCase", &SetSuitCombining);
    c.fn("SetEffectLOD", &SetEffectLOD);
    c.fn("SetEffectLODConfig", &SetEffectLODConfig);
    c.fn("UpdateBillBoardCamera", &UpdateBillBoardCamera);
    c.fn("RecollectEffectLOD", &EffectLODCollectExt::RecollectEffectLOD);
    c.fn("LuaCallCSEvent", &RaiseEvent).fn("LuaCallCSEventString", &RaiseEvent);
    c.fn("LuaCallCSEventInt", &RaiseEventInt);
}

}  // namespace bindings
