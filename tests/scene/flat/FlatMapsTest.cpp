/*
 * Opens flat maps built in memory and checks what stands in the scene, what the camera shows,
 * where paths lead and what is left once a map has gone. Helpers fill a scene file with things,
 * put their boxes into a quad tree and store the packed bytes where the resource loader looks for
 * them. A test then goes to the map, moves the camera or the focus and runs frames, as things
 * appear and vanish in the course of updates. The fixture compares the number of nodes before and
 * after, so each test also checks that nothing stays behind. The last tests use the layer roots
 * and the streamer without a map.
 */
#include <random>

#include <gmock/gmock.h>

#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "object/node/FastObjectFactory.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/registry/ResPreloader.h"
#include "resource/template/Types.h"
#include "scene/flat/EntityStreamer2D.h"
#include "scene/flat/MergedScene.h"
#include "scene/flat/SceneEngine2D.h"
#include "scene/flat/SceneLayerRoots.h"
#include "scene/flat/Types.h"
#include "scene/package/FilledMaps.h"
#include "scene/package/Types.h"
#include "scene/tables/Types.h"

namespace scene {
namespace {

using core::ObjectType;
using core::SceneLayer2DKind;
using engine::Node;
using engine::Vector3;
using testing::Contains;
using testing::HasSubstr;

// Comes first among the bases, so the game type is set and the types are known before Figures is
// built. Its destructor runs last and restores the type, even if a test has changed it.
struct FlatGame {
    FlatGame() : typeBefore(std::exchange(core::GameConfig::s_nGameType, 0)) {
        resource::RegisterTemplateTypes();
        RegisterPackageTypes();
        RegisterTableTypes();
        RegisterFlatMapTypes();
    }
    ~FlatGame() { core::GameConfig::s_nGameType = typeBefore; }
    int typeBefore;
};

// Hands the loaded bytes over as an asset bundle, since the picture below is stored as one.
class BundleLoader : public resource::FakeLoader {
public:
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(TakeBytes()); }
};

/// A flat game with two maps: one with things, and one that is smaller than the view.
class FlatMaps : FlatGame, public object::Figures {
protected:
    // kNothing has no resource behind it, for things that can't be loaded.
    static constexpr int kSea = 1, kPond = 2, kIsle = 450, kNothing = 499;

    FlatMaps() {
        cameras.InitSingleton();
        scenes.InitSingleton();
        objects->SetEnableLookAndPick(false);  // the tests move the camera
        engine::BundleWriter bundle;
        // A green picture of 8 by 4 pixels. Its size matters for the cut of sprites and for how
        // the background is fitted to the screen.
        bundle.Add("picture", "texture",
                   engine::Picture::EncodePng(8, 4, std::vector(32, engine::Color32{0, 255, 0, 255})));
        resource::s_files[Add(kIsle, nullptr, "", resource::ResType::eTex)->GetFullUrl()] = bundle.Bytes();
        sea.width = 200;
        sea.height = 40;
        pond = SmallMap();
        // Counted last, when the managers have made their own nodes, so that those don't look like
        // remains of a map.
        nodesBefore = engine::FindObjects<Node>().size();
    }
    ~FlatMaps() override {
        scenes.UnloadCurrentScene();
        // Long frames, so that the time for which unused resources are kept runs out before
        // anything is counted.
        for (int i = 0; i < 4; ++i) Sail(50);  // resources that nobody needs go too
        EXPECT_EQ(engine::FindObjects<Node>().size(), nodesBefore) << "something of the last map is left";
        EXPECT_EQ(engine::FindObjects<engine::Sprite>().size(), 0u);
        EXPECT_EQ(objects->ObjectNums(), 0);
        scenes.UnInitSingleton();
        cameras.UnInitSingleton();
        Step();
        // Counted again, because the managers have ended since the number was first taken.
        nodesBefore = engine::FindObjects<Node>().size();
    }

