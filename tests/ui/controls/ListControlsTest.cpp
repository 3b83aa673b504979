/*
 * Runs the list-like controls through touches and direct calls: popup lists, a menu, a captioned
 * button, tabs, pages and a scroll bar. ListControlsTest sets the frame length and makes plain
 * buttons; PopupTest adds a ready popup whose picks are collected in a string. Tests often build a
 * control on an inactive node and activate it when its fields are set, because starting reads
 * them. Checks then compare the control's state with what its callbacks told, including how often
 * they were called.
 */
#include "core/input/TouchManager.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Font.h"
#include "ui/Fingers.h"
#include "ui/controls/MyMenuList.h"
#include "ui/controls/MyUIButton.h"
#include "ui/controls/MyUIScrollBar.h"
#include "ui/controls/MyUITab.h"
#include "ui/controls/PageComponent.h"
#include "ui/controls/Types.h"
#include "ui/controls/UIPopupList.h"
#include "ui/event/EventDelegate.h"
#include "ui/event/UIEventListener.h"
#include "ui/label/UILabel.h"
#include "ui/layout/UIGrid.h"
#include "ui/sprite/UISprite.h"

namespace ui {
namespace {

class ListControlsTest : public Fingers {
protected:
    ListControlsTest() {
        RegisterControlTypes();
        frame = 0.1;
    }
    UIButton* AddButton(const Look& look) {
        Patch* patch = AddTouchable(look);
        auto* button = patch->GetNode().AddComponent<UIButton>();
        button->tweenTarget = &patch->GetNode();
        return button;
    }
};

// ---- Popup lists ----

class PopupTest : public ListControlsTest {
protected:
    PopupTest() {
        // A white picture shows tints unchanged, so the blue background and the green mark can be
        // told apart by See.
        picture = engine::Create<engine::Sprite>(Filled({255, 255, 255, 255}, 4, 4), engine::Rect{0, 0, 4, 4});
        Patch* patch = AddTouchable({.x = -10, .y = 20, .width = 40, .height = 10});
        popup = patch->GetNode().AddComponent<UIPopupList>();
        popup->trueTypeFont = engine::Font::Default();
        popup->fontSize = 8;
        popup->padding = {2, 2};
        popup->background2DSprite = popup->highlight2DSprite = picture;
        popup->backgroundColor = kBlue;
        popup->highlightColor = kGreen;
        popup->items = {"one", "two", "six"};
        // The callback gets no list, so the value is read through UIPopupList::current, which
        // holds the list being changed at that moment.
        EventDelegate::AddCallback(popup->onChange, [this](int) { picked += UIPopupList::current->value() + " "; });
        Wait();
    }
    engine::Sprite* picture;
    UIPopupList* popup;
    std::string picked;
    /// The list hangs below the widget: lines are 10 high.
    static constexpr Vector2 kPopup{-10, 20}, kSecond{-10, -1};
};

TEST_F(PopupTest, AFingerPicksAnItemWhileTheGameStands) {
    // Opening and closing have to run on real time, or the list would neither appear nor go away
    // here.
    engine::Time::SetTimeScale(0);
    Tap(kPopup);
    ASSERT_TRUE(UIPopupList::isOpen());
    Wait(3);
    Save("popup");
    EXPECT_EQ(See({{-12, 8}}), "g") << "the first item is marked";
    Tap(kSecond);
    EXPECT_EQ(picked, "two ");
    // The callback has already read "two" by now. Without keepValue the value is emptied after it
    // was told.
    EXPECT_EQ(popup->value(), "") << "a value that isn't kept is told and forgotten";
    EXPECT_FALSE(UIPopupList::isOpen());
    // The list counts as closed at once, but its node stays for a few frames.
    Wait(3);
    EXPECT_EQ(engine::Node::Find("Drop-down List"), nullptr);

    popup->keepValue = true;
    Tap(kPopup);
    // The mark starts on "one", so two steps down reach "six". A click on the open list then takes
    // the marked item.
    popup->OnNavigate(engine::Key::Down);
    popup->OnNavigate(engine::Key::Down);
    popup->OnClick();
    EXPECT_EQ(popup->value(), "six") << "and so do keys";
    EXPECT_EQ(logged, "");
}

TEST_F(PopupTest, ItOpensInAViewThatHasScrolled) {
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 80, 60});
    // The panel moves up by 40 and its clip down by 40, so the view stays put on screen. The popup
    // at local -20 is seen at -20 + 40 = 20, which is kPopup again, and the list must hang in the
    // same place as without scrolling.
    panel->GetTransform().SetLocalPosition({0, 40, 0});
    panel->SetClipOffset({0, -40});
    popup->GetTransform().SetLocalPosition({-10, -20, 0});
    Tap(kPopup);
    Wait(3);
    EXPECT_EQ(See({{-12, 8}}), "g");

