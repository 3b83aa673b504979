#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "object/display/AttachItem.h"
#include "object/features/AnimationEventFeature.h"
#include "object/features/FeatureSlots.h"
#include "object/features/PickFeature.h"
#include "object/tables/ObjectTables.h"

namespace engine {
class Camera;
}
namespace render {
class EffectLODCollectExt;
}

namespace object {

class AttachFeature;

/// A figure in a scene: a character, a monster, a thing. It has one element, which shows its model, and features for
/// all that not every figure needs.
///
/// The registry makes it, gives it its frames and ends it. Everything can be set at once: what needs the model is done
/// when that is there. New figures stay hidden until all that hangs on them at first is there too. After its end
/// nothing does anything any more. Main thread only.
///
/// Its life stands in DisplayObject.cpp, the rest by theme in the other files Display*.cpp.
class DisplayObject : public core::TrackedObject, public std::enable_shared_from_this<DisplayObject> {
    ENGINE_TYPE(DisplayObject);

public:
    using Part = core::eBoneName;
    struct Birth {
        std::uint32_t handle = 0;
        std::shared_ptr<render::DisplayInfo> info;
        DisplayHandlers handlers;
        bool isAttached = false;  ///< it will hang on another
    };
    explicit DisplayObject(Birth birth);
    ~DisplayObject() override;

    // ---- Its life, which the registry leads ----

    /// False where its model can't be shown.
    bool Start();
    virtual bool FrameUpdate(float time, float deltaTime);
    void LateFrameUpdate(float time, float deltaTime);
    /// It was deleted: it lets go of all others, and isn't seen any more.
    void MarkWillDestroy();
    /// Its end has to wait for clothes that are on their way.
    bool IsDelayDestroy() const { return isWaitingForEquip_; }
    void Destroy() override;
    bool bWillDestroy() const { return willDestroy_; }
    /// Its model is there. Effects can end theirs.
    bool IsInited() const { return root_ && root_->IsInited() && root_->GetNode(); }

    /// Another row of the display table. What it wears, carries and does stays. False for an unknown row.
    bool ChangeModel(int displayId);

    std::uint32_t GetDisplayHandle() const { return handle_; }
    int GetDisplayId() const { return displayId_; }
    /// Of the element, 0 without one. Another model has another one.
    std::uint32_t GetElementId() const { return elementId_; }
    const std::shared_ptr<ModelResInfo>& DisplayConfig() const { return model_; }
    const std::shared_ptr<render::DisplayInfo>& GetInfo() const { return info_; }
    const std::shared_ptr<MoveObjectWrapper>& GetRootNode() const { return root_; }
    /// None for a model that isn't animated.
    std::shared_ptr<AnimObjectWrapper> GetAnimRootNode() const {
        return std::dynamic_pointer_cast<AnimObjectWrapper>(root_);
    }
    ObjectFeature* GetFeature(FeatureType slot) const { return features_[static_cast<std::size_t>(slot)].get(); }
    template <class Slot>
    Slot* Get() const {
        return static_cast<Slot*>(GetFeature(Slot::kSlot));
    }
    /// Makes it where there is none. Null where nobody knows how.
    template <class Slot>
    Slot* Ensure() {
        return static_cast<Slot*>(EnsureFeature(Slot::kSlot));
    }

    /// Called with each new model, also with that of ChangeModel. Each handler is kept once.
    void AddOnCreated(CreatedHandler handler);
    void RemoveOnCreated(const CreatedHandler& handler);
    void AddDestroyListener(PendingAction listener);
    void RemoveDestroyListener(const PendingAction& listener);
    const MoveCallback& GetMoveCallback() const { return onMoved_; }

    // ---- Whether it is seen: it is while it is visible, shown and not shielded by the limit ----

