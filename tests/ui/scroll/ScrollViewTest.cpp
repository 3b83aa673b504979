/*
 * Scrolls lists by finger, wheel, scroll bar and direct calls, and checks how far the content
 * went, what was announced on the way and which colours show. The fixture builds a list, lets it
 * settle and notes its resting place, from which later distances are measured. Gestures then run
 * through the real touch handling, and waiting in frames gives momentum and springs time to end.
 * With rows 10 high in a view of 40, n rows can scroll by 10n - 40, and most expected numbers
 * follow from that.
 */
#include <map>

#include "ui/Fingers.h"
#include "ui/bars/UIScrollBar.h"
#include "ui/layout/UIGrid.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/scroll/UICenterOnSelect.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/scroll/UIWrapContent.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

/// A view of 40 by 40 in the middle of the window, over a column of rows that are 10 high.
class ScrollTest : public Fingers {
protected:
    // View is deduced from prepare as well, and a bare lambda would not match it. Callers that
    // leave View out therefore wrap theirs in std::function.
    template <class View = UIScrollView>
    View* AddList(int rows, const std::function<void(View&)>& prepare = {}) {
        Node* node = AddNode("view", root->GetTransform());
        // The node stays inactive until the clipping, the scale and the settings from prepare are
        // in place, so the view first becomes active with its final setup. prepare comes after the
        // default scale and can replace it, but runs before this list's content node exists.
        node->SetActive(false);
        auto* clipped = node->AddComponent<UIPanel>();
        clipped->SetClipping(ClipMode::eSoftClip);
        clipped->SetBaseClipRegion({0, 0, 40, 40});
        clipped->SetClipSoftness({});
        auto* made = node->AddComponent<View>();
        made->scale = {0, 1, 0};
        if (prepare) prepare(*made);
        content = AddNode("content", node->GetTransform());
        node->SetActive(true);
        for (int i = 0; i < rows; ++i) AddRow(i);
        view = made;
        view->RegistonDragStarted([this](int) { heard += "start "; });
        view->RegistonDragFinished([this](int) { heard += "end "; });
        view->RegistonStoppedMoving([this](int) { heard += "rest "; });
        // The order matters: the rows get two frames to start, the reset puts the content in its
        // place, and only after one more frame is that place noted as zero for Way. Whatever the
        // setup announced is then forgotten.
        Wait(2);
        view->ResetPosition();
        Wait();
        top = Place();
        heard.clear();
        return made;
    }
    // Rows hang downwards from the content's origin: row 0 has its middle at 0, row 3 at -30. Even
    // rows are green and odd ones red, so a colour tells which of two neighbours is seen. A test
    // that builds a second list has to clear rows first, since this only appends.
    Patch* AddRow(int index) {
        Patch* row = AddPatch(
            content->GetTransform(),
            {.y = -10.0f * static_cast<float>(index), .width = 40, .height = 10, .color = index % 2 ? kRed : kGreen});
        row->GetNode().name = std::to_string(index);
        UITools::AddWidgetCollider(row->GetNode());
        row->GetNode().AddComponent<UIDragScrollView>();
        rows.push_back(row);
        return row;
    }
    float Place() const { return view->GetTransform().LocalPosition().y; }
    /// How far the list has scrolled.
    float Way() const { return Place() - top; }

    Node* content = nullptr;
    UIScrollView* view = nullptr;
    // Handles, because some tests destroy rows while the list is still in use.
    std::vector<engine::Handle<Patch>> rows;
    float top = 0;
    // The view's announcements in the order they came, each followed by a space.
    std::string heard;
};

TEST_F(ScrollTest, AListFollowsTheFingerGlidesOnAndStopsWhenItIsTouched) {
    AddList(100);
    Down({0, -10});
    Move({0, -5});
    EXPECT_EQ(Way(), 0) << "the way to the first drag event doesn't count";
    Move({0, 5});
    EXPECT_EQ(Way(), 10);
    Move({0, 15});
    EXPECT_EQ(Way(), 20);
    Up({0, 15});
    Wait(5);
    // The finger itself moved the list by 20, so anything beyond that is momentum.
    const float thrown = Way();
    EXPECT_GT(thrown, 30);
    EXPECT_EQ(See({{0, 19}, {0, -19}}).size(), 2u);
    Save("glide");

    Down({0, 0});
    const float stopped = Way();
    Wait(10);
    EXPECT_EQ(Way(), stopped) << "the finger holds it";
    Up({0, 0});
    Wait(10);
    EXPECT_EQ(Way(), stopped);
    EXPECT_EQ(heard, "start end rest ") << "the second touch dragged nothing";

    Swipe({0, -15}, {0, 15}, 3);
    Wait(300);
    EXPECT_EQ(heard, "start end rest start end rest ");
    EXPECT_EQ(view->panel()->clipOffset().y, -Place()) << "the rectangle stays where it is";
}

