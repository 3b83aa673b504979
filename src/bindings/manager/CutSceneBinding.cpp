/*
 * Registers the cut scene functions that scripts reach as luaBridge.manager.CutSceneBridgeManager.
 * Starting and loading go to the bridge manager itself, while pausing, stopping, unloading and
 * asking go to the client's one CutScenesSingleton, so those calls fail as long as there is no
 * such service.
 */
#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/cutscene/CutSceneBridgeManager.h"
#include "cutscene/play/CutScenesSingleton.h"
#include "script/binder/ScriptManual.h"

namespace bindings {
namespace {

using bridge::CutSceneBridgeManager;
using cutscene::CutScenesSingleton;

void ActiveCutScenes(const std::vector<std::string>& names, int started, int stopped, int window, bool place,
                     engine::Vector3 source, engine::Vector3 destination, float angle) {
    // Folds the flat script arguments into two aggregates by position. The three callbacks are
    // plain ints, so swapping two of them still compiles and would only show when the wrong one is
    // called.
    CutSceneBridgeManager::ActiveCutScenes(names, {started, stopped, window}, {place, source, destination, angle});
}

}  // namespace

void BindCutScenes(script::Binder& binder) {
    auto c = binder.cls<CutSceneBridgeManager>("luaBridge.manager.CutSceneBridgeManager", script::kNilIsFalse);
    c.fn("ActiveCutScenes", Loose<&ActiveCutScenes>);
    script::NameArguments("luaBridge.manager.CutSceneBridgeManager.ActiveCutScenes",
                          "films onStart onStop onWindow isPlaced fromX fromY fromZ toX toY toZ angle");
    c.fn("LoadCutSceneResource", &CutSceneBridgeManager::LoadCutSceneResource, 0);
    c.fn("LoadCutSceneListResource", &CutSceneBridgeManager::LoadCutSceneListResource, 0);
    c.fn("DestoryCutSceneResource", OnService<&CutScenesSingleton::DestoryCutSceneResource>);
    c.fn("DestoryCutSceneListResource", OnService<&CutScenesSingleton::DestoryCutSceneListResource>);
    c.fn("PauseCutScene", OnService<&CutScenesSingleton::Pause>);
    c.fn("ResumeCutScene", OnService<&CutScenesSingleton::Resume>);
    c.fn("StopCutScene", OnService<&CutScenesSingleton::Stop>);
    // Takes no argument and passes false itself, where StopCutScene leaves that argument to the
    // script.
    c.fn("Stop", [] { bridge::ServiceOf<CutScenesSingleton>().Stop(false); });
    c.fn("IsInCutSceneMode", OnService<&CutScenesSingleton::IsInCutSceneMode>);
    c.ctor();
}

}  // namespace bindings
