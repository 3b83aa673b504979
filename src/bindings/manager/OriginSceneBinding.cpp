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
    if (OriginSceneManager::GetInstance().HasScene()) bridge::ServiceOf<RenderSystemManager>().CloseRender();
    LuaCallbackQueue::AddCallback(callback);
}
void LoadScene(const std::string& name, int callback) {
    bridge::ServiceOf<RenderSystemManager>().OpenRender();
    OriginSceneManager::GetInstance().LoadScene(name, &OnSceneLoaded, callback);
}
void UnloadScene() {
    bridge::ServiceOf<RenderSystemManager>().OpenRender();
    OriginSceneManager::GetInstance().UnloadScene();
}

void OnRoleEvent(int callback, const std::string& clipName) {
    LuaCallbackQueue::AddEventCallback(callback, clipName);
}
void InitShowCreateRole(int clipCallback, int actionCallback) {
    OriginSceneManager::GetInstance().InitShowCreateRole({.onRoleClip = &OnRoleEvent,
                                                          .roleClipCallbackId = clipCallback,
                                                          .onRoleAction = &OnRoleEvent,
                                                          .roleActionCallbackId = actionCallback});
}

template <auto method>
struct OnScene;
template <class... A, void (OriginSceneManager::*method)(A...)>
struct OnScene<method> {
    static void Do(A... arguments) { (OriginSceneManager::GetInstance().*method)(arguments...); }
};

}  // namespace

void BindOriginScene(script::Binder& binder) {
    auto c = binder.cls<OriginSceneBridgeManager>("luaBridge.manager.OriginSceneBridgeManager");
    c.fn("LoadScene", &LoadScene);
    c.fn("UnloadScene", &UnloadScene);
    c.fn("InitShowCreateRole", &InitShowCreateRole);
    c.fn("SetChosePlayerShow", &OnScene<&OriginSceneManager::SetChosePlayerShow>::Do);
    c.fn("Select", &OnScene<&OriginSceneManager::Select>::Do);
    c.fn("PlayRoleAnima", &OnScene<&OriginSceneManager::PlayRoleAnima>::Do);
    c.fn("InitSubPackage", &OnScene<&OriginSceneManager::InitSubPackage>::Do);
    c.fn("SetIntState", &OnScene<&OriginSceneManager::SetIntState>::Do);
    c.fn("PlayCameraAnima", &OnScene<&OriginSceneManager::PlayCameraAnima>::Do);
    c.ctor();
}

}  // namespace bindings
