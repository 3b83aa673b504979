/*
 * Checks how the display object service makes, limits, masks, picks, mounts and deletes figures,
 * one rule per test. The tests order figures through the fixture, run frames until a condition
 * holds, and then look at the figure, its node or what its handlers were told. StepUntil lets no
 * time pass while Step and Steps do, and many expectations rest on that: walking and waiting need
 * seconds, loading and mounting don't. The limit on complex objects and the visibility masks are
 * shared by the whole process and aren't put back by the fixture, so a test that sets them also
 * undoes them.
 */
#include <gmock/gmock.h>

#include "core/questions/SceneProxy.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "object/registry/EmptyDisplayObject.h"
#include "object/registry/Figures.h"
#include "render/lod/EffectLODCollectExt.h"
#include "resource/questions/FeatureTable.h"

namespace object {
namespace {

using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Figures, AFigureAppearsOnceItIsThere) {
    std::vector<std::string> told;
    DisplayHandlers handlers;
    handlers.onCreated = [&](DisplayObject& object, int value, const engine::Value& user) {
        // The text runs together the handle 1, the 7 that Make passes as value and the user data,
        // which gives "created 17user".
        told.push_back("created " + std::to_string(object.GetDisplayHandle()) + std::to_string(value) + user.AsText());
        EXPECT_TRUE(object.IsInited());
    };
    handlers.onDestroyed = [&](DisplayObject&) { told.push_back("over"); };
    const std::uint32_t handle = Make(kKeeper, handlers, {3, 4});
    ASSERT_EQ(handle, 1u);
    const std::shared_ptr<DisplayObject> keeper = objects->GetDisplayObject(handle);
    EXPECT_FALSE(keeper->IsShowing());
    ASSERT_TRUE(StepUntil([&] { return keeper->IsShowing(); }));
    EXPECT_THAT(told, ElementsAre("created 17user"));
    const engine::Node& node = *keeper->GetRootNode()->GetNode();
    EXPECT_EQ(node.name, "keeper");
    EXPECT_EQ(node.GetTransform().Position(), (Vector3{3, 0, 4}));
    EXPECT_TRUE(node.ActiveInHierarchy());
    EXPECT_EQ(objects->CountParts().AnimObjectNums, 1);

    // Deletion works in two parts: the handle and the node are gone at once, while onDestroyed is
    // called in the next frame. That is why told still has one entry until Step has run.
    objects->DeleteDisplayObject(handle);
    EXPECT_FALSE(objects->GetDisplayObject(handle));
    EXPECT_FALSE(node.ActiveInHierarchy());
    EXPECT_EQ(told.size(), 1u);
    Step();
    EXPECT_EQ(told.back(), "over");
    EXPECT_EQ(Make(kGull), handle) << "the handle is free again";
}

TEST_F(Figures, ACrowdAppearsOneByOne) {
    const auto first = MakeNow(kLampman);  // all files are there
    DisplayHandlers slow;
    // Pretends that making this figure has used up the loading time of the frame, so that time
    // holds the others back rather than the number of bodies.
    slow.onCreated = [](DisplayObject&, int, const engine::Value&) { core::GameConfig::s_fLoadTime = 1; };
    // The first pass runs with the budget of 1 and quick handlers. It ends by raising the budget
    // to 99, so in the second pass only the slow handler can keep the last figure waiting.
    for (const DisplayHandlers& handlers : {DisplayHandlers(), slow}) {
        std::vector<std::shared_ptr<DisplayObject>> crowd(12);
        for (auto& each : crowd) each = objects->GetDisplayObject(Make(kLampman, handlers));
        ASSERT_TRUE(StepUntil([&] { return crowd.front()->IsShowing(); }));
        EXPECT_FALSE(crowd.back()->IsInited()) << "the first one has waited for all bodies";
        // The last of twelve becomes important and overtakes the one ordered just before him, who
        // still has to appear later on.
        crowd.back()->SetImportantDisplayObject(true);
        ASSERT_TRUE(StepUntil([&] { return crowd.back()->IsShowing(); }));
        EXPECT_FALSE(crowd[10]->IsInited()) << "the player waits for his own figure";
        EXPECT_TRUE(StepUntil([&] { return crowd[10]->IsShowing(); }));
        core::QualityLevel::InstantiationBudget = 99;  // only their time holds the others up
    }
    core::QualityLevel::InstantiationBudget = 1;
    Step();
    std::vector<std::shared_ptr<DisplayObject>> players(12);
    // If all are important nobody can overtake, and the budget of 1 has to hold for them too;
    // otherwise twelve bodies would be made in one frame.
    for (auto& each : players) {
        each = objects->GetDisplayObject(Make(kLampman));
        each->SetImportantDisplayObject(true);
    }
    ASSERT_TRUE(StepUntil([&] { return players.front()->IsShowing(); }));
    EXPECT_FALSE(players.back()->IsInited()) << "also where all are important";
}

TEST_F(Figures, NobodyHearsOfDeletedFigures) {
    // With this budget, and the model already loaded for the walker, nothing but their deletion
    // keeps the sixty figures from appearing.
    core::QualityLevel::InstantiationBudget = 99;
    std::vector<std::uint32_t> told;
    DisplayHandlers handlers;
    handlers.onCreated = [&](DisplayObject& object, int, const engine::Value&) {
        told.push_back(object.GetDisplayHandle());
    };
    // 0 is no figure's handle, so in the list it can be told apart from a creation.
    handlers.onMoved = [&](Vector3, int, const engine::Value&) { told.push_back(0); };
    const std::shared_ptr<DisplayObject> walker = MakeNow(kKeeper);
    for (int i = 0; i < 60; ++i) Make(kKeeper, handlers);
    // The walker has handle 1, so the sixty have 2 to 61. Each is sent 0.1 away at speed 1, which
    // would be over within the first step of 0.125 seconds, and is deleted before any frame runs.
    for (std::uint32_t handle = 2; handle <= 61; ++handle) {
        objects->GetDisplayObject(handle)->MoveTo({0, 0, 0.1f}, 1);
        objects->DeleteDisplayObject(handle);
    }
    Steps(20);  // they end a few at a time
    EXPECT_THAT(told, testing::IsEmpty());
}

TEST_F(Figures, AFigureMayAppearLater) {
    const std::shared_ptr<DisplayObject> keeper = MakeNow(kKeeper);
    Steps(20);
    // The 1000 are thousandths of a second: after 7 steps 0.875 seconds have passed and the node
    // is still off, after 10 steps it is 1.25 and the node is on.
    keeper->GetRootNode()->StartDelayedShow(1000, 1000);
    Steps(7);
    EXPECT_FALSE(keeper->GetRootNode()->IsActive());
    Steps(3);
    EXPECT_TRUE(keeper->GetRootNode()->IsActive());
}

TEST_F(Figures, UnknownFiguresCostNoHandle) {
    core::LogLines log;
    // Three orders fail and the ghosts still get 1 to 5, so a refused order uses up no handle.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Make(77), 0u);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("error displayid---77")));
    std::vector<std::uint32_t> handles;
    for (int i = 0; i < 5; ++i) handles.push_back(Make(kGhost));
    EXPECT_THAT(handles, ElementsAre(1, 2, 3, 4, 5));
    objects->DeleteDisplayObject(5);
    objects->DeleteDisplayObject(3);
    // The second deletion of 3 must only be logged. If it freed the handle again, the next two
    // figures would both get 3 instead of 3 and 5.
    objects->DeleteDisplayObject(3);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("DeleteDisplay not exist : 3")));
    EXPECT_EQ(Make(kGhost), 3u);
    EXPECT_EQ(Make(kGhost), 5u);
    // 0 and the maximum lie just outside the handles that can be given out, and asking for them
    // gives null.
    EXPECT_FALSE(objects->GetDisplayObject(0));
    EXPECT_FALSE(objects->GetDisplayObject(DisplayObjectManager::kMaxDisplayObjects));
    Steps(5);  // without a file nothing comes, and nothing breaks
    EXPECT_TRUE(objects->GetDisplayObject(1)->GetRootNode()->HasFailed());
}

