/*
 * Turns stored descriptions of ribbon effects into components. CustomData moves the fields through
 * a stream, in or out by the same code, and BindRelatedResources keeps the resources for the
 * material ids. Instantiate has the base make the component and lets Fill, which subclasses
 * replace, check its class and set its lists; PostInstantiate finds it by componentId and gives it
 * its material. Chains do without Fill and set their fields at the end.
 */
#include "render/ribbons/RibbonConstructors.h"

#include <algorithm>

#include "core/animation/AnimationClipBuilder.h"
#include "render/ribbons/ChainBehaviour.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/TrailBehaviour.h"
#include "resource/stored/Transfer.h"

namespace render {

using core::QelmarStream;
using engine::Component;
using resource::BehaviourDescConstructor;
using resource::InstantiateContext;
using resource::Transfer;

ENGINE_DEFINE(EffectMaterilBehaviourConstructor, BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor."
              "EffectMaterilBehaviourConstructor") {}
ENGINE_DEFINE(TrailBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.TrailBehaviourConstructor") {}
ENGINE_DEFINE(SmokeTrailBehaviourConstructor, TrailBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.SmokeTrailBehaviourConstructor") {
}
ENGINE_DEFINE(LinkTargetBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.LinkTargetBehaviourConstructor") {
}
ENGINE_DEFINE(LightingBoltBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor."
              "LightingBoltBehaviourConstructor") {}
ENGINE_DEFINE(ChainBehaviourConstructor, BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.ChainBehaviourConstructor") {}

// ---- Effects with one material ----

bool EffectMaterilBehaviourConstructor::BindRelatedResources(
    const std::shared_ptr<const resource::RelatedResources>& resources) {
    materials_.resources = resources;
    return true;
}

// Null when the base makes nothing, or when Fill finds a component of another class.
Component* EffectMaterilBehaviourConstructor::Instantiate(engine::Node& node, core::CameraLayer layer,
                                                          InstantiateContext& context) {
    Component* component = BehaviourDescConstructor::Instantiate(node, layer, context);
    return component && Fill(*component) ? component : nullptr;
}

void EffectMaterilBehaviourConstructor::PostInstantiate(InstantiateContext& context) {
    BehaviourDescConstructor::PostInstantiate(context);
    // Lines enabled before this wait without a mesh: their Update calls Init once the material is
    // there.
    if (auto* effect = context.Find<EffectMaterilBehaviour>(componentId))
        effect->material = materials_.Get(materialId, "tessark/other/trail_add");
}

bool EffectMaterilBehaviourConstructor::CustomData(QelmarStream& stream) {
    Transfer(stream, materialId);
    return true;
}

// Checks the class only; effects with more fields to set replace it.
bool EffectMaterilBehaviourConstructor::Fill(Component& component) const {
    return dynamic_cast<EffectMaterilBehaviour*>(&component);
}

bool TrailBehaviourConstructor::CustomData(QelmarStream& stream) {
    // Takes the number that stands before the width and goes nowhere else. It has to be
    // transferred all the same, or the width would be read from the wrong place; writing puts 0
    // there.
    int unused = 0;
    Transfer(stream, materialId);
    resource::TransferList(stream, alphaKeys, 2 * sizeof(float),
                           [&](auto& key) { Transfer(stream, key.alpha, key.time); });
    resource::TransferList(stream, colorKeys, 5 * sizeof(float),
                           [&](auto& key) { Transfer(stream, key.color, key.time); });
    Transfer(stream, unused, width);
    return true;
}

bool TrailBehaviourConstructor::Fill(Component& component) const {
    auto* ribbon = dynamic_cast<RibbonBehaviour*>(&component);
    if (!ribbon) return false;
    // Each component gets a gradient and a curve of its own, so changing those of one ribbon
    // leaves the others alone.
    ribbon->colors = std::make_shared<engine::Gradient>();
    ribbon->colors->SetKeys(colorKeys, alphaKeys);
    ribbon->width = std::make_shared<engine::Curve>(core::AnimationClipBuilder::BuildCurve(width));
    return true;
}

// ---- Link lines ----

bool LinkLinesConstructor::Fill(Component& component) const {
    auto* lines = dynamic_cast<LinkLinesBehaviour*>(&component);
    if (!lines) return false;
    // The interval and both points aren't set here, so the component keeps its own.
    lines->segementNum = segementNum;
    lines->uvSpeed = uvSpeed;
    lines->randomCenterPos = randomCenterPos;
    lines->randomWidth = randomWidth;
    lines->randomRotate = randomRotate;
    return true;
}

bool LinkTargetBehaviourConstructor::CustomData(QelmarStream& stream) {
    // Fields are known by their place alone, so another order here would misread stored data.
    Transfer(stream, materialId, segementNum, uvSpeed, randomHeight, randomCenterPos, randomWidth, randomRotate);
    return true;
}

bool LinkTargetBehaviourConstructor::Fill(Component& component) const {
    auto* target = dynamic_cast<LinkTargetBehaviour*>(&component);
    if (target) target->randomHeight = randomHeight;
    return target && LinkLinesConstructor::Fill(component);
}

bool LightingBoltBehaviourConstructor::CustomData(QelmarStream& stream) {
    // A bolt has a single height for each line where a link has a range, and its two jump lists
    // come last.
    Transfer(stream, materialId, segementNum, uvSpeed, height, randomCenterPos, randomWidth, randomRotate, randomY,
             randomXZ);
    return true;
}

bool LightingBoltBehaviourConstructor::Fill(Component& component) const {
    auto* bolt = dynamic_cast<LightingBoltBehaviour*>(&component);
    if (!bolt) return false;
    bolt->height = height;
    bolt->randomY = randomY;
    bolt->randomXZ = randomXZ;
    return LinkLinesConstructor::Fill(component);
}

// ---- Chains ----

bool ChainBehaviourConstructor::CustomData(QelmarStream& stream) {
    // The count stands before the ids. Writing takes it from the list, while reading holds it to 0
    // to 10: a stored 12 makes room for 10 ids, and -1 for none.
    int subChainNum = static_cast<int>(materialIds.size());
    Transfer(stream, subChainNum, width, linkTime);
    if (stream.IsRead())
        materialIds.resize(static_cast<std::size_t>(std::clamp(subChainNum, 0, ChainBehaviour::MaxSubChain)));
    for (int& id : materialIds) Transfer(stream, id);
    return true;
}

bool ChainBehaviourConstructor::BindRelatedResources(
    const std::shared_ptr<const resource::RelatedResources>& resources) {
    materials_.resources = resources;
    return true;
}

Component* ChainBehaviourConstructor::Instantiate(engine::Node& node, core::CameraLayer layer,
                                                  InstantiateContext& context) {
    // A component of another class becomes null here, as Fill does it for the other effects.
    return dynamic_cast<ChainBehaviour*>(BehaviourDescConstructor::Instantiate(node, layer, context));
}

// A chain enabled before this finds no materials, and since LateUpdate makes no layers, it would
// stay unseen until the next OnEnable.
void ChainBehaviourConstructor::PostInstantiate(InstantiateContext& context) {
    BehaviourDescConstructor::PostInstantiate(context);
    auto* chain = context.Find<ChainBehaviour>(componentId);
    if (!chain) return;
    chain->mSubChainNum = static_cast<int>(materialIds.size());
    chain->mWidth = width;
    chain->mLinkTime = linkTime;
    // A new chain's mMaterial has MaxSubChain places and reading allows no more ids than that, so
    // the index stays within it.
    for (std::size_t i = 0; i < materialIds.size(); ++i)
        chain->mMaterial[i] = materials_.Get(materialIds[i], "tessark/other/chain_alpha_uvanim");
}

}  // namespace render