TEST_F(ScrollTest, AListFollowsASwipeThatIsOverWithinOneFrame) {
    AddList(100);
    eye->touchDragThreshold = 40;  // as in the game
    // All four events are played before a frame runs. The first move covers 42 and so passes the
    // threshold of 40; the 5 after it are the least that has to arrive as scrolling.
    for (const auto& [kind, y] : {std::pair(InputEvent::FingerDown, 12.0f),
                                  {InputEvent::FingerMove, 54.0f},
                                  {InputEvent::FingerMove, 59.0f},
                                  {InputEvent::FingerUp, 59.0f}})
        engine::Input::Play({kind, 0, {40, y}});
    Wait(5);
    EXPECT_GE(Way(), 5);
    EXPECT_EQ(heard, "start end ");
}

TEST_F(ScrollTest, WhatIsDraggedOutResistsAndSpringsBack) {
    AddList(6);
    Down({0, 15});
    // The first move only starts the drag and the other two add up to 20 downwards. Without
    // resistance Way would be -20, so a value between -20 and -5 shows that the list follows, but
    // less than the finger.
    for (float y : {5, -5, -15}) Move({0, y});
    EXPECT_GT(Way(), -20);
    EXPECT_LT(Way(), -5);
    Up({0, -15});
    Wait(200);
    EXPECT_NEAR(Way(), 0, 1);
    // Six rows are 60 high, which leaves 60 - 40 = 20 to scroll; the throw goes beyond that and
    // has to come back to it.
    Swipe({0, -15}, {0, 15}, 2);
    Wait(300);
    EXPECT_NEAR(Way(), 20, 1) << "the last row at the lower edge";
    // The rows below are gone: the content comes back by itself after the next touch.
    for (std::size_t i = 4; i < 6; ++i) engine::DestroyImmediate(&rows[i]->GetNode());
    // The four rows left just fill the view, so the right place is 0 again. This touch has no move
    // in it: letting go is enough to start the way back.
    Down({0, 0}), Up({0, 0});
    Wait(200);
    EXPECT_NEAR(Way(), 0, 1);
    EXPECT_EQ(See({{0, 15}, {0, 5}, {0, -15}}), "grr");

    // Without an effect nothing resists, and the list is left far out when its node goes inactive.
    // The finger is lifted while the view can't follow, so the view has to be back in place soon
    // after it returns.
    view->dragEffect = DragEffect::eNone;
    Down({0, 15}), Move({0, 5}), Move({0, -15});
    view->GetNode().SetActive(false);  // its window closes under the finger
    Up({0, -15});
    view->InvalidateBounds();  // as a new row does
    view->GetNode().SetActive(true);
    Wait(3);
    EXPECT_NEAR(Way(), 0, 1);
}

TEST_F(ScrollTest, ADragBelongsToItsFingerAndEndsWithIt) {
    AddList(100);
    Down({0, -10}), Move({0, -5}), Move({0, 0});
    EXPECT_NEAR(Way(), 5, 0.1);
    // This finger goes 30 down across the list; if it counted, Way would change.
    Down({10, 15}, 1), Move({10, 5}, 1), Move({10, -15}, 1);
    EXPECT_NEAR(Way(), 5, 0.1) << "the second finger does nothing";
    Up({10, -15}, 1);
    EXPECT_TRUE(view->isDragging());
    // The first finger goes on from y = 0 where it had stopped, so Way grows from 5 to 15 as if
    // the other had not been there.
    Move({0, 10});
    EXPECT_NEAR(Way(), 15, 0.1);
    Play({InputEvent::FingerCancel, 0, {0, 10}});
    EXPECT_FALSE(view->isDragging()) << "the system took it";
    Wait(300);
    EXPECT_EQ(heard, "start end rest ");

    // At y = 200 the finger is far outside the window when it is lifted, and no row lies under it
    // to be told.
    Down({0, -10}), Move({0, -5}), Move({0, 200});
    Up({0, 200});
    EXPECT_FALSE(view->isDragging()) << "it left the window";
    Wait(400);
    heard.clear();
    const float before = Way();
    Swipe({0, 10}, {0, -10}, 4);
    EXPECT_LT(Way(), before) << "and the next one drags again";
}