TEST_F(Figures, TheLimitHidesTheNewestUntilThereIsRoom) {
    // The first two fill the limit. The third is still loaded and made, but shielded, which is why
    // the test waits for bShield and not for IsShowing.
    core::QualityLevel::MaxShowComplexObjectNum.current = 2;
    const auto first = MakeNow(kKeeper), second = MakeNow(kKeeper);
    const auto third = objects->GetDisplayObject(Make(kGull));
    ASSERT_TRUE(StepUntil([&] { return third->bShield(); }));
    EXPECT_FALSE(third->IsShowing());
    EXPECT_EQ(objects->ShieldCount(), 1);

    // No frame runs from here to the deletion: importance and the kind of world take effect inside
    // the setters, in both directions.
    third->SetImportantDisplayObject(true);
    EXPECT_TRUE(third->IsShowing());
    third->SetImportantDisplayObject(false);
    EXPECT_FALSE(third->IsShowing());
    third->SetWorldType(core::WorldType::eUIWorld);
    EXPECT_TRUE(third->IsShowing()) << "the limit is for the true world";
    third->SetWorldType(core::WorldType::eTrueWorld);
    EXPECT_FALSE(third->IsShowing());

    objects->DeleteDisplayObject(first->GetDisplayHandle());
    // Room is given away with a delay: 2 seconds after the deletion the third is still hidden,
    // after 4 he is seen.
    Step(2);
    EXPECT_FALSE(third->IsShowing()) << "not right after a deletion";
    Step(2);
    EXPECT_TRUE(third->IsShowing());
    EXPECT_EQ(objects->ShieldCount(), 0);
    EXPECT_THAT(objects->CollectDebugInfo(), HasSubstr("复杂对象：2 / 2 , 屏蔽：0"));
    // The limit outlives the fixture, so it has to be raised again for the tests that follow.
    core::QualityLevel::MaxShowComplexObjectNum.current = 120;
}

