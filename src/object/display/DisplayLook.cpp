// Size and look of a figure: most of it goes on to its element or to a feature.
#include "engine/scene/Node.h"
#include "object/display/ForEach.h"
#include "render/billboards/BillBoardBehaviour.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/SceneLights.h"

namespace object {

using engine::Vector3;

// ---- Its size ----

void DisplayObject::SetScaleXYZ(Vector3 scale) {
    if (!root_) return;
    root_->SetScale(scale);
    // Attached items don't take the scale from root_ here, so each is told separately. Those in
    // the list that aren't attached yet are passed over.
    if (const AttachFeature* attached = GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone))
            if (item->IsAttached()) item->ApplyOwnerScale(scale);
}
// The height is given as the model has it, without GetSize(), unlike the radii below. Without a
// model it is 2, so that a name still stands above the ground.
float DisplayObject::GetHeadNameHeight() const {
    return model_ ? model_->headNameHeight : 2;
}
// The model's half width grows with the figure: a half width of 0.5 at size 2 gives a radius of 1.
float DisplayObject::GetPathRadius() const {
    return model_ ? GetSize() * model_->boundsHalfWidth : 0;
}
float DisplayObject::GetViewRadius() const {
    return model_ ? GetSize() * model_->boxHalfWidth : 0;
}
// The position stays as the caller left it when the element or the model is missing, so it needs a
// sensible value beforehand. A figure at (10, 0, 5) with centre (0, 1, 0) and size 2 gives (10, 2,
// 5).
void DisplayObject::GetScaledOffsetPos(Vector3& position) const {
    if (root_ && model_) position = info_->m_pos + model_->boundsCenter * GetSize();
}
void DisplayObject::GetViewCenter(Vector3& position) const {
    if (root_ && model_) position = info_->m_pos + model_->boxCenter * GetSize();
}
// The bounds are also the collider of the element, so both are changed together. SetBox changes
// the model alone.
void DisplayObject::SetBounds(Vector3 center, Vector3 size) {
    if (root_) root_->SetColliderBox(center, size);
    if (model_) model_->SetBoundsByCenterSize(center, size);
}
void DisplayObject::SetBox(Vector3 center, Vector3 size) {
    if (model_) model_->SetBoxByCenterSize(center, size);
}

// ---- Its look ----

void DisplayObject::SetColor(std::uint32_t color) {
    // The colour methods only look the feature up: without it a colour is dropped and GetColor
    // answers white. The effects further down, such as gray or outline, create theirs on first
    // use.
    if (auto* feature = Get<ColorSlot>()) feature->SetColor(color);
}
void DisplayObject::SetVecColor(float red, float green, float blue) {
    if (auto* feature = Get<ColorSlot>()) feature->SetVecColor(red, green, blue);
}
void DisplayObject::ResetColor() {
    if (auto* feature = Get<ColorSlot>()) feature->ResetColor();
}
engine::Color DisplayObject::GetColor() const {
    const auto* feature = Get<ColorSlot>();
    return feature ? feature->GetColor() : engine::kWhite;
}
bool DisplayObject::TrySetColor(engine::Color color) {
    auto* feature = Get<ColorSlot>();
    return feature && feature->TrySetColor(color);
}
void DisplayObject::RestoreColor() {
    if (auto* feature = Get<ColorSlot>()) feature->RestoreColor();
}
void DisplayObject::ForceSetAlpha(float alpha) {
    if (!root_) return;
    const auto change = [&] { root_->ForceSetAlpha(alpha); };
    // Crossing 1 in either direction changes shaders. From 1 to 0.5 the change has to go through
    // ChangeParts; from 0.5 to 0.3 it is applied directly. The old alpha must be read before the
    // change overwrites it.
    const bool getsOtherShaders = (alpha < 1) != (info_->m_fAlpha < 1);
    getsOtherShaders ? ChangeParts(change) : change();
}

void DisplayObject::SetGray(bool gray) {
    if (auto* feature = Ensure<GraySlot>()) feature->SetCastGray(gray);
}
void DisplayObject::SetCastDistortion(bool distortion) {
    if (auto* feature = Ensure<DistortionSlot>()) feature->SetCastDistortion(distortion);
}
void DisplayObject::SetXRayColor(std::uint32_t color) {
    if (auto* feature = Ensure<XRaySlot>()) feature->SetXRayColor(color);
}
void DisplayObject::SetXRayEnable(bool enable) {
    // Switching goes through ChangeParts because it exchanges shaders, while a new colour can be
    // set on the feature directly.
    if (auto* feature = Ensure<XRaySlot>()) ChangeParts([=] { feature->SetXRayEnable(enable); });
}
void DisplayObject::SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) {
    if (auto* feature = Ensure<OutlineSlot>()) feature->SetCastOutline(mode, color1, color2, width);
}

