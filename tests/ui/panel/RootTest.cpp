/*
 * Checks how the root scales the interface to the window, how a panel scrolls and pulls back its
 * content, and how widgets survive cloning and storage. The tests change the fixture's root, panel
 * or camera, run frames where a change needs one, and then read fields, the text in logged, or the
 * string from See. That string holds one letter per point, in the order asked.
 */
#include "engine/objects/Value.h"
#include "engine/scene/Time.h"
#include "resource/components/TreeWriter.h"
#include "resource/components/Types.h"
#include "resource/template/Templates.h"
#include "ui/Interface.h"
#include "ui/base/Types.h"
#include "ui/panel/CreateUI.h"
#include "ui/panel/SpringPanel.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIOrthoCamera.h"

namespace ui {
namespace {

using engine::Vector3;

TEST_F(Interface, TheRootKeepsToItsDesign) {
    struct Case {
        int width, height;
        ScalingStyle style;
        bool fitWidth, fitHeight;
        int expected;
    };
    constexpr auto kFlexible = ScalingStyle::eFlexible, kConstrained = ScalingStyle::eConstrainedOnMobiles;
    // Flexible takes the window's height, held between 32 and 150, so 160 becomes 150. Constrained
    // works from the manual 128 by 72: fitting the width of a 192 by 144 window gives 128 * 144 /
    // 192 = 96. With both fits the larger height wins, so 288 by 108 gives 72, not 48; with
    // neither, the smaller one does.
    const Case cases[] = {
        {192, 108, kFlexible, false, false, 108},   {256, 160, kFlexible, false, false, 150},
        {100, 20, kFlexible, false, false, 32},     {192, 108, kConstrained, false, true, 72},
        {192, 144, kConstrained, true, true, 96},   {288, 108, kConstrained, true, true, 72},
        {192, 144, kConstrained, false, false, 72}, {192, 144, kConstrained, true, false, 96},
    };
    root->minimumHeight = 32;
    root->maximumHeight = 150;
    root->manualWidth = 128;
    root->manualHeight = 72;
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        engine::Window::SetSize(c.width, c.height);
        root->scalingStyle = c.style;
        root->fitWidth = c.fitWidth;
        root->fitHeight = c.fitHeight;
        engine::Frame::Run();
        EXPECT_EQ(root->activeHeight(), c.expected);
        EXPECT_FLOAT_EQ(root->GetTransform().LocalScale().x, 2 / static_cast<float>(c.expected));
        EXPECT_FLOAT_EQ(root->pixelSizeAdjustment(), static_cast<float>(c.expected) / static_cast<float>(c.height));
    }
    UIRoot::BroadcastParam("OnLocalize", {});
    EXPECT_NE(logged.find("SendMessage is bugged"), std::string::npos);
}

TEST_F(Interface, ACameraThatCountsPixelsGivesWayToARoot) {
    auto* other = camera->GetNode().AddComponent<UIOrthoCamera>();
    // Update is called by hand so that the size of 30 can be seen before a frame disables the
    // component and sets the size to 1.
    other->Update();
    EXPECT_EQ(camera->orthographicSize, 30);
    engine::Frame::Run();
    EXPECT_FALSE(other->IsEnabled());
    EXPECT_EQ(camera->orthographicSize, 1);
    EXPECT_NE(logged.find("Disabling UIOrthoCamera.camera"), std::string::npos);
}

TEST_F(Interface, ASpringScrollsThePanelsContent) {
    double now = 0;
    // The clock keeps a reference to now, so it must be reset before the test returns; an ASSERT
    // that ended the test early would skip that.
    engine::Time::SetClock([&now] { return now; });
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 40, 40});
    engine::Frame::Run();
    engine::Node& node = panel->GetNode();
    StreamDataBehaviour::s_DicFinish.Set(node, 42);
    int told = 0;
    // The id is added rather than assigned, so a second call would show as 84.
    SpringPanel::Begin(node, {0, 30, 0}, 10)->onFinished = [&told](int id) { told += id; };
    float before = 0;
    for (int i = 0; i < 200; ++i) {
        now += 0.016;
        engine::Frame::Run();
        float y = panel->GetTransform().LocalPosition().y;
        EXPECT_GE(y, before);
        EXPECT_NEAR(panel->clipOffset().y, -y, 0.001f);  // the rectangle stays where it is
        before = y;
    }
    // After 200 steps of 0.016 s, or 3.2 s, the spring must rest exactly on its target, not just
    // near it.
    EXPECT_EQ(before, 30);
    EXPECT_EQ(told, 42);
    engine::Time::SetClock({});
}

