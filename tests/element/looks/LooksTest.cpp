/*
 * Checks that tracks which change how a figure or the picture looks take effect while they play
 * and leave things as they were when they end. LooksTest plays them on the stage's figures; its
 * CheckOverlaps runs two tracks of one element against each other and compares a value read before
 * and after. PictureTest adds a camera manager and an effect manager, which have to outlive the
 * element that uses them. The last test needs no stage and reads records in the layouts of two
 * file versions.
 */
#include <algorithm>

#include "core/enums/TableTypes.h"
#include "core/stream/TextTokenStream.h"
#include "element/Stage.h"
#include "element/looks/FigureLookTracks.h"
#include "element/looks/PostEffectTrack.h"
#include "element/looks/ScreenTracks.h"
#include "element/looks/Types.h"
#include "engine/render/Renderer.h"
#include "render/camera/RenderSystemManager.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/ScreenEffects.h"
#include "render/posteffect/Types.h"

namespace element {
namespace {

using core::PostEffectKind, core::WorldType;
using engine::Vector3;
using enum ElementTrackType;
using testing::ElementsAre;

class LooksTest : public Stage {
protected:
    LooksTest() { RegisterLookTracks(); }

    /// Two tracks of an element end in any order, by themselves or cut off: `look` is then the same as before.
    template <class Look>
    void CheckOverlaps(Look look, const char* what) {
        // data->Tracks must hold two tracks of the kind to check. They are cleared at the end,
        // ready for the next kind.
        const auto before = look();
        const struct {
            float start, end;
        } times[][2] = {{{0, 0.5f}, {0.25f, 1}}, {{0, 1}, {0.25f, 0.5f}}, {{0, 1}, {0, 1}}};
        // At an eighth of a second a step, the first pair of times is cut off with one track
        // active (0.125 s), both (0.375 s), the second alone (0.625 s) and none (1.125 s). A track
        // that saved the other's change as the original look would be found out here.
        for (const auto& [first, second] : times)
            for (int steps : {1, 3, 5, 9}) {
                for (std::size_t i = 0; i < 2; ++i) {
                    auto& track = const_cast<TrackData&>(*data->Tracks[i]);
                    track.StartTime = (i == 0 ? first : second).start;
                    track.EndTime = (i == 0 ? first : second).end;
                }
                Play();
                Step();
                // In each pair of times the first track starts at 0, so a single step must already
                // show a difference.
                EXPECT_NE(look(), before) << what;
                Steps(steps - 1);
                combine->Destroy(true);
                combine = nullptr;
                isOver = false;
                EXPECT_EQ(look(), before) << what << ", after " << steps << " steps";
            }
        data->Tracks.clear();
    }
};

TEST_F(LooksTest, WhateverOverlapsTheFigureLooksAsBefore) {
    Add<HideTrackData>(eHide), Add<HideTrackData>(eHide);
    CheckOverlaps([this] { return keeper->IsShow(); }, "hidden");

    // Hidden beforehand, because showing a visible figure would change nothing and the check for a
    // difference would fail.
    keeper->SetShow(false);
    Add<HideTrackData>(eHide).ShowState = Add<HideTrackData>(eHide).ShowState = true;
    CheckOverlaps([this] { return keeper->IsShow(); }, "shown");
    keeper->SetShow(true);

    engine::Node* visor = engine::Create<engine::Node>("visor_open");
    visor->GetTransform().SetParent(&keeper->GetRootNode()->GetNode()->GetTransform(), false);
    Add<InverseVisibleTrackData>(eInverseVisible), Add<InverseVisibleTrackData>(eInverseVisible);
    CheckOverlaps([visor] { return visor->ActiveSelf(); }, "opened");
    engine::DestroyImmediate(visor);

    Add<ColorExTrackData>(eColorEx), Add<ColorExTrackData>(eColorEx).FlashAmount = 0.8f;
    const auto* renderer = keeper->GetRootNode()->GetNode()->GetComponentsInChildren<engine::Renderer>(true).front();
    keeper->SetNodeOptionValue(0);
    CheckOverlaps([renderer] { return renderer->SharedMaterial()->GetFloat("_FlashCol"); }, "flashing");

    Add<AfterImageTrackData>(eAfterImage), Add<AfterImageTrackData>(eAfterImage).ImageDuration = 3;
    CheckOverlaps(
        [this] {
            const auto images = keeper->GetAfterImage();
            return std::pair(images.enable, images.duration);
        },
        "with images");
}

TEST_F(LooksTest, ACallerCanLeaveAFigureHidden) {
    Add<HideTrackData>(eHide);
    Play();
    Step();
    const std::shared_ptr<ElementCombine> first = combine;
    Play();  // once more, beside it
    Step();
    // Destroy(false) leaves the figure hidden, and the second element, though it ends with true,
    // must not show it again.
    first->Destroy(false);
    combine->Destroy(true);
    EXPECT_FALSE(keeper->IsShow());
}

// ---- Animations ----

TEST_F(LooksTest, AFigureRingsAndItsCallerHearsOfTheEnd) {
    AnimationTrackData& ring = Add<AnimationTrackData>(eAniamtion);
    ring.ActionId = kRing;
    param->AnimSpeed = 2;
    AnimationTrackData& walk = Add<AnimationTrackData>(eAniamtion);
    walk.OnSource = false;
    walk.ActionId = kWalk;
    param->OtherAnimSpeed = 3;
    Play();
    ASSERT_TRUE(StepUntil([this] { return Step(0), keeper->IsPlayingAnim(kRing); })) << "without a tree of events";
    EXPECT_FALSE(gull->IsPlayingAnim(kRing));
    EXPECT_EQ(keeper->GetAnimRootNode()->GetClipRate(kRing), 2);
    EXPECT_EQ(gull->GetAnimRootNode()->GetClipRate(kWalk), 3);
    combine->Destroy(true);

    object::AnimEventFile file;
    file.states = {"on foot"};
    // Event 10 rings and event 20 stands; in the tree below, 10 hangs under 20. So the keeper
    // stands first, and ringing is reached from there.
    for (int id : {10, 20}) {
        object::AnimationEventDef event;
        event.Id = id;
        event.AnimIds = {id == 10 ? kRing : kStand};
        file.definitions.push_back(event);
    }
    object::AnimTree tree;
    tree.Id = 1;
    tree.StateLeaves.resize(1);
    tree.StateLeaves[0].EventId = 20;
    tree.StateLeaves[0].Children.emplace_back().EventId = 10;
    file.trees = {tree};
    core::QelmarStream written;
    // The same Transfer writes here and reads further down, so the tree that gets installed has
    // gone through the file format once.
    file.Transfer(written);
    core::QelmarStream stored(*written.GetMemoryStream());
    object::AnimEventFile read;
    read.Transfer(stored);
    std::move(read).Install();
    keeper->SetUseAnimationEventTree(true, 1);
    ASSERT_TRUE(StepUntil([this] { return keeper->IsPlayingAnim(kStand); }));
    std::vector<int> ended;
    param->AnimEventEndCallback = [&](const engine::Value&, int id) { ended.push_back(id); };
    param->AnimEventEndCallbackId = 7;
    Play();
    // After two steps the animation runs and nothing is told; after 14, or 1.75 seconds, the id 7
    // has come exactly once.
    Steps(2);
    EXPECT_TRUE(keeper->IsPlayingAnim(kRing));
    EXPECT_THAT(ended, testing::IsEmpty());
    Steps(12);
    EXPECT_THAT(ended, ElementsAre(7));
    object::AnimEventFile::Uninstall();
}

// ---- The whole picture ----

class PictureTest : public LooksTest {
protected:
    PictureTest() {
        render::RegisterPostEffectTypes();
        cameras->InitSingleton();
        effects->InitSingleton();
        objects->SetVIPObject(keeper->GetDisplayHandle());
        const auto table = tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect));
        // Four heading lines come before the data. The row of id 10 gives Power 0.5, the value the
        // waves have without a track.
        EXPECT_EQ(
            table->LoadFromText("控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n"
                                ",5,grey,,\n,10,waves,,float^Power^0.5\n"),
            core::CsvLoadResult::eNone);
    }
    ~PictureTest() override {
        // The element goes first, while both managers still work. Leaving it to Stage would be too
        // late, as members of a derived class are destroyed before those of its base.
        if (combine) combine->Destroy(true);
        effects->UnInitSingleton();
        cameras->UnInitSingleton();
    }
    void Frames(int count) {
        while (count-- > 0) {
            Step();
            cameras->GetPipeline(WorldType::eTrueWorld)->Render();
        }
    }
    render::SceneDistortion* Waves() const {
        return cameras->GetMainCameraObject()->GetComponent<render::SceneDistortion>();
    }

