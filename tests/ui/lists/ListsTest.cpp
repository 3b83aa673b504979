/*
 * Checks the lists that scripts fill: recycling grids, plain and batched grids, tables and trees
 * inside a scroll view of 40 by 40. A test sets a template and a count and lets frames pass until
 * the template is loaded. It then compares which rows show, what the script's callback has noted
 * and what colours are on the screen. The fixture steps the windows, the resource manager, the
 * timers and the screen together in Pass. The view of the latest AddList is kept in a member,
 * which the scrolling tests move.
 */
#include <limits>

#include <gmock/gmock.h>

#include "client/events/TimerManager.h"
#include "core/parallel/Waiting.h"
#include "script/binder/LuaState.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/Fingers.h"
#include "ui/event/UIEventListener.h"
#include "ui/input/UICamera.h"
#include "ui/lists/MyReusableGrid.h"
#include "ui/lists/MyTree.h"
#include "ui/lists/MyUIGrid.h"
#include "ui/lists/MyUITable.h"
#include "ui/lists/Types.h"
#include "ui/lists/UIActiveBinder.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/templates/Windows.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

/// Does something when its node shows next.
class Waker : public engine::Component {
    ENGINE_TYPE(Waker);

public:
    std::function<void()> once;
    void OnEnable() override {
        // The call is taken out before it runs, so it can wake this node again without being
        // repeated.
        if (const auto call = std::exchange(once, nullptr)) call();
    }
};
ENGINE_DEFINE(Waker, engine::Component, "Test.Waker") {}

using engine::Node;
using engine::Vector2;
using script::LuaEngineBridge;
using testing::Contains;
using testing::HasSubstr;

/// Lists in a view of 40 by 40 in the middle of the window. Their rows are templates of 40 by 10, a green one and a red
/// one, and scripts note what they hear.
class ListsTest : public Windows {
protected:
    // A fixture can't be made while its TestBody is abstract, so an empty one lets it serve as a
    // member. The using declarations open the protected helpers to the tests.
    struct Screen : Fingers {
        void TestBody() override {}
        using Fingers::AddNode, Fingers::Swipe, Fingers::Down, Fingers::Move, Fingers::Up, Fingers::Wait, Fingers::See,
            Fingers::Save, Fingers::root, Fingers::logged;
    };