    void SetVisible(bool visible);
    /// As it was set, whether or not all of it is there. Also while only the one that it hangs on is invisible.
    bool WantsVisible() const { return wantsVisible_ || wasVisible_; }
    /// As the one that it hangs on was set, once all of that is there.
    void ShowWith(const DisplayObject& mount);
    /// It hangs no more: what hid the other one doesn't hide it.
    void ShowAlone();
    /// All that hangs on it at first is there: from now on it can be seen.
    void Reveal();
    void SetShow(bool show);
    bool IsShow() const { return info_->m_bShow; }
    /// As the one that it hangs on. Who was hidden with that is shown again without it.
    void SetShowWith(bool show);
    /// Also while only the one that it hangs on is hidden.
    bool WantsShow() const { return IsShow() || wasShown_; }
    bool IsVisibleAndShow() const { return root_ && info_->m_bVisible && info_->m_bShow; }
    bool GetDisPlayVisible() const { return IsVisibleAndShow() && !info_->m_bShield; }
    bool IsDisplayReallyShow(bool ignoreVisible) const;
    /// Its renderer is switched on.
    bool IsShowing() const { return root_ && root_->IsShowing(); }
    /// There are too many of its mask.
    void SetMasked(bool masked);
    bool bShield() const { return info_->m_bShield; }
    void SetShield(bool shield);
    void ForceShow();
    /// It counts for the limit of shown objects.
    bool IsCounted() const;
    /// Important objects count too, but are never shielded.
    bool ImportantDisplayObject() const { return isImportant_; }
    void SetImportantDisplayObject(bool important);
    core::WorldType worldType() const { return info_->m_eWorldType; }
    void SetWorldType(core::WorldType world);
    std::uint32_t ROVMask() const { return info_->m_uROVMask; }
    void SetROVMask(std::uint32_t mask);
    /// False for one that hangs on another.
    bool IsRoot() const;
    void SetIsRoot(bool isRoot);
    void SetVIP(bool vip) { isVIP_ = vip; }
    bool IsVIP() const { return isVIP_; }

    // ---- Clothes. Without the feature they give 0 and none. ----

    int ChangeEquipment(const std::string& equipment, int part, bool callsBack);
    int SetEquip(int resourceId, int part, bool callsBack);
    void RemoveEquipment(Part part);
    void RefreshEquipment();
    void SetPartMaterial(Part part, engine::Handle<engine::Material> material);
    void SetPartEffectColor(Part part, int mode, const std::array<engine::Color, 3>& colors);
    bool IsSeparateParts() const;
    /// Its model was changed in place: then nobody else can use it.
    void MarkModelModified() { isModelModified_ = true; }
    /// For changes of its meshes and materials. What features and scripts have painted on the old ones, such as an
    /// outline, is on the new ones too.
    void ChangeParts(const std::function<void()>& change);

    // ---- What hangs on it ----

    bool AttachByInfo(const DisplayAttachInfo& info);
    /// `wholeObject` ends the display object that hangs there, else the last thing with that resource goes.
    bool DetachObject(Part part, const std::string& resource, bool wholeObject = false);
    bool DetachObject(Part part, int resourceId, bool wholeObject = false);
    void DetachSlot(Part part);
    void SetAttachVisible(Part part, const std::string& resource, bool visible);
    void SetAttachVisible(Part part, int resourceId, bool visible);
    void SetAttachVisibleAt(Part part, int index, bool visible);
    void SetPartSyncFlag(Part part, bool follow, int index);
    void SetAttachObjectColor(Part part, const std::string& resource, float red, float green, float blue);
    void ResetAttachObjectColor(Part part, const std::string& resource);
    AttachFeature* GetAttachFeature() const;
    /// 0, with an error in the log, for an unknown name.
    static int GetFeatureResId(const std::string& resource);
    /// The mount point. None where the model has none, or isn't there.
    engine::Node* GetBoneObject(Part part) const { return root_ ? root_->GetPartNode(part) : nullptr; }

    /// The other one follows what this one does, and hangs on it unless `part` is eMax_Bone.
    void AddRefObject(const std::shared_ptr<DisplayObject>& other, Part part, bool flag = true);
    void RemoveRefObject(const std::shared_ptr<DisplayObject>& other);
    bool OnAttachTo(DisplayObject& parent, Part part, bool flag);
    bool OnDetachFrom(std::uint32_t parentHandle);
    void DetachAllPartObjects();
    bool IsAttached() const { return isAttached_; }

    /// All resources that it needs.
    std::vector<int> GetNeededResID() const;
    /// Of its row: the pieces that it wears at first, and what hangs at each place. `whole` is for figures that hang
    /// there, which rows don't have.
    void CollectPartResIds(std::vector<int>* base, std::map<Part, std::vector<int>>* attached,
                           std::map<Part, int>* whole) const;