TEST_F(Figures, WhatChangesWhileItIsHiddenComesBack) {
    core::QualityLevel::MaxShowComplexObjectNum.current = 1;
    // The first takes the only place, so both the rider and his mount are shielded while he is
    // being seated.
    const auto first = MakeNow(kKeeper), rider = objects->GetDisplayObject(Make(kKeeper));
    const auto mount = objects->GetDisplayObject(Make(kGull));
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return mount->bShield() && rider->GetRootNode()->HasParent() && rider->bShield(); }));
    objects->DeleteDisplayObject(first->GetDisplayHandle());
    // Getting off looks at the limit anew, so the rider takes the free place at once, without the
    // delay that a waiting figure has after a deletion.
    mount->RemoveRefObject(rider);
    EXPECT_TRUE(rider->IsShowing()) << "there is room for one";

    // The change of model starts while the mount is still shielded. StepUntil lets no time pass,
    // so the mount has to come back through its new model and not because a delay has run out.
    mount->ChangeModel(kKeeper);
    objects->DeleteDisplayObject(rider->GetDisplayHandle());
    EXPECT_TRUE(StepUntil([&] { return mount->IsShowing(); }));
    core::QualityLevel::MaxShowComplexObjectNum.current = 120;
}

TEST_F(Figures, MasksHideFiguresAndShowThemAgain) {
    const auto first = MakeNow(kKeeper), second = MakeNow(kKeeper);
    for (const auto& each : {first, second}) each->SetROVMask(4);
    // Of the figures with mask 4 one may be seen, and the first one made gets the place.
    core::RenderObjectVisiableMask::SetROVCount(4, 1);
    Step();
    EXPECT_TRUE(first->IsShowing());
    EXPECT_FALSE(second->IsShowing());
    second->SetROVMask(0);
    Step();
    EXPECT_TRUE(second->IsShowing()) << "it has no mask any more";
    second->SetROVMask(4);
    // The first is now hidden by his owner. Neither the mask's count nor its removal below may
    // bring him back.
    first->SetVisible(false);
    Step();
    EXPECT_FALSE(first->IsShowing()) << "nobody shows it but its owner";
    core::RenderObjectVisiableMask::DelROVCount(4);
    Step();
    EXPECT_TRUE(second->IsShowing());
}

TEST_F(Figures, WhatAMaskedFigureCarriesIsMaskedToo) {
    const auto mount = MakeNow(kKeeper), lampman = MakeNow(kLampman);
    const auto items = lampman->GetAttachFeature()->GetAttachedList(core::eBoneName::eWeapon_r);
    // The reference stays good because items keeps its own share in the attached things until the
    // test ends.
    const MoveObjectWrapper& lantern = *items.at(0)->Wrapper();
    for (const auto& each : {mount, lampman}) each->SetROVMask(4);
    core::RenderObjectVisiableMask::SetROVCount(4, 1);
    Step();
    // Switching him off and on again must not slip him past the mask, and the lantern has to
    // follow him.
    lampman->SetVisible(false);
    lampman->SetVisible(true);
    EXPECT_FALSE(lampman->IsShowing() || lantern.IsShowing());
    // On the mount he no longer counts by himself: he is seen as part of the one figure that mask
    // 4 still allows.
    mount->AddRefObject(lampman, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return lampman->GetRootNode()->HasParent(); }));
    EXPECT_TRUE(lampman->IsShowing() && lantern.IsShowing()) << "as what he rides on";
    core::RenderObjectVisiableMask::DelROVCount(4);

    // Now the mask bits are set and the mount has no mask. The rider's own mask is still 4 and
    // hides him, although what he sits on is visible.
    mount->SetROVMask(0);
    core::RenderObjectVisiableMask::SetMaskBits(4);
    Step();
    EXPECT_FALSE(lampman->IsShowing() || lantern.IsShowing()) << "though he rides on one that is seen";
    lampman->AttachByInfo(DisplayAttachInfo::Create(core::eBoneName::eWeapon_l, kLantern));
    // The last argument gives this lantern a mask of its own, so it is hidden on a mount that is
    // seen. The one above has no mask and is hidden because of its owner.
    mount->AttachByInfo(DisplayAttachInfo::Create(core::eBoneName::eWeapon_l, kLantern, false, 4));
    const auto own = lampman->GetAttachFeature()->GetAttachedList(core::eBoneName::eWeapon_l).at(0);
    const auto masked = mount->GetAttachFeature()->GetAttachedList(core::eBoneName::eWeapon_l).at(0);
    ASSERT_TRUE(StepUntil([&] { return own->IsAttached() && masked->IsAttached(); }));
    EXPECT_FALSE(own->Wrapper()->IsShowing() || masked->Wrapper()->IsShowing()) << "what they get meanwhile";
    // The masks change places: the mount is now hidden by its mask, and the rider, who has none
    // any more, has to vanish with it.
    mount->SetROVMask(4);
    lampman->SetROVMask(0);
    Step();
    EXPECT_FALSE(lampman->IsShowing()) << "he would float";
    core::RenderObjectVisiableMask::ClearMaskBits(4);
    Step();
    EXPECT_TRUE(own->Wrapper()->IsShowing() && masked->Wrapper()->IsShowing());
    EXPECT_TRUE(lampman->IsShowing() && lantern.IsShowing());
}

