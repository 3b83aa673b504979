#pragma once

#include <array>
#include <vector>

#include "object/features/ObjectFeature.h"

namespace object {

/// Lets things that belong to a figure flash white and fade back: what was hung on it, or a new piece of clothing.
class EquipFlashFeature : public ObjectFeature {
    ENGINE_TYPE(EquipFlashFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_EquitFlash;
    static constexpr int kWhole = -1, kMergedParts = 5;
    using ObjectFeature::ObjectFeature;

    /// In so many seconds a flash of 1 fades.
    static inline float SpendTime = 1;

    /// In the place of an earlier one. `part` is a piece, 0 to 4, of clothes that were merged into one mesh: each
    /// flashes by itself, and goes on when they are merged anew.
    void StartFlash(engine::Node& object, float value = 1, int part = kWhole);
    /// As before the flash.
    void StopFlash(engine::Node& object);
    struct Place {
        engine::Node* object;
        int part = kWhole;
    };
    /// The flash there goes on here.
    void Redirect(Place from, Place to);

    void Update(float time, float deltaTime) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    void Destroy() override;

private:
    struct Flash {
        engine::Handle<engine::Node> object;
        int part;
        float value;
    };
    void Apply(const Flash& flash);

    std::vector<Flash> flashes_;
    std::array<float, kMergedParts> partValues_{};
};

}  // namespace object
