/*
 * Checks that buffers which were handed back are given out again, first for the search through the
 * stacks and then for the cache of vectors.
 */
#include <gtest/gtest.h>

#include "ui/draw/UIBufferCache.h"

namespace ui {
namespace {

TEST(UIBufferCache, GivesRoomyListsAgain) {
    using Node = UICachePriorityListNode<int>;
    std::shared_ptr<Node> list = Node::CreateFirst();
    EXPECT_FALSE(Node::Seach(*list, 0));
    // The stored number equals the capacity, so back() tells which stack was chosen: 37 doesn't
    // fit into 36 and gets 64.
    for (int capacity : {16, 36, 64}) Node::StackFor(*list, capacity).push_back(capacity);
    EXPECT_EQ(Node::Seach(*list, 10)->back(), 36);  // in the order of the stacks
    EXPECT_EQ(Node::Seach(*list, 37)->back(), 64);
    EXPECT_FALSE(Node::Seach(*list, 65));

    std::vector<engine::Vector2> points(100);
    const engine::Vector2* storage = points.data();
    UIBufferCache::Return(points);
    EXPECT_TRUE(points.empty());
    UIBufferCache::Take(points, 50);
    EXPECT_EQ(points.data(), storage);
    std::vector<engine::Vector2> large(5000);
    UIBufferCache::Return(large);
    UIBufferCache::Take(large, 4500);
    // The storage for 5000 isn't reused here, as the capacity is exactly the 4500 asked for.
    EXPECT_EQ(large.capacity(), 4500u);
}

}  // namespace
}  // namespace ui
