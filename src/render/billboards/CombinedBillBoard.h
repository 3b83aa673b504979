#pragma once

#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"

namespace render {

/// Turns many upright billboards, which share one mesh and one material, to the main camera.
///
/// The shader gets a place for each in "_TransPos", and its turn in "_TransMatrix". The node itself stands at the
/// world's origin.
class CombinedBillBoard : public core::QelmarBehaviour {
    ENGINE_TYPE(CombinedBillBoard);

public:
    std::vector<engine::Vector3> m_arrPos;

    void Start() override;
    void Update() override;

private:
    engine::Handle<engine::Material> material_;
    engine::Vector3 lastFace_, lastUp_;  ///< of the camera, by which they were turned last
};

}  // namespace render
