#pragma once

#include <array>

#include "core/enums/ModelParts.h"
#include "engine/scene/Node.h"

namespace engine {
class SortingGroup;
}
namespace object {
class ObjectWrapper;
}

namespace scene {

/// What lies above what on a flat map. Each layer is a sorting layer of the engine.
struct SceneLayer2D {
    const char* name;

    /// That of eDefault for any number that no layer has.
    static const SceneLayer2D& GetByKind(core::SceneLayer2DKind kind);
    void Apply(engine::SortingGroup& group) const;
};

/// The nodes that hold the things of a flat map, one for each layer.
class SceneLayerRoots {
public:
    SceneLayerRoots();
    /// Everything below the nodes ends with them.
    ~SceneLayerRoots();
    SceneLayerRoots(const SceneLayerRoots&) = delete;
    SceneLayerRoots& operator=(const SceneLayerRoots&) = delete;

    /// To the layer that its info names. It keeps its place on the map.
    void SetParent(const object::ObjectWrapper& thing);
    void SetParent(engine::Node& node, core::SceneLayer2DKind layer);
    /// To a node without a layer, for what sorts itself.
    void AttachToOthers(engine::Node& node);

private:
    engine::Handle<engine::Node> root_;
    std::array<engine::Handle<engine::Node>, 6> layers_;  ///< by SceneLayer2DKind, and the one for others
};

/// The same for maps that are being drawn: their things stand in the scene itself, below nodes that outlive the map.
namespace StaticObjectLayerRoots {
/// Makes the nodes that aren't there. Numbers that no layer has leave the node where it is.
void SetLayer(engine::Node& node, core::SceneLayer2DKind kind);
}  // namespace StaticObjectLayerRoots

}  // namespace scene
