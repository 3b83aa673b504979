/*
 * Feeds an effect's material with two neighbouring colours out of two or three and moves on to the
 * next pair every half round. It also switches the effect's playing flag at random, and a separate
 * helper sets a particle system's constant emission rate. InitData has to find the material first;
 * until then SetColor and Update do nothing.
 */
#include "render/scenery/PlayerEffectControl.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathEx.h"
#include "engine/log/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace render {

ENGINE_DEFINE(PlayerEffectControl, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.PlayerEffectControl") {
    type.Stored("Color1", &PlayerEffectControl::Color1)
        .Stored("Color2", &PlayerEffectControl::Color2)
        .Stored("Color3", &PlayerEffectControl::Color3)
        .Stored("nColorNumber", &PlayerEffectControl::nColorNumber)
        .Stored("fSpeed", &PlayerEffectControl::fSpeed)
        .Stored("bIsBody", &PlayerEffectControl::bIsBody)
        .Method("SetColor", &PlayerEffectControl::SetColor)
        .Method("ResetColorIndex", &PlayerEffectControl::ResetColorIndex);
}

void PlayerEffectControl::InitData() {
    auto* renderer = GetNode().GetComponent<engine::Renderer>();
    if (!renderer) return;
    material_ = renderer->GetMaterial();
    if (bIsBody) SetColor();
}

void PlayerEffectControl::SetColor() {
    if (!material_) return;
    const engine::Color colors[] = {Color1, Color2, Color3};
    const int count = std::clamp(nColorNumber, 2, 3);
    material_->SetFloat("_ChangeSpeed", fSpeed);
    // The index wraps around: with three colours and colorIndex_ 2, the pair is Color3 and Color1.
    material_->SetColor("_Color1", colors[colorIndex_ % count]);
    material_->SetColor("_Color2", colors[(colorIndex_ + 1) % count]);
}

void PlayerEffectControl::ResetColorIndex() {
    colorIndex_ = 0;
    SetColor();
}

// A count other than 2 or 3 keeps the old one. The material isn't touched until SetColor runs.
void PlayerEffectControl::SetColors(int count, engine::Color color1, engine::Color color2, engine::Color color3) {
    if (count == 2 || count == 3) nColorNumber = count;
    Color1 = color1;
    Color2 = color2;
    Color3 = color3;
}

void PlayerEffectControl::CloneTo(QelmarBehaviour* target) const {
    auto& other = dynamic_cast<PlayerEffectControl&>(*target);
    other.SetColors(nColorNumber, Color1, Color2, Color3);
    other.fSpeed = fSpeed;
    other.bIsBody = bIsBody;
    // Comes last, because InitData may pass the colours and speed just copied to the material.
    other.InitData();
}

void PlayerEffectControl::Update() {
    if (!material_) return;
    const double now = engine::Time::Now();
    if (bIsBody) {
        // At fSpeed 0.5 a round takes 2 s, so the colours move on each second. An update sees one
        // change at most, however much time has passed.
        const double round = now * fSpeed;
        const bool isSecondHalf = round - std::floor(round) >= 0.5;
        if (isSecondHalf != isSecondHalf_) {
            isSecondHalf_ = isSecondHalf;
            colorIndex_ = (colorIndex_ + 1) % std::clamp(nColorNumber, 2, 3);
            SetColor();
        }
    }
    // Every second second it is drawn anew whether the effect plays.
    const bool isEven = static_cast<std::int64_t>(now) % 2 == 0;
    // isDrawn_ limits this to the first update of an even second; the odd second clears it.
    if (isEven && !isDrawn_) material_->SetFloat("_Playing", core::MathEx::RandomRange(0, 100) < 51 ? 0.0f : 1.0f);
    isDrawn_ = isEven;
}

bool ParticleSystemProxy::SetROTConst(engine::ParticleSystem* particles, float rate) {
    auto fail = [](const std::string& why) {
        engine::Log::Error("ParticleSystemProxy/SetROTConst " + why);
        return false;
    };
    if (!particles) return fail("ParticleSystem==null.");
    // Written as a negation so that NaN is refused as well; 0 and 110 themselves are allowed.
    if (!(rate >= 0 && rate <= 110)) return fail("数值设置不合理");
    engine::CurveValue& current = particles->emission.rateOverTime;
    // A rate that follows a curve is left as it is, since the assignment below would replace it
    // with a constant.
    if (current.mode != engine::CurveValue::Constant) return fail("ROT 曲线不是 Const 类型");
    current = rate;
    return true;
}

}  // namespace render