AfterImageSlot::Settings DisplayObject::GetAfterImage() const {
    const auto* feature = Get<AfterImageSlot>();
    return feature ? feature->GetSettings() : AfterImageSlot::Settings();
}
void DisplayObject::SetAfterImage(const AfterImageSlot::Settings& settings) {
    if (auto* feature = Ensure<AfterImageSlot>()) feature->SetSettings(settings);
}
void DisplayObject::ClearAfterImage() {
    if (auto* feature = Get<AfterImageSlot>()) feature->Clear();
}

// Takes the outline, the X-ray and the transparency off, runs the change on what lies beneath, and
// then puts them back. A change made with them still on would meet their shaders and not those of
// the model.
void DisplayObject::ChangeParts(const std::function<void()>& change) {
    // Before the model is there nothing has to be taken off, so the change runs alone.
    const render::GameObjectOption* option = IsInited() ? root_->GetOption() : nullptr;
    if (!option) return change();
    // Each of these hides the shader that was there before it.
    if (option->IsOutline()) root_->SetCastOutline(false, {});
    if (auto* xRay = Get<XRaySlot>()) xRay->TakeOff();
    // This tests the alpha from before the change; ApplyAlpha below works with the one the change
    // leaves behind.
    if (info_->m_fAlpha < 1) root_->MakeSolid();
    change();
    root_->ApplyAlpha();
    // OnCreated puts a look on as it does for a new model. Only features that exist are asked, so
    // none is added here.
    for (FeatureType slot : {FeatureType::eFT_Outline, FeatureType::eFT_XRay})
        if (ObjectFeature* look = GetFeature(slot)) look->OnCreated();
    // The stored properties are written again, since the shaders may have been exchanged under
    // them.
    ApplyProperties();
    RefreshShadow();
}

bool DisplayObject::SetMaterialProperty(const std::string& part, const std::string& property, engine::Vector4 value) {
    return root_ && root_->SetMaterialProperty(part, property, value);
}
void DisplayObject::SetNodeOptionValue(float flash) {
    if (root_) root_->SetOptionFloat(flash);
}
void DisplayObject::SetRenderFlag(int value) {
    if (root_) root_->SetRenderParam(value);
}
void DisplayObject::MarkNodeOptionsDirty() {
    if (auto* feature = Ensure<OptionNotifyFeature>()) feature->MarkPending();
}
void DisplayObject::SetLayer(core::RenderLayer layer) {
    if (root_) root_->SetLayer(layer);
}

// ---- Its shadow ----

void DisplayObject::SetCastShadow(bool cast) {
    // The element and the shadow feature each have their own switch, and both have to agree.
    if (root_) root_->SetCastShadow(cast);
    if (auto* shadow = Get<ShadowSlot>()) shadow->SetShow(cast);
}
void DisplayObject::SetQualityLevel(int level) {
    if (auto* shadow = Get<ShadowSlot>()) shadow->SetQualityLevel(level);
}
void DisplayObject::SetFakeShadowSize(float size) {
    if (auto* shadow = Get<ShadowSlot>()) shadow->SetFakeShadowSize(size);
}
void DisplayObject::SetPhotoShadowHeight(float size) {
    if (auto* shadow = Get<ShadowSlot>()) shadow->SetShadowSize(size);
}
// SetShield may set the override as well, so the mode given here lasts only until the next such
// call.
void DisplayObject::SetShadowOverride(ShadowSlot::Override mode) {
    if (auto* shadow = Get<ShadowSlot>()) shadow->SetShadowOverride(mode);
}
void DisplayObject::RefreshShadow() {
    // A hidden figure gets its shadow disabled and not refreshed, so a call from ChangeParts can't
    // bring it back.
    if (auto* shadow = Get<ShadowSlot>()) IsShow() ? shadow->RefreshShadow() : shadow->Disable();
}
engine::Vector4 DisplayObject::GetShadowVector() const {
    const auto* shadow = Get<ShadowSlot>();
    return shadow ? shadow->GetShadowParam() : ShadowSlot::s_defaultParam;
}

// ---- The camera, and picking ----

void DisplayObject::UpdateBillBoardCamera(engine::Camera& camera) {
    if (!IsInited()) return;
    auto face = [&camera](const engine::Node& node) {
        for (render::BillBoardBehaviour* board : node.GetComponentsInChildren<render::BillBoardBehaviour>(true))
            board->SetBillboardCamera(&camera, true);
    };
    face(*root_->GetNode());
    // The points are searched besides the node of the model. Their list may hold empty entries.
    if (const auto* points = Get<PointSlot>())
        for (const engine::Node* point : points->GetPoints())
            if (point) face(*point);
}