    UIPopupList::Close();
    popup->position = PopupPosition::eBelow;
    popup->overlap = 5;
    // Now the popup is seen at -60 + 40 = -20, with the view's lower edge at -30. Opening below
    // leaves little room: the background shows at -24, while -28 is already within the soft edge
    // and shows nothing.
    popup->GetTransform().SetLocalPosition({-10, -60, 0});
    Wait(3);
    Tap({-10, -20});
    Wait(3);
    EXPECT_EQ(See({{-12, -24}, {-12, -28}}), "b.") << "and down to the view's soft edge";
}

TEST_F(PopupTest, ItClosesWithWhateverElseHappens) {
    Patch* other = AddTouchable({.x = 30, .y = -20, .width = 10, .height = 10});
    const struct {
        const char* what;
        // The first case does nothing itself, since the tap that follows is the touch elsewhere.
        // The case that destroys the panel has to stay last: the popup goes with it and can't be
        // enabled again, hence the break below.
        std::function<void()> happens;
    } cases[] = {{"something else is touched", [] {}},
                 {"it is disabled", [&] { popup->SetEnabled(false); }},
                 {"its panel goes", [&] { engine::DestroyImmediate(&panel->GetNode()); }}};
    for (const auto& [what, happens] : cases) {
        Tap(kPopup);
        ASSERT_TRUE(UIPopupList::isOpen()) << what;
        happens();
        if (other->GetNode().ActiveInHierarchy()) Tap({30, -20});
        Wait(4);
        EXPECT_FALSE(UIPopupList::isOpen()) << what;
        EXPECT_EQ(engine::Node::Find("Drop-down List"), nullptr) << what;
        if (std::string_view(what) == "its panel goes") break;
        popup->SetEnabled(true);
        Wait(4);
    }
}

TEST_F(PopupTest, WithoutPicturesItStaysClosed) {
    // A list that can't be drawn must not count as open, or the later tap with a picture would
    // fail.
    popup->background2DSprite = nullptr;
    Tap(kPopup);
    EXPECT_FALSE(UIPopupList::isOpen());
    popup->background2DSprite = picture;
    Tap(kPopup);
    EXPECT_TRUE(UIPopupList::isOpen()) << "and blocks no other";
}

// ---- Menus ----

TEST_F(ListControlsTest, AMenuOutlivesTheClickThatOpensIt) {
    auto touches = std::make_shared<core::TouchManager>();
    touches->InitSingleton();
    // Nothing else in this test drives the touch manager, so a step updates it each frame by 0.1,
    // the fixture's frame length. The step holds a reference to the local pointer and is therefore
    // removed before the test returns.
    const int step = engine::Frame::AddStep(engine::Phase::Update, [&] { touches->SingletonUpdate(0.1f, 0.1f); });
    engine::Node* node = AddNode("menu", panel->GetTransform(), {-30, 20, 0});
    node->SetActive(false);
    auto* menu = node->AddComponent<MyMenuList>();
    menu->myUIGrid = AddNode("grid", node->GetTransform())->AddComponent<UIGrid>();
    menu->isAutoCreatePos = false;
    menu->myUIGrid->arrangement = GridArrangement::eVertical;
    menu->myUIGrid->cellHeight = 20;
    for (int i = 0; i < 2; ++i) AddPatch(menu->myUIGrid->GetTransform(), {.x = 10, .y = -10});
    menu->BG = AddNode("background", node->GetTransform())->AddComponent<UISprite>();
    Patch* opener = AddTouchable({.x = 30, .y = -20, .width = 10, .height = 10});
    menu->triggerObj = {&opener->GetNode()};
    UIEventListener::Get(opener->GetNode()).RegistonClick([&](engine::Node*, int) { menu->SetMenuActive(true); });
    Wait();

    Tap({30, -20});
    EXPECT_TRUE(menu->curState) << "the click that opened it is beside it";
    // Two cells of 20 and 5 more make 45.
    EXPECT_EQ(menu->BG->height(), 45) << "around both entries";
    // The menu sits at (-30, 20) and its entries 10 right and 10 down of that, so this tap hits an
    // entry. The next one at (0, -20) lies beside them, and closing also deactivates the node.
    Tap({-20, 10});
    EXPECT_TRUE(menu->curState) << "one on it keeps it open";
    Tap({0, -20});
    EXPECT_FALSE(menu->curState);
    EXPECT_FALSE(node->ActiveSelf());
    engine::Frame::RemoveStep(step);
}

