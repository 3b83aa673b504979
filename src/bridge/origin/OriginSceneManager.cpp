#include "bridge/origin/OriginSceneManager.h"

#include <utility>

#include "client/log/CLog.h"
#include "engine/base/Log.h"

namespace bridge {

using client::CLog;

OriginSceneManager& OriginSceneManager::GetInstance() {
    static OriginSceneManager& instance = *new OriginSceneManager;  // the scene may outlive other statics
    return instance;
}

void OriginSceneManager::Init(engine::Node& root) {
    if (_loader) return engine::Log::Warning("已经初始化过了。");
    _loader = root.AddComponent<OriginLoader>();
}

OriginLoader& OriginSceneManager::Loader() const {
    if (!_loader) throw engine::Error("Not Inited");
    return *_loader;
}

// ---- The scene ----

void OriginSceneManager::LoadScene(const std::string& name, SceneLoadedHandler onLoaded, int callbackId) {
    _onSceneLoaded = std::move(onLoaded);
    _loadCallbackId = callbackId;
    CLog::Info("KeyLog!  LoadScene:" + name);
    Loader().LoadScene(name, {this, &OriginSceneManager::OnSceneLoadComplete});
}

void OriginSceneManager::OnSceneLoadComplete() const {
    CLog::Info("KeyLog!  LoadSceneComplete:");
    _onSceneLoaded(_loadCallbackId);
}

void OriginSceneManager::UnloadScene() {
    CLog::Info("KeyLog OriginScene.UnloadScene");
    Loader().UnloadScene();
}

void OriginSceneManager::UpdateScene(const std::string& name, OriginLoadCallback onDone) {
    OriginLoader& loader = Loader();
    if (_sceneUpdateUrl.empty()) return engine::Log::Warning("没有设置场景更新路径, 跳过场景更新。");
    loader.UpdateScene(_sceneUpdateUrl, name, std::move(onDone));
}

// ---- The roles ----

void OriginSceneManager::Show(int rootType) {
    _pendingRootType = rootType;
    SetActionController(_actionController.Get());
}

void OriginSceneManager::SetActionController(ActionController* controller) {
    _actionController = controller;
    if (controller && _pendingRootType != 0) controller->ChangeRoot(std::exchange(_pendingRootType, 0));
}

void OriginSceneManager::DestroyActionController() {
    if (_actionController) engine::DestroyImmediate(_actionController);
    _actionController = nullptr;
}

void OriginSceneManager::InitShowCreateRole(const CreateRoleShowCallbacks& callbacks) {
    _createRoleCallbacks = callbacks;
    Show(ActionController::eCreateRole);
}
void OriginSceneManager::Select(int key) {
    if (_actionController) _actionController->Select(key);
}
void OriginSceneManager::PlayRoleAnima(const std::string& state) {
    if (_actionController) _actionController->PlayRoleAnima(state);
}
void OriginSceneManager::PlayCameraAnima(const std::string& state) {
    if (_actionController) _actionController->PlayCameraState(state);
}
void OriginSceneManager::SetIntState(int value, const std::string& parameter) {
    if (_actionController) _actionController->SetIntState(value, parameter);
}
void OriginSceneManager::InitSubPackage(const std::string& url) {
    if (_actionController) _actionController->InitSubPackage(url);
}

void OriginSceneManager::FireRoleClipEvent(const std::string& clipName) const {
    _createRoleCallbacks.onRoleClip(_createRoleCallbacks.roleClipCallbackId, clipName);
}
void OriginSceneManager::FireRoleActionEvent(const std::string& clipName) const {
    if (_actionController) _createRoleCallbacks.onRoleAction(_createRoleCallbacks.roleActionCallbackId, clipName);
}

}  // namespace bridge
