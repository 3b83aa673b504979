/*
 * Passes requests for the scene behind the login on to a loader component, and requests for its
 * roles to the action controller that is set at the time. Init has to come first, as loading,
 * unloading and updating throw without a loader. The load handler and its number stay in fields
 * until the loader calls back. A root type to show waits in a field until a controller takes it,
 * while selections and animation requests are dropped where there is no controller.
 */
#include "bridge/origin/OriginSceneManager.h"

#include <utility>

#include "client/log/CLog.h"
#include "engine/log/Log.h"

namespace bridge {

using client::CLog;

void OriginSceneManager::Init(engine::Node& root) {
    if (loader_) return engine::Log::Warning("已经初始化过了。");
    loader_ = root.AddComponent<OriginLoader>();
}

OriginLoader& OriginSceneManager::Loader() const {
    if (!loader_) throw engine::Error("Not Inited");
    return *loader_;
}

// ---- The scene ----

void OriginSceneManager::LoadScene(const std::string& name, SceneLoadedHandler onLoaded, int callbackId) {
    // Handler and number are stored before the loader starts, so that even a callback within this
    // call finds them.
    onSceneLoaded_ = std::move(onLoaded);
    loadCallbackId_ = callbackId;
    CLog::Info("KeyLog!  LoadScene:" + name);
    Loader().LoadScene(name, {this, &OriginSceneManager::OnSceneLoadComplete});
}

void OriginSceneManager::OnSceneLoadComplete() const {
    CLog::Info("KeyLog!  LoadSceneComplete:");
    onSceneLoaded_(loadCallbackId_);
}

void OriginSceneManager::UnloadScene() {
    CLog::Info("KeyLog OriginScene.UnloadScene");
    Loader().UnloadScene();
}

void OriginSceneManager::UpdateScene(const std::string& name, OriginLoadCallback onDone) {
    // Fetched before the URL is checked, so a missing Init throws even where no URL is set.
    OriginLoader& loader = Loader();
    if (sceneUpdateUrl_.empty()) return engine::Log::Warning("没有设置场景更新路径, 跳过场景更新。");
    loader.UpdateScene(sceneUpdateUrl_, name, std::move(onDone));
}

// ---- The roles ----

void OriginSceneManager::Show(int rootType) {
    // Without a controller the type stays pending, and a later Show replaces it.
    pendingRootType_ = rootType;
    SetActionController(actionController_.Get());
}

void OriginSceneManager::SetActionController(ActionController* controller) {
    actionController_ = controller;
    // 0 means that nothing is pending. The exchange clears the field before ChangeRoot runs, so
    // one request is not applied again to the next controller.
    if (controller && pendingRootType_ != 0) controller->ChangeRoot(std::exchange(pendingRootType_, 0));
}

void OriginSceneManager::DestroyActionController() {
    if (actionController_) engine::DestroyImmediate(actionController_);
    actionController_ = nullptr;
}

void OriginSceneManager::InitShowCreateRole(const CreateRoleShowCallbacks& callbacks) {
    // Stored before Show, so that events set off by the change of root already reach the new
    // handlers.
    createRoleCallbacks_ = callbacks;
    Show(ActionController::eCreateRole);
}
void OriginSceneManager::Select(int key) {
    if (actionController_) actionController_->Select(key);
}
void OriginSceneManager::PlayRoleAnima(const std::string& state) {
    if (actionController_) actionController_->PlayRoleAnima(state);
}
void OriginSceneManager::PlayCameraAnima(const std::string& state) {
    if (actionController_) actionController_->PlayCameraState(state);
}
void OriginSceneManager::SetIntState(int value, const std::string& parameter) {
    if (actionController_) actionController_->SetIntState(value, parameter);
}
void OriginSceneManager::InitSubPackage(const std::string& url) {
    if (actionController_) actionController_->InitSubPackage(url);
}

void OriginSceneManager::FireRoleClipEvent(const std::string& clipName) const {
    createRoleCallbacks_.onRoleClip(createRoleCallbacks_.roleClipCallbackId, clipName);
}
void OriginSceneManager::FireRoleActionEvent(const std::string& clipName) const {
    if (actionController_) createRoleCallbacks_.onRoleAction(createRoleCallbacks_.roleActionCallbackId, clipName);
}

}  // namespace bridge
