/*
 * Checks the Lua bindings of widgets, panels, sprites, labels, buttons and event listeners against
 * real components in the window that Parts plays. A test adds components, calls a bridge through
 * Eval and then looks at the component itself, at the log or at the callbacks from Told. Much of
 * it pins down which wrong addresses are reported and which are passed over in silence, so
 * changing a log line can break a test here.
 */
#include "bindings/ui/Parts.h"
#include "bindings/ui/UIBindings.h"
#include "client/global/GameGlobal.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/controls/MyUIButton.h"
#include "ui/controls/UIButtonScale.h"
#include "ui/event/UIEventListener.h"
#include "ui/font/UIFont.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/sprite/UITexture.h"

namespace bindings {
namespace {

using engine::TypeOf;
using testing::HasSubstr;

class WidgetBindingsTest : public Parts {
protected:
    WidgetBindingsTest()
        : Parts({BindAtlases, BindButtons, BindEventListener, BindLabel, BindPanel, BindRects, BindSprites, BindTexture,
                 BindWidget}) {}
};

TEST_F(WidgetBindingsTest, EachClassFindsItsComponent) {
    // The last four rows are setters that stay quiet without the window. Of these, widthSet still
    // complains about a component of another type, hence false, true. UIRectBridge and
    // UIBasicSpriteBridge are asked through a UIWidget and a UISprite, which they must accept.
    Check({
        {TypeOf<ui::UIWidget>(), "UIRectBridge.GetAlpha(@)", "1"},
        {TypeOf<ui::UIRoot>(), "UIRootBridge.manualWidth(@)", "1280"},
        {TypeOf<ui::UIWidget>(), "UIWidgetBridge.width(@)", "100"},
        {TypeOf<ui::UIPanel>(), "UIPanelBridge.startingRenderQueue(@)", "3000"},
        {TypeOf<ui::UISprite>(), "UISpriteBridge.getSpriteType(@)", "0"},
        {TypeOf<ui::UISprite>(), "UIBasicSpriteBridge.fillAmount(@)", "1"},
        {TypeOf<ui::UISpriteAnimation>(), "UISpriteAnimationBridge.framesPerSecond(@)", "30"},
        {TypeOf<ui::UITexture>(), "UITextureBridge.fixedAspect(@)", "false"},
        {TypeOf<ui::UIAtlas>(), "UIAtlasBridge.pixelSize(@)", "1"},
        {TypeOf<ui::UIFont>(), "UIFontBridge.defaultSize(@)", "16"},
        {TypeOf<ui::UILabel>(), "UILabelBridge.fontSize(@)", "16"},
        {TypeOf<ui::UIButton>(), "UIButtonBridge.dragHighlight(@)", "false"},
        {TypeOf<ui::UIButtonColor>(), "UIButtonColorBridge.GetIsEnabled(@)", "true"},
        {TypeOf<ui::UIButtonScale>(), "UIButtonScaleBridge.GetHoverPos(@).x", "1"},
        {TypeOf<ui::MyUIButton>(), "MyUIButtonBridge.GetHoverChange(@)", "false"},
        {TypeOf<ui::UIEventListener>(), "tostring(UIEventListenerBridge.parameter(@))", "nil"},
        {TypeOf<ui::UISprite>(), "UISpriteBridge.spriteNameSet(@, 'lamp')", "", false, false},
        {TypeOf<ui::UIWidget>(), "UIWidgetBridge.SetColor(@, 0, 0, 0, 1)", "", false, false},
        {TypeOf<ui::UIWidget>(), "UIWidgetBridge.widthSet(@, 50)", "", false, true},
        {TypeOf<ui::UIPanel>(), "UIPanelBridge.clipOffsetSet(@, 5, 5)", "", false, false},
    });
}

TEST_F(WidgetBindingsTest, WidgetsAreMeasuredAndNumbered) {
    auto& first = Add<ui::UIWidget>();
    // Lua cuts a call in the middle of a list to one value, so pivotSet, which returns nothing,
    // shows up as nil before the x of the pivot.
    EXPECT_EQ(Eval("UIWidgetBridge.pivotSet(@, 8), UIWidgetBridge.GetPivot(@).x", 7, Index()), "nil,1");
    // The corners are measured from the pivot, so moving it first matters: a widget 100 high has
    // its upper corner at 100 now and would have it at 50 with a centred pivot. The array counts
    // from 0.
    EXPECT_EQ(Eval("UIWidgetBridge.GetLocalCorners(@).Length, UIWidgetBridge.GetLocalCorners(@)[1].y", 7, Index()),
              "4,100");
    Eval("UIWidgetBridge.SetBorder(@, {1, 2, 3})", 7, Index());
    EXPECT_THAT(TakeLogged(), HasSubstr("a list of 4 numbers is needed"));

    auto& label = Add<ui::UILabel>();
    auto& hidden = Add<ui::UIWidget>();
    hidden.GetNode().SetActive(false);
    auto& last = Add<ui::UIWidget>();
    // The indices 0 and -1 belong to no part, so these calls work on the window as a whole.
    Eval("UIWidgetBridge.SetChildrenDepth(@, 100)", 7, 0);
    EXPECT_EQ(first.depth(), 101);
    // Plain widgets are numbered upward from the given 100, giving 101 and 103, while a label is
    // lifted above them to 111. The inactive widget is left at 0.
    EXPECT_EQ(label.depth(), 111);
    EXPECT_EQ(hidden.depth(), 0);
    EXPECT_EQ(last.depth(), 103);
    Eval("UIWidgetBridge.AddChildrenDepth(@, -3)", 7, -1);
    EXPECT_EQ(label.depth(), 108);
}

TEST_F(WidgetBindingsTest, AnAnimationThatStartsAnewPlays) {
    auto& animation = Add<ui::UISpriteAnimation>();
    // Paused first, since otherwise the check could pass without the reset doing anything.
    animation.Pause();
    Eval("UISpriteAnimationBridge.ResetToBeginning(@)", 7, Index());
    EXPECT_TRUE(animation.isPlaying());
}

TEST_F(WidgetBindingsTest, TextsHaveTheirLineEnds) {
    auto& label = Add<ui::UILabel>();
    // Four backslashes in C++ are two in the Lua source and one in the Lua string, so the label
    // receives a backslash and an n. It turns them into a line end while encoding is supported,
    // and keeps both characters otherwise.
    Eval("UILabelBridge.textSet(@, 'a\\\\nb')", 7, Index());
    EXPECT_EQ(label.text(), "a\nb");
    Eval("UILabelBridge.supportEncodingSet(@, false)", 7, Index());
    Eval("UILabelBridge.textSet(@, 'a\\\\nb')", 7, Index());
    EXPECT_EQ(label.text(), "a\\nb");
    EXPECT_EQ(Eval("tostring(UILabelBridge.GetUrlAtCharacterIndex(@, 0))", 7, Index()), "nil");
    EXPECT_EQ(TakeLogged(), "");
    // A part of the wrong type is logged twice, by the lookup and by the label binding. A missing
    // window, tried next, is not logged at all.
    Eval("UILabelBridge.textSet(@, 'a')", 7, 1);
    EXPECT_THAT(TakeLogged(),
                testing::MatchesRegex("part 1 of window .* is no UILabel, but a Transform\n找不到Label 7 1\n"));
    Eval("UILabelBridge.textSet(@, 'a')", 8, 1);
    EXPECT_EQ(TakeLogged(), "");
}

TEST_F(WidgetBindingsTest, APictureThatTheAtlasLacksIsTold) {
    // Made with AddNode, so the atlas takes no index; its node's name appears in the message.
    auto* atlas = AddNode("harbour", panel->GetTransform())->AddComponent<ui::UIAtlas>();
    Add<ui::UISprite>().SetAtlas(atlas);
    Eval("UISpriteBridge.spriteNameSet(@, 'oarr')", 7, Index());
    EXPECT_EQ(TakeLogged(), "the atlas harbour has no picture oarr\n");
}

TEST_F(WidgetBindingsTest, ButtonsAreSizedWithTheirCollider) {
    auto& button = Add<ui::UIButtonColor>();
    auto& collider = *button.GetNode().AddComponent<render::BoxCollider2DQuick>();
    auto& widget = *button.GetNode().AddComponent<ui::UIWidget>();
    Eval("UIButtonColorBridge.SetSize(@, 120, 40)", 7, Index());
    EXPECT_EQ(widget.width(), 100) << "without a target nothing happens";
    button.tweenTarget = &button.GetNode();
    // Fractions are cut off, not rounded: 120.7 becomes 120. The collider gets the same whole
    // numbers as the widget.
    Eval("UIButtonColorBridge.SetSize(@, 120.7, 40.2)", 7, Index());
    EXPECT_EQ(widget.width(), 120);
    EXPECT_EQ(collider.size, (engine::Vector2{120, 40}));
}

TEST_F(WidgetBindingsTest, EventsReachTheLastCallbackOfTheirNode) {
    auto& node = Add<ui::UIWidget>().GetNode();
    // A click reports this position, 3 and 4, to the callback set by setButtonClickFun.
    node.GetTransform().SetPosition({3, 4, 0});
    const int index = Index();
    Eval("UIEventListenerBridge.RegistonHover(@, 7)", 7, index);
    Eval("UIEventListenerBridge.RegistonHover(@, 9)", 7, index);
    Eval("UIEventListenerBridge.RegistonSubmit(@, 12)", 7, index);
    Eval("UIEventListenerBridge.RegistonClick(@, 13)", 7, index);
    Eval("UIEventListenerBridge.setButtonClickFun(20)", 7, index);
    const std::string at = " " + std::to_string(index);
    Eval("UIEventListenerBridge.CallonHover(@, " + at + ", true)", 7, index);
    EXPECT_EQ(Told(), "CallBoolDelegateDic 9" + at + " true");
    Eval("UIEventListenerBridge.CallonSubmit(@, " + at + ")", 7, index);
    Eval("UIEventListenerBridge.CallonClick(@, " + at + ")", 7, index);
    // Submit and click share one script function, so their answers arrive in one call, each as
    // callback id, index and find-id. The general click callback 20 follows by its own function.
    EXPECT_EQ(Told(), "CallVoidDelegateList 12" + at + " 7 13" + at + " 7 | CallFloat2DelegateDic 20 3 4");

    // Whoever removes an id silences it everywhere.
    Eval("UIEventListenerBridge.RegistonScroll(@, 9)", 7, index);
    Eval("UIEventListenerBridge.RemoveonScroll(@, 9)", 7, index);
    // The id 0 names no callback, yet the click falls silent afterwards, including the general
    // callback 20.
    Eval("UIEventListenerBridge.RemoveonClick(@, 0)", 7, index);
    // Hovering used the id 9 too, so removing it from scrolling has silenced this event.
    Eval("UIEventListenerBridge.CallonHover(@, " + at + ", true)", 7, index);
    Eval("UIEventListenerBridge.CallonClick(@, " + at + ")", 7, index);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(TakeLogged(), "");

    Eval("UIEventListenerBridge.RegistonKey(@, 1)", 8, 5);
    EXPECT_THAT(TakeLogged(), HasSubstr("can not find component 8 5"));
    // This callback is set without a window, so it is cleared here lest it stay for later tests.
    Eval("UIEventListenerBridge.setButtonClickFun(0)", 7, index);
}

}  // namespace
}  // namespace bindings
