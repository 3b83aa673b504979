#pragma once

#include <cstdint>
#include <deque>
#include <limits>
#include <vector>

#include "engine/objects/Delegate.h"
#include "scene/blocks/TreeBlocks.h"

namespace scene {

/// How many objects of things may be made in one frame.
class ObjectCreateThrottle {
public:
    /// At each frame's start.
    void Update() { left_ = budget_; }
    void LimitToOnePerFrame() { budget_ = 1; }
    /// False where this frame has made enough.
    bool Take() { return left_ > 0 && left_-- > 0; }

private:
    int budget_ = std::numeric_limits<int>::max(), left_ = budget_;
};

/// Nodes of a tree that wait for their turn, the first one first. For those who walk through a map's tree themselves.
class BlockNodeQueue {
public:
    explicit BlockNodeQueue(std::size_t capacity) : capacity_(capacity) {}

    void Clear() { nodes_.clear(); }
    /// False where it is full.
    bool Enqueue(const BlockTreeNode& node) {
        if (nodes_.size() >= capacity_) return false;
        nodes_.push_back(&node);
        return true;
    }
    /// None where nobody waits.
    const BlockTreeNode* Dequeue() {
        const BlockTreeNode* first = Peek();
        if (first) nodes_.pop_front();
        return first;
    }
    const BlockTreeNode* Peek() const { return nodes_.empty() ? nullptr : nodes_.front(); }

private:
    std::size_t capacity_;
    std::deque<const BlockTreeNode*> nodes_;
};

/// Tells which things come into the camera's view and which leave it, by the tree of a map.
///
/// A frame looks at the boxes of the tree, and only at things in boxes that come or go. Main thread only.
class BlockObjectProcess {
public:
    /// False where it can't be shown yet: then it is asked for again in the next frame, while it is in view.
    using EntityShowCallback = engine::Delegate<bool(int thing)>;
    using EntityReleaseCallback = engine::Delegate<void(int thing)>;

    /// The tree names things by their place among so many.
    BlockObjectProcess(const BlockTreeNode& root, std::size_t thingCount, EntityShowCallback show,
                       EntityReleaseCallback release);

    /// Releases first. Things that came into view are shown in the order in which they came.
    void Update();
    /// Some part of the map, whatever stands there.
    bool SeesAnything() const { return !inView_.empty(); }

private:
    /// The tree in the order of its levels, so that children lie side by side.
    struct Node {
        engine::Vector3 center, halfSize;
        std::uint32_t first = 0, count = 0;  ///< of children, or of things in a leaf
        std::uint32_t seenAt = 0;            ///< of leaves: the latest frame in which the camera saw it
        bool isLeaf = true;
    };
    void Flatten(const BlockTreeNode& root);
    void FindLeavesInView();
    void Enter(const Node& leaf);
    void Leave(const Node& leaf);

    std::vector<Node> nodes_;
    std::vector<std::uint16_t> things_;   ///< of all leaves
    std::vector<std::uint16_t> viewers_;  ///< of each thing: leaves in view that have it
    std::vector<std::uint32_t> queue_, inView_, wereInView_, waiting_;
    std::uint32_t frame_ = 1;
    EntityShowCallback show_;
    EntityReleaseCallback release_;
};

}  // namespace scene
