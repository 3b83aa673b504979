/*
 * Builds toggles that share a group and drives them by taps and by scripted values, in open and
 * closed windows, checking after each step which one is on. A local helper gives each toggle a
 * mark of its own, and the toggles' callbacks write into one string that is emptied whenever it is
 * compared. Later steps start from the state that earlier ones left, so their order matters.
 */
#include "ui/Fingers.h"
#include "ui/controls/UIToggle.h"

namespace ui {
namespace {

using engine::Node;

class ToggleTest : public Fingers {
protected:
    ToggleTest() { frame = 0.1; }
    static constexpr Vector2 kA{-20, 0}, kB{20, 0};
};

TEST_F(ToggleTest, OneToggleOfAGroupIsOn) {
    std::string told;
    auto add = [&](Vector2 place, const char* name, bool startsActive) {
        Node& node = AddTouchable({.x = place.x, .y = place.y})->GetNode();
        // The node is inactive while the fields are filled in, so that the toggle can't start with
        // only half of them.
        node.SetActive(false);
        auto* toggle = node.AddComponent<UIToggle>();
        toggle->group = 3;
        toggle->startsActive = startsActive;
        toggle->activeSprite = AddPatch({.x = place.x, .y = 20, .width = 10, .height = 10, .color = kGreen});
        EventDelegate::AddCallback(toggle->onChange, [&told, name](int) {
            told += name + std::string(UIToggle::current->value() ? "+ " : "- ");
        });
        node.SetActive(true);
        return toggle;
    };
    UIToggle *a = add(kA, "a", true), *b = add(kB, "b", false);
    Wait();
    EXPECT_EQ(std::exchange(told, ""), "a+ b- ") << "each tells how it starts";
    EXPECT_EQ(See({{-20, 20}, {20, 20}}), "g.");
    Tap(kB);
    Wait(3);
    EXPECT_EQ(std::exchange(told, ""), "a- b+ ");
    EXPECT_EQ(See({{-20, 20}, {20, 20}}), ".g");
    EXPECT_EQ(UIToggle::GetActiveToggle(3), b);
    Tap(kB);
    EXPECT_TRUE(b->value()) << "a click can't leave none";
    b->optionCanBeNone = true;
    Tap(kB);
    EXPECT_FALSE(b->value());
    // This refuses the state true, so the tap leaves a off although nothing else in the group is
    // on.
    a->validator = [](bool state) { return !state; };
    Tap(kA);
    EXPECT_FALSE(a->value());

    // Scripts choose in closed windows, too, and before the first frame.
    panel->GetNode().SetActive(false);
    a->validator = nullptr;
    // Coming back to a shows that each choice replaces the one before it, even while the nodes are
    // inactive.
    for (UIToggle* chosen : {a, b, a}) {
        chosen->SetValue(true);
        EXPECT_NE(a->value(), b->value());
        EXPECT_TRUE(chosen->value());
    }
    panel->GetNode().SetActive(true);
    b->SetValue(true);
    panel->GetNode().SetActive(false);  // while the marks fade
    a->SetValue(true);
    panel->GetNode().SetActive(true);
    Wait(3);
    EXPECT_EQ(See({{-20, 20}, {20, 20}}), "g.");
    UIToggle *c = add({-20, -20}, "c", false), *d = add({20, -20}, "d", true);
    c->SetValue(true);
    a->SetValue(true);
    EXPECT_FALSE(c->value()) << "the latest choice counts";
    c->SetValue(true);
    d->Set(true);
    EXPECT_FALSE(c->value());
    c->SetValue(true);
    EXPECT_TRUE(a->value()) << "until the other one is there";
    Wait();
    EXPECT_FALSE(a->value());
    EXPECT_TRUE(c->value());
    EXPECT_FALSE(d->value());

    // Whoever hears of it may end any of them.
    a->validator = nullptr;
    b->SetValue(true);
    // The tap on a switches b off, and b's callback then destroys a, the very toggle that was
    // tapped.
    EventDelegate::AddCallback(b->onChange, [a](int) { engine::DestroyImmediate(&a->GetNode()); });
    Tap(kA);
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace ui
