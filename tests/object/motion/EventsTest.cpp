/*
 * Checks how figures play animations and how an event tree decides which one comes next. The first
 * tests play clips directly and wait for them to load. The fixture EventsTest then writes an event
 * file, loads it as a resource and sets a figure on tree 1, whose root is the idle event 20. Tests
 * pass events to it and read the current leaf and the list told, where a finished event leaves its
 * id and a broken-off one its negative id. The last tests cover missing clips and files cut short.
 */
#include <gmock/gmock.h>

#include "core/stream/QelmarStream.h"
#include "object/motion/AnimEventTable.h"
#include "object/motion/AnimationEventRes.h"
#include "object/registry/Figures.h"

namespace object {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(Figures, AnimationsPlayOnceTheyAreThere) {
    const std::shared_ptr<DisplayObject> keeper = MakeNow(kKeeper);
    const engine::Transform& arm = *keeper->GetRootNode()->GetNode()->GetTransform().Find("arm");
    // Each clip puts the arm at a height equal to the animation's number, so the height tells
    // which clip is really applied and not just asked for.
    auto height = [&] { return arm.LocalPosition().y; };
    ASSERT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(kStand); }));
    Step();
    EXPECT_EQ(height(), kStand);
    keeper->PlayAnim(kWalk, 0, false, 0);
    EXPECT_TRUE(keeper->IsPlayingAnim(kStand)) << "until the other clip is there";
    // Asks for the standing clip again while the walk is still loading. When the walk arrives, it
    // must not start after all.
    keeper->PlayAnim(kStand, 0, false, 0);
    ASSERT_TRUE(StepUntil([&] { return keeper->GetAnimRootNode()->GetClipStatus(kWalk) == 2; }));
    Steps(2);
    EXPECT_TRUE(keeper->IsPlayingAnim(kStand)) << "the latest wish wins";
    // The clip is there now, so a single step is enough for it to show.
    keeper->PlayAnim(kWalk, 0, false, 0);
    Step();
    EXPECT_EQ(height(), kWalk);

    EXPECT_THAT(keeper->GetNeededResID(), testing::IsSupersetOf({401, 421, 422}));

    keeper->SetAnimationRate(0.5f);
    keeper->SetAnimationPercent(kRing, 0.5f);
    ASSERT_TRUE(StepUntil([&] { return height() == kRing; }));
    EXPECT_EQ(keeper->GetAnimationRate(), 0.5f);
    // Playing from the start sets the speed of the state to 1, although the rate was 0.5 before.
    keeper->PlayAnimationFromStart(kWalk);
    EXPECT_EQ(keeper->GetAnimRootNode()->GetAnimation()->GetState("walk")->speed, 1);
    // A rate that is not a number must not reach the animation; it becomes 1.
    keeper->SetAnimationRate(std::numeric_limits<float>::quiet_NaN());
    EXPECT_EQ(keeper->GetAnimationRate(), 1);
    // Numbers below, at and far beyond the ends of the clip list must do no harm, and they give a
    // life time of 0.1.
    for (int animation : {-1, 0, 99, 1 << 30}) {
        keeper->PlayAnim(animation, 0, true, 0);
        EXPECT_EQ(keeper->GetAnimLifeTime(animation), 0.1f) << animation;
    }
}

TEST_F(Figures, ARiderMovesAlsoOnAMountThatCannot) {
    // The row for the mount's model lists no clips at all, and the rider must still play its own.
    TableOf<ObjectAnimResTable>()->AddInfo({.modelResId = 402, .desc = "", .animResIds = {}});
    const auto mount = MakeNow(kGull), rider = MakeNow(kKeeper);
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    rider->PlayAnim(kWalk, 0, true, 0);
    EXPECT_TRUE(StepUntil([&] { return rider->IsPlayingAnim(kWalk); }));
}