// Switching off removes the feature altogether. Its result object and weight go with it, the
// getters then answer with their defaults, and switching on again starts with a new feature.
void DisplayObject::SetPhysicsEnabled(bool enabled) {
    if (enabled) {
        if (auto* pick = Ensure<PickFeature>()) pick->SetPickFlag(true);
        return;
    }
    // A reference to the slot, so that clearing it below empties the place in features_ and a
    // later Ensure can fill it.
    std::unique_ptr<ObjectFeature>& place = features_[static_cast<std::size_t>(FeatureType::eFT_Physics)];
    if (!place) return;
    static_cast<PickFeature&>(*place).SetPickFlag(false);
    place->Destroy();
    place = nullptr;
}
// This leaves the feature in place, unlike SetPhysicsEnabled. PickByRay needs both: the feature
// and m_bRayPick.
void DisplayObject::SetCanPick(bool pick) {
    if (root_) root_->SetRayPick(pick);
}
engine::Value DisplayObject::PickResultObj() const {
    const auto* pick = Get<PickFeature>();
    return pick ? pick->PickResultObj() : engine::Value();
}
void DisplayObject::SetPickResultObj(engine::Value object) {
    if (auto* pick = Get<PickFeature>()) pick->SetPickResultObj(std::move(object));
}
int DisplayObject::PickWeight() const {
    const auto* pick = Get<PickFeature>();
    return pick ? pick->PickWeight() : 0;
}
void DisplayObject::SetPickWeight(int weight) {
    if (auto* pick = Get<PickFeature>()) pick->SetPickWeight(weight);
}
std::shared_ptr<PickResultItem> DisplayObject::PickByRay(const engine::Ray& ray) const {
    const auto* pick = Get<PickFeature>();
    return pick && info_->m_bRayPick ? pick->PickByRay(ray) : nullptr;
}

// ---- Copies ----

bool DisplayObject::CopyInfoTo(render::DisplayInfo& info) const {
    if (isDestroyed_) return false;
    info_->CopyTo(&info, false);
    return true;
}

// The target has to have its features already: state is copied only between slots that are filled
// on both sides, and the loop creates none.
void DisplayObject::CopyDisplayStateTo(DisplayObject& target) {
    target.onDestroyed_ = onDestroyed_;
    target.refObjects_ = refObjects_;
    target.lastEvent_ = lastEvent_;
    // The copy can still repass the event, but without calling the listeners of the original a
    // second time.
    target.lastEvent_.Callback = target.lastEvent_.DoneCallback = {};
    target.hasLastEvent_ = hasLastEvent_;
    for (std::size_t slot = 0; slot < features_.size(); ++slot)
        if (features_[slot] && target.features_[slot]) features_[slot]->CopyTo(target.features_[slot].get(), false);
    target.displaySize_ = displaySize_;
    // The node of the light isn't shared. Its values are read from the lamp, and the target builds
    // a light of its own from them.
    if (headLight_)
        if (const auto* lamp = headLight_->GetComponent<render::SceneLightInfo>())
            target.SetHeadSceneLight(
                HeadLight{headLightPlace_, lamp->LightColor, lamp->LightRange, lamp->LightIntensity});
    for (const auto& [id, value] : properties_) target.SetProperty(id, value);
    // The loop above can't carry over a missing feature, so physics that is off here is switched
    // off there explicitly.
    if (!Get<PickFeature>()) target.SetPhysicsEnabled(false);
    target.SetImportantDisplayObject(isImportant_);
    target.SetVisible(WantsVisible());  // it hangs on nobody
    target.SetShow(WantsShow());
}

void DisplayObject::CopyEquipFrom(const DisplayObject& source) {
    auto* equip = Ensure<EquipSlot>();
    if (const auto* other = source.Get<EquipSlot>(); equip && other) equip->CopyModPartsFrom(*other);
}
void DisplayObject::CopyAttachFeatureFrom(const DisplayObject& source) {
    // Attachments are taken over only by a figure that has an EquipSlot and an attach feature;
    // neither is created for the purpose.
    AttachFeature* attached = Get<EquipSlot>() ? GetAttachFeature() : nullptr;
    if (const AttachFeature* other = source.GetAttachFeature(); attached && other)
        attached->CopyAttachmentsFrom(*other, source.worldType());
}
// Only the part and the display id of each child are used, so this figure attaches new children
// and the source keeps its own.
void DisplayObject::CopyAttachmentsFrom(const DisplayObject& source) {
    if (const AttachFeature* other = source.GetAttachFeature())
        for (const auto& [part, child] : other->Children())
            AttachByInfo(DisplayAttachInfo::Create(part, child.displayId, true));
}

}  // namespace object
