#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/objects/FixedValue.h"
#include "core/objects/TrackedObject.h"
#include "engine/maths/Geometry.h"

/// The shapes of a camera's picture, for code that asks for one. The engine's cameras have their own: these compute
/// nothing and ignore what is set.
namespace data {

class CameraLens {
public:
    explicit CameraLens(std::string_view /*name*/) {}
    virtual ~CameraLens() = default;

    core::FixedValue<engine::Matrix4x4> matrix, UnprojectionMatrix;
    core::FixedValue<float> near, far;
    core::FixedValue<std::vector<float>> FrustumCorners;
    void AttachTo(core::TrackedObject*, bool) {}

    virtual engine::Vector3 Project(engine::Vector3) const { return {}; }
    virtual engine::Vector3 Unproject(float /*x*/, float /*y*/, float /*z*/, engine::Vector3) const { return {}; }
    virtual float GetAspectRatio() const { return 0; }
    virtual void SetAspectRatio(float) {}
    virtual void InvalidateMatrix() {}
    virtual void UpdateMatrix() {}
    virtual void SetScissorRect(float /*x*/, float /*y*/, float /*width*/, float /*height*/) {}
    virtual void SetViewport(float /*x*/, float /*y*/, float /*width*/, float /*height*/) {}
};

class ProjectionLens {
public:
    ProjectionLens(float, float, std::string_view /*name*/) {}

    core::FixedValue<float> ProjectionWidth, ProjectionHeight;
    float GetExtent() const { return 0; }
    void SetExtent(float) {}
    void UpdateProjection() {}
    engine::Vector3 Unproject(float /*x*/, float /*y*/, float /*z*/, engine::Vector3) const { return {}; }
    std::shared_ptr<ProjectionLens> Clone() const { return nullptr; }
    void AttachTo(core::TrackedObject*, bool) {}
};

}  // namespace data
