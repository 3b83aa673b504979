/*
 * Turns a node against the view direction of a camera, after the frame's other updates. OnEnable
 * picks the camera by the node's layer, LateUpdate picks again when that layer changes, and
 * OnDisable forgets it. A camera set as fixed skips the second choice.
 */
#include "render/billboards/BillBoardBehaviour.h"

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"

namespace render {

ENGINE_DEFINE(BillBoardBehaviour, core::QelmarBehaviour, "Tessark.RenderSystem.BillBoardBehaviour") {
    type.Stored("m_uRotAxis", &BillBoardBehaviour::m_uRotAxis);
}

void BillBoardBehaviour::CloneTo(QelmarBehaviour* target) const {
    // A target of another class gets only what the base copies.
    if (auto* other = dynamic_cast<BillBoardBehaviour*>(target)) other->m_uRotAxis = m_uRotAxis;
    QelmarBehaviour::CloneTo(target);
}

void BillBoardBehaviour::SetBillboardCamera(engine::Handle<engine::Camera> camera, bool fixed) {
    camera_ = camera;
    isFixed_ = fixed;
    // LateUpdate compares with this to notice a change of layer.
    layer_ = GetNode().layer;
}

void BillBoardBehaviour::OnEnable() {
    const RenderSystemManager* system = RenderSystemManager::Instance;
    if (!system) return;
    const core::WorldType world = core::LayerIdUtil::ToWorld(GetNode().layer);
    SetBillboardCamera(system->GetWorldCamera(world), false);
    if (!camera_)
        engine::Log::Error("公告板脚kq本异常，请先创建好该kq世界相机！！" +
                           std::string(core::WorldTypeConvert::GetWorldName(world)));
}

void BillBoardBehaviour::OnDisable() {
    camera_ = {};
    isFixed_ = false;
}

void BillBoardBehaviour::LateUpdate() {
    using core::BillboardAxis;
    if (layer_ != GetNode().layer && !isFixed_) OnEnable();
    if (!camera_) return;
    // It uses the camera's direction, not its position, so boards with the same camera and axis
    // stand parallel. With eAxisY, a forward of (0, -0.6, 0.8) gives (0, 0, -0.8).
    engine::Vector3 direction = -camera_->GetTransform().Forward();
    if (m_uRotAxis == BillboardAxis::eAxisX) direction.x = 0;
    if (m_uRotAxis == BillboardAxis::eAxisY) direction.y = 0;
    if (m_uRotAxis == BillboardAxis::eAxisZ) direction.z = 0;
    GetTransform().SetForward(direction);
}

}  // namespace render
