#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "engine/motion/Curve.h"
#include "render/effectparts/EffectControl.h"

namespace render {

/// Plays a curve.
class CurveAni : public core::UIDataObject {
    ENGINE_TYPE(CurveAni);

public:
    bool v_Enable = false;  ///< it is in use
    std::shared_ptr<engine::Curve> v_Curve = std::make_shared<engine::Curve>();
    float v_Speed = 1;
    float v_ValueLen = 0;  ///< for NormalizeValues
    bool v_Loop = true;
    float m_fSpeedZoom = 1;  ///< the effect's own speed

    float V_Value() const { return value_; }
    void InitCurve();
    void ResetTime() { time_ = 0; }
    /// False once it is over, until ResetTime.
    bool Advance(float seconds);

    void SetKeys(std::vector<engine::Keyframe> keys) { v_Curve->SetKeys(std::move(keys)); }
    /// Stretches the values so that they span `v_ValueLen`, up from the smallest one. 0 does nothing.
    void NormalizeValues();
    /// Upside down.
    void InvertValues();

private:
    template <class F>
    void ChangeValues(F change);

    float value_ = 0, time_ = 0;
};

/// Plays a curve into a number of its material. It stands still until Play.
class CurveRangeAni : public BaseEffect {
    ENGINE_TYPE(CurveRangeAni);

public:
    std::shared_ptr<CurveAni> v_CurveRange = std::make_shared<CurveAni>();
    std::string v_RangeName = "_Range";
    int v_RangeIndex = 0;  ///< 1 to 4 is one number of a vector

    void Play();
    void SetStop(bool stop) { isStopped_ = stop; }
    void ResetRange();
    void InitCurve();
    /// Makes it flash once in a second, with the property that the shader of its node has for that.
    void SetupDefault();

    void SetCurveEnable(bool enable) { v_CurveRange->v_Enable = enable; }
    void SetCurveKeys(std::vector<engine::Keyframe> keys) { v_CurveRange->SetKeys(std::move(keys)); }
    void SetCurveSpeed(float speed) { v_CurveRange->v_Speed = speed; }
    void SetRangeName(std::string name) { v_RangeName = std::move(name); }
    void SetRangeIndex(int index) { v_RangeIndex = index; }
    void SetLoop(bool loop);
    void NormalizeCurve();
    void InvertCurve();

    /// 0 holds it.
    void SetAnimationRate(float rate) override;
    void Start() override { InitCurve(); }
    void FixedUpdate() override;

private:
    void WriteRange(float value);

    engine::Handle<engine::Material> material_;
    engine::Vector4 vector_;
    bool isStopped_ = false;
};

/// Templates carry it; it does nothing.
class CurveFadeAni : public engine::Component {
    ENGINE_TYPE(CurveFadeAni);
};

/// Drives several curves of one mesh together. They stand still until PlayAll.
class MeshEffect : public engine::Component {
    ENGINE_TYPE(MeshEffect);

public:
    std::vector<engine::Handle<CurveRangeAni>> v_CurveRangeAniList;

    void InitAll() { ForEach(&CurveRangeAni::InitCurve); }
    void PlayAll() { ForEach(&CurveRangeAni::Play); }
    void SetStopAll(bool stop) { ForEach(&CurveRangeAni::SetStop, stop); }
    void ResetAll() { ForEach(&CurveRangeAni::ResetRange); }
    void SetLoopAll(bool loop) { ForEach(&CurveRangeAni::SetLoop, loop); }
    void InvertAll() { ForEach(&CurveRangeAni::InvertCurve); }
    void SetupDefaultAll() { ForEach(&CurveRangeAni::SetupDefault); }

    void Start() override;

private:
    template <class... P, class... A>
    void ForEach(void (CurveRangeAni::*change)(P...), A... values) {
        for (const auto& animation : v_CurveRangeAniList)
            if (animation) ((*animation).*change)(values...);
    }
};

/// Gives its material a colour. When its effect is used again, the material looks as at first, and gets it anew; so it
/// is with the next.
class MaterialColor : public BaseEffect {
    ENGINE_TYPE(MaterialColor);

public:
    engine::Color v_Color = engine::kWhite;
    std::string v_ColorName = "_TintColor";  ///< empty is the main colour

    void ApplyColor();
    void SetColor(float r, float g, float b, float a) { v_Color = {r, g, b, a}, ApplyColor(); }
    engine::Color GetColor() const { return v_Color; }
    void Start() override { ApplyColor(); }
    void OnEnable() override {
        if (material_) ApplyColor();
    }

private:
    engine::Handle<engine::Material> material_;  ///< once it has started
};

/// Moves a texture of its material.
class MaterialUv : public BaseEffect {
    ENGINE_TYPE(MaterialUv);

public:
    engine::Vector2 v_UVOffset;
    std::string v_TexName;  ///< empty is the main one

    void ApplyOffset();
    void SetOffset(float x, float y) { v_UVOffset = {x, y}, ApplyOffset(); }
    void Start() override { ApplyOffset(); }
    void OnEnable() override {
        if (material_) ApplyOffset();
    }

private:
    engine::Handle<engine::Material> material_;  ///< once it has started
};

}  // namespace render
