/*
 * Checks how windows share the screen: their depths, the dimming mask, the hidden world, the parts
 * of the main screen that make way, taps beside a window and the room left for a notch. The single
 * cases use fixed windows and exact numbers. The diced test keeps a simple model of eight windows
 * beside the facade, applies each random action to both and compares them after every step. What
 * moves is compared only after enough time for it to arrive.
 */
#include <array>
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
    // The two panels of a window keep their distance of 3, and the next window starts 12 above the
    // highest panel before it: 9015 + 12 = 9027.
    EXPECT_THAT(depths(book), ElementsAre(9012, 9015));
    EXPECT_THAT(depths(bell), ElementsAre(9027, 9030));
    EXPECT_EQ(show.GetLayerMaxDepth(UIShowFacade::Tip), 9031);
    // One below bell's lowest panel, so the mask dims book but not the window that asked for it.
    EXPECT_EQ(Mask().GetComponent<UIPanel>()->depth(), 9026);
    EXPECT_TRUE(show.GetCurMaskState());
    EXPECT_FALSE(IsSeen(book));
    Run();
    EXPECT_TRUE(IsSeen(book));

    // A hidden window keeps its claim: lamp opens above bell while book is away, and book returns
    // to its old depths below both. Lamp's depths change on the way, but it stays on top.
    show.HideView(book);
    show.OpenView(3, lamp, {.layer = UIShowFacade::Tip}, 0, true);
    EXPECT_THAT(depths(lamp), ElementsAre(9067, 9070));
    show.ReShowView(book);
    EXPECT_THAT(depths(book), ElementsAre(9012, 9015));
    EXPECT_THAT(depths(lamp), ElementsAre(9081, 9084));
    EXPECT_EQ(show.GetUIParentIdByObj(&NodeOf(book).GetTransform().Child(0)->GetNode(), false), book);
    // Destroyed without CloseView, and it was the only window with a mask, so the mask has to go
    // with it.
    UIResFacade::Instance->DestroyObject(bell);
    EXPECT_FALSE(show.GetCurMaskState());
    EXPECT_FALSE(Mask().GetTransform().Child(0)->GetNode().ActiveSelf());
}

TEST_F(ShowFacadeTest, AWindowCoversWhatCameIntoTheOneBelow) {
    const int book = MakeWindow("book"), bell = MakeWindow("bell");
    show.OpenView(1, book, {.layer = UIShowFacade::Tip});
    // Counted from the depths that book was given on opening, bell would start at 9027 and lie
    // below this panel.
    NodeOf(book).GetTransform().Child(0)->GetNode().GetComponent<UIPanel>()->SetDepth(9062);  // a guide
    show.OpenView(2, bell, {.layer = UIShowFacade::Tip});
    EXPECT_EQ(show.FindView(bell)->depth(), 9073);
}

TEST_F(ShowFacadeTest, ANewInterfaceStartsWithoutWindows) {
    show.OpenView(1, MakeWindow("book"), {.layer = UIShowFacade::MainUI, .useMask = true});
    // The interface goes while a window and its mask are up. InitRoot has to forget both, or the
    // state left over could hide that the new mask sprite still needs to be switched on.
    engine::DestroyImmediate(&show.uirootComponent->GetNode());
    show.InitRoot(1);
    EXPECT_FALSE(show.FindView(opened[0]));
    EXPECT_FALSE(show.IsWorldHidden());
    show.OpenView(1, MakeWindow("bell"), {.layer = UIShowFacade::MainUI, .useMask = true});
    EXPECT_TRUE(Mask().GetTransform().Child(0)->GetNode().ActiveSelf());
}

TEST_F(ShowFacadeTest, AWindowForALayerThatIsMissingLeavesNothing) {
    const int book = MakeWindow("book"), layer = 20;
    // The layer now has a depth but no node, so opening gets past the depth and fails at the node.
    // The window must not stay on record after that.
    show.LayerDepth()->emplace(layer, 14000);  // as scripts can
    EXPECT_THROW(show.OpenView(1, book, {.layer = layer}), engine::ArgumentError);
    show.LayerDepth()->erase(layer);
    EXPECT_EQ(show.GetUIParentIdByObj(&NodeOf(book), true), -1);
}

