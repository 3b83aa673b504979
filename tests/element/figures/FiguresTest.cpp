/*
 * Checks the tracks that move, turn, resize, hide or drop figures, and above all the state they
 * leave behind. Tests compare a figure on its way, after the track has ended and after an early
 * Destroy(true), which brings it to the track's final state. Many cases repeat this with a rider,
 * whose mount has to be moved in his place. Others run two tracks on one figure, to see which of
 * them exclude each other. Replay starts the same or changed data afresh with an empty told.
 */
#include "core/config/GameConfig.h"
#include "core/questions/SceneProxy.h"
#include "element/Stage.h"
#include "element/figures/ApproachTracks.h"
#include "element/figures/DropTracks.h"
#include "element/figures/HitTracks.h"
#include "element/figures/KnockBackTrack.h"
#include "element/figures/TransformTracks.h"
#include "element/figures/Types.h"
#include "element/looks/FigureLookTracks.h"
#include "element/looks/Types.h"

namespace element {
namespace {

using engine::Vector3;
using enum ElementTrackType;
using testing::Contains;
using testing::ElementsAre;

MATCHER_P(IsAt, place, "") {
    const Vector3 way = arg - place;
    *result_listener << "which is at " << arg.x << ", " << arg.y << ", " << arg.z;
    return Dot(way, way) < 1e-5f;
}

/// The way is blocked from x = 10.25 on.
class Quay : public core::NoScene {
public:
    // Returns whether the way is free. If it isn't, point gets the place where it ends; otherwise
    // point stays untouched.
    bool ProbeLine(float, float, float toX, float, Vector3& point) const override {
        if (toX > 10.25f) point = {10.25f, 0, 0};
        return toX <= 10.25f;
    }

private:
    // Makes this object the scene that is asked, for as long as the Quay lives.
    core::Provided<SceneProxy> provided_{*this};
};

/// The keeper stands at 0, the gull at x = 10.
class FiguresTest : public Stage {
protected:
    // The looks are needed too, because some tests let a HideTrackData run beside a figure track.
    FiguresTest() {
        RegisterFigureTracks();
        RegisterLookTracks();
    }
    ~FiguresTest() override { core::GameConfig::s_nGameType = 2; }

    static Vector3 PlaceOf(const std::shared_ptr<object::DisplayObject>& figure) {
        Vector3 place;
        figure->GetPosValue(place);
        return place;
    }
    // Unlike its namesake in AttachTest this one plays at once, and it also serves for a first
    // play, when there is no element yet. told is cleared after Destroy, so that nothing of the
    // old run counts for the new one.
    void Replay() {
        if (combine) combine->Destroy(true);
        isOver = false;
        told.clear();
        Play();
    }
};

// ---- Where they go ----

TEST_F(FiguresTest, APushEndsWhereTheCallerSays) {
    Add<KnockBackTrackData>(eKnockBack).FaceOther = true;
    param->TargetPos = {14, 1, 0};
    Play();
    Steps(2);
    EXPECT_GT(PlaceOf(gull).x, 10);
    EXPECT_LT(PlaceOf(gull).x, 14);
    EXPECT_FLOAT_EQ(gull->GetDirection(), -90) << "to the keeper";
    Steps(8);
    EXPECT_TRUE(isOver);
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{14, 1, 0}));
    EXPECT_THAT(told, ElementsAre("hit 1", "end 1", "over"));

    // Cut short, it is there too, or stays on its way.
    for (bool restore : {true, false}) {
        gull->SetPosXYZ({10, 0, 0});
        Replay();
        Steps(2);
        combine->Destroy(restore);
        // Destroy(true) finishes the push, so the gull is at 14; Destroy(false) leaves it
        // somewhere between 10 and 14.
        EXPECT_EQ(PlaceOf(gull).x == 14, restore);
    }
}

TEST_F(FiguresTest, OnFlatMapsPushesKeepTheDepth) {
    Add<KnockBackTrackData>(eKnockBack2D);
    gull->SetPosXYZ({10, 0, 5});
    // The push ends at SourcePos, not at TargetPos: the height 2 comes from there, while the depth
    // 5 stays the gull's own.
    param->SourcePos = {10, 2, 0};
    Play();
    Steps(12);
    EXPECT_TRUE(isOver);
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10, 2, 5}));
}