TEST_F(Figures, ATableSaysWhatEventsAreFor) {
    AnimEventTable events;
    // Four header lines come before the data, and the first column is for control, so the id 90 is
    // in the second.
    EXPECT_EQ(events.LoadFromText("控制列,a,b,c,d,e,f\n,a,b,c,d,e,f\n,int,int,string,int,int,string\n,,,,,,\n"
                                  ",90,1,3_4_x,5,6,greets\n"),
              core::CsvLoadResult::eNone);
    ASSERT_TRUE(events.GetRow(90));
    // The text "3_4_x" is split at the underscores, and the "x", which is no number, becomes 0.
    EXPECT_THAT(events.GetRow(90)->values, ElementsAre(3, 4, 0));
    EXPECT_EQ(events.GetRow(90)->debugInfo, "greets");
    // Loading the table also makes the event known to the registry, with no further call.
    EXPECT_TRUE(AnimationEventRegistry::IsEventRegistered(90));
}

/// Events: 20 stands, 21 walks, 22 rings and goes back, 23 is worth more than it, 24 and 25 ring and stay.
class EventsTest : public Figures {
protected:
    // The order matters: the events must be there before the figure is given tree 1, and the
    // figure must have reached event 20 before a test passes another. The uncompressed bytes are
    // kept for the test that cuts them short.
    EventsTest() {
        AnimEventFile file = MakeFile();
        core::QelmarStream stream;
        file.Transfer(stream);
        bytes = *stream.GetMemoryStream();
        Add(3, nullptr, "", resource::ResType::eAnimEvent);
        resource::s_files[table->GetResInfo(3)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
        events.Load({.id = 3});
        EXPECT_TRUE(StepUntil([&] { return events.IsThere(); }));
        keeper = MakeNow(kKeeper);
        keeper->SetUseAnimationEventTree(true, 1);
        Steps(2);
        EXPECT_TRUE(StepUntil([&] { return Current() == 20; }));
    }
    ~EventsTest() override { objects->ReleaseAll(); }
    static AnimEventFile MakeFile() {
        // With end mode 1 an event goes back to the root when its clip is over, with 2 it stays.
        // Reentry 0 lets an event that is current begin anew when it is passed again.
        auto define = [](int id, int animation, int priority, int endMode, int reentry = 1) {
            AnimationEventDef event;
            event.Id = id;
            event.Name = "event";
            event.NameNumber = id;
            event.AnimIds = {animation};
            event.Priority = priority;
            event.EndMode = endMode;
            event.ReentryMode = reentry;
            return event;
        };
        AnimEventFile file;
        file.states = {"on foot", "mounted"};
        file.definitions = {define(20, kStand, 1, 1), define(21, kWalk, 1, 1), define(22, kRing, 2, 1, 0),
                            define(23, kRing, 3, 0),  define(24, kRing, 2, 2), define(25, kRing, 2, 2, 0)};
        AnimTree tree;
        tree.Id = 1;
        tree.Name = "people";
        // One root for each of the two states, both with the same children: 20 on top and the five
        // others below it.
        tree.StateLeaves.resize(2);
        for (AnimEventLeaf& root : tree.StateLeaves) {
            root.EventId = 20;
            for (int id : {21, 22, 23, 24, 25}) root.Children.emplace_back().EventId = id;
        }
        file.trees = {tree};
        file.fadeTimes = {{1, 2, 0.5f}};
        return file;
    }
    // Gives 0 when the figure has no leaf yet; no event in the file has that id.
    int Current() const { return keeper->GetCurAniEventLeaf() ? keeper->GetCurAniEventLeaf()->EventId : 0; }
    // An event that runs to its end adds its id to told, one that is broken off adds the negative:
    // 22 or -22. The step of length 0 lets the event take effect without any time passing.
    void Pass(int eventId) {
        const auto event = AnimEventData::Take();
        event->EventId = eventId;
        event->Callback = [this, eventId](const engine::Value&, int) { told.push_back(eventId); };
        event->DoneCallback = [this, eventId](const engine::Value&, int) { told.push_back(-eventId); };
        keeper->PassEvent(event);
        Step(0);
    }

    core::Bytes bytes;
    resource::ResourceRef events;
    std::shared_ptr<DisplayObject> keeper;
    std::vector<int> told;
};

TEST_F(EventsTest, AnEventPlaysAndGoesBack) {
    Pass(22);
    EXPECT_EQ(Current(), 22);
    ASSERT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(kRing); }));
    // Four steps reach about the middle of the clip, where nothing may be told yet; six more pass
    // its end.
    Steps(4);
    EXPECT_THAT(told, IsEmpty());
    EXPECT_NEAR(keeper->GetAnimationProcess(), 0.5, 0.13);
    Steps(6);
    EXPECT_THAT(told, ElementsAre(22));
    EXPECT_EQ(Current(), 20);
    EXPECT_EQ(keeper->GetCurAnimId(), kStand);
}

