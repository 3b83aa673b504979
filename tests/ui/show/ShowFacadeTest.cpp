#include <random>

#include <gmock/gmock.h>

#include "engine/host/Screen.h"
#include "platform/phone/ScreenAdapter.h"
#include "ui/show/Screens.h"
#include "ui/show/UIScreenEdges.h"

namespace ui {
namespace {

using engine::Node;
using testing::ElementsAre;

class ShowFacadeTest : public Screens {};

TEST_F(ShowFacadeTest, WindowsLieAboveEachOther) {
    const int book = MakeWindow("book"), bell = MakeWindow("bell"), lamp = MakeWindow("lamp");
    const auto depths = [](int findId) {
        std::vector<int> found;
        for (const UIPanel* panel : NodeOf(findId).GetComponentsInChildren<UIPanel>(true))
            found.push_back(panel->depth());
        return found;
    };
    show.OpenView(1, book, {.layer = UIShowFacade::Tip});
    show.OpenView(2, bell, {.layer = UIShowFacade::Tip, .useMask = true});
    EXPECT_THAT(depths(book), ElementsAre(9012, 9015));
    EXPECT_THAT(depths(bell), ElementsAre(9027, 9030));
    EXPECT_EQ(show.GetLayerMaxDepth(UIShowFacade::Tip), 9031);
    EXPECT_EQ(Mask().GetComponent<UIPanel>()->depth(), 9026);
    EXPECT_TRUE(show.GetCurMaskState());
    EXPECT_FALSE(IsSeen(book));
    Run();
    EXPECT_TRUE(IsSeen(book));

    show.HideView(book);
    show.OpenView(3, lamp, {.layer = UIShowFacade::Tip}, 0, true);
    EXPECT_THAT(depths(lamp), ElementsAre(9067, 9070));
    show.ReShowView(book);
    EXPECT_THAT(depths(book), ElementsAre(9012, 9015));
    EXPECT_THAT(depths(lamp), ElementsAre(9081, 9084));
    EXPECT_EQ(show.GetUIParentIdByObj(&NodeOf(book).GetTransform().Child(0)->GetNode(), false), book);
    UIResFacade::Inst().DestroyObject(bell);
    EXPECT_FALSE(show.GetCurMaskState());
    EXPECT_FALSE(Mask().GetTransform().Child(0)->GetNode().ActiveSelf());
}

/// Whatever happened before, what is seen follows from the windows that are open.
TEST_F(ShowFacadeTest, TheScreenIsWhatItsWindowsSay) {
    struct Window {
        int findId = 0;
        UIPanelSettings settings;
        enum { eNew, eOpen, eHidden, eClosed } state = eNew;
    };
    std::mt19937 random(7);
    const auto dice = [&](int sides) { return static_cast<int>(random() % static_cast<unsigned>(sides)); };
    std::vector<Window> windows(8);
    std::vector<Window*> order;  // as they were opened
    for (int step = 0; step < 1000; ++step) {
        Window& window = windows[static_cast<std::size_t>(dice(8))];
        if (window.findId == 0) window.findId = MakeWindow("window" + std::to_string(&window - windows.data()));
        switch (dice(6)) {
            case 0:
            case 1:
                window.settings = {.layer = dice(3) ? UIShowFacade::MainUI : UIShowFacade::Alert,
                                   .useMask = dice(2) == 0,
                                   .playOpenTween = dice(2) == 0,
                                   .hideScene = dice(2) == 0,
                                   .deactivateOnClose = dice(2) == 0,
                                   .hidesMainUI = dice(3) == 0,
                                   .tweenAnimIndex = dice(4) ? -1 : 6};
                show.OpenView(1, window.findId, window.settings);
                std::erase(order, &window);
                order.push_back(&window);
                window.state = Window::eOpen;
                break;
            case 2:
                show.HideView(window.findId);
                if (window.state == Window::eOpen) window.state = Window::eHidden;
                break;
            case 3:
                if (window.state == Window::eNew || window.state == Window::eClosed) break;
                show.ReShowView(window.findId);
                window.state = Window::eOpen;
                break;
            case 4:
                if (window.state == Window::eNew) break;
                show.CloseView(window.findId, true);
                window.state = Window::eClosed;
                std::erase(order, &window);
                break;
            case 5:
                UIResFacade::Inst().DestroyObject(window.findId);
                std::erase(order, &window);
                window = {};
                break;
        }
        if (dice(10) == 0) Wait(0.5);

        int mask = 0;
        bool isWorldHidden = false;
        std::vector<bool> out(15);
        std::map<int, int> tops;
        for (const Window* open : order) {
            if (open->state != Window::eOpen) continue;
            const UIPanelInstance& view = *show.FindView(open->findId);
            ASSERT_GT(view.depth(), tops[open->settings.layer]) << step;
            tops[open->settings.layer] = view.maxDepth();
            if (open->settings.useMask) mask = std::max(mask, view.depth());
            isWorldHidden |= open->settings.useMask && open->settings.hideScene && open->settings.layer == 5;
            for (int i = 0; i < 15 && open->settings.hidesMainUI; ++i)
                if (i + 1 != open->settings.tweenAnimIndex) out[static_cast<std::size_t>(i)] = true;
        }
        ASSERT_EQ(show.GetCurMaskState(), mask != 0) << step;
        ASSERT_EQ(Mask().GetTransform().Child(0)->GetNode().ActiveSelf(), mask != 0) << step;
        const int maskDepth = Mask().GetComponent<UIPanel>()->depth();
        ASSERT_TRUE(maskDepth == -1 || maskDepth == std::max(mask - 1, 0)) << step;
        ASSERT_EQ(show.IsWorldHidden(), isWorldHidden) << step;
        if (dice(10) != 0) continue;
        Wait(0.5);
        for (const Window& each : windows) {
            if (each.state == Window::eNew) continue;
            const bool isHere = NodeOf(each.findId).GetTransform().LocalPosition().x < 5000;
            ASSERT_EQ(IsSeen(each.findId) && isHere, each.state == Window::eOpen) << step;
        }
        for (int i = 0; i < 15; ++i) {
            static constexpr const char* kNames[] = {"Left", "Right", "Right2", "Right3", "Up",
                                                     "Down", "Down2", "Down3",  "Left",   "Right",
                                                     "Up",   "Down",  "Down2",  "Right",  "Expbar"};
            const int layer = i < 8 || i == 14 ? 8 : i == 13 ? 7 : 5;
            ASSERT_EQ(show.Edges().GetGroupNode(layer, kNames[i]).LocalPosition().y > 250,
                      out[static_cast<std::size_t>(i)])
                << step << " " << i;
        }
    }
}

TEST_F(ShowFacadeTest, AWindowReopenedWhileItPopsOutStays) {
    const int book = MakeWindow("book");
    const UIPanelSettings settings{.layer = UIShowFacade::MainUI, .hidesMainUI = true};
    show.OpenView(1, book, settings);
    Wait(0.5);
    EXPECT_EQ(NodeOf(book).GetTransform().LocalPosition(), engine::Vector3());
    show.CloseView(book, true);
    Wait(0.1);
    EXPECT_LT(NodeOf(book).GetTransform().LocalPosition().y, 0);
    show.OpenView(1, book, settings);
    Wait(0.6);
    EXPECT_TRUE(IsSeen(book));
    EXPECT_EQ(NodeOf(book).GetTransform().LocalPosition(), engine::Vector3());
}

TEST_F(ShowFacadeTest, ATapBesideAWindowIsToldOnce) {
    Node& layer = show.GetLayer(UIShowFacade::Alert)->Find("eventLayer")->GetNode();
    show.OpenView(1, MakeWindow("tip"), {.layer = UIShowFacade::Tip}, 77);
    Run();
    ASSERT_TRUE(UICamera::_Raycast({5, 715, 0}));
    Node* touched = UICamera::RayHitObject();
    EXPECT_EQ(touched->GetTransform().Parent(), &layer.GetTransform());
    UICamera::NotifyObject(touched, "OnPress", true);
    EXPECT_TRUE(layer.ActiveSelf());
    UICamera::NotifyObject(touched, "OnPress", false);
    EXPECT_FALSE(layer.ActiveSelf());
}

TEST_F(ShowFacadeTest, ThePartsOfTheMainScreenGoAndComeBack) {
    UIEdgeAnimator& edges = show.Edges();
    edges.PlaySingleDirectionAnim(3, true);
    show.OpenView(1, MakeWindow("book"), {.layer = UIShowFacade::MainUI, .hidesMainUI = true});
    EXPECT_TRUE(edges.IsPlayingTween());
    EXPECT_TRUE(edges.IsMainUIPlayOut());
    EXPECT_EQ(edges.GetAllHideUIDirection().size(), 15u);
    edges.SetDirVisible(1, false);
    show.CloseView(opened[0], true);
    Wait(0.5);
    EXPECT_FALSE(edges.IsPlayingTween());
    EXPECT_THAT(edges.GetAllHideUIDirection(), ElementsAre(3));
    edges.SetDirVisible(1, true);
    Wait(0.5);
    EXPECT_EQ(edges.GetGroupNode(8, "Left").LocalPosition().y, 0);
    EXPECT_EQ(edges.GetGroupNode(8, "Right2").LocalPosition().y, 500);
}

TEST_F(ShowFacadeTest, TheEdgesKeepClearOfTheNotch) {
    platform::ScreenAdapter::notchHeight = 80;
    client::GameGlobal::ScreenSize = {2560, 1440};
    const auto places = [&] {
        for (int i = 0; i < 2; ++i) show.MoveAnchors();
        return std::pair(show.leftAdaptNode->GetTransform().LocalPosition().x,
                         show.rightAdaptNode->GetTransform().LocalPosition().x);
    };
    engine::Screen::SetOrientation(engine::ScreenOrientation::LandscapeRight);
    EXPECT_EQ(places(), std::pair(-640.0f, 600.0f));
    EXPECT_EQ(UIScreenEdges::UIScreenRightWithNotch, 600);
    engine::Screen::SetOrientation(engine::ScreenOrientation::LandscapeLeft);
    EXPECT_EQ(places(), std::pair(-600.0f, 640.0f));
    EXPECT_EQ(UIScreenEdges::UIScreenNotchWidth, 40);
    platform::ScreenAdapter::notchHeight = 0;
}

}  // namespace
}  // namespace ui
