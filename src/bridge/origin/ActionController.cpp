/*
 * Runs the views in which a role is created or chosen. Awake files the author's entries by key and
 * hands the controller to OriginSceneManager; ChangeRoot picks the view, and Select swaps the role
 * by a routine that acts a frame later. The role methods reach their entry through Current, which
 * depends on CurrentAnimatorKey. A downloaded picture can replace the scenery, and subpackagename
 * decides which download still counts.
 */
#include "bridge/origin/ActionController.h"

#include "bridge/origin/OriginSceneManager.h"
#include "client/log/CLog.h"
#include "core/config/GameConfig.h"
#include "core/web/HttpUtils.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/Kinds.h"
#include "object/registry/DisplayObjectService.h"
#include "render/posteffect/CameraEffects.h"

namespace bridge {

using client::CLog;
using engine::Animator;
using engine::Node;
using engine::Vector3;

ENGINE_DEFINE(OriginSceneActionVO, core::UIDataObject, "OriginLoad.OriginSceneActionVO") {
    type.Stored("key", &OriginSceneActionVO::key).Stored("animator", &OriginSceneActionVO::animator);
    type.Stored("RoleAttackAnim", &OriginSceneActionVO::RoleAttackAnim);
    type.Stored("cameraAttackAnim", &OriginSceneActionVO::cameraAttackAnim);
    type.Stored("cameraRestAnim", &OriginSceneActionVO::cameraRestAnim);
    type.Stored("cameraStandAnim", &OriginSceneActionVO::cameraStandAnim);
    type.Stored("RoleRestAnim", &OriginSceneActionVO::RoleRestAnim);
    type.Stored("RoleStandAnim", &OriginSceneActionVO::RoleStandAnim);
}

ENGINE_DEFINE(ActionController, engine::Component, "OriginLoad.ActionController") {
    type.Stored("actionVOList", &ActionController::actionVOList);
    type.Stored("_cameraCratePlayer", &ActionController::_cameraCratePlayer);
    type.Stored("createPlayerGo", &ActionController::createPlayerGo);
    type.Stored("chosePlayerGo", &ActionController::chosePlayerGo).Stored("SceneObj", &ActionController::SceneObj);
    type.Stored("SubPackageBg", &ActionController::SubPackageBg).Stored("LightGo", &ActionController::LightGo);
    type.Stored("selectRoleCamera", &ActionController::selectRoleCamera);
    // These two change while the scene runs and aren't set by its author, hence Member and not
    // Stored.
    type.Member("CurrentAnimatorKey", &ActionController::CurrentAnimatorKey);
    type.Member("currRootType", &ActionController::currRootType);
}

namespace {

void SetActive(const engine::Handle<Node>& node, bool active) {
    if (node) node->SetActive(active);
}

/// From its beginning.
void PlayState(Animator& animator, const std::string& state) {
    animator.StopPlayback();
    animator.Play(state, 0, 0);
}

void ShowShadows(Animator& role, engine::Vector4 direction, bool showsBodies) {
    // The argument takes in inactive children too, so parts that are hidden at the moment are also
    // set up.
    for (engine::Renderer* renderer : role.GetNode().GetComponentsInChildren<engine::Renderer>(true)) {
        engine::Material* material = renderer->GetMaterial();
        // A negative pass number means that the material has no such pass, and it is left as it
        // is.
        if (!material || material->FindPass("SHADOW") < 0) continue;
        material->SetVector("_SDirection", direction);
        material->SetPassEnabled("Vertex", showsBodies);
    }
}

}  // namespace

void ActionController::Awake() {
    deviceLevel_ = core::GameConfig::GetDeviceLevel();
    CLog::Info("deviceLevel = " + std::to_string(deviceLevel_));
    // Devices below level 1 go without the camera's bloom and the light's shadows.
    if (deviceLevel_ < 1) {
        const Node* surroundings = Node::Find("SceneEnv_cj/SceneEnv");
        createRoleCamera = surroundings ? surroundings->GetComponent<engine::Camera>() : nullptr;
        auto* bloom = surroundings ? surroundings->GetComponent<render::BloomAndLensFlares>() : nullptr;
        if (bloom) bloom->SetEnabled(false);
        if (LightGo) LightGo->shadows = 0;
    }
    // Null entries are left out, so code that walks the map needs to check only the animator. Of
    // two entries with the same key the later one wins.
    for (const auto& entry : actionVOList)
        if (entry) animatorDic_[entry->key] = entry;
    ResetAnimators();
    // Comes last, so the manager gets a controller whose map and animators are ready.
    OriginSceneManager::Instance->SetActionController(this);
}

void ActionController::ResetAnimators() {
    for (const auto& [key, entry] : animatorDic_) {
        if (!entry->animator) continue;
        // Looks at direct children only; an effect node deeper down keeps its state.
        for (engine::Transform* child : entry->animator->GetNode().GetTransform().Children())
            if (child->GetNode().name == "effect") child->GetNode().SetActive(false);
        entry->animator->SetInteger("playState", 0);
    }
}

Vector3 ActionController::LightDirection() const {
    // The light's own x axis turned into the scene; without a light, straight down.
    return LightGo ? LightGo->GetTransform().Rotation() * Vector3{1, 0, 0} : Vector3{0, -1, 0};
}

void ActionController::ChangeRoot(int type) {
    CLog::Info("Key ChangeRoot:" + std::to_string(type));
    currRootType = type;
    // Both views are hidden first, so a type that is neither of the two, such as eNone, shows
    // nothing.
    SetActive(createPlayerGo, false);
    SetActive(chosePlayerGo, false);
    const Vector3 light = LightDirection();
    if (type == eChooseRole) {
        if (auto* objects = object::DisplayObjectService::Instance)
            objects->SetShadowInfo({light.x, light.y, light.z, 0.06f}, true);
        SetActive(chosePlayerGo, true);
    } else if (type == eCreateRole) {
        SetActive(createPlayerGo, true);
        for (const auto& [key, entry] : animatorDic_) {
            if (!entry->animator) continue;
            // Set here for each role at once, before it is hidden; Select doesn't do it again.
            ShowShadows(*entry->animator, {light.x, light.y, light.z, 0.64f}, deviceLevel_ > 0);
            entry->animator->GetNode().SetActive(false);
        }
        ResetAnimators();
        // All roles are hidden now. With the old key still set, Select would take the same role as
        // already shown and return early.
        CurrentAnimatorKey = -1;
        PlayCameraState("stand");
    }
}

// Null for an unknown key and also where the animator is gone, so callers may use the animator
// without a check of their own.
OriginSceneActionVO* ActionController::Current() const {
    const auto found = animatorDic_.find(CurrentAnimatorKey);
    return found != animatorDic_.end() && found->second->animator ? found->second.get() : nullptr;
}

void ActionController::Select(int key) {
    if (key == CurrentAnimatorKey) return;
    if (const OriginSceneActionVO* before = Current()) {
        before->animator->GetNode().SetActive(false);
        before->animator->GetTransform().SetPosition({100, 0, 0});
    }
    CurrentAnimatorKey = key;
    // The routine waits a frame before it shows anything. Choosing role 1 and then role 2 in the
    // same frame therefore shows only role 2.
    StopRoutine(selection_);
    selection_ = StartRoutine(ShowSelected());
}

engine::Routine ActionController::ShowSelected() {
    co_await engine::NextFrame();
    // Read after the wait, because ChangeRoot may have cleared the key or the animator may have
    // gone in the meantime.
    const OriginSceneActionVO* role = Current();
    if (!role) {
        OriginSceneManager::Instance->FireRoleActionEvent("");
        co_return;
    }
    role->animator->GetNode().SetActive(true);
    PlayState(*role->animator, role->RoleAttackAnim);
    // The camera's part is left out while a picture stands in for the scenery.
    if (subpackagename.empty()) PlayCameraState(role->cameraAttackAnim);
}

void ActionController::PlayRoleAnima(const std::string& state) {
    const OriginSceneActionVO* role = Current();
    // A state that is already playing isn't begun anew, so repeated calls don't make the role jump
    // back.
    if (!role || role->animator->IsInState(state)) return;
    role->animator->GetNode().SetActive(true);
    role->animator->Play(state, 0, 0);
}

void ActionController::SetIntState(int value, const std::string& parameter) {
    if (const OriginSceneActionVO* role = Current()) role->animator->SetInteger(parameter, value);
}

void ActionController::PlayCameraState(const std::string& state) {
    if (_cameraCratePlayer && !_cameraCratePlayer->IsInState(state)) PlayState(*_cameraCratePlayer, state);
}

// ---- A picture in place of the scenery ----

void ActionController::InitSubPackage(const std::string& url) {
    // Stored before the download starts, since OnPicture compares the answer with it.
    subpackagename = url;
    if (!SceneObj) return;
    SetActive(SceneObj, url.empty());
    if (!url.empty())
        core::HttpUtils::Instance->DownloadTexture(url, {this, &ActionController::OnPicture});
    else if (SubPackageBg)
        SubPackageBg->GetNode().SetActive(false);
}

void ActionController::OnPicture(const std::string& url, engine::Texture2D* picture) {
    if (url != subpackagename) {  // another one was asked for since
        // Nobody else holds this picture. If A is asked for and then B, A is destroyed here
        // whether it comes before or after B.
        if (picture) engine::Destroy(picture);
        return;
    }
    if (picture) {
        // Has to come before the assignment, or the earlier picture would lose its only owner
        // here.
        DropPicture();
        subbg = picture;
    }
    if (!SubPackageBg) return;
    // After a failed download the material keeps what it had, and the panel is shown all the same.
    if (engine::Material* material = picture ? SubPackageBg->GetMaterial() : nullptr) material->SetMainTexture(picture);
    SubPackageBg->GetNode().SetActive(true);
}

void ActionController::DropPicture() {
    if (subbg) engine::Destroy(subbg);
    subbg = nullptr;
}

void ActionController::Destory() {
    // Stopped first, so a waiting selection doesn't wake up to an emptied map.
    StopRoutine(selection_);
    for (const auto& [key, entry] : animatorDic_)
        if (entry->animator) engine::Destroy(entry->animator);
    // Scripts or OnDestroy may call this again; with the map empty, a second run finds no role
    // animators to destroy.
    animatorDic_.clear();
    actionVOList.clear();
    if (_cameraCratePlayer) engine::Destroy(_cameraCratePlayer);
    // A picture that arrives after this no longer matches the address, and OnPicture destroys it.
    subpackagename.clear();
    DropPicture();
}

}  // namespace bridge
