/*
 * Presses buttons with simulated fingers and keys and checks the colours, sprites, sizes and
 * clicks that follow. AddButton makes a coloured patch whose clicks are noted by name, Clicked
 * hands that note over and clears it, and See reads the colour at a point as a letter. Tests wait
 * once after building, so that the controls have started before the first touch. Between checks,
 * the order of press, move and release decides whether a click counts.
 */
#include "ui/Fingers.h"
#include "ui/controls/Types.h"
#include "ui/controls/UIButton.h"
#include "ui/controls/UIButtonScale.h"
#include "ui/controls/UIKeyBinding.h"
#include "ui/controls/UIKeyNavigation.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

namespace Key = engine::Key;

class ButtonTest : public Fingers {
protected:
    ButtonTest() {
        RegisterControlTypes();
        frame = 0.1;
    }

    /// Green, red while it is pressed, blue while it is disabled.
    UIButton* AddButton(Vector2 place, const char* name = "button") {
        // The button colours its own patch, so the colour at its place tells its state. The
        // callback keeps the name as a pointer, so the name has to outlive the button, as a
        // literal does.
        Patch* patch = AddTouchable({.x = place.x, .y = place.y, .color = kGreen});
        patch->GetNode().name = name;
        auto* button = patch->GetNode().AddComponent<UIButton>();
        button->tweenTarget = &patch->GetNode();
        button->pressed = kRed;
        button->disabledColor = kBlue;
        EventDelegate::AddCallback(button->onClick, [this, name](int) { clicked += std::string(name) + " "; });
        return button;
    }
    std::string Clicked() { return std::exchange(clicked, ""); }

    static constexpr Vector2 kA{-20, 0}, kB{20, 0};
    std::string clicked;
};

TEST_F(ButtonTest, AFingerPressesLeavesAndClicks) {
    UIButton* button = AddButton(kA, "a");
    Wait();
    EXPECT_EQ(See({kA}), "g");
    Down(kA);
    EXPECT_EQ(See({kA}), "r");
    Move(kB);
    EXPECT_EQ(See({kA}), "g") << "the finger has left";
    Move(kA);
    EXPECT_EQ(See({kA}), "r") << "and is back";
    // Released over kB, the press ends without a click, although it began on the button.
    Move(kB);
    Up(kB);
    EXPECT_EQ(See({kA}), "g");
    EXPECT_EQ(Clicked(), "");
    Tap(kA);
    EXPECT_EQ(Clicked(), "a ");

    button->SetIsEnabled(false);
    EXPECT_EQ(See({kA}), "b");
    Tap(kA);
    EXPECT_EQ(Clicked(), "");
    button->SetIsEnabled(true);
    // The button is switched off under the finger. Letting go must neither click nor bring back
    // the normal colour.
    Down(kA);
    button->SetIsEnabled(false);
    Up(kA);
    EXPECT_EQ(See({kA}), "b") << "disabled while it was pressed";
    EXPECT_EQ(Clicked(), "");
}

TEST_F(ButtonTest, AClickMayDoAnything) {
    UIButton *a = AddButton(kA, "a"), *b = AddButton(kB, "b");
    // These run after the callback that notes "a ". The first clicks b while a's callbacks are
    // still running, which is refused; the second destroys a from within its own click. The later
    // tap on b shows that the refusal ended even though a is gone.
    EventDelegate::AddCallback(a->onClick, [b](int) { b->OnClick(); });
    EventDelegate::AddCallback(a->onClick, [a](int) { engine::DestroyImmediate(&a->GetNode()); });
    Wait();
    Tap(kA);
    EXPECT_EQ(Clicked(), "a ") << "one button's callbacks can't click another";
    Tap(kB);
    EXPECT_EQ(Clicked(), "b ");
    EXPECT_EQ(logged, "");
}

