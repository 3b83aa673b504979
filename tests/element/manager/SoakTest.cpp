// Plays at random. SOAK_ROUNDS=1000 plays for long, SOAK_SEED=2 otherwise.
#include <cstdlib>
#include <random>

#include "core/stream/TextTokenStream.h"
#include "element/manager/ElementCombineManager.h"
#include "element/manager/Types.h"
#include "element/play/ElementTrackFactory.h"
#include "engine/render/Renderer.h"
#include "engine/strings/Convert.h"
#include "media/sound/Sounds.h"
#include "object/media/Types.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/Types.h"

namespace element {
namespace {

using engine::ToText;

// An unset variable gives the default. One that is set but holds no number reads as 0 through
// atoi, so SOAK_ROUNDS=abc plays no round at all.
int SoakSetting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// Stands first among the bases of SoakTest, so the kinds are registered before Figures and the
// members are built.
struct AllKinds {
    AllKinds() {
        RegisterElementTypes();
        render::RegisterPostEffectTypes();
        object::RegisterMediaTypes();
        media::RegisterBankTypes();
        media::RegisterSoundTypes();
    }
};

/// Plays tracks of all kinds that the client knows, with values at random, on figures that come and go. Strangers get
/// the handles of those who have gone, and have nothing to do with any of it.
class SoakTest : AllKinds, public object::Figures {
protected:
    // Sounds come up last, after the post-effect table has its rows. The destructor takes down
    // sounds, effects and cameras in the reverse order, while the test itself takes down the
    // manager, because it counts references after that.
    SoakTest() {
        core::QualityLevel::InstantiationBudget = 5;
        manager->InitSingleton();
        cameras->InitSingleton();
        effects->InitSingleton();
        EXPECT_EQ(
            tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect))
                ->LoadFromText("控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n"
                               ",3,haze,,\n,5,grey,,\n,7,far,,\n,10,waves,,\n"),
            core::CsvLoadResult::eNone);
        sounds->InitSingleton();
        AddFile(kSoundBank, resource::ResType::eSound, media::Sounds::MakeBank(0.5f));
        AddFile(16, resource::ResType::eSoundConfig, media::Sounds::MakeConfig());
        resources->LoadResourceById(16);
        // Loading takes several steps, so both results are waited for: the table has to be there
        // before surf is looked up in it.
        EXPECT_TRUE(StepUntil([this] { return sounds->GetSoundTable() != nullptr; }));
        sounds->PreloadSound("surf");
        EXPECT_TRUE(StepUntil([this] { return sounds->FindSound("surf")->IsPreloaded(); }));
        file = std::dynamic_pointer_cast<ElementDataFile>(
            resources->LoadResource(Add(ElementDataFile::kId, nullptr, "", resource::ResType::eElement), {}));
        // Kinds for which Create gives nothing are left out, so MakeTrack can use what Create
        // returns without a check.
        for (int number = 1; number <= static_cast<int>(ElementTrackType::eSplineFly3D); ++number)
            if (TrackData::Create(ElementTrackType{number})) kinds.push_back(ElementTrackType{number});
    }

    ~SoakTest() override {
        // The game type is static and outlives the fixture. Of the default 40 rounds the last is
        // number 39, which sets it to 4, and the next test would find that.
        core::GameConfig::s_nGameType = 2;
        sounds->UnloadSound("surf");
        sounds->UnInitSingleton();
        effects->UnInitSingleton();
        cameras->UnInitSingleton();
    }

    // The resource is recorded first, because its full URL, read back from the table, is the key
    // under which the compressed bytes are stored.
    void AddFile(int id, resource::ResType kind, const core::Bytes& bytes) {
        Add(id, nullptr, "", kind);
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
    }

