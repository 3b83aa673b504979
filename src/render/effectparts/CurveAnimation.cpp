/*
 * Runs numbers of a material along a curve, and sets a material's colour or texture offset.
 * CurveRangeAni takes the node's own material on Play; from then on each fixed step advances its
 * CurveAni and writes the value into one property, until the curve ends and the property is set to
 * 0. MeshEffect passes its calls on to a list of such animations and skips missing ones.
 * MaterialColor and MaterialUv have no clock: they write when they start, are enabled again or are
 * changed.
 */
#include "render/effectparts/CurveAnimation.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace render {

// m_fSpeedZoom isn't stored, since SetAnimationRate sets it while the effect runs.
ENGINE_DEFINE(CurveAni, core::UIDataObject, "ZR.Effect.CurveAni") {
    type.Stored("v_Enable", &CurveAni::v_Enable)
        .Stored("v_Curve", &CurveAni::v_Curve)
        .Stored("v_Speed", &CurveAni::v_Speed)
        .Stored("v_ValueLen", &CurveAni::v_ValueLen)
        .Stored("v_Loop", &CurveAni::v_Loop);
}
ENGINE_DEFINE(CurveRangeAni, BaseEffect, "ZR.Effect.CurveRangeAni") {
    type.Stored("v_CurveRange", &CurveRangeAni::v_CurveRange)
        .Stored("v_RangeName", &CurveRangeAni::v_RangeName)
        .Stored("v_RangeIndex", &CurveRangeAni::v_RangeIndex)
        .Method("Play", &CurveRangeAni::Play)
        .Method("SetStop", &CurveRangeAni::SetStop)
        .Method("ResetRange", &CurveRangeAni::ResetRange)
        .Method("InitCurve", &CurveRangeAni::InitCurve)
        .Method("SetupDefault", &CurveRangeAni::SetupDefault)
        .Method("SetCurveEnable", &CurveRangeAni::SetCurveEnable)
        .Method("SetCurveSpeed", &CurveRangeAni::SetCurveSpeed)
        .Method("SetRangeName", &CurveRangeAni::SetRangeName)
        .Method("SetRangeIndex", &CurveRangeAni::SetRangeIndex)
        .Method("SetLoop", &CurveRangeAni::SetLoop)
        .Method("NormalizeCurve", &CurveRangeAni::NormalizeCurve)
        .Method("InvertCurve", &CurveRangeAni::InvertCurve);
}
ENGINE_DEFINE(CurveFadeAni, engine::Component, "ZR.Effect.CurveFadeAni") {}
ENGINE_DEFINE(MeshEffect, engine::Component, "ZR.Effect.MeshEffect") {
    type.Stored("v_CurveRangeAniList", &MeshEffect::v_CurveRangeAniList)
        .Method("InitAll", &MeshEffect::InitAll)
        .Method("PlayAll", &MeshEffect::PlayAll)
        .Method("SetStopAll", &MeshEffect::SetStopAll)
        .Method("ResetAll", &MeshEffect::ResetAll)
        .Method("SetLoopAll", &MeshEffect::SetLoopAll)
        .Method("InvertAll", &MeshEffect::InvertAll)
        .Method("SetupDefaultAll", &MeshEffect::SetupDefaultAll);
}
ENGINE_DEFINE(MaterialColor, BaseEffect, "ZR.Effect.MaterialColor") {
    type.Stored("v_Color", &MaterialColor::v_Color)
        .Stored("v_ColorName", &MaterialColor::v_ColorName)
        .Method("SetColor", &MaterialColor::SetColor)
        .Method("ApplyColor", &MaterialColor::ApplyColor);
}
ENGINE_DEFINE(MaterialUv, BaseEffect, "ZR.Effect.MaterialUv") {
    type.Stored("v_UVOffset", &MaterialUv::v_UVOffset)
        .Stored("v_TexName", &MaterialUv::v_TexName)
        .Method("SetOffset", &MaterialUv::SetOffset)
        .Method("ApplyOffset", &MaterialUv::ApplyOffset);
}

// ---- The curve ----

void CurveAni::InitCurve() {
    time_ = 0;
    value_ = v_Curve->Evaluate(0);
}

// Time counts from the first key, wherever that lies: keys at 2 and 3 give a length of 1 and are
// read from 2 on. An empty curve has length 0.
bool CurveAni::Advance(float seconds) {
    const std::vector<engine::Keyframe>& keys = v_Curve->Keys();
    const float start = keys.empty() ? 0 : keys.front().time, length = keys.empty() ? 0 : keys.back().time - start;
    // The check comes before the step, so the last step may run past the end. With length 1 and
    // steps of 0.4 the times are 0.4, 0.8 and 1.2, and the fourth call finds it over.
    if (time_ <= length) {
        time_ += seconds * m_fSpeedZoom * v_Speed;
        value_ = v_Curve->Evaluate(time_ + start);
        return true;
    }
    // A loop spends this call on going back to 0, and the value stays the last one until the next
    // call. Without a loop the time stays past the end, so later calls return false too.
    if (v_Loop) time_ = 0;
    return v_Loop;
}

/// The function gets the smallest and the largest value, and one of them.
template <class F>
void CurveAni::ChangeValues(F change) {
    std::vector<engine::Keyframe> keys = v_Curve->Keys();
    if (keys.empty()) return;
    // These are copies of the two keys, so the bounds hold still while the loop below changes the
    // values.
    const auto [lowest, highest] = std::ranges::minmax(keys, {}, &engine::Keyframe::value);
    for (engine::Keyframe& key : keys) key.value = change(lowest.value, highest.value, key.value);
    v_Curve->SetKeys(std::move(keys));
}

