/*
 * Takes a small client from map to map and checks that each map brings its camera, light, fog,
 * grass and things, and gives back what it borrowed. Voyage writes packages into the fake file
 * store, and a test calls Go and then runs frames until SceneEngine3D reports the map as loaded.
 * Loading and unloading are spread over frames, so results are read after Sail or SailUntil, not
 * right after the call. The managers are shared by the whole client, which is why the destructor
 * counts nodes to see that nothing stayed. FoggyVoyage adds the tables that the fog on closed
 * areas needs.
 */
#include <random>

#include <gmock/gmock.h>

#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/render/BorrowedSettings.h"
#include "media/sound/SoundSingleton.h"
#include "object/node/FastObjectFactory.h"
#include "render/camera/RenderSystemManager.h"
#include "render/depth/Types.h"
#include "render/graph/LightManager.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/PostEffectTable.h"
#include "render/posteffect/ScreenEffects.h"
#include "render/posteffect/Types.h"
#include "resource/registry/ResPreloader.h"
#include "scene/environment/EnvironmentManager.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "scene/land/SceneEngine3D.h"
#include "scene/package/Types.h"
#include "scene/tables/Types.h"
#include "scene/things/OnAMap.h"

namespace scene {
namespace {

using engine::RenderSettings;
using testing::Contains;
using testing::HasSubstr;

constexpr engine::Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};

// Voyage names this base before OnAMap, so the types are registered before that fixture's
// constructor runs and before any package is written or read.
struct KnownMaps {
    KnownMaps() {
        RegisterPackageTypes();
        RegisterTableTypes();
        render::RegisterDepthTypes();
    }
};

/// A client with two small maps, some that are broken, and all services that a map works with.
class Voyage : KnownMaps, public OnAMap {
protected:
    // The ids stand for ways to fail as well: a row whose file is missing, a file of junk bytes, a
    // package with hardly any blocks, a row without a package, and kUnknown, which has no row.
    static constexpr int kIsland = 2, kReef = 3, kNoFile = 4, kGarbage = 5, kBare = 6, kNoPackage = 7, kUnknown = 99;
    static constexpr int kFog = 460;

    Voyage() {
        cameras.InitSingleton();
        lights.InitSingleton();
        effects.InitSingleton();
        areas.InitSingleton();
        scenes.InitSingleton();
        // AddMap puts its rows in here, so this has to come before the first call of it.
        rows = std::dynamic_pointer_cast<MapTable>(tables.GetHolder(static_cast<int>(MapTable::kKind)));
        FillIsland();
        map.preloadIds = {403};  // a model without a file: maps open all the same
        // The package is written here, once. A test that changes the file afterwards has to store
        // it again under the map's URL, or the island opens as it was filled here.
        AddMap(kIsland, Written(file));
        AddMap(kReef, Written(*Reef()));
        AddMap(kNoFile, {});
        AddMap(kGarbage, core::Bytes(300, 7));
        AddMap(kBare, Bare());
        AddMap(kNoPackage, {});
        // Works on a copy of the row and swaps it in, since AddMap has already given this map a
        // package id. With 0 in its place there is nothing to load.
        auto without = std::make_shared<MapInfo>(*rows->GetRow(kNoPackage));
        without->sceneConfigId = 0;
        rows->RemoveRow(kNoPackage);
        rows->AddRow(kNoPackage, without);
        LookAt(0);
        // Notes each map at the moment it opens. It is added before any callback of a test, and
        // CallbacksMayChangeMaps counts on the id being in the list already.
        onInit = scenes.m_onSceneInit.Add([this] { opened.push_back(scenes.Scene().GetMapId()); });
        // Counted after the managers are set up, so that their own nodes belong to the number the
        // destructor compares with.
        nodesBefore = engine::FindObjects<engine::Node>().size();
    }
    ~Voyage() override {
        // The order matters: the map has to be gone before the factories drop their cached
        // objects, and only then can long frames let go of the resources those held. Counting
        // earlier would find cached nodes and take them for leftovers.
        scenes.UnloadCurrentScene();
        Sail();
        for (int kind = 1; kind < static_cast<int>(core::ObjectType::eMaxObjectTypeNums); ++kind)
            if (const auto factory = objects->GetFactory(static_cast<core::ObjectType>(kind))) factory->ClearCache();
        for (int i = 0; i < 4; ++i) Sail(50);  // resources that nobody needs go too
        EXPECT_EQ(engine::FindObjects<engine::Node>().size(), nodesBefore) << "something of the last map is left";
        // Taken down in the reverse order of the constructor, with the scene engine before the
        // managers it works with.
        scenes.UnInitSingleton();
        areas.UnInitSingleton();
        effects.UnInitSingleton();
        lights.UnInitSingleton();
        cameras.UnInitSingleton();
        Step();
        // The managers' nodes are gone now. The field belongs to the base, whose destructor runs
        // next and thus finds a count without them.
        nodesBefore = engine::FindObjects<engine::Node>().size();
    }

