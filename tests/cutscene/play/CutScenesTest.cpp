/*
 * Plays whole films through the cut-scene player and checks what they leave behind. The tests
 * build a film from items, add it under a name, start it with a request whose handlers write to
 * told, and move time on with Begin and Play. Many compare State() before and after, which must
 * agree whether the film ended by itself, by Stop, by a failed load or from inside a handler.
 * Others look at single parts, such as borrowed figures, cameras, windows, sounds, skills and the
 * counting of loads.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "cutscene/play/DynBindOriginInfo.h"
#include "cutscene/play/Theatre.h"
#include "element/manager/ElementCombineManager.h"
#include "element/manager/Types.h"
#include "media/sound/Sounds.h"
#include "object/flat/Types.h"
#include "object/node/FastObjectFactory.h"
#include "scene/land/SceneEngine3D.h"
#include "scene/package/FilledMaps.h"
#include "scene/package/Types.h"
#include "scene/tables/Types.h"
#include "ui/input/UICamera.h"
#include "ui/widget/UIRoot.h"

namespace cutscene {
namespace {

using engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

using CutScenesTest = Theatre<>;

// A film in its own world has its own camera, while one in the true world takes over the game's
// main camera, so each kind has other things to put back. Both are played four times: in full, cut
// after about a second, stopped before they begin, and in full again, to show that the earlier
// rounds did no harm.
TEST_F(CutScenesTest, NobodyCouldTellAfterwardsThatOneHasPlayed) {
    engine::Node* root = engine::Create<engine::Node>("root");
    root->AddComponent<ui::UIRoot>();
    const engine::Camera& windows = *root->AddComponent<engine::Camera>();
    root->AddComponent<ui::UICamera>();
    const int allWindows = windows.cullingMask;
    for (bool inTrueWorld : {false, true}) {
        const std::string name = inTrueWorld ? "pier" : "wreck";
        const auto film = MakeFilm(inTrueWorld);
        film->settings.bCutSceneSoundOnly = !inTrueWorld;
        film->settings.IsFog = false;
        auto shake = std::make_unique<ShakeCutSceneData>();
        shake->EndTime = 9;
        film->Add(std::move(shake));
        AddFilm(name, inTrueWorld ? 901 : 900, film);
        objects->SetEnableLookAndPick(inTrueWorld);
        cameras->UpdateCameraPlacement();
        const std::string before = State();
        for (float stopAfter : {9.0f, 1.0f, 0.0f, 9.0f}) {
            SCOPED_TRACE(name + " for " + std::to_string(stopAfter));
            EXPECT_TRUE(player->ActiveCutScenes(name, Request()));
            EXPECT_FALSE(player->ActiveCutScenes(name, Request())) << "one at a time";
            if (stopAfter > 0) {
                Begin();
                Play(0.25f);
                if (inTrueWorld) cameras->UpdateCameraPlacement();  // the game goes on to follow its figure
                const engine::Camera* camera = cameras->GetCachedMainCamera();
                EXPECT_EQ(camera->fieldOfView, 50);
                EXPECT_EQ(camera->GetTransform().Position(), (Vector3{0, 1, -5}));
                EXPECT_EQ(camera == cameras->GetMainCamera(), inTrueWorld);
                EXPECT_FALSE(camera->seesFog);
                EXPECT_NE(windows.cullingMask, allWindows);
                EXPECT_NE(State(), before);
                Play(stopAfter);
            }
            // Rounds of 9 seconds end by themselves. In the round of 0 the film is stopped before
            // Begin, so told holds the stop without a start.
            if (stopAfter < 9) player->Stop(true);
            Play(1);
            EXPECT_EQ(State(), before);
            EXPECT_EQ(windows.cullingMask, allWindows);
            EXPECT_EQ(std::exchange(told, {}).size(), stopAfter > 0 ? 2u : 1u) << "once each";
        }
    }
    engine::DestroyImmediate(root);
}

// A map change during a film brings new camera values. The film must play on, and once it is
// stopped the game's camera has the newly configured far clip, 70 or 90, and not the one from
// before the film.
TEST_F(CutScenesTest, AnotherMapKeepsItsOwnView) {
    struct Maps : scene::SceneEngine {
        std::unique_ptr<scene::LoadedScene> MakeScene() override { return nullptr; }
    } maps;
    const float usual = core::ScreenConfig::FarClip;
    for (bool inTrueWorld : {false, true}) {
        SCOPED_TRACE(inTrueWorld);
        const std::string name = inTrueWorld ? "pier" : "wreck";
        AddFilm(name, inTrueWorld ? 901 : 900, MakeFilm(inTrueWorld));
        player->ActiveCutScenes(name, Request());
        Begin();
        maps.Go(inTrueWorld ? 2 : 1, nullptr, {});
        core::ScreenConfig::FarClip = inTrueWorld ? 70 : 90;
        cameras->ApplyCameraConfig();
        Play(0.125f);
        EXPECT_TRUE(player->IsInCutSceneMode()) << "it plays on";
        player->Stop(true);
        EXPECT_EQ(cameras->GetMainCamera()->farClipPlane, core::ScreenConfig::FarClip);
        told.clear();
        Play(1);
    }
    core::ScreenConfig::FarClip = usual;
}

// The film uses the game's own camera, so the configured 44 can't show at once: the film holds 50
// until its end, and then the camera gets the new value instead of the one it had at the start.
TEST_F(CutScenesTest, WhatAScriptSetsMeanwhileForTheGamesViewStays) {
    AddFilm("pier", 901, MakeFilm(true));
    player->ActiveCutScenes("pier", Request());
    Begin();
    const float usual = std::exchange(core::ScreenConfig::FieldOfView, 44);
    cameras->ApplyCameraConfig();
    EXPECT_EQ(cameras->GetMainCamera()->fieldOfView, 50);
    Play(3);
    EXPECT_EQ(cameras->GetMainCamera()->fieldOfView, 44);
    core::ScreenConfig::FieldOfView = usual;
}

// Registers the map types before the fixture exists. Base classes are built in the order they are
// listed, so CutScenesOnMaps must name this one ahead of Theatre.
struct KnownMaps {
    KnownMaps() {
        scene::RegisterPackageTypes();
        scene::RegisterTableTypes();
    }
};
class CutScenesOnMaps : KnownMaps, public Theatre<> {};

// Two chained films run while three maps follow one another. Each map has its own far clip and
// camera height, so the view tells who set what: 300 and 30 belong to map 3. During a film the
// place is the film's and the far clip the map's. The background is the film's for pier, which
// sets the Color flag, and the map's for quay.
TEST_F(CutScenesOnMaps, MapsMayChangeUnderAChain) {
    scene::SceneEngine3D maps;
    // The condition first moves the map engine on and then asks whether the map is there.
    const auto open = [&](int id) {
        maps.Go(id, nullptr, {});
        return PlayUntil([&] { return maps.SingletonUpdate(0, 0), maps.IsSceneLoaded(id); });
    };
    constexpr engine::Color kRed{1, 0, 0, 1};
    // Indexed by map id; the ids start at 1, so the first entry is a filler.
    const engine::Color colors[] = {{}, engine::kBlack, engine::kWhite, kRed};
    for (const int id : {1, 2, 3}) {
        const auto row = std::make_shared<scene::MapInfo>(scene::SmallMap());
        row->mapId = id;
        row->sceneConfigId = 600 + id;
        std::dynamic_pointer_cast<scene::MapTable>(tables.GetHolder(static_cast<int>(scene::MapTable::kKind)))
            ->AddRow(id, row);
        scene::SceneDataFile3D file(*row);
        file.camera->background = colors[id];
        file.camera->farClip = static_cast<float>(id * 100);
        file.camera->position = {0, static_cast<float>(id * 10), 0};
        resource::s_files[Add(600 + id, nullptr, "", resource::ResType::eSceneCfg)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(Written(file));
    }
    const auto film = MakeFilm(true);
    static_cast<CameraCutSceneData&>(*film->items[0]).CamProperty |= CameraPropertyFlags::Color;
    // The camera looks at role 7, whose figure is deleted after the second map has come; the film
    // has to play on without its target.
    auto& facing = film->items[0]->Keys<CutSceneCamRotKey>(CutSceneKeyType::eRotation).emplace_back();
    facing.DirType = CutSceneDirType::eTargetObject;
    facing.LookRoleID = 7;
    AddFilm("pier", 901, film);
    AddFilm("quay", 902, MakeFilm(true));
    const engine::Camera& camera = *cameras->GetMainCamera();
    const engine::Color before = camera.background;
    const auto view = [&] {
        return std::tuple(camera.GetTransform().Position(), camera.farClipPlane, camera.background);
    };
    const auto last = Request(), first = Request("quay", last);
    // With these two handlers emptied, told gets the start of the first film and the end of the
    // last.
    first->OnStopped = last->OnStarted = {};

    ASSERT_TRUE(open(1));
    player->ActiveCutScenes("pier", first);
    Begin();
    ASSERT_TRUE(open(2));
    EXPECT_EQ(camera.GetTransform().Position(), (Vector3{0, 1, -5})) << "also in this frame";
    objects->DeleteDisplayObject(1);  // as scripts do with all that stood on a map
    Play(0.125f);
    EXPECT_EQ(view(), std::tuple(Vector3{0, 1, -5}, 200, engine::kBlack)) << "with the film's own background";
    Play(2);
    ASSERT_TRUE(open(3));
    Play(0.125f);
    EXPECT_EQ(view(), std::tuple(Vector3{0, 1, -5}, 300, kRed)) << "the next one has none";
    EXPECT_THAT(told, ElementsAre("start pier 5"));
    Play(2);
    EXPECT_THAT(told, ElementsAre("start pier 5", "stop quay 6"));
    EXPECT_EQ(view(), std::tuple(Vector3{0, 30, 0}, 300, kRed)) << "as the map wants it";
    maps.UnInitSingleton();
    EXPECT_EQ(camera.background, before);
}

// The request moves the film to (0, 5, 0) and turns it by 90 degrees about y, which makes +x into
// -z. The keeper's way therefore shows as a falling z with x near zero, and half a second of play
// takes z down by 0.5. The second that passes while paused must not count.
TEST_F(CutScenesTest, FiguresGoTheirWay) {
    AddFilm("wreck", 900, MakeFilm());
    const auto request = Request();
    request->UseStartTransform = true;
    request->DstPos = {0, 5, 0};
    request->YRotAngle = 90;
    // The film was added as "wreck": upper and lower case make no difference to the lookup.
    player->ActiveCutScenes("Wreck", request);
    Begin();
    const auto keeper = objects->GetDisplayObject(1);
    const engine::Node* node = keeper->GetRootNode()->GetNode();
    EXPECT_EQ(node->layer, 17);
    Play(0.5f);
    player->Pause();
    const Vector3 place = node->GetTransform().Position();
    Play(1);
    EXPECT_TRUE(player->IsPaused());
    EXPECT_EQ(node->GetTransform().Position(), place);
    player->Resume();
    EXPECT_NEAR(place.x, 0, 1e-4f);
    EXPECT_EQ(place.y, 5);
    EXPECT_LT(place.z, -1);
    Play(0.5f);
    EXPECT_NEAR(node->GetTransform().Position().z, place.z - 0.5f, 1e-3f);
}

// The four keys come at 0, 0.5, 1 and 1.5 seconds and ask for the gull, the gull, the lampman and
// no mount. The first key's mount isn't made; the second brings the gull, the third swaps it for
// the lampman, and at the fourth the keeper gets off.
TEST_F(CutScenesTest, ARoleRidesFromItsSecondAnimationOn) {
    const auto film = MakeFilm();
    auto& keys = film->items[1]->Keys<CutSceneAnimKey>(CutSceneKeyType::eAnim);
    float time = 0;
    for (int ride : {kGull, kGull, kLampman, 0}) {
        keys.emplace_back().KeyTime = std::exchange(time, time + 0.5f);
        keys.back().AnimID = kWalk;
        keys.back().RideDisplayID = ride;
        keys.back().RideAnimID = ride == 0 ? 0 : kStand;
    }
    keys[1].PlayLength = 0.5f;
    AddFilm("ride", 900, film);
    const std::string before = State();
    const auto find = [&](int displayId) {
        return objects->GetDisplayObject(objects->FindHandleByDisplayId(displayId));
    };
    player->ActiveCutScenes("ride", Request());
    Begin();
    EXPECT_FALSE(find(kGull));
    Play(0.625f);
    const auto gull = find(kGull);
    // A mount is loaded while the film runs and may show some frames after its key, so the test
    // waits for it.
    ASSERT_TRUE(gull && PlayUntil([&] { return gull->IsShowing(); }));
    const auto place = [](const auto& figure) { return figure->GetRootNode()->GetNode()->GetTransform().Position(); };
    Play(0.125f);
    EXPECT_EQ(place(gull), place(find(kKeeper)));
    Play(0.375f);
    EXPECT_TRUE(PlayUntil([&] { return find(kLampman) && find(kLampman)->IsShowing() && !find(kGull); }));
    Play(0.5f);
    EXPECT_FALSE(find(kLampman)) << "he has got off";
    Play(2);
    EXPECT_EQ(State(), before);
}

// DynBindOriginInfo notes a figure's condition when it is built and puts it back when it goes out
// of scope, so the inner block stands for the time in a film. Height is a special case: a figure
// borrowed at 5 and raised by one stays at 6, while one that stood at 0 comes down again.
TEST_F(CutScenesTest, BorrowedFiguresStayInTheAir) {
    const auto gull = MakeNow(kGull);
    Step();
    for (float height : {5, 0}) {
        gull->SetPosXYZ({1, height, 0});
        {
            const DynBindOriginInfo origin(gull, ObjectCutSceneData(), core::WorldType::eCutSceneWorld);
            gull->SetPhysicsEnabled(false);
            gull->GetRootNode()->SetPosY(height + 1);
        }
        Step();
        EXPECT_EQ(gull->GetInfo()->m_pos.y, height == 0 ? 0 : 6);
    }
}

TEST_F(CutScenesTest, BorrowedFlatFiguresStandAgain) {
    // The game type is shared by the whole program, so the destructor puts the old one back on
    // whatever way the test ends.
    const struct Flat {
        ~Flat() { core::GameConfig::s_nGameType = before; }
        int before = std::exchange(core::GameConfig::s_nGameType, core::eGame2D);
    } game;
    object::RegisterFlatTypes();
    for (const auto& [kind, make] : object::GetObjectFactoryMakers()) objects->SetFactory(kind, make());
    const auto gull = MakeNow(kGull);
    engine::Transform& place = gull->GetRootNode()->GetNode()->GetTransform();
    {
        // The block stands for the time in a film, which may turn a flat figure about z;
        // afterwards its rotation must be zero again.
        const DynBindOriginInfo origin(gull, ObjectCutSceneData(), core::WorldType::eCutSceneWorld);
        place.SetLocalEulerAngles({0, 0, 90});
    }
    EXPECT_EQ(place.LocalEulerAngles(), Vector3());
}

// The rider is hidden because his mount is, not by a setting of his own. If the borrowing noted
// him as simply invisible, he would stay hidden after getting off; so he must be unseen while
// mounted and seen once removed.
TEST_F(CutScenesTest, ABorrowedRiderIsHiddenOnlyWithHisMount) {
    const auto mount = MakeNow(kGull), rider = MakeNow(kKeeper);
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    ASSERT_TRUE(PlayUntil([&] { return rider->GetRootNode()->HasParent(); }));
    mount->SetVisible(false);
    {
        const DynBindOriginInfo origin(rider, ObjectCutSceneData(), core::WorldType::eCutSceneWorld);
        rider->SetVisible(true);
    }
    EXPECT_FALSE(rider->IsShowing());
    mount->RemoveRefObject(rider);
    EXPECT_TRUE(rider->IsShowing());
}

// Takes one chain of two films through to its end, stops it as a whole, and skips its first film
// before that has begun. Stopping it all calls the last request's handler, with the name of the
// film that was playing. Skipping calls the first request's start handler, with the name of the
// second film.
TEST_F(CutScenesTest, AChainGoesOnUntilItEndsOrIsStopped) {
    const auto film = MakeFilm();
    film->items[0]->EndTime = 1;
    AddFilm("first", 900, film);
    AddFilm("second", 901, MakeFilm(true));
    const std::string before = State();
    const auto play = [&] {
        const auto last = Request(), first = Request("second", last);
        first->OnStopped = {};
        last->OnStarted = {};
        player->ActiveCutScenes("first", first);
        Begin();
    };
    play();
    // The camera item ends at 1 but the film doesn't, so at 1.5 seconds the picture must still be
    // that of its last moment.
    Play(1.5f);
    EXPECT_EQ(cameras->GetCachedMainCamera()->GetTransform().Position(), (Vector3{0, 1, -5})) << "its last view";
    Play(5);
    EXPECT_THAT(told, ElementsAre("start first 5", "stop second 6"));
    EXPECT_EQ(State(), before);

    told.clear();
    play();
    player->Stop(true);
    Play(1);
    EXPECT_THAT(told, ElementsAre("start first 5", "stop first 6")) << "whoever waits for the last one hears of it";
    EXPECT_EQ(State(), before);
    EXPECT_EQ(resources->GetManager(resource::ResType::eCutScene)->GetWaitingCount(), 2) << "to be unloaded";

    told.clear();
    const auto last = Request(), first = Request("second", last);
    first->OnStopped = {};
    last->OnStarted = {};
    player->ActiveCutScenes("first", first);
    // False ends the current film and goes on with the next; true ends the whole chain.
    player->Stop(false);  // before it has begun
    Begin();
    Play(3);
    EXPECT_THAT(told, ElementsAre("start second 5", "stop second 6"));
    EXPECT_EQ(State(), before);
}

// A film may fail because its file is damaged, because the file is gone although the table lists
// it, or because the name is unknown. Each is tried alone and behind a good film. Either way
// nothing starts, not even the good one: the stop is told once, with the first film's name.
TEST_F(CutScenesTest, WhatCannotBePlayedEndsAtOnce) {
    AddFilm("good", 900, MakeFilm());
    AddFilm("damaged", 901, nullptr);
    AddFilm("gone", 902, MakeFilm());
    resource::s_files.erase(table->GetResInfo(902)->GetFullUrl());
    const std::string before = State();
    core::LogLines log;
    for (const std::string name : {"damaged", "gone", "unknown"})
        for (const std::string& first : {name, std::string("good")}) {
            SCOPED_TRACE(first + ", " + name);
            player->ActiveCutScenes(first, first == name ? Request() : Request(name, Request()));
            EXPECT_TRUE(PlayUntil([&] { return !player->IsInCutSceneMode(); }));
            EXPECT_THAT(std::exchange(told, {}), ElementsAre("stop " + first + " 6"));
            EXPECT_EQ(State(), before);
        }
    EXPECT_THAT(log.Take(), testing::Contains(HasSubstr("ver = 99")));

    // A part that can't be had isn't waited for.
    const auto film = MakeFilm();
    // A missing figure is treated otherwise than a missing film: the film starts and runs to its
    // end without it.
    dynamic_cast<ObjectCutSceneData&>(*film->items[1]).DisplayID = kGhost;
    AddFilm("ghost", 903, film);
    player->ActiveCutScenes("ghost", Request());
    EXPECT_TRUE(PlayUntil([&] { return !told.empty(); }));
    Play(3);
    EXPECT_THAT(told, ElementsAre("start ghost 5", "stop ghost 6"));
    EXPECT_EQ(State(), before);
}

// Both handlers call back into the player. Stop from OnStarted ends the film as it begins. From
// OnStopped a new start is refused, and another Stop must not tell of the end again, which is why
// told must hold exactly one entry.
TEST_F(CutScenesTest, HandlersMayStopIt) {
    AddFilm("wreck", 900, MakeFilm());
    const std::string before = State();
    const auto request = Request();
    request->OnStarted = [&](const std::string&, int, int) { player->Stop(true); };
    request->OnStopped = [&](const std::string& name, int, int) {
        told.push_back("stop");
        EXPECT_FALSE(player->ActiveCutScenes(name, nullptr)) << "not from here";
        player->Stop(true);
    };
    player->ActiveCutScenes("wreck", request);
    EXPECT_TRUE(PlayUntil([&] { return !told.empty(); }));
    Play(1);
    EXPECT_THAT(told, ElementsAre("stop"));
    EXPECT_EQ(State(), before);
}

// The window's handler pauses the player in the middle of an update. Reversing the items puts the
// window at the head of the list, so others still stand behind it at that moment. Its node must be
// gone all the same, which the handle shows by becoming empty.
TEST_F(CutScenesTest, WhoeverHearsOfAWindowsEndMayPauseIt) {
    const auto film = MakeFilm();
    auto window = std::make_unique<UICutSceneData>();
    window->EndTime = 1;
    window->UIResID = kLantern;
    film->Add(std::move(window));
    std::ranges::reverse(film->items);
    AddFilm("wreck", 900, film);
    const auto request = Request();
    engine::Handle<engine::Node> shown;
    request->OnObjectCreated = [&](int, int, engine::Node& made) { shown = &made; };
    request->OnObjectDestroyed = [&](int, int, engine::Node&) { player->Pause(); };
    player->ActiveCutScenes("wreck", request);
    Begin();
    EXPECT_TRUE(shown);
    Play(1.5f);
    EXPECT_TRUE(player->IsPaused());
    EXPECT_FALSE(shown);
}

// The skill lives in its own manager and must leave it when its item ends at 1 second: one is
// alive at 0.5 and none at 1.25, before the film is stopped.
TEST_F(CutScenesTest, ItsSkillsEndInTime) {
    element::RegisterElementTypes();
    resource::RegisterKindManagers(*resources);
    element::ElementCombineManager skills;
    skills.InitSingleton();
    const auto flare = std::make_shared<element::ElementData>();
    flare->Id = 5;
    flare->Tracks = {element::TrackData::Create(element::ElementTrackType::eHide)};
    element::ElementFile file;
    file.elements = {flare};
    core::QelmarStream stream;
    file.Save(stream);
    Add(element::ElementDataFile::kId, nullptr, "", resource::ResType::eElement);
    resource::s_files[table->GetResInfo(element::ElementDataFile::kId)->GetFullUrl()] =
        core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());

    const auto film = MakeFilm();
    auto skill = std::make_unique<ElementCutSceneData>();
    skill->ElementID = flare->Id;
    skill->SrcRoleID = 7;
    skill->EndTime = 1;
    film->Add(std::move(skill));
    AddFilm("wreck", 900, film);
    player->ActiveCutScenes("wreck", Request());
    Begin();
    Play(0.5f);
    EXPECT_EQ(skills.GetLiveCount(), 1);
    Play(0.75f);
    EXPECT_EQ(skills.GetLiveCount(), 0);
    player->Stop(true);
    skills.UnInitSingleton();
}

// The song's item ends at 1 second. Stopped at 0.5, the film takes the song with it; after 5
// seconds the item is long past, and the song plays on even through Stop.
TEST_F(CutScenesTest, ASoundPlaysOnAfterItsEnd) {
    media::RegisterBankTypes();
    media::RegisterSoundTypes();
    resource::RegisterKindManagers(*resources);
    sounds->InitSingleton();
    const auto addFile = [&](int id, resource::ResType kind, const core::Bytes& bytes) {
        Add(id, nullptr, "", kind);
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
    };
    addFile(301, resource::ResType::eSound, media::Sounds::MakeBank(0.5f));
    addFile(16, resource::ResType::eSoundConfig, media::Sounds::MakeConfig());
    resources->LoadResourceById(16);
    // The film asks for the song by name, so the sound table has to be loaded first.
    ASSERT_TRUE(PlayUntil([&] { return sounds->GetSoundTable() != nullptr; }));
    const auto film = MakeFilm();
    auto song = std::make_unique<SoundCutSceneData>();
    song->SoundName = "song";
    song->EndTime = 1;
    film->Add(std::move(song));
    AddFilm("wreck", 900, film);
    for (float seconds : {0.5f, 5.0f}) {
        player->ActiveCutScenes("wreck", Request());
        Begin();
        Play(seconds);
        player->Stop(true);
        int playing = 0;
        // The song's handle isn't known here, so the first eight are tried.
        for (int handle = 1; handle < 9; ++handle) playing += sounds->FindPlayingSound(handle, false) != nullptr;
        EXPECT_EQ(playing, seconds > 1) << "nobody has stopped it";
        told.clear();
    }
    EXPECT_FALSE(sounds->FindSound("song")->IsPreloaded());
    sounds->UnInitSingleton();
}

// Two cameras change over at 1 second, each led by a clip. The end of the first must not take away
// the parent that the second one's clip gives to the camera. As paused time doesn't count, the
// loop looks at 0.75 and at 1.5 seconds, once at each camera.
TEST_F(CutScenesTest, TheNextCameraKeepsThePlaceOfItsClip) {
    const auto film = MakeFilm();
    for (float begin : {0.0f, 1.0f}) {
        auto camera = std::make_unique<CameraCutSceneData>();
        camera->BeginTime = begin;
        camera->EndTime = begin + 1;
        auto& clip = camera->Keys<CutSceneCamAnimClipKey>(CutSceneKeyType::eCamClip).emplace_back();
        clip.KeyTime = begin;
        clip.ClipTimeLen = 1;
        clip.AnimClipID = 421;  // "stand"
        clip.bUseCtrlData = true;
        film->Add(std::move(camera));
    }
    // Takes out the camera that MakeFilm put first, so that it doesn't compete with the two made
    // here.
    film->items.erase(film->items.begin());
    AddFilm("wreck", 900, film);
    player->ActiveCutScenes("wreck", Request());
    Begin();
    for (int i = 0; i < 2; ++i) {
        Play(0.75f);
        const engine::Node& camera = cameras->GetCachedMainCamera()->GetNode();
        EXPECT_TRUE(camera.GetTransform().Parent()) << i;
        const auto clip = camera.GetComponent<engine::Animation>()->GetState("stand");
        ASSERT_TRUE(clip);
        const float time = clip->time;
        player->Pause();
        Play(0.25f);
        EXPECT_EQ(clip->time, time) << "it waits with the cut-scene";
        player->Resume();
    }
}

// The stop comes from inside the report of the last load, when all is ready but nothing has begun.
// No start may follow, so told holds the stop alone.
TEST_F(CutScenesTest, WhoeverHearsOfItsLoadsMayStopIt) {
    AddFilm("wreck", 900, MakeFilm());
    const std::string before = State();
    const auto request = Request();
    request->OnLoadProgress = [&](int, int, int loaded, int needed) {
        if (loaded == needed) player->Stop(true);
    };
    player->ActiveCutScenes("wreck", request);
    EXPECT_TRUE(PlayUntil([&] { return !told.empty(); }));
    EXPECT_THAT(told, ElementsAre("stop wreck 6"));
    EXPECT_EQ(State(), before);
}

// A handler that starts the film again at its end would go on for ever if such a start were
// accepted. The limit of 5 keeps that loop finite, so that the test would fail instead of hanging.
TEST_F(CutScenesTest, OneThatIsMissingCannotBeTriedForEver) {
    const auto request = Request();
    request->OnStopped = [&](const std::string& name, int, int) {
        told.push_back(name);
        if (told.size() < 5) player->ActiveCutScenes(name, request);
    };
    player->ActiveCutScenes("unknown", request);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("unknown"));
    player->ActiveCutScenes("", request);
    EXPECT_THAT(told, ElementsAre(""));
}

TEST_F(CutScenesTest, AnotherChainMayFollowBeforeItHasBegun) {
    for (const char* name : {"first", "second", "third"}) AddFilm(name, 900 + name[0], MakeFilm());
    player->ActiveCutScenes("first", Request());
    // Hangs two films behind one that hasn't begun yet, so three play in a row.
    player->SetSucceedingCut("second", Request("third", Request()));
    Begin();
    bool isSeen = true;
    for (int i = 0; i < 64 && player->IsInCutSceneMode(); ++i) {
        // The films' camera stands at height 1; 9 or more would mean a step seen from elsewhere
        // between two films.
        isSeen &= cameras->GetCachedMainCamera()->GetTransform().Position().y < 9;
        Play(0.125f);
    }
    EXPECT_THAT(told, ElementsAre("start first 5", "stop first 6", "start second 5", "stop second 6", "start third 5",
                                  "stop third 6"));
    EXPECT_TRUE(isSeen) << "each one begins where the last one has ended";

    // The second film has a name here but no request of its own; the player must still go on to
    // it.
    player->ActiveCutScenes("first", Request("second"));  // of which nobody wants to hear
    player->Stop(false);
    EXPECT_EQ(player->CurrentCutSceneName(), "second");
    player->Stop(true);
    EXPECT_FALSE(player->IsInCutSceneMode());
}

// The keeper walks while the camera turns after him, so its direction must fit the place he has
// now. A cosine of 0.99999 allows for about a quarter of a degree.
TEST_F(CutScenesTest, CamerasSeeRolesWhereTheyAre) {
    const auto film = MakeFilm();
    CutSceneCamRotKey& look = film->items[0]->Keys<CutSceneCamRotKey>(CutSceneKeyType::eRotation).emplace_back();
    look.DirType = CutSceneDirType::eTargetObject;
    look.LookRoleID = 7;
    AddFilm("wreck", 900, film);
    player->ActiveCutScenes("wreck", Request());
    Begin();
    Play(0.5f);
    const engine::Transform& camera = cameras->GetCachedMainCamera()->GetTransform();
    const Vector3 keeper = objects->GetDisplayObject(1)->GetRootNode()->GetNode()->GetTransform().Position();
    EXPECT_GT(engine::Dot(camera.Forward(), (keeper - camera.Position()).Normalized()), 0.99999f);
}

// In its own world the film's camera comes at 0.5, and the shake has to wait for it. In the true
// world the film loses its camera, and the shake goes to the game's.
TEST_F(CutScenesTest, ShakesWaitForTheirCameraOrShakeTheGames) {
    for (bool inTrueWorld : {false, true}) {
        SCOPED_TRACE(inTrueWorld);
        const auto film = MakeFilm(inTrueWorld);
        auto shake = std::make_unique<ShakeCutSceneData>();
        shake->EndTime = 1.5f;
        shake->ShakeData = {.directOffset = true, .amplitudeX = 5};
        if (inTrueWorld)
            film->items.erase(film->items.begin());
        else
            film->items[0]->BeginTime = 0.5f;
        film->Add(std::move(shake));
        AddFilm(inTrueWorld ? "pier" : "wreck", inTrueWorld ? 901 : 900, film);
        const std::string before = State();
        player->ActiveCutScenes(inTrueWorld ? "pier" : "wreck", Request());
        Begin();
        Play(0.75f);
        const auto world = inTrueWorld ? core::WorldType::eTrueWorld : core::WorldType::eCutSceneWorld;
        EXPECT_TRUE(cameras->GetPipeline(world)->IsShaking());
        // Ended by hand although the item runs to 1.5 seconds: at 1 second the shake must not have
        // been started again.
        cameras->GetPipeline(world)->StopShake();
        Play(0.25f);
        EXPECT_FALSE(cameras->GetPipeline(world)->IsShaking()) << "it begins once, or nothing would move";
        Play(3);
        EXPECT_EQ(State(), before);
        told.clear();
    }
}

// A film that does without the game's windows puts its own on the cut-scene layer, and one that
// keeps them uses the game's layer. The chain plays one of each, and the layer of the parent is
// noted as each window is made.
TEST_F(CutScenesTest, ItsWindowsAreSeenAmongTheGames) {
    engine::Node* root = engine::Create<engine::Node>("root");
    root->AddComponent<ui::UIRoot>();
    for (bool withGames : {false, true}) {
        const auto film = MakeFilm();
        film->settings.bNeedGameUI = withGames;
        auto window = std::make_unique<UICutSceneData>();
        window->EndTime = 2;
        window->UIResID = kLantern;
        film->Add(std::move(window));
        AddFilm(withGames ? "pier" : "wreck", withGames ? 901 : 900, film);
    }
    std::vector<int> layers;
    const auto first = Request("pier", Request());
    first->OnObjectCreated = first->Next->OnObjectCreated = [&](int, int, engine::Node& made) {
        layers.push_back(made.GetTransform().Parent()->GetNode().layer);
    };
    player->ActiveCutScenes("wreck", first);
    Begin();
    Play(3);
    EXPECT_THAT(layers, ElementsAre(static_cast<int>(core::CameraLayer::eCL_UICutScene),
                                    static_cast<int>(core::CameraLayer::eCL_UI)));
    player->Stop(true);
    engine::DestroyImmediate(root);
}

// Jumping away from the first film also drops the one that was to follow. That one has not played,
// yet it must be released like the other two, hence three waiting.
TEST_F(CutScenesTest, WhatNoLongerFollowsIsLetGo) {
    for (int id : {900, 901, 902}) AddFilm("film" + std::to_string(id), id, MakeFilm());
    const std::string before = State();
    player->ActiveCutScenes("film900", Request("film901", Request()));
    Begin();
    player->JumpToCut("film902", Request());
    Play(5);
    EXPECT_FALSE(player->IsInCutSceneMode());
    EXPECT_EQ(State(), before);
    EXPECT_EQ(resources->GetManager(resource::ResType::eCutScene)->GetWaitingCount(), 3) << "to be unloaded";
}

// Loads are counted by name. The list names "first" twice, and "second" is loaded once more on its
// own, so each needs two releases. The unknown name doesn't hold up the list's report, which comes
// once, with an empty name and the argument 1.
TEST_F(CutScenesTest, LoadsCountUntilTheLastRelease) {
    AddFilm("first", 900, MakeFilm());
    AddFilm("second", 901, MakeFilm());
    const CutSceneResLoadedHandler loaded = [&](const std::string& name, int argument) {
        told.push_back(name + std::to_string(argument));
    };
    player->LoadCutSceneListResource({"first", "second", "first", "unknown"}, 1, loaded);
    ASSERT_TRUE(PlayUntil([&] { return !told.empty(); }));
    player->LoadCutSceneResource("second", 2, loaded);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("1", "second2"));
    const auto request = Request();
    bool isComplete = false;
    request->OnLoadProgress = [&](int, int, int count, int needed) { isComplete = count == needed; };
    player->ActiveCutScenes("first", request);
    EXPECT_TRUE(isComplete) << "who watches its loads hears of it all the same";
    Begin();
    Play(5);
    EXPECT_EQ(resources->GetManager(resource::ResType::eCutScene)->GetWaitingCount(), 0) << "it stays loaded";
    told.clear();

    // This leaves one load of "second", so it can still be played; the release during play is the
    // last one and ends the film.
    player->DestoryCutSceneResource("second");
    player->ActiveCutScenes("second", Request());
    Begin();
    player->DestoryCutSceneResource("second");
    EXPECT_FALSE(player->IsInCutSceneMode()) << "nobody needs it any more";
    EXPECT_THAT(told, ElementsAre("start second 5", "stop second 6"));
    player->DestoryCutSceneListResource({"first", "first"});

    told.clear();
    player->LoadCutSceneResource("second", 3, {});
    player->ActiveCutScenes("first", Request("second", Request()));
    // Again the last release, but this film is waiting for its turn in a chain: unlike one that is
    // already playing, it isn't ended by it.
    player->DestoryCutSceneResource("second");
    Begin();
    Play(5);
    EXPECT_THAT(told, testing::Contains("start second 5")) << "it was about to play";
}

}  // namespace
}  // namespace cutscene
