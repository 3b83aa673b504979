/*
 * Lets elements fly from the keeper to the gull in fixed steps and checks where the effect is
 * seen, when it arrives and what callers are told. A flight takes the same path through the tests:
 * Send adds its track, Play starts it, Way or Steps lets time run, and told, Things and isOver
 * hold the outcome. Tests with several flights call Again between them, because tracks, keys and
 * messages would otherwise pile up. The last test plays nothing and fixes the order of saved
 * values.
 */
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/parallel/Waiting.h"
#include "core/stream/TextTokenStream.h"
#include "element/Stage.h"
#include "element/flight/BasicFlyTrack.h"
#include "element/flight/LinearFly3DTrack.h"
#include "element/flight/SpecialFlyTrack.h"
#include "element/flight/SplineFlyTrack.h"
#include "element/flight/Types.h"

namespace element {
namespace {

using enum ElementTrackType;
using engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// From the keeper at 0 to the gull at x = 10. Eight units a second are one in each step.
class FlightTest : public Stage {
protected:
    FlightTest() {
        RegisterFlightTracks();
        core::ScreenConfig::DepthViewFactor = 1;
    }
    ~FlightTest() override {
        // These statics outlive the fixture. Resetting them here also covers a test that changes
        // the game type and then returns early at a failed ASSERT.
        core::ScreenConfig::DepthViewFactor = std::sqrt(2.0f);
        core::GameConfig::s_nGameType = core::eGame3D;
    }

