/*
 * Gives camera effects their common groundwork: checks of what the machine can do, materials made
 * from shaders, and a plain copy for pictures that stay unchanged. Prepare ties these together: it
 * looks up each shader, reuses or makes its material, and answers whether the effect may draw.
 * Materials made here are listed in ownedMaterials_ and end through Release or with the component.
 * Two separate flags decide whether an effect is active: switchedOn, the switch from outside, and
 * isSupported, which the checks set.
 */
#include "render/posteffect/PostEffectsBase.h"

#include <algorithm>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"

namespace render {

using engine::Handle;
using engine::Material;
using engine::RenderTexture;
using engine::Shader;

ENGINE_DEFINE(PostEffectsBase, engine::Component, "Tessark.CommonSystem.Graph.PostEffect.PostEffectsBase") {
    type.Method("SetEnable", &PostEffectsBase::SetEnable);
}

std::string PostEffectsBase::Describe() const {
    return Name() + " (" + GetType().name + ")";
}

engine::Camera* PostEffectsBase::FindCamera() const {
    return GetNode().GetComponent<engine::Camera>();
}

bool PostEffectsBase::CheckPlatformSupport(bool needDepth) {
    // Each check starts afresh, so a failure marked earlier doesn't outlast the next call.
    isSupported = true;
    halfFloatSupported = RenderTexture::IsFormatSupported(engine::RenderTextureFormat::HalfFloat);
    computeSupported = false;  // the context has none
    if (!needDepth) return true;
    if (!RenderTexture::IsFormatSupported(engine::RenderTextureFormat::Depth)) {
        MarkUnsupported();
        return false;
    }
    // Only adds a bit, so that modes already set on the same camera stay.
    if (engine::Camera* camera = FindCamera()) camera->depthTextureMode |= 1;
    return true;
}

bool PostEffectsBase::CheckPlatformSupportWithHdr(bool needDepth, bool needHdr) {
    if (!CheckPlatformSupport(needDepth)) return false;
    if (!needHdr || halfFloatSupported) return true;
    MarkUnsupported();
    return false;
}

Handle<Material> PostEffectsBase::Own(Shader& shader) {
    return ownedMaterials_.emplace_back(engine::Create<Material>(&shader));
}

Handle<Material> PostEffectsBase::ObtainMaterial(Handle<Shader> shader, Handle<Material> material) {
    if (!shader) {
        engine::Log::Error("Missing shader in " + Describe());
        SetEnabled(false);
        return nullptr;
    }
    // Comparing the shader lets one material serve picture after picture. A new one is made only
    // if there is none or its shader is a different one.
    return material && material->GetShader() == shader.Get() ? material : Own(*shader);
}

Handle<Material> PostEffectsBase::ObtainMaterialIfSupported(Handle<Shader> shader, Handle<Material> material) {
    if (!shader) core::FrameworkLog::Log("Missing shader in " + Describe());
    if (!shader || !shader->IsSupported()) return nullptr;
    return material && material->GetShader() == shader.Get() ? material : Own(*shader);
}

bool PostEffectsBase::Prepare(std::initializer_list<Paint*> paints) {
    CheckPlatformSupport();
    bool canDraw = true;
    // The loop goes on after a failure, so the other paints still get their materials.
    // ObtainMaterial returns null for a missing shader, and the material is tested first, so
    // IsSupported isn't called through a null shader.
    for (Paint* paint : paints) {
        if (!paint->shader) paint->shader = Shader::Find(paint->shaderName);
        paint->material = ObtainMaterial(paint->shader, paint->material);
        canDraw = canDraw && paint->material && paint->shader->IsSupported();
    }
    if (!isSupported) ReportUnsupported();
    return canDraw && IsActive();
}

void PostEffectsBase::Release(Paint& paint) {
    // Taken off the list first, so that DestroyOwnedMaterials doesn't destroy it a second time.
    std::erase(ownedMaterials_, paint.material);
    engine::DestroyImmediate(paint.material);
}

void PostEffectsBase::ReportUnsupported() const {
    core::FrameworkLog::Warning("The image effect " + Describe() +
                                " has been disabled as it's not supported on the current platform.");
}

void PostEffectsBase::MarkUnsupported() {
    SetEnabled(false);
    isSupported = false;
}

bool PostEffectsBase::WarnRetiredShader(const Shader& shader) {
    core::FrameworkLog::Log("The shader " + shader.name + " on effect " + Describe() +
                            " is no longer part of the standard image effects. Please use the latest ones.");
    if (!shader.IsSupported()) MarkUnsupported();
    return false;
}

void PostEffectsBase::DrawBorderStrips(RenderTexture& destination, Material& material) {
    const float x = 1.0f / static_cast<float>(destination.Width()), y = 1.0f / static_cast<float>(destination.Height());
    std::vector<engine::QuadVertex> corners;
    // For a target of 200 by 100, x is 0.005 and y is 0.01: the columns start at 0 and 0.995, the
    // rows at 0 and 0.99. In the corners below, the texture's v runs against y, from 1 at the
    // lower edge to 0 at the upper.
    for (engine::Rect strip : {engine::Rect{0, 0, x, 1}, {1 - x, 0, x, 1}, {0, 0, 1, y}, {0, 1 - y, 1, y}}) {
        corners.push_back({{strip.x, strip.y, 0}, {0, 1}});
        corners.push_back({{strip.XMax(), strip.y, 0}, {1, 1}});
        corners.push_back({{strip.XMax(), strip.YMax(), 0}, {1, 0}});
        corners.push_back({{strip.x, strip.YMax(), 0}, {0, 0}});
    }
    Handle<RenderTexture> active = RenderTexture::Active();
    RenderTexture::SetActive(&destination);
    for (int pass = 0; pass < material.PassCount(); ++pass) engine::Graphics::DrawNow(corners, material, pass);
    // The active target is shared state, so the one found on entry is put back for whoever draws
    // next.
    RenderTexture::SetActive(active.Get());
}

void PostEffectsBase::DestroyOwnedMaterials() {
    // The list is emptied before anything is destroyed, so a second call finds nothing left to do.
    for (const Handle<Material>& material : std::exchange(ownedMaterials_, {})) engine::DestroyImmediate(material);
}

void PostEffectsBase::Copy(RenderTexture* source, RenderTexture* destination) {
    engine::Graphics::Blit(source, destination);
}

}  // namespace render
