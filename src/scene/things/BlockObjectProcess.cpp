/*
 * Follows the camera through a flattened tree and reports things that come into view or leave it.
 * Each Update finds the leaves in view, enters new ones, leaves those no longer seen, and then
 * offers the waiting things to show_. A thing may stand in several leaves, so viewers_ counts
 * them, and only the steps from 0 and back to 0 matter.
 */
#include "scene/things/BlockObjectProcess.h"

#include "render/camera/ViewTests.h"

namespace scene {

BlockObjectProcess::BlockObjectProcess(const BlockTreeNode& root, std::size_t thingCount, EntityShowCallback show,
                                       EntityReleaseCallback release)
    : viewers_(thingCount), show_(std::move(show)), release_(std::move(release)) {
    Flatten(root);
    for (std::vector<std::uint32_t>* list : {&queue_, &inView_, &wereInView_}) list->reserve(nodes_.size());
    waiting_.reserve(thingCount);
}

void BlockObjectProcess::Flatten(const BlockTreeNode& root) {
    std::vector<const BlockTreeNode*> tree{&root};
    for (std::size_t i = 0; i < tree.size(); ++i) {
        const BlockTreeNode& from = *tree[i];
        Node node{.center = from.center, .halfSize = from.halfSize, .isLeaf = from.isLeaf};
        // Taken before the children are appended, so it is the index of the first one. A root with
        // four children gets first 1, and they become nodes 1 to 4.
        node.first = static_cast<std::uint32_t>(from.isLeaf ? things_.size() : tree.size());
        node.count = static_cast<std::uint32_t>(from.isLeaf ? from.entityIndices.size() : from.children.size());
        if (from.isLeaf)
            things_.insert(things_.end(), from.entityIndices.begin(), from.entityIndices.end());
        else
            for (const BlockTreeNode& child : from.children) tree.push_back(&child);
        nodes_.push_back(node);
    }
}

void BlockObjectProcess::Update() {
    // frame_ starts at 1, so the first Update is frame 2. A leaf never seen has seenAt 0, and 0 +
    // 1 differs from 2, so it counts as new.
    ++frame_;
    inView_.swap(wereInView_);
    inView_.clear();
    FindLeavesInView();
    // Leaving comes after entering: a thing that passes from one leaf to another goes from 1 to 2
    // to 1 and is neither released nor shown again.
    for (std::uint32_t leaf : wereInView_)
        if (nodes_[leaf].seenAt != frame_) Leave(nodes_[leaf]);
    // Things out of view are dropped before show_ is asked.
    std::erase_if(waiting_,
                  [this](std::uint32_t thing) { return viewers_[thing] == 0 || show_(static_cast<int>(thing)); });
}

void BlockObjectProcess::FindLeavesInView() {
    using render::MainCameraFrustum::TestBox;
    queue_.clear();
    if (TestBox(nodes_.front().center, nodes_.front().halfSize)) queue_.push_back(0);
    for (std::size_t next = 0; next < queue_.size(); ++next) {
        Node& node = nodes_[queue_[next]];
        if (!node.isLeaf) {
            for (std::uint32_t child = node.first; child < node.first + node.count; ++child)
                if (TestBox(nodes_[child].center, nodes_[child].halfSize)) queue_.push_back(child);
            continue;
        }
        if (node.seenAt + 1 != frame_) Enter(node);
        node.seenAt = frame_;
        inView_.push_back(queue_[next]);
    }
}

void BlockObjectProcess::Enter(const Node& leaf) {
    for (std::uint32_t i = leaf.first; i < leaf.first + leaf.count; ++i)
        if (viewers_[things_[i]]++ == 0) waiting_.push_back(things_[i]);
}

void BlockObjectProcess::Leave(const Node& leaf) {
    // This also releases a thing that was still waiting, so release_ must cope with one that show_
    // never accepted.
    for (std::uint32_t i = leaf.first; i < leaf.first + leaf.count; ++i)
        if (--viewers_[things_[i]] == 0) release_(things_[i]);
}

}  // namespace scene
