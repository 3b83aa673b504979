/*
 * Copies the wipe's place and side into the mesh's material at each Update, so changes to the
 * fields show without another call. Without a renderer or material it does nothing.
 */
#include "render/effect/CutEffect.h"

namespace render {

ENGINE_DEFINE(CutEffect, engine::Component, "CutEffect") {
    type.Stored("a", &CutEffect::a).Stored("isReverce", &CutEffect::isReverce);
}
ENGINE_DEFINE(EffectDelayDataHandler, engine::Component, "EffectDelayDataHandler") {
    type.Stored("m_belongSet", &EffectDelayDataHandler::m_belongSet);
}

void CutEffect::Update() {
    engine::Material* material = renderer_ ? renderer_->GetMaterial() : nullptr;
    if (!material) return;
    material->SetFloat("_CutX", a);
    material->SetFloat("_Rev", isReverce ? 1 : 0);
}

}  // namespace render
