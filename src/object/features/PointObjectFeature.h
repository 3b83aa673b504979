#pragma once

#include "object/features/FeatureSlots.h"

namespace object {

/// Keeps the places around a model that its row in the table of points names. They are mount points like others.
class PointObjectFeature : public PointSlot {
    ENGINE_TYPE(PointObjectFeature);

public:
    using PointSlot::PointSlot;
    ~PointObjectFeature() override { Release(); }

    /// Makes them anew. A model without a row has none.
    void Reset();
    void Release();
    std::vector<engine::Node*> GetPoints() const override;

    void OnCreated() override { Reset(); }
    void OnDisplayChanged(int) override { Release(); }
    /// Points of a figure that isn't shown stay where they are.
    void SetShow(bool show) override { isShown_ = show; }
    void LateUpdate(float time, float deltaTime) override;
    void Destroy() override;

private:
    struct Point {
        engine::Handle<engine::Node> node, before;  ///< what was the mount point until then
        core::eBoneName part;
        engine::Vector3 offset;
        bool rotatesOffset, takesRotation;
    };
    std::vector<Point> points_;
    bool isShown_ = true;
};

}  // namespace object
