/*
 * Checks the static helpers that move, fly, shake, bind and measure interface objects named by
 * number. Most arguments come as a pair: the id of an open window or wrapped node, and the number
 * of a part inside it, where 0 means the object itself. The tests open windows through the
 * fixture, call a helper, let time pass if it animates, and look at the resulting nodes.
 */
#include <gmock/gmock.h>

#include "client/events/LogCatch.h"
#include "ui/label/UILabel.h"
#include "ui/layout/AutoLayout.h"
#include "ui/lists/UIActiveBinder.h"
#include "ui/scripting/Types.h"
#include "ui/scripting/UIUtilBridge.h"
#include "ui/show/Screens.h"

namespace ui {
namespace {

using engine::Node;
using engine::Vector3;
using testing::ElementsAre;

class UIUtilBridgeTest : public Screens {
protected:
    UIUtilBridgeTest() { RegisterScriptingTypes(); }
    /// A window on the layer MainUI, whose top is a panel with another panel below.
    int OpenWindow(const std::string& name) {
        const int findId = MakeWindow(name);
        show.OpenView(findId, findId, {.layer = UIShowFacade::MainUI});
        Run();
        return findId;
    }
    static int DepthOf(int findId) { return UIShowFacade::GetObjRootPanelDepth(findId); }
};

TEST_F(UIUtilBridgeTest, GuidesLieAboveWhatTheyPointAt) {
    const int shop = OpenWindow("shop"), guide = OpenWindow("guide");
    // With false the guide becomes a child of its target, 50 depths above it. With true, further
    // down, it lies directly on the layer instead and takes over the target's place, x = 100.
    UIUtilBridge::SetGuidePanelParent({guide, 0}, {shop, 0}, false);
    EXPECT_EQ(NodeOf(guide).GetTransform().Parent(), &NodeOf(shop).GetTransform());
    EXPECT_EQ(DepthOf(guide), DepthOf(shop) + 50);

    NodeOf(shop).GetComponent<UIPanel>()->SetClipping(ClipMode::eSoftClip);
    NodeOf(shop).GetTransform().SetLocalPosition({100, 0, 0});
    UIUtilBridge::SetGuidePanelParent({guide, 0}, {shop, 0}, true);
    EXPECT_EQ(NodeOf(guide).GetTransform().Parent(), show.GetLayer(UIShowFacade::MainUI));
    EXPECT_NEAR(NodeOf(guide).GetTransform().LocalPosition().x, 100, 0.01);

    UIUtilBridge::SetFunctionGuidePanelParent({guide, 0}, true, {shop, 0});
    EXPECT_EQ(DepthOf(guide), 6900);  // the layer above is Story
    UIUtilBridge::SetFunctionGuidePanelParent({guide, 0}, true, {0, 0});
    EXPECT_EQ(DepthOf(guide), 10900);
}

TEST_F(UIUtilBridgeTest, CopiesFlyToTheirTargetAndEnd) {
    const int item = OpenWindow("item"), book = OpenWindow("book");
    // Objects in flight hang below the shared drag-and-drop root, so its child count tells how
    // many have not ended yet.
    const auto flying = [] { return UIDragDropRoot::root->ChildCount(); };
    UIUtilBridge::FlyToPosTweenClone({item, 0}, {book, 0});
    EXPECT_EQ(flying(), 1);
    Wait(1);
    EXPECT_EQ(flying(), 0);

    // The two lists run in parallel, so two ids with one part number are refused before any copy
    // is made.
    EXPECT_THROW(UIUtilBridge::FlyToPosTweenArrClone({item, item}, {0}, {book, 0}), engine::ArgumentError);
    EXPECT_EQ(flying(), 0);
    UIUtilBridge::FlyToPosTweenArrClone({item, item, item}, {0, 0, 0}, {book, 0});
    Wait(0.8);
    EXPECT_EQ(flying(), 3);
    // The target goes while three copies are still on their way; they must end all the same and
    // not stay below the root.
    UIResFacade::Instance->DestroyObject(book);
    Wait(3);
    EXPECT_EQ(flying(), 0);

    UIUtilBridge::ShakeGo(item, 0, 0.5f);
    Wait(0.1);
    EXPECT_GT(NodeOf(item).GetTransform().LocalScale().x, 1.2f);
    Wait(1);
    EXPECT_NEAR(NodeOf(item).GetTransform().LocalScale().x, 1, 0.01);

    // Unlike the Clone variants this flies the object itself and destroys it on arrival, so item
    // cannot be used after this.
    UIUtilBridge::FlyToPosTween(item, 0, 1, 1);
    Wait(1.2);
    EXPECT_EQ(UIResFacade::Instance->GetObjByFindId(item), nullptr);

    // The letter is bound under number 1, which is how the call below picks the part instead of
    // the whole window.
    AddWindow("mail",
              [](Node& top) { Bind(*top.AddComponent<PrefabBinder>(), 1, AddNode(top, "letter"), "GameObject"); });
    UIUtilBridge::FlyToPosTween(Open("mail"), 1, 1, 1);
    EXPECT_EQ(flying(), 1);
    Wait(1.2);
    EXPECT_EQ(flying(), 0) << "a part of a window ends, too";
}

TEST_F(UIUtilBridgeTest, APartShowsAndHidesWithItsFormerParent) {
    const int shop = OpenWindow("shop"), book = OpenWindow("book");
    Node& part = AddNode(NodeOf(shop), "part");
    auto& binder = *NodeOf(shop).AddComponent<PrefabBinder>();
    binder.SetIsPrefabRoot(true);
    UIResFacade& res = *UIResFacade::Instance;
    const int wrapped = res.CreateCellByGameObject(&part);
    // The part now hangs below book, yet its active state still follows shop, where it came from.
    // BindActiveSetValue can hide it even while shop is active.
    UIUtilBridge::BindActiveAndChangeParent({wrapped, 0}, {book, 0}, true);
    EXPECT_EQ(part.GetTransform().Parent(), &NodeOf(book).GetTransform());
    NodeOf(shop).SetActive(false);
    EXPECT_FALSE(part.ActiveSelf());
    NodeOf(shop).SetActive(true);
    EXPECT_TRUE(part.ActiveSelf());
    UIUtilBridge::BindActiveSetValue(wrapped, 0, false);
    EXPECT_FALSE(part.ActiveSelf());
    res.DestoryStoryObject(wrapped);
}

TEST_F(UIUtilBridgeTest, PlacesGoFromTheSceneToTheInterface) {
    const int mark = OpenWindow("mark");
    auto* eye = engine::Create<Node>("eye")->AddComponent<engine::Camera>();
    eye->GetNode().tag = "MainCamera";
    eye->orthographic = true;
    // The view is 2 * 36 = 72 metres high, which at this scale is 720 pixels. The camera stands at
    // x = y = 0, so (12, 3) lands at (120, 30) from the centre.
    eye->orthographicSize = 36;  // ten pixels to a metre
    eye->GetTransform().SetPosition({0, 0, -5});
    UIUtilBridge::WorldToUILocalPosByGoInHeadPanel({12, 3, 0}, {mark, 0}, UIShowFacade::MainUI);
    EXPECT_LT(engine::Distance(NodeOf(mark).GetTransform().LocalPosition(), {120, 30, 0}), 0.1f);
    EXPECT_EQ(UIUtilBridge::worldPos, Vector3(12, 3, 0));
    EXPECT_EQ(UIUtilBridge::WorldPosToLayoutLocalPos(1, 1, {99, 0}, 5), Vector3());
}

TEST(UIUtilNumbersTest, AnglesAndDistances) {
    // The result is 180 degrees less the angle between the two directions: opposite ones give 0,
    // and a pair 135 degrees apart gives 45.
    EXPECT_NEAR(UIUtilBridge::AngleOffset(1, 0, -1, 0), 0, 0.01);
    EXPECT_NEAR(UIUtilBridge::AngleOffset(1, 0, 0, 1), 90, 0.01);
    EXPECT_NEAR(UIUtilBridge::AngleOffset(1, 0, -1, 1), 45, 0.01);
    // Each axis is compared with 5 on its own, and exactly 5 is no change yet. The straight
    // distance for (5, 5) would be about 7.07 and would count as one.
    EXPECT_FALSE(UIUtilBridge::IsLocChange(0, 0, 5, 5));
    EXPECT_TRUE(UIUtilBridge::IsLocChange(0, 0, 5.01f, 0));
    // Colour tags do not count, which leaves the three letters of the word.
    EXPECT_EQ(UIUtilBridge::CalculateTextValidLength("[ff0000]red[-]"), 3);
}

}  // namespace
}  // namespace ui