    template <class Data = BasicFlyTrackData>
    Data& Send(ElementTrackType kind = eFly) {
        return Add<Data>(kind, 0, ElementDataConst::kEndlessTime);
    }
    bool HasThing() const { return !Things().empty() && Things()[0]->IsInited(); }
    Vector3 Place() const { return Things()[0]->GetWorldPos(); }
    /// Where it is after each step, until the element is over.
    std::vector<Vector3> Way(int longest = 60) {
        std::vector<Vector3> way;
        // At an eighth of a second a step, 60 steps bound a flight at 7.5 seconds. Two calls in a
        // row give two parts of one flight, and steps without an effect add no place.
        for (int i = 0; i < longest && !isOver; ++i) {
            Step();
            if (HasThing()) way.push_back(Place());
        }
        return way;
    }
    /// One of several flights in a test.
    void Again() {
        // The old element is destroyed first and told is cleared last, so whatever it reports at
        // its end does not count for the next flight. param and data->Loop keep their values.
        if (combine) combine->Destroy(true);
        combine = nullptr;
        isOver = false;
        data->Tracks.clear();
        data->FrameKeys.clear();
        told.clear();
    }
};

float Highest(const std::vector<Vector3>& way) {
    return std::ranges::max(way, {}, &Vector3::y).y;
}

TEST_F(FlightTest, EachKindArrivesAndHitsOnce) {
    // One place less is seen than the way has steps: 10 units at 8 a second take 10, so 9; at 4 a
    // second 20, so 19; to the gull and back to the keeper 20 again, so 19. At a WaveAngle of 90
    // the wave swings sideways and its height stays 0.
    const struct {
        const char* what;
        ElementTrackType kind;
        void (*wish)(FlyTrackData&);
        std::size_t steps;  ///< in which it is seen; 0 for a matter of chance
        float height;
    } cases[] = {
        {"straight", eFly, [](FlyTrackData&) {}, 9, 0},
        {"slowly", eFly, [](FlyTrackData& r) { dynamic_cast<BasicFlyTrackData&>(r).InitialSpeed = 4; }, 19, 0},
        {"ever faster", eFly,
         [](FlyTrackData& r) {
             dynamic_cast<BasicFlyTrackData&>(r).InitialSpeed = 2;
             dynamic_cast<BasicFlyTrackData&>(r).Acceleration = 8;
         },
         11, 0},
        {"at varying speed", eFlyVarySpeed, [](FlyTrackData&) {}, 9, 0},
        {"in a wave", eSplineFly, [](FlyTrackData&) {}, 9, 2},
        {"sideways", eSplineFly, [](FlyTrackData& r) { dynamic_cast<SplineFlyTrackData&>(r).WaveAngle = 90; }, 9, 0},
        {"thrown", eSplineFly3D, [](FlyTrackData& r) { dynamic_cast<BasicFlyTrackData&>(r).InitialSpeed = 8; }, 9,
         1.4f},
        {"in space", eLinerFly3D, [](FlyTrackData&) {}, 9, 0},
        {"through two", eThroughFly, [](FlyTrackData&) {}, 19, 0},
        {"after a circle", eSpecialFly, [](FlyTrackData&) {}, 0, 0},
        {"before a circle", eSpecialFly,
         [](FlyTrackData& r) { dynamic_cast<SpecialFlyTrackData&>(r).Order = SplineBlendMode::eLinerToSin; }, 0, 0},
    };
    param->TargetIds = {gull->GetDisplayHandle(), keeper->GetDisplayHandle()};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        Again();
        row.wish(Send<FlyTrackData>(row.kind));
        Play();
        const std::vector<Vector3> way = Way();
        ASSERT_FALSE(way.empty());
        EXPECT_TRUE(isOver);
        EXPECT_TRUE(row.steps == 0 || row.steps == way.size()) << way.size();
        EXPECT_NEAR(Highest(way), row.height, 0.1f);
        EXPECT_THAT(told, ElementsAre("hit 1", "end 1", "over"));
        EXPECT_THAT(Things(), IsEmpty());
    }
}

TEST_F(FlightTest, FollowsItsTargetOrFliesOn) {
    const struct {
        const char* what;
        void (*wish)(BasicFlyTrackData&, ElementCombineParam&);
        Vector3 last;  ///< where it is after two seconds, or at its end
    } cases[] = {
        {"follows", [](BasicFlyTrackData&, ElementCombineParam&) {}, {9, 0, 5}},
        {"flies on", [](BasicFlyTrackData& r, ElementCombineParam&) { r.FollowTarget = false; }, {15, 0, 0}},
        {"to a place", [](BasicFlyTrackData& r, ElementCombineParam&) { r.Mode = FlyPathKind::eSrc2Pos; }, {9, 0, 0}},
        {"thrown",
         [](BasicFlyTrackData&, ElementCombineParam& p) {
             p.UseFlyDirection = true, p.FlyDirection = {0, 0, 3};
         },
         {0, 0, 15}},
    };
    core::GameConfig::s_nGameType = core::eTerrainGame3D;
    for (const auto& row : cases) {
        Again();
        param->UseFlyDirection = false;
        gull->GetRootNode()->SetPos({10, 0, 0});
        row.wish(Send(), *param);
        Play();
        // Four steps, then the target jumps aside by 5, then 12 more: 16 steps or two seconds.
        // Flying on at one unit a step, it is near x = 15 and past the old target. The direction
        // {0, 0, 3} leads to about z = 15, so its length does not change the speed.
        std::vector<Vector3> way = Way(4);
        gull->GetRootNode()->SetPos({10, 0, 5});
        const std::vector<Vector3> rest = Way(12);
        EXPECT_LT(engine::Distance(rest.back(), row.last), 1.1f)
            << row.what << ' ' << rest.back().x << ' ' << rest.back().z;
    }
}

TEST_F(FlightTest, StaysWhereItHasArrived) {
    BasicFlyTrackData& shot = Send();
    // Half a second of lingering is 4 steps. The way to {11, 3, -1} is about 11.4 units long, so
    // 11 places in flight and 4 at the goal make 15, and the fourth from the end equals the last.
    shot.LingerTime = 0.5f;
    shot.TargetOffset = {0, 2, 1};
    shot.TargetBone = core::eBoneName::eWeapon_r;
    // One assignment gives the yaw to both param and the figure. Turned by 90 degrees, the
    // offset's z of 1 becomes x, hence 10 + 1; the 1 in y and the -1 in z are the bone's share.
    gull->SetDirection(param->TargetYaw = 90);
    Play();
    const std::vector<Vector3> way = Way();
    ASSERT_EQ(way.size(), 15u);
    EXPECT_LT(engine::Distance(way.back(), {10 + 1, 1 + 2, -1}), 1e-3f) << "beside his hand, as he stands";
    EXPECT_EQ(way[way.size() - 4], way.back());
    EXPECT_THAT(told, ElementsAre("hit 1", "end 1", "over"));
}

TEST_F(FlightTest, LooksToWhereItFliesAlsoAfterwards) {
    const struct {
        ElementTrackType kind;
        Vector3 way;
    } cases[] = {{eFly, {1, 0, 0}}, {eLinerFly3D, {0.6f, 0.8f, 0}}, {eSpecialFly, {1, 0, 0}}};
    // The slanted flight heads for x = 10 - 4 = 6 and y = 8, a way of length 10, hence its
    // direction {0.6, 0.8, 0}. The other two kinds must keep to the x axis.
    param->LinearFlyOffset = {-4, 8, 0};
    for (const auto& row : cases) {
        Again();
        Send<FlyTrackData>(row.kind).LingerTime = 0.5f;
        Play();
        for (int i = 0; i < 60 && !isOver; ++i) {
            Step();
            // The first half is left out because the special flight circles before it heads for
            // the target. The slanted one ends at x = 6 and so still passes this bound.
            if (!HasThing() || Place().x < 5) continue;
            const Vector3 looks = Things()[0]->GetNode()->GetTransform().Forward();
            EXPECT_LT(engine::Distance(looks, row.way), 0.2f) << static_cast<int>(row.kind) << " at " << Place().x;
        }
        EXPECT_TRUE(isOver);
    }
}

TEST_F(FlightTest, InFlatGamesItsUpperSideShowsTheWay) {
    core::GameConfig::s_nGameType = core::eGame2D;
    Send();
    Play();
    Way(6);
    ASSERT_TRUE(HasThing());
    EXPECT_LT(engine::Distance(Things()[0]->GetNode()->GetTransform().Up(), {1, 0, 0}), 0.01f);
}

TEST_F(FlightTest, EndsWithEitherFigure) {
    for (auto* figure : {&gull, &keeper}) {
        Again();
        Send();
        Play();
        Steps(4);
        ASSERT_TRUE(HasThing());
        Delete(**figure);
        Step();
        EXPECT_TRUE(isOver);
        EXPECT_THAT(told, ElementsAre("hit 1", "end 1", "over"));
        EXPECT_THAT(Things(), IsEmpty());
        // The second round needs a target again, and param has to name the handle of the new gull.
        if (figure == &gull) gull = MakeNow(kGull, {10, 0});
        param->TargetId = gull->GetDisplayHandle();
    }
}

TEST_F(FlightTest, ArrivesAlsoWhereItsEffectHasEndedItself) {
    Send(eSplineFly3D);
    Play();
    Steps(4);
    ASSERT_TRUE(HasThing());
    // No effect is left to carry the position, yet the flight must still report its hit within the
    // next 10 steps.
    engine::DestroyImmediate(Things()[0]->GetNode());
    Steps(10);
    EXPECT_THAT(told, ElementsAre("hit 1", "end 1", "over"));
}

TEST_F(FlightTest, EachRoundOfALoopStartsAfresh) {
    data->Loop = true;
    const struct {
        ElementTrackType kind;
        std::map<std::string, std::string, std::less<>> settings;
    } cases[] = {
        {eFly, {{"Acceleration", "8"}, {"LingerTime", "0.25"}}},
        {eFlyVarySpeed, {{"Acceleration", "8"}}},
        {eSplineFly, {{"Acceleration", "8"}}},
        {eSplineFly3D, {}},
        {eLinerFly3D, {{"Acceleration", "0.5"}}},
        {eThroughFly, {}},
    };
    param->TargetIds = {gull->GetDisplayHandle(), keeper->GetDisplayHandle()};
    for (const auto& row : cases) {
        Again();
        // Set takes out the entries it knows, so it gets a copy of the constant row, and an entry
        // left over is an unknown setting.
        auto settings = row.settings;
        Send<FlyTrackData>(row.kind).Set(settings);
        ASSERT_THAT(settings, IsEmpty());
        Play();
        std::vector<Vector3> rounds[2];
        // A round runs until something new is told, and the second follows without another Play.
        // Speed kept from the first round's Acceleration, for instance, would spread the second
        // round's places further apart.
        for (auto& round : rounds)
            for (const std::size_t hits = told.size(); told.size() == hits && round.size() < 40;) {
                Step();
                if (HasThing()) round.push_back(Place());
            }
        ASSERT_FALSE(rounds[0].empty());
        EXPECT_EQ(rounds[0], rounds[1]) << static_cast<int>(row.kind);
    }

    Again();
    // 56 steps are 7 seconds. Two circles of 3 seconds take 48 of them, so the second hit is still
    // ahead; without its circle the second round would have hit by then.
    Send<SpecialFlyTrackData>(eSpecialFly).CircleTime = 3;
    Play();
    Steps(7 * 8);
    EXPECT_EQ(std::ranges::count(told, "hit 1"), 1) << "it circles in the second round, too";
}

TEST_F(FlightTest, HopelessFlightsSaySoOnce) {
    core::LogLines log;
    const struct {
        ElementTrackType kind;
        void (*wish)(FlyTrackData&);
        const char* error;
    } cases[] = {
        {eSplineFly, [](FlyTrackData& r) { dynamic_cast<BasicFlyTrackData&>(r).InitialSpeed = 0; }, "无效飞行轨迹"},
        {eThroughFly, [](FlyTrackData&) {}, "数量为零"},
        {eFly, [](FlyTrackData& r) { r.ResId = 999; }, "999"},
    };
    for (const auto& row : cases) {
        Again();
        row.wish(Send<FlyTrackData>(row.kind));
        // Drops earlier lines. Ten steps follow and exactly one line is allowed, so an error
        // repeated in each step fails.
        log.Take();
        Play();
        Steps(10);
        EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(row.error)));
        EXPECT_FALSE(isOver);
    }
}