TEST_F(EventsTest, WhoIdlesWithSeveralClipsPlaysThemAll) {
    // Changes a copy and registers it under the same id, so the definition that is in use is not
    // altered in place.
    auto idle = std::make_shared<AnimationEventDef>(*AnimationEventDef::Find(20));
    idle->AnimIds = {kRing, kWalk};  // the first one ends
    AnimationEventDef::Register(idle);
    keeper->SetAnimationPercent(kWalk, 0);  // brings the clip
    ASSERT_TRUE(StepUntil([&] { return keeper->GetAnimRootNode()->GetClipStatus(kWalk) == 2; }));
    // Playing 22 and coming back makes the figure enter event 20 again, now with the new list of
    // clips.
    Pass(22);
    ASSERT_TRUE(StepUntil([&] { return Current() == 22 && keeper->IsPlayingAnim(kRing); }));
    while (Current() == 22) Step();
    Steps(9);
    EXPECT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(kWalk); }));
}

TEST_F(EventsTest, OnlyWhatMayInterruptDoes) {
    Pass(22);
    // Event 21 has priority 1 and cannot break off 22, which has 2. Event 23 has 3, so it can, and
    // 22 then tells -22.
    Pass(21);
    EXPECT_EQ(Current(), 22) << "it is worth more";
    EXPECT_EQ(keeper->Get<AnimationEventFeature>()->GetEventLeafState(), 1);
    EXPECT_THAT(told, IsEmpty()) << "a refused event ends nothing";
    Pass(23);
    EXPECT_EQ(Current(), 23);
    EXPECT_THAT(told, ElementsAre(-22));
    Pass(99);
    EXPECT_EQ(Current(), 23) << "an unknown one";
}

TEST_F(EventsTest, OneThatStaysTellsOfItsEndOnce) {
    Pass(24);
    // Twenty steps go far beyond the end of the clip, so a second notice would show here.
    Steps(20);
    EXPECT_EQ(Current(), 24);
    EXPECT_THAT(told, ElementsAre(24));
    Pass(0);
    EXPECT_EQ(Current(), 20) << "0 begins anew";
}

TEST_F(EventsTest, OneThatBeginsAnewTellsOfItsEndAgain) {
    // The first round tells 25. Passing 25 again breaks off the one that stayed, which tells -25,
    // and the new one then runs to its end and tells 25.
    for (int i = 0; i < 2; ++i) {
        Pass(25);
        Steps(20);
        EXPECT_EQ(Current(), 25);
    }
    EXPECT_THAT(told, ElementsAre(25, -25, 25));
}

TEST_F(EventsTest, WhoFollowsAnotherGoesBackWithIt) {
    const std::shared_ptr<DisplayObject> other = MakeNow(kKeeper);
    other->SetUseAnimationEventTree(true, 1);
    ASSERT_TRUE(StepUntil([&] { return other->GetCurAniEventLeaf(); }));
    other->SetAnimationPercent(kRing, 0);  // brings the clip
    Pass(22);
    ASSERT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(kRing) && other->IsPlayingAnim(kRing); }));
    Steps(4);
    // The other figure was passed no event and only has the clip; taking over the leaf of the
    // keeper must come from this call.
    other->GetAnimRootNode()->SyncWith(*keeper->GetAnimRootNode());
    EXPECT_EQ(other->GetCurAniEventLeaf()->EventId, 22);
    Steps(2);
    EXPECT_EQ(other->GetCurAniEventLeaf()->EventId, 22);
    while (Current() == 22) Step();
    // Checked with no further step: when the keeper returns to the root, its follower has to be
    // there too.
    EXPECT_EQ(other->GetCurAniEventLeaf()->EventId, 20);
    EXPECT_TRUE(other->IsPlayingAnim(kStand));
}

