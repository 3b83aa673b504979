#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "engine/maths/Geometry.h"
#include "scene/blocks/SceneDataBlock.h"

/// Which things stand where, so that a map finds those in view without looking at each.
namespace scene {

/// A box and what is in it: smaller boxes or, in a leaf, things.
struct BlockTreeNode {
    int nodeId = 0;
    bool isLeaf = true;
    std::vector<std::uint16_t> entityIndices{};  ///< in the list of near things
    std::vector<BlockTreeNode> children{};
    engine::Vector3 center{}, halfSize{};

    /// A tree for boxes by their place in the list. Each stands in one leaf, and each node is as small as it can be.
    static BlockTreeNode Build(std::span<const engine::Bounds> things);
    /// Throws engine::DataError for a tree deeper than any that is of use.
    void Transfer(core::QelmarStream& stream, int depth = 0);
};

class QuadTreeData3D : public SceneDataBlock {
public:
    explicit QuadTreeData3D(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2, .others = 1}) {}

    BlockTreeNode root;

    /// Logs each thing that stands in the tree once more.
    void ValidateIds() const;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// A piece of a flat map. The things in a node are those that reach into it, so each can stand in several.
struct QuadTreeNode2D {
    static constexpr int kDeepest = 4;

    int depth = 0;
    engine::Vector2 position{}, size{};      ///< of the lower left corner
    std::vector<std::uint16_t> entityIds{};  ///< places in EntityList
    /// Lower left, lower right, upper left and upper right; null where nothing is.
    std::array<std::unique_ptr<QuadTreeNode2D>, 4> children{};

    engine::Rect Bounds() const { return {position.x, position.y, size.x, size.y}; }
    /// Divides itself, down to the deepest level, for things by their place in the list.
    void Subdivide(std::span<const engine::Rect> things);
    void Transfer(core::QelmarStream& stream);
};

class QuadTreeData : public SceneDataBlock {
public:
    explicit QuadTreeData(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    QuadTreeNode2D root;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