TEST_F(FlightTest, WhatHasNoSpeedOrNoWayArrives) {
    // The last row slows from 8 by 8 a second, so it stands still after 8 steps with 4 of its 10
    // units covered, and has to count as arrived then.
    const struct {
        const char* what;
        ElementTrackType kind;
        float speed, growth;
        Vector3 target;
        std::size_t longest;
    } cases[] = {
        {"thrown without speed", eSplineFly3D, 0, -9, {10, 0, 0}, 1},
        {"thrown at itself", eSplineFly3D, 9, -9, {}, 1},
        {"in a wave to itself", eSplineFly, 8, 0, {}, 1},
        {"stands still before it is there", eSplineFly, 8, -8, {10, 0, 0}, 9},
    };
    for (const auto& row : cases) {
        Again();
        BasicFlyTrackData& shot = Send<BasicFlyTrackData>(row.kind);
        shot.Mode = FlyPathKind::eSrc2Pos;
        shot.InitialSpeed = row.speed;
        shot.Acceleration = row.growth;
        param->TargetPos = row.target;
        Play();
        const std::vector<Vector3> way = Way();
        EXPECT_TRUE(isOver && way.size() <= row.longest) << row.what << ' ' << way.size();
        // Also catches a place that is not a number, since any comparison with NaN is false.
        for (const Vector3 place : way) EXPECT_LT(place.Magnitude(), 11) << row.what;
    }
}