TEST_F(EventsTest, ACallbackMayPassTheNextEventAndEndTheFigure) {
    const auto event = AnimEventData::Take();
    event->EventId = 22;
    // Runs while the player is ending the first event, and both starts a new one and deletes the
    // figure. The first has no DoneCallback, so the single -22 comes from the second, which the
    // deletion breaks off.
    event->Callback = [&](const engine::Value&, int) {
        Pass(22);
        objects->DeleteDisplayObject(keeper->GetDisplayHandle());
    };
    keeper->PassEvent(event);
    Steps(20);
    EXPECT_FALSE(objects->GetDisplayObject(keeper->GetDisplayHandle()));
    EXPECT_THAT(told, ElementsAre(-22));
}

TEST_F(EventsTest, WhoShallMoveFromTheBeginningAppearsWithItsAnimation) {
    TableOf<DisplayConfigTable>()->GetInfo(kGull)->animEventTreeId = 1;
    AddClip(431, kStand, "stand");  // its own, which comes after the model
    // The clip stands at place 1 of the list, and the 0 fills the place before it.
    TableOf<ObjectAnimResTable>()->AddInfo({.modelResId = 402, .desc = "", .animResIds = {0, 431}});
    DisplayRequest request;
    request.m_nDisplayId = kGull;
    request.m_bExtraFlag = true;
    const std::shared_ptr<DisplayObject> gull = objects->GetDisplayObject(objects->CreateDisplayObject(request));
    ASSERT_TRUE(StepUntil([&] { return gull->IsShowing(); }));
    // Asked right after the figure first shows, with no step between, so it must not appear before
    // its clip plays.
    EXPECT_TRUE(gull->IsPlayingAnim(kStand));
}

TEST_F(EventsTest, AMissingAnimationHidesNobody) {
    TableOf<DisplayConfigTable>()->GetInfo(kGull)->animEventTreeId = 1;
    Add(431, nullptr, "", resource::ResType::eAnim);  // without a file
    // Two cases: a clip that is listed but cannot be loaded, and no clip at all. In both the
    // figure must not wait for ever to be shown.
    for (const std::vector<int>& clips : {std::vector{0, 431}, {}}) {
        TableOf<ObjectAnimResTable>()->AddInfo({.modelResId = 402, .desc = "", .animResIds = clips});
        DisplayRequest request;
        request.m_nDisplayId = kGull;
        request.m_bExtraFlag = true;
        const std::shared_ptr<DisplayObject> gull = objects->GetDisplayObject(objects->CreateDisplayObject(request));
        EXPECT_TRUE(StepUntil([&] { return gull->IsShowing(); })) << clips.size();
    }
}

TEST_F(EventsTest, ABrokenFileLeavesTheEventsInUse) {
    const std::shared_ptr<const AnimTree> before = AnimTree::Find(1);
    // Cuts the file at 0, 7, 14 and so on up to its length. Each cut must throw, and the same tree
    // pointer afterwards shows that reading alone registers nothing.
    for (std::size_t length = 0; length < bytes.size(); length += 7) {
        core::QelmarStream stream(core::Bytes(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(length)));
        EXPECT_ANY_THROW(AnimEventFile().Transfer(stream)) << length;
    }
    EXPECT_EQ(AnimTree::Find(1), before);
    AnimEventFile again;
    core::QelmarStream stream(bytes);
    again.Transfer(stream);
    EXPECT_EQ(again.definitions[1].Name, "event");
    EXPECT_EQ(again.definitions[1].NameNumber, 21);
    // MakeFile gave the tree no state names; they come from the list of states in the file when it
    // is read.
    EXPECT_EQ(again.trees[0].StateNames[1], "mounted");
    // Installing happens only after a complete read. The figure runs on with the tree it already
    // holds and stays at event 20.
    std::move(again).Install();
    Steps(3);  // the player keeps its tree
    EXPECT_EQ(Current(), 20);
    EXPECT_EQ(AnimFadeTable::GetFadeTime(1, 2, 9), 0.5f);
}

}  // namespace
}  // namespace object
