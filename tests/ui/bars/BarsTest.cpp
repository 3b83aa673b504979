/*
 * Tests bars, sliders and scroll bars by what they show: pixels for those built from patches,
 * widths and fill amounts for those with sprites, and texts for labels. Values come from fingers
 * or from direct calls; the animated sliders then need frames to arrive, which Wait gives them.
 * Most expected numbers follow from a bar's width times its share of the maximum, cut to whole
 * units.
 */
#include "ui/Fingers.h"
#include "ui/bars/MyProgressBar.h"
#include "ui/bars/MyUIIrregularSlider.h"
#include "ui/bars/MyUISlider.h"
#include "ui/bars/Types.h"
#include "ui/bars/UIScrollBar.h"
#include "ui/label/UILabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/layout/AutoPanelCenterPosition.h"
#include "ui/sprite/UISprite.h"

namespace ui {

// Interface.h declares the type inside Patch; its definition belongs in a source file, and outside
// the unnamed namespace, because Patch is a member of ui.
ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;
using engine::Vector4;

class BarsTest : public Fingers {
protected:
    /// A bar of 40 by 10 in the middle of the window, whose foreground is red and lies on a widget of its own.
    template <class Bar>
    Bar* AddBar(const std::function<void(Bar&)>& prepare = {}) {
        Patch* back = AddPatch({.width = 40, .height = 10, .color = kBlue});
        Patch* front = AddPatch(back->GetTransform(), {.width = 40, .height = 10, .depth = 1, .color = kRed});
        UITools::AddWidgetCollider(back->GetNode());
        back->GetNode().SetActive(false);
        auto* bar = back->GetNode().AddComponent<Bar>();
        bar->SetForegroundWidget(front);
        bar->SetBackgroundWidget(back);
        if (prepare) prepare(*bar);
        back->GetNode().SetActive(true);
        Wait(2);
        return bar;
    }
    UISprite* AddSprite(int width, SpriteType kind = SpriteType::eSliced) {
        auto* sprite = AddNode("sprite", panel->GetTransform())->AddComponent<UISprite>();
        sprite->SetSpriteType(kind);
        sprite->SetDimensions(width, 10);
        return sprite;
    }
    UILabel* AddLabel() { return AddNode("label", panel->GetTransform())->AddComponent<UILabel>(); }
};

TEST_F(BarsTest, ABarShowsItsValueInSteps) {
    auto* bar = AddBar<UIProgressBar>();
    std::string told;
    // Collects each reported value as a whole percentage. While the callbacks run, `current` names
    // the bar that calls.
    EventDelegate::AddCallback(bar->onChange, [&](int) {
        EXPECT_EQ(UIProgressBar::current, bar);
        told += std::to_string(static_cast<int>(bar->Value() * 100)) + " ";
    });
    bar->SetValue(0.5f);
    // The bar reaches from -20 to 20, so half of it ends at 0.
    EXPECT_EQ(See({{-15, 0}, {-2, 0}, {2, 0}, {15, 0}}), "rrbb");
    bar->SetFillDirection(ProgressFillDirection::eRightToLeft);
    EXPECT_EQ(See({{-15, 0}, {-2, 0}, {2, 0}, {15, 0}}), "bbrr");
    bar->SetValue(-3);
    // An empty bar switches its foreground off.
    EXPECT_FALSE(bar->foregroundWidget()->IsEnabled());
    bar->SetValue(1.7f);

    bar->numberOfSteps = 5;
    // Five steps are the values 0, 0.25, 0.5, 0.75 and 1. 0.3 * 4 = 1.2 goes to 1, so 0.25. Halves
    // go to the even step: 0.375 * 4 = 1.5 and 0.625 * 4 = 2.5 both become 2, so 0.5.
    const struct { float set, value; } cases[] = {{0.3f, 0.25f}, {0.28f, 0.25f}, {0.375f, 0.5f}, {0.625f, 0.5f}};
    for (const auto& c : cases) {
        bar->SetValue(c.set);
        EXPECT_EQ(bar->Value(), c.value) << c.set;
    }
    // Seven values were set but five told: 0.28 and 0.625 landed on the step that was there
    // already. -3 and 1.7 count as 0 and 1.
    EXPECT_EQ(told, "50 0 100 25 50 ");
    bar->SetAlpha(0);
    EXPECT_EQ(UITools::HasEnabledCollider(&bar->GetNode()), false);
}

TEST_F(BarsTest, AFingerSetsASlider) {
    auto* slider = AddBar<UISlider>();
    int finished = 0;
    slider->RegistonDragFinished([&](int) { ++finished; });
    Down({-10, 0});
    // The finger is 10 units from the left end at -20, and 10 / 40 = 0.25.
    EXPECT_NEAR(slider->Value(), 0.25, 0.01);
    Move({10, 3});
    EXPECT_NEAR(slider->Value(), 0.75, 0.01);
    Move({35, 3});
    EXPECT_EQ(slider->Value(), 1) << "beyond its end";
    // A touch that the system breaks off has to end the drag too, and once.
    Play({InputEvent::FingerCancel, 0, {0, 0}});
    EXPECT_EQ(finished, 1);

    // The slider's node goes while the slider is still telling its change, and the finger's later
    // events come to a node that has ended.
    EventDelegate::AddCallback(slider->onChange, [&](int) { engine::DestroyImmediate(&slider->GetNode()); });
    Down({0, 0}), Move({5, 0}), Up({5, 0});
    EXPECT_EQ(logged, "") << "a callback may end the slider";
}

TEST_F(BarsTest, ATrackOfItsOwnTakesTheFinger) {
    Node* node = AddNode("slider", panel->GetTransform());
    // Inactive until both widgets are set, as in AddBar. The slider's node has no widget or
    // collider, so the touch arrives at the track, its child.
    node->SetActive(false);
    auto* slider = node->AddComponent<UISlider>();
    Patch* track = AddTouchable(node->GetTransform(), {.width = 40, .height = 10});
    slider->SetBackgroundWidget(track);
    slider->SetForegroundWidget(track);
    node->SetActive(true);
    Wait(2);
    Down({-10, 0});
    EXPECT_NEAR(slider->Value(), 0.25, 0.01);
    // Ends the component alone: the track stays under a finger that is still down, and its next
    // move must not reach the slider.
    engine::DestroyImmediate(slider);
    Move({10, 0});
    EXPECT_EQ(logged, "");
}

TEST_F(BarsTest, AScrollBarsHandleKeepsItsDistanceToTheFinger) {
    // The handle needs a collider of its own, so that a finger on it grips it instead of setting
    // the value from the track. A quarter of 40 makes it 10 wide, at value 0 from -20 to -10.
    auto* bar = AddBar<UIScrollBar>([](UIScrollBar& b) {
        b.mSize = 0.25f;
        b.Set(0, false);
        UITools::AddWidgetCollider(b.foregroundWidget()->GetNode());
    });
    EXPECT_EQ(See({{-19, 0}, {-11, 0}, {-8, 0}, {19, 0}}), "rrbb");
    Down({-12, 0});
    EXPECT_EQ(bar->Value(), 0);
    Move({-6, 0}), Move({3, 0});
    // The handle can travel 40 - 10 = 30, and the finger went from -12 to 3, which is 15. The
    // handle then lies from -5 to 5.
    EXPECT_NEAR(bar->Value(), 0.5, 0.01) << "15 of 30";
    Up({3, 0});
    EXPECT_EQ(See({{-7, 0}, {-4, 0}, {4, 0}, {7, 0}}), "brrb");
}

TEST_F(BarsTest, AValueGrowsAndALaterOneTakesItsPlace) {
    for (const SpriteType kind : {SpriteType::eFilled, SpriteType::eSliced}) {
        SCOPED_TRACE(static_cast<int>(kind));
        auto* slider = AddNode("slider", panel->GetTransform())->AddComponent<MyUISlider>();
        slider->m_FG = AddSprite(200, kind);
        slider->m_lblText = AddLabel();
        slider->m_Dir = 2;
        // A filled sprite keeps its width and changes its fill amount, a sliced one changes its
        // width; both are read as a share of 200.
        auto shown = [&] {
            return kind == SpriteType::eFilled ? slider->m_FG->fillAmount()
                                               : static_cast<float>(slider->m_FG->width()) / 200;
        };
        slider->F_SetValue(50, 100);
        EXPECT_EQ(shown(), 0.5f) << "the first one shows at once";
        slider->F_SetValue(80, 100);
        Wait(10);
        EXPECT_GT(shown(), 0.5f);
        EXPECT_LT(shown(), 0.8f);
        slider->F_SetValueEx(20, 100);
        Wait(60);
        // Sixty frames would have been time enough for the earlier run towards 0.8 to overwrite
        // this value.
        EXPECT_EQ(shown(), 0.2f) << "what was under way has ended";
        slider->SetV_ImgBaseWidth(100);
        // The fill amount doesn't depend on the width. The sliced sprite is now 0.2 * 100 = 20
        // wide, which `shown` still divides by 200.
        EXPECT_EQ(shown(), kind == SpriteType::eFilled ? 0.2f : 0.1f) << "a new width shows at once";
        slider->SetV_ImgBaseWidth(200);

        // From 0.2 to 50 / 200 = 0.25 looks like a small step, but with a new maximum the bar
        // first runs up well beyond it, is below it again after 25 frames, and then rises to it.
        slider->F_SetValue(50, 200);  // the next level
        Wait(12);
        EXPECT_GT(shown(), 0.4f);
        Wait(13);
        EXPECT_LT(shown(), 0.25f);
        Wait(60);
        EXPECT_EQ(shown(), 0.25f);
        slider->F_SetValue(900, 300);
        Wait(100);
        EXPECT_EQ(shown(), 1) << "more than the maximum";
        slider->F_SetValue(0, 0);
        Wait(100);
        // With nothing out of nothing there is no share to show, so the sprite is hidden.
        EXPECT_FALSE(slider->m_FG->GetNode().ActiveSelf());
        EXPECT_EQ(slider->m_lblText->text(), "0/0");
    }
}

TEST_F(BarsTest, LabelsShowPercentagesAndLargeNumbers) {
    auto* slider = AddNode("slider", panel->GetTransform())->AddComponent<MyUISlider>();
    slider->m_FG = AddSprite(100);
    slider->m_lblText = AddLabel();
    const struct {
        int type, digits;
        double value, max;
        const char* text;
    } cases[] = {{1, 2, 1, 3, "33%"}, {1, 2, 1, 8, "12%"}, {0, 0, 12000, 99, "1.2万/99"}, {2, 0, 1, 1, "1.2万/99"}};
    for (const auto& c : cases) {
        slider->progressType = c.type;
        slider->decimalDigits = c.digits;
        slider->F_SetValueEx(c.value, c.max);
        EXPECT_EQ(slider->m_lblText->text(), c.text);
    }
}

TEST_F(BarsTest, StagesShareABarAndTheExtraGoesOnBehindIt) {
    auto* slider = AddNode("slider", panel->GetTransform())->AddComponent<MyUIIrregularSlider>();
    slider->firstBG = AddSprite(200);
    slider->secondBG = AddSprite(200);
    slider->m_lblText = AddLabel();
    slider->isNeedSecondBg = true;
    // The first 100 of 300 take half of the 200 units, the other 200 the second half. So 50 gives
    // 50, 200 gives 100 + 100 / 200 * 100 = 150, and 900 stops at 200.
    slider->SetStageNum({100}, {0.5, 0.5}, 300);
    const struct {
        double value;
        int width;
    } stages[] = {{50, 50}, {100, 100}, {200, 150}, {900, 200}};
    for (const auto& c : stages) {
        slider->F_SetValueEx(c.value, 0);
        EXPECT_EQ(slider->firstBG->width(), c.width);
        EXPECT_FALSE(slider->secondBG->GetNode().ActiveSelf());
    }
    // Without stages the share is even: 100 / 300 * 200 is 66 and the extra 50 / 300 * 200 is 33,
    // both cut. The extra begins at 65, one unit under the end of the first bar. The label adds
    // the two.
    slider->SetStageNum({}, {}, 300);
    slider->F_SetValueEx(100, 50);
    // Width of the first bar, then place and width of the second; the fourth number is a filler,
    // so that one comparison covers the three.
    auto bars = [&] {
        return Vector4{static_cast<float>(slider->firstBG->width()), slider->secondBG->GetTransform().LocalPosition().x,
                       static_cast<float>(slider->secondBG->width()), 0};
    };
    EXPECT_EQ(bars(), (Vector4{66, 65, 33, 0}));
    EXPECT_EQ(slider->m_lblText->text(), "150/300");

    // Each alone changes what shows, and counts when it has arrived.
    slider->F_SetValue(100, 100);
    Wait(120);
    EXPECT_EQ(bars(), (Vector4{66, 65, 66, 0}));
    slider->F_SetValue(150, 100);
    // The number changes on arrival, not with the call.
    EXPECT_EQ(slider->m_CurVal, 100);
    Wait(120);
    EXPECT_EQ(slider->m_CurVal, 150);
    EXPECT_EQ(bars(), (Vector4{100, 99, 66, 0}));
    EXPECT_EQ(slider->m_lblText->text(), "250/300");
}

TEST_F(BarsTest, PanelsAreUncoveredAndFollowed) {
    UIPanel* clipped = AddPanel("bar", root->GetTransform(), 1);
    clipped->SetClipping(ClipMode::eSoftClip);
    clipped->SetBaseClipRegion({0, 0, 400, 20});
    auto* bar = clipped->GetNode().AddComponent<MyProgressBar>();
    bar->m_lblText = AddLabel();
    Node* middle = AddNode("middle", clipped->GetTransform());
    middle->AddComponent<AutoPanelCenterPosition>();
    const struct {
        float current, max, offset;
        // The region is 400 wide and moves by (share - 1) * 400: half gives -200 and 0.29 gives
        // -284. A share above 1 stays at 0, and 0 of 0 counts as empty, -400. The label cuts 2.9
        // to 2, while the bar uses the fraction.
        const char* text;
    } cases[] = {{50, 100, -200, "50/100"}, {120, 100, 0, "120/100"}, {2.9f, 10, -284, "2/10"}, {0, 0, -400, "0/0"}};
    for (const auto& c : cases) {
        bar->SetProgress(c.current, c.max);
        Wait();
        EXPECT_FLOAT_EQ(clipped->clipOffset().x, c.offset);
        EXPECT_FLOAT_EQ(middle->GetTransform().LocalPosition().x, c.offset);
        EXPECT_EQ(bar->m_lblText->text(), c.text);
    }
}

TEST_F(BarsTest, ALabelAmongTheTargetsShowsTheValue) {
    RegisterBarTypes();
    auto* bar = AddBar<UIProgressBar>();
    TextWidget* labels[] = {AddLabel(), AddNode("other", panel->GetTransform())->AddComponent<UILabelExt>()};
    // The target's method is given by name, and both kinds of label have to answer to it.
    for (TextWidget* label : labels) EventDelegate::Add(bar->onChange, {label, "SetCurrentPercent"}, false);
    bar->SetValue(0.4f);
    for (TextWidget* label : labels) EXPECT_EQ(label->text(), "40%");
}

}  // namespace
}  // namespace ui