    static DisplayInfoPtr FlatThing(int resource, float x, ObjectType kind = ObjectType::eTerrainObject2D) {
        DisplayInfoPtr thing = Thing("thing", x);
        thing->m_uResID = resource;
        thing->m_eObjectType = kind;
        thing->m_boundsCenter = {x, 1, 0};
        return thing;
    }
    static void AddNear(SceneConfig2D& file, DisplayInfoPtr thing,
                        SceneLayer2DKind layer = SceneLayer2DKind::eTerrain) {
        // The two lists run side by side: entry i of near tells the layer of object i, so both
        // have to grow together.
        file.entities->objects.push_back(std::move(thing));
        file.staticInfo->near.push_back({.layerKind = layer});
    }
    void AddMap(int id, MapInfo map, SceneConfig2D& file) {
        std::vector<engine::Rect> boxes;
        QuadTreeNode2D& root = file.tree->root;
        root.size = {static_cast<float>(map.width), static_cast<float>(map.height)};
        for (const DisplayInfoPtr& thing : file.entities->objects) {
            // The id of a thing is its index in entities->objects, and its box has the same index.
            // A thing at x = 2 gets the box from 1.5 to 2.5, and from 0.5 to 1.5 in y.
            root.entityIds.push_back(static_cast<std::uint16_t>(boxes.size()));
            boxes.push_back({thing->m_boundsCenter.x - 0.5f, 0.5f, 1, 1});
        }
        // Comes after the loop, as the tree is divided by the boxes of all its things.
        root.Subdivide(boxes);
        map.mapId = id;
        // The map is a copy, so the caller's MapInfo keeps its values. Map 1 gets the scene file
        // 601, under which the bytes are stored below.
        map.sceneConfigId = 600 + id;
        map.value5 = 1;
        std::dynamic_pointer_cast<MapTable>(tables.GetHolder(static_cast<int>(MapTable::kKind)))
            ->AddRow(id, std::make_shared<MapInfo>(map));
        core::QelmarStream stream;
        EXPECT_TRUE(file.Write(stream));
        resource::s_files[Add(map.sceneConfigId, nullptr, "", resource::ResType::eSceneCfg)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
    }

    // One frame: the engine decides what is needed, the step lets loading and objects go on, and
    // PrepareRender then works with the result.
    void Sail(float seconds = 0.125f) {
        scenes.SingletonUpdate(static_cast<float>(now), seconds);
        Step(seconds);
        scenes.PrepareRender();
    }
    bool GoTo(int id) {
        scenes.Go(id, std::make_shared<resource::ResPreloader>(), {});
        return StepUntil([&] {
            // Updates with zero seconds, so that waiting doesn't move the map's time on. The wait
            // also ends when the engine is no longer on that map, since progress would not come
            // then.
            scenes.SingletonUpdate(static_cast<float>(now), 0);
            return scenes.GetCurrentMapId() != id || scenes.GetLoadProgress(1) == 1;
        });
    }
    // The height of 1 is that of the things FlatThing makes, so x alone decides what is in view.
    void LookAt(float x) { cameras.GetMainCamera()->GetTransform().SetPosition({x, 1, -5}); }
    static std::size_t CountBelow(const char* layer) {
        const Node* node = Node::Find(std::string("SceneObjects/") + layer);
        // A layer without a node counts as empty, so tests can ask for it before anything was put
        // there.
        return node ? node->GetTransform().Children().size() : 0;
    }

    render::RenderSystemManager cameras;
    SceneEngine2D scenes;
    MapInfo sea, pond;

private:
    resource::FakeLoaders<BundleLoader> bundles_;
};

TEST_F(FlatMaps, ThingsComeAndGoWithTheView) {
    SceneConfig2D file(sea);
    // Sprites are cut to at most 6 by 6 pixels here. The picture is 8 by 4, so the first piece is
    // 6 wide but 4 high.
    file.cut->cutSize = 6;
    for (float x : {2, 4, 150}) AddNear(file, FlatThing(kIsle, x));
    AddNear(file, FlatThing(kLantern, 3, ObjectType::eSceneObject2D), SceneLayer2DKind::eTopMost);
    AddNear(file, FlatThing(kNothing, 5));
    // Sixth in the list, so its index is 5. The log must name it once in three frames, which shows
    // that it isn't tried again in each of them.
    AddNear(file, FlatThing(kIsle, 6, ObjectType::eSoundObject));  // nobody makes such things
    file.farEntities->objects = {FlatThing(kIsle, 190)};
    file.staticInfo->far = {{.layerKind = SceneLayer2DKind::eFarEntity}};
    file.background->image = FlatThing(kIsle, 0, ObjectType::eSceneBackground2D);
    file.background->extend.layerKind = SceneLayer2DKind::eFarEntity;
    AddMap(kSea, sea, file);

    core::LogLines log;
    ASSERT_TRUE(GoTo(kSea));
    LookAt(3);
    for (int i = 0; i < 3; ++i) Sail();
    const auto lines = log.Take();
    EXPECT_EQ(std::ranges::count_if(lines, [](const std::string& line) { return line.find("index:5") != line.npos; }),
              1);
    // The isles at 2 and 4. The one at 150 is out of view, and neither the thing without a
    // resource nor the one of a kind that isn't made adds a node.
    EXPECT_EQ(CountBelow("Terrain"), 2u);
    EXPECT_EQ(CountBelow("TopMost"), 1u);
    EXPECT_EQ(CountBelow("FarEntities"), 2u) << "the far thing, and what lies behind all";
    const auto* isle = Node::Find("SceneObjects/Terrain")->GetComponentInChildren<engine::SpriteRenderer>(true);
    ASSERT_TRUE(isle && isle->sprite);
    EXPECT_EQ(isle->sprite->rect, (engine::Rect{0, 0, 6, 4})) << "as much as the texture has";

    LookAt(150);
    for (int i = 0; i < 3; ++i) Sail();
    EXPECT_EQ(CountBelow("Terrain"), 1u);
    EXPECT_EQ(CountBelow("TopMost"), 0u);
    // The far thing at 190 was there from the start and is there now: the view doesn't decide
    // about far entities.
    EXPECT_EQ(CountBelow("FarEntities"), 2u);
    const Node& paper = Node::Find("SceneObjects/FarEntities")->GetTransform().Children().back()->GetNode();
    EXPECT_EQ(paper.GetTransform().Position().x, 150) << "it stays behind what one sees";

    const engine::Material& picture = *paper.GetComponent<engine::Renderer>()->SharedMaterial();
    const struct {
        float aspect;
        engine::Vector2 shown;
    } screens[] = {{2, {1, 1}}, {4, {1, 0.5f}}, {0.5f, {0.25f, 1}}};
    for (const auto& each : screens) {
        cameras.GetMainCamera()->SetAspect(each.aspect);
        Sail();
        EXPECT_EQ(picture.GetTextureScale("_MainTex"), each.shown) << "it isn't stretched";
        EXPECT_EQ(picture.GetTextureOffset("_MainTex"), (engine::Vector2{1, 1} - each.shown) * 0.5f) << "its middle";
    }
}

TEST_F(FlatMaps, TheViewIsGivenBack) {
    using core::ScreenConfig;
    SceneConfig2D file(sea);
    AddMap(kSea, sea, file);
    engine::Camera& camera = *cameras.GetMainCamera();
    cameras.SetLookAtPosBias({1, 2, 3});
    // Gathers the global settings and those of the camera that a map may change, to compare them
    // as one value before and after.
    const auto view = [&] {
        return std::tuple(ScreenConfig::Orthographic, ScreenConfig::CameraDepth, ScreenConfig::CameraAngle,
                          camera.orthographic, camera.farClipPlane, camera.clearFlags, cameras.GetLookAtPosBias());
    };
    const auto before = view();
    ASSERT_TRUE(GoTo(kSea));
    EXPECT_TRUE(camera.orthographic);
    EXPECT_EQ(camera.farClipPlane, 20);
    // The far plane must move out with the depth, or the map, which then lies 24 away, would be
    // cut off by a plane at 20. The old depth is put back before the map is unloaded.
    const float depth = std::exchange(ScreenConfig::CameraDepth, 24.0f);  // for those who want to see more of it
    Sail();
    EXPECT_GT(camera.farClipPlane, 24);
    ScreenConfig::CameraDepth = depth;
    scenes.UnloadCurrentScene();
    Sail();
    EXPECT_EQ(view(), before);

    // A film goes on where it was, and the map has its own place once that is over.
    const engine::Vector3 ofFilm{9, 8, 7};
    // While the camera is lent, opening a map leaves its position alone. The map's own position is
    // applied when the loan ends, without another call to the scene.
    cameras.SetCameraLent(true);
    camera.GetTransform().SetPosition(ofFilm);
    ASSERT_TRUE(GoTo(kSea));
    EXPECT_EQ(camera.GetTransform().Position(), ofFilm);
    cameras.SetCameraLent(false);
    EXPECT_EQ(camera.GetTransform().Position(), file.camera->position);
}

TEST_F(FlatMaps, DamagedMapsOpenOrDontAndLeaveNothing) {
    SceneConfig2D file(sea);
    for (ObjectType kind : {ObjectType::eTerrainObject2D, ObjectType::eSceneObject2D})
        AddNear(file, FlatThing(kind == ObjectType::eSceneObject2D ? kLantern : kIsle, 1, kind));
    file.background->image = FlatThing(kIsle, 0, ObjectType::eSceneBackground2D);
    AddMap(kSea, sea, file);
    const core::Bytes whole = Written(file);
    const std::string url = table->GetResInfo(600 + kSea)->GetFullUrl();
    // A fixed seed, so that a round that fails does so again with the same bytes.
    std::mt19937 random(7);
    constexpr int kRounds = 40;
    for (int round = 0; round < kRounds; ++round) {
        core::Bytes bytes = whole;
        // Changes one to three bytes, as round % 3 is counted down to 0. It is done before
        // packing, so the damage gets past the unpacking and reaches the code that reads the
        // scene.
        for (int change = round % 3; change >= 0; --change)
            bytes[random() % bytes.size()] = static_cast<std::uint8_t>(random());
        resource::s_files[url] = core::ZlibUtil::CompressBuffer(bytes);
        scenes.Go(kSea, nullptr, {});
        // Nothing is expected of these calls but that they return: a damaged map may open or not,
        // and moving about and looking for paths must work in both cases.
        for (int frame = 0; frame < 8; ++frame) {
            Sail();
            scenes.SetFocus({static_cast<float>(frame * 9), 2, 0});
            scenes.GetPath(0.5f, 0.5f, 4, 4);
        }
        scenes.UnloadCurrentScene();
        Sail(50);
        Sail(50);
        ASSERT_FALSE(Node::Find("SceneObjects")) << round;
    }
    // Things of any kind can have come of it, which sleep among those of their kind.
    for (int kind = 1; kind < static_cast<int>(ObjectType::eMaxObjectTypeNums); ++kind)
        if (const auto factory = objects->GetFactory(static_cast<ObjectType>(kind))) factory->ClearCache();
}

TEST_F(FlatMaps, ThePictureEndsAtTheMapsEdge) {
    SceneConfig2D large(sea), small(pond);
    AddMap(kSea, sea, large);
    AddMap(kPond, pond, small);
    ASSERT_TRUE(GoTo(kSea));
    const engine::Camera& camera = *cameras.GetMainCamera();
    // Half the height and half the width of the view. The focus can't come nearer to an edge than
    // that, so (0, 0) becomes (width, height), and (999, 999) stops as far from the corner at
    // (200, 40).
    const float height = camera.orthographicSize, width = height * camera.Aspect();
    // The size that the map gave the camera has to outlast this call.
    cameras.ApplyCameraConfig();  // as whoever changes the view does
    EXPECT_EQ(camera.orthographicSize, height);
    const struct {
        float x, y;
        Vector3 seen;
    } cases[] = {{50, 20, {50, 20, 0}}, {0, 0, {width, height, 0}}, {999, 999, {200 - width, 40 - height, 0}}};
    for (const auto& each : cases) {
        scenes.MoveFocus(each.x, each.y);
        EXPECT_EQ(scenes.GetFocusPosition(), each.seen);
    }
    // The offset is in pixels, 64 to a unit, so the focus moves from 50 to 51.
    scenes.SetCameraShakeOffset(64, 0, 0);
    Vector3 focus;
    scenes.ClampFocus(50, 20, focus);
    EXPECT_EQ(focus, Vector3(51, 20, 0));

    ASSERT_TRUE(GoTo(kPond));
    scenes.MoveFocus(1, 1);
    // The pond is smaller than the view, so there is no range to stay in and its middle is used
    // wherever one wants to go.
    EXPECT_EQ(scenes.GetFocusPosition(), Vector3(3, 2.5f, 0)) << "its middle";
}

TEST_F(FlatMaps, ATapFindsThePlaceAndTheWayThere) {
    SceneConfig2D file(sea);
    // Cells are a quarter of a unit wide: a wall at x = 10 from the ground up to y = 15, between
    // the start at x = 5 and the goal at x = 30. A way round it has to reach y = 15.
    for (int y = 0; y < 60; ++y) file.blocked->SetBlocked(40, y, true);
    // Covers the rows 60 to 79 in full width, just above the wall. It has no effect until it is
    // put to use below; then the last gap is closed and no path is left.
    file.dynamicBlocks->records = {{.blockId = 7, .runs = {{60 * file.blocked->width, 80 * file.blocked->width - 1}}}};
    AddMap(kSea, sea, file);
    ASSERT_TRUE(GoTo(kSea));
    LookAt(30);
    // The middle of the screen is what the camera looks at, so tapping there must give the
    // camera's own x and y, with z at 0.
    const Vector3 middle = cameras.GetMainCamera()->ViewportToScreenPoint({0.5f, 0.5f, 1});
    Vector3 tapped;
    ASSERT_TRUE(scenes.RayMap(middle.x, middle.y, tapped, {}));
    EXPECT_NEAR(engine::Distance(tapped, {30, 1, 0}), 0, 0.01f);

    const PathPoints& way = scenes.GetPath(5, 1, tapped.x, tapped.y);
    ASSERT_GT(way.size(), 1u);
    EXPECT_TRUE(std::ranges::any_of(way, [](Vector3 point) { return point.y >= 15; })) << "round the wall";
    scenes.Scene().GetGrid()->UseDynamicBlock(0);
    EXPECT_TRUE(scenes.GetPath(5, 1, tapped.x, tapped.y).empty());
    EXPECT_FALSE(scenes.GetTransparency(3, 4));
    scenes.SetTransparency(3, 4, true);
    EXPECT_TRUE(scenes.GetTransparency(3, 4));
}

TEST_F(FlatMaps, FiguresOfOtherGamesWalkFlatMapsOnTheGround) {
    SceneConfig2D file(sea);
    AddMap(kSea, sea, file);
    // Set before the map opens. Paths then lie on the ground, so the goal (9, 3) comes back as x =
    // 9 and z = 3, with y at 0.
    core::GameConfig::s_nGameType = core::eGame25D;
    ASSERT_TRUE(GoTo(kSea));
    EXPECT_EQ(scenes.GetPath(5, 1, 9, 3), PathPoints{Vector3(9, 0, 3)});
}

// ---- Scenes that code puts together ----

TEST_F(FlatMaps, AMergedSceneGrowsAndEndsWhole) {
    engine::Handle<engine::Texture2D> texture = engine::Create<engine::Texture2D>(256, 128);
    {
        // The block ends the scene and its layers before the texture that they use is destroyed.
        SceneLayerRoots layers;
        MergedScene scene(layers);
        MergedBackground& sea = scene.GetBackground(scene.AddBackground(100, 60));
        sea.SetTexture(texture.Get());
        // A piece of 128 by 64 pixels is 2 by 1 units. Around (10, 20) its corners are (9, 19.5)
        // and (11, 20.5). In the texture of 256 by 128 it ends at 192 / 256 and 96 / 128, both
        // 0.75.
        sea.AddQuad({64, 32, 128, 64}).SetPosition({10, 20});
        for (int i = 1; i < 256; ++i) sea.AddQuad({0, 0, 64, 64});
        sea.DestroyObject(7);
        // Must not list the place as free a second time, or the second quad added below would get
        // 7 again and not 3.
        sea.DestroyObject(7);  // again
        sea.DestroyObject(3);
        EXPECT_EQ(sea.AddQuad({0, 0, 64, 64}).Index(), 7) << "the one that is free for longest";
        EXPECT_EQ(sea.AddQuad({0, 0, 64, 64}).Index(), 3);
        EXPECT_EQ(sea.GetMesh().VertexCount(), 1024);
        // 256 quads with four vertices each fill the 1024. The next one finds no free place, so
        // the mesh doubles to 2048, and the first quad must have kept its vertices.
        EXPECT_EQ(sea.AddQuad({0, 0, 64, 64}).Index(), 256);
        // Brings the meshes up to date before their vertices and bounds are read.
        scene.UpdateBackgrounds();
        const engine::Mesh& mesh = sea.GetMesh();
        EXPECT_EQ(mesh.VertexCount(), 2048);
        EXPECT_EQ(mesh.Vertices()[0], Vector3(9, 19.5f, 0));
        EXPECT_EQ(mesh.Vertices()[1], Vector3(11, 20.5f, 0));
        EXPECT_EQ(mesh.UV()[1], engine::Vector2(0.75f, 0.75f));
        EXPECT_EQ(mesh.bounds.center, Vector3(50, 30, 0));

        while (scene.BackgroundCount() < MergedScene::kMostBackgrounds) scene.AddBackground(1, 1);
        // A full scene answers with -1, so the result has to be checked before it is used as an
        // index.
        EXPECT_EQ(scene.AddBackground(1, 1), -1);
        scene.AddSprite(*texture, {0, 0, 64, 64}).SetLayer(SceneLayer2DKind::eTopMost);
        DisplayInfoPtr lantern = FlatThing(kLantern, 1);
        const auto thing = scene.CreateEntity(*lantern);
        // The entity is made over several steps, so its node is counted once it is ready.
        ASSERT_TRUE(StepUntil([&] { return thing->IsInited(); }));
        EXPECT_EQ(CountBelow("Others"), 1u);
        EXPECT_EQ(CountBelow("Default"), 6u);
    }
    engine::DestroyImmediate(texture);
    objects->GetFactory(ObjectType::eSceneObject2D)->ClearCache();  // as the map does that the scene belongs to
}

TEST(StaticObjectLayerRoots, ThingsStandInTheirLayerOfTheScene) {
    engine::Handle<Node> reef = engine::Create<Node>("reef"), isle = engine::Create<Node>("isle");
    StaticObjectLayerRoots::SetLayer(*reef, SceneLayer2DKind::eTerrain);
    StaticObjectLayerRoots::SetLayer(*isle, SceneLayer2DKind::eTerrain);
    const engine::Transform* layer = reef->GetTransform().Parent();
    ASSERT_TRUE(layer && layer == isle->GetTransform().Parent());
    EXPECT_EQ(layer->GetNode().name, "TerrainLayer");
    // A value that stands for no layer leaves the node where it was and doesn't take it out of the
    // scene.
    StaticObjectLayerRoots::SetLayer(*reef, static_cast<SceneLayer2DKind>(5));
    EXPECT_EQ(reef->GetTransform().Parent(), layer);
    // The layers hang below this node, so reef and isle go with it.
    engine::DestroyImmediate(Node::Find("Scene"));
}

// ---- What is in view ----

TEST(EntityStreamer2D, SeesWhatTheCameraShowsAndABitMore) {
    engine::Handle<Node> node = engine::Create<Node>("camera");
    auto* camera = node->AddComponent<engine::Camera>();
    camera->GetTransform().SetPosition({10, 20, -5});
    camera->orthographicSize = 5;
    const struct {
        float width, height;
        engine::Vector2 from, to;
    } cases[] = {{1280, 720, {-6, 11}, {29.2f, 30.8f}}, {320, 180, {1.1111f, 15}, {18.8889f, 25}}};
    for (const auto& each : cases) {
        camera->SetPixelRect({0, 0, each.width, each.height});
        const engine::Rect view = EntityStreamer2D::ViewOf(*camera);
        EXPECT_NEAR(view.x, each.from.x, 1e-3f);
        EXPECT_NEAR(view.y, each.from.y, 1e-3f);
        EXPECT_NEAR(view.XMax(), each.to.x, 1e-3f);
        EXPECT_NEAR(view.YMax(), each.to.y, 1e-3f);
    }
    engine::DestroyImmediate(node);
}

/// Against the plain way. Fields are 16 wide, and a thing is seen with each that it is in.
TEST(EntityStreamer2D, FindsTheSameAsALookAtEachThing) {
    std::vector<engine::Rect> things;
    QuadTreeNode2D root;
    root.size = {256, 256};
    for (int i = 0; i < 900; ++i) {
        root.entityIds.push_back(static_cast<std::uint16_t>(i));
        // The factors scatter the things in a way that is the same in each run. The fractions keep
        // every edge off whole numbers, so no box ends exactly on the border of a field.
        things.push_back({static_cast<float>(i * 37 % 250) + 0.3f, static_cast<float>(i * 101 % 250) + 0.3f,
                          static_cast<float>(i % 9) + 0.1f, static_cast<float>(i % 5) + 0.1f});
    }
    root.Subdivide(things);
    EntityStreamer2D streamer(root, things.size());
    std::set<int> before;
    for (int step = 0; step < 40; ++step) {
        const engine::Rect view{static_cast<float>(step * 5), static_cast<float>(step * 3), 61, 40};
        streamer.Update(view);
        // The view widened to whole fields: at step 1 it runs from 5 to 66 and from 3 to 43, which
        // gives 0 to 80 and 0 to 48. The left border stays at 0 until step 4, when x is 20, so
        // some steps change little and others bring in a whole column.
        const float left = std::floor(view.x / 16) * 16, right = std::ceil(view.XMax() / 16) * 16,
                    bottom = std::floor(view.y / 16) * 16, top = std::ceil(view.YMax() / 16) * 16;
        std::set<int> expected;
        for (int i = 0; i < 900; ++i) {
            const engine::Rect& box = things[static_cast<std::size_t>(i)];
            if (box.x < right && left < box.XMax() && box.y < top && bottom < box.YMax()) expected.insert(i);
        }
        std::set<int> gone;
        // What the last view had and this one hasn't. GetGone() must tell of this update alone,
        // without those that went earlier.
        std::ranges::set_difference(before, expected, std::inserter(gone, gone.end()));
        // Compared as sets, since the order in which the streamer lists things doesn't matter.
        EXPECT_EQ(std::set<int>(streamer.GetVisible().begin(), streamer.GetVisible().end()), expected);
        EXPECT_EQ(std::set<int>(streamer.GetGone().begin(), streamer.GetGone().end()), gone);
        before = expected;
    }
}

}  // namespace
}  // namespace scene
