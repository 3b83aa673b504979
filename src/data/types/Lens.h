#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/maths/Geometry.h"

/// The shapes of a camera's picture, for code that asks for one. The engine's cameras have their own:
/// these compute nothing and ignore what is set.
namespace data {

class CameraLens {
public:
    explicit CameraLens(std::string_view /*name*/) {}

    engine::Matrix4x4 matrix() const { return {}; }
    void SetMatrix(const engine::Matrix4x4&) {}
    engine::Matrix4x4 UnprojectionMatrix() const { return {}; }
    float near() const { return 0; }
    void SetNear(float) {}
    float far() const { return 0; }
    void SetFar(float) {}
    float GetAspectRatio() const { return 0; }
    void SetAspectRatio(float) {}
    std::vector<float> FrustumCorners() const { return {}; }
    void SetFrustumCorners(const std::vector<float>&) {}

    engine::Vector3 Project(engine::Vector3) const { return {}; }
    engine::Vector3 Unproject(float /*x*/, float /*y*/, float /*z*/, engine::Vector3) const { return {}; }
    void InvalidateMatrix() {}
    void UpdateMatrix() {}
    void SetScissorRect(float /*x*/, float /*y*/, float /*width*/, float /*height*/) {}
    void SetViewport(float /*x*/, float /*y*/, float /*width*/, float /*height*/) {}
    void AttachTo(core::TrackedObject*, bool) {}
};

class ProjectionLens {
public:
    ProjectionLens(float, float, std::string_view /*name*/) {}

    float ProjectionWidth() const { return 0; }
    void SetProjectionWidth(float) {}
    float ProjectionHeight() const { return 0; }
    void SetProjectionHeight(float) {}
    float GetExtent() const { return 0; }
    void SetExtent(float) {}

    engine::Vector3 Unproject(float /*x*/, float /*y*/, float /*z*/, engine::Vector3) const { return {}; }
    void UpdateProjection() {}
    std::shared_ptr<ProjectionLens> Clone() const { return nullptr; }
    void AttachTo(core::TrackedObject*, bool) {}
};

}  // namespace data
