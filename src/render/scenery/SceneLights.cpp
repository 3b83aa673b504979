/*
 * Lights keep a record in LightMaskRegistry, and scenery copies the registry's state into its
 * materials. A SceneLightInfo refreshes its record on every update and takes it out when disabled.
 * A SceneLightChecker swaps shaders in Start, feeds the swapped materials in Update and puts the
 * old ones back in OnDestroy, so Start must have run before Update has anything to feed. Merged
 * meshes write their lists to whatever material their renderer has at that moment, which is why
 * the checker calls Apply again after swapping.
 */
#include "render/scenery/SceneLights.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "engine/graphics/Material.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace render {

using data::LightMaskRegistry;
using engine::Material;
using engine::Renderer;
using engine::Shader;

ENGINE_DEFINE(SceneLightInfo, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.Component.SceneLightInfo") {
    type.Stored("UseTransformPosition", &SceneLightInfo::UseTransformPosition)
        .Stored("WorldPosition", &SceneLightInfo::WorldPosition)
        .Stored("UseMaterialColor", &SceneLightInfo::UseMaterialColor)
        .Stored("LightColor", &SceneLightInfo::LightColor)
        .Stored("LightRange", &SceneLightInfo::LightRange)
        .Stored("LightIntensity", &SceneLightInfo::LightIntensity);
}
ENGINE_DEFINE(SceneLightChecker, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.Component.SceneLightChecker") {}
ENGINE_DEFINE(SceneCombinedObjectColorSet, core::QelmarBehaviour,
              "Tessark.CommonSystem.Proxy.Component.SceneCombinedObjectColorSet") {
    type.Stored("m_nShaderType", &SceneCombinedObjectColorSet::m_nShaderType)
        .Stored("m_arrColor", &SceneCombinedObjectColorSet::m_arrColor)
        .Stored("m_arrShadowColor", &SceneCombinedObjectColorSet::m_arrShadowColor)
        .Stored("m_arrRotX", &SceneCombinedObjectColorSet::m_arrRotX)
        .Stored("m_arrShadowIntensity", &SceneCombinedObjectColorSet::m_arrShadowIntensity)
        .Stored("m_arrAmbientIntensity", &SceneCombinedObjectColorSet::m_arrAmbientIntensity)
        .Stored("m_mainUvOffset", &SceneCombinedObjectColorSet::m_mainUvOffset)
        .Stored("m_secondUvOffset", &SceneCombinedObjectColorSet::m_secondUvOffset);
}

namespace {

struct LitShader {
    std::string_view name, lit;
};
// Names must match in full, and case counts. The word "ground" in a replacement matters:
// SceneLightChecker::Start looks for it to choose how lights are applied.
constexpr LitShader kLitShaders[] = {
    {"Mobile/Diffuse", "Hidden/scene_light/sl_diffuse"},
    {"tessark/3d/normal/static/diffuse", "Hidden/scene_light/sl_diffuse"},
    {"tessark/surface/diffuse", "Hidden/scene_light/sl_diffuse"},
    {"Hidden/tessark/scenelight/diffuse_spark", "Hidden/scene_light/sl_diffuse"},
    {"Legacy Shaders/Transparent/Cutout/Diffuse", "Hidden/scene_light/sl_cutout"},
    {"tessark/3d/normal/static/cutout", "Hidden/scene_light/sl_cutout"},
    {"tessark/surface/cutoff", "Hidden/scene_light/sl_cutout"},
    {"tessark/terrain/ground_surface", "Hidden/scene_light/sl_ground_surface"},
    {"TMixShaders/Model2/MobileLM/TMix 3 Textures for Mobile", "Hidden/scene_light/sl_ground_surface"},
    {"TMixShaders/Model2/MobileLM/TMix 4 Textures for Mobile", "Hidden/scene_light/sl_ground_surface"},
    {"tessark/terrain/ground_surface_custom_map", "Hidden/scene_light/sl_ground_surface_custom_map"},
    {"tessark/water/surface_water_flow", "tessark/water/water_flow"},
};

/// Itself where it can be lit already; null where there is none.
Shader* FindLitShader(Shader& shader) {
    const std::string_view name = shader.name;
    // A shader that can be lit already passes as it is, so its renderer still gets an entry in
    // lit_ and light in Update.
    if (name.starts_with("Hidden/scene_light") || name.starts_with("Hidden/merge/scene_light")) return &shader;
    const auto* found = std::ranges::find(kLitShaders, name, &LitShader::name);
    return found == std::end(kLitShaders) ? nullptr : Shader::Find(found->lit);
}

}  // namespace

// ---- Lights ----

void SceneLightInfo::Start() {
    // A scene that is looked at without the client lights its scenery by itself.
    if (!core::GameConfig::s_bEngineInited)
        for (engine::Transform* place : engine::FindActiveComponents<engine::Transform>())
            if (place->Name().find("_sm") != std::string::npos) place->GetNode().GetOrAddComponent<SceneLightChecker>();
    const auto* renderer = GetNode().GetComponent<Renderer>();
    Material* material = renderer ? renderer->SharedMaterial() : nullptr;
    if (material && material->HasProperty("_Color")) source_ = material;
    // Until source_ is set, Refresh sends LightColor as stored; this call brings in the material's
    // colour without waiting for Update.
    Refresh();
}

// Builds the record on the first call with a range and registers it once; later calls rewrite the
// same object.
void SceneLightInfo::Refresh() {
    // A light with a range of 0.005 isn't registered. A range that drops to 0 later leaves the
    // last record in place until OnDisable.
    if (LightRange < 0.01f) return;
    if (source_ && UseMaterialColor) LightColor = source_->MainColor();
    if (UseTransformPosition) WorldPosition = GetTransform().Position();
    const bool isNew = !mask_;
    if (isNew) mask_ = std::make_shared<data::LightMask>();
    mask_->worldPosition = WorldPosition;
    mask_->centerPos = {WorldPosition.x, WorldPosition.y, WorldPosition.z, LightRange};
    // Intensity scales alpha alone: alpha 0.5 with intensity 3 gives 1.5, and red, green and blue
    // stay as they are.
    mask_->maskColor = {LightColor.r, LightColor.g, LightColor.b, LightColor.a * LightIntensity};
    // Comes last, so that the registry isn't handed an unfilled record.
    if (isNew) LightMaskRegistry::SetData(mask_);
}

void SceneLightInfo::OnDisable() {
    if (mask_) LightMaskRegistry::RemoveData(mask_);
    // Without this, a light enabled again would rewrite a record that is no longer registered, as
    // isNew would be false.
    mask_ = nullptr;
}

// ---- What they light ----

void SceneLightChecker::Start() {
    for (Renderer* renderer : GetNode().GetComponentsInChildren<Renderer>()) {
        // Taken before GetMaterial and the shader change, since OnDestroy gives this one back.
        Material* before = renderer->SharedMaterial();
        Shader* shader = before && before->GetShader() ? FindLitShader(*before->GetShader()) : nullptr;
        if (!shader) continue;
        Material* now = renderer->GetMaterial();
        now->SetShader(shader);
        lit_.push_back({renderer, before, now});
        // One ground shader is enough: all materials of this checker then go to the registry with
        // 1 instead of 0.
        isGround_ |= shader->name.find("ground") != std::string::npos;
    }
    if (auto* combined = GetNode().GetComponent<SceneCombinedObjectColorSet>()) combined->Apply();
    FindBounds();
}

void SceneLightChecker::FindBounds() {
    std::vector<Renderer*> renderers = GetNode().GetComponentsInChildren<Renderer>();
    if (renderers.empty()) return;
    engine::Bounds bounds = renderers.front()->GetBounds();
    // A renderer on this very node, if it comes first, counts alone; otherwise the box grows
    // around all that were found.
    if (&renderers.front()->GetNode() != &GetNode())
        for (const Renderer* renderer : renderers) bounds.Encapsulate(renderer->GetBounds());
    center_ = bounds.center;
    // Half the box's diagonal on the ground; height doesn't count. Extents of 3 in x and 4 in z
    // give 5.
    radius_ = engine::Vector2{bounds.extents.x, bounds.extents.z}.Magnitude();
}

void SceneLightChecker::Update() {
    const bool isDark = !LightMaskRegistry::active();
    // isDark_ starts false, so the materials are written once even if there was no light from the
    // start, and once more when the last light goes. Further frames without light are skipped.
    if (isDark && isDark_) return;
    isDark_ = isDark;
    for (const Lit& lit : lit_)
        if (lit.now) LightMaskRegistry::ApplyToMaterial(*lit.now, isGround_ ? 1 : 0, center_, 0);
}

void SceneLightChecker::OnDestroy() {
    for (const Lit& lit : lit_)
        if (lit.renderer) lit.renderer->SetSharedMaterial(lit.before);
}

// ---- Merged scenery ----

void SceneCombinedObjectColorSet::Apply() {
    const auto* renderer = GetNode().GetComponent<Renderer>();
    Material* material = renderer ? renderer->SharedMaterial() : nullptr;
    if (!material) return;
    // The default of -1 and numbers not listed here leave the material untouched.
    switch (m_nShaderType) {
        case 2:
        case 3:
            if (!m_arrColor.empty()) material->SetVectorArray("_ArrColor", m_arrColor);
            return;
        case 4:
            material->SetVector("_MainTex_ST", m_mainUvOffset);
            material->SetVector("_Texture2_ST", m_secondUvOffset);
            return;
        case 5:
        case 6:
            // An empty shadow list means that none of the five arrays is written.
            if (m_arrShadowColor.empty()) return;
            material->SetVectorArray("_lightingColorArr", m_arrColor);
            material->SetVectorArray("_shadowColorArr", m_arrShadowColor);
            material->SetVectorArray("_rotXArr", m_arrRotX);
            material->SetFloatArray("_shadowColorIntensityArr", m_arrShadowIntensity);
            material->SetFloatArray("_ambientColorIntensityArr", m_arrAmbientIntensity);
            return;
        default:
            return;
    }
}

}  // namespace render