/// Windows that come and go by dice, and what the screen has to show then: whatever happened before, that follows from
/// the windows that are open.
class DicedWindowsTest : public ShowFacadeTest {
protected:
    // What the test believes about one window. A findId of 0 means that there is no instance, and
    // eNew that the facade was never asked to open the present one.
    struct Window {
        int findId = 0;
        UIPanelSettings settings{};
        enum { eNew, eOpen, eHidden, eClosed } state = eNew;
    };

    // Gives 0 up to sides - 1.
    int Dice(int sides) { return static_cast<int>(random_() % static_cast<unsigned>(sides)); }

    void Act(Window& window) {
        // The name comes from the place in the array, so a window that was destroyed comes back
        // from the same template with a new id.
        if (window.findId == 0) window.findId = MakeWindow("window" + std::to_string(&window - windows.data()));
        const bool wasOpened = window.state != Window::eNew;
        switch (Dice(6)) {
            case 0:
            case 1:
                window.settings = {.layer = Dice(3) ? UIShowFacade::MainUI : UIShowFacade::Alert,
                                   .useMask = Dice(2) == 0,
                                   .playOpenTween = Dice(2) == 0,
                                   .hideScene = Dice(2) == 0,
                                   .deactivateOnClose = Dice(2) == 0,
                                   .hidesMainUI = Dice(3) == 0,
                                   .tweenAnimIndex = Dice(4) ? -1 : 6};
                show.OpenView(1, window.findId, window.settings);
                // Opening again puts a window on top of its layer even if it was open or hidden
                // before, so it moves to the end.
                std::erase(order, &window);
                order.push_back(&window);
                window.state = Window::eOpen;
                break;
            case 2:
                // Hiding is tried in every state, but changes only an open window. It stays in
                // order, because showing it again brings it back to its old place.
                show.HideView(window.findId);
                if (window.state == Window::eOpen) window.state = Window::eHidden;
                break;
            case 3:
                // Only a window that is open or hidden can be shown again; a closed one has given
                // up its place.
                if (!wasOpened || window.state == Window::eClosed) break;
                show.ReShowView(window.findId);
                window.state = Window::eOpen;
                break;
            case 4:
                if (!wasOpened) break;
                // This also meets hidden windows and ones that are closed already.
                show.CloseView(window.findId, true);
                std::erase(order, &window);
                window.state = Window::eClosed;
                break;
            case 5:
                UIResFacade::Instance->DestroyObject(window.findId);
                std::erase(order, &window);
                // The id goes back to 0, so the next action on this entry starts with a fresh
                // instance.
                window = {};
                break;
        }
    }

    /// At once: depths, dim sprite and world.
    void Check() {
        int mask = 0;
        bool isWorldHidden = false;
        // The highest depth so far in each layer, starting from 0. As order runs from the oldest
        // window to the newest, each has to start above the last panel of the one before it in its
        // layer.
        std::map<int, int> tops;
        for (const Window* window : order) {
            if (window->state != Window::eOpen) continue;
            const UIPanelSettings& settings = window->settings;
            const UIPanelInstance& view = *show.FindView(window->findId);
            EXPECT_GT(view.depth(), tops[settings.layer]);
            tops[settings.layer] = view.maxDepth();
            // The mask belongs below the highest window that wants it; 0 means that none does.
            if (settings.useMask) mask = std::max(mask, view.depth());
            // The world may be hidden only if a single open window has all three: the mask,
            // hideScene and the MainUI layer.
            isWorldHidden |= settings.useMask && settings.hideScene && settings.layer == UIShowFacade::MainUI;
        }
        EXPECT_EQ(show.GetCurMaskState(), mask != 0);
        EXPECT_EQ(Mask().GetTransform().Child(0)->GetNode().ActiveSelf(), mask != 0);
        const int maskDepth = Mask().GetComponent<UIPanel>()->depth();
        // A window at 9027 puts the mask at 9026. Without any, 0 is accepted, and so is -1.
        EXPECT_TRUE(maskDepth == -1 || maskDepth == std::max(mask - 1, 0));
        EXPECT_EQ(show.IsWorldHidden(), isWorldHidden);
    }

