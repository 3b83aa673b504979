/*
 * Moves a camera between two places of an open map and watches which things have an element.
 * Things are put into the file before Open; after that Tick asks for what is seen and drops what
 * isn't, while loading takes further frames. So a test waits with FramesUntil for a node, but can
 * expect a dropped thing to be gone after one Tick. The later tests look at light, groups, terrain
 * and merged meshes, which wait in a pool while they are out of view.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "scene/things/BlockObjectProcess.h"
#include "scene/things/FlatSceneObject.h"
#include "scene/things/OnAMap.h"

namespace scene {
namespace {

using engine::Node;
using testing::Contains;
using testing::HasSubstr;

TEST_F(OnAMap, ThingsComeAndGoWithTheView) {
    for (int i = 0; i < 10; ++i) AddNear(kLantern, {.minDeviceLevel = core::GameConfig::GetDeviceLevel()});
    const int lost = AddNear(kNothing);  // here
    AddNear(kLantern);
    const int forStrongDevices = AddNear(kLantern, {.minDeviceLevel = 9});  // here
    file.farEntities->objects = {MakeThing(kLantern, 300)};
    file.staticInfo->far.resize(1);
    Open();
    EXPECT_EQ(things->CountThings().total, 1) << "the far one, from the start";
    things->Tick();
    EXPECT_FALSE(things->IsReady());
    ASSERT_TRUE(FramesUntil([&] { return things->IsReady(); })) << "although one of them can't be had";
    // Seen here are 0, 2, 4, 6, 8 and the lost 10, while 12 is left out for its device level. The
    // far one makes 7. A thing that failed counts as loaded, or the map would not get ready.
    EXPECT_EQ(things->CountThings().loaded, 7);
    EXPECT_EQ(things->CountThings().total, 7);
    EXPECT_TRUE(things->GetNear(lost).GetElement()->HasFailed());
    EXPECT_FALSE(things->GetNear(forStrongDevices).GetElement());
    ASSERT_TRUE(NodeOf(2));
    EXPECT_EQ(NodeOf(2)->GetTransform().Parent()->Name(), "SceneModels");
    EXPECT_EQ(NodeOf(2)->GetTransform().Position().z, 2);
    EXPECT_EQ(things->GetSceneObjects().size(), 6u);

    // There is no hurry any more: one comes in each frame.
    LookAt(kThere);
    for (int shown = 1; shown <= 6; ++shown) {
        things->Tick();
        int found = 0;
        // The uneven things 1 to 11 are the six over there. Their order is left open; what counts
        // is that one more is there after each tick.
        for (int i = 1; i < 12; i += 2) found += things->GetNear(i).GetElement() != nullptr;
        ASSERT_EQ(found, shown);
    }
    EXPECT_FALSE(things->GetNear(2).GetElement());
    EXPECT_TRUE(things->GetFar(0).GetElement()) << "far things stay";
    EXPECT_THROW(things->GetNear(13), engine::Error);
    EXPECT_THROW(things->GetFar(1), engine::Error);
}

TEST_F(OnAMap, AThingInTwoPlacesStaysWhileOneOfThemIsSeen) {
    BlockTreeNode root{.isLeaf = false, .children = {2, BlockTreeNode()}, .center = {20, 0, 0}, .halfSize = {25, 5, 5}};
    // Both leaves name thing 0, so it must be shown once, and not be released when one leaf goes
    // out of view while the other is seen.
    for (BlockTreeNode& leaf : root.children) leaf = {.entityIndices = {0}, .halfSize = {5, 5, 5}};
    root.children[1].center.x = 40;
    int shown = 0, gone = 0;
    const auto show = [&](int) { return ++shown > 0; };
    const auto release = [&](int) { ++gone; };
    BlockObjectProcess process(root, 1, show, release);
    for (float x : {0, 20, 40}) {
        LookAt(x);
        process.Update();
        EXPECT_EQ(std::pair(shown, gone), std::pair(1, 0)) << x;
    }
    LookAt(500);
    process.Update();
    EXPECT_EQ(gone, 1);
}

TEST_F(OnAMap, ACameraThatComesLateSeesAllAtOnce) {
    for (int i = 0; i < 8; ++i) AddNear(kLantern);
    // From x 500 neither place is in view, so the map gets ready with nothing to show. The first
    // view after that still brings in its four things in one tick, not one by one.
    LookAt(500);
    ASSERT_TRUE(OpenAndWait());
    EXPECT_EQ(things->CountThings().total, 0);
    LookAt(0);
    things->Tick();
    EXPECT_EQ(things->CountThings().total, 4);
}

TEST_F(OnAMap, HiddenThingsComeWhenTheyAreShown) {
    const int gate = AddNear(kLantern);
    // A thing hidden from the start doesn't hold up IsReady, and it gets no element until its flag
    // is set.
    file.entities->objects[0]->m_bVisible = false;
    ASSERT_TRUE(OpenAndWait());
    EXPECT_FALSE(things->GetNear(gate).GetElement());
    things->GetNear(gate).SetDisplayFlag(true);
    ASSERT_TRUE(FramesUntil([&] { return NodeOf(gate); }));
    EXPECT_TRUE(NodeOf(gate)->ActiveInHierarchy());
    // Hiding it again just switches the node off; it is not dropped as it would be out of view.
    things->GetNear(gate).SetDisplayFlag(false);
    EXPECT_FALSE(NodeOf(gate)->ActiveInHierarchy());
}

/// A model's part that can take light.
engine::Renderer& HullOf(Node* node) {
    // The node must be there and have a renderer in it, as the result is a reference.
    return *node->GetComponentInChildren<engine::Renderer>(true);
}

TEST_F(OnAMap, EachThingHasItsOwnLightInEachOfItsLives) {
    const int lit = AddNear(kLantern), plain = AddNear(kLantern);  // here, and there
    LightMapInfo light{.materials = {.lit = true, .materialCount = 1}, .nodes = {2, LightMapNode()}};
    light.nodes[1] = {.lightMapIndex = 1,
                      .scaleOffset = {0.5f, 0.5f, 0.25f, 0},
                      .hasParent = true,
                      .parentIndex = 0,
                      .name = "HULL",
                      .collectMaterial = true};
    light.LinkChildren();
    file.entities->lightMapInfos[lit] = light;
    // Both entries share one description, and only entry 1 gets light. So light has to be looked
    // up by list and index, not by the thing itself.
    file.farEntities->objects = {2, MakeThing(kLantern, 0)};  // the first has the number 0 in its list too
    file.farEntities->lightMapInfos[1] = light;
    file.staticInfo->far.resize(2);
    // The light's node has the index 1 and takes the second texture. That the first can't be had
    // must not get in its way.
    file.lightMaps->textures = {{kNothing, "lost"}, {kBakedLight, "baked"}};
    ASSERT_TRUE(OpenAndWait());
    HullOf(NodeOf(lit)).SharedMaterial()->SetShader(engine::Shader::Find("tessark/surface/diffuse"));
    things.reset();
    ASSERT_TRUE(OpenAndWait());

    const auto lamp = std::make_shared<data::LightMask>();
    lamp->centerPos = {0, 0, 0, 5};
    lamp->maskColor = {1, 0, 0, 1};
    // The registry is shared beyond this test, so the lamp has to be taken out again. That also
    // shows that its colour goes with the next tick.
    data::LightMaskRegistry::SetData(lamp);
    for (int life = 0; life < 2; ++life) {
        things->Tick();
        // Fetched again in each life, because the thing has been out of view in between and was
        // given a model anew.
        const engine::MaterialPropertyBlock& seen = HullOf(NodeOf(lit)).PropertyBlock();
        EXPECT_TRUE(seen.GetTexture("_LightMap"));
        EXPECT_EQ(seen.GetVector("_LightMapOffset").z, 0.25f);
        EXPECT_EQ(seen.GetVector("_maskColor").x, 1);
        EXPECT_TRUE(HullOf(things->GetFar(0).GetElement()->GetNode()).PropertyBlock().IsEmpty());
        EXPECT_TRUE(HullOf(things->GetFar(1).GetElement()->GetNode()).PropertyBlock().GetTexture("_LightMap"));

        LookAt(kThere);
        ASSERT_TRUE(FramesUntil([&] { return NodeOf(plain); }));
        EXPECT_TRUE(HullOf(NodeOf(plain)).PropertyBlock().IsEmpty()) << "it has the other one's copy";
        LookAt(0);
        ASSERT_TRUE(FramesUntil([&] { return NodeOf(lit); }));
    }
    data::LightMaskRegistry::RemoveData(lamp);
    things->Tick();
    EXPECT_EQ(HullOf(NodeOf(lit)).PropertyBlock().GetVector("_maskColor").x, 0) << "the lamp has gone";
}

TEST_F(OnAMap, GroupsAreShownOneAtATime) {
    file.groups->groups = {{.groupId = 5, .members = {MakeThing(kLantern, 0), MakeThing(kLantern, 1)}},
                           {.groupId = 6, .members = {MakeThing(kLantern, 2)}}};
    ASSERT_TRUE(OpenAndWait());
    core::LogLines log;
    for (auto [group, count] : {std::pair{5, 2}, {6, 1}, {7, 0}}) {
        // A group replaces the one before it, so the counts go 2, 1, 0. The unknown 7 is logged
        // and still clears away group 6.
        things->Groups().ShowGroup(group);
        for (int i = 0; i < 3; ++i) Frame();
        EXPECT_EQ(things->CountThings().total, count) << group;
    }
    EXPECT_THAT(log.Take(), Contains(HasSubstr("没有找到当前场景组别ID为7")));
}

TEST_F(OnAMap, TheGroundsPictureGoesWithTheMap) {
    const int ground = AddNear(kMoss);
    file.entities->objects[0]->m_eObjectType = core::ObjectType::eTerrainObject;
    ASSERT_TRUE(OpenAndWait());
    ASSERT_TRUE(NodeOf(ground));
    EXPECT_TRUE(TerrainSource::TerrainRes);
    things.reset();
    // These are static and would outlast the map if closing it didn't empty them.
    EXPECT_FALSE(TerrainSource::TerrainRes || TerrainSource::ObjectInfo);
}

// ---- Merged meshes ----

class OnAMergedMap : public OnAMap {
protected:
    OnAMergedMap() {
        auto set = file.merges->set = std::make_shared<MergeDataSet>();
        set->textures = {{kMoss, "moss"}};
        set->shaderIds = {resource::FakeRegistries::kShader};
        MergeMesh stone{.vertices = {3, MergeMesh::Vertex()}, .uv2 = {3, engine::Vector2()}, .indices = {0, 1, 2}};
        stone.vertices[1].position = {0, 1, 0};
        stone.vertices[2].position = {1, 0, 0};
        stone.bounds = {{0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}};
        set->meshes = {stone};
        // One group places mesh 0 twice. The count is taken from the set, so its meshes have to be
        // there first.
        MergeRecord stones{.groups = {{0, {2, MergeInstance()}}}};
        stones.counts = set->Count(stones);
        stones.bounds = stone.bounds;
        set->records = {stones};
        // The unlit copy is stored by now, so just the lit one gets lights, one for each of its
        // two instances. The test finds them again as two colours in the material.
        stones.lights.resize(2);
        set->litRecords = {stones};
        // The triangle's centre at x 0.5 moves to 3.5.
        set->placedMeshes = {{.position = {3, 0, 0}}};
        // The three things share merge 0 and differ in kind alone, so they must not be mistaken
        // for each other. The lanterns between them take the uneven numbers, which keeps the
        // merged ones here as 0, 2 and 4.
        for (int kind : {MergeKey::ePlaced, MergeKey::eLightMapped, MergeKey::eLit}) {
            AddNear(0, {.hasMerge = true, .mergeId = 0, .mergeKind = kind});
            AddNear(kLantern);  // there
        }
    }
};

TEST_F(OnAMergedMap, MergedMeshesWaitInThePool) {
    ASSERT_TRUE(OpenAndWait());
    std::vector<engine::Handle<Node>> meshes;
    for (int i : {0, 2, 4}) {
        ASSERT_TRUE(NodeOf(i)) << i;
        EXPECT_TRUE(HullOf(NodeOf(i)).SharedMaterial()->MainTexture());
        EXPECT_EQ(NodeOf(i)->GetTransform().Position().z, 0) << "their vertices are where they belong";
        meshes.push_back(NodeOf(i));
    }
    EXPECT_EQ(meshes[0]->name, "0_msm");
    EXPECT_EQ(HullOf(NodeOf(0)).GetBounds().center.x, 3.5f);
    EXPECT_EQ(HullOf(NodeOf(4)).SharedMaterial()->GetVectorArray("_lightingColorArr").size(), 2u);
    for (int life = 0; life < 2; ++life) {
        LookAt(kThere);
        Frame();
        // Out of view the meshes are switched off but not destroyed, and the same nodes must come
        // back later.
        for (const auto& mesh : meshes) EXPECT_FALSE(mesh->ActiveInHierarchy());
        LookAt(0);
        ASSERT_TRUE(FramesUntil([&] { return NodeOf(0) && NodeOf(2) && NodeOf(4); }));
        for (int i : {0, 2, 4}) EXPECT_EQ(NodeOf(i), meshes[static_cast<std::size_t>(i / 2)].Get());
    }
}

TEST_F(OnAMergedMap, WorkersMayFinishAfterTheThingAndAfterTheMap) {
    const auto isAtWork = [&] {
        const auto& element = things->GetNear(2).GetElement();
        // Far along but not yet inited is the time in which a worker is busy with the mesh.
        return element && element->GetLoadProgress() > 0.6f && !element->IsInited();
    };
    Open();
    ASSERT_TRUE(FramesUntil(isAtWork));
    LookAt(kThere);
    things->Tick();
    EXPECT_FALSE(things->GetNear(2).GetElement());
    ASSERT_TRUE(FramesUntil([&] { return NodeOf(1); }));
    // Gives a late result the frames to come in after its thing was dropped, before the same thing
    // is asked for again.
    Steps(3);
    LookAt(0);
    ASSERT_TRUE(FramesUntil([&] { return NodeOf(2); }));

    things.reset();
    Open();
    ASSERT_TRUE(FramesUntil(isAtWork));
    things.reset();
    // The test lets go of the merge data as well, so a worker must hold what it still reads. The
    // sleep gives it time to finish and the steps let its result arrive with no map left. There is
    // nothing to compare: it must not crash, and the fixture counts the nodes afterwards.
    file.merges->set.reset();
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    Steps(3);
}

}  // namespace
}  // namespace scene