    std::unique_ptr<render::RenderSystemManager> cameras = std::make_unique<render::RenderSystemManager>();
    std::unique_ptr<render::PostEffectManager> effects = std::make_unique<render::PostEffectManager>();
};

TEST_F(PictureTest, AShakeEndsItselfAlone) {
    const auto pipeline = cameras->GetPipeline(WorldType::eTrueWorld);
    const engine::Transform& camera = cameras->GetMainCameraObject()->GetTransform();
    cameras->SetLookAtTarget({});
    cameras->UpdateCameraPlacement();
    const Vector3 still = camera.Position();
    Add<CameraEffectTrackData>(eCameraEffect, 0, 0.5f).ShakeFocus = false;
    Play();
    Frames(2);
    EXPECT_NE(camera.Position(), still);
    combine->Destroy(true);
    EXPECT_EQ(camera.Position(), still);

    Play();
    Frames(1);
    // This shake starts after the track's own. Seven frames in all are 0.875 s, past the track's
    // end at 0.5 s, and that end must not stop a shake which is no longer its own.
    pipeline->StartShake(5, 1, 0);  // somebody else's
    isOver = false;
    Frames(6);
    EXPECT_TRUE(pipeline->IsShaking());
    // Stopped by hand, or it could still be running when the last case below expects no shaking.
    pipeline->StopShake();

    for (std::uint32_t player : {gull->GetDisplayHandle(), 99u}) {
        objects->SetVIPObject(player);
        isOver = false;
        Play();
        Frames(2);
        EXPECT_EQ(pipeline->IsShaking(), player != 99) << "whom it hits feels it too, and nobody else";
        combine->Destroy(true);
    }
}

