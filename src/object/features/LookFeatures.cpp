/*
 * Changes how a figure is drawn: a shader that shows through walls, gray, distortion, an outline
 * and a tint. What is wanted is kept in the features' fields or in the handle, and OnCreated
 * brings it to the next model. The outline is only marked there and set in Update, once the node
 * exists.
 */
#include "object/features/LookFeatures.h"

#include "engine/graphics/Shader.h"
#include "render/graph/GraphManager.h"
#include "render/option/GameObjectOption.h"

namespace object {

ENGINE_DEFINE(XRayFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.XRayFeature") {}
ENGINE_DEFINE(GrayFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.GrayFeature") {}
ENGINE_DEFINE(DistortionFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.DistortionFeature") {}
ENGINE_DEFINE(OutlineFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.OutlineFeature") {}
ENGINE_DEFINE(ColorfulFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.ColorfulFeature") {}

namespace {

constexpr const char* kXRay = "_x_ray";

engine::Color Unpack(std::uint32_t color) {
    // The shift comes before the mask. 0xFF8000 gives red 255 / 255 = 1, green 128 / 255 = about
    // 0.5 and blue 0; bits 24 to 31 are dropped, as alpha is fixed at 1.
    auto part = [color](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), 1};
}

}  // namespace

// ---- Behind walls ----

void XRayFeature::SetXRayColor(std::uint32_t color) {
    color_ = color;
    ApplyColor();
}

void XRayFeature::ApplyColor() {
    // While it is off or has no node, only color_ is kept; ApplyXRayShader calls this again after
    // changing the shaders.
    if (isOn_ && IsInited()) Handle()->GetOption()->SetPropertyColor("_RimColor", Unpack(color_));
}

void XRayFeature::TakeOff() {
    // Needs a handle. isOn_ stays as it is, so the next OnCreated puts the look on again unless
    // SetXRayEnable(false) was called.
    SceneObjectUtil::ForEachRecord(*Handle()->GetOption(), [](render::GameObjectOptionNode& node) {
        const engine::Material* look = node.ShareMtrl();
        if (look && look->GetShader() && look->GetShader()->name.ends_with(kXRay)) node.RestoreShader();
    });
}

/// A shader that can be seen through walls has a twin of its name. What has the twin already has none.
void XRayFeature::ApplyXRayShader() {
    render::GraphManager* shaders = render::GraphManager::Instance;
    if (!shaders) return;
    render::GameObjectOption& option = *Handle()->GetOption();
    SceneObjectUtil::ForEachRecord(option, [shaders](render::GameObjectOptionNode& node) {
        const engine::Material* look = node.ShareMtrl();
        engine::Shader* own = look ? look->GetShader() : nullptr;
        // A shader "a" is looked up as "a_x_ray". Nodes without a material or shader get -1 and
        // are left alone, like those without a twin.
        const int id = own ? shaders->GetShaderId(own->name + kXRay) : -1;
        const engine::Handle<engine::Shader> twin = id < 0 ? nullptr : shaders->GetShader(id);
        if (!twin) return;
        // The node's own shader has to be saved before it is replaced, or TakeOff could not bring
        // it back.
        node.SaveShader();
        node.Mtrl()->SetShader(twin.Get());
    });
    option.LowerQueueTo1999();
    ApplyColor();
}

void XRayFeature::OnCreated() {
    // SetXRayEnable only sets the flag; the shaders change here.
    if (isOn_) ApplyXRayShader();
}

// ---- Gray, and distorted ----

void GrayFeature::SetCastGray(bool cast) {
    isWanted_ = cast;
    // Without a handle the wish is only remembered, and OnCreated calls this again with it.
    if (Handle()) Handle()->SetGray(cast);
}

void GrayFeature::Destroy() {
    // Has to come before the base call, which lets go of the handle that still shows gray.
    if (isWanted_) SetCastGray(false);
    ObjectFeature::Destroy();
}

void DistortionFeature::SetCastDistortion(bool cast) {
    isWanted_ = cast;
    // For other object types only the wish is kept, so CastDistortion can be true while nothing is
    // bent.
    if (Handle() && Handle()->GetObjectType() == core::ObjectType::eEffectObject) Handle()->SetDistortion(cast);
}

// ---- Outlined ----

void OutlineFeature::SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) {
    const bool on = mode != 0;
    // Only on and off are compared: going from mode 1 to mode 2 is no change and ends here.
    if (on == isOn_) return;
    isOn_ = on;
    look_ = {.color1 = {color1.r, color1.g, color1.b, color1.a},
             .color2 = {color2.r, color2.g, color2.b, color2.a},
             .width = width};
    isPending_ = true;
}

void OutlineFeature::Update(float, float) {
    // The mark stays until the node is there. Switching on and off again before that leads to one
    // call with the last state.
    if (!isPending_ || !IsInited()) return;
    isPending_ = false;
    Handle()->SetCastOutline(isOn_, look_);
    Handle()->ApplyAlpha();  // the outline of flat ones has a colour of its own
}

// ---- Coloured ----

void ColorfulFeature::SetColor(std::uint32_t color) {
    const engine::Color parts = Unpack(color);
    SetVecColor(parts.r, parts.g, parts.b);
}

void ColorfulFeature::SetVecColor(float red, float green, float blue) {
    if (!Handle()) return;
    Handle()->SetVecColor(red, green, blue);
    // The handle takes the plain colour; the tint is multiplied in only for what is shown.
    Apply(tint_);
}

void ColorfulFeature::Apply(engine::Color tint) {
    if (!IsInited() || Handle()->GetOption()->IsPureNode()) return;
    const engine::Color color = Handle()->GetInfo()->m_color;
    // Red 0.8 with a tint of 0.5 shows as 0.4. The product goes to the options and not back into
    // m_color, so repeated calls don't darken it further. Alpha comes from m_color; that of the
    // tint is ignored.
    Handle()->GetOption()->SetColorAll({color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a});
    Handle()->ApplyAlpha();
}

void ColorfulFeature::ResetColor() {
    if (Handle()) Handle()->ResetColor();
}

engine::Color ColorfulFeature::GetColor() const {
    return Handle() ? Handle()->GetColorIntensity() : engine::kWhite;
}

bool ColorfulFeature::TrySetColor(engine::Color color) {
    if (!Handle()) return false;
    Handle()->SetColorIntensity(color);
    if (!IsInited()) return false;
    tint_ = color;
    Apply(tint_);
    return true;
}

void ColorfulFeature::RestoreColor() {
    if (!Handle()) return;
    Handle()->ResetColorIntensity();
    // White multiplies by 1. tint_ keeps its value, so the next SetVecColor is tinted again.
    Apply(engine::kWhite);
}

void ColorfulFeature::OnCreated() {
    // The tint is read from the handle, which may have got it in TrySetColor before the node
    // existed.
    if (const engine::Color tint = GetColor(); !(tint == engine::kWhite)) Apply(tint);
}

void ColorfulFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ColorSlot::CopyTo(target, copyFlag);
    if (auto* other = dynamic_cast<ColorfulFeature*>(target)) other->tint_ = tint_;
}

}  // namespace object
