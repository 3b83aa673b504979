/*
 * Registers the small components of the login scene and gives three of them their behaviour: one
 * reports an animator's current clip to OriginSceneManager, one scrolls two strips of scenery in a
 * loop, and one switches a shadow pass off.
 */
#include "bridge/origin/SceneParts.h"

#include "bridge/origin/OriginSceneManager.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Time.h"

namespace bridge {

using engine::Node;
using engine::Vector3;

ENGINE_DEFINE(CreateRoleAniEnvent, engine::Component, "OriginLoad.CreateRoleAniEnvent") {
    type.Stored("animator", &CreateRoleAniEnvent::animator);
    type.Method("OnClipEvent", &CreateRoleAniEnvent::OnClipEvent);
    type.Method("OnActionEvent", &CreateRoleAniEnvent::OnActionEvent);
}
ENGINE_DEFINE(LoginSceneCtrl, engine::Component, "OriginLoad.LoginSceneCtrl") {
    type.Stored("firScene", &LoginSceneCtrl::firScene).Stored("secScene", &LoginSceneCtrl::secScene);
    type.Stored("speed", &LoginSceneCtrl::speed).Stored("len", &LoginSceneCtrl::len);
}
ENGINE_DEFINE(LoginShadowCloser, engine::Component, "OriginLoad.LoginShadowCloser") {
    type.Stored("_toCloseShadow", &LoginShadowCloser::_toCloseShadow);
}
ENGINE_DEFINE(OriginCameraAdapt, engine::Component, "OriginLoad.OriginCameraAdapt") {}
ENGINE_DEFINE(StandAct, engine::Record, "OriginLoad.StandAct") {}
ENGINE_DEFINE(CameraAttackAct, engine::Record, "OriginLoad.CameraAttackAct") {}

void CreateRoleAniEnvent::OnClipEvent() {
    // Without an animator the name is empty, and an empty name is not passed on.
    const std::string clip = animator ? animator->CurrentClipName() : "";
    if (!clip.empty()) OriginSceneManager::Instance->FireRoleClipEvent(clip);
}
void CreateRoleAniEnvent::OnActionEvent() {
    const std::string clip = animator ? animator->CurrentClipName() : "";
    if (!clip.empty()) OriginSceneManager::Instance->FireRoleActionEvent(clip);
}

void LoginSceneCtrl::Awake() {
    if (!firScene) firScene = Node::Find("firScene");
    if (!secScene) secScene = Node::Find("secScene");
    // A second strip that starts at z = 50 gives a len of 50. A len that was stored as anything
    // but 0 is kept.
    if (len == 0 && secScene) len = secScene->GetTransform().Position().z;
}

void LoginSceneCtrl::Update() {
    if (!firScene || !secScene) return;
    for (Node* strip : {firScene.Get(), secScene.Get()}) {
        engine::Transform& place = strip->GetTransform();
        place.Translate({0, 0, -engine::Time::DeltaTime() * speed});
        // With a len of 50, a strip that has passed z = -50 goes back to 50, behind the other one,
        // which is near 0 by then. Its x and y become 0 too.
        if (place.Position().z < -len) place.SetPosition({0, 0, len});
    }
}

void LoginShadowCloser::OnEnable() {
    // The material is the shared one, so other renderers that use it lose the pass as well.
    for (const auto& renderer : _toCloseShadow)
        if (engine::Material* material = renderer ? renderer->SharedMaterial() : nullptr)
            material->SetPassEnabled("SHADOW", false);
}

}  // namespace bridge