    // Gives 0 to count - 1, so Pick(4) == 0 is true about one time in four. The count is a divisor
    // and must be above zero.
    int Pick(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    // Gives 0 when there is no figure, or when the one drawn is gone or about to be destroyed. It
    // does not draw again, so a combine may well get 0 as its source or target.
    std::uint32_t Anybody() {
        const auto figure = figures.empty() ? nullptr : figures[random() % figures.size()].lock();
        return figure && !figure->bWillDestroy() ? figure->GetDisplayHandle() : 0;
    }
    // Deletes before it makes the stranger, so that the handle just given up can go to the
    // newcomer.
    void DeleteAnybody() {
        objects->DeleteDisplayObject(Anybody());
        if (Pick(2)) strangers.push_back(objects->GetDisplayObject(Make(kKeeper, {}, kStrangersPlace)));
    }

    /// Numbers in its text are changed, whatever they mean.
    std::shared_ptr<TrackData> MakeTrack() {
        // The track is written out as text and read back from it. Tokens are copied or swapped one
        // for one, so the fields keep their places while their values change.
        const std::shared_ptr<TrackData> track = TrackData::Create(kinds[random() % kinds.size()]);
        core::TextTokenStream plain;
        track->SaveText(plain);
        core::TextTokenStream tokens(plain.Text()), changed;
        while (tokens.HasMore()) {
            std::string token = tokens.ReadToken();
            static constexpr const char* kNumbers[] = {"0", "1", "-1", "2", "3", "10"};
            if (Pick(4) == 0 && engine::ParseNumber<float>(token)) token = kNumbers[Pick(6)];
            // A flag is drawn one time in six and then set by a coin, so about one in twelve
            // really flips.
            if (Pick(6) == 0 && (token == "True" || token == "False")) token = Pick(2) ? "True" : "False";
            changed.WriteToken(token);
        }
        core::TextTokenStream stored(changed.Text());
        // If the values can't be loaded, this track is dropped and another is made from the start,
        // perhaps of another kind, until one loads.
        if (!engine::Guard("values that no file has", [&] { track->LoadText(stored); })) return MakeTrack();
        // Set after loading, so the changed text has no say in them. With draws of 3 and 7 a track
        // runs from 0.375 to 1.25, and with a second draw of 0 it has no length at all. Endless
        // tracks keep the end they have.
        track->Enabled = true;
        track->StartTime = static_cast<float>(Pick(4)) / 8;
        if (!track->IsEndless()) track->EndTime = track->StartTime + static_cast<float>(Pick(8)) / 8;
        // The id and the name go missing independently, each one time in eight. A sound needs the
        // bank and a name from it, so both are overwritten, and the comma keeps the two under the
        // one condition.
        if (auto* shown = dynamic_cast<ObjectTrackData*>(track.get())) {
            shown->ResId = Pick(8) ? kSpark : 0;
            shown->ResName = Pick(8) ? "spark" : "";
            if (track->Kind == ElementTrackType::eSound) shown->ResId = kSoundBank, shown->ResName = "surf";
        }
        return track;
    }
    int MakeElement() {
        const auto element = std::make_shared<ElementData>();
        // Ids keep rising although the file is emptied after each round, so no later element gets
        // the id of an earlier one.
        element->Id = ++lastElement;
        element->Loop = Pick(6) == 0;
        element->PlayForever = Pick(8) == 0;
        // Makes one to four tracks, numbered downwards: of three, the list holds 3, 2, 1, so an
        // index is not a position. Keys are added along with each track, even if there are none,
        // which keeps FrameKeys in step with Tracks.
        for (int i = 1 + Pick(4); i > 0; --i) {
            const auto track = MakeTrack();
            track->TrackIndex = i;
            element->Tracks.push_back(track);
            const auto keys = std::make_shared<TrackFrameKeys>();
            element->FrameKeys.push_back(keys);
            // Key times are drawn from 0, 1 and 2 and not sorted, so equal and falling times
            // occur.
            for (int key = Pick(4); key > 0; --key)
                keys->Offset.Keys.push_back({static_cast<float>(Pick(3)), {1, 2, 3}});
        }
        file->AddElementData(element->Id, element);
        return element->Id;
    }
    // Starts one new element with wishes at random. The callbacks may call this again while a
    // combine is at work, so it can run nested.
    void Play() {
        const auto param = ElementCombineParam::Take();
        param->ElementId = MakeElement();
        param->SourceId = Anybody();
        param->TargetId = Anybody();
        param->DropItemId = param->DropFlyId = Pick(4) ? 0 : Anybody();
        param->TargetIds = {Anybody(), Anybody()};
        param->SourcePos = {static_cast<float>(Pick(5)), 0, 1};
        param->CaptureOnPrepare = Pick(2);
        param->Force = true;
        param->ForceSound = Pick(2);
        if (Pick(3) == 0) param->MaxTime = 0.4f;
        if (Pick(4) == 0) param->WorldType = core::WorldType::eCutSceneWorld;
        param->DelayByFrames = Pick(2);
        param->BlankTimeCut = Pick(4) ? 0 : 0.25f;
        param->Speed = static_cast<float>(Pick(4));
        param->UseFlyDirection = Pick(6) == 0;
        param->FlyDirection = {1, 0, 0};
        // Does inside a callback what a caller might do: deletes a combine, perhaps the very one
        // that is calling, deletes a figure or starts another element. While isClearing is set it
        // starts nothing, or ClearAllCombines would gain new combines as it works. It captures the
        // fixture and no local of Play, since callbacks also come after Play has returned.
        const auto meddle = [this] {
            if (Pick(3) == 0) manager->DeleteCombine(static_cast<std::uint32_t>(1 + Pick(9)), restores);
            if (Pick(5) == 0) DeleteAnybody();
            if (Pick(9) == 0 && !isClearing) Play();
            return Pick(2) == 0;
        };
        param->BeAttackedCallback = param->HitCallback = [meddle](std::uint32_t, ElementCombineParam&, int,
                                                                  ElementTrackType) { return meddle(); };
        param->TrackEndCallback = [meddle](int, ElementCombineParam&, ElementTrackType) { meddle(); };
        if (Pick(2)) objects->SetVIPObject(param->SourceId);
        manager->CreateCombine(param, Pick(4));
    }
    void Frame() {
        // Half of the draws are an eighth of a second. The others try no time at all, a short
        // frame, and one of half a second, which can leap over a whole track.
        static constexpr float kSeconds[] = {0, 0.016f, 0.125f, 0.125f, 0.125f, 0.5f};
        const float seconds = kSeconds[Pick(6)];
        Step(seconds);
        manager->SingletonUpdate(0, seconds);
        sounds->SingletonUpdate(0, seconds);
        // Skipped in about half of the frames, so elements also meet a camera that nobody has put
        // back in between.
        if (Pick(2)) cameras->UpdateCameraPlacement();
        for (const core::WorldType world : {core::WorldType::eTrueWorld, core::WorldType::eCutSceneWorld})
            if (const auto pipeline = cameras->GetPipeline(world)) pipeline->Render();
    }
    /// A cut-scene begins or ends, and its camera with it.
    void SwitchFilm() {
        if (const auto film = cameras->GetPipeline(core::WorldType::eCutSceneWorld)) {
            // Taken out of cameras before it is destroyed, so that GetPipeline no longer finds it.
            // Combines in the cut-scene world are not stopped first and have to bear the loss.
            cameras->RemovePipeline(*film);
            film->Destroy();
        } else {
            cameras->SetPipeline(render::CameraPipeline::Open<render::CameraPipeline>(core::WorldType::eCutSceneWorld));
        }
    }
    /// What no element may leave behind, however it has ended.
    std::string Camera() const {
        // Puts the state of the camera into words, so that two moments compare as strings. One
        // that is at rest, without effects or children, reads "still 0".
        const engine::Node& camera = *cameras->GetMainCameraObject();
        const engine::Vector3 shaken = cameras->GetShakeOffset() + cameras->GetLookAtOffset();
        std::string text = shaken == engine::Vector3() ? "still" : "shaking";
        // Copied before the placement is updated: if the update then moves the camera by more than
        // a thousandth, something had left it elsewhere. Asking therefore puts the camera back,
        // though the method is const.
        const engine::Vector3 place = camera.GetTransform().Position(), view = camera.GetTransform().Forward();
        cameras->UpdateCameraPlacement();
        if (engine::Distance(place, camera.GetTransform().Position()) > 1e-3f) text += " and away";
        if (engine::Distance(view, camera.GetTransform().Forward()) > 1e-3f) text += " and turned";
        for (const auto* effect : camera.GetComponents<render::PostEffectsBase>())
            text += std::string(" ") + effect->GetType().name;
        const auto film = cameras->GetPipeline(core::WorldType::eCutSceneWorld);
        // There is no earlier state of this camera to compare with, so any effect or child counts
        // as left behind.
        if (film && (film->GetCameraObject()->GetComponent<render::PostEffectsBase>() ||
                     film->GetCameraObject()->GetTransform().ChildCount() > 0))
            text += " and something before the film";
        return text + " " + std::to_string(camera.GetTransform().ChildCount());
    }
    static std::string LookOf(const object::DisplayObject& figure) {
        engine::Vector3 place;
        figure.GetPosValue(place);
        // One sum serves for three coordinates, since a NaN or an infinity in any of them, even
        // two infinities of opposite sign, leaves it not finite.
        std::string text = std::isfinite(place.x + place.y + place.z) ? "" : "nowhere ";
        text += std::string(figure.IsShow() ? "seen" : "hidden") + (figure.GetAfterImage().enable ? " twice" : "");
        if (const auto* places = figure.GetAttachFeature())
            for (const auto& item : places->GetAttachedList(core::eBoneName::eMax_Bone))
                if (item->ResId() != kLantern) text += " with " + std::to_string(item->ResId());
        if (!figure.IsInited()) return text;
        for (const auto* part : figure.GetRootNode()->GetNode()->GetComponentsInChildren<engine::Renderer>(true))
            if (part->SharedMaterial() && part->SharedMaterial()->GetFloat("_FlashCol") != 0) return text + " flashing";
        return text;
    }
    /// Nobody has done anything to them.
    void CheckStrangers(int round) {
        // The list is emptied as it is read, and strangers still there are deleted after their
        // check. Otherwise the object count could not fall to zero at the end of the round.
        for (const auto& weak : std::exchange(strangers, {})) {
            const auto figure = weak.lock();
            if (!figure || figure->bWillDestroy()) continue;
            engine::Vector3 place;
            figure->GetPosValue(place);
            EXPECT_EQ((engine::Vector2{place.x, place.z}), kStrangersPlace) << round;
            EXPECT_EQ(figure->GetSize(), 1) << round;
            EXPECT_EQ(figure->GetDirection(), 0) << round;
            EXPECT_EQ(figure->GetColor().a, 1) << round;
            EXPECT_EQ(LookOf(*figure), "seen") << round;
            objects->DeleteDisplayObject(figure->GetDisplayHandle());
        }
    }
    int SoundCount() {
        sounds->SingletonUpdate(0, 0.125f);
        int count = 0;
        for (int handle = 1; handle < 4000; ++handle) count += sounds->FindPlayingSound(handle, false) != nullptr;
        return count;
    }

    std::unique_ptr<ElementCombineManager> manager = std::make_unique<ElementCombineManager>();
    std::unique_ptr<render::RenderSystemManager> cameras = std::make_unique<render::RenderSystemManager>();
    std::unique_ptr<render::PostEffectManager> effects = std::make_unique<render::PostEffectManager>();
    std::unique_ptr<media::SoundSingleton> sounds = std::make_unique<media::SoundSingleton>();
    std::shared_ptr<ElementDataFile> file;
    std::vector<ElementTrackType> kinds;
    // Weak, so that the fixture does not keep alive what the round expects to be gone.
    std::vector<std::weak_ptr<object::DisplayObject>> figures, strangers;
    static constexpr int kSoundBank = 301;
    static constexpr engine::Vector2 kStrangersPlace{40, 50};
    int lastElement = 0;
    bool restores = true;  ///< figures, when a combine is deleted
    bool isClearing = false;
    // The default seed is fixed, so a run can be repeated. An added or removed Pick shifts the
    // draws after it and makes a different run of the same seed.
    std::mt19937 random{static_cast<unsigned>(SoakSetting("SOAK_SEED", 7))};
};

TEST_F(SoakTest, WhateverIsDeletedHalfwayNothingIsLeft) {
    ASSERT_FALSE(kinds.empty());
    engine::Log::SetEnabled(false);
    cameras->UpdateCameraPlacement();
    const std::string camera = Camera();
    for (int round = 0; round < SoakSetting("SOAK_ROUNDS", 40); ++round) {
        // Odd rounds restore the figures and every third one has game type 4, so six rounds meet
        // all pairings: round 0 has type 4 without restoring, round 3 has it with restoring.
        restores = round % 2;
        core::GameConfig::s_nGameType = round % 3 == 0 ? 4 : 2;
        for (int i = 0; i < 60; ++i) {
            if (Pick(4) == 0) figures.push_back(objects->GetDisplayObject(Make(1 + Pick(4))));
            if (Pick(3) == 0) Play();
            if (Pick(9) == 0) DeleteAnybody();
            if (Pick(20) == 0) SwitchFilm();
            if (Pick(40) == 0) objects->OnLowMemoryCallback();
            if (const auto figure = objects->GetDisplayObject(Anybody()); figure && Pick(9) == 0)
                figure->ChangeModel(1 + Pick(4));
            const auto id = static_cast<std::uint32_t>(1 + Pick(9));
            if (Pick(9) == 0) manager->SetCombineVisible(id, Pick(2));
            if (const auto combine = manager->GetCombine(id)) combine->GetParam()->SetPosition({1, 2, 3});
            Frame();
        }
        cameras->UpdateCameraPlacement();
        cameras->GetPipeline(core::WorldType::eTrueWorld)->Render();
        isClearing = true;
        manager->ClearAllCombines(true, restores);
        isClearing = false;
        EXPECT_EQ(manager->GetLiveCount(), 0) << round;
        CheckStrangers(round);
        EXPECT_EQ(Camera(), camera) << round;
        for (const auto& weak : figures)
            if (const auto figure = weak.lock(); figure && !figure->bWillDestroy()) {
                // Without restoring, elements may leave their marks on a figure, so only its
                // deletion is tested then.
                if (restores) {
                    EXPECT_EQ(LookOf(*figure), "seen") << round;
                }
                objects->DeleteDisplayObject(figure->GetDisplayHandle());
            }
        figures.clear();
        file->ClearElements();
        EXPECT_EQ(SoundCount(), 0) << round;
        // Deleted objects take some steps to go. A failure ends the test, since leftovers would
        // count against the next round too.
        ASSERT_TRUE(StepUntil([this] { return objects->DisplayObjectTskNums() == 0 && objects->ObjectNums() == 0; }))
            << round << ": " << objects->ObjectNums() << " things are still there";
    }
    engine::Log::SetEnabled(true);
    // The element manager goes first, so that it holds no spark when the references are counted. A
    // spark that is no longer loaded has nothing to check.
    manager->UnInitSingleton();
    objects->OnLowMemoryCallback();
    if (const resource::ResourcePtr spark = resources->GetLoadedResource(kSpark)) {
        EXPECT_EQ(spark->InstanceCount(), 0);
        EXPECT_EQ(spark->RefCount(), 2) << "the manager's and this one";
        resources->UnloadResource(spark);
    }
}

}  // namespace
}  // namespace element
