/*
 * Keeps ids in a tree of ground rectangles, finds the node that suits a rectangle, and collects
 * the ids in view. Split builds the tree from the root's area and maxDepth, or Transfer reads it
 * from a stream. FindNode descends by the two ratios that Contains leaves in each node it tests,
 * so a search changes the nodes. Walk is the shared way through the tree for counting, writing,
 * culling and the debugging boxes. Parents own their children, and the parent pointer only points
 * back.
 */
#include "scene/things/OldQuadTreeNode.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/scene/Node.h"
#include "object/model/SceneObjectUtil.h"
#include "render/camera/ViewTests.h"
#include "scene/blocks/StoredValues.h"

namespace scene {

using engine::Rect;

OldQuadTreeNode::~OldQuadTreeNode() {
    engine::Destroy(cube_);
}

OldQuadTreeNode& OldQuadTreeNode::AddChild(std::string childName) {
    OldQuadTreeNode& child = *children.emplace_back(std::make_unique<OldQuadTreeNode>());
    child.name = std::move(childName);
    child.parent = this;
    child.depth = depth + 1;
    child.maxDepth = maxDepth;
    child.spareValue = spareValue;
    return child;
}

void OldQuadTreeNode::Split() {
    // Old children go, with the ids they hold.
    children.clear();
    const float width = area.width / 2, height = area.height / 2, x = area.x, z = area.y;
    // The rectangle's y is the ground's z, so the upper parts start at half the height. An area of
    // {0, 0, 100, 100} gives "-lt" {0, 50, 50, 50}.
    const std::pair<const char*, Rect> parts[] = {{"-lt", {x, z + height, width, height}},
                                                  {"-rt", {x + width, z + height, width, height}},
                                                  {"-lb", {x, z, width, height}},
                                                  {"-rb", {x + width, z, width, height}}};
    for (const auto& [ending, part] : parts) {
        OldQuadTreeNode& child = AddChild(name + ending);
        child.area = part;
        // With maxDepth 2, a root of depth 0 gets 4 children and 16 grandchildren. The node that
        // Split is called on is divided whatever its own depth.
        if (child.depth < maxDepth) child.Split();
    }
}

void OldQuadTreeNode::SetParent(OldQuadTreeNode& node) {
    if (!parent || parent == &node) return;
    const auto place = std::ranges::find(parent->children, this, &std::unique_ptr<OldQuadTreeNode>::get);
    // The pointer moves over before its emptied slot is erased. The push goes to another vector,
    // so the place found stays valid.
    node.children.push_back(std::move(*place));
    parent->children.erase(place);
    parent = &node;
}

bool OldQuadTreeNode::Contains(const Rect& query) {
    // Those that only touch have a strip of one unit in common.
    const auto overlap = [](float firstEnd, float secondEnd, float first, float second) {
        // Negative when they lie apart, which the test below turns down.
        const float length = std::min(firstEnd, secondEnd) - std::max(first, second);
        return length == 0 ? 1 : length;
    };
    const float width = overlap(area.XMax(), query.XMax(), area.x, query.x);
    const float height = overlap(area.YMax(), query.YMax(), area.y, query.y);
    if (width <= 0 || height <= 0) return false;
    // Ten stands for the whole. If a query of 10 by 10 has a strip of 0.5 by 10 inside a node of
    // 100 by 100, the ratios are 0.005 and 0.5, and it doesn't belong there. With a strip of 2 by
    // 10 the query's ratio is 2, and it does.
    ownRatio_ = width * height * 10 / (area.width * area.height);
    queryRatio_ = width * height * 10 / (query.width * query.height);
    return !(ownRatio_ < 1 && queryRatio_ < 1);
}

OldQuadTreeNode* OldQuadTreeNode::FindNode(const Rect& query) {
    if (!Contains(query)) return nullptr;
    OldQuadTreeNode* node = this;
    while (true) {
        OldQuadTreeNode* best = nullptr;
        int count = 0;
        for (const auto& child : node->children) {
            if (!child->Contains(query)) continue;
            ++count;
            // On a tie the earlier child stays.
            if (!best || child->queryRatio_ > best->queryRatio_) best = child.get();
        }
        constexpr float kSmall = 0.25f;
        // A query that several children share stays here if it covers at least a fortieth of this
        // node. Over the middle of 100 by 100, a query of 20 by 20 has the ratio 0.4 and stays;
        // one of 10 by 10 has 0.1 and goes on to a child. The ratio is fresh, since Contains has
        // just let the search into this node.
        if (!best || (count > 1 && node->ownRatio_ >= kSmall)) return node;
        node = best;
    }
}

OldQuadTreeNode* OldQuadTreeNode::AddId(int id, const Rect& place) {
    OldQuadTreeNode* node = FindNode(place);
    if (node) node->ids.push_back(id);
    return node;
}

engine::Bounds OldQuadTreeNode::GetBounds() const {
    // Extents are half sizes. An area of 30 by 40 has a diagonal of 50, so the box reaches 12.5 up
    // and down from the ground.
    const float half = std::max(10.0f, std::hypot(area.width, area.height) / 4);
    return {{area.x + area.width / 2, s_groundHeight, area.y + area.height / 2},
            {area.width / 2, half, area.height / 2}};
}

void OldQuadTreeNode::Walk(const std::function<bool(OldQuadTreeNode&)>& visit) {
    if (!visit(*this)) return;
    for (const auto& child : children) child->Walk(visit);
}

std::vector<int> OldQuadTreeNode::CollectVisibleIds() {
    std::vector<int> found;
    Walk([&found](const OldQuadTreeNode& node) {
        const engine::Bounds bounds = node.GetBounds();
        // A node out of view takes all below it along, which relies on the children's boxes lying
        // within their parent's.
        if (!render::MainCameraFrustum::TestBox(bounds.center, bounds.extents)) return false;
        found.insert(found.end(), node.ids.begin(), node.ids.end());
        return true;
    });
    return found;
}

float OldQuadTreeNode::GetDistanceRatio(engine::Vector3 point) const {
    return engine::Distance(point, GetBounds().center) / std::hypot(area.width, area.height);
}

// ---- Stored ----

void OldQuadTreeNode::Transfer(QelmarStream& stream) {
    int version = 1, count = 0;
    // The visitor's answer is true for each node, so the whole tree is counted. When reading, the
    // stored count replaces this one.
    Walk([&count](const OldQuadTreeNode&) { return ++count > 0; });
    TransferAll(stream, version, maxDepth, spareValue, count);
    if (!stream.IsRead())
        return Walk([&stream](OldQuadTreeNode& node) {
            node.TransferNode(stream);
            return true;
        });
    children.clear();
    constexpr int kMostLevels = 64;
    std::map<std::string, OldQuadTreeNode*> byName;
    for (int i = 0; i < count; ++i) {
        OldQuadTreeNode read;
        std::string parentName;
        TransferAll(stream, read.name, parentName);
        const auto above = byName.find(parentName);
        // The first record is this node itself. The others go below the parent they name, which
        // has to come earlier, as it does in Walk's order. A record without a known parent is
        // still read, into a local node, so that the stream moves on to the next.
        OldQuadTreeNode& node = i == 0 ? *this : above == byName.end() ? read : above->second->AddChild(read.name);
        int levels = 0;
        // Counts up to the root, this node included. The limit bounds the recursion in Walk and in
        // the destruction of the tree.
        for (const OldQuadTreeNode* each = &node; each; each = each->parent) ++levels;
        if (levels > kMostLevels) throw engine::DataError("the tree has too many levels at " + read.name);
        node.name = read.name;
        node.TransferNode(stream);
        // A node that is left out isn't entered, so those that name it as parent are left out too.
        if (&node != &read) byName[node.name] = &node;
    }
}

void OldQuadTreeNode::TransferNode(QelmarStream& stream) {
    // When reading, Transfer has taken both names already, because it needs them to choose the
    // node.
    if (!stream.IsRead()) {
        std::string parentName = parent ? parent->name : "none";
        TransferAll(stream, name, parentName);
    }
    // The format holds both ends of an axis, not its length: x 100 with width 50 is stored as 100
    // and 150.
    float xMax = area.XMax(), zMax = area.YMax();
    TransferAll(stream, depth, area.x, xMax, area.y, zMax);
    area.width = xMax - area.x;
    area.height = zMax - area.y;
    TransferRecords(stream, ids, 4);
}

// ---- Debugging ----

void OldQuadTreeNode::ShowCubes(int fromDepth, float height) {
    Walk([fromDepth, height](OldQuadTreeNode& node) {
        if (node.depth < fromDepth || node.cube_) return true;
        constexpr float kStep = 25;
        engine::Bounds bounds = node.GetBounds();
        // Counts from depth 0, not from fromDepth: with height 10, a node of depth 2 gets its box
        // at 60.
        bounds.center.y = height + kStep * static_cast<float>(node.depth);
        node.cube_ = engine::Create<engine::Node>(node.name);
        object::SceneObjectUtil::CreateBoundsMarker(*node.cube_, bounds);
        return true;
    });
}

void OldQuadTreeNode::HideCubes() {
    Walk([](OldQuadTreeNode& node) {
        engine::Destroy(node.cube_);
        return true;
    });
}

}  // namespace scene
