/*
 * Runs Lua calls against the bindings of lists, trees, tabs, sliders, fields, drag items and
 * tweens, and checks what they return, what they change and what reaches the scripts. The fixture
 * binds these classes through Parts, which plays a single window with the find-id 7. Add creates a
 * component under the next index, and Eval puts the find-id and index in place of @. Told and
 * TakeLogged hand over the callbacks and log lines gathered so far and empty them, so their order
 * among the calls matters. Index() follows the latest part; a test that adds more must save or
 * recompute an earlier index.
 */
#include "bindings/ui/Parts.h"
#include "bindings/ui/UIBindings.h"
#include "ui/bars/MyUIIrregularSlider.h"
#include "ui/bars/MyUISlider.h"
#include "ui/chat/ChatFaceLabel.h"
#include "ui/controls/CommonDragDropItem.h"
#include "ui/controls/MyMenuList.h"
#include "ui/controls/MyUIScrollBar.h"
#include "ui/controls/MyUITab.h"
#include "ui/controls/PageComponent.h"
#include "ui/controls/UIButton.h"
#include "ui/controls/UIPopupList.h"
#include "ui/controls/UIToggle.h"
#include "ui/effects/FilterScript.h"
#include "ui/effects/ModelEffects.h"
#include "ui/effects/PanelEffects.h"
#include "ui/field/UIInput.h"
#include "ui/input/UICamera.h"
#include "ui/label/UILabel.h"
#include "ui/lists/MyReusableGrid.h"
#include "ui/lists/MyTree.h"
#include "ui/lists/MyTreeItem.h"
#include "ui/lists/MyUIGrid.h"
#include "ui/lists/MyUITable.h"
#include "ui/panel/SpringPanel.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/scroll/UICenterOnSelect.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/scroll/UIWrapContent.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"
#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlaySound.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/tween/TweenCallback.h"
#include "ui/tween/Tweens.h"
#include "ui/tween/UIAnimationGroup.h"

namespace ui {
ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}
}  // namespace ui

