#pragma once

#include "object/features/ObjectFeature.h"

namespace object {

/// Shows how far a flat figure sees, as a disc with a soft edge under it.
class ViewMaskFeature : public ObjectFeature {
    ENGINE_TYPE(ViewMaskFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_View;
    using ObjectFeature::ObjectFeature;

    void SetActive(bool on);
    /// How far beyond the figure, and how wide the edge is. In units of the world.
    void Apply(float range, float edge);

    void Update(float time, float deltaTime) override;
    void OnDisplayChanged(int displayId) override;
    void Destroy() override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    void MakeDisc();
    void Place();

    engine::Handle<engine::Node> disc_;
    engine::Handle<engine::Material> material_;
    float range_ = 1, edge_ = 0.5f;
    bool isActive_ = false, isPlaced_ = false;
};

/// Lets the pictures of a figure with bones lean to one side, as in the wind.
class WarpFeature : public ObjectFeature {
    ENGINE_TYPE(WarpFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_Warp;
    using ObjectFeature::ObjectFeature;

    /// Where the wind comes from. It takes effect while the feature is enabled, and gets there in some seconds.
    void SetWarp(float x, float y, float strength, float duration);
    void SetEnabled(bool on);
    /// Where the pictures lean, and how much.
    engine::Vector4 Params() const { return {now_.offset.x, now_.offset.y, now_.strength, 1}; }

    void Update(float time, float deltaTime) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    struct Lean {
        engine::Vector2 offset;
        float strength = 0;
    };
    Lean now_, from_, to_;
    float wanted_ = 0;  ///< the strength while it is enabled
    float duration_ = 0.5f, elapsed_ = 0;
    bool isActive_ = false;
};

}  // namespace object
