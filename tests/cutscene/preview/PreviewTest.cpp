/*
 * Tests the preview of cut-scenes on the stage that Theatre sets up. A preview is built on a film,
 * then Rebuild() and StartPreview() bring in its roles, and SetPreviewTime() jumps to any moment.
 * The tests mix this with a real cut-scene played by the same player, and compare State() before
 * and after to see that nothing is left over. Others check the order of the roles and the things a
 * figure holds at a given time.
 */
#include <gmock/gmock.h>

#include "cutscene/play/Theatre.h"
#include "cutscene/preview/CutScenePreview.h"

namespace cutscene {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using PreviewTest = Theatre<>;

TEST_F(PreviewTest, ShowsAnyTimeAndLeavesNothing) {
    const auto film = MakeFilm();
    // The keeper still ends at 2, so he is to be seen at 1.0 but not at 0.5 or 3.0.
    film->items[1]->BeginTime = 1;
    AddFilm("wreck", 900, MakeFilm());
    const std::string before = State();
    {
        CutScenePreview preview(film);
        EXPECT_TRUE(player->IsInPreviewMode());
        preview.Rebuild();
        preview.StartPreview();
        // 50 comes from the film's camera; the main camera of the Theatre has 33.
        EXPECT_EQ(cameras->GetCachedMainCamera()->fieldOfView, 50);
        const auto keeper = objects->GetDisplayObject(1);
        ASSERT_TRUE(keeper && PlayUntil([&] { return keeper->IsInited(); }));
        preview.SetPreviewTime(1.5f);
        player->ActiveCutScenes("wreck", Request());
        ASSERT_TRUE(PlayUntil([&] { return !told.empty(); }));
        // At 0.5 the preview alone would hide the keeper. That he still shows proves that the
        // preview leaves the figures alone until the cut-scene is stopped.
        preview.SetPreviewTime(0.5f);
        Step();
        EXPECT_TRUE(keeper->IsShowing()) << "it rests while a cut-scene plays";
        player->Pause();
        player->Stop(true);
        for (const auto& [time, isSeen] : {std::pair{0.5f, false}, {1.0f, true}, {3.0f, false}}) {
            preview.SetPreviewTime(time);
            Step();
            EXPECT_EQ(keeper->IsShowing(), isSeen) << time;
        }
        preview.minTime = 1;
        preview.maxTime = 2;
        // Times are clamped to the range from minTime to maxTime, so 9 becomes 2.
        preview.SetPreviewTime(9);
        EXPECT_EQ(preview.PreviewTime(), 2);
    }
    Play(1);
    EXPECT_EQ(State(), before);
}

// The preview is opened once before and once after the start of the cut-scene, and closed in both
// rounds while it still plays. The cut-scene must then run to its end and report one start and one
// stop.
TEST_F(PreviewTest, MayComeAndGoWhileACutScenePlays) {
    AddFilm("wreck", 900, MakeFilm());
    const std::string before = State();
    for (bool isFirst : {true, false}) {
        SCOPED_TRACE(isFirst);
        std::unique_ptr<CutScenePreview> preview;
        const auto open = [&] {
            preview = std::make_unique<CutScenePreview>(MakeFilm());
            preview->Rebuild();
            preview->StartPreview();
        };
        if (isFirst) open();
        player->ActiveCutScenes("wreck", Request());
        ASSERT_TRUE(PlayUntil([&] { return !told.empty(); }));
        if (!isFirst) open();
        preview = nullptr;
        Play(3);
        EXPECT_EQ(State(), before);
        // Taking the entries out also empties told. Otherwise the second round would find the old
        // start and not wait for its own.
        EXPECT_THAT(std::exchange(told, {}), ElementsAre("start wreck 5", "stop wreck 6"));
    }
}

// Role 1 looks at role 2 but is added first, so the order has to come from the look and not from
// the film. A skill from role 2 onto itself must not count as a loop.
TEST_F(PreviewTest, RolesComeBeforeThoseWhoLookAtThem) {
    const auto film = std::make_shared<CutSceneData>();
    const auto add = [&](int role, int looksAt) {
        auto data = std::make_unique<ObjectCutSceneData>();
        data->RoleEditID = role;
        CutSceneRotateKey& key = data->Keys<CutSceneRotateKey>(CutSceneKeyType::eRotation).emplace_back();
        key.LookRoleID = looksAt;
        if (looksAt != 0) key.DirType = CutSceneDirType::eTargetObject;
        film->Add(std::move(data));
    };
    auto skill = std::make_unique<ElementCutSceneData>();
    skill->SrcRoleID = skill->DestRoleID = 2;
    film->Add(std::move(skill));
    add(1, 2);
    add(2, 0);
    CutScenePreview preview(film);
    preview.Rebuild();
    EXPECT_EQ(preview.Order()[0], 2);
    EXPECT_THAT(preview.edges, IsEmpty());
    // Roles 3 and 4 look at each other, so no order fits. ReSort() fails and leaves both links in
    // edges, where a successful sort leaves none.
    add(3, 4);
    add(4, 3);
    preview.Rebuild();
    EXPECT_FALSE(preview.ReSort());
    EXPECT_THAT(preview.edges, testing::IsSupersetOf({std::pair{3, 4}, {4, 3}}));
}

TEST_F(PreviewTest, ARoleIsDressedAsItIsAtATime) {
    // FindMoment() gives the number of moments that are not later than the time: 0 for 0.5, 2 for
    // exactly 2, and 3 for 9.
    EXPECT_THAT((std::vector{FindMoment({1, 2, 4}, 0.5f), FindMoment({1, 2, 4}, 2), FindMoment({1, 2, 4}, 9)}),
                ElementsAre(0, 2, 3));
    const auto keeper = MakeNow(kLampman);
    const auto holds = [&](int thing) {
        for (const auto& item : keeper->GetAttachFeature()->GetAttachedList(core::eBoneName::eMax_Bone))
            if (item->ResId() == thing) return true;
        return false;
    };
    EquKeyPreview clothes;
    clothes.Reset(keeper);
    EXPECT_FALSE(holds(kLantern));
    clothes.times = {1, 2};
    // Two times need three snapshots: before 1, from 1 up to 2, and from 2 on.
    clothes.snapshots = {{}, {}, {}};
    clothes.snapshots[1].things[core::eBoneName::eWeapon_r] = {kLantern};
    clothes.snapshots[2].things[core::eBoneName::eWeapon_r] = {kLantern, kSpark};
    // The times jump back and forth, so Simulate() must also take things away: going from 2.5 to
    // 1.5 drops the spark.
    for (const auto& [time, lantern, spark] :
         {std::tuple{2.5f, true, true}, {1.5f, true, false}, {0.5f, false, false}, {1.0f, true, false}}) {
        clothes.Simulate(time, core::WorldType::eTrueWorld);
        EXPECT_EQ(holds(kLantern), lantern) << time;
        EXPECT_EQ(holds(kSpark), spark) << time;
    }
}

}  // namespace
}  // namespace cutscene