namespace bindings {
namespace {

using engine::TypeOf;
using testing::HasSubstr;

class ControlBindingsTest : public Parts {
protected:
    // A bridge is known to Lua once its group is bound here. Calling an unbound one raises a Lua
    // error, which Eval catches and returns as text, so the failure shows up as a strange result.
    ControlBindingsTest()
        : Parts({BindAnimations, BindBars, BindInputCamera, BindCapture, BindChoices, BindDragItem, BindEffects,
                 BindGrids, BindFields, BindLists, BindScrollViews, BindTrees, BindTweens}) {}
};

// Parts pile up from row to row: the first row's component has index 2, the next one 3. The result
// is compared just for the call on the right component. For find-id 8 and for index 1, the top
// node's Transform, the log decides, so an expression like GetTo(@).x may raise an error on a
// missing value without harm.
TEST_F(ControlBindingsTest, EachClassFindsItsComponent) {
    // Rows without booleans expect a complaint both without the window and at the foreign
    // component. OnClear with true, false complains about the first and accepts the second
    // quietly. A call that returns nothing gives an empty text. A row tests a bridge, not a type,
    // so UITweenerBridge is asked through a TweenAlpha, which it must accept as well.
    Check({
        {TypeOf<ui::UIGrid>(), "UIGridBridge.cellWidth(@)", "200"},
        {TypeOf<ui::MyUIGrid>(), "MyUIGridBridge.GetMaxPerLine(@)", "0"},
        {TypeOf<ui::MyUIGridEx>(), "MyUIGridExBridge.SetOnceInitCount(@, 0)", ""},
        {TypeOf<ui::MyUITable>(), "MyUITableBridge.GetXOffset(@)", "0"},
        {TypeOf<ui::UIWrapContent>(), "UIWrapContentBridge.RegOnInitializeItem(@, 5)", ""},
        {TypeOf<ui::MyReusableGrid>(), "MyReusableGridBridge.OnClear(@)", "", true, false},
        {TypeOf<ui::MyTree>(), "MyTreeBridge.GetNeedAutoCloseSelectOne(@)", "true"},
        {TypeOf<ui::MyTreeItem>(), "MyTreeItemBridge.GetSelected(@)", "false"},
        {TypeOf<ui::MyTreeTitleItem>(), "MyTreeTitleItemBridge.GetHasChild(@)", "false"},
        {TypeOf<ui::MyMenuList>(), "MyMenuListBridge.GetIsAutoCreatePos(@)", "true"},
        {TypeOf<ui::UIScrollView>(), "UIScrollViewBridge.GetMomentumAmount(@)", "35"},
        {TypeOf<ui::MyUIScrollView>(), "MyUIScrollViewBridge.GetPixelFix(@)", "true"},
        {TypeOf<ui::MyUIDragScrollView>(), "MyUIDragScrollViewBridge.SetAutoFind(@, true)", ""},
        {TypeOf<ui::UICenterOnChild>(), "UICenterOnChildBridge.SetEnable(@, false)", ""},
        {TypeOf<ui::UICenterOnSelect>(), "UICenterOnSelectBridger.StopSpring(@)", "", true, false},
        {TypeOf<ui::UIProgressBar>(), "UIProgressBarBridge.GetValue(@)", "1"},
        {TypeOf<ui::UISlider>(), "UISliderBridge.GetSliderValue(@)", "1"},
        {TypeOf<ui::UIScrollBar>(), "UIScrollBarBridge.GetBarSize(@)", "1"},
        {TypeOf<ui::MyUIScrollBar>(), "MyUIScrollBarBridge.GetValue(@)", "1"},
        {TypeOf<ui::MyUISlider>(), "MyUISliderBridge.GetDir(@)", "3"},
        {TypeOf<ui::MyUIIrregularSlider>(), "MyUIIrregularSliderBridge.GetCurValue(@)", "0"},
        {TypeOf<ui::UIToggle>(), "UIToggleBridge.GetGroup(@)", "0"},
        {TypeOf<ui::MyUITab>(), "MyUITabBridge.GetSelectIndex(@)", "-1"},
        {TypeOf<ui::UIPopupList>(), "UIPopupListBridge.GetFontSize(@)", "16"},
        {TypeOf<ui::PageComponent>(), "PageComponentBridge.GetTotalPage(@)", "1"},
        {TypeOf<ui::UIInput>(), "UIInputBridge.GetCharacterLimit(@)", "0"},
        {TypeOf<ui::ChatFaceLabel>(), "ChatFaceLabelBridge.SetIsFaceXReturn(@, true)", ""},
        {TypeOf<ui::UICamera>(), "UICameraBridge.tooltipDelay(@)", "1"},
        {TypeOf<ui::CommonDragDropItem>(), "UIDragDropItemBridge.SetPressDragDis(@, 5)", "", false, false},
        {TypeOf<ui::UIPlayAnimation>(), "UIPlayAnimationBridge.GetResetOnPlay(@)", "false"},
        {TypeOf<ui::MyUIAnimationGroup>(), "MyUIAnimationGroupBridge.PlayUIAnim(@, 'x')", "", true, false},
        {TypeOf<ui::UIPlaySound>(), "UIPlaySoundBridge.volume(@)", "1"},
        {TypeOf<ui::UIToggle>(), "EventDelegateBridge.AddEventToChangeHandler(@, 5)", ""},
        {TypeOf<ui::TweenAlpha>(), "UITweenerBridge.duration(@)", "1"},
        {TypeOf<ui::TweenAlpha>(), "TweenAlphaBridge.GetFrom(@)", "0"},
        {TypeOf<ui::TweenPosition>(), "TweenPositionBridge.GetWorldSpace(@)", "false"},
        {TypeOf<ui::TweenRotation>(), "TweenRotationBridge.GetTo(@).x", "0"},
        {TypeOf<ui::TweenScale>(), "TweenScaleBridge.GetUpdateTableState(@)", "false"},
        {TypeOf<ui::TweenColor>(), "TweenColorBridge.GetColorFrom(@).g", "1"},
        {TypeOf<ui::TweenHeight>(), "TweenHeightBridge.GetTo(@)", "100"},
        {TypeOf<ui::TweenCallback>(), "TweenCallbackBridge.SetOnUpdate(@, 4)", ""},
        {TypeOf<ui::UIMaterial>(), "UIMaterialBridge.new():GetInt(@, '_Mode')", "0"},
        {TypeOf<ui::FilterScript>(), "FilterScriptBridge.SetScaleVal(@, 2)", ""},
        {TypeOf<ui::ModelSinMotion>(), "MotionSinModelBridge.GetModelMotionEnabled(@)", "true"},
        {TypeOf<ui::MyRenderItem>(), "MyRenderItemBridge.SetAlpha(@, 0.5)", "", true, false},
    });
}

TEST_F(ControlBindingsTest, TabsAreBuiltAndTellWhichOneIsChosen) {
    auto& tabs = Add<ui::MyUITab>();
    // Saved now, as 2, because the buttons added next take the indices 3 and 4.
    const int index = Index();
    for (int i = 0; i < 2; ++i) {
        Add<ui::UIButton>();
        // The place -1 appends: the second button is later found at tab index 1.
        Eval("MyUITabBridge.SetTab(@, 7, " + std::to_string(Index()) + ", -1)", 7, index);
    }
    EXPECT_EQ(Eval("MyUITabBridge.GetTabIndex(@, 7, " + std::to_string(Index()) + ")", 7, index), "1");
    Eval("MyUITabBridge.SetSelectHandler(@, 30)", 7, index);
    Eval("MyUITabBridge.SetSelectIndex(@, 1)", 7, index);
    // Choosing the same tab again stays silent, while the extra true below makes it report once
    // more. Three calls therefore give two answers, each made of the callback id 30 and the tab 1.
    Eval("MyUITabBridge.SetSelectIndex(@, 1)", 7, index);
    Eval("MyUITabBridge.SetSelectIndex(@, 1, true)", 7, index);
    EXPECT_EQ(Told(), "CallTabSelectHandlerDic 30 1 30 1");
    EXPECT_EQ(TakeLogged(), "");

    // No button: its place stays empty, as a content's would. No place: nothing is put.
    Eval("MyUITabBridge.SetTab(@, 7, 1, -1)", 7, index);
    // Place 5 lies beyond the three entries present by now, so the list must not grow to reach it.
    Eval("MyUITabBridge.SetTab(@, 7, " + std::to_string(Index()) + ", 5)", 7, index);
    // Asserted, because the next check reads the third entry.
    ASSERT_EQ(tabs.buttons.size(), 3u);
    EXPECT_FALSE(tabs.buttons[2]);
    EXPECT_NE(TakeLogged(), "");
}

TEST_F(ControlBindingsTest, ATreesListsMustBeEquallyLong) {
    Add<ui::MyTree>();
    // Five empty lists are equally long and thus accepted. The returned array counts from 0,
    // unlike a Lua table.
    EXPECT_EQ(Eval("MyTreeBridge.SetData(@, {}, {}, {}, {}, {})[0]", 7, Index()), "-1");
    // The fourth list has one entry where the others have two, which is enough to refuse the data.
    Eval("MyTreeBridge.SetData(@, {1, 2}, {'a', 'b'}, {'0', '0'}, {'A'}, {true, false})", 7, Index());
    EXPECT_THAT(TakeLogged(), HasSubstr("differ in length"));
    Eval("MyTreeBridge.SetData(@, nil, {}, {}, {}, {})", 7, Index());
    EXPECT_NE(TakeLogged(), "");
}

TEST_F(ControlBindingsTest, ListsTellOfTheirDragsUntilToldNotTo) {
    auto& view = Add<ui::UIScrollView>();
    // The id 9 replaces 5 for the start of a drag, whereas moving has a callback of its own.
    for (const char* call : {"RegistonDragStarted(@, 5)", "RegistonDragStarted(@, 9)", "RegistonDragingMoving(@, 7)"})
        Eval(std::string("UIScrollViewBridge.") + call, 7, Index());
    view.CallonDragStarted();
    view.CallonDragingMoving({30, -20}, {130, 180});
    // The two vectors arrive with both x values first, 30 and 130, then both y values, -20 and
    // 180.
    EXPECT_EQ(Told(), "CallOnDragStartNotificationDic 9 | CallOnDragingNotification 7 30 130 -20 180");
    Eval("UIScrollViewBridge.RemoveonDragStarted(@, 9)", 7, Index());
    // Removing from a window that does not exist must pass without a log line, as the last check
    // of this test confirms.
    Eval("UIScrollViewBridge.RemoveonDragStarted(@, 9)", 8, Index());
    view.CallonDragStarted();
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(TakeLogged(), "");
}

TEST_F(ControlBindingsTest, AListGlidesNoFartherThanItsContent) {
    auto& clipped = Add<ui::UIPanel>();
    auto& view = *clipped.GetNode().AddComponent<ui::MyUIScrollView>();
    // The view shares the panel's node, so Add cannot create it. Entering it by hand makes Index()
    // point to the view instead of the panel.
    parts.push_back(&view);
    view.movement = ui::ScrollMovement::eVertical;
    clipped.SetClipping(ui::ClipMode::eConstrainButDontClip);
    clipped.SetBaseClipRegion({0, 0, 40, 40});
    // Without softness the clip edges lie exactly at -20 and 20, which keeps the targets below in
    // whole numbers.
    clipped.SetClipSoftness({0, 0});
    auto* content = AddNode("content", clipped.GetTransform(), {0, -30, 0})->AddComponent<ui::UIWidget>();
    content->SetDimensions(40, 100);  // from -80 to 20
    // The content reaches 60 below the clip's lower edge at -20 and ends level with the upper edge
    // at 20. It may thus rise by 10 as asked, by 60 instead of 100, and not sink at all, which
    // turns -10 into 0.
    const struct { int way, target; } cases[] = {{10, 10}, {100, 60}, {-10, 0}};
    for (const auto& [way, target] : cases) {
        Eval("MyUIScrollViewBridge.StartSpringPanel(@, 99, " + std::to_string(way) + ")", 7, Index());
        EXPECT_EQ(view.GetNode().GetComponent<ui::SpringPanel>()->target,
                  (engine::Vector3{0, static_cast<float>(target), 0}));
    }
    Eval("MyUIScrollViewBridge.StopSpringPanel(@)", 7, Index());
    // Stopping disables the spring and leaves the component on its node.
    EXPECT_FALSE(view.GetNode().GetComponent<ui::SpringPanel>()->IsEnabled());
}

TEST_F(ControlBindingsTest, ItemsMoveAndAnswerOnce) {
    auto& item = Add<ui::UIWidget>();
    Eval("MyUIGridBridge.StartMoveItem(@, 0.5, 10, 0, 6)", 7, Index());
    // The call has put this tween on the item's node, so it can be fetched only afterwards.
    auto& tween = *item.GetNode().GetComponent<ui::TweenPosition>();
    tween.Sample(1, true);
    ui::EventDelegate::ExecuteAll(tween.onFinished);
    // Run by hand a second time to show that the script's callback 6 is used up by the first.
    ui::EventDelegate::ExecuteAll(tween.onFinished);
    EXPECT_EQ(Told(), "CallOnFinishedDic 6");
    EXPECT_EQ(item.GetTransform().LocalPosition().x, 10);
    Eval("TweenAlphaBridge.Begin(@, 0, 1, 0.5, 3)", 7, Index());
    // With a duration of 0 the alpha is there at once, with no frame run, although the delay of 3
    // is stored too.
    EXPECT_EQ(item.GetAlpha(), 0.5f);
    EXPECT_EQ(item.GetNode().GetComponent<ui::TweenAlpha>()->delay, 3);
}

TEST_F(ControlBindingsTest, WhoeverTakesADraggedCopyIsTold) {
    auto& shelf = Add<ui::UIWidget>();
    Eval("UIDragDropItemBridge.AddComponent(@, 7, -1, 1, 40, -1)", 7, Index());
    auto& cask = Add<ui::UIWidget>();
    Eval("UIDragDropItemBridge.AddComponent(@, 7, " + std::to_string(Index()) + ", 7, 42, 41)", 7, Index());
    // The script created this component, so it has no index of its own and is reached through the
    // node.
    auto* item = cask.GetNode().GetComponent<ui::CommonDragDropItem>();
    ASSERT_TRUE(item);
    item->OnDragCloneEndCallBack(item, &shelf.GetNode());
    item->OnDragCloneEndCallBack(item, nullptr);
    // 40 was registered for the shelf and 41 for the cask. The cask's other id, 42, must not turn
    // up.
    EXPECT_EQ(Told(), "CallVoidDelegateList 40 7 0 41 7 0");
    Eval("UIDragDropItemBridge.SetInteractable(@, 0)", 7, 1);
    EXPECT_THAT(TakeLogged(), HasSubstr("SetInteractable 找不到拖拽的CommonDragDropItem  fatherId：7 componentId：1"));
}

TEST_F(ControlBindingsTest, FieldsTellTheFirstCallback) {
    auto& field = Add<ui::UIInput>();
    field.label = Add<ui::UILabel>().GetNode().GetComponent<ui::UILabel>();
    // The label was added after the field, so the field's index is one less than the latest.
    const int index = Index() - 1;
    Eval("UIInputBridge.AddChangeEventHandler(@, 3)", 7, index);
    // Unlike the drag callbacks of a list, the first id stays: 3 is told below and 8 is not. The
    // handler added through EventDelegateBridge is kept apart and is told as well.
    Eval("UIInputBridge.AddChangeEventHandler(@, 8)", 7, index);
    Eval("EventDelegateBridge.AddEventInputChangeHandler(@, 5)", 7, index);
    // The false keeps this change quiet, so the texts 'ab' and 'a灯' together cause a single round
    // of callbacks.
    Eval("UIInputBridge.Set(@, 'ab', false)", 7, index);
    Eval("UIInputBridge.SetText(@, 'a灯')", 7, index);
    EXPECT_EQ(Told(), "CallEventCallbackDic 3 5");
    EXPECT_EQ(Eval("UIInputBridge.GetTextByteLength(@)", 7, index), "5");
    // 99 was not registered, yet 3 falls silent: the id is not used to pick the handler. The one
    // from EventDelegateBridge survives.
    Eval("UIInputBridge.RemoveChangeEventHandler(@, 99)", 7, index);
    Eval("UIInputBridge.SetText(@, 'b')", 7, index);
    EXPECT_EQ(Told(), "CallEventCallbackDic 5");
    EXPECT_EQ(TakeLogged(), "");
}

TEST_F(ControlBindingsTest, ModelsMoveUpAndDown) {
    auto& motion = Add<ui::ModelSinMotion>();
    motion.GetTransform().SetLocalPosition({1, 5, 0});
    motion.Start();
    motion.Update();
    // The x stays, while y falls from 5 to 0.
    EXPECT_EQ(motion.GetTransform().LocalPosition(), (engine::Vector3{1, 0, 0})) << "without a period";
    motion.amplitude = motion.period = 2;
    motion.OnEnable();
    motion.Update();
    // The phase depends on time, so y is checked within the amplitude, from 3 to 7. This also
    // shows that the height 5 is remembered from before the first Update: swinging around the
    // current 0 would stay between -2 and 2.
    EXPECT_NEAR(motion.GetTransform().LocalPosition().y, 5, 2);
}

}  // namespace
}  // namespace bindings