TEST_F(FiguresTest, AChargeFollowsItsTargetAndStopsBeforeIt) {
    ChargeTrackData& charge = Add<ChargeTrackData>(eCharge);
    charge.LinkMode = LinkTargetMode::eLink2Obj;
    charge.StopDistance = 1;
    charge.InitialSpeed = 2;
    Add<ChargeTrackData>(eCharge);  // a second one at the same time does nothing
    Play();
    Steps(4);
    // Only the second track has ended. The first goes on, as the keeper is still short of 8.5,
    // where it would stop: 10 less the distance 1 and half a unit for the size.
    EXPECT_THAT(told, ElementsAre("hit 2", "end 2"));
    EXPECT_LT(PlaceOf(keeper).x, 8.5f);
    gull->SetPosXYZ({10, 0, 6});
    Steps(30);
    EXPECT_TRUE(isOver);
    EXPECT_NEAR(Distance(PlaceOf(keeper), PlaceOf(gull)), 1.5f, 1e-3f) << "and half its size";

    // One unit away is already within the 1.5 at which a charge stops, so neither place nor
    // direction may change.
    const Vector3 near = PlaceOf(gull) - Vector3{1, 0, 0};
    keeper->SetPosXYZ(near);
    keeper->SetDirection(45);
    data->Tracks.pop_back();
    Replay();
    Steps(3);
    EXPECT_TRUE(isOver);
    EXPECT_THAT(PlaceOf(keeper), IsAt(near)) << "near enough already";
    EXPECT_EQ(keeper->GetDirection(), 45);
}

TEST_F(FiguresTest, AChargeFindsARider) {
    const auto mount = MakeNow(kGull, {10, 4});
    mount->AddRefObject(gull, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return gull->GetRootNode()->HasParent(); }));
    ChargeTrackData& charge = Add<ChargeTrackData>(eCharge);
    charge.LinkMode = LinkTargetMode::eLink2Obj;
    charge.InitialSpeed = 9;
    Play();
    Steps(30);
    // The gull stood at {10, 0, 0} before it mounted. A charge to that place would end four units
    // away from the mount.
    EXPECT_LT(Distance(PlaceOf(keeper), PlaceOf(mount)), 1);
    Delete(*mount);
}

TEST_F(FiguresTest, RidersGoWithTheirMount) {
    const auto mount = MakeNow(kGull);
    mount->AddRefObject(keeper, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return keeper->GetRootNode()->HasParent(); }));
    Add<ChargeTrackData>(eCharge);
    Add<TeleportTrackData>(eTeleport);
    Add<MoveTrackData>(eMove);
    Add<KnockBackTrackData>(eKnockBack).OnSource = true;
    Add<AttackedShakeTrackData>(eAttackedShake).OnSource = true;
    // std::exchange hands over the whole list, which lives as long as the loop, so the body can
    // put one track at a time into data and test each kind alone.
    for (const auto& track : std::exchange(data->Tracks, {})) {
        data->Tracks = {track};
        mount->SetPosXYZ({});
        Replay();
        Steps(3);
        EXPECT_NE(PlaceOf(mount).x, 0) << static_cast<int>(track->Kind);
        // A rider's own position stays 0 while his mount is moved. If the track moved both, he
        // would be shifted twice.
        EXPECT_EQ(PlaceOf(keeper), Vector3()) << static_cast<int>(track->Kind);
        EXPECT_EQ(mount->IsShow(), track->Kind != eTeleport);
        Steps(8);
        EXPECT_TRUE(keeper->IsShow() && mount->IsShow());
    }
    Delete(*mount);
}

TEST_F(FiguresTest, ASkillHidesNobodyBeyondHisRide) {
    const auto ship = MakeNow(kGull), mount = MakeNow(kGull);
    ship->AddRefObject(mount, core::eBoneName::eRide_link);
    mount->AddRefObject(keeper, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return mount->GetRootNode()->HasParent() && keeper->GetRootNode()->HasParent(); }));
    mount->SetShow(false);
    Add<HideTrackData>(eHide, 0, 0.25f);
    Play();
    Steps(8);
    EXPECT_TRUE(isOver);
    // The track is over and has given back what it took; only the hidden mount still hides him. He
    // shows again as soon as he leaves it.
    EXPECT_FALSE(keeper->IsShow()) << "as his mount";
    mount->RemoveRefObject(keeper);
    EXPECT_TRUE(keeper->IsShow());
    ship->RemoveRefObject(mount);
    Delete(*mount);
    Delete(*ship);
}

