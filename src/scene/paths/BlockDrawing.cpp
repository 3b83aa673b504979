/*
 * Turns the grid cells that pass a test into a coloured mesh on a node of its own. The public
 * calls differ in the test, name and colour they hand to Draw, and each kind keeps its result in
 * its own Drawing until Clear destroys it. The mesh is a snapshot, so later changes of the grid
 * show only once it is drawn again.
 */
#include "scene/paths/BlockDrawing.h"

#include <algorithm>

#include "core/questions/SceneProxy.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"
#include "resource/questions/ShaderRegistry.h"

namespace scene {

using engine::Vector3;

namespace {

constexpr int kColorShader = 30004;

}  // namespace

BlockDrawing::~BlockDrawing() {
    for (Drawing* drawing : {&blocked_, &closed_, &single_}) Clear(*drawing);
}

void BlockDrawing::ToggleDrawBlock() {
    if (blocked_.node) return Clear(blocked_);
    blocked_ = Draw("block", {0.933f, 0.074f, 0.074f, 0.5f}, [&](GridCell cell) { return grid_.IsBlocked(cell); });
}

void BlockDrawing::HideDrawBlock() {
    Clear(blocked_);
}

void BlockDrawing::ToggleDrawDynamicBlock() {
    if (closed_.node) return Clear(closed_);
    closed_ = Draw("blockDy", {0.074f, 0.933f, 0.074f, 1},
                   [&](GridCell cell) { return grid_.ObstacleAt(cell) == AStarNode::kClosed; });
}

// An unknown id is only logged, and the drawing made before stays. Runs count cells row by row and
// include `last`: at a width of 100, cell {5, 2} has index 205.
void BlockDrawing::DrawDynamicBlockById(int id) {
    const DynamicBlockRecord* record = grid_.FindDynamicBlock(id);
    if (!record) return engine::Log::Error("找不到id为" + std::to_string(id) + "的动态阻挡");
    Clear(single_);
    single_ = Draw("dynamic block " + std::to_string(id), {0.933f, 0.074f, 0.074f, 0.25f}, [&](GridCell cell) {
        const int index = cell.z * grid_.GetLayout().width + cell.x;
        return std::any_of(record->runs.begin(), record->runs.end(),
                           [index](auto run) { return run.first <= index && index <= run.last; });
    });
}

/// Marked cells beside one another in a row are one quad.
BlockDrawing::Drawing BlockDrawing::Draw(const std::string& name, engine::Color color,
                                         const std::function<bool(GridCell)>& isMarked) const {
    std::vector<Vector3> corners;
    std::vector<int> triangles;
    for (int z = 0; z < grid_.GetLayout().depth; ++z) {
        for (int x = 0; x < grid_.GetLayout().width; ++x) {
            // The scan leaves x at the first unmarked cell or at the width, so the loop's own ++x
            // skips nothing that is marked.
            const int first = x;
            while (grid_.IsInside({x, z}) && isMarked({x, z})) ++x;
            if (x == first) continue;
            const int corner = static_cast<int>(corners.size());
            // Here x is one past the run: cells 3 to 5 of row 2 give the corners {3, 2}, {6, 3},
            // {6, 2} and {3, 3}. The two triangles share the edge between the first two and are
            // wound alike, so both face the same side.
            for (const GridCell cell : {GridCell{first, z}, {x, z + 1}, {x, z}, {first, z + 1}})
                corners.push_back(grid_.PointAt(grid_.PlaceOf(cell)));
            for (const int next : {0, 1, 2, 1, 0, 3}) triangles.push_back(corner + next);
        }
    }
    Drawing made{engine::Create<engine::Node>(name), engine::Create<engine::Mesh>(),
                 engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(kColorShader).Get())};
    made.mesh->SetVertices(corners);
    made.mesh->SetTriangles(triangles);
    made.material->SetMainColor(color);
    made.node->AddComponent<engine::MeshFilter>()->SetSharedMesh(made.mesh);
    made.node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(made.material);
    const float height = core::Ask<core::SceneProxy>().GetHeight(core::WorldType::eTrueWorld, 0, 0);
    made.node->GetTransform().SetLocalPosition({0, height, 0});
    return made;
}

// Also runs on drawings that were never made. The handles aren't reset, so the toggles count on
// one to a destroyed node testing false.
void BlockDrawing::Clear(Drawing& drawing) {
    engine::DestroyImmediate(drawing.node);
    engine::DestroyImmediate(drawing.mesh);
    engine::DestroyImmediate(drawing.material);
}

}  // namespace scene