// ---- Buttons with captions, tabs, pages, scroll bars ----

TEST_F(ListControlsTest, AButtonRestylesItsCaption) {
    auto* button = AddTouchable({})->GetNode().AddComponent<MyUIButton>();
    button->tweenTarget = &button->GetNode();
    button->text = AddNode("text", button->GetTransform(), {3, 0, 0})->AddComponent<UILabel>();
    button->text->SetEffectColor(kBlue);
    // The colour is set before the button has started. Starting must keep it as the default
    // instead of taking the label's own colour.
    button->UpdateDefaultTextColor(kGreen);  // before the start
    button->extraSprite = AddNode("lock", button->GetTransform())->AddComponent<UISprite>();
    button->pressChange = true;
    button->textPressed = kRed;
    button->textPressedOffsetX = 2;
    button->textDisabled = kBlue;  // without `disabledChange`
    Wait();
    // Pressed moves the caption from 3 to 3 + 2 = 5 and turns its effect black. Disabled falls
    // back to green and 3, because textDisabled counts just with its switch on. The extra sprite
    // shows in the disabled state alone.
    const struct {
        ButtonState state;
        engine::Color color;
        float x;
    } cases[] = {
        {ButtonState::ePressed, kRed, 5}, {ButtonState::eDisabled, kGreen, 3}, {ButtonState::eNormal, kGreen, 3}};
    for (const auto& [state, color, x] : cases) {
        button->SetState(state, true);
        EXPECT_EQ(button->text->color(), color);
        EXPECT_EQ(button->text->effectColor(), state == ButtonState::ePressed ? engine::kBlack : kBlue);
        EXPECT_EQ(button->text->GetTransform().LocalPosition().x, x);
        EXPECT_EQ(button->extraSprite->GetNode().ActiveSelf(), state == ButtonState::eDisabled);
    }
    button->SetState(ButtonState::ePressed, true);
    // A new default colour during a press is stored and appears with the next normal state.
    button->UpdateDefaultTextColor(kBlue);
    EXPECT_EQ(button->text->color(), kRed) << "not before it is let go";
    button->SetState(ButtonState::eNormal, true);
    EXPECT_EQ(button->text->color(), kBlue);
}

TEST_F(ListControlsTest, TabsShowWhatTheirButtonsStandFor) {
    engine::Node* node = AddNode("tabs", panel->GetTransform());
    node->SetActive(false);
    auto* tabs = node->AddComponent<MyUITab>();
    const engine::Color colors[] = {kRed, kGreen, kBlue};
    for (int i = 0; i < 3; ++i) {
        tabs->buttons.emplace_back(
            AddButton({.x = -25 + 25 * static_cast<float>(i), .y = 20, .width = 10, .height = 10}));
        // The contents share one spot in the middle, so the colour there names the tab that is
        // showing.
        tabs->contents.emplace_back(AddPatch({.width = 4, .height = 4, .color = colors[i]}));
    }
    // An empty entry must be logged and passed over while the three real tabs go on working; the
    // log is checked at the end.
    tabs->buttons.emplace_back(nullptr);
    std::string told;
    tabs->selectHandler = [&](int, int index) { told += std::to_string(index) + " "; };
    node->SetActive(true);
    Wait();
    Tap({0, 20});
    EXPECT_EQ(See({{0, 0}}), "g");
    Tap({25, 20});
    EXPECT_EQ(See({{0, 0}}), "b");
    Tap({25, 20});
    EXPECT_EQ(told, "1 2 ") << "the selected one can't be clicked";
    // Going back to the first tab this way shows its content but doesn't call the handler, so the
    // note stays the same.
    tabs->ResetNoClick();
    EXPECT_EQ(See({{0, 0}}), "r");
    EXPECT_EQ(told, "1 2 ");

    // The handler destroys the tabs while their click is still being handled, so nothing may touch
    // them after it returns.
    tabs->selectHandler = [&](int, int) { engine::DestroyImmediate(node); };
    Tap({0, 20});
    EXPECT_NE(logged.find("button 为空"), logged.npos);
}