TEST_F(FiguresTest, ATeleportShowsOnlyWhomItHasHidden) {
    Add<TeleportTrackData>(eTeleport, 0, 0.5f).TargetOffset = {0, 0, 1};
    Add<HideTrackData>(eHide, 0.25f, 1);
    for (bool wasShown : {true, false}) {
        keeper->SetPosXYZ({});
        keeper->SetShow(wasShown);
        Replay();
        Step();
        // One step is enough to hide him and set him down at TargetPos plus the offset: {10, 0, 0}
        // + {0, 0, 1}.
        EXPECT_FALSE(keeper->IsShow());
        EXPECT_THAT(PlaceOf(keeper), IsAt(Vector3{10, 0, 1}));
        // At 0.625 s the teleport is over, but the other track hides him until 1 s. After that he
        // is as he was before both, so one hidden from the start stays hidden.
        Steps(4);
        EXPECT_FALSE(keeper->IsShow()) << "the other track hides him";
        Steps(6);
        EXPECT_EQ(keeper->IsShow(), wasShown);
    }
}

// ---- For their time ----

TEST_F(FiguresTest, FiguresMoveTurnAndGrowForTheirTime) {
    Add<MoveTrackData>(eMove, 0, 2).Direction = {0, 0, 3};
    // 2.5 turns a second for half a second are 1.25 turns, 450 degrees, which leaves 90 on top of
    // the 10 he had.
    Add<ObjectRotateTrackData>(eObjectRotate, 0, 0.5f).TurnSpeed = 2.5f;
    ObjectScaleTrackData& size = Add<ObjectScaleTrackData>(eObjectScale, 0, 1);
    size.TargetScale = 1.5f;
    size.GrowTime = 0.25f;
    Add<ObjectScaleTrackData>(eObjectScale, 0, 2).TargetScale = 9;  // one at a time
    keeper->SetDirection(10);
    keeper->DisplayConfig()->scale = 0.5f;  // a script has made him larger
    Play();
    Steps(4);
    EXPECT_EQ(keeper->GetSize(), 1.5f);
    Steps(2);
    EXPECT_LT(keeper->GetSize(), 1.5f);
    EXPECT_GT(keeper->GetSize(), 1);
    EXPECT_NEAR(keeper->GetDirection(), 10 + 90, 1e-3f) << "after one and a quarter turns";
    Steps(16);
    EXPECT_TRUE(isOver);
    // The track ends at the scale of his DisplayConfig, not at the size he had when it began.
    EXPECT_EQ(keeper->GetSize(), 0.5f);
    // The 3 in Direction is not a distance: after the track's two seconds he is 2 units away.
    EXPECT_THAT(PlaceOf(keeper), IsAt(Vector3{0, 0, 2}));

    // Deleted at once, they are where they were to go; on flat maps without depth.
    core::GameConfig::s_nGameType = 0;
    // Only the move is left. Its end would be {0, 0, 2}, and without the depth that is where he
    // started.
    keeper->SetPosXYZ({});
    data->Tracks.resize(1);
    Replay();
    Steps(2);
    combine->Destroy(true);
    EXPECT_THAT(PlaceOf(keeper), IsAt(Vector3()));
}

TEST_F(FiguresTest, WhatHasEndedLeavesRoomForTheNext) {
    for (float start : {0.0f, 0.5f}) Add<ChargeTrackData>(eCharge, start, start + 0.25f);
    Play();
    Steps(3);
    // Put back to 0 between the two charges, so that only the second one can bring x above it.
    keeper->SetPosXYZ({});
    Steps(5);
    EXPECT_GT(PlaceOf(keeper).x, 0);

    data->Tracks.clear();
    for (float start : {0.0f, 0.5f}) {
        ObjectScaleTrackData& size = Add<ObjectScaleTrackData>(eObjectScale, start, start + 0.25f);
        size.TargetScale = 2 + start;
        // Without the bounce a figure keeps its new size after the end, so 2.5 shows that the
        // second track has run and not just the first, which gives 2.
        size.Bounce = false;
    }
    Replay();
    Steps(8);
    EXPECT_EQ(keeper->GetSize(), 2.5f);
}