TEST_F(Figures, WhatTheLimitHasHiddenIsSeenInAnotherShape) {
    const auto keeper = MakeNow(kKeeper);
    core::QualityLevel::MaxShowComplexObjectNum.current = 1;
    const auto gull = objects->GetDisplayObject(Make(kGull));
    gull->AttachByInfo(DisplayAttachInfo::Create(core::eBoneName::eWeapon_r, kLantern));
    ASSERT_TRUE(StepUntil([&] { return gull->bShield(); }));
    // Raising the limit shows nobody by itself. The new model is what gets checked against it, and
    // the lantern has to come back along with the figure.
    core::QualityLevel::MaxShowComplexObjectNum.current = 120;
    gull->ChangeModel(kKeeper);
    ASSERT_TRUE(StepUntil([&] { return gull->IsShowing(); }));
    EXPECT_TRUE(gull->GetAttachFeature()->GetAttachedList(core::eBoneName::eWeapon_r).at(0)->Wrapper()->IsShowing());
}

TEST_F(Figures, TheHeaviestUnderTheFingerIsPicked) {
    // Without a camera the ray starts at the origin and goes forward.
    const auto near = MakeNow(kKeeper, {0, 3}), far = MakeNow(kKeeper, {0, 9}), beside = MakeNow(kGull, {5, 3});
    // The handles are 1, 2 and 3, so the results are 10, 20 and 30. The ray runs along z at x = 0
    // and meets the boxes around z = 3 and z = 9, while the one beside it spans x from 4.5 to 5.5.
    for (const auto& each : {near, far, beside})
        each->SetPickResultObj(static_cast<int>(each->GetDisplayHandle()) * 10);
    objects->Pick(core::WorldType::eTrueWorld, {});
    // Both that were hit weigh the same, so the nearer one is taken.
    EXPECT_EQ(objects->GetPickedHandle(), near->GetDisplayHandle());
    EXPECT_EQ(objects->GetPickedObject(), engine::Value(10));
    EXPECT_EQ(objects->GetLastPickResult().m_items.size(), 2u);
    far->SetPickWeight(30);
    // PickAt only answers, while Pick also remembers: the stored result remains 10 although the
    // heavier one behind wins now.
    EXPECT_EQ(objects->PickAt(core::WorldType::eTrueWorld, {}), engine::Value(20));
    EXPECT_EQ(objects->GetPickedObject(), engine::Value(10)) << "as it was";
    far->ChangeModel(kGull);
    ASSERT_TRUE(StepUntil([&] { return far->IsShowing(); }));
    EXPECT_EQ(objects->PickAt(core::WorldType::eTrueWorld, {}), engine::Value(20)) << "also as another model";
    // One way of being left out for each of the two: the far one can't be picked at all, the near
    // one is in another world. A pick that meets nobody has to clear the earlier result.
    far->SetCanPick(false);
    near->SetWorldType(core::WorldType::eUIWorld);
    objects->Pick(core::WorldType::eTrueWorld, {});
    EXPECT_EQ(objects->GetPickedHandle(), 0u);
    EXPECT_TRUE(objects->GetPickedObject().IsNone());
}

TEST_F(Figures, EffectsAreThinnedOutForThoseWhoWantIt) {
    auto collector = [](const DisplayObject& object) {
        return object.GetRootNode()->GetNode()->GetComponent<render::EffectLODCollectExt>();
    };
    const auto keeper = MakeNow(kKeeper);
    keeper->SetUseEffectLod(true);
    EXPECT_TRUE(collector(*keeper));
    // The step lets the old figure end completely, so that the next keeper could get the same
    // node. The collector must not come with it.
    objects->DeleteDisplayObject(keeper->GetDisplayHandle());
    Step();
    EXPECT_FALSE(collector(*MakeNow(kKeeper)));
}

TEST_F(Figures, TheNextFigureIsNotThePlayersOwn) {
    const auto own = MakeNow(kKeeper);
    // The service remembers the player's figure by its handle. The next figure gets the freed
    // handle, so if it weren't cleared on deletion a stranger would become the player's own.
    objects->SetVIPObject(own->GetDisplayHandle());
    EXPECT_TRUE(own->IsVIP());
    objects->DeleteDisplayObject(own->GetDisplayHandle());
    EXPECT_EQ(objects->GetVIPObject(), 0u);
    EXPECT_FALSE(MakeNow(kKeeper)->IsVIP());
}

