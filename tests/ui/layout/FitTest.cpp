/*
 * Checks the components that fit widgets to the screen, to a rectangle around them or to their
 * content. The tests build small trees of nodes, change a parent, a setting or the screen, let
 * frames pass with Wait or engine::Frame::Run and then compare positions and sizes. Where a
 * component offers Refresh or Execute, some tests call it directly instead of waiting. Several
 * loops reuse one widget, so a row can depend on the size that the row before has left.
 */
#include "platform/phone/ScreenAdapter.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/Fingers.h"
#include "ui/layout/AutoLayout.h"
#include "ui/layout/EnvelopContent.h"
#include "ui/layout/UIAnchor.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

class FitTest : public Fingers {
protected:
    FitTest() { frame = 0.1; }
};

TEST_F(FitTest, BackgroundsFitTheScreen) {
    root->manualWidth = 1280;
    root->manualHeight = 720;
    // The height of 720 stands for the height of the screen, so 1920 by 1080 is 1280 wide and 2160
    // by 1080 is 1440. The blocker takes that width and the full background 5 more. The one that
    // isn't forced to the full screen grows in proportion: 1000 * 1440 / 1280 is 1125, and with
    // the 5 it is 1130.
    const struct {
        float width, height;
        int blocker, background, own;
    } cases[] = {{1920, 1080, 1280, 1285, 1005}, {2160, 1080, 1440, 1445, 1130}};
    auto* blocker = AddNode("blocker", panel->GetTransform())->AddComponent<AutoBoxCollider>();
    auto* own = AddPatch({.width = 1000, .height = 500})->GetNode().AddComponent<AutoFullScreenBG>();
    auto* whole = AddPatch({.width = 1000, .height = 500})->GetNode().AddComponent<AutoFullScreenBG>();
    own->isForceFullScreen = false;
    // The safe area is static, so it is put back at the end for the tests that follow.
    const engine::Rect before = platform::ScreenAdapter::safeArea;
    for (const auto& row : cases) {
        platform::ScreenAdapter::safeArea = {0, 0, row.width, row.height};
        blocker->Refresh();
        own->Refresh();
        whole->Refresh();
        EXPECT_EQ(blocker->GetNode().GetComponent<render::BoxCollider2DQuick>()->size.x, row.blocker);
        EXPECT_EQ(whole->GetNode().GetComponent<UIWidget>()->width(), row.background);
        EXPECT_EQ(own->GetNode().GetComponent<UIWidget>()->width(), row.own);
    }
    platform::ScreenAdapter::safeArea = before;
}

TEST_F(FitTest, PlacesAndSizesStay) {
    engine::Transform& parent = AddNode("parent", panel->GetTransform())->GetTransform();
    auto* place = AddNode("place", parent, {5, 0, 0})->AddComponent<AutoUpdatePosition>();
    auto* size = AddNode("size", parent)->AddComponent<AutoUpdateScale>();
    size->fixScale = {2, 2, 2};
    place->SetIsFixedPos(true);
    const engine::Vector3 before = place->GetTransform().Position();
    // The parent moves and grows at once. The place has to stay in the world, and the local scale
    // becomes 2 / 4 = 0.5 so that the fixed scale of 2 holds.
    parent.SetLocalPosition({20, 0, 0});
    parent.SetLocalScale({4, 4, 4});
    Wait();
    EXPECT_NEAR(place->GetTransform().Position().x, before.x, 0.0001f);
    EXPECT_FLOAT_EQ(size->GetTransform().LocalScale().x, 0.5f);
    // No local scale can make up for a parent of scale 0. The last one stays, and nothing is
    // logged about it.
    parent.SetLocalScale({0, 0, 0});
    Wait();
    EXPECT_FLOAT_EQ(size->GetTransform().LocalScale().x, 0.5f);
    EXPECT_EQ(logged, "");
}

