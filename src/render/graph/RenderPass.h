#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/containers/ObjectPool.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace engine {
class Camera;
class Node;
class Shader;
}  // namespace engine

/// The records of a render pipeline that chooses and orders its objects by itself. The engine's cameras do that
/// here: the bases do nothing, ignore what is set, and wait for somebody to derive from them.
namespace render {

struct RenderStateInfo : core::PooledObject {
    RenderStateInfo() : PooledObject(core::PoolObjectType::eRenderState) {}

    engine::Handle<engine::Node> sceneObject;
    unsigned key = 0;
    int intA = 0, intB = 0, intC = 0, intD = 0, intE = 0;
    float floatValue = 0;
    engine::Matrix4x4 matrix;
    engine::Handle<engine::Shader> shader;
    std::shared_ptr<core::PooledObject> objectOps;
    engine::Handle<engine::Camera> camera;

    /// Those that it leaves out keep their values.
    void Initialize() override {
        sceneObject = {}, shader = {}, camera = {}, objectOps = nullptr;
        key = 0, intB = intD = intE = 0, floatValue = 0;
    }
    void Destroy() override { objectOps = nullptr, camera = {}; }
};
inline std::unique_ptr<core::ObjectPool> MakeRenderStatePool() {
    return core::MakePool<RenderStateInfo>(2048);
}

/// Chooses the objects that a camera shows.
class CullContext {
public:
    CullContext(engine::Camera*, std::string_view /*name*/) {}
    virtual ~CullContext() = default;

    virtual void Begin() {}
    virtual void Clear() {}
    virtual void Collect(engine::Node& /*root*/, std::vector<engine::Node*>& /*objects*/) {}
    virtual void Include(engine::Node&) {}
    virtual void IncludeAll(const std::vector<engine::Node*>&) {}
};

/// Orders and draws them.
class RenderPass {
public:
    using States = std::vector<RenderStateInfo*>;

    explicit RenderPass(std::string_view /*name*/) {}
    virtual ~RenderPass() = default;

    virtual void Clear() {}
    virtual void Prepare(CullContext&) {}
    virtual void Sort(int, int) {}
    virtual void Arrange(int, int) {}
    virtual void Render(engine::Camera&) {}
    virtual void DrawStates(const States&, int, engine::Camera&) {}

    bool DrawBackbuffer() const { return false; }
    bool NotDraw() const { return false; }
    bool OpenCull() const { return false; }
};

}  // namespace render
