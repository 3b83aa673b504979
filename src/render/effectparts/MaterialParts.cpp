/*
 * Pushes settings of a node into its materials. A ColorMask picks a material, either the given one
 * or the node's own, and its subclass writes colours, numbers and texture placements into it each
 * frame. RenderLayer works out a queue number and sets it on the materials of the mesh, particles
 * and trail of its node, when it starts and whenever it is enabled after that.
 */
#include "render/effectparts/MaterialParts.h"

#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"

namespace render {

using engine::Material;
using engine::Renderer;

ENGINE_DEFINE(ColorMask, engine::Component, "ZR.EffectMake.ColorMask") {
    type.Stored("m_color", &ColorMask::m_color)
        .Stored("m_mainScale", &ColorMask::m_mainScale)
        .Stored("m_mainOff", &ColorMask::m_mainOff)
        .Stored("m_material", &ColorMask::m_material)
        .Method("F_SetValue", &ColorMask::F_SetValue);
}
ENGINE_DEFINE(ColorMaskAdd_o, ColorMask, "ZR.EffectMake.ColorMaskAdd_o") {
    type.Stored("m_alphaColor", &ColorMaskAdd_o::m_alphaColor)
        .Stored("m_alphaCon", &ColorMaskAdd_o::m_alphaCon)
        .Stored("m_maskScale", &ColorMaskAdd_o::m_maskScale)
        .Stored("m_maskOff", &ColorMaskAdd_o::m_maskOff);
}
ENGINE_DEFINE(ColorMaskFlow_o, ColorMask, "ZR.EffectMake.ColorMaskFlow_o") {
    type.Stored("m_scrollX", &ColorMaskFlow_o::m_scrollX)
        .Stored("m_scrollY", &ColorMaskFlow_o::m_scrollY)
        .Stored("m_scrollX2", &ColorMaskFlow_o::m_scrollX2)
        .Stored("m_scrollY2", &ColorMaskFlow_o::m_scrollY2)
        .Stored("m_times", &ColorMaskFlow_o::m_times)
        .Stored("m_detailScale", &ColorMaskFlow_o::m_detailScale)
        .Stored("m_detailOff", &ColorMaskFlow_o::m_detailOff);
}
ENGINE_DEFINE(RenderLayer, engine::Component, "ZR.EffectMake.RenderLayer") {
    type.Stored("v_CurLayer", &RenderLayer::v_CurLayer);
}
ENGINE_DEFINE(RenderLayerShare, RenderLayer, "ZR.EffectMake.RenderLayerShare") {}

// The shared material is kept in m_material, so from then on Update writes into it as well, and
// all who share it change.
void ColorMask::F_SetValue() {
    const auto* renderer = m_material ? nullptr : GetNode().GetComponent<Renderer>();
    if (renderer) m_material = renderer->SharedMaterial();
    if (m_material) Write(*m_material);
}

// A given material goes before the node's own. The own one is fetched once and kept; while none is
// found, the search is repeated each frame.
void ColorMask::Update() {
    auto* renderer = m_material || own_ ? nullptr : GetNode().GetComponent<Renderer>();
    if (renderer) own_ = renderer->GetMaterial();
    if (engine::Material* material = m_material ? m_material.Get() : own_.Get()) Write(*material);
}

// ColorMask itself writes nothing, so its colour and main texture placement have to be written
// here too.
void ColorMaskAdd_o::Write(Material& material) const {
    material.SetColor("_Alpha", m_alphaColor);
    material.SetColor("_Color", m_color);
    material.SetFloat("_AlphaCon", m_alphaCon);
    material.SetTextureScale("_MainTex", m_mainScale);
    material.SetTextureOffset("_MainTex", m_mainOff);
    material.SetTextureScale("_MaskTex", m_maskScale);
    material.SetTextureOffset("_MaskTex", m_maskOff);
}

// Only the settings go out. The scroll numbers are written as they are, and no offset is moved on
// here from frame to frame.
void ColorMaskFlow_o::Write(Material& material) const {
    material.SetColor("_Color", m_color);
    material.SetFloat("_ScrollX", m_scrollX);
    material.SetFloat("_ScrollY", m_scrollY);
    material.SetFloat("_Scroll2X", m_scrollX2);
    material.SetFloat("_Scroll2Y", m_scrollY2);
    material.SetFloat("_MMultiplier", m_times);
    material.SetTextureScale("_MainTex", m_mainScale);
    material.SetTextureOffset("_MainTex", m_mainOff);
    material.SetTextureScale("_DetailTex", m_detailScale);
    material.SetTextureOffset("_DetailTex", m_detailOff);
}

int RenderLayer::GetLayer() {
    // The sum is stored back, so a second call doesn't add again: 5 becomes 3005 and stays so, and
    // 2000 is taken as it is. A small negative number lands just below 3000, as -100 gives 2900.
    if (v_CurLayer < 1000) v_CurLayer += 3000;
    return v_CurLayer;
}

// The three kinds don't exclude one another: a node with a mesh and a trail has both moved. The
// queue is worked out once, before the first of them.
void RenderLayer::Move() {
    auto move = [queue = GetLayer()](Material* material) {
        // A renderer may have no material, and is then passed over.
        if (material) material->SetRenderQueue(queue);
    };
    const engine::Node& node = GetNode();
    if (const auto* mesh = node.GetComponent<engine::MeshRenderer>()) move(mesh->SharedMaterial());
    if (auto* particles = node.GetComponent<engine::ParticleSystemRenderer>()) move(MaterialOf(*particles));
    if (auto* trail = node.GetComponent<engine::TrailRenderer>()) move(MaterialOf(*trail));
}

}  // namespace render
