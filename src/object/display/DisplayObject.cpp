/*
 * Carries a figure from its data to its end: it gets an element from the manager, hangs features
 * on it and passes frames, visibility and changes on to both. Start builds the element and the
 * features, and OnElementCreated finishes the work once the model is there. Wishes that come
 * earlier wait in fields such as properties_ and wantsVisible_ until they can be applied.
 * ChangeModel replaces the element and info_ but keeps the features. MarkWillDestroy silences the
 * figure, which may still get frames for its equipment, and Destroy takes everything down.
 */
#include "object/display/DisplayObject.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "object/display/AttachFeature.h"
#include "object/display/ForEach.h"
#include "render/lod/EffectLODCollectExt.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/SceneLights.h"

namespace object {

using core::WorldType;
using render::DisplayInfo;

ENGINE_DEFINE(DisplayObject, core::TrackedObject, "Tessark.ObjectSystem.CoreObject.DisplayObject") {
    type.Method("GetMapPlace", &DisplayObject::GetMapPlace);
}

namespace {

// Indexed by the value of the kind. A place without a maker is null, and MakeDisplayObject then
// builds a plain DisplayObject.
std::array<DisplayObjectMaker, 3> s_displayMakers{};

// Empty handlers and those already in the list are ignored, so a handler added twice is still
// called once.
template <class T>
void AddOnce(std::vector<T>& list, T entry) {
    if (entry && std::ranges::find(list, entry) == list.end()) list.push_back(std::move(entry));
}

}  // namespace

// A second call for the same kind replaces the first maker. A kind outside the array makes at()
// throw.
void RegisterDisplayObject(DisplayObjectKind kind, DisplayObjectMaker make) {
    s_displayMakers.at(static_cast<std::size_t>(kind)) = make;
}
std::shared_ptr<DisplayObject> MakeDisplayObject(DisplayObjectKind kind, DisplayObject::Birth birth) {
    const DisplayObjectMaker make = s_displayMakers.at(static_cast<std::size_t>(kind));
    return make ? make(std::move(birth)) : std::make_shared<DisplayObject>(std::move(birth));
}

// ---- Its beginning ----

DisplayObject::DisplayObject(Birth birth)
    : TrackedObject(birth.info->m_strName),
      handle_(birth.handle),
      displayId_(birth.info->m_nDisplayId),
      info_(std::move(birth.info)),
      model_(std::dynamic_pointer_cast<ModelResInfo>(info_->m_modelInfo)),
      isAttached_(birth.isAttached),
      onMoved_(std::move(birth.handlers.onMoved)) {
    // These two go through the adding methods, which drop empty handlers. onMoved_ is a single
    // callback and is kept as given.
    AddOnCreated(std::move(birth.handlers.onCreated));
    AddDestroyListener(std::move(birth.handlers.onDestroyed));
}

// In a destructor the derived part is already gone, so this names the version of this class. A
// subclass that has more to end needs Destroy called before.
DisplayObject::~DisplayObject() {
    if (!isDestroyed_) DisplayObject::Destroy();
}

// Must run after the constructor, once a shared_ptr owns the figure, because OnElementCreated
// calls shared_from_this. On false there is no element and there are no new features.
bool DisplayObject::Start() {
    if (!SetupModel()) return false;
    CreateFeatures();
    // Every feature exists before the first Init, so an Init can find the others.
    ForEachFeature([](ObjectFeature& feature) { feature.Init(); });
    SetPhysicsEnabled(true);
    return true;
}

bool DisplayObject::SetupModel() {
    // ChangeModel comes through here too, with a figure that was already complete.
    isCreated_ = isComplete_ = false;
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // model_ is also null when the info held a model of another type, because the constructor
    // casts it.
    if (!model_ || !objects) {
        engine::Log::Error("错误的 display ID---" + std::to_string(displayId_));
        return false;
    }
    // The info is filled before the element is asked for, since the manager gets it along with the
    // request. A model scale of 1.5 becomes (1.5, 1.5, 1.5), and an event tree id of 0 means that
    // no tree is used.
    DisplayInfo& info = *info_;
    info.m_uResID = model_->modelResId;
    info.m_boundsCenter = model_->boundsCenter;
    info.m_boundsSize = model_->boundsMax - model_->boundsMin;
    info.m_colliderMin = model_->boundsMin;
    info.m_colliderMax = model_->boundsMax;
    info.m_nDisplayFlag = model_->displayParam;
    info.m_nAnimEventTreeId = model_->animEventTreeId;
    info.m_bUseAnimEventTree = model_->animEventTreeId > 0;
    info.m_bCastShadow = model_->hasShadow;
    info.m_scale = engine::kOne * model_->scale;
    info.m_bVisible = false;  // until all that hangs on it is there
    elementId_ = objects->CreateFrameworkObject({this, &DisplayObject::OnElementCreated}, info_);
    root_ = std::dynamic_pointer_cast<MoveObjectWrapper>(objects->GetFrameworkObject(elementId_, info.m_bMapFlag));
    // The cast fails for an element of another type as well. That one still exists under
    // elementId_, so it has to be given back.
    if (!root_) {
        ReleaseElement();
        return false;
    }
    root_->SetHeightOffset(model_->heightOffset);
    root_->SetImportObjectWrapper(isImportant_);
    if (isAttached_) root_->SetIsPart();
    root_->SetMoveCallbacks({this, &DisplayObject::OnMoveEnd});
    // A hit on the element leads back to the figure through this id.
    root_->GetPickResult()->m_uPickId = handle_;
    return true;
}

ObjectFeature::Owner DisplayObject::OwnerOfFeatures() {
    return {.object = this, .handle = root_, .model = model_, .watcher = watcher_};
}

// A filled slot keeps its feature and the new one is discarded, so pointers to the old one stay
// valid.
void DisplayObject::AddFeature(FeatureType slot, std::unique_ptr<ObjectFeature> feature) {
    std::unique_ptr<ObjectFeature>& place = features_[static_cast<std::size_t>(slot)];
    if (place || !feature) return;
    place = std::move(feature);
    place->Important = isImportant_;
}

void DisplayObject::CreateFeatures() {
    using enum FeatureType;
    // Only empty slots are filled, so ChangeModel can call this again and get just what is
    // missing.
    for (FeatureType slot : {eFT_Colorful, eFT_Attach, eFT_FindPath, eFT_Physics, eFT_Shadow, eFT_AferImage})
        if (!GetFeature(slot)) AddFeature(slot, MakeFeature(slot, OwnerOfFeatures()));
    auto addIf = [this](bool wanted, FeatureType slot) {
        if (wanted && !GetFeature(slot)) AddFeature(slot, MakeFeature(slot, OwnerOfFeatures()));
    };
    // These depend on the model: one needs an event tree, the other default parts.
    addIf(info_->m_bUseAnimEventTree, eFT_AnimationEvent);
    addIf(model_->HasDefaultParts(), eFT_EquitManager);
    AddPoints();
}

void DisplayObject::AddPoints() {
    const auto points = TableOf<VirtualPointTable>();
    const auto own = points ? points->GetPointInfo(displayId_) : nullptr;
    if (own && own->CountEnabled() > 0 && !Get<PointSlot>())
        AddFeature(FeatureType::eFT_VP, MakeFeature(FeatureType::eFT_VP, OwnerOfFeatures()));
}

// Brings a late feature up to the others: Init at once, and OnCreated too if the model is already
// there. If it isn't, OnElementCreated makes that call later. A destroyed figure gets no new
// features.
ObjectFeature* DisplayObject::EnsureFeature(FeatureType slot) {
    if (ObjectFeature* feature = GetFeature(slot); feature || isDestroyed_) return feature;
    AddFeature(slot, MakeFeature(slot, OwnerOfFeatures()));
    ObjectFeature* feature = GetFeature(slot);
    if (!feature) return nullptr;
    feature->Init();
    if (IsInited() && isCreated_)
        feature->OnCreated();
    else if (isCreated_)
        engine::Log::Error("the model of display object " + std::to_string(handle_) + " has ended itself");
    return feature;
}

void DisplayObject::OnElementCreated(DisplayElement&, int, const std::shared_ptr<engine::Record>&) {
    // A handler may drop the last reference to this figure; this one keeps it alive to the end of
    // the method.
    const auto keep = shared_from_this();
    const int displayId = displayId_;
    // Runs over a copy, because handlers may add or remove handlers. Once one of them has marked
    // the figure for its end, the rest are skipped.
    for (const CreatedHandler& handler : std::vector(onCreated_))
        if (!willDestroy_)
            engine::Guard("what follows the making of a figure",
                          [&] { handler(*this, info_->m_nUserValue, info_->m_userObject); });
    // A handler may have changed the model as well. The display id then differs, and the new
    // element reports on its own.
    if (willDestroy_ || isDestroyed_ || displayId != displayId_) return;
    ForEachFeature([](ObjectFeature& feature) { feature.OnCreated(); });
    root_->SetWorldType(info_->m_eWorldType);
    PlaceHeadLight();
    // Set after the features have had their OnCreated. A feature that a handler above creates gets
    // only Init, and then OnCreated from the loop; with the flag set earlier it would get
    // OnCreated twice.
    isCreated_ = true;
    ApplyEffectLod();
    ApplyProperties();
    // With an attach feature the figure stays hidden at this point, since its parts may not be
    // there yet.
    if (!GetAttachFeature()) Reveal();
}

// ---- Its frames ----

bool DisplayObject::FrameUpdate(float time, float deltaTime) {
    // A figure marked for its end does nothing more, unless its equipment is still loading.
    if (willDestroy_ && !isWaitingForEquip_) return true;
    // False means that the element or its node is gone.
    if (!root_ || !root_->GetNode()) {
        isWaitingForEquip_ = false;
        return false;
    }
    // In this phase only the equipment gets frames. It ends when the equipment has finished
    // loading or no longer exists.
    if (isWaitingForEquip_) {
        auto* equip = Get<EquipSlot>();
        if (equip) equip->Update(time, deltaTime);
        if (!equip || equip->TryFinishLoading()) isWaitingForEquip_ = false;
        return true;
    }
    watcher_->Poll();
    ForEachFeature([&](ObjectFeature& feature) { feature.Update(time, deltaTime); });
    return true;
}

void DisplayObject::LateFrameUpdate(float time, float deltaTime) {
    if (willDestroy_ || !root_ || !root_->GetNode()) return;
    if (auto* shadow = Get<ShadowSlot>()) shadow->LateUpdate(time, deltaTime);
    if (auto* points = Get<PointSlot>()) points->LateUpdate(time, deltaTime);
}

// ---- Another model ----

bool DisplayObject::ChangeModel(int displayId) {
    if (displayId == displayId_) return true;
    const auto table = TableOf<DisplayConfigTable>();
    const std::shared_ptr<ModelResInfo> model = table ? table->GetInfo(displayId) : nullptr;
    // All that can be refused is checked before anything is touched, so up to here a failure
    // leaves the figure with its old model.
    if (!model || !root_ || willDestroy_) return false;
    // Read now, because the old element is about to go.
    const bool wasActive = root_->IsActive(), hadPhysics = Get<PickFeature>();
    displayId_ = displayId;
    ForEachFeature([displayId](ObjectFeature& feature) { feature.OnDisplayChanged(displayId); });

    // Only the settings and the figure's own state are carried over. SetupModel fills in what
    // belongs to the model.
    auto next = DisplayInfo::Take();
    static_cast<render::DisplaySettings&>(*next) = *info_;
    static_cast<render::DisplayOwnState&>(*next) = *info_;
    next->m_nDisplayId = displayId;
    next->m_modelInfo = model;
    // The features point to the old element until SetHandle below, so it is kept alive until then.
    const std::shared_ptr<MoveObjectWrapper> before = root_;
    const PickResultItem picked = *root_->GetPickResult();
    auto motion = root_->TakeMotion();
    // Has to come before info_ and isModelModified_ are replaced, since the release reads the
    // values that belong to the old element.
    ReleaseElement();
    info_ = std::move(next);
    model_ = model;
    isModelModified_ = false;
    // There is no element now, but SetShield also writes to info_, so the new element can start
    // with the right value.
    CheckShield();
    if (!SetupModel()) return false;
    root_->SetMotion(std::move(motion));
    root_->SetActive(wasActive);
    // The new element has a new id, and the look target is held by id.
    if (isVIP_) DisplayObjectManager::Instance->SetLookTargetId(elementId_);
    *root_->GetPickResult() = picked;
    ForEachFeature([this](ObjectFeature& feature) { feature.SetHandle(root_, model_); });
    watcher_->Reset();
    // What the new model needs beside that.
    std::vector<ObjectFeature*> known;
    // The features that were there have had their Init already. They are noted so that only the
    // ones CreateFeatures adds get it below.
    ForEachFeature([&](ObjectFeature& feature) { known.push_back(&feature); });
    CreateFeatures();
    // CreateFeatures fills the physics slot whenever it is empty, so physics that was off has to
    // be removed again.
    if (!hadPhysics) SetPhysicsEnabled(false);
    ForEachFeature([&](ObjectFeature& feature) {
        if (std::ranges::find(known, &feature) == known.end()) feature.Init();
    });
    return true;
}

// ---- Its end ----

void DisplayObject::MarkWillDestroy() {
    // Only the first call has an effect.
    if (std::exchange(willDestroy_, true)) return;
    if (isAttached_)
        engine::Log::Error("被挂接的形象不能直接销毁，需要先detach再去销毁， 形象资源名= " +
                           (model_ ? model_->modelName : ""));
    ForEachFeature([](ObjectFeature& feature) { feature.Deactivate(); });
    if (!root_) return;
    root_->ClearCreateCallback();  // its handle may be somebody else's from now on
    root_->ClearMoveCallbacks();
    root_->SetActive(false);
    auto* equip = Get<EquipSlot>();
    if (!equip || !root_->IsInited()) return;
    // The equipment is refreshed once more before the end, and the figure may then wait in
    // FrameUpdate until it has loaded.
    equip->RefreshAllParts();
    isWaitingForEquip_ = isCreated_;  // before that it doesn't wear any
}

// Serves a failed setup, a change of model and the end alike, so it copes with a missing element,
// light or manager.
void DisplayObject::ReleaseElement() {
    engine::DestroyImmediate(effectLod_);
    if (root_) {
        root_->ClearCreateCallback();
        root_->ClearMoveCallbacks();
    }
    // The light is taken off the node before the element goes, so that it doesn't go with it.
    if (headLight_) {  // it waits for the next model
        headLight_->SetActive(false);
        headLight_->GetTransform().SetParent(nullptr, false);
    }
    root_ = nullptr;
    // The id is cleared before the release, so a second call can't give the same element back
    // twice.
    const std::uint32_t id = std::exchange(elementId_, 0);
    if (id != 0 && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->ReleaseFrameworkObject(id, info_->m_bMapFlag, !isModelModified_);
}

void DisplayObject::Destroy() {
    if (std::exchange(isDestroyed_, true)) return engine::Log::Error("display对象被重复删除");
    willDestroy_ = true;
    isWaitingForEquip_ = false;
    // The listeners run first, while features and element are still there. The list is emptied
    // beforehand, so a listener that adds or removes others doesn't disturb the loop.
    for (const PendingAction& listener : std::exchange(onDestroyed_, {}))
        engine::Guard("what follows the end of a figure", [&] { listener(*this); });
    watcher_->Destroy();
    // The features end before the element they work on, and each in its own guard, apart from the
    // others.
    for (std::unique_ptr<ObjectFeature>& feature : features_) {
        if (feature) engine::Guard("the end of a feature", [&] { feature->Destroy(); });
        feature = nullptr;
    }
    onCreated_.clear();
    refObjects_.clear();
    properties_.clear();
    lastEvent_ = {};
    // There is no next model to wait for, so the light is destroyed here and not just taken off.
    if (headLight_) engine::DestroyImmediate(headLight_);
    ReleaseElement();
    TrackedObject::Destroy();
}

// ---- Listeners ----

void DisplayObject::AddOnCreated(CreatedHandler handler) {
    AddOnce(onCreated_, std::move(handler));
}
void DisplayObject::RemoveOnCreated(const CreatedHandler& handler) {
    std::erase(onCreated_, handler);
}
void DisplayObject::AddDestroyListener(PendingAction listener) {
    AddOnce(onDestroyed_, std::move(listener));
}
void DisplayObject::RemoveDestroyListener(const PendingAction& listener) {
    std::erase(onDestroyed_, listener);
}

void DisplayObject::OnMoveEnd(engine::Vector3 position, int, const engine::Value&) {
    // The sender counts for one move only. If it is unset or no longer exists, the figure reports
    // the move as its own.
    const std::shared_ptr<DisplayObject> rider = std::exchange(sender_, {}).lock();
    const DisplayObject& sender = rider ? *rider : *this;
    // The callback and the info are held locally, because the callback may change the model or end
    // the figure while it runs.
    const MoveCallback callback = sender.onMoved_;
    const std::shared_ptr<DisplayInfo> info = sender.info_;
    callback(position, info->m_nUserValue, info->m_userObject);
}

// ---- Whether it is seen ----

void DisplayObject::CheckShield() {
    if (!willDestroy_ && DisplayObjectManager::Instance) DisplayObjectManager::Instance->CheckShield(*this);
}

// Attached figures, those about to end and those outside eTrueWorld don't count.
bool DisplayObject::IsCounted() const {
    return !isAttached_ && !willDestroy_ && info_->m_eWorldType == WorldType::eTrueWorld && IsVisibleAndShow();
}

// A direct wish replaces what ShowWith had remembered.
void DisplayObject::SetVisible(bool visible) {
    wantsVisible_ = visible;
    wasVisible_ = false;
    ApplyVisible();
}

// Takes over the visibility of the mount. If a visible figure gets on a hidden mount, it is hidden
// and wasVisible_ keeps its own wish.
void DisplayObject::ShowWith(const DisplayObject& mount) {
    waitsForMount_ = !mount.isComplete_ || mount.waitsForMount_;
    // Worked out before SetVisible, which clears wasVisible_, and stored again after it.
    const bool wasVisible = !mount.wantsVisible_ && WantsVisible();
    SetVisible(mount.wantsVisible_);
    wasVisible_ = wasVisible;
}
// Lifts what the mount had imposed: shield, mask and the waiting. The wish to be visible isn't
// changed.
void DisplayObject::ShowAlone() {
    SetShield(false);
    SetMasked(false);
    if (std::exchange(waitsForMount_, false)) ApplyVisible();
}

void DisplayObject::Reveal() {
    isComplete_ = true;
    ApplyVisible();
}

void DisplayObject::ApplyVisible() {
    if (!root_) return;
    // All three must hold: a figure that is wanted but not complete, or whose mount isn't ready,
    // stays hidden.
    root_->SetVisible(wantsVisible_ && isComplete_ && !waitsForMount_);
    CheckShield();
    ShowItems();
    // ShowWith leads back to this method in the child, so the whole tree below follows.
    ForEachChild([this](DisplayObject& child) { child.ShowWith(*this); });
}

void DisplayObject::ShowItems() {
    // Needs root_; both callers check it first.
    const bool isSeen = info_->m_bVisible && !root_->IsMasked();
    if (const AttachFeature* attached = GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) item->SetOwnerVisible(isSeen);
}

void DisplayObject::SetShow(bool show) {
    wasShown_ = false;
    if (!root_) return;
    root_->SetShow(show);
    CheckShield();
    if (const AttachFeature* attached = GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) item->SetShow(show);
    ForEachChild([show](DisplayObject& child) { child.SetShowWith(show); });
    for (FeatureType slot : {FeatureType::eFT_VP, FeatureType::eFT_Shadow})
        if (ObjectFeature* feature = GetFeature(slot)) feature->SetShow(show);
}

void DisplayObject::SetShowWith(bool show) {
    // The same pattern as in ShowWith: the figure's own wish is read before SetShow clears it.
    const bool wasShown = !show && WantsShow();
    SetShow(show);
    wasShown_ = wasShown;
}

// Ignoring visibility leaves the other two conditions in force: the figure must be shown and not
// shielded.
bool DisplayObject::IsDisplayReallyShow(bool ignoreVisible) const {
    return root_ && (ignoreVisible || info_->m_bVisible) && info_->m_bShow && !info_->m_bShield;
}

void DisplayObject::SetShield(bool shield) {
    info_->m_bShield = shield;  // also between two models
    if (root_) root_->SetShield(shield);
    if (auto* shadow = Get<ShadowSlot>(); shadow && DisplayObjectManager::s_bShieldHidesShadow)
        shadow->SetShadowOverride(shield ? ShadowSlot::Override::eFake : ShadowSlot::Override::eNone);
    if (const AttachFeature* attached = GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) item->SetShield(shield);
    ForEachChild([shield](DisplayObject& child) { child.SetShield(shield); });
}

void DisplayObject::SetMasked(bool masked) {
    // An unchanged mask ends the call here, and the children aren't visited either.
    if (!root_ || root_->IsMasked() == masked) return;
    root_->SetMasked(masked);
    ShowItems();
    if (auto* shadow = Get<ShadowSlot>()) shadow->LateUpdate(0, 0);  // masked figures get no frames
    ForEachChild([masked](DisplayObject& child) { child.SetMasked(masked); });
}

void DisplayObject::ForceShow() {
    if (!willDestroy_ && DisplayObjectManager::Instance) DisplayObjectManager::Instance->ForceUnShield(*this);
}

void DisplayObject::SetImportantDisplayObject(bool important) {
    // Kept in the field as well, because SetupModel and AddFeature read it for later elements and
    // features.
    isImportant_ = important;
    ForEachFeature([important](ObjectFeature& feature) { feature.Important = important; });
    if (root_) root_->SetImportObjectWrapper(important);
    CheckShield();
}

void DisplayObject::SetWorldType(WorldType world) {
    // The comparison needs the old value, so info_ is updated afterwards. That happens without an
    // element too, and OnElementCreated hands the value on.
    if (root_ && world != info_->m_eWorldType) root_->SetWorldType(world);
    info_->m_eWorldType = world;
    CheckShield();
}

void DisplayObject::SetROVMask(std::uint32_t mask) {
    if (root_) root_->SetROVMask(mask);
}

bool DisplayObject::IsRoot() const {
    return root_ && root_->GetOption() && root_->GetOption()->IsRoot();
}
void DisplayObject::SetIsRoot(bool isRoot) {
    if (root_ && root_->GetOption()) root_->GetOption()->SetIsRoot(isRoot);
}

// ---- Parts of the model that are no features ----

void DisplayObject::SetProperty(engine::PropertyId id, engine::Value value) {
    if (isDestroyed_) return;
    // Stored in any case, with one value for each id. Before the model is there nothing is
    // applied, and OnElementCreated writes them all later.
    properties_[id.Number()] = value;
    if (IsInited()) ApplyProperty(id.Number(), value);
}

void DisplayObject::ApplyProperty(int id, const engine::Value& value) {
    render::GameObjectOption* option = root_ ? root_->GetOption() : nullptr;
    if (!option) return;
    const engine::Vector4 numbers = value.AsVector();
    // The form of the value picks the setter: a number goes in as float, a colour as colour and
    // everything else as a vector.
    if (value.IsNumber())
        option->SetPropertyValue(id, static_cast<float>(value.AsNumber()));
    else if (value.VectorForm() == engine::Value::Form::Color)
        option->SetPropertyColor(id, {numbers.x, numbers.y, numbers.z, numbers.w});
    else
        option->SetPropertyVector(id, numbers);
}

void DisplayObject::ApplyProperties() {
    for (const auto& [id, value] : properties_) ApplyProperty(id, value);
    root_->ApplyAlpha();  // colours have an alpha too
}

// Before the model is there only the wish is kept; OnElementCreated applies it.
void DisplayObject::SetUseEffectLod(bool use) {
    usesEffectLod_ = use;
    if (isCreated_) ApplyEffectLod();
}

void DisplayObject::ApplyEffectLod() {
    engine::Node* node = root_ ? root_->GetNode() : nullptr;
    if (!node) return;
    auto* collector = node->GetComponent<render::EffectLODCollectExt>();
    // effectLod_ is set only for a collector added here. One that came with the node isn't
    // recorded, so ReleaseElement doesn't destroy it.
    if (!collector && usesEffectLod_) effectLod_ = collector = node->AddComponent<render::EffectLODCollectExt>();
    // Switching off makes the collector ignore the LOD and doesn't remove it, so it can be
    // switched on again.
    if (collector) collector->SetIgnoreLod(!usesEffectLod_);
}

void DisplayObject::SetHeadSceneLight(const std::optional<HeadLight>& light) {
    // An empty value removes the light. This stands before the test for a destroyed figure, so
    // removing works even then.
    if (!light) {
        if (headLight_) engine::DestroyImmediate(headLight_);
        headLight_ = {};
        return;
    }
    if (isDestroyed_) return;
    if (!headLight_) {
        // Inactive at first, so it gives no light before PlaceHeadLight has put it on a model.
        headLight_ = engine::Create<engine::Node>("HeadSceneLight");
        headLight_->SetActive(false);
    }
    headLightPlace_ = light->position;
    auto* lamp = headLight_->GetOrAddComponent<render::SceneLightInfo>();
    lamp->LightColor = light->color;
    lamp->LightRange = light->range;
    lamp->LightIntensity = light->intensity;
    PlaceHeadLight();
}

// Called both when the light is set and when the model is there; whichever comes second does the
// placing. The position is relative to the node of the model, so the light moves with it.
void DisplayObject::PlaceHeadLight() {
    if (!headLight_ || !IsInited()) return;
    headLight_->GetTransform().SetParent(&root_->GetNode()->GetTransform(), false);
    headLight_->GetTransform().SetLocalPosition(headLightPlace_);
    headLight_->SetActive(true);
}

}  // namespace object
