/*
 * Plays the cameras, skills, windows, sounds and shakes of a cut-scene. An item asks an engine
 * service for its effect, keeps the node or id it gets, and ends the effect in its destructor,
 * though some sounds and queued skills are left to run. Start returns false when the item cannot
 * run, for instance without a camera or a sound. Windows come later through a callback, and a
 * shake is tried again on each Update until a pipeline takes it.
 */
#include "cutscene/play/SceneItems.h"

#include "cutscene/play/CutScenes.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "media/sound/SoundSingleton.h"
#include "object/model/SceneObjectUtil.h"
#include "render/camera/RenderSystemManager.h"

namespace cutscene {

using element::ElementCombineManager;
using media::SoundSingleton;
using render::RenderSystemManager;

// ---- Cameras ----

bool CamraSceneItem::Start(float) {
    engine::Camera* camera = cutScene_.View().OpenCamera(cutScene_.Data());
    if (!camera) return false;
    item_.gameObject = &camera->GetNode();
    const engine::Transform* parent = camera->GetTransform().Parent();
    // A camera without a parent is a valid case and leaves the view's parent empty.
    item_.view.parent = parent ? &parent->GetNode() : nullptr;
    Apply(*camera);
    return true;
}

void CamraSceneItem::Update() {
    engine::Camera* camera = item_.gameObject ? item_.gameObject->GetComponent<engine::Camera>() : nullptr;
    // Once the view reports that it took the game's, the item's own values are laid over the
    // camera again.
    if (camera && cutScene_.View().TakeGameView()) Apply(*camera);
}

void CamraSceneItem::Apply(engine::Camera& camera) const {
    const auto& wanted = static_cast<const CameraCutSceneData&>(item_.data);
    constexpr float kFieldOfView = 60;
    // The field of view is always set, with 60 as the default, while the other values stay as the
    // camera has them unless flagged. An item that flags only Fov, at 35, gets 35 and keeps the
    // camera's clip planes.
    camera.fieldOfView = wanted.HasProperty(CameraPropertyFlags::Fov) ? wanted.Fov : kFieldOfView;
    if (wanted.HasProperty(CameraPropertyFlags::Orthographic)) camera.orthographic = wanted.bOrthographic;
    if (wanted.HasProperty(CameraPropertyFlags::OrthSize)) camera.orthographicSize = wanted.OrthSize;
    if (wanted.HasProperty(CameraPropertyFlags::FarClip)) camera.farClipPlane = wanted.FarClip;
    if (wanted.HasProperty(CameraPropertyFlags::NearClip)) camera.nearClipPlane = wanted.NearClip;
    if (wanted.HasProperty(CameraPropertyFlags::Color)) camera.background = wanted.color;
}

CamraSceneItem::~CamraSceneItem() {
    // No node was set if Start got no camera, and then there is nothing to close. Otherwise the
    // keys go first, while the camera still exists.
    if (!item_.gameObject.WasSet()) return;
    ClearKeys();  // a clip may still hold the camera
    engine::DestroyImmediate(item_.view.base);
    cutScene_.View().CloseCamera();
}

// ---- Skills ----

bool ElementSceneItem::Start(float) {
    const auto& data = static_cast<const ElementCutSceneData&>(item_.data);
    ElementCombineManager* skills = ElementCombineManager::Instance;
    if (!skills) return false;
    const auto param = element::ElementCombineParam::Take();
    param->ElementId = data.ElementID;
    // Not the item's length: the destructor normally ends the skill long before this limit.
    constexpr float kLongest = 1000;
    param->MaxTime = kLongest;
    param->WorldType = item_.world;
    param->SourcePos = data.SrcPos;
    param->TargetPos = data.DestPos;
    // Without a role that is there, the item lasts and shows nothing.
    const auto findRole = [&](int role, std::uint32_t& figure, engine::Vector3& position, float& yaw) {
        // Role 0 means a fixed place, so the position from the data stays and the search succeeds.
        // Any other id needs a node. With source 0 and target 5, where role 5 has no node, the
        // first search succeeds, the second fails, and no skill is made. The yaw is taken only if
        // the role has a figure handle.
        const engine::Node* node = role == 0 ? nullptr : item_.roles.GetRoleNode(role);
        if (!node) return role == 0;
        figure = item_.roles.GetRoleHandle(role);
        position = node->GetTransform().Position();
        if (figure != 0) yaw = node->GetTransform().LocalEulerAngles().y;
        return true;
    };
    if (findRole(data.SrcRoleID, param->SourceId, param->SourcePos, param->SourceYaw) &&
        findRole(data.DestRoleID, param->TargetId, param->TargetPos, param->TargetYaw))
        combine_ = skills->CreateCombine(param, false);
    return true;
}

ElementSceneItem::~ElementSceneItem() {
    ElementCombineManager* skills = ElementCombineManager::Instance;
    // combine_ is 0 if no skill was made. One that the manager still names as queued is not
    // deleted here.
    if (skills && combine_ != 0 && combine_ != skills->GetQueuedId()) skills->DeleteCombine(combine_, true);
}

// ---- Windows ----

bool UIItem::Start(float) {
    const auto& data = static_cast<const UICutSceneData&>(item_.data);
    // Gives the keys a transform to move while the window loads; OnLoaded reads the result from
    // it.
    item_.gameObject = engine::Create<engine::Node>("_Fake " + data.UIName);
    template_.Load({.id = data.UIResID, .priority = 1}, {this, &UIItem::OnLoaded});
    // Only a failure known at once refuses the item. A load that is still running counts as a
    // start.
    if (template_.GetState() != resource::ResourceRef::State::eFailed) return true;
    engine::Log::Error("UIItem.Start 根据资源ID加载kq资源失败，resID = " + std::to_string(data.UIResID));
    return false;
}

void UIItem::OnLoaded() {
    const core::CameraLayer layer =
        cutScene_.Data().settings.bNeedGameUI ? core::CameraLayer::eCL_UI : core::CameraLayer::eCL_UICutScene;
    const engine::Value made = template_.IsThere() ? template_->CreateInstance(layer) : engine::Value();
    auto* window = dynamic_cast<engine::Node*>(made.AsObject().Peek());
    // Without an instance that is a node, the placeholder stays and isThere_ remains false, so the
    // destructor destroys the placeholder and releases nothing.
    if (!window) return;
    const engine::Transform& place = item_.gameObject->GetTransform();
    engine::Transform& target = window->GetTransform();
    // The parent comes first, since position and rotation are then set in world terms and must not
    // shift with it. The placeholder is destroyed only after its transform has been read.
    target.SetParent(cutScene_.View().GetUILayer(layer), false);
    target.SetPosition(place.Position());
    target.SetRotation(place.Rotation());
    target.SetLocalScale(place.LocalScale());
    engine::DestroyImmediate(item_.gameObject);
    item_.gameObject = window;
    isThere_ = true;
    object::SceneObjectUtil::SetLayerRecursive(*window, static_cast<int>(layer));
    window->SetActive(true);
    const CutScenePlayRequest& context = cutScene_.Context();
    // Told last, so that the scripts get a window that already has its parent and layer and is
    // active.
    context.OnObjectCreated(context.TriggerId, static_cast<const UICutSceneData&>(item_.data).UserDefID, *window);
}

UIItem::~UIItem() {
    if (!isThere_) {
        engine::DestroyImmediate(item_.gameObject);
        return;
    }
    const CutScenePlayRequest& context = cutScene_.Context();
    const int id = static_cast<const UICutSceneData&>(item_.data).UserDefID;
    if (engine::Node* window = item_.gameObject.Get())
        engine::Guard("the end of a cut-scene's window",
                      [&] { context.OnObjectDestroyed(context.TriggerId, id, *window); });
    // Looked up afresh, because the scripts may have destroyed the window in the callback just
    // before.
    if (engine::Node* window = item_.gameObject.Get()) window->SetActive(false);  // else it is in one more picture
    template_->ReleaseInstance(item_.gameObject);
}

// ---- Sounds ----

bool SoundSceneItem::Start(float) {
    const auto& data = static_cast<const SoundCutSceneData&>(item_.data);
    SoundSingleton* sounds = SoundSingleton::Instance;
    if (!sounds) return false;
    const bool isAlone = cutScene_.Data().settings.bCutSceneSoundOnly;
    sound_ = sounds->Play2DSound({.soundName = data.SoundName,
                                  .group = isAlone ? media::SoundGroup::eSG_Group8 : media::SoundGroup::eSG_Group1,
                                  .volume = data.SoundVolume,
                                  .loop = data.bUseFadeIn && data.bLoop,
                                  .fadeInTime = data.bUseFadeIn ? data.FadeInTime : 0});
    return sound_ > 0;
}

SoundSceneItem::~SoundSceneItem() {
    const auto& data = static_cast<const SoundCutSceneData&>(item_.data);
    SoundSingleton* sounds = SoundSingleton::Instance;
    // A sound that may outlast its item does so only if the item or the whole cut-scene has run to
    // its end. If the cut-scene is broken off halfway, neither holds, and the sound fades out like
    // the others.
    const bool playsOn = data.bForcePlayOnceIgnoreEndTime() && (isOver_ || cutScene_.IsPlayedOut());
    if (sound_ > 0 && !playsOn && sounds && sounds->FindPlayingSound(sound_, false))
        sounds->Stop(sound_, data.FadeOutTime);
}

// ---- Shakes ----

void ShakeSceneItem::Update() {
    // An id other than 0 means that the shake has begun, so the repeated calls start it only once.
    if (shake_ != 0) return;
    const auto& data = static_cast<const ShakeCutSceneData&>(item_.data);
    RenderSystemManager* system = RenderSystemManager::Instance;
    const auto pipeline = system ? system->GetPipeline(item_.world) : nullptr;
    if (!pipeline) return;
    data::CameraShakeParam shake = data.ShakeData;
    // The full length of the item, even if the shake starts late: an item from 2 to 5 shakes for 3
    // seconds, also when the pipeline first appears at 4. The change is made to a copy, so the
    // data stay as they are.
    shake.duration = data.EndTime - data.BeginTime;
    shake_ = pipeline->StartShake(shake, data.updateScaleFactor());
}

ShakeSceneItem::~ShakeSceneItem() {
    RenderSystemManager* system = RenderSystemManager::Instance;
    if (const auto pipeline = system ? system->GetPipeline(item_.world) : nullptr) pipeline->StopShake(shake_);
}

}  // namespace cutscene