    /// Something in each of its parts.
    void FillIsland() {
        AddNear(kLantern);
        file.tree->root = {.isLeaf = true, .entityIndices = {0}, .center = {}, .halfSize = {9, 9, 9}};
        file.rendering->fog = true;
        file.rendering->fogColor = kRed;
        file.rendering->fogStart = 5;
        file.rendering->fogEnd = 40;
        file.camera->nearClip = 1;
        file.camera->farClip = 70;
        file.camera->rotation = {50, 30, 0};
        file.figureLight->light.intensity = file.sceneryLight->light.intensity = 0.5f;
        file.shadow->direction = {1, -1, 0, 0};
        // The columns 0 to 2 belong to area 5 over the whole height, and the rest to no area that
        // the tests close. The fog tests rely on this: cell (1, 1) can be closed while (4, 1)
        // stays open.
        for (int x = 0; x < 3; ++x)
            for (int z = 0; z < map.height; ++z) file.areas->SetTerrainAreaIndex(x, z, 5);
        file.areas->areaCount = 1;
        file.plants->detail.maps = {{.rows = 1, .columns = 1, .blades = {3}}};
        file.plants->detail.terrain.layers.resize(1);
        file.plants->detail.terrain.layers[0].textureResourceId = kNothing;  // it grows all the same
        file.items->items = {{.itemId = 9, .position = {1, 2, 3}, .boxCenter = {0, 0, 50}}};
    }
    // Differs from the island where a test can tell: blue fog in place of red, no things and no
    // grass, and one blocked cell.
    std::unique_ptr<SceneDataFile3D> Reef() const {
        auto reef = std::make_unique<SceneDataFile3D>(map);
        reef->blocked->SetBlocked(0, 0, true);
        reef->rendering->fogColor = kBlue;
        return reef;
    }
    /// A package with the blocks alone that a map can't do without.
    core::Bytes Bare() const {
        SceneDataFile3D bare(map);
        // Everything but the blocked cells and the terrain is removed, which leaves the least that
        // still opens as a map.
        const int needed[] = {bare.blocked->GetId().Identity, bare.terrain->GetId().Identity};
        for (int block = 0; block < 64; ++block)
            if (!std::ranges::count(needed, block)) bare.RemoveBlock(static_cast<std::size_t>(block));
        return Written(bare);
    }
    // Adds a row, a resource entry 600 above the map's id and, if the package has bytes, a
    // compressed file. With an empty package the entry stays without a file, so the load is tried
    // and fails.
    void AddMap(int id, core::Bytes package) {
        auto row = std::make_shared<MapInfo>(map);
        row->mapId = id;
        row->sceneConfigId = 600 + id;
        rows->AddRow(id, row);
        const auto info = Add(row->sceneConfigId, nullptr, "", resource::ResType::eSceneCfg);
        if (!package.empty()) resource::s_files[info->GetFullUrl()] = core::ZlibUtil::CompressBuffer(package);
    }

    /// A frame of the whole client.
    void Sail(float seconds = 0.125f) {
        scenes.SingletonUpdate(static_cast<float>(now), seconds);
        areas.SingletonUpdate(static_cast<float>(now), seconds);
        Step(seconds);
    }
    template <class Condition>
    bool SailUntil(Condition holds) {
        return StepUntil([&] {
            scenes.SingletonUpdate(static_cast<float>(now), 0);
            areas.SingletonUpdate(static_cast<float>(now), 0);
            return holds();
        });
    }
    bool GoTo(int id) {
        scenes.Go(id, preloader, {});
        // A map that fails is forgotten, which changes the current id, so the wait ends for
        // failures too. IsSceneLoaded then tells which of the two it was.
        return SailUntil([&] { return scenes.GetCurrentMapId() != id || scenes.GetLoadProgress(1) == 1; }) &&
               scenes.IsSceneLoaded(id);
    }
    // A map has one node of this name, so the count shows whether two maps overlap or an old one
    // was left behind.
    static std::size_t CountMaps() {
        return static_cast<std::size_t>(std::ranges::count(engine::FindObjects<engine::Node>(), "SceneModels",
                                                           [](engine::Node* node) { return node->name; }));
    }

