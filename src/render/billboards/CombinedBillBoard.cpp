/*
 * Works out one rotation for a whole group of billboards and hands it to their material, together
 * with their places. Start fetches the shared material, and Update sends new arrays only when the
 * main camera has turned.
 */
#include "render/billboards/CombinedBillBoard.h"

#include "engine/objects/Kinds.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace render {

using engine::Vector3;

ENGINE_DEFINE(CombinedBillBoard, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.Component.CombinedBillBoard") {
    type.Stored("m_arrPos", &CombinedBillBoard::m_arrPos);
}

void CombinedBillBoard::Start() {
    if (const auto* renderer = GetNode().GetComponent<engine::Renderer>()) material_ = renderer->SharedMaterial();
}

void CombinedBillBoard::Update() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera || !material_) return;
    Vector3 face = -camera->GetTransform().Forward();
    face.y = 0;
    const Vector3 up = camera->GetTransform().Up();
    // Squared lengths: a change below about 0.00001 counts as none.
    if ((face - lastFace_).SqrMagnitude() < 1e-10f && (up - lastUp_).SqrMagnitude() < 1e-10f) return;
    lastFace_ = face;
    lastUp_ = up;

    engine::Transform& transform = GetTransform();
    transform.SetPosition({});
    transform.SetRotation(engine::Quaternion::LookRotation(face, up));
    // The node's transform serves as a calculator: the rotation goes in as a world one and comes
    // out relative to the parent. The next line resets it, or the mesh would be turned twice.
    const engine::Matrix4x4 turn = engine::Matrix4x4::TRS({}, transform.LocalRotation(), engine::kOne);
    transform.SetLocalRotation({});

    std::vector<engine::Vector4> places;
    for (Vector3 place : m_arrPos) places.push_back({place.x, place.y, place.z, 0});
    // The same matrix for each place, so that both arrays have equal length.
    material_->SetMatrixArray("_TransMatrix", std::vector(places.size(), turn));
    material_->SetVectorArray("_TransPos", places);
}

}  // namespace render
