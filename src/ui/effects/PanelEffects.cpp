/*
 * Makes renderers below a node follow the UI panel above them, in clipping and in sorting order,
 * and gives access to a renderer's material. The clip and the sort binding gather their targets
 * once, remember the panel state they applied last, and compare it in each frame so that they
 * write only after a change. What is added below later is therefore left out until
 * CollectMaterials or RefreshRenderers is called.
 */
#include "ui/effects/PanelEffects.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "ui/panel/UIPanel.h"

namespace ui {
namespace {

using engine::Renderer;
using engine::Vector3;

/// The order that the panel was given, or else the one that it has among all.
int SortingOrderOf(const UIPanel& panel) {
    // An order of 0 counts as not given. The place in the list then stands in, and it can shift as
    // panels come and go; a panel that isn't in the list gets the list's size.
    if (panel.sortingOrder() != 0) return panel.sortingOrder();
    const auto& panels = UIPanel::list();
    return static_cast<int>(std::find(panels.begin(), panels.end(), &panel) - panels.begin());
}

std::vector<engine::Handle<Renderer>> RenderersBelow(const engine::Node& node) {
    const std::vector<Renderer*> found = node.GetComponentsInChildren<Renderer>(true);
    return {found.begin(), found.end()};
}

}  // namespace

// ---- Clipping ----

ENGINE_DEFINE(UIEffectClip, engine::Component, "CCore.UI.UIEffectClip") {}

void UIEffectClip::FindTargetPanel() {
    panel_ = GetNode().GetComponentInParent<UIPanel>(true);
    CollectMaterials();
}

// Resetting isClipped_ makes the next Update write the range even if the region is the same, since
// the newly gathered materials haven't received it yet.
void UIEffectClip::CollectMaterials() {
    materials_.clear();
    for (Renderer* renderer : GetNode().GetComponentsInChildren<Renderer>(true))
        for (const auto& material : renderer->GetMaterials()) materials_.push_back(material);
    isClipped_ = false;
}

// Updates at once, so that the materials have their range before the first regular Update.
void UIEffectClip::Start() {
    FindTargetPanel();
    Update();
}

// The range is turned into world space by the matrix of the panel's parent, so a panel without a
// parent clips nothing here. The matrix is part of the comparison, because moving something
// further up shifts the region as well.
void UIEffectClip::Update() {
    const engine::Transform* above = panel_ ? panel_->GetTransform().Parent() : nullptr;
    if (!above) return;
    const Region now{panel_->drawCallClipRange, panel_->GetTransform().LocalPosition(), above->LocalToWorldMatrix()};
    if (isClipped_ && now == region_) return;
    region_ = now;
    isClipped_ = true;
    UpdateClipRange();
}

// Takes x and y of the range as its middle, z and w as half its width and height. The range (10,
// 20, 100, 50) with the panel at (5, 0) gives the corners (-85, 70) and (115, -30), before the
// parent's matrix is applied.
void UIEffectClip::UpdateClipRange() {
    const auto& [range, position, above] = region_;
    const Vector3 topLeft = above.MultiplyPoint3x4({range.x - range.z + position.x, range.y + range.w + position.y, 0});
    const Vector3 bottomRight =
        above.MultiplyPoint3x4({range.x + range.z + position.x, range.y - range.w + position.y, 0});
    for (const auto& material : materials_)
        if (material) material->SetVector("_ClipRange0", {topLeft.x, topLeft.y, bottomRight.x, bottomRight.y});
}

// ---- Order ----

ENGINE_DEFINE(UIEffectSortOrderBind, engine::Component, "CCore.UI.UIEffectSortOrderBind") {
    type.Stored("targetPanel", &UIEffectSortOrderBind::targetPanel)
        .Stored("isForce", &UIEffectSortOrderBind::isForce)
        .Stored("orderOffset", &UIEffectSortOrderBind::orderOffset);
}

// Uses the panel order stored last, so Start has to set panelSortingOrder_ before it calls this.
void UIEffectSortOrderBind::RefreshRenderers() {
    renderers_ = RenderersBelow(GetNode());
    ApplySortingOrder();
}

// A panel at order 3 with an offset of 2 puts the renderers at 5; a negative offset puts them
// behind the panel.
void UIEffectSortOrderBind::ApplySortingOrder() {
    for (const auto& renderer : renderers_)
        if (renderer) renderer->sortingOrder = panelSortingOrder_ + orderOffset;
}

void UIEffectSortOrderBind::Start() {
    if (!targetPanel) targetPanel = GetNode().GetComponentInParent<UIPanel>(true);
    if (!targetPanel) return;
    panelSortingOrder_ = SortingOrderOf(*targetPanel);
    RefreshRenderers();
}

// Applies the order at once when the node is enabled again. Until Start has gathered the renderers
// the list is empty and this changes none.
void UIEffectSortOrderBind::OnEnable() {
    if (!targetPanel) return;
    panelSortingOrder_ = SortingOrderOf(*targetPanel);
    ApplySortingOrder();
}

// Asks for the order in each frame, because a panel without an order of its own changes it
// whenever its place in the list changes.
void UIEffectSortOrderBind::Update() {
    if (!targetPanel) return;
    const int order = SortingOrderOf(*targetPanel);
    if (order == panelSortingOrder_ && !isForce) return;
    panelSortingOrder_ = order;
    ApplySortingOrder();
}

ENGINE_DEFINE(ChangeEffectRenderQ, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.ChangeEffectRenderQ") {
    type.Stored("Panel", &ChangeEffectRenderQ::Panel).Stored("OrderOffset", &ChangeEffectRenderQ::OrderOffset);
}

void ChangeEffectRenderQ::Start() {
    if (!Panel) Panel = GetNode().GetComponentInParent<UIPanel>(true);
    ApplySortingOrder(GetNode());
}

// Goes down the whole subtree by recursion. Unlike SortingOrderOf, a panel order of 0 counts as 1
// here: with an OrderOffset of 1 the renderers get 2. A later change of OrderOffset or of the
// panel shows only after another call.
void ChangeEffectRenderQ::ApplySortingOrder(engine::Node& node) {
    if (!Panel) return;
    const int order = (Panel->sortingOrder() != 0 ? Panel->sortingOrder() : 1) + OrderOffset;
    if (auto* renderer = node.GetComponent<Renderer>()) renderer->sortingOrder = order;
    for (const engine::Transform* child : node.GetTransform().Children()) ApplySortingOrder(child->GetNode());
}

// ---- Material ----

ENGINE_DEFINE(UIMaterial, engine::Component, "CCore.UI.UIMaterial") {}

// Looks again in each call while nothing was found, so a renderer added later is still picked up.
Renderer* UIMaterial::FindRenderer() {
    if (!renderer_) renderer_ = GetNode().GetComponent<Renderer>();
    return renderer_.Get();
}

// Fetches the material once and keeps it, so that the setters and getters below work on the same
// one. It is null without a renderer, which each of them has to check.
engine::Material* UIMaterial::OwnMaterial() {
    if (!material_ && FindRenderer()) material_ = renderer_->GetMaterial();
    return material_.Get();
}

void UIMaterial::SetTextureOffset(const std::string& name, float x, float y) {
    if (auto* material = OwnMaterial()) material->SetTextureOffset(name, {x, y});
}
engine::Vector2 UIMaterial::GetTextureOffset(const std::string& name) {
    const auto* material = OwnMaterial();
    return material ? material->GetTextureOffset(name) : Vector2{};
}
void UIMaterial::SetColor(const std::string& name, Color color) {
    if (auto* material = OwnMaterial()) material->SetColor(name, color);
}
engine::Color UIMaterial::GetColor(const std::string& name) {
    const auto* material = OwnMaterial();
    return material ? material->GetColor(name) : Color{0, 0, 0, 0};
}
void UIMaterial::SetInt(const std::string& name, int value) {
    if (auto* material = OwnMaterial()) material->SetInt(name, value);
}
int UIMaterial::GetInt(const std::string& name) {
    const auto* material = OwnMaterial();
    return material ? material->GetInt(name) : 0;
}
void UIMaterial::SetFloat(const std::string& name, float value) {
    if (auto* material = OwnMaterial()) material->SetFloat(name, value);
}
float UIMaterial::GetFloat(const std::string& name) {
    const auto* material = OwnMaterial();
    return material ? material->GetFloat(name) : 0;
}
void UIMaterial::SetVector(const std::string& name, Vector4 value) {
    if (auto* material = OwnMaterial()) material->SetVector(name, value);
}
engine::Vector4 UIMaterial::GetVector(const std::string& name) {
    const auto* material = OwnMaterial();
    return material ? material->GetVector(name) : Vector4{};
}

// Goes past OwnMaterial to the shared material, and so changes every renderer that uses it.
void UIMaterial::SetMainTexAlpha(float alpha) {
    engine::Material* shared = FindRenderer() ? renderer_->SharedMaterial() : nullptr;
    if (!shared) return;
    Color color = shared->MainColor();
    color.a = alpha;
    shared->SetMainColor(color);
}

// Takes red, green and blue from the shared material but leaves that unchanged. The renderer's
// present block is fetched, altered and set again, so that other values in it are kept.
void UIMaterial::SetAlphaPropertyBlock(float alpha) {
    const engine::Material* shared = FindRenderer() ? renderer_->SharedMaterial() : nullptr;
    if (!shared) return;
    Color color = shared->MainColor();
    color.a = alpha;
    engine::MaterialPropertyBlock block = renderer_->PropertyBlock();
    block.SetColor("_Color", color);
    renderer_->SetPropertyBlock(&block);
}

}  // namespace ui
