#include "bindings/engine/EngineBindings.h"
#include "bridge/engine/EngineBridge.h"
#include "core/config/GameConfig.h"
#include "core/service/QualityLevel.h"
#include "engine/base/Error.h"
#include "resource/base/ResourceManager.h"
#include "script/binder/Binder.h"
#include "script/state/LuaEngineBridge.h"
#include "startup/chain/ExtraResUpdater.h"

namespace bindings {

namespace {

using core::GameConfig;
using core::QualityLevel;
using startup::ExtraResUpdater;

struct EngineBridgeManager {};

// ---- Resources ----

resource::ResourceManager& Resources() {
    if (!resource::ResourceManager::Instance) throw engine::NullReferenceError("ResourceManager");
    return *resource::ResourceManager::Instance;
}
bool HasResource(int id) {
    return Resources().HasResource(id);
}
int GetResIDByAttachName(const std::string& name) {
    return Resources().GetResIDByAttachName(name);
}
bool HasAttachName(const std::string& name) {
    return HasResource(GetResIDByAttachName(name));
}

// ---- The extension pack ----

void StartExtraUpdate(int successCallback, int errorCallback) {
    ExtraResUpdater::Instance().StartExtraUpdate(successCallback, errorCallback);
}
/// Empty when it has worked, else the reason why not.
template <bool (*action)(std::string& error)>
std::string Reason() {
    std::string error;
    if (action(error)) return "";
    return error.empty() ? "there are no updates here" : error;
}

// ---- Quality and limits ----

void SetGameQuality(int level) {
    QualityLevel::SetQLevel(level == 1 || level == 2 ? level : 0);
}
template <QualityLevel::Limit& limit>
void SetLevels(int high, int middle, int low) {
    limit.SetLevels(high, middle, low);
}
int MaxShowComplexObjectNums() {
    return QualityLevel::MaxShowComplexObjectNum.current;
}

void CollectGarbage() {
    if (const auto& scripts = script::LuaEngineBridge::Instance; scripts && scripts->lua())
        scripts->lua()->DoString("collectgarbage() collectgarbage()");
}

}  // namespace

void BindEngineBridge(script::Binder& binder) {
    auto c = binder.cls<EngineBridgeManager>("luaBridge.EngineBridge.EngineBridgeManager");
    c.fn("HasResource", &HasResource);
    c.fn("GetResIDByAttachName", &GetResIDByAttachName);
    c.fn("HasAttachName", &HasAttachName);

    c.fn("StartExtraUpdate", &StartExtraUpdate);
    c.fn("PauseExtraUpdate", &Reason<&bridge::EngineUpdates::PauseExtraUpdate>);
    c.fn("RestartExtraUpdate", &Reason<&bridge::EngineUpdates::RestartExtraUpdate>);
    c.fn("ExtraPackageIsDone", &ExtraResUpdater::isDone);
    c.fn(
        "GetExtraPackageSize", +[] { return ExtraResUpdater::extraPackSize; });
    c.fn(
        "GetCurrDownExtraPackageSize", +[] { return ExtraResUpdater::downloadedSize; });

    c.fn("SetGameQuality", &SetGameQuality);
    c.fn("GetGameQuality", &QualityLevel::QLevel);
    c.fn("MaxShowComplexObjectNums", &MaxShowComplexObjectNums);
    c.fn("SetMaxShowComplexObjectNum", &SetLevels<QualityLevel::MaxShowComplexObjectNum>);
    c.fn("SetMaxSameTimeElementCombineNums", &SetLevels<QualityLevel::MaxSameTimeElementCombines>);
    c.fn("SetMaxSameTimeCreatedEleNums", &SetLevels<QualityLevel::MaxSameTimeCreatedElements>);
    c.fn("SetMaxTrailBehaviour", &SetLevels<QualityLevel::MaxTrailBehaviour>);

    c.fn("GetTime", &GameConfig::Time);
    c.fn("GetFps", &GameConfig::GetFps);
    c.fn(
        "BeginSample", +[](const std::string&) {});
    c.fn(
        "EndSample", +[] {});
    c.fn("gc", &CollectGarbage);
    c.ctor();
}

}  // namespace bindings