    /// Once nothing moves any more: windows and parts of the main screen are where they belong.
    void CheckPlaces() {
        bool isCovered = false, isDownCovered = false;  // all parts, and the one that some windows keep
        for (const Window& window : windows) {
            const bool isOpen = window.state == Window::eOpen;
            isCovered |= isOpen && window.settings.hidesMainUI;
            isDownCovered |= isOpen && window.settings.hidesMainUI && window.settings.tweenAnimIndex != 6;
            // Such an entry may have no instance to look at, and if it has one, the facade has not
            // placed it yet.
            if (window.state == Window::eNew) continue;
            // A window that isn't open may be inactive, transparent or moved far to the right; one
            // of these is enough.
            const bool isHere = NodeOf(window.findId).GetTransform().LocalPosition().x < 5000;
            EXPECT_EQ(IsSeen(window.findId) && isHere, isOpen);
        }
        const auto isOut = [&](int layer, const char* part) {
            // Parts rest at 0 or at 500, so half way decides.
            return show.Edges().GetGroupNode(layer, part).LocalPosition().y > 250;
        };
        EXPECT_EQ(isOut(UIShowFacade::DefaultUI, "Left"), isCovered);
        EXPECT_EQ(isOut(UIShowFacade::MainUI, "Down2"), isCovered);
        EXPECT_EQ(isOut(UIShowFacade::DefaultUI, "Down"), isDownCovered);
    }

    // A fixed array, because order holds pointers into it.
    std::array<Window, 8> windows;
    std::vector<Window*> order;  ///< the open and hidden ones, as they were opened

private:
    // The fixed seed gives the same course on every run, so a failing step can be reached again.
    // Another call of Dice anywhere changes all that follows.
    std::mt19937 random_{7};
};

TEST_F(DicedWindowsTest, TheScreenIsWhatItsWindowsSay) {
    // Stops at the first failure, as the model and the screen may differ from then on; the trace
    // tells the step.
    for (int step = 0; step < 1000 && !HasFailure(); ++step) {
        SCOPED_TRACE(step);
        Act(windows[static_cast<std::size_t>(Dice(8))]);
        Check();
        if (Dice(10) == 0) {
            // Half a second lets slides of 0.2 seconds end. The shorter wait below leaves them
            // half done, so that the next action interrupts them.
            Wait(0.5);
            CheckPlaces();
        } else if (Dice(10) == 0) {
            Wait(0.1);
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
    // The window is on its way out here. The end of that movement must no longer put it away.
    show.OpenView(1, book, settings);
    Wait(0.6);
    EXPECT_TRUE(IsSeen(book));
    EXPECT_EQ(NodeOf(book).GetTransform().LocalPosition(), engine::Vector3());
}

TEST_F(ShowFacadeTest, ATapBesideAWindowIsToldOnce) {
    Node& layer = show.GetLayer(UIShowFacade::Alert)->Find("eventLayer")->GetNode();
    show.OpenView(1, MakeWindow("tip"), {.layer = UIShowFacade::Tip}, 77);
    Run();
    // A point in the corner, far from the window. The check has to stop the test if nothing is
    // hit, since the node is used next.
    ASSERT_TRUE(UICamera::_Raycast({5, 715, 0}));
    Node* touched = UICamera::RayHitObject();
    EXPECT_EQ(touched->GetTransform().Parent(), &layer.GetTransform());
    // The layer stays for the press and goes with the release, so a second tap can't reach it.
    UICamera::NotifyObject(touched, "OnPress", true);
    EXPECT_TRUE(layer.ActiveSelf());
    UICamera::NotifyObject(touched, "OnPress", false);
    EXPECT_FALSE(layer.ActiveSelf());

    // Opening again brings the layer back, and from then on it comes and goes with the window.
    show.OpenView(1, opened[0], {.layer = UIShowFacade::Tip}, 77);
    show.HideView(opened[0]);
    EXPECT_FALSE(layer.ActiveSelf());
    show.ReShowView(opened[0]);
    EXPECT_TRUE(layer.ActiveSelf());
    show.CloseView(opened[0]);
    EXPECT_FALSE(layer.ActiveSelf());
}

TEST_F(ShowFacadeTest, ThePartsOfTheMainScreenGoAndComeBack) {
    UIEdgeAnimator& edges = show.Edges();
    // Sent out on its own before the window covers everything. Closing the window brings the
    // others back but has to leave this one out, which is why 3 is still listed and Right2 ends at
    // 500.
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
    // Two pixels make one unit here, so a notch of 80 takes 40 off the side it is on: 640 - 40 =
    // 600. Turning the screen moves it to the other side.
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
    // The notch is static and would reach later tests; the screen size is set anew by each
    // fixture.
    platform::ScreenAdapter::notchHeight = 0;
}

}  // namespace
}  // namespace ui