/// Ground that rises to the right.
struct Slope : core::NoScene {
    // A height of x / 2 puts a figure at x = 8 on 4, the number that recurs in the places expected
    // below.
    float GetHeight(core::WorldType, float x, float) const override { return x / 2; }
    void MoveFocus(float x, float z) override { focus = {x, z}; }
    // The path is a straight line that begins where the caller says the figure stands, so a test
    // can see that start in the path it gets back.
    bool FindPath(float x, float z, float toX, float toZ, std::vector<Vector3>& path) override {
        path = {{x, 0, z}, {toX, 0, toZ}};
        return true;
    }
    engine::Vector2 focus;
    // Offers this scene to the code under test for as long as the Slope lives, so a test has to
    // make it before the figures that shall stand on it.
    core::Provided<core::SceneProxy> provided{*this};
};

TEST_F(Figures, ARiderIsSeenWhereHisMountStandsAndGetsOffThere) {
    Slope slope;
    const auto mount = MakeNow(kGull, {8, 3}), rider = MakeNow(kKeeper, {1, 1});
    const auto place = [&] { return rider->GetRootNode()->GetNode()->GetTransform().Position(); };
    const auto isNear = [](Vector3 a, Vector3 b) { return engine::Distance(a, b) < 0.001f; };
    // The focus follows the player's figure, and while he rides it follows the place of his mount,
    // as the checks of slope.focus show.
    objects->SetVIPObject(rider->GetDisplayHandle());
    Step();
    EXPECT_EQ(slope.focus, (engine::Vector2{1, 1}));
    mount->SetDirection(90);
    mount->AddRefObject(rider, core::eBoneName::eWeapon_r);  // a high seat at its right
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    Step();
    EXPECT_EQ(slope.focus, (engine::Vector2{8, 3}));
    // The mount stands at {8, 4, 3} and is turned by 90 degrees, which takes the seat at {1, 1, 0}
    // to {0, 1, -1}. Together that makes {8, 5, 2}.
    EXPECT_TRUE(isNear(place(), {8, 5, 2})) << "in his seat";

    mount->ChangeModel(kKeeper);
    Step(0);
    // While the mount has no body the rider stands on the ground below his seat, at x = 8 and z =
    // 2, and the focus goes there.
    EXPECT_TRUE(isNear({slope.focus.x, 0, slope.focus.y}, {8, 0, 2})) << "there is no mount for a moment";
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    rider->ChangeModel(kGull);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    // The node is moved behind the service's back. Getting off must use the seat it knows about,
    // so he lands at {8, 4, 2} and not near {500, 0, 500}.
    rider->GetRootNode()->GetNode()->GetTransform().SetPosition({500, 0, 500});  // as cut-scenes do
    objects->DeleteDisplayObject(mount->GetDisplayHandle());
    EXPECT_TRUE(isNear(place(), {8, 4, 2})) << "on the ground";
    // He never turned himself; the direction is the one his mount had.
    EXPECT_NEAR(rider->GetDirection(), 90, 0.01f);
}

TEST_F(Figures, WhoMountsWhileWalkingSitsStill) {
    std::vector<Vector3> ends;
    DisplayHandlers handlers;
    handlers.onMoved = [&](Vector3 place, int, const engine::Value&) { ends.push_back(place); };
    const auto mount = MakeNow(kGull, {8, 3});
    for (bool hasPath : {false, true}) {
        ends.clear();
        const auto rider = objects->GetDisplayObject(Make(kKeeper, handlers, {1, 1}));
        ASSERT_TRUE(StepUntil([&] { return rider->IsShowing(); }));
        // MoveTo returns nothing, and both sides of ?: need the same type, hence the cast to void.
        hasPath ? (void)rider->GotoPath({{9, 0, 1}}, 1, 1) : rider->MoveTo({9, 0, 1}, 1);
        Steps(2);
        // After two steps he has gone about a quarter of the eight units. Mounting ends the walk
        // and reports the place reached, once, so that whoever waits for the end isn't left
        // waiting.
        mount->AddRefObject(rider, core::eBoneName::eWeapon_r);
        Steps(6);
        ASSERT_EQ(ends.size(), 1u) << "scripts may wait for it";
        EXPECT_EQ(ends[0].z, 1);
        EXPECT_GT(ends[0].x, 1);
        // In the seat his place and angles count from the seat, so whatever was left from walking
        // would shift him out of it.
        EXPECT_EQ(rider->GetInfo()->m_pos, Vector3());
        EXPECT_EQ(rider->GetEulerXYZ(), Vector3());
        objects->DeleteDisplayObject(rider->GetDisplayHandle());
    }
}

/// Adds the figure's name where it hears that it has arrived.
DisplayHandlers Arrivals(std::string& told, char name) {
    DisplayHandlers handlers;
    // The string is held by reference and the letter by value, so the string has to be there as
    // long as a figure may arrive.
    handlers.onMoved = [&told, name](Vector3, int, const engine::Value&) { told += name; };
    return handlers;
}

