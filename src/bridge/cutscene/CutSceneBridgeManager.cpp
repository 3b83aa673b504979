/*
 * Turns a list of names into a chain of play requests, hands the head of the chain to the
 * cut-scene player and passes what the player reports on to script callbacks. The list in
 * s_playing and the number in s_windowCallback are shared state: ActiveCutScenes fills both before
 * it calls the player, OnCutSceneStopped empties the list, and OnUICreatedCallBack reads the
 * number. Only the first request reports the start and only the last one the stop, so scripts hear
 * of each once per list.
 */
#include "bridge/cutscene/CutSceneBridgeManager.h"

#include <algorithm>

#include "bridge/engine/ServiceOf.h"
#include "client/events/TimerManager.h"
#include "client/log/CLog.h"
#include "cutscene/play/CutScenesSingleton.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/templates/UIResFacade.h"

namespace bridge {
namespace {

using cutscene::CutScenePlayRequest;
using cutscene::CutScenesSingleton;
using script::LuaCallbackQueue;
using Names = std::vector<std::string>;

Names s_playing;  ///< empty while no list plays
// Set anew by each accepted list and read when a window appears, since the requests themselves get
// no number for it.
int s_windowCallback = 0;

void OnCutSceneStarted(const std::string& name, int, int callback) {
    LuaCallbackQueue::AddEventCallback(callback, name);
}

// Empties s_playing at once, so a new list can start before the timer fires. If {a, b} stops and
// scripts then start {b, c}, the timer finds b in the new list and releases only a.
void OnCutSceneStopped(const std::string& name, int, int callback) {
    // What plays again by then is released when that ends.
    const auto release = [names = std::exchange(s_playing, {})] {
        // The player is checked in each pass because it may be gone by the time the timer fires.
        for (const std::string& each : names)
            if (CutScenesSingleton::Instance && std::ranges::find(s_playing, each) == s_playing.end())
                CutScenesSingleton::Instance->DestoryCutSceneResource(each);
    };
    client::TimerManager::Instance->AddFrameTimer(release, 1, 1);
    LuaCallbackQueue::AddEventCallback(callback, name);
}

void OnUICreatedCallBack(int, int logicId, engine::Node& window) {
    client::CLog::Info("OnUICreatedCallBack logicID = " + std::to_string(logicId) + " Gameobject = " + window.name);
    auto* story = window.GetComponent<ui::PrefabStoryUI>();
    if (!story) return;
    // The id is kept on the component, where OnUIDestoryCallBack finds it again. A window without
    // PrefabStoryUI is logged and otherwise ignored.
    story->findID = ui::UIResFacade::Instance->CreateCellByGameObject(&window);
    LuaCallbackQueue::AddIntArrCallback(s_windowCallback, {story->UI_ID, story->findID, logicId});
}

void OnUIDestoryCallBack(int, int logicId, engine::Node& window) {
    client::CLog::Info("OnUIDestoryCallBack logicID = " + std::to_string(logicId) + " Gameobject = " + window.name);
    const auto* story = window.GetComponent<ui::PrefabStoryUI>();
    if (!story) return;
    // Copied before the scripts run, so the component isn't touched after them. Guard logs what
    // fails there, and the story object is still destroyed.
    const int findId = story->findID;
    engine::Guard("the scripts, at the end of a story's window", [&] { script::CsCallLuaMgr::StoryUIDestory(findId); });
    ui::UIResFacade::Instance->DestoryStoryObject(findId);
}

void OnResourceLoaded(const std::string& name, int callback) {
    LuaCallbackQueue::AddEventCallback(callback, name);
}

/// The last one is there first.
cutscene::PlayRequestPtr MakeChain(const Names& names, const CutSceneBridgeManager::Callbacks& callbacks,
                                   const CutSceneBridgeManager::Placement& place) {
    cutscene::PlayRequestPtr next;
    // Goes from the back so that each follower exists when its predecessor is made. For {a, b, c},
    // c comes first and gets the stop callback, then b with NextCutName c, then a. In a reverse
    // walk std::prev(name) is the entry after this one in the list. The list must not be empty, or
    // `next` would still be null after the loop; ActiveCutScenes checks that.
    for (auto name = names.rbegin(); name != names.rend(); ++name) {
        const auto request = std::make_shared<CutScenePlayRequest>();
        request->AutoDelete = false;
        if (next) {
            request->NextCutName = *std::prev(name);
            request->Next = next;
        } else {
            request->StopArg = callbacks.stopped;
            request->OnStopped = &OnCutSceneStopped;
        }
        request->OnObjectCreated = &OnUICreatedCallBack;
        request->OnObjectDestroyed = &OnUIDestoryCallBack;
        request->UseStartTransform = place.isUsed;
        request->SrcPos = place.source;
        request->DstPos = place.destination;
        request->YRotAngle = place.angle;
        next = request;
    }
    next->StartArg = callbacks.started;
    next->OnStarted = &OnCutSceneStarted;
    return next;
}

}  // namespace

void CutSceneBridgeManager::ActiveCutScenes(const Names& names, const Callbacks& callbacks,
                                            const Placement& placement) {
    if (names.empty()) throw engine::ArgumentError("no cut-scene to play");
    engine::Log::Info("ActiveCutScenes name[0] = " + names[0]);
    auto& player = ServiceOf<CutScenesSingleton>();
    // Both conditions are needed: names left in s_playing while the player is no longer in
    // cut-scene mode don't block a new list, they are overwritten.
    if (!s_playing.empty() && player.IsInCutSceneMode())
        return engine::Log::Error("正在播放剧情" + s_playing[0] + "中，无法播放新剧情" + names[0]);
    // Stored before the player is called, so that a handler that runs within the call sees this
    // list. A refused start clears the names again.
    s_playing = names;
    s_windowCallback = callbacks.window;
    if (!player.ActiveCutScenes(names[0], MakeChain(names, callbacks, placement))) s_playing.clear();
}

void CutSceneBridgeManager::LoadCutSceneResource(const std::string& name, int callback) {
    ServiceOf<CutScenesSingleton>().LoadCutSceneResource(name, callback, &OnResourceLoaded);
}
void CutSceneBridgeManager::LoadCutSceneListResource(const Names& names, int callback) {
    ServiceOf<CutScenesSingleton>().LoadCutSceneListResource(names, callback, &OnResourceLoaded);
}

}  // namespace bridge