TEST_F(ListControlsTest, TabsLineUp) {
    auto* tabs = AddNode("tabs", panel->GetTransform())->AddComponent<MyUITab>();
    for (int i = 0; i < 3; ++i) tabs->buttons.emplace_back(AddButton({.x = -30, .width = 10, .height = 10}));
    tabs->isSetPos = true;
    tabs->tabSpace = 5;
    tabs->Layout(false);
    auto x = [&](std::size_t i) { return tabs->buttons[i]->GetTransform().LocalPosition().x; };
    // A width of 10 and a space of 5 make steps of 15: -30, -15, 0.
    EXPECT_EQ(x(2), 0);
    tabs->SetSelectIndex(1);
    EXPECT_TRUE(tabs->buttons[1]->GetIsEnabled()) << "scripts may still refuse it";
    // Selecting leaves the button clickable; passing true here is what disables the current one.
    tabs->SetCurIndexBtnEnable(true);
    EXPECT_FALSE(tabs->buttons[1]->GetIsEnabled());
    // The hidden tab was the selected one. The third moves up to its place at -15 and the
    // selection falls back to 0.
    tabs->InActiveTab(1);
    EXPECT_EQ(x(2), -15) << "the others close the gap";
    EXPECT_EQ(tabs->selectIndex(), 0);
}

TEST_F(ListControlsTest, PagesStayInTheBook) {
    auto* pages = AddNode("pages", panel->GetTransform())->AddComponent<PageComponent>();
    pages->nextButton = AddButton({});
    pages->frontButton = AddButton({});
    int told = 0;
    pages->SetHandler([&] { ++told; });
    // Each row starts from the page the row before it left. Without looping a page is held between
    // 1 and 5, and asking for the current one tells nobody. With looping, going past an end lands
    // on the opposite end, however far: -3 gives 5, not 2. The current page is then told again.
    const struct {
        bool loops;
        int page, shown, told;
    } cases[] = {{false, 1, 1, 1}, {false, 7, 5, 1}, {false, 5, 5, 0}, {false, 0, 1, 1},
                 {true, 6, 1, 1},  {true, -3, 5, 1}, {true, 5, 5, 1}};
    pages->SetTotalPage(5);
    // With this on, the button that leads past an end is disabled, also while pages loop.
    pages->isBorderGray = true;
    for (const auto& [loops, page, shown, times] : cases) {
        told = 0;
        pages->isPageLoop = loops;
        pages->SetCurrentPage(page);
        EXPECT_EQ(pages->currentPage, shown) << page;
        EXPECT_EQ(told, times) << page;
        EXPECT_EQ(pages->nextButton->IsEnabled(), shown != 5) << page;
        EXPECT_EQ(pages->frontButton->IsEnabled(), shown != 1) << page;
    }
    // The method is found by its name. The last row left page 5, so one step to the front gives 4.
    EventDelegate(pages, "OnClickFront").Execute();
    EXPECT_EQ(pages->currentPage, 4) << "as a button's event in the template does";
}

TEST_F(ListControlsTest, AHeldButtonScrolls) {
    engine::Node* node = AddNode("bar", panel->GetTransform());
    node->SetActive(false);
    auto* bar = node->AddComponent<MyUIScrollBar>();
    bar->SetForegroundWidget(AddPatch({.width = 60, .height = 4}));
    bar->minusBtn = AddButton({.x = -30, .y = 20, .width = 10, .height = 10});
    bar->mSize = 0.5f;
    bar->Set(0.25f, false);
    node->SetActive(true);
    Wait();
    // The difference of z and x is the share of the foreground that is drawn. It is a tenth here,
    // although mSize was given 0.5 beforehand.
    EXPECT_FLOAT_EQ(bar->foregroundWidget()->drawRegion().z - bar->foregroundWidget()->drawRegion().x, 0.1f);
    Down({-30, 20});
    // Holding has a delay before it repeats: nothing moves in 6 frames, but the value has dropped
    // after 10. It ends at exactly 0 and doesn't go below.
    Wait(6);
    EXPECT_FLOAT_EQ(bar->Value(), 0.25f) << "not at once";
    Wait(4);
    EXPECT_LT(bar->Value(), 0.25f);
    Wait(8);
    EXPECT_EQ(bar->Value(), 0);
    Up({-30, 20});
    // A size of 1 leaves nothing to scroll, so the foreground is hidden and the button can't be
    // pressed.
    bar->SetBarSize(1);
    EXPECT_FALSE(bar->foregroundWidget()->GetNode().ActiveSelf()) << "all of it shows";
    EXPECT_FALSE(bar->minusBtn->GetIsEnabled());
}

}  // namespace
}  // namespace ui