    ListsTest() {
        RegisterListTypes();
        for (const auto& [name, color] : {std::pair("green", kGreen), {"red", kRed}})
            AddWindow(name, [&](Node& top) {
                top.layer = 0;
                auto* patch = top.AddComponent<Patch>();
                patch->SetDimensions(40, 10);
                patch->SetColor(color);
                // With the pivot at the top left, a row's place is its upper edge, and row n
                // covers 10 * n to 10 * n + 10 from the top of the list.
                patch->SetRawPivot(Pivot::eTopLeft);
                top.AddComponent<UIDragScrollView>();
            });
        LuaEngineBridge::Instance = std::make_shared<LuaEngineBridge>();
        LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        // The script keeps the same books as a recycling list. Made rows wait in the queue, a
        // shown one moves from its front into shown under its index, and a hidden one goes back to
        // its end. Each call is noted as id, length and last index. The error for a failing index
        // comes last, after the books are kept.
        Run(R"(
            notes, queue, shown, fails = {}, {}, {}, {}
            LuaCallBackMgr = {}
            for _, kind in ipairs({'int', 'uint', 'string', 'float', 'bool'}) do
                for i = 0, 5 do LuaCallBackMgr['CallOnTouchDic_' .. kind .. 'Buffer' .. i] = {} end
            end
            function LuaCallBackMgr.CallListLoadComplete(id, list, last)
                notes[#notes + 1] = id .. ':' .. list.Length .. ':' .. last
                -- as the scripts of a recycling list do: 1 made, 2 shown, 3 hidden
                if id == 1 then for i = 0, list.Length - 1 do queue[#queue + 1] = list[i] end end
                if id == 2 then shown[last] = table.remove(queue, 1) end
                if id == 3 then queue[#queue + 1] = shown[last] shown[last] = nil end
                if fails[last] then error('oh') end
            end)");
    }
    // The bridge is static, so the Lua state has to go with the test.
    ~ListsTest() override { LuaEngineBridge::Instance.reset(); }

    static std::string Run(const std::string& text) {
        return LuaEngineBridge::Instance->lua()->DoString(text).AsText();
    }
    // Reading empties the notes, so a comparison covers just what came since the last one.
    static std::string Notes() { return Run("local t = table.concat(notes, ' ') notes = {} return t"); }
    void Pass(int frames = 1) {
        for (; frames > 0; --frames) {
            Frame(0.01f);
            manager->SingletonUpdate(0, 0.01f);
            client::TimerManager::Instance->SingletonUpdate(0, 0.01f);
            screen.Wait();
        }
    }
    template <class Condition>
    void PassUntil(Condition holds) {
        // The comma runs a frame and gives false, so the condition is asked again after it. If the
        // wait fails, the assertion leaves this helper but not the test that called it.
        ASSERT_TRUE(core::Until([&] { return holds() || (Pass(), false); }));
    }

    template <class List>
    List* AddList(const std::function<void(List&)>& prepare = {}) {
        Node* node = screen.AddNode("view", screen.root->GetTransform());
        // The node sleeps until the list is prepared, so the list wakes with its settings in
        // place.
        node->SetActive(false);
        auto* panel = node->AddComponent<UIPanel>();
        panel->SetClipping(ClipMode::eSoftClip);
        // The region's middle is at 20, -20 and the node at -20, 20, so the view covers -20 to 20
        // of the window both ways and the first row begins at its upper edge.
        panel->SetBaseClipRegion({20, -20, 40, 40});
        panel->SetClipSoftness({});
        // Set before prepare runs, so that a list can be given its view there.
        view = node->AddComponent<MyUIScrollView>();
        view->scale = {0, 1, 0};
        node->GetTransform().SetLocalPosition({-20, 20, 0});
        auto* list = screen.AddNode("list", node->GetTransform())->template AddComponent<List>();
        if (prepare) prepare(*list);
        node->SetActive(true);
        return list;
    }
    MyReusableGrid* AddLongList(int count, int perLine = 1) {
        auto* list = AddList<MyReusableGrid>([perLine](MyReusableGrid& l) {
            l.maxPerLine = perLine;
            l.cellWidth = 40;
            l.cellHeight = 10;
        });
        list->SetItemLoadPath("green");
        // These ids are the ones that the script in the constructor tells apart: made, shown and
        // hidden.
        list->SetScriptCallbacks(1, 2, 3);
        list->SetData(count);
        PassUntil([&] { return !Rows(*list).empty(); });
        // Rows that are hidden get a collider too, since they are shown later under other indices.
        for (MyUIGridItem* row : list->GetNode().GetComponentsInChildren<MyUIGridItem>(true))
            UITools::AddWidgetCollider(row->GetNode());
        return list;
    }
    /// Those that show, by index.
    static std::vector<int> Rows(const engine::Component& list) {
        std::vector<int> indices;
        for (MyUIGridItem* row : list.GetNode().GetComponentsInChildren<MyUIGridItem>())
            indices.push_back(row->sortIndex);
        std::ranges::sort(indices);
        return indices;
    }
    // Hidden rows count as well, so this tells whether rows are used again or made anew.
    static int NodeCount(const engine::Component& list) { return list.GetTransform().ChildCount(); }

    Screen screen;
    MyUIScrollView* view = nullptr;
};

TEST_F(ListsTest, AListOf100000RowsIsAsLightAsItsView) {
    MyReusableGrid* list = AddLongList(100'000);
    EXPECT_THAT(Rows(*list), testing::ElementsAre(0, 1, 2, 3, 4));
    // Eight rows are made in one call and five are shown. Four fill the height of 40, and the
    // fifth begins at its lower edge and counts because it touches the view.
    EXPECT_EQ(Notes(), "1:8:0 2:0:0 2:0:1 2:0:2 2:0:3 2:0:4");
    // The two nodes beside the rows belong to the list. They remain when its rows are destroyed.
    EXPECT_EQ(NodeCount(*list), 8 + 2);
    EXPECT_FLOAT_EQ(view->bounds().Size().y, 1'000'000);

    auto check = [&](const char* when) {
        SCOPED_TRACE(when);
        // The rows that show have to begin at or above the upper edge of the view and end at or
        // below its lower one, or at the end of the list. No index may be missing between them,
        // and the script has to hold the same node for an index as the list does.
        const float top = -view->panel()->clipOffset().y;
        const std::vector<int> rows = Rows(*list);
        ASSERT_FALSE(rows.empty());
        EXPECT_LE(static_cast<float>(rows.front()) * 10, top);
        EXPECT_GE(static_cast<float>(rows.back() + 1) * 10, std::min(top + 40, 1e6f));
        EXPECT_EQ(rows.back() - rows.front() + 1, std::ssize(rows)) << "a gap";
        EXPECT_LE(rows.size(), 8u);
        for (MyUIGridItem* row : list->GetNode().GetComponentsInChildren<MyUIGridItem>())
            EXPECT_EQ(Run("return tostring(shown[" + std::to_string(row->sortIndex) + "])"),
                      std::to_string(row->findId));
    };
    screen.Swipe({0, -15}, {0, 18}, 2);
    for (int i = 0; i < 60; ++i) {
        Pass();
        check("glide");
    }
    EXPECT_GE(Rows(*list).front(), 3);
    // 99,990 leaves the view ten rows before the end, and 100,000 is one past the last index. Both
    // have to end on a full view.
    for (const int index : {50'000, 99'990, 100'000, 3}) {
        list->ScrollTo(index);
        Pass();
        check("jump");
        EXPECT_EQ(screen.See({{0, 15}, {0, -15}}), "gg") << index;
    }
    EXPECT_EQ(Rows(*list).front(), 2) << "the row above still touches the view";
    EXPECT_EQ(NodeCount(*list), 8 + 2);
    list->ScrollTo(-1);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("MyGrid的ScrollTo")));
    // The view then reaches from 30 to 110 in the list, and row 10 ends there.
    view->panel()->SetBaseClipRegion({20, -40, 40, 80});
    Pass();
    EXPECT_EQ(Rows(*list).back(), 10) << "a larger screen needs more rows";
}

TEST_F(ListsTest, ARowIsDrawnInTheFrameInWhichItFirstShows) {
    AddLongList(1000);
    // The view jumps to 28 and is looked at without a Pass, so the rows from 5 on have to be
    // placed and drawn in this same frame.
    view->MoveRelative({0, 28, 0});
    EXPECT_EQ(screen.See({{0, 15}, {0, 5}, {0, -5}, {0, -15}}), "gggg");
}

TEST_F(ListsTest, AListThatIsWiderThanItsViewHasNoHoles) {
    AddLongList(60, 3);
    // A line is three cells of 40. The view moves to the second cell and two lines down, so the
    // cells beside it are out of sight while their line is needed.
    view->MoveRelative({-40, 20, 0});
    EXPECT_EQ(screen.See({{0, 15}, {0, 5}, {0, -5}, {0, -15}}), "gggg");
}

TEST_F(ListsTest, ADragGoesOnWhereItsRowHasLeftTheView) {
    MyReusableGrid* list = AddLongList(1000);
    screen.Down({0, 12});
    float before = 0;
    // The finger starts on row 0, which is out of the view once the list has moved by 10. The row
    // has to stay until the finger lifts, or the drag would lose the thing it holds. The first
    // move of 4 just starts the drag, so the way counted is 29 - 16 = 13.
    for (const float y : {16, 20, 24, 29}) {
        screen.Move({0, y});
        EXPECT_TRUE(view->isDragging()) << y;
        EXPECT_GE(-view->panel()->clipOffset().y, before);
        before = -view->panel()->clipOffset().y;
    }
    EXPECT_NEAR(before, 13, 0.1);
    screen.Up({0, 29});
    Pass(60);
    EXPECT_GT(Rows(*list).front(), 0) << "and then the row goes";
}

TEST_F(ListsTest, ADragGoesOnWhereTheListGrows) {
    MyReusableGrid* list = AddLongList(50);
    screen.Down({0, -15}), screen.Move({0, -10}), screen.Move({0, -5});
    const float before = view->panel()->clipOffset().y;
    int count = 50;
    for (const float y : {0, 5, 15, 30, 35}) {
        // The argument is the new total and not the number of added rows.
        list->AddSomeData(++count);
        screen.Move({0, y});
    }
    // From -5 to 35 the finger goes 40, and the list has to follow all of it although it grew
    // before every step.
    EXPECT_NEAR(before - view->panel()->clipOffset().y, 40, 0.1) << "also beyond its edge";
    list->AddSomeData(++count);
    screen.Up({0, 35});
    Pass(5);
    EXPECT_GT(before - view->panel()->clipOffset().y, 41) << "it glides on";
}

TEST_F(ListsTest, ATapIsToldOnceWhereTheListGrows) {
    MyReusableGrid* list = AddLongList(50);
    std::string heard;
    for (MyUIGridItem* row : list->GetNode().GetComponentsInChildren<MyUIGridItem>(true)) {
        Node* button = screen.AddNode("button", row->GetTransform());
        // A button lies above its row and covers the row's left end, so the finger at -15, 5 meets
        // the button of row 1.
        auto* patch = button->AddComponent<Patch>();
        patch->SetDimensions(10, 10);
        patch->SetRawPivot(Pivot::eTopLeft);
        patch->SetDepth(1);
        UITools::AddWidgetCollider(*button);
        button->AddComponent<UIDragScrollView>();
        auto& listener = UIEventListener::Get(*button);
        listener.RegistOnPress([&](Node*, bool isPressed, int) { heard += isPressed ? "down " : "up "; });
        listener.RegistonClick([&, row](Node*, int) { heard += "click " + std::to_string(row->sortIndex); });
        // Growing the list wakes rows while a finger is down. No touch may be current at that
        // moment.
        row->GetNode().AddComponent<Waker>()->once = [] {
            EXPECT_FALSE(UICamera::currentTouch) << "buttons of other rows would light up";
        };
    }
    screen.Down({-15, 5});
    // The list grows twice between press and release, and still there is one press, one release
    // and one click.
    for (const int count : {51, 52}) list->AddSomeData(count);
    screen.Up({-15, 5});
    EXPECT_EQ(heard, "down up click 1");
}

TEST_F(ListsTest, ALongListChangesUnderTheFingerAndInItsCallbacks) {
    MyReusableGrid* list = AddLongList(50);
    screen.Down({0, -10}), screen.Move({0, 0}), screen.Move({0, 15});
    Pass();
    const int first = Rows(*list).front();
    EXPECT_GT(first, 0);
    list->AddSomeData(60);
    EXPECT_EQ(Rows(*list).front(), first) << "it stays where it is";
    // The argument is the total that remains, so just the rows first and first + 1 are left.
    list->DeleteSomeData(first + 2);
    EXPECT_EQ(Rows(*list).size(), 2u);
    list->SetData(3);
    EXPECT_THAT(Rows(*list), testing::ElementsAre(0, 1, 2));
    screen.Up({0, 15});
    Pass(10);
    list->SetData(0);
    EXPECT_TRUE(Rows(*list).empty());
    // Places and sizes of that many rows must not overflow.
    list->SetData(std::numeric_limits<int>::max());
    EXPECT_EQ(Rows(*list).size(), 5u);
    list->ScrollTo(5000);
    Pass();
    // The view stood near row 5000. It has to come back to the last of the 20 rows, and the bounds
    // shrink to 20 * 10.
    list->DeleteSomeData(20);
    Pass();
    EXPECT_EQ(Rows(*list).back(), 19) << "nobody could drag back an empty view";
    EXPECT_EQ(screen.See({{0, 15}, {0, -15}}), "gg");
    EXPECT_EQ(view->bounds().Size().y, 200) << "and nobody can drag it past the last row";
    // The view began at 160, which is now the end of the list, so row 15 touches its edge without
    // being seen. That isn't enough to leave it there.
    list->DeleteSomeData(16);
    Pass();
    EXPECT_EQ(screen.See({{0, 15}, {0, -15}}), "gg") << "the last row only touches the view";
    list->DeleteSomeData(0);
    list->AddSomeData(6);
    Pass();
    EXPECT_EQ(screen.See({{0, 15}, {0, -15}}), "gg");

    // The callback for index 2 throws. The other four rows have to be shown all the same, and the
    // error is logged.
    Run("queue, shown, fails = {}, {}, {[2] = true}");
    list->SetData(10);
    EXPECT_EQ(Rows(*list).size(), 5u) << "a failing row costs nothing but its own";
    EXPECT_THAT(log.Take(), Contains(HasSubstr("oh")));

    // The wheel leaves a movement that goes on for some frames. New data starts at the top and has
    // to stop it.
    view->Scroll(-1);
    list->SetData(10);
    Pass(30);
    EXPECT_EQ(view->panel()->clipOffset(), engine::Vector2{}) << "the wheel meant the rows before";

    // Waking rows ask for two rows while SetData(10) is still at work. The inner call is the later
    // wish, so it has to hold.
    for (MyUIGridItem* row : list->GetNode().GetComponentsInChildren<MyUIGridItem>(true))
        row->GetNode().AddComponent<Waker>()->once = [list] { list->SetData(2); };
    list->SetData(10);
    EXPECT_THAT(Rows(*list), testing::ElementsAre(0, 1)) << "what a row asked for when it woke";

    // The view is moved away first, so that the red rows are seen to begin from the top.
    view->MoveRelative({0, 30, 0});
    list->SetItemLoadPath("red");
    list->SetData(10);
    PassUntil([&] { return screen.See({{0, 15}}) == "r"; });
    EXPECT_THAT(Rows(*list), testing::ElementsAre(0, 1, 2, 3, 4)) << "from their start";
    EXPECT_EQ(NodeCount(*list), 8 + 2) << "the green ones are gone";
    list->DestroyItems();
    Pass();
    EXPECT_EQ(NodeCount(*list), 2);
}

TEST_F(ListsTest, AGridHasARowForEachPieceOfData) {
    // The first argument of SetData is the id that the callback gets, and 7 is one that the script
    // just notes.
    auto* grid = AddList<MyUIGrid>([](MyUIGrid& g) {
        g.maxPerLine = 1;
        g.cellHeight = 10;
    });
    grid->SetData(7, 3);
    Pass(3);
    EXPECT_EQ(Notes(), "") << "there is no template yet";
    grid->SetItemLoadPath("green");
    PassUntil([&] { return Rows(*grid).size() == 3; });
    EXPECT_EQ(Notes(), "7:3:2");
    EXPECT_EQ(screen.See({{0, 15}, {0, 5}, {0, -5}, {0, -15}}), "ggg.");

    const struct {
        int count;
        const char* notes;
        int nodes;
    } cases[] = {{1, "7:1:0", 3}, {4, "7:4:3", 4}, {0, "7:0:-1", 4}, {2, "7:2:1", 4}};
    for (const auto& c : cases) {
        grid->SetData(7, c.count);
        grid->Refresh();
        Pass();
        EXPECT_EQ(Notes(), c.notes);
        EXPECT_EQ(std::ssize(Rows(*grid)), c.count);
        EXPECT_EQ(NodeCount(*grid), c.nodes) << "rows are used again";
    }
    // A refresh must not show again what a script has hidden.
    grid->GetChild(1)->GetNode().SetActive(false);
    grid->Refresh();
    Pass();
    EXPECT_EQ(Rows(*grid).size(), 1u) << "a script has hidden the other one";
    grid->SetItemLoadPath("red");
    PassUntil([&] { return screen.See({{0, 15}, {0, 5}}) == "rr"; });
    EXPECT_EQ(NodeCount(*grid), 2);
    grid->Clear();
    grid->SetData(7, 3);
    PassUntil([&] { return Rows(*grid).size() == 3; });

    // The rows that are there stay when the new template can't be loaded, so three objects are
    // still counted afterwards.
    grid->SetItemLoadPath("nothing");
    Pass(5);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("MyUIGrid can not load nothing")));
    const int before = UIResManager::Instance->GetUIObjectNums();
    EXPECT_EQ(before, 3);
    engine::DestroyImmediate(&view->GetNode());
    Pass();
    EXPECT_EQ(UIResManager::Instance->GetUIObjectNums(), 0) << "nothing is left of a closed window";
}

TEST_F(ListsTest, AListThatGetsShorterStaysInSight) {
    // The bounds are measured again first, or the end would be that of the rows before.
    const auto atEnd = [&] {
        view->InvalidateBounds();
        view->SetDragAmountAndUpdate(0, 1);
    };
    const auto see = [&] { return screen.See({{0, 15}, {0, 5}, {0, -5}, {0, -15}}); };
    auto* grid = AddList<MyUIGrid>([](MyUIGrid& g) {
        g.maxPerLine = 1;
        g.cellHeight = 10;
    });
    grid->SetItemLoadPath("green");
    grid->SetData(7, 20);
    PassUntil([&] { return Rows(*grid).size() == 20; });
    constexpr int kWhile = 15;  // until it is taken for whole
    // The list is shortened while the view stands at its end, so the view has to come back. Six
    // rows still fill it, two stand at its top.
    for (const int count : {18, 6, 0, 2}) {
        atEnd();
        grid->SetData(7, count);
        Pass(kWhile);
        EXPECT_EQ(see(), count == 0 ? "...." : count == 2 ? "gg.." : "gggg") << count;
    }
    grid->SetData(7, 20);
    Pass(2);
    atEnd();
    grid->SetData(7, 6);
    for (int i = 0; i < kWhile; ++i) {
        // The last row changes its height between 10 and 12 in every frame. A view that waited for
        // its content to come to rest would never return.
        grid->GetChild(5)->GetNode().GetComponent<Patch>()->SetDimensions(40, 10 + i % 2 * 2);
        Pass();
    }
    EXPECT_EQ(see(), "gggg") << "also while something pulses in a row";
    grid->SetData(7, 20);
    Pass(2);
    atEnd();
    view->GetNode().SetActive(false);
    grid->SetData(7, 6);
    Pass(2);
    view->GetNode().SetActive(true);
    Pass(kWhile);
    EXPECT_EQ(see(), "gggg") << "shortened while it was hidden";

    atEnd();
    const float end = view->panel()->clipOffset().y;
    const auto rows = grid->CollectChildren();
    // All rows but the first go and come back without a frame in between, so the view has nothing
    // to follow and stays at the end.
    for (const bool isShown : {false, true}) {
        for (std::size_t i = 1; i < rows.size(); ++i) rows[i]->GetNode().SetActive(isShown);
        grid->Reposition();
    }
    Pass(kWhile);
    EXPECT_EQ(view->panel()->clipOffset().y, end) << "filled anew at once";
    for (auto* row : rows) row->GetNode().SetActive(false);
    grid->Reposition();
    Pass();
    for (auto* row : rows) {
        row->GetNode().SetActive(true);
        grid->Reposition();
        // Five frames between rows are fewer than kWhile, so the list never counts as complete
        // while it is short, and the view has to wait for the rest.
        Pass(5);
    }
    Pass(kWhile);
    EXPECT_EQ(view->panel()->clipOffset().y, end) << "filled anew, row by row";

    view->panel()->SetClipSoftness({0, 4});
    view->ResetPosition();
    view->MoveRelative({0, 4, 0});  // as a template may have it
    // Three rows and two both fit into the view, so there is no reason to move it from where it
    // was put.
    for (const int count : {3, 2}) {
        grid->SetData(7, count);
        Pass(kWhile);
        EXPECT_EQ(view->panel()->clipOffset().y, 0) << "nobody has scrolled it";
    }
    // The next view takes the same place in the window, and the rows of this one would be seen
    // through it.
    engine::DestroyImmediate(&view->GetNode());

    auto* table = AddList<MyUITable>([](MyUITable& t) { t.columns = 1; });
    table->SetItemLoadPath("green");
    for (const int count : {20, 5}) {
        table->SetData(7, count);
        // The table keeps its 20 nodes when it is cut to 5.
        PassUntil([&] { return NodeCount(*table) == 20; });
        // New rows of a table stay hidden until it is placed, so the test has to call for it.
        table->Reposition();
        Pass(kWhile);
        EXPECT_EQ(see(), "gggg") << count;
        atEnd();
    }
    auto* row = table->GetNode().GetComponentInChildren<Patch>();
    // One row grows to 200 and shrinks again while the view stands at the end, so the list gets
    // shorter without losing a row.
    for (const int height : {200, 10}) {
        row->SetDimensions(40, height);
        table->Reposition();
        Pass(kWhile);
        EXPECT_EQ(see(), "gggg") << "a row of " << height;
        atEnd();
    }
}

TEST_F(ListsTest, RowsSlideInOneAfterAnother) {
    auto* grid = AddList<MyUIGrid>([](MyUIGrid& g) {
        g.maxPerLine = 1;
        g.cellHeight = 10;
        g.isMoveTween = g.isJustOneMoveTween = true;
    });
    grid->SetItemLoadPath("green");
    grid->SetData(7, 3);
    PassUntil([&] { return Rows(*grid).size() == 3; });
    Pass(8);
    auto x = [&](int row) { return grid->GetTransform().Child(row)->LocalPosition().x; };
    // After eight frames an earlier row is nearer to its place at 0 than the next one.
    EXPECT_LT(x(0), x(1));
    EXPECT_LT(x(1), x(2));
    screen.Save("slide");
    Pass(30);
    EXPECT_EQ(x(2), 0);
    grid->Refresh();
    Pass(3);
    EXPECT_EQ(x(2), 0) << "only once";
}

TEST_F(ListsTest, ABatchComesWhenTheUserNearsTheEnd) {
    auto* grid = AddList<MyUIGridEx>([this](MyUIGridEx& g) {
        g.maxPerLine = 1;
        g.cellHeight = 10;
        g.m_scrollView = view;
    });
    grid->SetOnceInitCount(6);
    grid->SetItemLoadPath("green");
    grid->SetData(7, 15);
    PassUntil([&] { return !Rows(*grid).empty(); });
    EXPECT_EQ(Rows(*grid).size(), 6u);
    Node& hidden = grid->GetChild(2)->GetNode();
    hidden.SetActive(false);
    // A drag at the end brings the next batch of 6, so 6 rows become 12 and then 15, where the
    // data ends. The third drag finds nothing to add and calls nothing.
    for (const std::size_t count : {12u, 15u, 15u}) {
        view->SetDragAmountAndUpdate(0, 1);
        view->CallonDragStarted();
        EXPECT_EQ(Rows(*grid).size(), count - 1) << "without the one that a script has hidden";
    }
    EXPECT_EQ(Notes(), "7:15:5 7:15:11 7:15:14");
    grid->SetData(7, 20);
    // The new data is taken in the next frame. A drag before that must not add rows to the old
    // ones, so one call for the first batch of 6 follows.
    view->CallonDragStarted();  // the rows still show the old data
    Pass();
    EXPECT_EQ(Notes(), "7:20:5");
    EXPECT_EQ(Rows(*grid).size(), 6u);
}

TEST_F(ListsTest, ATablesNewRowsWaitUntilTheyAreFilled) {
    auto* table = AddList<MyUITable>([](MyUITable& t) {
        t.columns = 2;
        t.padding = {0, 1};
    });
    Pass(2);
    table->SetItemLoadPath("green");
    table->SetData(7, 3);
    PassUntil([&] { return NodeCount(*table) == 3; });
    // The rows are there but hidden, so nobody sees them before the script has filled them.
    EXPECT_TRUE(Rows(*table).empty());
    table->Reposition();
    EXPECT_EQ(Rows(*table).size(), 3u);
    EXPECT_EQ(table->xOffset, 40);
    // A cell is 10 high with a padding of 1 above and below, which makes 12. The third row begins
    // the second line, and its own padding puts it at -13.
    EXPECT_FLOAT_EQ(table->yOffset, 12);
    EXPECT_FLOAT_EQ(table->GetTransform().Child(2)->LocalPosition().y, -13);
    table->SetData(7, 1);
    // Even when hidden children count, the two rows that wait must not: the table is one column of
    // 40 wide and not two.
    table->hideInactive = false;
    table->Reposition();
    EXPECT_EQ(table->xOffset, 40) << "rows that wait take no room";
    EXPECT_EQ(table->GetTableSize().x, 40);
}

TEST_F(ListsTest, ATableChangesWhileItIsHidden) {
    auto* table = AddList<MyUITable>([](MyUITable& t) { t.columns = 1; });
    table->SetItemLoadPath("green");
    table->SetData(7, 3);
    PassUntil([&] { return NodeCount(*table) == 3; });
    table->Reposition();
    view->GetNode().SetActive(false);
    for (const int count : {1, 3, 4}) {
        // The table is off, so the changes have to add up without its frames. It needs one more
        // row than before and uses the other three again.
        table->SetData(7, count);
        table->Reposition();
    }
    view->GetNode().SetActive(true);
    Pass(2);
    EXPECT_EQ(NodeCount(*table), 4) << "rows are used again";
    EXPECT_EQ(Rows(*table).size(), 4u);
    EXPECT_EQ(screen.See({{0, 15}, {0, 5}, {0, -5}, {0, -15}}), "gggg");

    table->isMoveTween = true;
    table->StartMoveTween();
    Pass(10);
    // The second slide starts while the first is still under way, and the padding changes after
    // that. The places on the way must not be taken for the ones to reach, so the row ends at 5.
    table->StartMoveTween();
    Pass(10);
    table->padding.x = 5;
    table->Reposition();
    Pass(60);
    EXPECT_EQ(table->GetTransform().Child(0)->LocalPosition().x, 5) << "each slides to its place, wherever that is";
}

TEST_F(ListsTest, ATreeShowsWhatIsOpen) {
    auto* tree = AddList<MyTree>([](MyTree& t) {
        t.itemTitleHeight = 60;
        t.itemHeight = 40;
    });
    // SetData gives back its rows at once, so both templates have to be loaded before it is
    // called.
    UIResFacade::Instance->ShapeLoad({"green", "red"}, [](int) {});
    PassUntil([] { return UIResFacade::Instance->IsResLoaded("red") && UIResFacade::Instance->IsResLoaded("green"); });
    tree->SetTitleAndItemName("green", "red");
    auto entry = [](const char* id, const char* parent, bool isOpen = false) {
        auto made = std::make_shared<TreeNodeData>(0.0f, id, parent, id);
        made->isExpand = isOpen;
        return made;
    };
    // SetData gives the titles, then an id without a node, then the entries. The separator shows
    // as "|", a hidden row as "-".
    auto places = [&](const std::vector<int>& rows) {
        std::string text;
        for (const int row : rows) {
            const Node* node = UIResFacade::Instance->GetObjByFindId(row);
            text += !node ? "| "
                    : node->ActiveSelf()
                        ? std::to_string(static_cast<int>(node->GetTransform().LocalPosition().y)) + " "
                        : "- ";
        }
        return text;
    };
    const std::vector<TreeNodePtr> all = {entry("A", "0", true), entry("A1", "A"), entry("A2", "A"),
                                          entry("B", "0"),       entry("B1", "B"), entry("lost", "C")};
    // Title A takes 60 and its two entries 40 each, so they stand at -60 and -100 and title B at
    // -140. B is closed and the parent of the last entry doesn't exist, so neither B1 nor "lost"
    // is shown.
    EXPECT_EQ(places(tree->SetData(all)), "0 -140 | -60 -100 ");
    // Centred entries move up by 10, half of what a title is higher than an entry.
    tree->isItemCenter = true;
    EXPECT_EQ(places(tree->SetData(all)), "0 -140 | -50 -90 ");
    // Rows that aren't needed stay hidden and keep their place in the result.
    EXPECT_EQ(places(tree->SetData({entry("B", "0")})), "0 - | - - ");
    // "0" names itself as its parent, and A and B name each other. Following the parents has to
    // end nevertheless.
    tree->SetData({entry("0", "0", true), entry("A", "0", true), entry("B", "A", true), entry("A", "B", true)});
    EXPECT_EQ(NodeCount(*tree), 2 + 4) << "entries below themselves show once";
}

TEST_F(ListsTest, APartElsewhereGoesWithItsPlace) {
    Node* home = screen.AddNode("home", screen.root->GetTransform());
    Node* part = screen.AddNode("part", screen.root->GetTransform(), {5, 0, 0});
    auto* binder = home->AddComponent<UIActiveBinderComponent>();
    binder->SetTarget(part);
    home->SetActive(false);
    EXPECT_FALSE(part->ActiveSelf());
    // The part shows only if its value is true and its place is active, so this call alone isn't
    // enough.
    binder->SetValue(true);
    EXPECT_FALSE(part->ActiveSelf()) << "not before its place";
    // The part isn't a child of its place. It keeps its distance of 5 and so follows to 15.
    home->GetTransform().SetLocalPosition({10, 0, 0});
    home->SetActive(true);
    EXPECT_TRUE(part->ActiveSelf());
    EXPECT_FLOAT_EQ(part->GetTransform().LocalPosition().x, 15);
    binder->SetValue(false);
    EXPECT_FALSE(part->ActiveSelf());
    // The handle turns false when its node is gone, which shows that the part is destroyed with
    // its place.
    const engine::Handle<Node> handle(part);
    engine::DestroyImmediate(home);
    Pass();
    EXPECT_FALSE(handle);
}

TEST_F(ListsTest, TheLastLineMayBeUnfinished) {
    auto* bag = AddList<MyReusableGrid>([](MyReusableGrid& l) {
        l.maxPerLine = 3;
        l.cellWidth = 13;
        l.cellHeight = 10;
    });
    bag->SetItemLoadPath("green");
    // Five cells with three in a line leave the second line with two, and no row may show for the
    // empty cell.
    bag->SetData(5);
    PassUntil([&] { return !Rows(*bag).empty(); });
    EXPECT_THAT(Rows(*bag), testing::ElementsAre(0, 1, 2, 3, 4));
    bag->DeleteSomeData(4);
    EXPECT_THAT(Rows(*bag), testing::ElementsAre(0, 1, 2, 3));
}

TEST_F(ListsTest, AFingerOutsideTheViewMeetsNoRow) {
    AddLongList(50);
    // The view ends at -20. Row 4 begins there and has a collider at -25, but it is clipped, so
    // the finger must not meet it.
    for (const auto& [y, isRow] : {std::pair(-15, true), {-25, false}}) {
        Pass(5);
        screen.Down({0, static_cast<float>(y)});
        EXPECT_EQ(UICamera::isOverUI(), isRow) << y;
        screen.Up({0, static_cast<float>(y)});
    }
}

TEST_F(ListsTest, AListAsksAgainForATemplateThatDidNotCome) {
    // The file is taken out of the store so that the load fails, and is put back later under the
    // same name.
    auto file = resource::s_files.extract(table->GetResInfo(manager->GetResIdByName("green"))->GetFullUrl());
    auto* grid = AddList<MyUIGrid>([](MyUIGrid& g) { g.maxPerLine = 1; });
    grid->SetItemLoadPath("green");
    grid->SetData(7, 3);
    bool hasFailed = false;
    PassUntil(
        [&] { return hasFailed |= testing::Value(log.Take(), Contains(HasSubstr("MyUIGrid can not load green"))); });
    resource::s_files.insert(std::move(file));
    // Without a delay the next request is allowed at once. The value is static, so it is set back
    // at the end.
    resource::ResourceService::s_fRetryDelay = 0;
    // The same data is given again, and that alone has to start a new load.
    grid->SetData(7, 3);
    PassUntil([&] { return Rows(*grid).size() == 3; });
    resource::ResourceService::s_fRetryDelay = 5;
}

TEST_F(ListsTest, AListThatIsClosedWhileItLoadsStaysEmpty) {
    auto* grid = AddList<MyUIGrid>([](MyUIGrid& g) { g.maxPerLine = 1; });
    grid->SetItemLoadPath("green");
    grid->SetData(7, 3);
    grid->Clear();
    auto* list = AddList<MyReusableGrid>([](MyReusableGrid& l) { l.maxPerLine = 1; });
    list->SetItemLoadPath("green");
    list->SetData(3);
    list->Clear();
    // The short sleeps give the load time to finish on its own. Its result must not bring back
    // rows for a list that was cleared meanwhile.
    for (int i = 0; i < 50; ++i) Pass(), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(Notes(), "");
    EXPECT_EQ(UIResManager::Instance->GetUIObjectNums(), 0);
}

}  // namespace
}  // namespace ui