    render::RenderSystemManager cameras;
    render::LightManager lights;
    render::PostEffectManager effects;
    TerrainAreaEffectManager areas;
    SceneEngine3D scenes;
    std::shared_ptr<MapTable> rows;
    std::shared_ptr<resource::ResPreloader> preloader = std::make_shared<resource::ResPreloader>();
    int onInit = 0;
    std::vector<int> opened;
};

TEST_F(Voyage, AMapBringsItsPictureAndTakesItAlong) {
    using core::ScreenConfig;
    const engine::Color fogBefore = RenderSettings::Get().fogColor;
    const float farBefore = ScreenConfig::FarClip;
    engine::Light *figures = lights.GetModelLight(), *scenery = lights.GetSceneLight();
    const int layersBefore = figures->cullingMask;
    const engine::Vector4 shadowsBefore = object::ShadowSlot::s_defaultParam;

    // The old values were saved above, because after this call the map may put its own in their
    // place.
    scenes.Go(kIsland, preloader, {1, 0, 2});
    Sail();
    EXPECT_FALSE(core::QualityLevel::EnableAutoQLevel());
    EXPECT_FALSE(scenes.IsCurrentMapLoaded());
    EXPECT_LE(scenes.GetLoadProgress(0), 0.97f);
    ASSERT_TRUE(SailUntil([&] { return scenes.GetLoadProgress(1) == 1; }));
    EXPECT_TRUE(core::QualityLevel::EnableAutoQLevel());
    // With 0 the progress goes up by a hundredth per call even when the map is complete, so the
    // bar ends smoothly: 0.97, 0.98, 0.99, 1, and it stays at 1. With 1 it tells the real state at
    // once.
    for (float bar : {0.97f, 0.98f, 0.99f, 1.0f, 1.0f}) EXPECT_FLOAT_EQ(scenes.GetLoadProgress(0), bar);
    EXPECT_EQ(scenes.Scene().GetMap()->GetObjectCount(), 1);
    EXPECT_EQ(RenderSettings::Get().fogColor, kRed);
    EXPECT_EQ(RenderSettings::Get().fogStartDistance, 5);
    EXPECT_EQ(RenderSettings::Get().fogEndDistance, 40);
    EXPECT_EQ(cameras.GetMainCamera()->farClipPlane, 70);
    // Placing the camera again must not turn it. The rotation from the map's file has to be in the
    // settings that the placement reads, not just in the camera.
    const engine::Vector3 way = cameras.GetMainCamera()->GetTransform().Forward();
    cameras.UpdateCameraPlacement();
    EXPECT_LT(engine::Distance(cameras.GetMainCamera()->GetTransform().Forward(), way), 1e-3f);
    const int things = 1 << static_cast<int>(core::CameraLayer::eCL_SceneModel);
    EXPECT_TRUE(figures->GetNode().ActiveSelf() && scenery->GetNode().ActiveSelf());
    // The layer of scene models moves from one light to the other: the figures' light loses that
    // bit and the scenery's light has nothing else. With both lights on it, the scenery would be
    // lit twice.
    EXPECT_EQ(figures->cullingMask, layersBefore & ~things);
    EXPECT_EQ(scenery->cullingMask, things);
    EXPECT_TRUE(engine::Node::Find("GrassModels/Grass_Layer0/Grass_0_0"));

    // Changed by something other than the map while the map is open. Unloading may only undo what
    // the map set itself, so 33 has to survive, while the far clip plane goes back.
    ScreenConfig::FieldOfView = 33;  // a script's
    core::QualityLevel::SetQLevel(core::QualityLevel::eLowQuality);
    scenes.OnEngineQualityLevelChange(0);
    EXPECT_FALSE(engine::Node::Find("GrassModels"));
    EXPECT_TRUE(scenes.UnloadCurrentScene());
    EXPECT_EQ(scenes.GetLoadProgress(1), 0);
    // The first call has ended the map, so there is nothing left to unload and it says so.
    EXPECT_FALSE(scenes.UnloadCurrentScene());
    // The settings are given back by the frame after the unloading, not by the call itself.
    Sail();
    EXPECT_EQ(RenderSettings::Get().fogColor, fogBefore);
    EXPECT_EQ(RenderSettings::Get().qualityLevel, 0);
    EXPECT_EQ(cameras.GetMainCamera()->farClipPlane, farBefore);
    EXPECT_EQ(ScreenConfig::FieldOfView, 33);
    EXPECT_FALSE(figures->GetNode().ActiveSelf() || scenery->GetNode().ActiveSelf());
    EXPECT_EQ(figures->cullingMask, layersBefore);
    EXPECT_EQ(object::ShadowSlot::s_defaultParam, shadowsBefore);
    // The quality is static and would otherwise carry over into the next test.
    core::QualityLevel::SetQLevel(core::QualityLevel::eHighQuality);
    core::QualityLevel::SetEnableAutoQLevel(false);
}

TEST_F(Voyage, WhatWasThereBeforeAMapMayEndFirst) {
    const engine::Color fogBefore = RenderSettings::Get().fogColor;
    auto behindTheLogin = std::make_unique<engine::BorrowedSettings>();
    RenderSettings::Get().fogColor = kBlue;
    ASSERT_TRUE(GoTo(kIsland));
    // The earlier borrower ends while the map, which borrowed later, is still there. The fog goes
    // from its first colour to blue and then red; red has to stay now, and the end of the map must
    // lead to the first colour, not to blue, whose owner is gone.
    behindTheLogin.reset();
    EXPECT_EQ(RenderSettings::Get().fogColor, kRed);
    scenes.UnloadCurrentScene();
    Sail();
    EXPECT_EQ(RenderSettings::Get().fogColor, fogBefore);
}

TEST_F(Voyage, ImageEffectsAreAsBeforeTheMap) {
    using core::PostEffectKind, core::WorldType;
    render::RegisterPostEffectTypes();
    std::dynamic_pointer_cast<render::PostEffectTable>(tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect)))
        ->LoadFromText("控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n,7,dof,,\n");
    // The effect exists before the map does, so the map only changes its values and must not
    // remove it at the end. That also keeps the pointer below valid.
    effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eDepthOfField);
    const auto* blur = dynamic_cast<render::DepthOfField*>(
        effects.GetEffect(WorldType::eTrueWorld, PostEffectKind::eDepthOfField)->PostEffectScript());
    ASSERT_TRUE(blur);
    const float depth = blur->depth;
    // The map sets two values that the effect has and one that it doesn't know, which must not
    // stop the others.
    file.postEffects->effects = {{.effectKind = static_cast<int>(PostEffectKind::eDepthOfField),
                                  .items = {{"offset", 0.25f}, {"depth", 7}, {"unheard of", 1}}}};
    resource::s_files[table->GetResInfo(600 + kIsland)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(Written(file));
    ASSERT_TRUE(GoTo(kIsland));
    EXPECT_EQ(blur->depth, 7);
    // The map has set the offset to 0.25, and now it is changed again. At the end the depth goes
    // back from 7 to the old value, but the offset is no longer the map's, so 0.75 stays.
    effects.SetFloat(WorldType::eTrueWorld, PostEffectKind::eDepthOfField, "offset", 0.75f);  // a script's
    scenes.UnloadCurrentScene();
    Sail();
    EXPECT_EQ(blur->depth, depth);
    EXPECT_EQ(blur->offset, 0.75f);
}