TEST_F(ScrollTest, ARowThatEndsWhileItIsDraggedLetsTheListGo) {
    for (const bool isEndless : {false, true}) {
        SCOPED_TRACE(isEndless);
        rows.clear();
        AddList(40, {});
        if (isEndless) content->AddComponent<UIWrapContent>()->itemSize = 10;
        Wait(2);
        Down({0, -2}), Move({0, 5}), Move({0, 9});
        ASSERT_TRUE(view->isDragging());
        Node* pressed = UICamera::GetTouch(0)->pressedObject.Get();
        ASSERT_TRUE(pressed);
        // This is the row that was to pass on the end of the drag. The view has to notice by the
        // next frame, and the later Up must not announce a second end.
        engine::DestroyImmediate(pressed);
        Wait(1);
        EXPECT_FALSE(view->isDragging());
        Up({0, 9});
        Wait(300);
        EXPECT_EQ(heard, "start end rest ");
        // The next round builds its own list in the same place, so the old one has to go first.
        engine::DestroyImmediate(&view->GetNode());
    }
}

TEST_F(ScrollTest, CallbacksMayEndTheView) {
    using Register = std::function<void(UIScrollView&, std::function<void()>)>;
    // One entry for each kind of announcement. Each destroys the view's node from inside the call,
    // while the view is still at work, so the view must not touch itself afterwards.
    const Register cases[] = {
        [](UIScrollView& v, auto end) { v.RegistonDragStarted([end](int) { end(); }); },
        [](UIScrollView& v, auto end) { v.RegistonDragingMoving([end](Vector2, Vector2, int) { end(); }); },
        [](UIScrollView& v, auto end) { v.RegistonDragFinished([end](int) { end(); }); },
        [](UIScrollView& v, auto end) { v.RegistonMomentumMove([end](int) { end(); }); },
        [](UIScrollView& v, auto end) { v.RegistonStoppedMoving([end](int) { end(); }); },
    };
    for (const Register& when : cases) {
        rows.clear();
        AddList(20);
        // The handle turns false once the node is gone, which is how the check below knows that
        // the callback ran; a plain pointer would be left dangling.
        const engine::Handle<Node> node(&view->GetNode());
        when(*view, [node] { engine::DestroyImmediate(node); });
        // One throw and a long wait pass through all the stages: start, moving, finish, momentum
        // and rest.
        Swipe({0, -15}, {0, 15}, 3);
        Wait(300);
        EXPECT_FALSE(node);
    }
    EXPECT_EQ(logged, "");
}

TEST_F(ScrollTest, TheWheelAndScrollBarsMoveTheContent) {
    Patch* frame = AddPatch({.x = 30, .width = 4, .height = 40, .color = kBlue});
    frame->GetNode().SetActive(false);
    auto* bar = frame->GetNode().AddComponent<UIScrollBar>();
    // The patch is bar and handle in one: its drawn part shrinks to the share of the content that
    // is visible. For 16 rows that is 40 / 160, a handle 10 high, which covers y from 10 to 20.
    bar->SetForegroundWidget(frame);
    bar->SetFillDirection(ProgressFillDirection::eTopToBottom);
    frame->GetNode().SetActive(true);
    UITools::AddWidgetCollider(frame->GetNode());
    AddList(16, std::function([&](UIScrollView& v) { v.verticalScrollBar = bar; }));
    EXPECT_EQ(bar->Value(), 0);
    EXPECT_FLOAT_EQ(bar->barSize(), 0.25f);
    EXPECT_EQ(See({{30, 15}, {30, 5}, {30, -15}}), "b..") << "a quarter, at the top";

    // From here each side leads in turn: the view scrolls and the bar follows, then the bar is set
    // and the view follows. The whole way is 160 - 40 = 120, so half of the bar means 60.
    view->Scroll(-2);
    Wait(100);
    EXPECT_GT(Way(), 5);
    EXPECT_NEAR(bar->Value(), Way() / 120, 0.01);

    bar->SetValue(0.5f);
    EXPECT_NEAR(Way(), 60, 0.01);
    view->SetDragAmountAndUpdate(0, 1);
    EXPECT_NEAR(Way(), 120, 0.01);
    EXPECT_EQ(bar->Value(), 1);
    // The handle is 10 high in a bar of 40 and has 30 to go. Pulled up by 20 from the bottom it
    // ends at 1 - 20 / 30, about a third, which puts the list near 40.
    Down({30, -15}), Move({30, -10}), Move({30, 5});  // the handle, half way up
    EXPECT_NEAR(bar->Value(), 1 - 20.0 / 30, 0.05);
    EXPECT_NEAR(Way(), 120 * bar->Value(), 0.5);
    Up({30, 5});
    Save("bar");
    for (std::size_t i = 8; i < 16; ++i) engine::DestroyImmediate(&rows[i]->GetNode());
    Wait();
    EXPECT_FLOAT_EQ(bar->barSize(), 0.5f) << "fewer rows, a longer handle";

    view->showScrollBars = ScrollBarVisibility::eWhenDragging;
    Wait(60);
    EXPECT_EQ(bar->alpha(), 0);
}