    // ---- Animations. They give 0 and none, and do nothing, where the model has none. ----

    void PlayAnim(int animation, float fade, bool force, float startTime);
    /// At normal speed. 0 is the model's default.
    void PlayAnimationFromStart(int animation);
    float GetAnimLength(int animation) const;
    /// At least 0.1.
    float GetAnimLifeTime(int animation) const;
    /// Also of the objects that hang on it. Without animations the speed is 1.
    void SetAnimRate(int animation, float rate);
    void SetAnimRateByName(const std::string& animation, float rate);
    void SetAnimationRate(float rate);
    float GetAnimationRate() const;
    void SetRootAnimClip(int eventId);
    void SetAniCullingAlwaysType();
    void SetAniCullingBaseType();
    int GetCurAnimId() const;
    float GetCurAnimTime() const;
    bool IsPlayingAnim(int animation) const;
    void StopAnimation();
    /// Stands still at a moment; the others do so with what hangs on it, and with its reference objects.
    void SampleCurAnim(float time);
    void SamplePartsAnim(float time);
    void SampleRefObjectsAnim(float time);
    void SetCurAnimPercent(float part);
    void SetAnimationPercent(int animation, float part);
    void SetAnimationPercentByName(const std::string& animation, float part);
    /// Off, it stands still, and events wait.
    void SetAnimActiveFlag(bool active);
    void SetPartsAnimActiveFlag(bool active);
    void SetRefObjectsAnimActiveFlag(bool active);

    // ---- Animation events ----

    void SetUseAnimationEventTree(bool use, int treeId);
    int GetAnimEventParam() const;
    void SetAnimEventMode(int mode);
    const AnimEventLeaf* GetCurAniEventLeaf() const;
    float GetAnimationProcess() const;
    void FireEvent(int eventId, const engine::Value& param, const EventCallback& callback, int value);
    /// Also to the objects that hang on it.
    void PassEvent(const std::shared_ptr<AnimEventData>& event);
    void PassEventToBone(Part part, const std::shared_ptr<AnimEventData>& event);
    /// To the things that follow its animations. One that can't is left out.
    void PassEventToAttached(const AnimEventFields& event);
    void RepassLastEvent();
    void ShareEventTreeWithParts();
    void ShareEventTreeWithRefObjects();
    void ReSetEvent();

    // ---- Its place. Directions in degrees, times in seconds. ----

    /// One that stands on the ground stays on it; one that was given a height of its own keeps that. Flat ones take x
    /// and y.
    void SetPos(float x, float z);
    void SetPosXYZ(engine::Vector3 position);
    /// As it was set: seen from what it hangs on, if it does.
    void GetPosValue(engine::Vector3& position) const;
    /// Riders are where their mount stands: the saddle sways with its steps.
    engine::Vector3 GetMapPlace() const;
    /// What it hangs on. None where it isn't there yet.
    std::shared_ptr<DisplayObject> GetMount() const;
    /// Who goes where it is to go: the mount of a rider, else itself.
    std::shared_ptr<DisplayObject> GetWalker();
    void SetHeightOffset(float height);
    void SetDirection(float direction);
    float GetDirection() const;
    engine::Vector3 GetEulerXYZ() const { return info_->m_euler; }
    void SetEuler(engine::Vector3 angles);
    void SetDirectionXYZ(engine::Vector3 angles) { SetEuler(angles); }
    /// To its right.
    engine::Vector3 GetDirectionXYZ() const;

    // ---- Its ways. A rider's mount carries him there, and he hears of the end. On foot he goes on to it. ----

    void MoveTo(engine::Vector3 target, float speed);
    void StopMove();
    void SetMoveSpeed(float speed);
    PathSlot::Path Go(engine::Vector3 target, float speed, float turnTime);
    PathSlot::Path GotoPath(const PathSlot::Path& path, float speed, float turnTime);
    /// Empty while it doesn't follow one.
    const MoveObjectWrapper::Path& GetMovePath();
    /// It got off, and goes on to where it or its rider has sent that one.
    void TakeWayFrom(DisplayObject& walker);
    /// Tells whoever has sent it.
    void OnMoveEnd(engine::Vector3 position, int = 0, const engine::Value& = {});