TEST_F(FitTest, ThingsKeepToTheRectangleAroundThem) {
    Patch* around = AddPatch({.x = 10, .y = 5, .width = 40, .height = 20});
    Patch* inside = AddPatch(around->GetTransform(), {.width = 10, .height = 10});
    auto* anchor = inside->GetNode().AddComponent<UIAnchor>();
    // The inner patch is a child of the outer one, so places count from the middle of 40 by 20:
    // the top left corner is at -20, 10.
    const std::pair<AnchorSide, engine::Vector3> sides[] = {{AnchorSide::eTopLeft, {-20, 10, 0}},
                                                            {AnchorSide::eRight, {20, 0, 0}},
                                                            {AnchorSide::eBottom, {0, -10, 0}},
                                                            {AnchorSide::eCenter, {}}};
    for (const auto& [side, place] : sides) {
        anchor->side = side;
        Wait();
        EXPECT_EQ(inside->GetTransform().LocalPosition(), place) << static_cast<int>(side);
    }
    auto* stretch = inside->GetNode().AddComponent<UIStretch>();
    // The rows run on one patch, and their order counts. To fill 40 by 20, the square of 10 grows
    // by 4, to fit it grows by 2. The vertical style then sets just the height, so its width of 20
    // is left from the row before, as is the height in the horizontal one.
    const struct {
        StretchStyle style;
        int width, height;
    } styles[] = {{StretchStyle::eNone, 10, 10},
                  {StretchStyle::eFillKeepingRatio, 40, 40},
                  {StretchStyle::eFitInternalKeepingRatio, 20, 20},
                  {StretchStyle::eVertical, 20, 20},
                  {StretchStyle::eHorizontal, 40, 20},
                  {StretchStyle::eBasedOnHeight, 20, 20},
                  {StretchStyle::eBoth, 40, 20}};
    for (const auto& row : styles) {
        stretch->style = row.style;
        Wait();
        EXPECT_EQ(inside->width(), row.width) << static_cast<int>(row.style);
        EXPECT_EQ(inside->height(), row.height) << static_cast<int>(row.style);
    }
}

TEST_F(FitTest, ABackgroundFitsInTheFirstPicture) {
    // As when a script opens a window or a tooltip: in the phase Update.
    for (const bool isFirstBelow : {false, true}) {
        Node* window = AddNode("window", panel->GetTransform());
        window->SetActive(false);
        // The frame is made before the content in one round and after it in the other, since the
        // order of siblings can decide which of them wakes and updates first.
        Patch* frame = isFirstBelow ? AddPatch(window->GetTransform(), {.depth = -1, .color = kBlue}) : nullptr;
        Node* content = AddNode("content", window->GetTransform());
        Patch* text = AddPatch(content->GetTransform(), {.x = 5, .width = 20, .height = 10});
        if (!frame) frame = AddPatch(window->GetTransform(), {.depth = -1, .color = kBlue});
        auto* envelope = frame->GetNode().AddComponent<EnvelopContent>();
        envelope->targetRoot = &content->GetTransform();
        std::string widths;
        // The widths grow and then shrink, so a frame that keeps an earlier, larger size is
        // noticed.
        for (int wide : {20, 40, 30}) {
            text->SetWidth(wide);
            // The window opens inside the frame's own Update, and the width is read right after
            // that frame. The pair of numbers in the text compares it with the frame that follows:
            // "20 20" means that it fitted at once.
            const int step = engine::Frame::AddStep(engine::Phase::Update, [&] { window->SetActive(true); });
            engine::Frame::Run();
            widths += std::to_string(frame->width()) + " ";
            // The step is taken out before the window closes again, or the next frame would open
            // it.
            engine::Frame::RemoveStep(step);
            engine::Frame::Run();
            widths += std::to_string(frame->width()) + ", ";
            window->SetActive(false);
            engine::Frame::Run();
        }
        EXPECT_EQ(widths, "20 20, 40 40, 30 30, ")
            << (isFirstBelow ? "frame before its content" : "frame behind its content");
    }
}

TEST_F(FitTest, AWidgetEnvelopsItsSiblings) {
    Patch* frame = AddPatch({.depth = -1, .color = kBlue});
    Node* content = AddNode("content", panel->GetTransform());
    AddPatch(content->GetTransform(), {.x = 5, .width = 20, .height = 10});
    auto* envelope = frame->GetNode().AddComponent<EnvelopContent>();
    envelope->targetRoot = &content->GetTransform();
    // The content reaches from -5 to 15 and from -5 to 5. The paddings move the left and bottom
    // edges to -7, the right one to 19 and the top one to 9, which makes 26 by 16. The points
    // looked at lie just inside and just outside these edges.
    envelope->padLeft = envelope->padBottom = -2;
    envelope->padRight = envelope->padTop = 4;
    Wait(2);
    EXPECT_EQ(frame->width(), 26);
    EXPECT_EQ(frame->height(), 16);
    EXPECT_EQ(See({{-6, 0}, {-8, 0}, {18, 8}, {18, 10}}), "b.b.");
    // Waking again must give the same size and not add the padding once more.
    panel->GetNode().SetActive(false);
    panel->GetNode().SetActive(true);
    Wait(2);
    EXPECT_EQ(frame->width(), 26);
    // The panel holds the frame itself, so enveloping it would measure the frame by its own size.
    // The call is refused with a message, and the old size stays.
    envelope->targetRoot = &panel->GetTransform();
    envelope->Execute();
    EXPECT_NE(logged.find("should not be a parent"), std::string::npos);
    EXPECT_EQ(frame->width(), 26);
}

}  // namespace
}  // namespace ui
