#pragma once

#include <vector>

#include "core/enums/WorldTypes.h"
#include "core/service/Provided.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Handle.h"

namespace engine {
class Value;
}

namespace core {

/// What everyone may ask the current scene without knowing its classes:
///
///     core::Ask<core::SceneProxy>().GetHeight(WorldType::eTrueWorld, x, z)
///
/// Positions are given as x and z. Main thread only.
class SceneProxy {
public:
    using Path = std::vector<engine::Vector3>;

    /// The ground's height. Worlds other than the true one have none.
    virtual float GetHeight(WorldType world, float x, float z) const = 0;
    virtual bool HasSceneHeight() const = 0;
    /// Where the ground faces: straight up where it is level.
    engine::Vector3 GetGroundNormal(float x, float z) const;
    /// Where the picture would look for a place, since it stays inside the map. Leaves the point alone without a map.
    virtual void ClampFocus(float x, float z, engine::Vector3& focus) const = 0;

    virtual bool IsWalkable(float x, float z) const = 0;
    virtual bool CanArriveXYZ(float x, float y, float z) const = 0;
    /// True where the way is free; else `point` is the first blocked one.
    virtual bool ProbeLine(float fromX, float fromZ, float toX, float toZ, engine::Vector3& point) const = 0;
    /// Whether one can go from a place to all that lies so near to it.
    bool IsAreaFree(float x, float z, float radius) const;

    /// For near targets, for all others, and for a mover of a given size. Each fills the path.
    virtual bool FindPath(float fromX, float fromZ, float toX, float toZ, Path& path) = 0;
    virtual bool FindPathFar(float fromX, float fromZ, float toX, float toZ, Path& path) = 0;
    virtual bool FindPathFor(float fromX, float fromZ, float toX, float toZ, Path& path, const engine::Value& size) = 0;

    virtual void MoveFocus(float x, float z) = 0;
    virtual void SetCameraShakeOffset(float x, float y, float z) = 0;

    /// The ground under a place on the screen.
    virtual bool RayMap(float x, float y, engine::Vector3& point, engine::Rect view) const = 0;
    /// A texture.
    virtual engine::AnyHandle CaptureMiniMap() = 0;

    static SceneProxy& Nobody();

protected:
    ~SceneProxy() = default;
};

/// The answers while there is no scene: false, 0 or none. A test's scene derives from it.
class NoScene : public SceneProxy {
public:
    float GetHeight(WorldType, float, float) const override { return 0; }
    bool HasSceneHeight() const override { return false; }
    void ClampFocus(float, float, engine::Vector3&) const override {}
    bool IsWalkable(float, float) const override { return false; }
    bool CanArriveXYZ(float, float, float) const override { return false; }
    bool ProbeLine(float, float, float, float, engine::Vector3&) const override { return false; }
    bool FindPath(float, float, float, float, Path&) override { return false; }
    bool FindPathFar(float, float, float, float, Path&) override { return false; }
    bool FindPathFor(float, float, float, float, Path&, const engine::Value&) override { return false; }
    void MoveFocus(float, float) override {}
    void SetCameraShakeOffset(float, float, float) override {}
    bool RayMap(float, float, engine::Vector3&, engine::Rect) const override { return false; }
    engine::AnyHandle CaptureMiniMap() override { return {}; }
};

inline SceneProxy& SceneProxy::Nobody() {
    static NoScene none;
    return none;
}

}  // namespace core