TEST_F(PictureTest, EffectsOfThePictureFollowTheirKeysAndGo) {
    Add<PostEffectTrackData>(ePostEffect).ResId = 0;
    KeysOfLast().Offset.Keys = {{0, {1, 2, 3}}, {0.5f, {3, 2, 1}}};
    Play();
    Steps(3);
    // Three steps are 0.375 s, three quarters of the way to the second key: 1 + 0.75 * 2 = 2.5, 2
    // stays, and 3 - 0.75 * 2 = 1.5. A key's x, y and z go to Power, Offset and Scale.
    ASSERT_TRUE(Waves());
    EXPECT_EQ((Vector3{Waves()->Power, Waves()->Offset, Waves()->Scale}), (Vector3{2.5f, 2, 1.5f}));
    const std::shared_ptr<ElementCombine> first = combine;
    Play();
    Step();
    first->Destroy(true);
    EXPECT_TRUE(Waves()) << "the second one needs it";
    combine->Destroy(true);
    EXPECT_FALSE(Waves());

    // One key counts too, and what was on before is as it was.
    KeysOfLast().Offset.Keys = {{0, {4, 4, 4}}};
    // The track finds the effect already switched on, so at its end the effect has to stay, with
    // Power back from 4 to the table's 0.5.
    effects->AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eSceneDistortion);
    Play();
    Step();
    EXPECT_EQ(Waves()->Power, 4);
    combine->Destroy(true);
    ASSERT_TRUE(Waves());
    EXPECT_EQ(Waves()->Power, 0.5f);
}

TEST_F(PictureTest, KeysCountFromTheMomentInWhichAnotherTrackBegins) {
    auto& record = Add<PostEffectTrackData>(ePostEffect);
    record.ResId = 0;
    record.LinkTrackIndex = 2;
    record.LinkType = TrackLinkType::eLinkEnd;
    KeysOfLast().Offset.Keys = {{0, {1, 2, 3}}, {0.5f, {3, 2, 1}}};
    Add<HideTrackData>(eHide, 0.5f);
    Play();
    // Five steps are 0.625 s. Counted from the start of the element, that lies past the last key
    // and Power would be 3; the 1 of the first key shows that the keys wait for the second track,
    // which starts at 0.5 s.
    Steps(5);
    ASSERT_TRUE(Waves());
    EXPECT_EQ(Waves()->Power, 1);
}

TEST_F(PictureTest, RainHangsBeforeTheCamera) {
    Add<PostSpriteTrackData>(ePostSprite);
    Play();
    ASSERT_TRUE(StepUntil([this] { return Step(0), Things().size() == 1 && Things()[0]->IsInited(); }));
    engine::Transform& camera = cameras->GetMainCameraObject()->GetTransform();
    // No step follows the move, so the rain has to hang on the camera's transform; a place set
    // once in a step would be left behind.
    camera.SetPosition({7, 8, 9});
    EXPECT_LT(Distance(Things()[0]->GetWorldPos(), camera.TransformPoint({0, 0, 10})), 1e-3f);
}

// ---- Files ----

TEST(LookRecords, OldFilesHaveMoreColours) {
    // Version 36 has 16 more values: the 9, three flags and twelve ones. The 7 stands behind the
    // record, and reading it next proves that exactly the record's own values were consumed.
    for (const auto& [version, text] :
         {std::pair(36, "True;9;0.25;True;True;True;1;1;1;1;1;1;1;1;1;1;1;1;7"), {37, "True;0.25;7"}}) {
        ColorExTrackData record;
        core::TextTokenStream probe;
        TrackData().SaveText(probe);
        core::TextTokenStream stream(probe.Text() + ";" + text);
        record.LoadText(stream, version);
        EXPECT_EQ(record.FlashAmount, 0.25f) << version;
        EXPECT_EQ(stream.ReadInt(), 7) << version;
    }
}

}  // namespace
}  // namespace element