TEST_F(Voyage, WhateverIsAskedForTheLastMapIsThere) {
    // The cases build on each other. "The same again" opens nothing because "one" has left the
    // island open, whereas "two at once" opens it anew, since the reef was asked for in between. A
    // new case has to fit what the one before leaves.
    const struct {
        const char* name;
        std::vector<int> maps;  ///< 0 unloads
        int current;
        std::vector<int> opened;
    } cases[] = {
        {"one", {kIsland}, kIsland, {kIsland}},
        {"the same again", {kIsland, kIsland}, kIsland, {}},
        {"two at once", {kReef, kIsland}, kIsland, {kIsland}},
        {"there and back", {kReef, kIsland, kReef}, kReef, {kReef}},
        {"away and back", {0, kReef}, kReef, {kReef}},
        {"away after all", {kIsland, 0}, 0, {}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        opened.clear();
        for (int id : each.maps) id ? scenes.Go(id, preloader, {}) : scenes.UnloadCurrentScene();
        ASSERT_TRUE(SailUntil([&] { return each.current == 0 || scenes.GetLoadProgress(1) == 1; }));
        Sail();
        EXPECT_EQ(scenes.GetCurrentMapId(), each.current);
        EXPECT_EQ(scenes.IsCurrentMapLoaded(), each.current != 0);
        EXPECT_EQ(opened, each.opened);
        EXPECT_EQ(CountMaps(), each.current ? 1u : 0u);
    }
}

TEST_F(Voyage, TheNextMapHasTheMemoryToItself) {
    ASSERT_TRUE(GoTo(kIsland));
    scenes.Go(kReef, preloader, {});
    // A single update is enough to drop what the island still waited for. The reef's own package
    // isn't asked for yet either, so the queues are empty.
    scenes.SingletonUpdate(0, 0);
    for (const auto kind : {resource::ResType::eModel, resource::ResType::eSceneCfg})
        EXPECT_EQ(resources->GetManager(kind)->GetWaitingCount(), 0) << "of the last one";
    EXPECT_FALSE(engine::Node::Find("GrassModels")) << "it would be drawn without its textures";
}

TEST_F(Voyage, AMapThatCantBeHadIsToldAndForgotten) {
    core::LogLines log;
    for (int id : {kNoFile, kGarbage, kNoPackage, kUnknown}) {
        SCOPED_TRACE(id);
        // Starts from an open map each time, so a failure also has to end a map that worked.
        // Taking the log afterwards removes the lines of this trip.
        ASSERT_TRUE(GoTo(kReef));
        log.Take();
        EXPECT_FALSE(GoTo(id));
        EXPECT_EQ(scenes.GetCurrentMapId(), 0);
        EXPECT_THAT(log.Take(), Contains(HasSubstr(std::to_string(id))));
        // The failed id must not be kept as the current one, or this call would count as the same
        // map again and do nothing. The next round's trip replaces this attempt.
        EXPECT_TRUE(scenes.Go(id, preloader, {})) << "it may be there by now";
    }
    EXPECT_TRUE(GoTo(kIsland));
}

TEST_F(Voyage, AMapNeedsHardlyAnyParts) {
    const float farBefore = cameras.GetMainCamera()->farClipPlane;
    ASSERT_TRUE(GoTo(kBare));
    // Without a camera block the far plane stays as it was, without blocked cells set a way is one
    // straight step, and without heights the ground is at the base height of the row.
    EXPECT_EQ(cameras.GetMainCamera()->farClipPlane, farBefore);
    EXPECT_TRUE(scenes.Scene().CanArrive(1, 1));
    EXPECT_EQ(scenes.GetPath(0.5f, 0.5f, 4, 4).size(), 1u);
    EXPECT_EQ(scenes.GetHeight(core::WorldType::eTrueWorld, 1, 1), map.baseHeight);
}

TEST_F(Voyage, SomeGamesHaveHillsUnderfoot) {
    file.heights->Resize(6, 5);
    file.heights->SetHeight(3, 1, 4);
    resource::s_files[table->GetResInfo(600 + kIsland)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(Written(file));
    // The heights count in this kind of game, so it is set before the map opens. It is static and
    // has to be put back at the end.
    core::GameConfig::s_nGameType = core::eTerrainGame3D;
    ASSERT_TRUE(GoTo(kIsland));
    // The raised cell is asked for with x and z both ways round, so swapped axes would show.
    EXPECT_EQ(scenes.GetHeight(core::WorldType::eTrueWorld, 3, 1), 4);
    EXPECT_EQ(scenes.GetHeight(core::WorldType::eTrueWorld, 1, 3), 0);
    core::GameConfig::s_nGameType = core::eGame3D;
}

TEST_F(Voyage, DamagedMapsOpenOrDontAndLeaveNothing) {
    // The fixed seed makes each run damage the same bytes, so a failure can be repeated.
    std::mt19937 random(7);
    const core::Bytes packages[] = {Written(file), Written(*Filled3D())};
    const std::string url = table->GetResInfo(600 + kGarbage)->GetFullUrl();
    constexpr int kRounds = 40;
    for (int round = 0; round < kRounds; ++round) {
        core::Bytes bytes = packages[round % 2];
        // Changes one to three bytes, depending on the round, in the two packages by turns. This
        // happens before compressing, so the file unpacks well and the damage reaches the code
        // that reads the blocks.
        for (int change = round % 3; change >= 0; --change)
            bytes[random() % bytes.size()] = static_cast<std::uint8_t>(random());
        resource::s_files[url] = core::ZlibUtil::CompressBuffer(bytes);
        scenes.Go(kGarbage, preloader, {1, 0, 1});
        for (int frame = 0; frame < 8; ++frame) {
            Sail();
            scenes.SetFocus({static_cast<float>(frame), 0, 2});
            scenes.GetPath(0.5f, 0.5f, 4, 4);
        }
        scenes.UnloadCurrentScene();
        // Long frames let the things and resources of the map time out before the maps are
        // counted.
        Sail(50);
        Sail(50);
        ASSERT_EQ(CountMaps(), 0u) << round;
    }
}

TEST_F(Voyage, AfterManyCrossingsAllIsAsAfterTheFirst) {
    const auto cross = [&] {
        // An ASSERT in a lambda ends only the lambda, so the test itself goes on after a failed
        // trip.
        for (int id : {kIsland, kReef}) ASSERT_TRUE(GoTo(id));
    };
    // The first crossings fill caches and create what is kept for good. Counting before them would
    // make that look like a leak.
    cross(), cross();
    const std::size_t objects = engine::FindObjects<engine::Object>().size();
    constexpr int kRounds = 20;
    for (int round = 0; round < kRounds; ++round) cross();
    EXPECT_EQ(engine::FindObjects<engine::Object>().size(), objects);
}

TEST_F(Voyage, AMapOpensWhateverHappensMeanwhile) {
    file.camera->orthographic = true;
    resource::s_files[table->GetResInfo(600 + kIsland)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(Written(file));
    using core::QualityLevel, core::ScreenConfig;
    // Both calls are needed: the first sets the level, the second tells the scene engine about it.
    const auto setQuality = [&](int level) {
        QualityLevel::SetQLevel(level);
        scenes.OnEngineQualityLevelChange(level);
    };
    const struct {
        const char* what;
        std::function<void()> happens;
        engine::Vector2 halfView;
        bool hasGrass;
    } cases[] = {
        {"nothing", [] {}, {2.5f, 2}, true},
        {"the player's figure ends", [&] { objects->DeleteDisplayObject(objects->GetVIPObject()); }, {2.5f, 2}, true},
        {"the window gets smaller", [&] { ScreenConfig::SetScreenSize(256, 128); }, {2, 1}, true},
        {"the quality falls", [&] { setQuality(QualityLevel::eLowQuality); }, {2.5f, 2}, false},
    };
    constexpr int kFrames = 5;
    for (const auto& each : cases) {
        // The event comes after 0 to 4 frames of loading, so it meets the map in different stages.
        for (int frame = 0; frame < kFrames; ++frame) {
            SCOPED_TRACE(each.what + (" in frame " + std::to_string(frame)));
            // Screen and player are set up anew for each run, since a case may have shrunk the one
            // and deleted the other.
            ScreenConfig::SetScreenSize(320, 256);
            objects->SetVIPObject(MakeNow(kKeeper, {1, 2})->GetDisplayHandle());
            scenes.Go(kIsland, preloader, {1, 0, 2});
            for (int i = 0; i < frame; ++i) Sail();
            each.happens();
            ASSERT_TRUE(SailUntil([&] { return scenes.GetLoadProgress(1) == 1; }));
            // The focus is kept half a view away from the borders of the 6 by 5 map. With a half
            // view of 2.5 by 2, the corner at 0 becomes (2.5, 2) and 99 becomes (3.5, 3).
            scenes.SetFocus({});
            EXPECT_EQ(scenes.GetFocusPosition(), (engine::Vector3{each.halfView.x, 0, each.halfView.y}));
            scenes.SetFocus({99, 0, 99});
            EXPECT_EQ(scenes.GetFocusPosition(), (engine::Vector3{6 - each.halfView.x, 0, 5 - each.halfView.y}));
            EXPECT_EQ(engine::Node::Find("GrassModels") != nullptr, each.hasGrass);
            EXPECT_EQ(scenes.Scene().GetMap()->GetObjectCount(), 1);

            objects->DeleteDisplayObject(objects->GetVIPObject());
            scenes.UnloadCurrentScene();
            setQuality(QualityLevel::eHighQuality);
            Sail();
        }
    }
    ScreenConfig::SetScreenSize(ScreenConfig::kDesignWidth, ScreenConfig::kDesignHeight);
}

TEST_F(Voyage, CallbacksMayChangeMaps) {
    // Asks for the next map from inside the event that reports the first one. The size check keeps
    // it from doing so again when the reef opens.
    const int once = scenes.m_onSceneInit.Add([&] {
        if (opened.size() == 1) scenes.Go(kReef, preloader, {});
    });
    const int atEnd = scenes.m_onSceneEnd.Add([&] {
        // Only an unload without a successor leaves the current id at 0. When the island makes way
        // for the reef, the id is already the reef's and this does nothing.
        if (scenes.GetCurrentMapId() == 0) scenes.Go(kIsland, preloader, {});
    });
    scenes.Go(kIsland, preloader, {});
    ASSERT_TRUE(SailUntil([&] { return scenes.IsSceneLoaded(kReef); }));
    scenes.UnloadCurrentScene();
    ASSERT_TRUE(SailUntil([&] { return scenes.IsSceneLoaded(kIsland); }));
    EXPECT_EQ(opened, (std::vector{kIsland, kReef, kIsland}));
    // The fixture's destructor unloads the map too, and the second callback would answer that by
    // opening the island once more.
    scenes.m_onSceneInit.Remove(once);
    scenes.m_onSceneEnd.Remove(atEnd);
}

TEST_F(Voyage, WhatTheCallerWaitsForComesFirst) {
    ASSERT_TRUE(GoTo(kReef));
    scenes.Go(kIsland, preloader, {});
    // Added after Go, yet the map has to wait for it: the list is read while loading, not when the
    // trip is asked for.
    preloader->AddResource(kLantern, 1);
    ASSERT_TRUE(SailUntil([&] { return scenes.IsSceneLoaded(kIsland); }));
    EXPECT_TRUE(resource::ResourceRef(resources->GetLoadedResource(kLantern)).IsThere());

    // A map that doesn't open any more takes nothing from the next one.
    scenes.Go(kReef, preloader, {});
    Sail();
    scenes.Go(kIsland, preloader, {});
    // Both trips share one preloader. Giving up the reef must not clear what was added for the
    // island since.
    preloader->AddResource(401, 1);
    scenes.SingletonUpdate(0, 0);
    EXPECT_EQ(resources->GetManager(resource::ResType::eModel)->GetLoadedResources().at(401)->RefCount(), 2)
        << "the new map waits for it";
    ASSERT_TRUE(SailUntil([&] { return scenes.IsSceneLoaded(kIsland); }));
}

TEST_F(Voyage, MusicComesBackWhenScriptsAllowIt) {
    media::SoundSingleton player;  // it has no sounds, and tells so whenever one is to be played
    const auto row = std::make_shared<MapInfo>(*rows->GetRow(kReef));
    row->soundIds = {7};
    rows->RemoveRow(kReef);
    rows->AddRow(kReef, row);
    ASSERT_TRUE(GoTo(kReef));
    core::LogLines log;
    // Since the player reports each sound it lacks, a line in the log means that music was to be
    // played. Older lines are thrown away first.
    const auto plays = [&] {
        log.Take();
        scenes.SingletonUpdate(0, 1);
        return !log.Take().empty();
    };
    scenes.SetMusicStopped(true);
    EXPECT_FALSE(plays());
    scenes.SetMusicStopped(false);
    EXPECT_TRUE(plays());
}

TEST_F(Voyage, WeatherMayBeStartedAsSoonAsAMapIsOpen) {
    EnvironmentManager weather;
    EnvironmentData data;
    data.records["from above"] = std::make_shared<CameraEnvironmentRecord>();
    data.areaMaps["lookout"].defaultNames = {"from above"};
    auto own = std::make_shared<CameraEnvironmentRecord>();
    own->distance = 33;
    data.records["own"] = own;
    // The map's own default has a distance of 33, while "from above" keeps the record's default
    // distance. The check below can thus tell which of them won.
    data.areaMaps[map.name].defaultNames = {"own"};
    core::QelmarStream written;
    data.Transfer(written);
    core::QelmarStream stream(written.DetachMemoryStream(), true);
    ASSERT_TRUE(weather.Load(stream));
    for (const std::string selected : {"lookout", "none", map.name.c_str()}) {
        // "lookout" only selects an area map, "none" only applies an environment, and the map's
        // own name does both. In all three cases the choice made while the map opens must beat the
        // default that goes with the map.
        const int onOpen = scenes.m_onSceneInit.Add([&] {
            if (selected != "none") weather.SelectAreaMap(selected);
            if (selected != "lookout") weather.ApplyEnvironments({"from above"});
        });
        ASSERT_TRUE(GoTo(kIsland));
        for (int i = 0; i < 2; ++i) {
            weather.SingletonUpdate(0, 0);
            Sail(EnvironmentRecord::kTransitionTime);
        }
        weather.SingletonUpdate(0, 0);
        EXPECT_EQ(core::ScreenConfig::CameraDepth, CameraEnvironmentRecord().distance) << selected;
        scenes.m_onSceneInit.Remove(onOpen);
        scenes.UnloadCurrentScene();
        weather.SingletonUpdate(0, 0);
    }
    weather.UnInitSingleton();
}

TEST_F(Voyage, AskingIsSafeAtAnyTime) {
    // Asks for everything a caller may want while no map is loaded. The answers are empty or zero,
    // and a point handed in stays as it was.
    auto ask = [&] {
        engine::Vector3 point{7, 8, 9};
        EXPECT_FALSE(scenes.RayMap(5, 5, point, {}));
        scenes.ClampFocus(1, 1, point);
        scenes.SetFocus({1, 0, 1});
        EXPECT_EQ(point, (engine::Vector3{7, 8, 9}));
        EXPECT_TRUE(scenes.GetPath(0, 0, 3, 3).empty());
        EXPECT_FALSE(scenes.IsWalkable(1, 1) || scenes.HasSceneHeight() || scenes.CaptureMiniMap());
        EXPECT_EQ(scenes.Scene().GetTerrainType(1, 1) + scenes.Scene().GetTerrainAreaIndex(1, 1), 0);
    };
    ask();
    scenes.Go(kIsland, preloader, {});
    ask();
    Sail();
    // The size is known from the table's row before the package has arrived, but the other
    // questions still get empty answers.
    EXPECT_EQ(scenes.Scene().GetMapSizeW(), map.width);
    ask();
    // The last map doesn't answer for the next one.
    ASSERT_TRUE(SailUntil([&] { return scenes.IsCurrentMapLoaded(); }));
    scenes.Go(kReef, preloader, {});
    EXPECT_EQ(scenes.GetLoadProgress(0) + scenes.GetLoadProgress(1), 0);
    ask();
}

TEST_F(Voyage, ATapFindsTheGroundAndItems) {
    ASSERT_TRUE(GoTo(kIsland));
    engine::Camera& camera = *cameras.GetMainCamera();
    // Looks straight down from 4 above the ground, so the middle of the screen has to meet the
    // ground right below, at (2, 2).
    camera.GetTransform().SetPosition({2, map.baseHeight + 4, 2});
    camera.GetTransform().SetEulerAngles({90, 0, 0});
    const engine::Vector3 middle = camera.ViewportToScreenPoint({0.5f, 0.5f, 1});
    engine::Vector3 point;
    ASSERT_TRUE(scenes.RayMap(middle.x, middle.y, point, {}));
    EXPECT_NEAR(engine::Distance(point, {2, map.baseHeight, 2}), 0, 0.01f);
    camera.GetTransform().SetEulerAngles({-45, 0, 0});
    EXPECT_FALSE(scenes.RayMap(middle.x, middle.y, point, {})) << "the sky";
}

TEST_F(Voyage, TheLogicCheckMayChangeWhatItIsAskedFor) {
    ASSERT_TRUE(GoTo(kReef));
    int asked = 0;
    LogicCheckHandler check;
    // Replaces itself while it runs. Its own vector is read after that, so the engine has to keep
    // the function alive until the call returns, even though the stored one was exchanged.
    check = [&, own = std::vector<int>(9, 1)](float x, float z) {
        scenes.SetLogicCheck({});
        scenes.SetLogicCheck(check);
        EXPECT_TRUE(scenes.GetPath(x, z, z, x).empty()) << "one way at a time";
        // The third question asks for another map in the middle of a search, which still has to
        // end with a way on the reef.
        if (++asked == 3) scenes.Go(kIsland, preloader, {});
        return own[0] == 1;
    };
    scenes.SetLogicCheck(check);
    EXPECT_FALSE(scenes.GetPath(0.5f, 1, 5, 4).empty());
    EXPECT_TRUE(SailUntil([&] { return scenes.IsSceneLoaded(kIsland); }));
    EXPECT_GT(asked, 3);
    // Set to 3 so that the next question counts as the fourth and doesn't ask for the island
    // again.
    asked = 3;
    scenes.GetPath(0.5f, 1, 5, 4);
    EXPECT_GT(asked, 3) << "on the next map, too";
    // The engine's copy refers to local variables of this test, and the fixture goes on using the
    // engine after they are gone.
    scenes.SetLogicCheck({});
    check = {};
}

// ---- Fog on closed areas ----

class FoggyVoyage : public Voyage {
protected:
    FoggyVoyage() {
        // The locals table and rows hide the fixture's members of the same names in here.
        const auto table = std::dynamic_pointer_cast<render::PostEffectTable>(
            tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect)));
        table->LoadFromText(
            "控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n,15,fog,,\n");
        std::string rows = "控制列,name,res,param\n,name,res,param\n,string,int,string\n,,,\n";
        for (const char* name : {"area_noise", "area_cloud1", "area_terrain1"})
            rows += std::string(",") + name + "," + std::to_string(kMoss) + ",\n";
        tables.GetHolder(static_cast<int>(core::CsvKind::eFeatureInfo))->LoadFromText(rows);
    }
    // Gives nullptr when there is no fog. The effect is removed once it has faded, so tests ask
    // again each time and don't keep the pointer.
    render::MapMask* Fog() {
        const render::PostEffect* effect =
            effects.GetEffect(core::WorldType::eTrueWorld, core::PostEffectKind::eMapMask);
        return effect ? dynamic_cast<render::MapMask*>(effect->PostEffectScript()) : nullptr;
    }
    static engine::Color32 MaskAt(int x, int y) {
        const auto mask = core::Ask<render::MapAreas>().GetTextures().area;
        return static_cast<engine::Texture2D&>(*mask).GetPixel(x, y);
    }
};

TEST_F(FoggyVoyage, FogLiesOnClosedAreasUntilTheyOpen) {
    const TerrainAreaStates allClosed{{0, 0, 0, 0}};
    ASSERT_TRUE(GoTo(kReef));
    // The reef is still there when the states arrive, so they have to be kept for the island and
    // not be lost with the old map.
    scenes.Go(kIsland, preloader, {});
    areas.SetAreaStates(allClosed);  // before the old map has gone
    ASSERT_TRUE(SailUntil([&] { return Fog() != nullptr; }));
    EXPECT_EQ(MaskAt(0, 0).r, 255);
    EXPECT_EQ(MaskAt(1, 0).r, 127) << "its edge";
    EXPECT_EQ(MaskAt(2, 0).r, 0);
    EXPECT_TRUE(scenes.Scene().GetGrid()->IsInClosedArea({1, 1}));
    EXPECT_FALSE(scenes.Scene().GetGrid()->IsInClosedArea({4, 1}));

    // The film's world needs fog of its own for as long as the film lasts, and must not keep it
    // afterwards.
    core::Ask<core::TerrainAreas>().EnterCutSceneWorld();
    EXPECT_TRUE(effects.GetEffect(core::WorldType::eCutSceneWorld, core::PostEffectKind::eMapMask));
    core::Ask<core::TerrainAreas>().LeaveCutSceneWorld();
    EXPECT_FALSE(effects.GetEffect(core::WorldType::eCutSceneWorld, core::PostEffectKind::eMapMask));

    const float distance = core::ScreenConfig::CameraDepth, farClip = cameras.GetMainCamera()->farClipPlane;
    Fog()->fogAttenCoe = 0;  // only clouds and ground fade
    areas.SetAreaState(5, true);
    EXPECT_EQ(MaskAt(0, 0).g, 255);
    Sail(0.5f);
    EXPECT_GT(core::ScreenConfig::CameraDepth, distance);
    const engine::Vector4 whole = Fog()->GetMaterial()->GetVector("_Coe"),
                          left = Fog()->GetMaterial()->GetVector("_VanishCoe");
    EXPECT_LT(left.x, whole.x);
    EXPECT_EQ((engine::Vector2{left.z, left.w}), (engine::Vector2{whole.z, whole.w}));
    // Closes and opens the area again while the first opening still has the camera away. The
    // second must not take the camera's present distance for the one to go back to.
    areas.SetAreaState(5, false);
    areas.SetAreaState(5, true, {.movesCamera = false});  // again, while the camera is away
    // The cells are free as soon as the area opens, while the fog still takes its time to fade.
    EXPECT_FALSE(scenes.Scene().GetGrid()->IsInClosedArea({1, 1}));
    Sail(0.5f);
    Sail(Fog()->vanishDuration);
    EXPECT_EQ(core::ScreenConfig::CameraDepth, distance);
    EXPECT_EQ(cameras.GetMainCamera()->farClipPlane, farClip);
    EXPECT_FALSE(Fog()) << "it costs nothing any more";

    // The next stay begins with all areas open.
    areas.SetAreaStates(allClosed);
    scenes.UnloadCurrentScene();
    ASSERT_TRUE(GoTo(kIsland));
    EXPECT_FALSE(areas.IsAreaMasked(5) || Fog());

    // Switched off, there is neither fog nor a closed area.
    areas.SetAreaStates(allClosed);
    ASSERT_TRUE(SailUntil([&] { return Fog() != nullptr; }));
    areas.SetEnable(false);
    EXPECT_FALSE(areas.IsAreaMasked(5) || Fog());
    areas.SetEnable(true);
}

TEST_F(FoggyVoyage, FilmsMayBeginAndEndWhileFogGoes) {
    ASSERT_TRUE(GoTo(kIsland));
    float& farClip = cameras.GetMainCamera()->farClipPlane;
    const float ofMap = farClip;
    enum { eFilm, eFilmEnds, eFog, eFogEnds };
    // These are the four orders in which film and fog overlap. In each of them one begins or ends
    // while the other has changed the camera.
    for (const auto order :
         {std::array{eFilm, eFog, eFilmEnds, eFogEnds}, std::array{eFilm, eFog, eFogEnds, eFilmEnds},
          std::array{eFog, eFilm, eFilmEnds, eFogEnds}, std::array{eFog, eFilm, eFogEnds, eFilmEnds}}) {
        // The round before has opened the area, so it is closed again to have fog that can go.
        areas.SetAreaStates({{0, 0, 0, 0}});
        ASSERT_TRUE(SailUntil([&] { return Fog() != nullptr; }));
        for (const auto event : order) {
            if (event == eFilm || event == eFilmEnds) cameras.SetCameraLent(event == eFilm);
            // The film sets a far plane of its own. If the fog took 27 for the map's value, it
            // would put that back at the end and the check below would fail.
            if (event == eFilm) farClip = 27;
            if (event == eFog) areas.SetAreaState(5, true);
            Sail(event == eFogEnds ? Fog()->vanishDuration : 0.5f);
        }
        Sail();
        EXPECT_FALSE(Fog());
        EXPECT_EQ(farClip, ofMap) << order[0] << order[1] << order[2];
    }
}

TEST_F(FoggyVoyage, FogAndWeatherGiveTheViewBack) {
    using core::ScreenConfig;
    const auto view = [] { return std::tuple(ScreenConfig::CameraDepth, ScreenConfig::CameraAngle); };
    const auto before = view();
    EnvironmentManager weather;
    weather.InitSingleton();
    EnvironmentData data;
    auto fromAbove = std::make_shared<CameraEnvironmentRecord>();
    fromAbove->angle = 80;
    fromAbove->distance = 21;
    data.records["from above"] = fromAbove;
    data.areaMaps[rows->GetRow(kIsland)->name].defaultNames = {"from above"};
    core::QelmarStream written;
    data.Transfer(written);
    core::QelmarStream stream(written.DetachMemoryStream(), true);
    ASSERT_TRUE(weather.Load(stream));

    ASSERT_TRUE(GoTo(kIsland));
    areas.SetAreaStates({{0, 0, 0, 0}});
    ASSERT_TRUE(SailUntil([&] { return Fog() != nullptr; }));
    // Weather and client take turns, and each turn lasts as long as a transition, so the view has
    // arrived at 21 and 80 before the fog moves it.
    for (int i = 0; i < 3; ++i) {
        weather.SingletonUpdate(0, 0);
        Sail(EnvironmentRecord::kTransitionTime);
    }
    EXPECT_EQ(view(), std::tuple(21, 80));
    areas.SetAreaState(5, true);
    Sail(0.5f);
    EXPECT_GT(ScreenConfig::CameraDepth, 21) << "it draws back while the fog goes";
    // The map ends while both hold the view: the weather has set it and the fog has moved it on
    // from there. Whatever order they let go in, the view from before the map has to come back,
    // not 21 or a distance in between.
    scenes.UnloadCurrentScene();
    weather.SingletonUpdate(0, 0);
    Sail();
    EXPECT_EQ(view(), before);
    weather.UnInitSingleton();
}

}  // namespace
}  // namespace scene
