#pragma once

#include <string>

#include "bridge/origin/ActionController.h"
#include "bridge/origin/OriginLoader.h"
#include "client/global/GameParts.h"
#include "core/objects/OnDemand.h"

namespace bridge {

using SceneLoadedHandler = engine::Delegate<void(int callbackId)>;
using RoleClipEventHandler = engine::Delegate<void(int callbackId, const std::string& clipName)>;
using RoleActionEventHandler = RoleClipEventHandler;

/// Who hears what the animations of new roles tell.
struct CreateRoleShowCallbacks {
    RoleClipEventHandler onRoleClip{};
    int roleClipCallbackId = 0;
    RoleActionEventHandler onRoleAction{};
    int roleActionCallbackId = 0;
};

/// The scene behind the login, where players make and choose their roles.
///
/// The start calls Init. What is asked of the roles before the scene is there counts as soon as it is; everything else
/// does nothing without a scene. Main thread only.
class OriginSceneManager : client::OriginScene {
public:
    static constexpr core::OnDemand<OriginSceneManager> Instance{};

    /// `root` carries the loader.
    void Init(engine::Node& root) override;
    /// The latest handler is called with the latest number, whichever load ends.
    void LoadScene(const std::string& name, SceneLoadedHandler onLoaded, int callbackId);
    void UnloadScene();
    bool HasScene() const { return loader_ && !loader_->CurrentScene().empty(); }
    void SetSceneUpdateUrl(const std::string& url) { sceneUpdateUrl_ = url; }
    void UpdateScene(const std::string& name, OriginLoadCallback onDone);

    void InitShowCreateRole(const CreateRoleShowCallbacks& callbacks);
    void SetChosePlayerShow() { Show(ActionController::eChooseRole); }
    void Select(int key);
    void PlayRoleAnima(const std::string& state);
    void PlayCameraAnima(const std::string& state);
    void SetIntState(int value, const std::string& parameter);
    void InitSubPackage(const std::string& url);

    /// Null without a scene.
    ActionController* GetActionController() const { return actionController_.Get(); }
    void SetActionController(ActionController* controller);
    void DestroyActionController();
    void FireRoleClipEvent(const std::string& clipName) const;
    void FireRoleActionEvent(const std::string& clipName) const;

private:
    OriginLoader& Loader() const;
    void OnSceneLoadComplete() const;
    void Show(int rootType);

    engine::Handle<OriginLoader> loader_;
    engine::Handle<ActionController> actionController_;
    std::string sceneUpdateUrl_;
    SceneLoadedHandler onSceneLoaded_;
    int loadCallbackId_ = 0;
    int pendingRootType_ = 0;  ///< what to show when there is a scene
    CreateRoleShowCallbacks createRoleCallbacks_;
    core::Provided<client::OriginScene> provided_{*this};
};

}  // namespace bridge