TEST_F(FiguresTest, WhoGrowsCanChargeAndIsJoltedToo) {
    Add<ObjectScaleTrackData>(eObjectScale, 0, 2);
    Add<ChargeTrackData>(eCharge, 0.25f, 2);
    Play();
    Steps(4);
    EXPECT_GT(PlaceOf(keeper).x, 0);

    data->Tracks.pop_back();
    Add<AttackedShakeTrackData>(eAttackedShake, 0.25f, 3);
    Replay();
    // Set only after Replay, so that whatever the end of the old charge does to his place doesn't
    // count.
    keeper->SetPosXYZ({});
    Steps(4);
    EXPECT_LT(PlaceOf(keeper).x, 0);
}

// ---- When they are hit ----

TEST_F(FiguresTest, TheDeadSinkAndFade) {
    Add<DisplayDeadTrackData>(eDisplayDead, 0, 2);
    Play();
    Steps(9);
    // 1.125 of 2 seconds have passed, so about half of the unit it sinks and half of its alpha are
    // gone. Destroy brings the rest at once.
    EXPECT_NEAR(PlaceOf(gull).y, -0.5f, 0.1f);
    EXPECT_NEAR(gull->GetInfo()->m_fAlpha, 0.5f, 0.1f);
    combine->Destroy(true);
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10, -1, 0}));
    EXPECT_EQ(gull->GetInfo()->m_fAlpha, 0);
    EXPECT_FALSE(gull->CastShadow());
}

TEST_F(FiguresTest, ARiderWhoLosesHisMountSinksWhereItStood) {
    const auto mount = MakeNow(kGull, {10, 4});
    mount->AddRefObject(gull, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return gull->GetRootNode()->HasParent(); }));
    Add<DisplayDeadTrackData>(eDisplayDead, 0, 2);
    Play();
    Steps(5);
    Delete(*mount);
    Steps(4);
    // The depth 4 is that of the lost mount; the gull's own place had the depth 0. Sinking has to
    // go on from there without starting anew.
    EXPECT_LT(Distance(PlaceOf(gull), {10, -0.5f, 4}), 0.1f);
    combine->Destroy(true);
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10, -1, 4}));
}

TEST_F(FiguresTest, EachOneIsJoltedFromItsOwnPlace) {
    AttackedShakeTrackData& first = Add<AttackedShakeTrackData>(eAttackedShake, 0, 3);
    first.OnSource = false;
    Add<AttackedShakeTrackData>(eAttackedShake, 0, 3);
    Play();
    Steps(4);
    // Each is thrown one unit away from the other, the gull to 11 and the keeper to -1.
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{11, 0, 0}));
    EXPECT_THAT(PlaceOf(keeper), IsAt(Vector3{-1, 0, 0}));
    gull->SetPosXYZ({10, 0, 4});  // it walks on
    Steps(5);
    EXPECT_TRUE(isOver);
    // It ends at the place it was given on its way. Going back to the one where the jolt began
    // would undo the walk.
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10, 0, 4}));
    EXPECT_THAT(PlaceOf(keeper), IsAt(Vector3()));

    // Where something is in the way, it is a smaller one.
    const Quay quay;
    gull->SetPosXYZ({10, 0, 0});
    param->WorldType = core::WorldType::eCutSceneWorld;
    data->Tracks.pop_back();
    Replay();
    Step();
    // The jolt would go to 11, but the Quay stops it at 10.25. The shorter way also takes less
    // time: it is over after two steps.
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10.25f, 0, 0}));
    Step();
    EXPECT_TRUE(isOver);
    EXPECT_THAT(PlaceOf(gull), IsAt(Vector3{10, 0, 0}));
}

