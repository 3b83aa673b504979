#pragma once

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

/// For those who choose and order by themselves what a camera draws, see CameraPipeline::AddDrawQueue. The engine's
/// cameras do that here: the bases do nothing, and ignore what is set.
namespace render {

/// What such a pass notes of one object.
struct RenderStateInfo : core::PooledObject {
    explicit RenderStateInfo(core::PoolObjectType kind = core::PoolObjectType::eRenderState,
                             std::optional<std::string> name = std::nullopt)
        : PooledObject(kind, std::move(name)) {}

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

/// Keeps 2048 of them, and has 512 from the start.
class RenderStatePool : public core::ObjectPool {
public:
    explicit RenderStatePool(std::string name)
        : ObjectPool(2048, [] { return std::unique_ptr<core::PooledObject>(std::make_unique<RenderStateInfo>()); }),
          name_(std::move(name)) {}
    const std::string& name() const { return name_; }

private:
    std::string name_;
};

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

    virtual bool DrawBackbuffer() const { return false; }
    void SetDrawBackbuffer(bool) {}
    /// It is passed over.
    virtual bool NotDraw() const { return false; }
    void SetNotDraw(bool) {}
    /// It wants its objects chosen anew each frame.
    virtual bool OpenCull() const { return false; }
    void SetOpenCull(bool) {}
};

}  // namespace render
