#pragma once

#include <functional>
#include <string>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Node.h"
#include "scene/paths/PathGrid.h"

namespace scene {

/// Shows developers where the open map is blocked, as coloured cells on the ground: how it was when they were drawn.
/// The map owns it, and they go with it.
class BlockDrawing {
public:
    explicit BlockDrawing(const PathGrid& grid) : grid_(grid) {}
    BlockDrawing(const BlockDrawing&) = delete;
    ~BlockDrawing();

    /// All that is blocked.
    void ToggleDrawBlock();
    void HideDrawBlock();
    /// What scripts have closed.
    void ToggleDrawDynamicBlock();
    /// One record, whether it is closed or not, in place of the last one.
    void DrawDynamicBlockById(int id);

private:
    struct Drawing {
        engine::Handle<engine::Node> node;
        engine::Handle<engine::Mesh> mesh;
        engine::Handle<engine::Material> material;
    };
    Drawing Draw(const std::string& name, engine::Color color, const std::function<bool(GridCell)>& isMarked) const;
    static void Clear(Drawing& drawing);

    const PathGrid& grid_;
    Drawing blocked_, closed_, single_;
};

}  // namespace scene
