/*
 * Lets scripts load, drive and unload an origin scene, and switches the drawing of the world to
 * match. LoadScene turns the world on, OnSceneLoaded turns it off once there is a scene, and
 * UnloadScene turns it on again. Scripts hear back through LuaCallbackQueue, by the callback ids
 * they passed in.
 */
#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/origin/OriginSceneManager.h"
#include "render/camera/RenderSystemManager.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bindings {

namespace {

using bridge::OriginSceneManager;
using render::RenderSystemManager;
using script::LuaCallbackQueue;

struct OriginSceneBridgeManager {};

/// The world isn't drawn behind that scene. Where it couldn't be loaded, the world's picture stays.
void OnSceneLoaded(int callback) {
    if (OriginSceneManager::Instance->HasScene()) bridge::ServiceOf<RenderSystemManager>().CloseRender();
    // Queued whether or not the scene is there, so a script that waits for it goes on after a
    // failed load too.
    LuaCallbackQueue::AddCallback(callback);
}
void LoadScene(const std::string& name, int callback) {
    // Has to come before the load: OnSceneLoaded may close the drawing, and opening it afterwards
    // would undo that.
    bridge::ServiceOf<RenderSystemManager>().OpenRender();
    OriginSceneManager::Instance->LoadScene(name, &OnSceneLoaded, callback);
}
void UnloadScene() {
    bridge::ServiceOf<RenderSystemManager>().OpenRender();
    OriginSceneManager::Instance->UnloadScene();
}

void OnRoleEvent(int callback, const std::string& clipName) {
    LuaCallbackQueue::AddEventCallback(callback, clipName);
}
void InitShowCreateRole(int clipCallback, int actionCallback) {
    // Both events share one handler and differ by callback id: with 7 and 8 passed in, clips are
    // queued under 7 and actions under 8.
    OriginSceneManager::Instance->InitShowCreateRole({.onRoleClip = &OnRoleEvent,
                                                      .roleClipCallbackId = clipCallback,
                                                      .onRoleAction = &OnRoleEvent,
                                                      .roleActionCallbackId = actionCallback});
}

template <auto method>
constexpr auto OnScene = CallOn<&TheOne<OriginSceneManager>, method>;

}  // namespace

void BindOriginScene(script::Binder& binder) {
    auto c = binder.cls<OriginSceneBridgeManager>("luaBridge.manager.OriginSceneBridgeManager");
    c.fn("LoadScene", &LoadScene);
    c.fn("UnloadScene", &UnloadScene);
    c.fn("InitShowCreateRole", &InitShowCreateRole);
    c.fn("SetChosePlayerShow", OnScene<&OriginSceneManager::SetChosePlayerShow>);
    c.fn("Select", OnScene<&OriginSceneManager::Select>);
    c.fn("PlayRoleAnima", OnScene<&OriginSceneManager::PlayRoleAnima>);
    c.fn("InitSubPackage", OnScene<&OriginSceneManager::InitSubPackage>);
    c.fn("SetIntState", OnScene<&OriginSceneManager::SetIntState>);
    c.fn("PlayCameraAnima", OnScene<&OriginSceneManager::PlayCameraAnima>);
    c.ctor();
}

}  // namespace bindings
