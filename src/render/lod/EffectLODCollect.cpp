/*
 * Gathers the parts of an effect once it starts and switches them by a level that all effects
 * share. Start fills parts_ before it joins s_collectors, through which SetEffectLOD reaches every
 * started effect; OnDestroy leaves that list.
 */
#include "render/lod/EffectLODCollect.h"

#include <utility>

namespace render {

ENGINE_DEFINE(EffectLODCollect, engine::Component, "Tessark.CommonSystem.Proxy.Component.EffectLODCollect") {
    type.Stored("IgnoreLod", &EffectLODCollect::ignoreLod_);
}

void EffectLODCollect::SetEffectLOD(int level) {
    EFFECT_LOD_LEVEL = level;
    // Loops over a copy, so a collector that joins or leaves meanwhile doesn't upset the loop.
    for (const EffectLODCollect* collector : std::vector(s_collectors)) collector->ApplyLod();
}

void EffectLODCollect::SetIgnoreLod(bool ignore) {
    if (std::exchange(ignoreLod_, ignore) != ignore) ApplyLod();
}

void EffectLODCollect::Start() {
    for (const engine::Transform* child : GetTransform().Children())
        if (child->Name().starts_with("mod_eff")) parts_.push_back(&child->GetNode());
    CollectPreEffects(GetTransform());
    s_collectors.push_back(this);
    ApplyLod();
}

void EffectLODCollect::OnEnable() {
    // One that was kept to be used again comes with all its parts on.
    if (EFFECT_LOD_LEVEL == 0 || EFFECT_LOD_LEVEL == 1) ApplyLod();
}

void EffectLODCollect::OnDestroy() {
    std::erase(s_collectors, this);
}

void EffectLODCollect::CollectPreEffects(const engine::Transform& transform) {
    for (const engine::Transform* child : transform.Children()) {
        // The search stops at a match: whatever lies below is switched along with it.
        if (child->Name().starts_with("pre_eff"))
            parts_.push_back(&child->GetNode());
        else
            CollectPreEffects(*child);
    }
}

void EffectLODCollect::ApplyLod() const {
    // An exempt effect counts as level 2, which shows all. At level 1 "mod_eff_a_lod2" stays on
    // and "mod_eff_a" goes off.
    const int level = ignoreLod_ ? 2 : EFFECT_LOD_LEVEL;
    for (const auto& part : parts_)
        if (part) part->SetActive(level == 1 ? part->name.find("_lod2") != std::string::npos : level != 0);
}

}  // namespace render
