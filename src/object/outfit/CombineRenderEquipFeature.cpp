/*
 * Lets one skinned mesh stand in for the single pieces while the whole figure wears one suit. A
 * change of pieces leads to OnPartsChanged, which has ApplyCombinedRender copy the suit's mesh,
 * material and bones onto the figure's own combined node, and its result decides whether that node
 * or the pieces are active. GetShownObject reads the choice back from the active state of a piece,
 * so no flag has to be kept in step.
 */
#include "object/outfit/CombineRenderEquipFeature.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/outfit/EquipResCache.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object {

using engine::SkinnedMeshRenderer;
using render::PlayerEffectControl;

ENGINE_DEFINE(CombineRenderEquipFeature, EquipManagerFeature,
              "Tessark.ObjectSystem.CoreObject.Features.CombineRenderEquipFeature") {}

namespace {

constexpr const char* kCombined = "combine_render";

// Serves both sides, the figure's model and the suit's copy. Null where the child is missing or
// has no skinned renderer.
SkinnedMeshRenderer* FindCombined(const engine::Node& model) {
    const engine::Transform* child = model.GetTransform().Find(kCombined);
    return child ? child->GetNode().GetComponent<SkinnedMeshRenderer>() : nullptr;
}

}  // namespace

void CombineRenderEquipFeature::OnPartsChanged(const std::vector<Part>&) {
    SkinnedMeshRenderer* own = s_enabled ? FindCombined(*Handle()->GetNode()) : nullptr;
    if (!own) return;
    const bool isCombined = ApplyCombinedRender(*own);
    // The combined node and the pieces get opposite states, so the clothes are not drawn twice.
    own->GetNode().SetActive(isCombined);
    for (int part = core::ModelPartUtil::GetModPartBegin(); part < core::ModelPartUtil::GetModPartEnd(); ++part)
        if (engine::Node* piece = GetPartObject(static_cast<Part>(part))) piece->SetActive(!isCombined);
}

engine::Node* CombineRenderEquipFeature::GetShownObject(Part part) const {
    engine::Node* piece = GetPartObject(part);
    // An inactive piece is taken as the sign that the combined mesh shows it.
    if (!piece || piece->ActiveSelf()) return piece;
    const SkinnedMeshRenderer* whole = FindCombined(*Handle()->GetNode());
    return whole ? &whole->GetNode() : piece;
}

bool CombineRenderEquipFeature::ApplyCombinedRender(SkinnedMeshRenderer& own) {
    resource::ResourceItem* suit = CommonSuit();
    const engine::Node* clothes = suit ? EquipResCache::Shared().Obtain(*suit) : nullptr;
    const SkinnedMeshRenderer* combined = clothes ? FindCombined(*clothes) : nullptr;
    const engine::Node* chest = GetPartObject(Part::ePart_body);
    // These checks come before the first write, so a false result leaves the mesh, bounds and
    // bones as they were.
    if (!combined || !combined->SharedMaterial() || !chest) return false;

    // The tint stays the figure's.
    engine::Material* look = own.GetMaterial();
    if (!look) return false;
    // Read before the copy below, which brings the suit's own colour along.
    const engine::Color color = look->MainColor();
    look->CopyPropertiesFrom(*combined->SharedMaterial());
    look->SetMainColor(color);
    own.SetSharedMesh(combined->SharedMesh());
    own.SetLocalBounds(combined->LocalBounds());
    SceneObjectUtil::RemapBones(*combined, own, Bones());
    render::GameObjectOption& option = *Handle()->GetOption();
    if (render::GameObjectOptionNode* record = option.FindNode(kCombined)) record->mesh = own.SharedMesh();
    option.ApplyVisibility();

    // The chest's effect control stands for the whole suit. Where the chest has none, one left on
    // the combined node by an earlier suit is removed, or it would go on playing.
    const auto* effect = chest->GetComponent<PlayerEffectControl>();
    auto* ownEffect = own.GetNode().GetComponent<PlayerEffectControl>();
    if (effect)
        effect->CloneTo(ownEffect ? ownEffect : own.GetNode().AddComponent<PlayerEffectControl>());
    else if (ownEffect)
        engine::DestroyImmediate(ownEffect);
    return true;
}

}  // namespace object