TEST_F(FiguresTest, AMountIsPutBackThoughItsRiderIsThrownOff) {
    const auto mount = MakeNow(kGull, {20, 0});
    mount->AddRefObject(gull, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return gull->GetRootNode()->HasParent(); }));
    Add<AttackedShakeTrackData>(eAttackedShake, 0, 3).OnSource = false;
    Play();
    Steps(4);
    EXPECT_GT(PlaceOf(mount).x, 20.5f);
    mount->RemoveRefObject(gull);
    const Vector3 place = PlaceOf(gull);
    Steps(5);
    EXPECT_TRUE(isOver);
    // The track has to remember whom it moved. Asking for the gull's mount at the end would find
    // none, and the mount would stay where the jolt took it.
    EXPECT_THAT(PlaceOf(mount), IsAt(Vector3{20, 0, 0}));
    EXPECT_THAT(PlaceOf(gull), IsAt(place));
    Delete(*mount);
}

// ---- What they drop ----

TEST_F(FiguresTest, WhatIsDroppedFliesAndLies) {
    const auto cask = MakeNow(kGull, {3, 3});
    DropItemTrackData& drop = Add<DropItemTrackData>(eDropItem);
    drop.FlightTime = 0.5f;
    drop.UpSpeed *= 2;
    // Without scatter the cask lands exactly at DropPos, so its place can be compared.
    drop.ScatterMax = 0;
    drop.SpinDistance = 2;
    param->DropItemId = cask->GetDisplayHandle();
    param->DropPos = {4, 1, 0};
    Play();
    Steps(2);
    const engine::Transform& place = cask->GetRootNode()->GetNode()->GetTransform();
    const Vector3 middle = place.TransformPoint({0, 1, 0});
    // Half of the flight is over. It starts at the keeper, not where the cask stood, so x is half
    // of 4 and the depth is 0.
    EXPECT_THAT(middle, IsAt(Vector3{2, 1 + 0.5f + 1, 0})) << "its hull is on the curve, a unit above its foot";
    // Four units of way with a turn for every two make two turns; after the first the angle is 0
    // again.
    EXPECT_NEAR(place.EulerAngles().z, 0, 0.1f) << "one of two turns";
    Steps(5);
    EXPECT_TRUE(isOver);
    EXPECT_THAT(PlaceOf(cask), IsAt(param->DropPos));
    EXPECT_THAT(told, Contains("hit 1"));

    data->Tracks.clear();
    Add<DropFlyTrackData>(eDropFly, 0, 5).OnSource = false;
    param->DropFlyId = cask->GetDisplayHandle();
    Replay();
    Steps(16);
    // After two of its five seconds the track is over, because the cask has come close enough to
    // the gull.
    EXPECT_TRUE(isOver);
    EXPECT_LT(Distance(PlaceOf(cask), PlaceOf(gull)), 2.5f);
    Replay();
    Delete(*cask);  // on its way
    Steps(2);
    EXPECT_TRUE(isOver);

    const auto barrel = MakeNow(kGull);
    param->DropFlyId = barrel->GetDisplayHandle();
    // The track now begins 0.25 s after Play, which leaves time to exchange the figure behind the
    // handle before it starts.
    const_cast<TrackData&>(*data->Tracks[0]).StartTime = 0.25f;
    Replay();
    Delete(*barrel);
    const auto stranger = MakeNow(kGull, {3, 3});
    // The case only means something if the handle is given out again. The stranger then has the
    // number in DropFlyId and still must not be moved, so the handle alone can't decide whom the
    // track takes.
    EXPECT_EQ(stranger->GetDisplayHandle(), param->DropFlyId);
    Steps(8);
    EXPECT_THAT(PlaceOf(stranger), IsAt(Vector3{3, 0, 3}));
    Delete(*stranger);
}

TEST_F(FiguresTest, AnEffectThatEndsItselfIsThrownNoFurther) {
    const auto spark = MakeNow(kGull);
    Add<DropItemTrackData>(eDropItem);
    param->DropItemId = spark->GetDisplayHandle();
    Play();
    Steps(2);
    EXPECT_FALSE(isOver);
    // Only the scene node is destroyed; the display object stays in the list until Delete. The
    // track has to notice the missing node and end, although its flight isn't over.
    engine::DestroyImmediate(spark->GetRootNode()->GetNode());
    Step();
    EXPECT_TRUE(isOver);
    Delete(*spark);
}

}  // namespace
}  // namespace element