TEST_F(Figures, AMountCarriesItsRiderWhereHeIsSent) {
    Slope slope;
    std::string told;
    const auto mount = objects->GetDisplayObject(Make(kGull, Arrivals(told, 'm'), {8, 3}));
    const auto rider = objects->GetDisplayObject(Make(kKeeper, Arrivals(told, 'r')));
    const auto isAt = [](const DisplayObject& figure, float z) {
        return engine::Distance(figure.GetMapPlace(), {8, 4, z}) < 0.01f;
    };
    // This move is replaced before it ends and must not be heard of: after all the steps told
    // holds a single r.
    rider->MoveTo({8, 0, 1}, 1);
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    rider->Go({8, 0, 7}, 4, 0);  // before he sits there
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    // The mount has 4 units to go at speed 4, which takes 8 of these 12 steps. The order was given
    // before the rider sat, so it has to be passed on when he does.
    Steps(12);
    EXPECT_TRUE(isAt(*mount, 7));
    EXPECT_EQ(std::exchange(told, ""), "r");
    // Each of the three ways to send a rider is tried over a distance of 2, which takes 4 of the 8
    // steps. Orders 2 and 3 are given just after the mount or the rider has changed its model, so
    // they have to last until he sits again.
    for (const int order : {1, 2, 3}) {
        const float goal = order == 2 ? 3 : 5;
        if (order == 2) mount->ChangeModel(kLampman);
        if (order == 3) rider->ChangeModel(kGull);
        if (order == 1) rider->MoveTo({8, 0, goal}, 4);
        if (order == 2) rider->Go({8, 0, goal}, 4, 0);
        if (order == 3) rider->GotoPath({{8, 0, 4}, {8, 0, goal}}, 4, 0);
        ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
        Steps(8);
        EXPECT_TRUE(isAt(*mount, goal)) << order;
        EXPECT_EQ(rider->GetInfo()->m_pos, Vector3()) << "in the saddle";
        // Reading told also empties it, so each round counts its own arrivals. The r shows that
        // the rider hears of it, not the mount that did the walking.
        EXPECT_EQ(std::exchange(told, ""), "r");
    }
    mount->MoveTo({8, 0, 3}, 4);
    // Stopping the rider ends what he ordered, but not a move that the mount was given directly.
    rider->StopMove();
    Steps(8);
    EXPECT_EQ(std::exchange(told, ""), "m") << "it was sent by itself";

    // From 3 the mount reaches 4 before its model changes and 5 afterwards, since the clock stands
    // still during the wait. Then he gets off and walks from 5 to 9, and hears of his arrival
    // once.
    rider->Go({8, 0, 9}, 4, 0);
    Steps(2);
    mount->ChangeModel(kGull);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    Steps(2);
    mount->RemoveRefObject(rider);
    Steps(12);
    EXPECT_TRUE(isAt(*mount, 5));
    EXPECT_TRUE(isAt(*rider, 9)) << "the rest on foot";
    EXPECT_EQ(told, "r");
}

TEST_F(Figures, WhoSitsOnARiderGetsThereToo) {
    Slope slope;
    std::string told;
    const auto make = [&](char name) { return objects->GetDisplayObject(Make(kGull, Arrivals(told, name), {8, 3})); };
    const auto boat = make('b'), horse = make('h'), rider = make('r');
    const auto seat = [&](DisplayObject& mount, const std::shared_ptr<DisplayObject>& other) {
        mount.AddRefObject(other, core::eBoneName::eRide_link);
        EXPECT_TRUE(StepUntil([&] { return other->GetRootNode()->HasParent(); }));
    };
    // The rider goes on the horse, and later the horse on the boat, so an order to the rider has
    // to find its way down through two seats.
    seat(*horse, rider);
    rider->Go({8, 0, 9}, 4, 0);
    Steps(2);
    // Once the horse sits on the boat it can't walk, so the move it had from its rider ends early
    // and the rider is told.
    seat(*boat, horse);
    EXPECT_EQ(std::exchange(told, ""), "r") << "his horse stands still";

    rider->Go({8, 0, 9}, 4, 0);
    // Half a second at speed 4 covers 2 units on the boat. The horse then leaves it and carries
    // its rider the remaining 4, which fit into 12 steps, with one arrival at the end.
    Steps(4);
    boat->RemoveRefObject(horse);
    Steps(12);
    EXPECT_NEAR(rider->GetMapPlace().z, 9, 0.01f);
    EXPECT_EQ(told, "r");
}

TEST_F(Figures, ARiderWhoGetsOffIsSeenAndGoesWhereHeWasSent) {
    Slope slope;
    const auto mount = MakeNow(kGull, {8, 3}), rider = MakeNow(kKeeper);
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    // The wait ends as soon as the rider has a seat again, which is before the new mount with its
    // lantern is ready to be seen. He stays hidden with it.
    mount->ChangeModel(kLampman);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    EXPECT_FALSE(rider->IsShowing()) << "the mount isn't complete";
    for (const bool isStraight : {true, false}) {
        if (isStraight)
            rider->MoveTo({8, 0, 6}, 1);
        else
            EXPECT_NEAR(rider->Go({8, 0, 6}, 1, 0).at(0).x, 8, 0.1f) << "from where he sits";
        // He is sent off while still seated and then dismounts. He has to be visible at once,
        // though the mount isn't yet, and after one step he may be only an eighth of a unit away
        // from it.
        mount->RemoveRefObject(rider);
        EXPECT_TRUE(rider->IsShowing());
        Step();
        EXPECT_LT(engine::Distance(rider->GetMapPlace(), {8, 4, 3}), 0.2f);
        rider->StopMove();
        mount->AddRefObject(rider, core::eBoneName::eRide_link);
        ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    }
}