TEST_F(ScrollTest, FarDownALongListSmallStepsStillCount) {
    AddList(1);
    constexpr float kFar = 10'000'000;
    // Near ten million a float can only tell whole numbers apart, so adding 0.3 to such a position
    // changes nothing. The small steps have to be gathered elsewhere to make up 100 * 0.3 = 30.
    view->MoveRelative({0, kFar, 0});
    for (int i = 0; i < 100; ++i) view->MoveRelative({0, 0.3f, 0});
    EXPECT_NEAR(Way() - kFar, 30, 1);
    EXPECT_EQ(view->panel()->clipOffset().y, -Place());
}

TEST_F(ScrollTest, SettingsOfOlderTemplatesAndOddOnesHold) {
    AddList(100, std::function([](UIScrollView& v) {
                // These two fields are turned into movement, customMovement and contentPivot when
                // the view becomes active, which is why they are set in prepare. A scale that is
                // neither 0 nor 1 becomes a custom movement.
                v.scale = {0.5f, 0, 0};
                v.relativePositionOnReset = {1, 0};
            }));
    EXPECT_EQ(view->movement, ScrollMovement::eCustom);
    EXPECT_EQ(view->customMovement.x, 0.5f);
    EXPECT_EQ(view->contentPivot, Pivot::eTopRight);
    view->movement = ScrollMovement::eVertical;
    view->ResetPosition();
    // The new movement and reset gave the content another resting place, so Way needs a new zero.
    top = Place();

    // Nothing slows the glide now, so even a short swipe runs to the end: 100 rows of 10 less the
    // view's 40 make 960.
    view->dampenStrength = 0;
    Swipe({0, -10}, {0, 10}, 4);
    Wait(2000);
    EXPECT_NEAR(Way(), 960, 1) << "it glides up to the end";

    view->GetNode().SetActive(false);
    view->GetNode().SetActive(true);
    view->disableDragIfFits = true;
    // Three rows are 30 high and fit into 40.
    for (std::size_t i = 3; i < rows.size(); ++i) engine::DestroyImmediate(&rows[i]->GetNode());
    view->ResetPosition();
    const float before = Place();
    Swipe({0, 15}, {0, -5}, 4);
    Wait(10);
    EXPECT_EQ(Place(), before) << "what fits stays";
}

TEST_F(ScrollTest, PagesTurnAmongThoseThatShow) {
    AddList(0, std::function([](UIScrollView& v) { v.scale = {1, 0, 0}; }));
    Patch* page[5];
    for (int i = 0; i < 5; ++i) {
        page[i] = AddPatch(content->GetTransform(), {.x = 40.0f * static_cast<float>(i), .width = 40, .height = 40});
        UITools::AddWidgetCollider(page[i]->GetNode());
        page[i]->GetNode().AddComponent<UIDragScrollView>();
    }
    // Page 1 keeps its place in the row but is hidden, so turning on from page 0 has to lead to
    // page 2.
    page[1]->GetNode().SetActive(false);
    auto* center = content->AddComponent<UICenterOnChild>();
    center->nextPageThreshold = 8;
    Wait(100);
    EXPECT_EQ(center->centeredObject(), &page[0]->GetNode());
    const struct {
        float swipe;
        // Each swipe starts from the page the one before it left. A way of 4 is below the
        // threshold of 8 and turns nothing; 10 to the right finds no page before the first, and
        // the second swipe on page 4 finds none after it.
        int page;
    } cases[] = {{-4, 0}, {10, 0}, {-12, 2}, {-12, 3}, {-12, 4}, {-12, 4}, {12, 3}};
    for (const auto& c : cases) {
        Swipe({0, 0}, {c.swipe, 0}, 6);
        Wait(200);
        EXPECT_EQ(center->centeredObject(), &page[c.page]->GetNode()) << c.swipe;
        EXPECT_NEAR(page[c.page]->GetTransform().Position().x, 0, 0.01) << "it lies in the middle";
    }
    // Page 3 is in the middle at this point, so the view loses the page it shows as well as the
    // one behind it.
    for (const int gone : {3, 4}) page[gone]->GetNode().SetActive(false);
    view->StayWithContent();
    Wait(200);
    EXPECT_EQ(center->centeredObject(), &page[2]->GetNode()) << "the last one that is left";
}

