#pragma once

#include "core/enums/ObjectTypes.h"
#include "core/objects/QelmarBehaviour.h"
#include "engine/render/Camera.h"

namespace render {

/// Keeps its node turned to the camera that shows it: that of the world which the node's layer belongs to.
class BillBoardBehaviour : public core::QelmarBehaviour {
    ENGINE_TYPE(BillBoardBehaviour);

public:
    /// What of the camera's direction doesn't count: with eAxisY it only turns about the vertical.
    core::BillboardAxis m_uRotAxis = core::BillboardAxis::eAxisAny;

    /// A `fixed` one stays, whatever the node's layer becomes, until the component is disabled.
    void SetBillboardCamera(engine::Handle<engine::Camera> camera, bool fixed);

    int GetTypeCode() const override { return static_cast<int>(core::ExtBehaviourType::eBillBoardBehaviour); }
    void CloneTo(QelmarBehaviour* target) const override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    engine::Handle<engine::Camera> camera_;
    int layer_ = 0;
    bool isFixed_ = false;
};

}  // namespace render
