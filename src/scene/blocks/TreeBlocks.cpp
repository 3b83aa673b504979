/*
 * Builds, checks and stores two trees that sort a map's things by place. The 3D tree halves its
 * things by count, so each stands in one leaf and boxes fit their contents. The flat tree halves
 * space instead, and a thing goes into each quarter it touches. Both hold 16-bit places in a list,
 * so they are of use only with the list they were built for.
 */
#include "scene/blocks/TreeBlocks.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "engine/log/Log.h"
#include "scene/blocks/StoredValues.h"

namespace scene {
namespace {

using engine::Bounds;
using Indices = std::span<std::uint16_t>;

constexpr std::size_t kThingsInLeaf = 16, kMostThings = 0x10000;

/// Fills a node with these things, and numbers it and those below it.
void Fill(BlockTreeNode& node, std::span<const Bounds> things, Indices indices, int& nextId) {
    // Numbered before its children, so the root is 0 and its first child 1.
    node.nodeId = nextId++;
    if (!indices.empty()) {
        // Starts from a real box, as an empty one at the origin would stretch the node to there.
        Bounds box = things[indices[0]];
        for (std::uint16_t index : indices) box.Encapsulate(things[index]);
        node.center = box.center;
        node.halfSize = box.extents;
    }
    // Only nodes with more than 16 things are split, so no quarter is empty: 17 become 4, 4, 4 and
    // 5. As the split goes by count, it ends even if all centres coincide.
    node.isLeaf = indices.size() <= kThingsInLeaf;
    if (node.isLeaf) return node.entityIndices.assign(indices.begin(), indices.end());

    const auto halve = [&](Indices part, float engine::Vector3::*axis) {
        const auto middle = part.begin() + static_cast<std::ptrdiff_t>(part.size() / 2);
        // Reorders the shared indices in place, just enough to put the smaller centres in front;
        // the halves are views of them, not copies.
        std::ranges::nth_element(part, middle, {}, [&](std::uint16_t index) { return things[index].center.*axis; });
        return std::pair(part.first(part.size() / 2), part.subspan(part.size() / 2));
    };
    const auto [left, right] = halve(indices, &engine::Vector3::x);
    for (Indices half : {left, right}) {
        const auto [front, back] = halve(half, &engine::Vector3::z);
        for (Indices quarter : {front, back}) Fill(node.children.emplace_back(), things, quarter, nextId);
    }
}

void FindTwice(const BlockTreeNode& node, std::set<std::uint16_t>& seen) {
    for (std::uint16_t index : node.entityIndices)
        if (!seen.insert(index).second) engine::Log::Error(std::to_string(index) + "已经存在");
    for (const BlockTreeNode& child : node.children) FindTwice(child, seen);
}

}  // namespace

BlockTreeNode BlockTreeNode::Build(std::span<const Bounds> things) {
    // 65536 things use up the indices 0 to 65535.
    if (things.size() > kMostThings)
        throw engine::ArgumentError("a map can't have " + std::to_string(things.size()) + " things");
    std::vector<std::uint16_t> indices(things.size());
    std::iota(indices.begin(), indices.end(), 0);
    BlockTreeNode root;
    int nextId = 0;
    Fill(root, things, indices, nextId);
    return root;
}

void BlockTreeNode::Transfer(QelmarStream& stream, int depth) {
    constexpr int kDeepest = 32;
    // Each level of children is one more nested call, so a damaged file could otherwise exhaust
    // the stack.
    if (depth > kDeepest) throw engine::DataError("the tree has more than " + std::to_string(kDeepest) + " levels");
    TransferAll(stream, nodeId, isLeaf);
    TransferRecords(stream, entityIndices, 2);
    // The node keeps half sizes but the stream whole ones: (2, 1, 3) is stored as (4, 2, 6).
    Bounds box{center, halfSize};
    TransferAll(stream, box);
    center = box.center;
    halfSize = box.extents;
    TransferList(stream, children, 37, [&](BlockTreeNode& child) { child.Transfer(stream, depth + 1); });
}

void QuadTreeData3D::Transfer(QelmarStream& stream, int version) {
    // Unknown versions arrive here as 1 too, and leave the root an empty leaf.
    if (version >= 2)
        TransferAll(stream, root);
    else
        engine::Log::Error("读取了过旧版本的场景数据, 请重新导出当前地图");  // its tree can't be used any more
}

void QuadTreeData3D::ValidateIds() const {
    std::set<std::uint16_t> seen;
    FindTwice(root, seen);
}

void QuadTreeNode2D::Subdivide(std::span<const engine::Rect> things) {
    // Works from this node's own `entityIds`, `position` and `size`, which must be set before the
    // call on the root.
    if (depth >= kDeepest) return;
    for (int i = 0; i < 4; ++i) {
        auto child = std::make_unique<QuadTreeNode2D>();
        child->depth = depth + 1;
        child->size = size * 0.5f;
        // Bit 0 of i moves right and bit 1 up: in a node of size 8 at (0, 0), child 3 begins at
        // (4, 4).
        child->position = position + engine::Vector2{i % 2 ? child->size.x : 0, i / 2 ? child->size.y : 0};
        const engine::Rect part = child->Bounds();
        for (std::uint16_t id : entityIds) {
            const engine::Rect& thing = things[id];
            // Touching counts, so a thing on the middle line goes to both sides.
            if (thing.XMax() >= part.x && part.XMax() >= thing.x && thing.YMax() >= part.y && part.YMax() >= thing.y)
                child->entityIds.push_back(id);
        }
        if (child->entityIds.empty()) continue;
        child->Subdivide(things);
        children[i] = std::move(child);
    }
}

void QuadTreeNode2D::Transfer(QelmarStream& stream) {
    // Before reading, `depth` holds the level expected here: 0 by default for the root, or what
    // the parent set below. A stored level must lie deeper than the parent's, so the nesting ends
    // at kDeepest.
    const int parentDepth = depth - 1;
    TransferAll(stream, depth, position, size);
    if (depth <= parentDepth || depth > kDeepest)
        throw engine::DataError("the tree has a node at the level " + std::to_string(depth));
    TransferRecords(stream, entityIds, 2);
    for (std::unique_ptr<QuadTreeNode2D>& child : children) {
        bool isThere = child != nullptr;
        TransferAll(stream, isThere);
        if (!isThere) continue;
        if (stream.IsRead()) {
            child = std::make_unique<QuadTreeNode2D>();
            child->depth = depth + 1;
        }
        TransferAll(stream, *child);
    }
}

void QuadTreeData::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, root);
}

}  // namespace scene