TEST_F(Figures, ARiderIsHiddenWithHisMountOnlyWhileHeRides) {
    const auto mount = MakeNow(kGull), rider = MakeNow(kKeeper);
    using Set = void (DisplayObject::*)(bool);
    // Eight combinations: which of the two switches is used, whether the mount is hidden before or
    // after mounting, and whether the rider is hidden by himself too.
    for (const Set set : {Set(&DisplayObject::SetShow), Set(&DisplayObject::SetVisible)})
        for (const bool ridesFirst : {true, false})
            for (const bool isHiddenItself : {false, true}) {
                if (!ridesFirst) (mount.get()->*set)(false);
                mount->AddRefObject(rider, core::eBoneName::eRide_link);
                ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
                (mount.get()->*set)(false);
                EXPECT_FALSE(rider->IsShowing());
                // His own switch must be kept apart from what the mount does to him, for it alone
                // decides how he looks once he is off.
                if (isHiddenItself) (rider.get()->*set)(false);
                const auto copy =
                    objects->GetDisplayObject(objects->CloneDisplayObject(rider->GetDisplayHandle(), false));
                ASSERT_TRUE(StepUntil([&] { return copy->IsInited(); }));
                Step();
                // EXPECT_NE on two bools asks for opposites: the copy is seen exactly when the
                // rider didn't hide himself, whatever the mount does.
                EXPECT_NE(copy->IsShowing(), isHiddenItself) << "a copy rides nobody";
                mount->RemoveRefObject(rider);
                EXPECT_NE(rider->IsShowing(), isHiddenItself);
                (rider.get()->*set)(true);
                (mount.get()->*set)(true);
            }
}

