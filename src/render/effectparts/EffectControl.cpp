/*
 * Runs the parts of an effect from one place. EffectControl holds a list of parts, filled by hand
 * or by walking the node tree, and passes restarts, speed and the elapsed time on to them.
 * Enabling it restarts the parts and the clock and then hands out the speed; after that each frame
 * sends the seconds since that restart.
 */
#include "render/effectparts/EffectControl.h"

#include <algorithm>

#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Kinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "render/effectparts/TimedParts.h"

namespace render {

ENGINE_DEFINE(BaseEffect, engine::Component, "ZR.EffectMake.BaseEffect") {
    type.Method("Replay", &BaseEffect::Replay).Method("SetAnimationRate", &BaseEffect::SetAnimationRate);
}
ENGINE_DEFINE(EffectControl, engine::Component, "ZR.EffectMake.EffectControl") {
    type.Stored("V_BeLongId", &EffectControl::V_BeLongId)
        .Stored("V_EffRoot", &EffectControl::V_EffRoot)
        .Stored("m_fSpeed", &EffectControl::m_fSpeed)
        .Stored("v_EffectList", &EffectControl::v_EffectList)
        .Method("Restart", &EffectControl::Restart)
        .Method("SetSpeed", &EffectControl::SetSpeed)
        .Method("CollectEffects", &EffectControl::CollectEffects)
        .Method("RemoveMissing", &EffectControl::RemoveMissing);
}

// A still mesh goes first: where there is a MeshRenderer, the skinned one isn't looked at, even if
// the first has no material.
engine::Material* BaseEffect::FindOwnMaterial() const {
    if (auto* renderer = GetNode().GetComponent<engine::MeshRenderer>()) return renderer->GetMaterial();
    auto* skinned = GetNode().GetComponent<engine::SkinnedMeshRenderer>();
    return skinned ? skinned->GetMaterial() : nullptr;
}

template <class F>
void EffectControl::ForEachPart(F&& use) const {
    // Goes through a copy, so a part may change v_EffectList during its call without breaking the
    // loop. Empty handles are skipped.
    for (const auto& part : std::vector(v_EffectList))
        if (part) use(*part);
}

void EffectControl::Restart() {
    ForEachPart([](BaseEffect& part) { part.Replay(); });
    playStartTime_ = engine::Time::Now();
}

// Parts get the speed as it is and limit it themselves: the base turns 0 into 0.0001, while
// CurveRangeAni keeps 0.
void EffectControl::SetSpeed(float speed) {
    m_fSpeed = speed;
    ForEachPart([&](BaseEffect& part) { part.SetAnimationRate(speed); });
}

void EffectControl::RemoveMissing() {
    std::erase_if(v_EffectList, [](const auto& part) { return !part; });
}

// The list is emptied first, so a part added by hand that CollectFrom doesn't look for has to be
// added again.
void EffectControl::CollectEffects() {
    v_EffectList.clear();
    CollectFrom(GetNode());
}

template <class T>
void EffectControl::AddOnce(engine::Node& node) {
    T* part = node.GetOrAddComponent<T>();
    // GetOrAddComponent may return a part that is already listed; a second entry would make it get
    // each call twice.
    if (std::ranges::find(v_EffectList, engine::Handle<BaseEffect>(part)) == v_EffectList.end()) AddEffect(*part);
}

// Goes depth first, a node before its children, and that is also the order in which parts are
// called later.
void EffectControl::CollectFrom(engine::Node& node) {
    if (auto* part = node.GetComponent<RandTransform>()) AddEffect(*part);
    if (auto* part = node.GetComponent<DelayEffect>()) AddEffect(*part);
    if (node.GetComponent<engine::Animation>() || node.GetComponent<engine::Animator>()) {
        AddOnce<AniEffect>(node);
        node.GetComponent<AniEffect>()->InitAnimation();
    }
    if (node.GetComponent<engine::ParticleSystem>()) AddOnce<ParticleEffect>(node);
    for (const engine::Transform* child : std::vector(node.GetTransform().Children())) CollectFrom(child->GetNode());
}

void EffectControl::Awake() {
    Restart();
    // Calls the parts directly, not through SetSpeed, so m_fSpeed keeps the wanted speed for
    // OnEnable to hand out.
    ForEachPart([](BaseEffect& part) { part.SetAnimationRate(0); });  // until it starts
}

void EffectControl::OnEnable() {
    Restart();
    SetSpeed(m_fSpeed);
}

// Restarts once more, so that time counts from here.
void EffectControl::Start() {
    OnEnable();
}

void EffectControl::Update() {
    // Subtracts as doubles and narrows the small result; a float clock near 100000 seconds could
    // only step by about 0.008. The speed isn't included, as parts have it as their rate.
    const auto elapsed = static_cast<float>(engine::Time::Now() - playStartTime_);
    ForEachPart([&](BaseEffect& part) { part.UpdateTime(elapsed); });
}

}  // namespace render
