#include "startup/update/ResJinHuaStep.h"

#include <algorithm>
#include <cmath>

#include "bridge/engine/EngineUpdates.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/log/CLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "resource/questions/UnpackManager.h"

namespace startup {

using client::BuildConfig;
using client::StartConfig;
using engine::Log::Info;

namespace {

const char* Text(bool flag) {
    return flag ? "True" : "False";
}

}  // namespace

void ResJinHuaStep::Start() {
    if (!BuildConfig::fuhua || StartConfig::InKaoShiTime()) return Finish();
    Check();
}

void ResJinHuaStep::Check() {
    checkTime_ = engine::Time::RealSeconds();
    Info(std::string("BuildConfig.downLoadResA = ") + Text(BuildConfig::fujiaResA));
    forceResA_ = false;
    if (BuildConfig::fujiaResA) {
        const std::string isLoaded = client::SettingBridge::ReadValue(BuildConfig::fujiaResAKey);
        Info("SettingBridge localDowanLoadLog value = " + isLoaded);
        forceResA_ = isLoaded.empty() || engine::ToLower(isLoaded) == "false";
    }
    Info(std::string("need ForceDownLoadResA = ") + Text(forceResA_));
    bridge::EngineUpdates::CheckResUpdate(On(&ResJinHuaStep::OnChecked), {}, StartConfig::resVersion, forceResA_,
                                          On(&ResJinHuaStep::OnError));
}

void ResJinHuaStep::OnChecked(bool isNeeded, int version, int sizeKB) {
    const int milliseconds = static_cast<int>((engine::Time::RealSeconds() - checkTime_) * 1000);
    client::CLog::Info("检测资源jinhua新耗时 " + std::to_string(milliseconds) + "毫秒  资源版本号：" +
                       std::to_string(version));
    // A release can bring nothing for the resources. They count as its own: else each later check asks for a restart.
    resVersion_ = std::max(version, StartConfig::resVersion);
    if (!isNeeded) {
        BuildConfig::CacheNewResVersion(resVersion_);
        return Repair();
    }
    SendClick(100);
    Screen().AskForDownload(std::int64_t{sizeKB} * 1024, On(&ResJinHuaStep::StartUpdate));
}

void ResJinHuaStep::StartUpdate() {
    if (updateCount_++ == 0) SendClick(200);
    Screen().ShowLoading("工匠们正在修缮这片大陆...", 0, 2);
    Info("StartResUpdate " + std::to_string(resVersion_));
    Pass();  // first: an update may end at once
    bridge::EngineUpdates::StartResUpdate(On(&ResJinHuaStep::OnSuccess), On(&ResJinHuaStep::OnProgress),
                                          On(&ResJinHuaStep::OnError));
}

void ResJinHuaStep::OnProgress(int state, float progress, int /*total*/, float speed) {
    enum { kDownload, kUnpack, kConfiguration };
    constexpr double kSpeedInterval = 1;
    if (state == kConfiguration) Screen().SetDesc("正在更新配置中");
    if (state == kUnpack) Screen().SetDesc("正在解压文件中");
    const double now = engine::Time::Now();
    if (state == kDownload && (progress >= 1 || now - speedTime_ > kSpeedInterval)) {
        speedTime_ = now;
        Screen().StopTimedProgress();
        Screen().SetDesc("正在更新资源，请勿关闭游戏：" + engine::ToText(std::nearbyint(speed)) + "KB/s");
    }
    Screen().SetProgress(progress);
}

void ResJinHuaStep::OnSuccess() {
    engine::Guard("res version", [&] {
        if (BuildConfig::csv() < StartConfig::csvVersion) BuildConfig::CacheNewCSVViersion(StartConfig::csvVersion);
        if (forceResA_) client::SettingBridge::SetValue(BuildConfig::fujiaResAKey, "True");
    });
    Info("OnFuHuaOver " + std::to_string(resVersion_));
    BuildConfig::CacheNewResVersion(resVersion_);
    SendClick(300);
    Repair();
}

void ResJinHuaStep::Repair() {
    if (!resource::UnpackManager::NeedsRepair()) return Finish();
    Screen().ShowLoading("工匠们正在修缮这片大陆...", 0, 2);
    bridge::EngineUpdates::LiteCheck(On(&ResJinHuaStep::OnRepaired), On(&ResJinHuaStep::OnRepairProgress),
                                     On(&ResJinHuaStep::OnRepairFailed));
}

void ResJinHuaStep::OnRepaired() {
    resource::UnpackManager::OnRepaired();
    Finish();
}

void ResJinHuaStep::OnRepairProgress(int, float progress, int, int) {
    Screen().SetProgress(progress);
}

/// The start may go well all the same: what is missing may not be needed.
void ResJinHuaStep::OnRepairFailed(const std::string& message) {
    engine::Log::Error("the resources can't be repaired: " + message);
    Finish();
}

void ResJinHuaStep::OnError(const std::string& message) {
    const bool isDisk = message.starts_with(resource::kDiskErrorStart);
    Screen().ShowAlert((isDisk ? "资源更新失败：" : "您的网络好像出现问题，资源更新失败：") + message,
                       On(&ResJinHuaStep::Check));
}

}  // namespace startup
