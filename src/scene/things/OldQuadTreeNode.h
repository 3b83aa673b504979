#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Node;
}

namespace scene {

/// A quarter of a quarter of a map, with the numbers of the things in it, as packages had them before BlockTreeNode.
class OldQuadTreeNode {
public:
    OldQuadTreeNode() = default;
    ~OldQuadTreeNode();
    OldQuadTreeNode(const OldQuadTreeNode&) = delete;
    OldQuadTreeNode& operator=(const OldQuadTreeNode&) = delete;

    std::string name;
    int depth = 0, maxDepth = 0;
    float spareValue = 5;  ///< of the format; it means nothing
    engine::Rect area;     ///< of the ground: x and z
    std::vector<int> ids;
    OldQuadTreeNode* parent = nullptr;
    std::vector<std::unique_ptr<OldQuadTreeNode>> children;

    /// The height of the ground, for all trees.
    static inline float s_groundHeight = 0;

    /// Into four, down to the deepest level.
    void Split();
    /// Moves it, with all below it, out of its parent into another node, which isn't below it. A root stays.
    void SetParent(OldQuadTreeNode& node);
    /// At least a tenth of it, or of what is asked for, is common to both.
    bool Contains(const engine::Rect& query);
    /// The smallest node that the query belongs to. Null beside the tree.
    OldQuadTreeNode* FindNode(const engine::Rect& query);
    /// Gives the node that has it now.
    OldQuadTreeNode* AddId(int id, const engine::Rect& place);

    engine::Bounds GetBounds() const;
    /// On this node and all below it, parents first. What lies below a node for which it gives false is left out.
    void Walk(const std::function<bool(OldQuadTreeNode&)>& visit);
    /// Of what the main camera sees.
    std::vector<int> CollectVisibleIds();
    /// How far a point is away, beside the node's own size.
    float GetDistanceRatio(engine::Vector3 point) const;

    /// The whole tree. Nodes whose parent isn't there are left out.
    void Transfer(core::QelmarStream& stream);

    /// Debugging aids: a box for each node from that level on, the first level at that height.
    void ShowCubes(int fromDepth, float height = 0);
    void HideCubes();

private:
    OldQuadTreeNode& AddChild(std::string childName);
    void TransferNode(core::QelmarStream& stream);

    float ownRatio_ = 0, queryRatio_ = 0;  ///< tenths, of the latest query
    engine::Handle<engine::Node> cube_;
};

}  // namespace scene
