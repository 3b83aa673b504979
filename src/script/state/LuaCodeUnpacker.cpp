#include "script/state/LuaCodeUnpacker.h"

#include <thread>

#include "client/config/BuildConfig.h"
#include "client/events/TimerManager.h"
#include "client/global/GameGlobal.h"
#include "client/global/PhoneProxy.h"
#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "script/state/LuaUnpackTask.h"

namespace script::LuaCodeUnpacker {

using client::BuildConfig;
using client::CLog;

namespace {

std::string PackPath(const std::string& name = "origin_lua.zip") {
    return BuildConfig::GetWritePath() + "/" + name;
}
std::string ScriptFolder() {
    return BuildConfig::GetWritePath() + (BuildConfig::Is64() ? "/64/" : "/32/");
}

void LogUnpacked(const std::string& packPath, double startTime) {
    CLog::InfoU("unpackLuaFile = " + packPath);
    const auto milliseconds = static_cast<float>((engine::Time::RealSeconds() - startTime) * 1000);
    CLog::InfoU((LuaUnPackThreadMgr::UseThreads ? "多线程解压耗时:" : "单线程解压耗时:") +
                engine::ToText(milliseconds) + "ms, cpu:" + std::to_string(std::thread::hardware_concurrency()));
}

}  // namespace

void Unpack(UnpackDoneHandler onDone) {
    const double startTime = engine::Time::RealSeconds();
    LuaUnpackTask::Schedule(PackPath(), ScriptFolder(), [onDone, startTime](bool success) {
        if (success) {
            BuildConfig::CacheNewLuaCodeViersion(BuildConfig::luaVersion());
            BuildConfig::SetLuaCodeUnPackStatus("1");
            LogUnpacked(PackPath(), startTime);
        } else {
            CLog::InfoU("FirstUnPackLua is failed！origin_lua");
        }
        onDone(success);
    });
}

bool UnpackSync(const std::string& name, int version) {
    const double startTime = engine::Time::RealSeconds();
    const std::string packPath = PackPath(name);
    bool success = false;
    engine::Guard("lua unpack", [&] {
        if (client::BuildConfig::LowMemMode()) {
            success = ScriptPackFile::UnpackToFolder(packPath, ScriptFolder(), true);
        } else {
            ScriptPackFile::UnpackToMemory(name, packPath);
            success = true;
        }
    });
    if (!success) {
        CLog::InfoU("UnPackDiff is failed！origin_lua");
        return false;
    }
    BuildConfig::CacheNewLuaCodeViersion(version);
    LogUnpacked(packPath, startTime);
    return true;
}

void ForgetScripts() {
    core::FileUtils::DeletePath(ScriptFolder());
    core::FileUtils::DeleteFile(PackPath());
    core::FileUtils::DeleteFile(PackPath("version_list_lua.txt"));
    BuildConfig::CacheNewLuaCodeViersion(0);
    BuildConfig::SetLuaCodeUnPackStatus("0");
}

void ClearLuaCache() {
    ForgetScripts();
    AskForRestart();
}

void AskForRestart() {
    const AlertButtonHandler restart = +[] {
        client::TimerManager::Instance->AddTimer(
            +[] { core::Ask<client::PhoneProxy>().RestartApplication(); }, 1000, 1);
    };
    ShowAlert("修复完毕，请重新启动游戏。（确定后将关闭游戏）", restart, {}, "提示", "确定", "取消");
}

}  // namespace script::LuaCodeUnpacker