TEST_F(FlightTest, KeysBendTheWayAndSetTheSpeed) {
    Send();
    KeysOfLast().Rotation.Keys = {{0, {0, 90, 0}}};
    Play();
    EXPECT_LT(engine::Distance(Way().back(), {0, 0, -10}), 1.1f);
    Again();
    Send<FlyVarySpeedTrackData>(eFlyVarySpeed);
    // The x of these keys serves as speed. Between them it grows by 0.5 a step, or 0.0625 in
    // length, so a tolerance of 0.07 lets the value be one step off. After the last key it stays
    // 6, and the tolerance can be narrow.
    KeysOfLast().Offset.Keys = {{0.25f, {2, 0, 0}}, {1.25f, {6, 0, 0}}};
    Play();
    const std::vector<Vector3> way = Way();
    EXPECT_NEAR(way[4].x - way[3].x, 4 * 0.125f, 0.07f) << "halfway between the keys";
    EXPECT_NEAR(way[14].x - way[13].x, 6 * 0.125f, 0.01f);
}

/// The order in which files hold the values, behind those that all kinds share.
TEST_F(FlightTest, FilesHoldTheFieldsInOrder) {
    const std::pair<ElementTrackType, const char*> cases[] = {
        {eFly, ";8;0;0;0;0;0;0;0;3;0;8;True;False;0;0;0;0;True"},
        {eSplineFly, ";8;0;0;0;0;0;0;0;3;0;8;True;False;0;0;0;0;True;2;1;1;0"},
        {eLinerFly3D, ";8;0;8;0;True;0;0;0;0;0;0;False;0;0;0;0;0;0;False;0;0;0;0;0;0;False;0;0;0;3"},
        {eSpecialFly, ";8;0;0;0;0;1;0;0.3;0.5;8;0;0.7;0;16;0;True;3;0"},
    };
    core::TextTokenStream shared;
    // Measures the front part that the kinds share, which is cut off by its length and not
    // compared.
    AttachBoneTrackData().SaveText(shared);
    for (const auto& [kind, expected] : cases) {
        core::TextTokenStream text;
        TrackData::Create(kind)->SaveText(text);
        EXPECT_EQ(text.Text().substr(shared.Text().size()), expected) << static_cast<int>(kind);
    }
}

}  // namespace
}  // namespace element