    void RotateTo(engine::Vector3 point, float time);
    void RotateByDir(engine::Vector3 direction, float time);
    void RotateToDirection(float direction, float time);
    void StopRotate();

    void SetSize(float size) { SetScaleXYZ(engine::kOne * size); }
    float GetSize() const { return info_->m_scale.x; }
    void SetScaleXYZ(engine::Vector3 scale);
    float GetHeadNameHeight() const;
    float GetPathRadius() const;
    void GetScaledOffsetPos(engine::Vector3& position) const;
    float GetViewRadius() const;
    void GetViewCenter(engine::Vector3& position) const;
    void SetBounds(engine::Vector3 center, engine::Vector3 size);
    void SetBox(engine::Vector3 center, engine::Vector3 size);
    /// Flat objects have sizes on the screen.
    virtual bool IsInCameraView() const { return false; }
    virtual void ResizeTo(engine::Vector3 /*size*/, float /*time*/) {}
    virtual engine::Vector3 GetBaseSize() const { return engine::kOne; }
    engine::Vector3 GetDisplaySize() const { return displaySize_; }
    virtual void SetDisplaySize(engine::Vector3 size) { displaySize_ = size; }

    // ---- Its look ----

    void SetColor(std::uint32_t color);
    void SetVecColor(float red, float green, float blue);
    void ResetColor();
    engine::Color GetColor() const;
    bool TrySetColor(engine::Color color);
    void RestoreColor();
    void ForceSetAlpha(float alpha);
    void SetGray(bool gray);
    void SetCastDistortion(bool distortion);
    void SetXRayColor(std::uint32_t color);
    void SetXRayEnable(bool enable);
    virtual void SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width);
    AfterImageSlot::Settings GetAfterImage() const;
    void SetAfterImage(const AfterImageSlot::Settings& settings);
    void ClearAfterImage();
    /// Properties of its shaders. The latest value of each counts for every model that it has.
    void SetPropertyColor(engine::PropertyId id, engine::Color color) { SetProperty(id, color); }
    void SetPropertyValue(engine::PropertyId id, float value) { SetProperty(id, value); }
    void SetPropertyVector4(engine::PropertyId id, engine::Vector4 value) { SetProperty(id, value); }
    bool SetMaterialProperty(const std::string& part, const std::string& property, engine::Vector4 value);
    void SetNodeOptionValue(float flash);
    void SetRenderFlag(int value);
    void MarkNodeOptionsDirty();
    void SetLayer(core::RenderLayer layer);
    /// The material of a suit for one part. Figures that can wear suits know how.
    virtual void ChangeDisplayMaterial(const std::string& /*suit*/, Part /*part*/) {}

    bool CastShadow() const { return info_->m_bCastShadow; }
    void SetCastShadow(bool cast);
    void DisableShadow() { SetCastShadow(false); }
    void SetQualityLevel(int level);
    void SetFakeShadowSize(float size);
    void SetPhotoShadowHeight(float size);
    void SetShadowOverride(ShadowSlot::Override mode);
    void RefreshShadow();
    engine::Vector4 GetShadowVector() const;

    struct HeadLight {
        engine::Vector3 position;  ///< as seen from the model
        engine::Color color = engine::kWhite;
        float range = 0, intensity = 1;
    };
    /// None takes it away.
    void SetHeadSceneLight(const std::optional<HeadLight>& light);
    /// What always faces the camera faces this one.
    void UpdateBillBoardCamera(engine::Camera& camera);
    /// Effects of the model are thinned out where the device is weak.
    void SetUseEffectLod(bool use);

    // ---- Picking ----

    void SetPhysicsEnabled(bool enabled);
    void SetCanPick(bool pick);
    engine::Value PickResultObj() const;
    void SetPickResultObj(engine::Value object);
    int PickWeight() const;
    void SetPickWeight(int weight);
    std::shared_ptr<PickResultItem> PickByRay(const engine::Ray& ray) const;

    // ---- Copies ----

    bool CopyInfoTo(render::DisplayInfo& info) const;
    /// Each feature that both have copies its own state.
    virtual void CopyDisplayStateTo(DisplayObject& target);
    void CopyEquipFrom(const DisplayObject& source);
    void CopyAttachFeatureFrom(const DisplayObject& source);
    void CopyAttachmentsFrom(const DisplayObject& source);

