/*
 * Hangs lanterns, sparks and whole figures on the bones of a display object and follows them
 * through loading, hiding, model changes and deletion. Models and attachments arrive some frames
 * after they are asked for, so a test steps the world until a condition holds before it looks at
 * engine nodes. What AttachByInfo hung on comes along to the owner's next model, and a figure hung
 * on that way ends with its owner. A rider added by AddRefObject is lent and outlives its mount.
 */
#include <gmock/gmock.h>

#include "engine/render/Renderer.h"
#include "object/registry/Figures.h"

namespace object {
namespace {

using core::eBoneName;
using engine::Vector3;
using testing::Contains;
using testing::HasSubstr;

constexpr eBoneName kHand = eBoneName::eWeapon_r;

// The node of kHand in the model that is loaded now; what hangs there are its children. It belongs
// to that model, so ask again after ChangeModel, and not before a model is there, as the root's
// node is dereferenced.
const engine::Transform* Hand(const DisplayObject& object) {
    return object.GetRootNode()->GetNode()->GetTransform().Find("v_weapon_r");
}

TEST_F(Figures, AFigureAppearsWithAllThatItCarries) {
    const auto lampman = objects->GetDisplayObject(Make(kLampman));
    ASSERT_TRUE(StepUntil([&] { return lampman->IsInited(); }));
    bool wasAlone = false;
    ASSERT_TRUE(StepUntil([&] {
        // The wait ends in the first frame in which he shows, so this looks at just that frame: a
        // lantern that came one frame later would set wasAlone.
        wasAlone |= lampman->IsShowing() && Hand(*lampman)->ChildCount() == 0;
        return lampman->IsShowing();
    }));
    EXPECT_FALSE(wasAlone);
    EXPECT_EQ(Hand(*lampman)->Child(0)->Name(), "lantern");
    EXPECT_EQ(Hand(*lampman)->Child(0)->Position(), (Vector3{1, 1, 0}));

    EXPECT_FALSE(lampman->AttachByInfo(DisplayAttachInfo::Create(kHand, kLantern))) << "it has one";
    // The lantern came with the lampman's model and not by AttachByInfo, so it has to go with that
    // model.
    lampman->ChangeModel(kKeeper);
    ASSERT_TRUE(StepUntil([&] { return lampman->IsShowing(); }));
    EXPECT_EQ(Hand(*lampman)->ChildCount(), 0) << "the keeper has none";
}

TEST_F(Figures, NothingWaitsForAPlaceThatThereIsnt) {
    core::LogLines log;
    // The keeper is still loading, so the refusals have to come without a model. A refused thing
    // must not be counted among those that he waits for, or he would not show below.
    const auto keeper = objects->GetDisplayObject(Make(kKeeper));
    const auto gull = MakeNow(kGull);
    for (int part : {-1, 99}) {
        EXPECT_FALSE(keeper->AttachByInfo(DisplayAttachInfo::Create(static_cast<eBoneName>(part), kLantern)));
        EXPECT_FALSE(gull->OnAttachTo(*keeper, static_cast<eBoneName>(part), true));
    }
    EXPECT_TRUE(StepUntil([&] { return keeper->IsShowing(); }));
    // Two part numbers times two refused calls make four lines.
    EXPECT_EQ(std::ranges::count_if(log.Take(), [](const auto& l) { return l.find("the bone--:") != l.npos; }), 4);
}

TEST_F(Figures, WhatFloatsOverAHeadDoesntTurnWithIt) {
    const auto keeper = MakeNow(kKeeper);
    keeper->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eEffect3, kLantern));
    keeper->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eEffect2, kSpark));
    const auto item = keeper->GetAttachFeature()->GetAttachedList(eBoneName::eEffect3)[0];
    const auto other = keeper->GetAttachFeature()->GetAttachedList(eBoneName::eEffect2)[0];
    ASSERT_TRUE(StepUntil([&] { return item->IsAttached() && other->IsAttached(); }));
    keeper->SetDirection(90);
    Steps(3);
    // The lantern still hangs under the bone and yet keeps the world angle 0, so its own rotation
    // makes up for the 90 degrees of its owner. The spark on eEffect2 turns along.
    EXPECT_EQ(item->Wrapper()->GetNode()->GetTransform().Parent()->Name(), "v_head_buff");
    EXPECT_NEAR(other->Wrapper()->GetNode()->GetTransform().EulerAngles().y, 90, 0.01);
    EXPECT_NEAR(item->Wrapper()->GetNode()->GetTransform().EulerAngles().y, 0, 0.01);
}

