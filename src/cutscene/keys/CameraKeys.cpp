/*
 * Leads a cut-scene's camera through its keys and its recorded clips. A position or rotation key
 * with a NextClip blends towards that clip's first moment; without one, the base class does the
 * work. The clip callback loads and plays the clip on entry, then blends from its last moment to
 * the key or clip that follows. It shares `item_.view` with the item: the current clip, the base
 * node that the camera hangs under meanwhile, and the parent to which it returns.
 */
#include "cutscene/keys/CameraKeys.h"

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "resource/kinds/ModelResources.h"
#include "resource/template/TemplateInsts.h"

namespace cutscene {

using core::FrameworkLog;
using engine::Vector3;

// ---- Towards a clip ----

void CamPosKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    key_ = static_cast<const CutSceneCamPosKey*>(&key);
    // KeyUpdate makes the same test, so the base class is updated only with keys that it has
    // entered.
    if (!key_->NextClip) PosKeyCallBack::KeyEnter(key);
}

void CamPosKeyCallBack::KeyUpdate(float time, float factor) {
    if (!key_->NextClip) return PosKeyCallBack::KeyUpdate(time, factor);
    engine::Transform* target = Target();
    // IsValid has to hold before Points[0] is read, as a key may have no points.
    if (!target || item_.view.IsLed(*key_, time) || !key_->IsValid()) return;
    // The way to a clip is straight from the first point; the points that would bend it are not
    // used. With eLazy the camera stays where it is.
    if (key_->TransitionMode != CutSceneTransitionMode::eLazy)
        target->SetPosition(Blend(key_->TransitionMode, key_->Points[0], key_->NextClip->ClipBeginPos, factor));
}

void CamRotKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    key_ = static_cast<const CutSceneCamRotKey*>(&key);
    if (key_->NextClip)
        Take(*key_);
    else
        RotKeyCallBack::KeyEnter(key);
}

void CamRotKeyCallBack::KeyUpdate(float time, float factor) {
    if (!key_->NextClip) return RotKeyCallBack::KeyUpdate(time, factor);
    engine::Transform* target = Target();
    if (!target || item_.view.IsLed(*key_, time)) return;
    const bool isLazy = key_->TransitionMode == CutSceneTransitionMode::eLazy;
    if (isLazy && key_->DirType == CutSceneDirType::eTargetObject) return LookAtRole(time);
    // Any mode but eLazy turns from EulerAngles to the clip's first angle, whatever the DirType.
    // An eLazy key gets here only with eEulerKey; for the other types the angles are left alone.
    if (!isLazy || key_->DirType == CutSceneDirType::eEulerKey)
        target->SetEulerAngles(Blend(key_->TransitionMode, key_->EulerAngles, key_->NextClip->ClipBeginAngle, factor));
}

// ---- Clips ----

CamAnimClipKeyCallBack::~CamAnimClipKeyCallBack() {
    // The clip stops first, since StopClip still uses `animation_` and takes the camera out from
    // under the base node.
    StopClip();
    engine::DestroyImmediate(animation_);
}

void CamAnimClipKeyCallBack::KeyEnter(const CutSceneKeyBase& key) {
    key_ = static_cast<const CutSceneCamAnimClipKey*>(&key);
    item_.view.clip = key_;
    // Comes before the test of the id: a key without a clip still leads the camera on once its
    // ClipTimeEnd has passed.
    ChooseWays();
    if (key_->AnimClipID != 0) return SetCameraAnimClip();
    FrameworkLog::Warning("CamAnimClipKeyCallBack.KeyEnter clip resID = 0, 没有设置clip 或者没有打包csv。 clipName = " +
                          key_->AnimClipName);
}

void CamAnimClipKeyCallBack::Way::Choose(CutSceneTransitionMode wanted) {
    // If one clip asks for eSmooth and the next for eLazy, the second uses eSmooth too. The target
    // is always dropped, so that a clip with nothing after it doesn't head for an old one.
    if (wanted != CutSceneTransitionMode::eLazy) mode = wanted;  // else as after the clip before
    target.reset();
}

void CamAnimClipKeyCallBack::ChooseWays() {
    position_.Choose(key_->InType);
    rotation_.Choose(key_->OutType);
    position_.key = key_->positionAfter;
    rotation_.key = key_->rotationAfter;
    const CutSceneCamAnimClipKey* next = key_->NextClip();
    // A following key goes before the next clip. One without valid points gives no target, so the
    // next clip's beginning is taken, yet its KeyTime still ends the way.
    if (key_->positionAfter && key_->positionAfter->IsValid())
        position_.target = key_->positionAfter->Points[0];
    else if (next)
        position_.target = next->ClipBeginPos;
    if (key_->rotationAfter)
        rotation_.target = key_->rotationAfter->EulerAngles;
    else if (next)
        rotation_.target = next->ClipBeginAngle;
}