TEST_F(ButtonTest, ShowsAPictureForEachState) {
    auto* atlas = engine::Create<engine::Node>("atlas")->AddComponent<UIAtlas>();
    for (const char* name : {"up", "down", "off"}) {
        atlas->mSprites.push_back(std::make_shared<UISpriteData>());
        atlas->mSprites.back()->name = name;
        atlas->mSprites.back()->SetRect(0, 0, 4, 4);
    }
    engine::Node* node = AddNode("sprite", panel->GetTransform());
    auto* sprite = node->AddComponent<UISprite>();
    sprite->SetAtlas(atlas);
    sprite->SetSpriteName("up");
    UITools::AddWidgetCollider(*node);
    auto* button = node->AddComponent<UIButton>();
    button->tweenTarget = node;
    button->pressedSprite = "down";
    // The order of the rows counts: a state without a picture keeps the one before it, so disabled
    // shows "down" just because pressed came first. Hover keeps "up" likewise.
    const struct {
        ButtonState state;
        const char* shown;
    } cases[] = {{ButtonState::eHover, "up"},
                 {ButtonState::ePressed, "down"},
                 {ButtonState::eDisabled, "down"},  // has none of its own
                 {ButtonState::eNormal, "up"}};
    for (const auto& [state, shown] : cases) {
        button->SetState(state, true);
        EXPECT_EQ(sprite->spriteName(), shown);
    }
    button->SetState(ButtonState::ePressed, true);
    // A new normal picture waits while the button is pressed and shows once the state is normal
    // again.
    button->SetNormalSprite("off");
    EXPECT_EQ(sprite->spriteName(), "down");
    button->SetState(ButtonState::eNormal, true);
    EXPECT_EQ(sprite->spriteName(), "off");
}

TEST_F(ButtonTest, ShrinksWholeAndGrowsBackWhileTheGameStands) {
    // With the time scale at 0 the scaling has to run on real time, or the width would stay at 1.
    engine::Time::SetTimeScale(0);
    Patch* patch = AddTouchable({.x = kA.x});
    auto* scale = patch->GetNode().AddComponent<UIButtonScale>();
    auto width = [&] { return patch->GetTransform().LocalScale().x; };
    scale->pressed = {0.5f, 0.5f, 1};
    Wait();
    Down(kA);
    // The finger is up again before the shrinking is done. It must still get near 0.5 before
    // growing back, and the wide tolerance allows for catching it close to the turn.
    Up(kA);
    EXPECT_LT(width(), 1);
    Wait(2);
    EXPECT_NEAR(width(), 0.5f, 0.2f) << "a short press is shown whole";
    Wait(6);
    EXPECT_FLOAT_EQ(width(), 1);

    // Pressed and normal size are equal here, so there is nothing to animate. That must not leave
    // the control believing that a press is still under way.
    scale->pressed = engine::kOne;
    Tap(kA);
    Wait(6);
    EXPECT_FLOAT_EQ(width(), 1);
    scale->pressed = {0.5f, 0.5f, 1};
    Down(kA);
    Wait(4);
    EXPECT_FLOAT_EQ(width(), 0.5f) << "a press that changed nothing spoils none after it";
    // The finger is still down and no frame runs after this, so hiding the node has to restore the
    // size by itself.
    patch->GetNode().SetActive(false);
    EXPECT_FLOAT_EQ(width(), 1);
}

TEST_F(ButtonTest, KeysLeadFromControlToControlAndClick) {
    UIButton *a = AddButton(kA, "a"), *b = AddButton(kB, "b"), *above = AddButton({18, 21}, "above");
    for (UIButton* button : {a, b, above}) button->GetNode().AddComponent<UIKeyNavigation>();
    auto* start = a->GetNode().GetComponent<UIKeyNavigation>();
    Wait();
    // From a, b lies straight right. The third button is 38 across and 21 up, about 61 degrees off
    // the vertical, too far for FindUp. From b it is 2 across and 21 up, so it is found.
    EXPECT_EQ(start->FindRight(), &b->GetNode());
    EXPECT_EQ(start->FindUp(), nullptr) << "more than 45 degrees off";
    EXPECT_EQ(b->GetNode().GetComponent<UIKeyNavigation>()->FindUp(), &above->GetNode());
    start->constraint = KeyNavigationConstraint::eVertical;
    EXPECT_EQ(start->FindRight(), nullptr);
    // A target set by hand beats the constraint, which rules out sideways searches, but a disabled
    // target still gives none.
    start->onRight = &above->GetNode();
    EXPECT_EQ(start->FindRight(), &above->GetNode());
    above->SetIsEnabled(false);
    EXPECT_EQ(start->FindRight(), nullptr);

    auto* binding = b->GetNode().AddComponent<UIKeyBinding>();
    binding->keyCode = Key::F1;
    PressKey(Key::F1);
    EXPECT_EQ(Clicked(), "b ");
    // With a modifier set, F1 alone no longer clicks.
    binding->modifier = KeyModifier::eShift;
    PressKey(Key::F1);
    EXPECT_EQ(Clicked(), "");
    EXPECT_EQ(binding->ToString(), "eShift+F1");
}

}  // namespace
}  // namespace ui