TEST_F(Figures, ARiderIsSeenThoughHisMountCantBe) {
    const auto mount = MakeNow(kGull), rider = MakeNow(kKeeper);
    const auto isSeen = [&] { return rider->IsShowing() && rider->GetRootNode()->GetNode()->ActiveInHierarchy(); };
    // With true as the last argument a figure of its own is attached, with its own root node, in
    // place of a plain thing.
    mount->AttachByInfo(DisplayAttachInfo::Create(core::eBoneName::eWeapon_r, kGull, true));
    const auto wings = mount->GetAttachFeature()->GetAnimatedPart(core::eBoneName::eWeapon_r);
    ASSERT_TRUE(StepUntil([&] { return wings->GetRootNode()->HasParent(); }));
    mount->AddRefObject(rider, core::eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    mount->SetShield(true);
    // The ghost has no file, so the mount will never have a body again. The rider can't wait for
    // it and has to stand on his own feet.
    mount->ChangeModel(kGhost);
    // Two units at speed 4 take half a second, so he arrives within the 8 steps, provided that the
    // order doesn't wait for the lost mount.
    rider->GotoPath({{2, 0, 0}}, 4, 0);
    EXPECT_TRUE(StepUntil(isSeen));
    Steps(8);
    EXPECT_EQ(rider->GetMapPlace().x, 2) << "on foot";
    EXPECT_FALSE(wings->GetRootNode()->IsActive()) << "a part is nothing without the whole";
    rider->ChangeModel(kGull);
    EXPECT_TRUE(StepUntil(isSeen)) << "in another shape";
}

TEST_F(Figures, WhatStandsOnTheGroundStaysOnIt) {
    Slope slope;
    const auto keeper = MakeNow(kKeeper, {2, 0});
    Vector3 place;
    // The comma runs the steps from left to right: set x and z, read the place back, and return
    // the height that came out.
    const auto heightAt = [&](float x) { return keeper->SetPos(x, 5), keeper->GetPosValue(place), place.y; };
    EXPECT_EQ(heightAt(6), 3);
    // Once a height is given it stays: at x = 4 the ground would be 2, but the figure keeps its
    // 20.
    keeper->SetPosXYZ({6, 20, 5});
    EXPECT_EQ(heightAt(4), 20) << "it has a height of its own";

    keeper->SetPhysicsEnabled(false);
    const auto copy = objects->GetDisplayObject(objects->CloneDisplayObject(keeper->GetDisplayHandle(), false));
    keeper->ChangeModel(kGull);
    Steps(5);
    for (const auto& each : {keeper, copy}) {
        each->GetPosValue(place);
        EXPECT_EQ(place.y, 20);
        // The ray at x = 4 and height 21 would go right through a box that stands on 20 and is 2
        // high. It misses since physics is off, and both the copy and the new model have to
        // remember that.
        EXPECT_FALSE(each->PickByRay({{4, 21, 0}, {0, 0, 1}}));
    }
}

TEST_F(Figures, CutScenesEndTheirOwnFiguresAlone) {
    const auto borrowed = MakeNow(kKeeper), keeper = MakeNow(kKeeper);
    DisplayRequest gull;
    gull.m_nDisplayId = kGull;
    auto make = [&](std::uint32_t handle) {
        // These figures are made and started without the service, which learns of them only when
        // they are registered under a handle chosen here.
        const auto role = MakeDisplayObject(
            DisplayObjectKind::eObject3D, {.handle = handle, .info = objects->BuildDisplayInfo(gull), .handlers = {}});
        EXPECT_TRUE(role->Start());
        return role;
    };
    const auto role = make(40), lost = make(41);
    EXPECT_TRUE(objects->RegisterCutSceneObject(role, 40, false));
    EXPECT_TRUE(objects->RegisterCutSceneObject(lost, 41, false));
    EXPECT_TRUE(objects->RegisterCutSceneObject(borrowed, borrowed->GetDisplayHandle(), true));
    // The handle belongs to the keeper, and registering must fail rather than push him out.
    EXPECT_FALSE(objects->RegisterCutSceneObject(role, keeper->GetDisplayHandle(), true)) << "somebody has it";
    EXPECT_EQ(objects->GetDisplayObject(40), role);
    ASSERT_TRUE(StepUntil([&] { return role->IsShowing(); }));
    EXPECT_EQ(role->GetRootNode()->GetNode()->layer, 17);

    // Handles freed last are given out first, so the new figure gets 41, a handle the cut-scene
    // had used.
    objects->DeleteDisplayObject(41);
    const std::uint32_t next = Make(kKeeper);
    EXPECT_EQ(next, 41u);
    // Of the four figures left, the role and the borrowed one go. Deleting by the remembered 41
    // alone would also hit the new figure, who has nothing to do with the cut-scene.
    objects->DeleteCutSceneObjects();
    EXPECT_EQ(objects->DisplayObjectTskNums(), 2) << "the keeper, and the one who has the lost one's handle";
    EXPECT_TRUE(objects->GetDisplayObject(next));
}

TEST_F(Figures, EmptyPlacesCarryThings) {
    struct Names : resource::FeatureTable {
        int GetFeatureResId(const std::string& name) const override {
            // Names that aren't known give 0, which is no resource.
            return name == "lantern" ? kLantern : name == "spark" ? kSpark : 0;
        }
        core::Provided<resource::FeatureTable> provided{*this};
    } names;
    const std::uint32_t handle = objects->CreateEmptyDisplayObject({.position = {1, 2, 3}});
    const std::shared_ptr<EmptyDisplayObject> empty = objects->GetEmptyDisplayObject(handle);
    empty->AttachObject("spark", {.position = {0, 5, 0}});
    empty->AttachObject("lantern", {.position = {0, 7, 0}, .size = 2});
    const engine::Transform& place = empty->GetNode()->GetTransform();
    ASSERT_TRUE(StepUntil([&] { return place.ChildCount() == 2; }));
    // The place at {1, 2, 3} plus the offset {0, 7, 0} gives {1, 9, 3}; the size of 2 scales the
    // lantern but not its offset.
    EXPECT_EQ(place.Find("lantern")->Position(), (Vector3{1, 9, 3})) << "each at its own place";
    EXPECT_EQ(place.Find("lantern")->LocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(place.Find("spark")->LocalPosition(), (Vector3{0, 5, 0}));
    empty->DetachObject("spark");
    EXPECT_EQ(place.ChildCount(), 1);

    const std::uint32_t figure = empty->AttachDisplayObject(kGull, {.position = {0, 1, 0}});
    // A second figure is refused with handle 0 while the first is still on its way, not only once
    // it is there.
    EXPECT_EQ(empty->AttachDisplayObject(kGull, {}), 0u) << "one at a time";
    ASSERT_TRUE(StepUntil([&] { return place.Find("gull") != nullptr; }));
    EXPECT_EQ(place.Find("gull")->Position(), (Vector3{1, 3, 3}));
    // The place takes its figure along at once, and after two frames the lantern is gone from the
    // count of objects too.
    objects->DeleteEmptyDisplayObject(handle);
    EXPECT_FALSE(objects->GetDisplayObject(figure));
    Steps(2);
    EXPECT_EQ(objects->ObjectNums(), 0);
}

TEST_F(Figures, NobodyOutlivesTheRegistry) {
    // The handler orders a new figure while the service is shutting down, and that one must not be
    // left over either. The destructor of the fixture calls UnInitSingleton once more, so a second
    // call has to do no harm.
    Make(kKeeper, {.onDestroyed = [this](DisplayObject&) { Make(kGull); }});
    objects->UnInitSingleton();
    EXPECT_EQ(objects->DisplayObjectTskNums(), 0);
    EXPECT_EQ(objects->ObjectNums(), 0);
}

}  // namespace
}  // namespace object