TEST_F(Interface, ContentGoesBackIntoThePanel) {
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 60, 40});
    panel->SetClipSoftness({4, 4});
    engine::Node* content = AddNode("content", panel->GetTransform(), {50, 0, 0});
    AddPatch(content->GetTransform(), {});
    EXPECT_TRUE(panel->ConstrainTargetToBounds(content->GetTransform(), true));
    // The clip region reaches 30 to the right; less the softness of 4 and 10 for half the patch,
    // that leaves 16.
    EXPECT_EQ(content->GetTransform().LocalPosition(), (Vector3{16, 0, 0}));
    EXPECT_FALSE(panel->ConstrainTargetToBounds(content->GetTransform(), true));
}

TEST_F(Interface, AWidgetWithoutAPanelGetsOne) {
    engine::DestroyImmediate(&root->GetNode());
    engine::Node* lonely = engine::Create<engine::Node>("lonely");
    AddPatch(lonely->GetTransform(), {.color = kGreen});
    engine::Frame::Run();
    ASSERT_EQ(UIPanel::list().size(), 1u);
    EXPECT_TRUE(UIPanel::list()[0]->usedForUI());
    EXPECT_EQ(See({{0, 0}, {12, 0}}), "g?");  // before a grey ground
    EXPECT_EQ(UITools::CreateUI(nullptr, false, 0), UIPanel::list()[0]);
    EXPECT_EQ(UIRoot::list().size(), 1u);
}

TEST_F(Interface, ClonesAndStoredWindowsLookTheSame) {
    RegisterBaseTypes();
    resource::RegisterComponentTypes();
    UIPanel* window = AddPanel("window", panel->GetTransform(), 2);
    window->SetClipping(ClipMode::eSoftClip);
    window->SetBaseClipRegion({0, 0, 30, 30});
    window->SetClipSoftness({0, 0});
    Patch* frame = AddPatch(window->GetTransform(), {.width = 40, .height = 40, .color = kBlue});
    Patch* inner = AddPatch(window->GetTransform(), {.width = 4, .height = 4, .depth = 1, .color = kRed});
    // The offsets are left, bottom, right and top from the frame's edges at -20 and 20, so inner
    // spans -5 to 15 on both axes. That makes (14, 14) red and (-6, -6) blue, while (16, 0) lies
    // outside the clip, which ends at 15.
    inner->SetAnchor(&frame->GetNode(), 15, 15, -5, -5);
    inner->updateAnchors = AnchorUpdate::eOnUpdate;
    std::initializer_list<engine::Vector2> places = {{0, 0}, {-6, -6}, {14, 14}, {16, 0}};
    std::string seen = See(places);
    EXPECT_EQ(seen, "rbr.");

    auto expectSame = [&](engine::Node* copy) {
        ASSERT_TRUE(copy) << logged;
        copy->GetTransform().SetParent(&panel->GetTransform(), false);
        EXPECT_EQ(See(places), seen);
        std::vector<Patch*> patches = copy->GetComponentsInChildren<Patch>();
        // The anchor must lead to the frame inside the same copy, not to that of the window it was
        // taken from.
        EXPECT_EQ(patches.at(1)->leftAnchor->target, &patches.at(0)->GetTransform());
        engine::DestroyImmediate(copy);
    };
    engine::Node* clone = window->GetNode().Clone();
    core::Bytes stored = resource::TreeWriter::Write(window->GetNode(), [](const engine::Object&) { return -1; });
    // Both copies are taken before the window goes, and it goes before either is looked at, or its
    // own patches would answer See in their place.
    engine::DestroyImmediate(&window->GetNode());
    expectSame(clone);
    auto resource = resource::LoadTemplate(stored);
    expectSame(resource::ToNode(resource->CreateInstance()));
}

}  // namespace
}  // namespace ui