// Values 2, 3 and 6 with a length of 8 become 2, 4 and 10. A flat curve has no span to divide by,
// so all its values go to the top, the lowest plus the length.
void CurveAni::NormalizeValues() {
    if (v_ValueLen <= 0) return;
    ChangeValues([this](float lowest, float highest, float value) {
        return lowest + v_ValueLen * (highest > lowest ? (value - lowest) / (highest - lowest) : 1);
    });
}

// Mirrors within the same bounds: 2, 3 and 6 become 6, 5 and 2. Doing it twice gives the old
// values back.
void CurveAni::InvertValues() {
    ChangeValues([](float lowest, float highest, float value) { return lowest + (highest - value); });
}

// ---- Into a material ----

void CurveRangeAni::InitCurve() {
    // A curve that isn't in use is left as it is. The loop, normalize and invert calls below keep
    // to the same rule.
    if (v_CurveRange->v_Enable) v_CurveRange->InitCurve();
}
void CurveRangeAni::SetLoop(bool loop) {
    if (v_CurveRange->v_Enable) v_CurveRange->v_Loop = loop;
}
void CurveRangeAni::NormalizeCurve() {
    if (v_CurveRange->v_Enable) v_CurveRange->NormalizeValues();
}
void CurveRangeAni::InvertCurve() {
    if (v_CurveRange->v_Enable) v_CurveRange->InvertValues();
}

// Unlike the base, this lets 0 through. The curve then advances by nothing and still counts as
// running, so its value is held.
void CurveRangeAni::SetAnimationRate(float rate) {
    m_fAnimationRate = v_CurveRange->m_fSpeedZoom = rate;
}

// The whole vector is read when the material is found, so that WriteRange can change one number
// and write the other three back as they were.
void CurveRangeAni::Play() {
    if (!material_) {
        material_ = FindOwnMaterial();
        if (material_) vector_ = material_->GetVector(v_RangeName);
    }
    v_CurveRange->ResetTime();
    isStopped_ = false;
}

// Before the first Play there is no material yet, so nothing is written.
void CurveRangeAni::ResetRange() {
    if (material_) WriteRange(0);
}

// Needs a material, which callers check. Index 3 changes z of the vector; an index outside 1 to 4
// writes a plain float instead.
void CurveRangeAni::WriteRange(float value) {
    float* const numbers[] = {&vector_.x, &vector_.y, &vector_.z, &vector_.w};
    if (v_RangeIndex < 1 || v_RangeIndex > 4) return material_->SetFloat(v_RangeName, value);
    *numbers[v_RangeIndex - 1] = value;
    material_->SetVector(v_RangeName, vector_);
}

// A missing material, a curve not in use and a curve that is over all end the same way: it stops
// and writes 0 once. That is also how it comes to rest when Play was never called. SetStop leaves
// earlier, so the last value stays in the material.
void CurveRangeAni::FixedUpdate() {
    if (isStopped_) return;
    if (material_ && v_CurveRange->v_Enable && v_CurveRange->Advance(engine::Time::FixedDeltaTime()))
        return WriteRange(v_CurveRange->V_Value());
    isStopped_ = true;
    ResetRange();
}

void CurveRangeAni::SetupDefault() {
    if (!v_CurveRange->v_Enable) return;
    // Keys that were set before are kept. The first tangent is the slope straight down to the
    // second key: (0.0042 - 1) / 0.0926 is about -10.75.
    if (v_CurveRange->v_Curve->Keys().empty())
        SetCurveKeys({{.time = 0, .value = 1, .outTangent = -10.75f},
                      {.time = 0.0926f, .value = 0.0042f},
                      {.time = 1, .value = 1}});
    // Only the shader's name is needed, so the shared material will do and the node gets no copy
    // of its own.
    const engine::Renderer* renderer = GetNode().GetComponent<engine::SkinnedMeshRenderer>();
    if (!renderer) renderer = GetNode().GetComponent<engine::MeshRenderer>();
    const engine::Material* material = renderer ? renderer->SharedMaterial() : nullptr;
    if (!material || !material->GetShader()) return;
    const bool isPacked = material->GetShader()->name == "Custom/ModelBase/NormalViewFlashAlphaTest_Specular";
    v_RangeName = isPacked ? "_Parameter" : "_RimValue";
    v_RangeIndex = isPacked ? 3 : 0;
}

// Stopping comes before the reset, so that the curves rest until PlayAll. The reset reaches those
// that already have a material.
void MeshEffect::Start() {
    InitAll();
    SetStopAll(true);
    ResetAll();
}

// The material is looked up each time, as the renderer may have another one by now. Keeping it
// also tells OnEnable that the first call has been made.
void MaterialColor::ApplyColor() {
    material_ = FindOwnMaterial();
    if (material_) material_->SetColor(v_ColorName.empty() ? "_Color" : v_ColorName, v_Color);
}

// Sets the offset alone; the scale of the texture stays.
void MaterialUv::ApplyOffset() {
    material_ = FindOwnMaterial();
    if (material_) material_->SetTextureOffset(v_TexName.empty() ? "_MainTex" : v_TexName, v_UVOffset);
}

}  // namespace render
