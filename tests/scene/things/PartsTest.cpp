/*
 * Tests the parts behind a map's things one by one, without opening a map: showing what a block
 * tree holds, its node queue, the pool and the merging of meshes, the view over flat terrain, and
 * the old quad tree. Their input is built by hand and small enough to work out the results on
 * paper. Callbacks and weak pointers tell when a part asks for something, keeps it or lets it go.
 */
#include <gmock/gmock.h>

#include "core/config/ScreenConfig.h"
#include "core/stream/QelmarStream.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "scene/things/BlockObjectProcess.h"
#include "scene/things/FlatSceneObject.h"
#include "scene/things/MergePool.h"
#include "scene/things/MeshMergeSource.h"
#include "scene/things/OldQuadTreeNode.h"

namespace scene {
namespace {

using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

TEST(BlockObjectProcess, AsksAgainForWhatCantBeShownYet) {
    BlockTreeNode root{.isLeaf = false, .children = {2, BlockTreeNode()}};
    root.children[0].entityIndices = {2, 0, 1};
    root.children[1].entityIndices = {1, 3};
    std::vector<int> shown;
    int room = 0;
    BlockObjectProcess process(
        root, 4,
        [&](int thing) {
            // With room for 0, 1 and 2 things, the first three frames let in nothing, then 2, then
            // 0 and 1. What was refused is asked for again in the next frame, and 1 comes once
            // although both leaves name it.
            if (room-- <= 0) return false;
            shown.push_back(thing);
            return true;
        },
        [](int) { ADD_FAILURE(); });
    for (int frame = 0; frame < 3; ++frame) {
        room = frame;
        process.Update();
    }
    EXPECT_THAT(shown, ElementsAre(2, 0, 1)) << "in their order, each once";
    for (int frame = 0; frame < 3; ++frame) {
        // More room than is needed: 3 comes in, and a thing shown twice would be noticed.
        room = 9;
        process.Update();
    }
    EXPECT_THAT(shown, ElementsAre(2, 0, 1, 3));
}

TEST(BlockNodeQueue, GivesWhoCameFirst) {
    // The queue gives back the addresses of these very nodes, so they must outlive it.
    const BlockTreeNode nodes[3];
    BlockNodeQueue queue(2);
    EXPECT_TRUE(queue.Enqueue(nodes[0]) && queue.Enqueue(nodes[1]));
    EXPECT_FALSE(queue.Enqueue(nodes[2])) << "it is full";
    EXPECT_EQ(queue.Peek(), &nodes[0]);
    EXPECT_EQ(queue.Dequeue(), &nodes[0]);
    EXPECT_TRUE(queue.Enqueue(nodes[2]));
    queue.Dequeue();
    EXPECT_EQ(queue.Dequeue(), &nodes[2]);
    EXPECT_FALSE(queue.Dequeue());
}

TEST(MergePool, KeepsWhatFitsAndEndsTheOldestOneByOne) {
    MergePool pool(100);
    // Weak, so that the pool is the one owner and an expired entry means that the pool has ended
    // it.
    std::vector<std::weak_ptr<MergedMeshEntry>> entries;
    const auto put = [&](MergeKey key, int size) {
        auto entry = std::make_shared<MergedMeshEntry>();
        entry->key = key;
        entry->size = size;
        entries.push_back(entry);
        pool.Put(std::move(entry));
    };
    put({0, 1}, 40);
    put({1, 1}, 40);
    put({1, 1}, 50);
    EXPECT_TRUE(entries[1].expired()) << "another one with the same key";
    // 40 + 50 + 60 is over 100. Without the oldest it is still 110, so the next one goes too and
    // 60 remain. Neither can be taken any more, but they are ended later, one in a tick.
    put({2, 1}, 60);
    EXPECT_FALSE(entries[0].expired() || entries[2].expired());
    EXPECT_FALSE(pool.Take({0, 1}) || pool.Take({1, 1})) << "they were too many";
    pool.Tick();
    EXPECT_NE(entries[0].expired(), entries[2].expired());
    EXPECT_TRUE(pool.Take({2, 1}));
    // Exactly 100 still fits, because taking the last entry gave its 60 back.
    put({0, 2}, 100);
    EXPECT_TRUE(pool.Take({0, 2})) << "what was taken counts no more";
}

TEST(MeshMergeSource, CopiesEachInstanceToItsPlace) {
    auto data = std::make_shared<MergeDataSet>();
    MergeMesh mesh{.vertices = {2, MergeMesh::Vertex()}, .uv2 = {{0.5f, 1}}, .indices = {0, 1, 0}};
    mesh.vertices[1] = {.position = {1, 0, 0}, .normal = {1, 0, 0}, .uv = {0.25f, 0.5f}};
    data->meshes = {mesh};
    auto record = std::make_shared<MergeRecord>();
    // Vertex 1 at {1, 0, 0} is doubled to {2, 0, 0}, turned to {0, 0, -2} and moved to {10, 0,
    // -2}. The first instance fills 0 and 1, so it is number 3 in the merged mesh.
    MergeInstance turned{.position = {10, 0, 0}, .scale = {2, 2, 2}, .rotation = engine::Quaternion::Euler({0, 90, 0})};
    // The first two numbers scale and the last two shift: {0.25, 0.5} becomes {1, 1}, and in the
    // second set {0.5, 1} becomes {0.25, 0.75}. When lit, the first set stays as it was.
    turned.uvTransform = {2, 2, 0.5f, 0};
    turned.uv2Transform = {0.5f, 0.5f, 0, 0.25f};
    record->groups = {{0, {MergeInstance(), turned}}};
    record->counts = data->Count(*record);
    for (bool isLit : {false, true}) {
        MeshMergeSource source(data, record, isLit);
        source.BuildArrays();
        engine::Mesh* merged = source.CreateMesh();
        EXPECT_LT(engine::Distance(merged->Vertices().at(3), {10, 0, -2}), 0.001f);
        EXPECT_LT(merged->Normals().at(3).z, -0.9f) << "it is lit from the right side";
        EXPECT_THAT(merged->Triangles(), ElementsAre(0, 1, 0, 2, 3, 2));
        EXPECT_EQ(merged->UV(0).at(3), isLit ? Vector2(0.25f, 0.5f) : Vector2(1, 1));
        EXPECT_EQ(merged->UV(1).at(2), isLit ? Vector2(1, 1) : Vector2(0.25f, 0.75f));
        engine::Destroy(merged);
    }
    engine::Frame::Clear();
}

TEST(TerrainViewObject, ShowsNothingBesideTheMap) {
    const auto info = std::make_shared<render::DisplayInfo>();
    // The upper 16 bits are the map's width, 256, and the lower ones its depth, 128.
    info->m_nBlockKey = 256 << 16 | 128;
    TerrainViewObject ground(1, info, {});
    // The view is 40 wide and 20 deep. Around x 5 it would start at -15 and is pushed to 0. Around
    // {250, 125} it would start at 230 and reach to 135, so it is pushed back to 256 - 40 = 216
    // and to 128.
    for (auto [x, z, left, far] : {std::array{5.0f, 64.0f, 0.0f, 74.0f}, {250, 125, 216, 128}}) {
        ground.FollowView({x, z}, {20, 10});
        EXPECT_EQ(ground.GetViewRect(), engine::Rect(left, far, 40, -20));
        Vector3 place;
        const auto width = static_cast<float>(core::ScreenConfig::Width());
        ASSERT_TRUE(ground.ScreenToGround(width, 0, place));
        EXPECT_EQ(place, Vector3(left + 40, 0, far));
        EXPECT_EQ(ground.WorldToView(place.x, place.z), Vector2(1, 1));
        EXPECT_FALSE(ground.ScreenToGround(width + 1, 0, place));
    }
}

TEST(OldQuadTreeNode, FindsItsThingsAgainAfterASave) {
    OldQuadTreeNode root;
    root.name = "map";
    root.maxDepth = 2;
    root.area = {0, 0, 100, 100};
    root.Split();
    EXPECT_EQ(root.children[0]->area.y, 50);
    // The place is in the right lower quarter, x 50 to 100 and y 0 to 50, and there in the left
    // lower one, which ends at {75, 25}. Depth 2 is the deepest allowed.
    EXPECT_EQ(root.AddId(7, {60, 10, 5, 5})->name, "map-rb-lb");
    EXPECT_EQ(root.AddId(8, {200, 0, 5, 5}), nullptr);
    core::QelmarStream written;
    root.Transfer(written);
    core::QelmarStream stream(written.DetachMemoryStream(), true);
    OldQuadTreeNode read;
    read.Transfer(stream);
    const OldQuadTreeNode* found = read.FindNode({60, 10, 5, 5});
    EXPECT_EQ(found->name, "map-rb-lb");
    EXPECT_THAT(found->ids, ElementsAre(7));
    EXPECT_EQ(found->depth, 2);
    // The parents have to lead up to the tree that was read, not to the one that was written.
    EXPECT_EQ(found->parent->parent, &read);
    EXPECT_THAT(read.CollectVisibleIds(), ElementsAre(7));
}

TEST(OldQuadTreeNode, RefusesATreeWithoutABottom) {
    // A chain in which node i names i - 1 as its parent, 100000 deep. Reading it must end in a
    // DataError instead of following it down. The fields are written by hand here, so their order
    // has to match what Transfer reads.
    constexpr int kLevels = 100000, kHeader[] = {1, kLevels, 0, kLevels};
    core::QelmarStream written;
    for (int number : kHeader) written.WriteInt(number);
    for (int i = 0; i < kLevels; ++i) {
        written.WriteString(std::to_string(i));
        written.WriteString(std::to_string(i - 1));  // its parent
        for (int field = 0; field < 6; ++field) written.WriteInt(0);
    }
    core::QelmarStream stream(written.DetachMemoryStream(), true);
    OldQuadTreeNode read;
    EXPECT_THROW(read.Transfer(stream), engine::DataError);
}

}  // namespace
}  // namespace scene