TEST_F(Figures, ThingsCanBeHungOnTakenOffAndHidden) {
    const auto keeper = MakeNow(kKeeper);
    std::vector<std::string> told;
    DisplayAttachInfo info = DisplayAttachInfo::Create(kHand, kLantern);
    info.m_offset = {0, 2, 0};
    info.m_fScale = 3;
    info.m_onLoaded = [&](engine::Node& node, const engine::Value&) { told.push_back(node.name); };
    EXPECT_TRUE(keeper->AttachByInfo(info));
    // Said before the lantern has loaded; the wish has to be kept until it arrives.
    keeper->SetAttachVisible(kHand, kLantern, false);
    ASSERT_TRUE(StepUntil([&] { return !told.empty(); }));
    const AttachItem& item = *keeper->GetAttachFeature()->GetAttachedList(kHand)[0];
    // The hand is at {1, 1, 0} and the offset {0, 2, 0} leads to {1, 3, 0}; the scale of 3 doesn't
    // stretch the offset. A slot position of {1, 0, 0} then adds to the offset and gives {1, 2, 0}
    // below.
    EXPECT_EQ(item.Wrapper()->GetNode()->GetTransform().Position(), (Vector3{1, 3, 0}));
    EXPECT_EQ(item.Wrapper()->GetNode()->GetTransform().LocalScale(), (Vector3{3, 3, 3}));
    keeper->GetAttachFeature()->SetSlotPosition(kHand, {1, 0, 0});
    EXPECT_EQ(item.Wrapper()->GetNode()->GetTransform().LocalPosition(), (Vector3{1, 2, 0}));
    keeper->GetAttachFeature()->SetSlotPosition(kHand, {});
    EXPECT_FALSE(item.Wrapper()->IsShowing());
    keeper->SetVisible(false);
    keeper->SetVisible(true);
    EXPECT_FALSE(item.Wrapper()->IsShowing()) << "it was hidden by itself";
    keeper->SetAttachVisible(kHand, kLantern, true);
    EXPECT_TRUE(item.Wrapper()->IsShowing());

    // Another model: what it carries comes along.
    keeper->GetAttachFeature()->SetSlotScale(kHand, {1, 2, 3});
    EXPECT_TRUE(keeper->ChangeModel(kGull));
    ASSERT_TRUE(StepUntil([&] { return keeper->IsShowing(); }));
    ASSERT_EQ(Hand(*keeper)->ChildCount(), 1);
    // The slot's scale takes the place of m_fScale: {1, 2, 3} and not {3, 6, 9}.
    EXPECT_EQ(Hand(*keeper)->Child(0)->LocalScale(), (Vector3{1, 2, 3}));
    EXPECT_EQ(told.size(), 1u);
    EXPECT_FALSE(keeper->ChangeModel(77));

    // Something without a file holds up nobody.
    EXPECT_TRUE(keeper->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eHead, 403)));
    Steps(3);
    // The failed ChangeModel(77) left the lantern where it was, so the first call finds it and the
    // second has nothing to take off.
    EXPECT_TRUE(keeper->DetachObject(kHand, kLantern));
    EXPECT_FALSE(keeper->DetachObject(kHand, kLantern));
    EXPECT_EQ(Hand(*keeper)->ChildCount(), 0);
}

TEST_F(Figures, AThingThatHasEndedHoldsUpNobody) {
    const auto keeper = MakeNow(kKeeper);
    keeper->AttachByInfo(DisplayAttachInfo::Create(kHand, kSpark));
    const auto item = keeper->GetAttachFeature()->GetAttachedList(kHand)[0];
    ASSERT_TRUE(StepUntil([&] { return item->IsAttached(); }));
    // Ends the spark's object without telling the attach feature. A new model waits for what its
    // figure carries, so an item that can't become ready again must not be waited for.
    objects->ReleaseFrameworkObject(item->Wrapper()->GetId(), false, false);  // as sounds do
    keeper->ChangeModel(kGull);
    EXPECT_TRUE(StepUntil([&] { return keeper->IsShowing(); }));
}

