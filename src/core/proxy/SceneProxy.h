#pragma once

#include <vector>

#include "core/types/WorldTypes.h"
#include "engine/base/Delegate.h"

namespace engine {
class Value;
}

namespace core {

/// Through these, everyone reaches the current scene without knowing its classes. The scene binds them
/// when it starts; until then they answer false, 0 or none.
///
/// Positions are given as x and z. Main thread only.
struct SceneProxy {
    template <class Signature>
    using Hook = engine::Delegate<Signature>;
    using Path = std::vector<engine::Vector3>;

    /// The ground's height. Worlds other than the true one have none.
    static inline Hook<float(WorldType, float x, float z)> GetHeight;
    static inline Hook<bool()> HasSceneHeight;
    static inline Hook<void(float x, float z, engine::Vector3& point)> GetGroundNormal;

    static inline Hook<bool(float x, float z)> IsWalkable;
    static inline Hook<bool(float x, float z, float radius)> IsAreaFree;
    /// True where the way is free; else `point` is the first blocked one.
    static inline Hook<bool(float fromX, float fromZ, float toX, float toZ, engine::Vector3& point)> ProbeLine;

    /// For near targets, for all others, and for a mover of a given size. Each fills the path.
    static inline Hook<bool(float fromX, float fromZ, float toX, float toZ, Path&path)> FindPath, FindPathFar;
    static inline Hook<bool(float fromX, float fromZ, float toX, float toZ, Path& path, const engine::Value& size)>
        FindPathFor;

    static inline Hook<void(float x, float z)> MoveFocus;
    static inline Hook<void(float x, float y, float z)> SetCameraOffset, SetCameraShakeOffset;

    /// The ground under a place on the screen.
    static inline Hook<bool(float x, float y, engine::Vector3& point, engine::Rect view)> RayMap;
    /// A texture.
    static inline Hook<engine::AnyHandle()> CaptureMiniMap;
};

}  // namespace core
