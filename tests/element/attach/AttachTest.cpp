/*
 * Checks the tracks that tie effects to figures: where a thing stands, how large it is and when it
 * goes. A test adds records to the shared data, sets the param, plays them, advances in steps of
 * an eighth of a second and looks at Things(), the objects that belong to neither figure. PlayNow
 * loads things without letting time pass, so that their first place can be compared. Records stay
 * in data after a play, so a test can change one and play again, with Replay in between to clear
 * the scene.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "element/Stage.h"
#include "element/attach/AttachPosTrack.h"
#include "element/attach/FollowObjectTrack.h"
#include "element/attach/LinkLinesTrack.h"
#include "element/attach/RandomFlyTrack.h"
#include "element/attach/SpiralTrack.h"
#include "element/attach/Types.h"
#include "element/attach/WeaponRotTrack.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/RibbonConstructors.h"
#include "render/ribbons/Types.h"

namespace element {
namespace {

using enum ElementTrackType;
using engine::Vector3;
using testing::Contains;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// Places count as equal when they are less than 0.01 apart, since the squared distance is compared
// with 1e-4.
MATCHER_P(IsAt, place, "") {
    const Vector3 way = arg - place;
    *result_listener << "which is at " << arg.x << ", " << arg.y << ", " << arg.z;
    return Dot(way, way) < 1e-4f;
}

class AttachTest : public Stage {
protected:
    AttachTest() {
        RegisterAttachTracks();
        core::ScreenConfig::DepthViewFactor = 1;
    }
    // Both settings are global and would reach the tests that run after this one. This runs before
    // ~Stage, so an element that is left is destroyed with the values already put back.
    ~AttachTest() override {
        core::GameConfig::s_nGameType = 2;
        core::ScreenConfig::DepthViewFactor = std::sqrt(2.0f);
    }

    /// What begins at once is there, and no time has passed.
    void PlayNow() {
        Play();
        // Loading takes frames, not seconds: steps of zero length let things appear while a track
        // that starts at 0 stays at its first moment.
        for (int i = 0; i < 8; ++i) Step(0);
    }

    /// Of the only thing, as it was put there.
    Vector3 Place() const { return Things().size() == 1 ? Things()[0]->GetInfo()->m_pos : Vector3{-99, 0, 0}; }
    // Only clears up; the caller plays again. isOver has to be reset because Step no longer
    // advances an element once it is true. The two steps without an element let its objects go, so
    // that Place() finds just one thing next time.
    void Replay() {
        combine->Destroy(true);
        combine = nullptr;
        isOver = false;
        Steps(2);
    }
};

TEST_F(AttachTest, AnEffectHangsOnItsFigure) {
    const struct {
        const char* what;
        bool withObject;
        Vector3 offset;
    } cases[] = {{"its offset grows with it", true, {0, 2, 0}}, {"its offset stays", false, {0, 1, 0}}};
    auto& record = Add<AttachBoneTrackData>(eAttachBone);
    record.AttachOffset = {0, 1, 0};
    record.ScaleByModel = false;
    param->Scale = 2;
    for (const auto& row : cases) {
        // With both flags set the offset 1 becomes 2 at the scale 2; with neither it stays 1. The
        // effect itself is twice as large either way.
        param->ScaleWithObject = record.ScaleWithObject = row.withObject;
        PlayNow();
        EXPECT_THAT(Place(), IsAt(row.offset)) << row.what;
        EXPECT_EQ(Things()[0]->GetScale(), engine::kOne * 2) << row.what;
        combine->SetVisible(false);
        EXPECT_FALSE(Things()[0]->IsVisible());
        EXPECT_TRUE(keeper->IsShow());
        Replay();
        EXPECT_THAT(Things(), IsEmpty());
    }
}

TEST_F(AttachTest, TheSecondOfTwoEqualEffectsLeavesTheFirstOneAlone) {
    Add<AttachBoneTrackData>(eAttachBone, 0, 1);
    Add<AttachBoneTrackData>(eDissolveAttachBone, 0.125f, 0.5f);
    Play();
    // This is 0.75 s, past the end of the second track at 0.5 and before that of the first at 1,
    // so exactly one thing must be left.
    Steps(6);
    EXPECT_THAT(told, Contains("end 2"));
    EXPECT_THAT(Things(), SizeIs(1));
    Steps(3);
    EXPECT_THAT(Things(), IsEmpty());
}

TEST_F(AttachTest, EffectsThatDissolveAreLeftOutOnWeakDevices) {
    core::QualityLevel::DissolveEnabled = false;
    Add<AttachBoneTrackData>(eDissolveAttachBone);
    Add<AttachPosTrackData>(eDissolveAttachPostion);
    Play();
    Steps(6);
    core::QualityLevel::DissolveEnabled = true;
    EXPECT_THAT(Things(), IsEmpty());
    EXPECT_FALSE(isOver);
}

TEST_F(AttachTest, AnEffectMovesWithItsCallerInEveryRound) {
    core::GameConfig::s_nGameType = 4;
    data->Loop = true;
    auto& record = Add<AttachPosTrackData>(eAttachPos);
    record.UseRandomOffset = true;
    // Equal bounds leave the random offset a single value, 1.5, which the keeper's size 2 turns
    // into 3. The effect's scale is that size times the param's: 2 * 3 = 6.
    record.RandomMin = record.RandomMax = {0, 1.5f, 0};
    keeper->SetSize(2);
    param->Scale = 3;
    param->AttachTrackTimes[0] = 0.5f;
    Play();
    for (int round = 0; round < 3; ++round) {
        // Two steps before the move and two after it make the half second given in
        // AttachTrackTimes. The next round must begin at the height 3 again, not where SetPosition
        // has left the effect.
        Steps(2);
        EXPECT_THAT(Place(), IsAt(Vector3{0, 3, 0})) << round;
        EXPECT_EQ(Things()[0]->GetScale(), engine::kOne * 6) << "as large as both wish";
        param->SetPosition({5, 6, 7});
        EXPECT_THAT(Place(), IsAt(Vector3{5, 6, 7})) << round;
        Steps(2);
    }
    combine->Destroy(true);
    EXPECT_TRUE(param->_SetPostition.IsEmpty());
}

TEST_F(AttachTest, AFollowerStaysWithItsFigure) {
    auto& record = Add<FollowObjectTrackData>(eFollowObject, 0, 3);
    record.OnSource = false;
    record.PosOffset = {0, 1, 0};
    record.AttachPoint = core::eBoneName::eWeapon_r;
    PlayNow();
    // The gull's 10, then {1, 1, 0} for the weapon bone and {0, 1, 0} for PosOffset.
    EXPECT_THAT(Place(), IsAt(Vector3{11, 2, 0}));
    gull->SetPosXYZ({20, 0, 5});
    Delete(*keeper);
    Steps(2);
    EXPECT_THAT(Place(), IsAt(Vector3{21, 2, 5})) << "the one who sent it is gone";
    gull->SetShow(false);
    Step();
    EXPECT_FALSE(Things().at(0)->IsVisible());
    Delete(*gull);
    Step();
    EXPECT_TRUE(isOver);
}

TEST_F(AttachTest, AFollowerCanStayBehind) {
    Add<FollowObjectTrackData>(eFollowObject, 0, 1).EndOnLost = false;
    Play();
    Steps(3);
    Delete(*keeper);
    // Six steps in all are 0.75 s, so the effect outlives the keeper; two more reach the track's
    // end at 1 s.
    Steps(3);
    EXPECT_THAT(Things(), SizeIs(1));
    Steps(2);
    EXPECT_THAT(Things(), IsEmpty());
}

TEST_F(AttachTest, ThingsCircle) {
    gull->SetPosXYZ({10, 5, 10});
    auto& weapon = Add<WeaponRotTrackData>(eWeaponRot);
    weapon.OrbitSpeed = 1;  // an eighth in each step
    weapon.ScaleWithObject = param->ScaleWithObject = false;
    PlayNow();
    EXPECT_THAT(Place(), IsAt(Vector3{0, 1.5f, 2}));
    Steps(2);
    EXPECT_THAT(Place(), IsAt(Vector3{2, 1.5f, 0}));
    Replay();

    data->Tracks.clear();
    auto& spiral = Add<SpiralTrackData>(eSpiral);
    spiral.OnSource = false;
    spiral.StartAngle = 0;
    spiral.AngleSpeed = 2 * engine::kPi;
    spiral.RadiusSpeed = 4;
    PlayNow();
    Steps(4);
    EXPECT_THAT(Place(), IsAt(Vector3{10 - 3, 0, 10})) << "half a turn, from the radius 1 to 3, at the height 0";
    // At 0.75 s the radius is 1 + 4 * 0.75 = 4. Around the old place x could be 14 at most, around
    // the new one it is at least 16, so 15 tells them apart.
    gull->SetPosXYZ({20, 5, 10});
    Steps(2);
    EXPECT_GT(Place().x, 15);
    const auto mount = MakeNow(kGull, {40, 10});
    mount->AddRefObject(gull, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return gull->GetRootNode()->HasParent(); }));
    Step();
    EXPECT_GT(Things()[0]->GetInfo()->m_pos.x, 35) << "around a rider";
    // ~Stage deletes only the keeper and the gull and then expects no object at all, so a test has
    // to delete what it made itself.
    Delete(*mount);
}

TEST_F(AttachTest, ARingWandersAndComesBack) {
    for (const ElementTrackType kind : {eRandomFly, eRandomFly2D}) {
        data->Tracks.clear();
        auto& record = Add<RandomFlyTrackData>(kind, 0, 4);
        record.UnitCount = 1000;
        record.ScaleWithObject = param->ScaleWithObject = false;
        Play();
        float farthest = 0;
        for (int i = 0; i < 30; ++i) {
            Step();
            for (const auto& thing : Things()) {
                const Vector3 place = thing->GetInfo()->m_pos;
                farthest = std::max(farthest, Dot(place, place));
                EXPECT_EQ(kind == eRandomFly ? place.y : place.z, 0) << "on its plane";
            }
        }
        EXPECT_THAT(Things(), SizeIs(RandomFlyTrack::kMostUnits));
        EXPECT_GT(farthest, 4);
        // farthest is a squared distance: the ring must get more than 2 units away, but stay
        // within 30.
        EXPECT_LT(farthest, 30 * 30);
        combine->SetVisible(false);
        EXPECT_FALSE(Things()[0]->IsActive());
        Steps(4);
        EXPECT_THAT(Things(), IsEmpty());
        EXPECT_TRUE(isOver);
        Replay();
    }
}

TEST_F(AttachTest, ARopeTiesTwoFiguresTogether) {
    render::RegisterRibbonTypes();
    resource::TemplateWriter writer;
    render::LinkTargetBehaviourConstructor lines;
    lines.description.behaviourType = &engine::TypeOf<render::LinkTargetBehaviour>();
    lines.segementNum = {4};
    writer.AddComponent(writer.AddNode({.name = "rope"}), lines);
    Stage::Loads::Add(413, nullptr, "", resource::ResType::eEffect);
    resource::s_files[table->GetResInfo(413)->GetFullUrl()] = writer.Write();

    auto& record = Add<LinkObjectTrackData>(eLinkObject, 0, 1);
    record.ResId = 413;
    record.AttachPoint = core::eBoneName::eWeapon_r;
    Play();
    // Hidden before its effect is loaded, the rope must not become active when loading is done,
    // only when the element is shown again.
    combine->SetVisible(false);
    for (int i = 0; i < 8; ++i) Step(0);
    EXPECT_THAT(engine::FindActiveComponents<render::LinkTargetBehaviour>(), IsEmpty());
    combine->SetVisible(true);
    const auto ropes = engine::FindActiveComponents<render::LinkTargetBehaviour>();
    ASSERT_THAT(ropes, SizeIs(1));
    EXPECT_THAT(ropes[0]->srcPos, IsAt(Vector3{1, 1, 0}));
    gull->SetPosXYZ({20, 0, 5});
    Step();
    EXPECT_THAT(ropes[0]->destPos, IsAt(Vector3{20, 0, 5}));
    Delete(*gull);
    Step();
    EXPECT_TRUE(isOver);
    EXPECT_THAT(Things(), IsEmpty());

    // What can't be stretched ends at once.
    record.ResId = kSpark;
    param->TargetId = 0;
    record.Mode = FlyPathKind::eSrc2Pos;
    Replay();
    // Replay leaves told as it is, so the entries of the first rope have to go before the list is
    // compared.
    told.clear();
    PlayNow();
    EXPECT_THAT(told, testing::ElementsAre("end 1"));
    EXPECT_THAT(Things(), IsEmpty());
}

}  // namespace
}  // namespace element