    // ---- For kinds of figures ----

    /// These tell of a piece of clothing and of what hangs on the figure or is taken off.
    virtual void OnEquipLoaded(engine::Node& /*piece*/, int /*part*/) {}
    virtual void OnItemAttached(AttachItem& item);
    virtual void OnItemDetached(AttachItem& /*item*/) {}
    virtual void OnChildObjectAttached(DisplayObject& child);
    virtual void OnChildObjectDetached(DisplayObject& /*child*/) {}

protected:
    /// The features that it has from the start. A kind puts its own classes in first, with AddFeature.
    virtual void CreateFeatures();
    void AddFeature(FeatureType slot, std::unique_ptr<ObjectFeature> feature);
    /// Those that the table of points names for it.
    void AddPoints();
    ObjectFeature* EnsureFeature(FeatureType slot);
    ObjectFeature::Owner OwnerOfFeatures();

private:
    using Listeners = std::vector<PendingAction>;
    bool SetupModel();
    void OnElementCreated(DisplayElement& element, int displayId, const std::shared_ptr<engine::Record>& modelInfo);
    template <class F>
    PathSlot::Path Send(F&& go);
    void SetSender(DisplayObject& sender);
    std::shared_ptr<DisplayObject> GetSent();
    void ReleaseElement();
    void ApplyVisible();
    void ShowItems();
    void CheckShield();
    void SetProperty(engine::PropertyId id, engine::Value value);
    void ApplyProperty(int id, const engine::Value& value);
    void ApplyProperties();
    void ApplyEffectLod();
    void PlaceHeadLight();
    EquipChangedCallback EquipCallback(bool callsBack);
    std::shared_ptr<AnimObjectWrapper> Animated() const { return GetAnimRootNode(); }
    /// Runs it on each display object that hangs on it.
    template <class F>
    void ForEachChild(F&& visit) const;
    template <class F>
    void ForEachRef(F&& visit) const;
    template <class F>
    void ForEachFeature(F&& visit) const;

    std::uint32_t handle_, elementId_ = 0;
    int displayId_;
    std::shared_ptr<render::DisplayInfo> info_;
    std::shared_ptr<ModelResInfo> model_;
    std::shared_ptr<MoveObjectWrapper> root_;
    bool wantsVisible_ = true, isComplete_ = false;  ///< it is visible when both hold
    bool waitsForMount_ = false;                     ///< unless what it hangs on isn't complete
    bool wasVisible_ = false, wasShown_ = false;     ///< until what it hangs on was hidden
    bool isCreated_ = false, isAttached_, willDestroy_ = false, isDestroyed_ = false, isWaitingForEquip_ = false;
    bool isImportant_ = false, isVIP_ = false, isModelModified_ = false, usesEffectLod_ = false;
    std::array<std::unique_ptr<ObjectFeature>, static_cast<std::size_t>(FeatureType::eFT_Max)> features_;
    std::shared_ptr<core::ConditionWatcher> watcher_ = std::make_shared<core::ConditionWatcher>();

    std::vector<CreatedHandler> onCreated_;
    Listeners onDestroyed_;
    MoveCallback onMoved_;
    std::weak_ptr<DisplayObject> sender_;  ///< the rider whose way it goes
    std::map<int, engine::Value> properties_;
    AnimEventFields lastEvent_;
    bool hasLastEvent_ = false;
    std::vector<std::weak_ptr<DisplayObject>> refObjects_;
    engine::Handle<engine::Node> headLight_;
    engine::Vector3 headLightPlace_;
    engine::Handle<render::EffectLODCollectExt> effectLod_;  ///< added to the model's own parts
    engine::Vector3 displaySize_ = engine::kOne;
};

/// Whoever has figures of its own kind for a game registers how they are made; else they are plain display objects.
enum class DisplayObjectKind { eObject3D, eSprite2D, eAnimated2D };
using DisplayObjectMaker = std::shared_ptr<DisplayObject> (*)(DisplayObject::Birth birth);
void RegisterDisplayObject(DisplayObjectKind kind, DisplayObjectMaker make);
std::shared_ptr<DisplayObject> MakeDisplayObject(DisplayObjectKind kind, DisplayObject::Birth birth);

}  // namespace object