TEST_F(Figures, AMountLetsItsRiderGo) {
    const auto mount = MakeNow(kGull), rider = MakeNow(kKeeper);
    mount->AddRefObject(rider, eBoneName::eRide_link);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    EXPECT_TRUE(
        rider->GetRootNode()->GetNode()->GetTransform().IsChildOf(mount->GetRootNode()->GetNode()->GetTransform()));
    EXPECT_FALSE(rider->IsCounted());
    mount->SetVisible(false);
    EXPECT_FALSE(rider->IsShowing());
    mount->SetVisible(true);

    EXPECT_TRUE(rider->ChangeModel(kLampman));
    bool fellOff = false;
    ASSERT_TRUE(StepUntil([&] {
        // Looks at the frames between the two models: a rider who is seen without a parent would
        // stand beside his mount for a moment.
        fellOff |= rider->IsShowing() && rider->GetRootNode()->GetNode()->ActiveInHierarchy() &&
                   !rider->GetRootNode()->HasParent();
        return rider->IsShowing() && rider->GetRootNode()->HasParent();
    })) << "the new model rides too";
    EXPECT_FALSE(fellOff);

    core::LogLines log;
    objects->DeleteDisplayObject(mount->GetDisplayHandle());
    Steps(2);
    EXPECT_TRUE(rider->IsInited() && rider->IsShowing()) << "whoever made it ends it";
    EXPECT_TRUE(rider->IsCounted());
    EXPECT_FALSE(rider->GetRootNode()->GetNode()->GetTransform().Parent());
    EXPECT_FALSE(rider->OnAttachTo(*rider, kHand, true));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("不能把自己挂kq在自己身上!")));
}

TEST_F(Figures, AFigureThatWasHungOnEndsWithItsOwner) {
    const auto keeper = MakeNow(kKeeper);
    // The third argument asks for a whole figure, found by GetAnimatedPart, and a place holds one
    // of them. Deleting the keeper marks it in the same call, and two steps later both counts are
    // 0.
    EXPECT_TRUE(keeper->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eHead, kGull, true)));
    EXPECT_FALSE(keeper->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eHead, kGull, true))) << "one at each place";
    const auto gull = keeper->GetAttachFeature()->GetAnimatedPart(eBoneName::eHead);
    ASSERT_TRUE(StepUntil([&] { return gull->IsShowing(); }));
    EXPECT_TRUE(gull->GetRootNode()->HasParent());
    objects->DeleteDisplayObject(keeper->GetDisplayHandle());
    EXPECT_TRUE(gull->bWillDestroy());
    Steps(2);
    EXPECT_EQ(objects->DisplayObjectTskNums(), 0);
    EXPECT_EQ(objects->ObjectNums(), 0);
}

TEST_F(Figures, ACopyHasTheStateOfTheFirst) {
    const auto keeper = MakeNow(kKeeper, {3, 4});
    objects->SetVIPObject(keeper->GetDisplayHandle());
    keeper->SetSize(2);
    keeper->SetPropertyColor("_Color", {0, 1, 0, 1});
    const auto copy = objects->GetDisplayObject(objects->CloneDisplayObject(keeper->GetDisplayHandle(), false));
    ASSERT_TRUE(copy && StepUntil([&] { return copy->IsShowing(); }));
    Vector3 place;
    copy->GetPosValue(place);
    EXPECT_EQ(place, (Vector3{3, 0, 4}));
    EXPECT_FALSE(copy->IsVIP());
    EXPECT_EQ(copy->GetRootNode()->GetNode()->GetComponentInChildren<engine::Renderer>()->SharedMaterial()->MainColor(),
              (engine::Color{0, 1, 0, 1}));
    EXPECT_EQ(objects->CloneDisplayObject(99, false), 0u);
}

}  // namespace
}  // namespace object