void CamAnimClipKeyCallBack::PlaceBase() {
    const auto& place = static_cast<const CameraCutSceneData&>(item_.data).CtrlData;
    // With no place for the cut-scene and none for the clip, the camera keeps its parent.
    if (!place && !key_->bUseCtrlData) return;
    KeyedItem::View& view = item_.view;
    if (!view.base) view.base = engine::Create<engine::Node>("CutSceneCamBase");
    view.base->SetActive(true);
    const Vector3 offset = key_->bUseCtrlData ? key_->Offset : Vector3();
    const float own = key_->bUseCtrlData ? key_->YRotAngle : 0;
    engine::Transform& base = view.base->GetTransform();
    base.SetLocalPosition(place ? place->Transform(offset) : offset);
    // The two turns add up: a clip with 30 degrees in a cut-scene turned by 90 gives 120.
    base.SetLocalEulerAngles({0, own + (place ? place->YRotAngle() : 0), 0});
    Target()->SetParent(&base);
}

void CamAnimClipKeyCallBack::SetCameraAnimClip() {
    if (!Target()) return;
    PlaceBase();
    clip_.Load({.id = key_->AnimClipID}, {this, &CamAnimClipKeyCallBack::OnClipLoaded});
    // This only logs. OnClipLoaded remains the callback, but plays the clip from whenever it is
    // called, not from the key's time.
    if (clip_.GetState() == resource::ResourceRef::State::eOnItsWay)
        engine::Log::Error(
            "CamAnimClipKeyCallBack.SetCameraAnimClip 摄像机动画使用的 AnimationRes 需要预先加载！ id = " +
            std::to_string(key_->AnimClipID) + ",AnimClip Name = " + key_->AnimClipName);
}

void CamAnimClipKeyCallBack::OnClipLoaded() {
    const auto clip = clip_.IsThere() ? resource::InstanceOf<engine::AnimationClip>(*clip_.Get()) : nullptr;
    if (!clip || !item_.gameObject)
        return engine::Log::Error("CamAnimClipKeyCallBack.SetCameraAnimClip Load Animation Resource Error ， id = " +
                                  std::to_string(key_->AnimClipID) + ",AnimClip Name = " + key_->AnimClipName);
    if (!animation_) animation_ = item_.gameObject->AddComponent<engine::Animation>();
    state_ = animation_->AddClip(*clip);
    animation_->Play(state_->name, engine::Animation::PlayMode::StopAll);
    // The state is new and knows nothing of a pause that came before the clip was loaded.
    SetPaused(isPaused_);
}

void CamAnimClipKeyCallBack::KeyUpdate(float time, float) {
    // Until its end the clip itself moves the camera.
    if (time < key_->ClipTimeEnd()) return;
    // StopClip empties both, so it isn't repeated on each later update. It comes before the blend
    // because it changes the camera's parent.
    if (state_ || clip_.Get()) StopClip();
    engine::Transform* target = Target();
    if (!target) return;
    // With KeyTime 10 and ClipTimeLen 4, time 15 gives 1 second; a coefficient of 0.5 then makes
    // the factor 0.5.
    const float since = time - key_->ClipTimeEnd();
    if (position_.IsOn(time))
        target->SetPosition(
            Blend(position_.mode, key_->ClipEndPos, *position_.target, since * key_->interpolationCoePos));
    if (rotation_.IsOn(time))
        target->SetEulerAngles(
            Blend(rotation_.mode, key_->ClipEndAngle, *rotation_.target, since * key_->interpolationCoeRot));
}

void CamAnimClipKeyCallBack::KeyExit() {
    // Cleared only here, so `view.clip` is still set on the way that follows the clip.
    item_.view.clip = nullptr;
    StopClip();
}

// May be called when nothing plays: KeyExit and the destructor do so after KeyUpdate has already
// stopped the clip.
void CamAnimClipKeyCallBack::StopClip() {
    if (animation_) animation_->Stop();
    state_ = nullptr;
    clip_.Reset();
    KeyedItem::View& view = item_.view;
    if (!view.base) return;
    if (engine::Transform* target = Target()) {
        engine::Node* parent = view.parent.Get();
        target->SetParent(parent ? &parent->GetTransform() : nullptr);
    }
    // Switched off only once the camera has left it, and kept for the next clip, for which
    // PlaceBase switches it on again.
    view.base->SetActive(false);
}

void CamAnimClipKeyCallBack::SetPaused(bool paused) {
    // Remembered even without a state, for a clip that is still being loaded.
    isPaused_ = paused;
    if (state_) state_->speed = paused ? 0 : 1;
}

void CamAnimClipKeyCallBack::Sample(float seconds) {
    if (!state_) return;
    state_->time = seconds;
    animation_->Sample();
}

}  // namespace cutscene
