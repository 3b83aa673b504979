#pragma once

#include "object/features/FeatureSlots.h"

/// Looks that a figure can have for a while. Whatever was set stays when it gets another model.
namespace object {

/// Shows it behind walls, in a colour of its own.
class XRayFeature : public XRaySlot {
    ENGINE_TYPE(XRayFeature);

public:
    using XRaySlot::XRaySlot;
    /// Bits 16 to 23 are red, 8 to 15 green, 0 to 7 blue.
    void SetXRayColor(std::uint32_t color) override;
    void SetXRayEnable(bool enable) override { isOn_ = enable; }
    void TakeOff() override;

    /// Also for parts that have come since.
    void OnCreated() override;

private:
    void ApplyXRayShader();
    void ApplyColor();

    std::uint32_t color_ = 0xFFFFFF;
    bool isOn_ = false;
};

class GrayFeature : public GraySlot {
    ENGINE_TYPE(GrayFeature);

public:
    using GraySlot::GraySlot;
    /// What is shown.
    bool CastGray() const { return Handle() && Handle()->IsGray(); }
    void SetCastGray(bool cast) override;

    void OnCreated() override { SetCastGray(isWanted_); }
    void Destroy() override;

private:
    bool isWanted_ = false;
};

/// Bends the picture behind it. Only effects can.
class DistortionFeature : public DistortionSlot {
    ENGINE_TYPE(DistortionFeature);

public:
    using DistortionSlot::DistortionSlot;
    bool CastDistortion() const { return isWanted_; }
    void SetCastDistortion(bool cast) override;
    void OnCreated() override { SetCastDistortion(isWanted_); }

private:
    bool isWanted_ = false;
};

/// A line around it. It appears with the next frame in which the model is there.
class OutlineFeature : public OutlineSlot {
    ENGINE_TYPE(OutlineFeature);

public:
    using OutlineSlot::OutlineSlot;
    /// 0 switches it off. Colours and width count when it is switched on; later ones are ignored.
    void SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) override;

    void OnCreated() override { isPending_ |= isOn_; }
    void Update(float time, float deltaTime) override;

private:
    bool isOn_ = false, isPending_ = false;
    ObjectWrapper::Outline look_;
};

/// Its colour, times a tint.
class ColorfulFeature : public ColorSlot {
    ENGINE_TYPE(ColorfulFeature);

public:
    using ColorSlot::ColorSlot;
    /// Bits 16 to 23 are red, 8 to 15 green, 0 to 7 blue.
    void SetColor(std::uint32_t color) override;
    void SetVecColor(float red, float green, float blue) override;
    /// As the model has it, until the next change.
    void ResetColor() override;
    /// These three are about the tint, which multiplies all colours that are set later. RestoreColor shows the colour
    /// without it. False while the model is not there: that one then begins with the new tint, and the next colour has
    /// the old one.
    engine::Color GetColor() const override;
    bool TrySetColor(engine::Color color) override;
    void RestoreColor() override;

    void OnCreated() override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    void Apply(engine::Color tint);

    engine::Color tint_ = engine::kWhite;
};

}  // namespace object