TEST_F(ScrollTest, AFewItemsMakeAnEndlessList) {
    AddList(7);
    auto* wrap = content->AddComponent<UIWrapContent>();
    wrap->itemSize = 10;
    std::map<std::string, int> shown;
    wrap->onInitializeItem = [&](Node* item, int, int index) { shown[item->name] = index; };
    Wait(2);
    EXPECT_EQ(shown["0"], 0);
    EXPECT_EQ(shown["4"], -4);
    // One jump far beyond the 70 that the seven items cover. Which indices they get doesn't
    // matter, but they have to follow each other without a hole or a double.
    view->MoveRelative({0, 1000, 0});
    std::vector<int> indices;
    for (const auto& [name, index] : shown) indices.push_back(index);
    std::ranges::sort(indices);
    for (std::size_t i = 1; i < indices.size(); ++i) EXPECT_EQ(indices[i], indices[i - 1] + 1);
    // The points lie 10 apart, one for each row's height in the view, and a dot stands for a place
    // where no row is drawn.
    const auto hasGaps = [&] { return See({{0, 18}, {0, 8}, {0, -2}, {0, -12}}).find('.') != std::string::npos; };
    EXPECT_FALSE(hasGaps());
    view->ResetPosition();
    EXPECT_FALSE(hasGaps());
    EXPECT_FALSE(view->restrictWithinPanel);

    wrap->minIndex = -200;
    wrap->maxIndex = 0;
    // Index 0 is the topmost one allowed, and this goes 1200 past it. The items stop there, the
    // largest index stays 0, and the view is told to hold its content within bounds again.
    view->MoveRelative({0, -1200, 0});
    EXPECT_TRUE(view->restrictWithinPanel) << "beyond the first one";
    for (const auto& row : rows) EXPECT_TRUE(row->GetNode().ActiveSelf()) << "all is there to spring back";
    int last = -1000;
    for (const auto& [name, index] : shown) last = std::max(last, index);
    EXPECT_EQ(last, 0);
}

TEST_F(ScrollTest, AClickedRowComesToTheMiddle) {
    AddList(20, std::function([](UIScrollView& v) { v.disableDragIfFits = true; }));
    const struct {
        int row;
        // Row n is in the middle at 10n - 15, as row 0 starts with its middle at 15. Row 10 gives
        // 85; row 0 would give -15 and row 19 would give 175, so these stop at the ends, 0 and 200
        // - 40 = 160.
        float way;
    } cases[] = {{10, 85}, {0, 0}, {19, 160}};
    for (const auto& c : cases) {
        rows[static_cast<std::size_t>(c.row)]->GetNode().AddComponent<UICenterOnSelect>()->OnClick();
        Wait(100);
        EXPECT_NEAR(Way(), c.way, 0.01) << c.row;
    }
}

TEST_F(ScrollTest, AListAsksForMoreAtItsEnd) {
    auto* list = AddList<MyUIScrollView>(8);
    auto* grid = content->AddComponent<UIGrid>();
    grid->cellHeight = 10;
    grid->maxPerLine = 1;
    int asked = 0;
    list->RegiestGetSection(
        grid, [&](int id) { asked += id; }, 5);
    Swipe({0, 0}, {0, 6}, 3);
    EXPECT_EQ(asked, 0);
    Wait(200);
    list->SetDragAmountAndUpdate(0, 1);
    Wait();
    Swipe({0, 0}, {0, 10}, 5);
    EXPECT_EQ(asked, 5);
    // Eight rows of 10 against a view of 40.
    EXPECT_NEAR(list->GetVerticalBoundPanelRatio(), 2, 0.001);
}

}  // namespace
}  // namespace ui
