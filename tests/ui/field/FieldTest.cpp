/*
 * Plays keys, text, touches and input method events into a text field and checks its value, its
 * selection and what its label shows. The fixture starts the host, places a label over a touchable
 * area and offers helpers that play an event and then run frames, because input only takes effect
 * as frames pass. A test normally gives the field focus first, as written text goes to the
 * selected field. Value and label are checked apart, since the label may show a hint, a part of
 * the value or text that isn't finished yet.
 */
#include "engine/host/Application.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/host/Key.h"
#include "engine/host/Preferences.h"
#include "engine/host/ScreenKeyboard.h"
#include "engine/scene/Time.h"
#include "engine/text/Font.h"
#include "ui/Interface.h"
#include "ui/field/Types.h"
#include "ui/field/UIInput.h"
#include "ui/input/Types.h"
#include "ui/input/UICamera.h"
#include "ui/widget/UIView.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::InputEvent;
namespace Key = engine::Key;

/// A field of one line that a person writes into.
class FieldTest : public Interface {
protected:
    FieldTest() {
        // Time stands still, so nothing in these tests depends on how fast they run. The clock is
        // global and is given back in the destructor.
        engine::Time::SetClock([] { return 0.0; });
        engine::Host::Start();
        RegisterFieldTypes();
        RegisterInputTypes();
        camera->GetNode().AddComponent<UICamera>()->touchDragThreshold = 4;
        label = AddNode("label", panel->GetTransform())->AddComponent<UILabel>();
        label->SetTrueTypeFont(engine::Font::Default());
        label->SetDimensions(70, 20);
        label->SetMultiLine(false);
        label->SetOverflowMethod(LabelOverflow::eClampContent);
        label->SetText("name");
        // The area carries the collider and the field and lies behind the label, which only shows
        // the text.
        Patch* area = AddPatch({.width = 70, .height = 20, .depth = -1, .color = engine::kBlack});
        UITools::AddWidgetCollider(area->GetNode());
        field = area->GetNode().AddComponent<UIInput>();
        field->label = label;
        engine::Frame::Run();
    }
    ~FieldTest() override {
        engine::Host::Stop();
        engine::Time::SetClock(nullptr);
    }
    void Focus() {
        field->SetIsSelected(true);
        for (int i = 0; i < 3; ++i) engine::Frame::Run();
    }
    void Type(const char* text) {
        engine::Input::Play({.kind = InputEvent::Text, .text = text});
        for (int i = 0; i < 2; ++i) engine::Frame::Run();
    }
    void Press(int key, int with = 0) {
        // The key that is held goes down first and comes up last, so the other one is seen
        // together with it. A 0 means that none is held.
        if (with) engine::Input::Play({.kind = InputEvent::KeyDown, .code = with});
        engine::Input::Play({.kind = InputEvent::KeyDown, .code = key});
        engine::Frame::Run();
        engine::Frame::Run();
        engine::Input::Play({.kind = InputEvent::KeyUp, .code = key});
        if (with) engine::Input::Play({.kind = InputEvent::KeyUp, .code = with});
        engine::Frame::Run();
        engine::Frame::Run();
    }
    UILabel* label;
    UIInput* field;
};

TEST_F(FieldTest, TakesWhatAPersonWrites) {
    EXPECT_EQ(label->text(), "name");
    Focus();
    // The label's first text is a hint and makes way as soon as the field has the focus.
    EXPECT_EQ(label->text(), "");
    Type("船🐟x");
    EXPECT_EQ(field->value(), "船🐟x");
    Press(Key::Left);
    // The caret stands between the fish and the x. The fish takes several code units, and removing
    // just one would leave broken text behind.
    Type("\b");
    EXPECT_EQ(field->value(), "船x") << "the whole fish";
    Press(Key::Home);
    Press(Key::Right, Key::LeftShift);
    EXPECT_EQ(field->GetSelection(), "船");
    // The letter replaces the selected character and leaves the caret before the x, which Delete
    // then takes.
    Type("y");
    Press(Key::Delete);
    EXPECT_EQ(field->value(), "y");
    Type("\b[b]");
    EXPECT_EQ(field->value(), "[b]");
    Type("\b");
    EXPECT_EQ(field->value(), "") << "what can't be seen has to go, too";
    Type("y");
    field->RemoveFocus();
    engine::Frame::Run();
    EXPECT_EQ(label->text(), "y");
    EXPECT_EQ(logged, "");
}

TEST_F(FieldTest, ShowsWhatAnInputMethodWorksOn) {
    Focus();
    Type("ab");
    Press(Key::Left);
    engine::Input::Play({.kind = InputEvent::Composition, .text = "zhong"});
    engine::Frame::Run();
    engine::Frame::Run();
    // The unfinished text shows at the caret, between a and b, but isn't part of the value yet.
    EXPECT_EQ(label->text(), "azhongb");
    EXPECT_EQ(field->value(), "ab");
    // An event without text ends the composition before the chosen character arrives as ordinary
    // text.
    engine::Input::Play({.kind = InputEvent::Composition});
    Type("中");
    EXPECT_EQ(field->value(), "a中b");
    EXPECT_EQ(label->text(), "a中b");
}

TEST_F(FieldTest, KeepsTheCaretInView) {
    Focus();
    Type("a long text that doesn't fit");
    EXPECT_TRUE(field->value().ends_with(label->text())) << label->text();
    EXPECT_LT(label->text().size(), 15u);
    EXPECT_TRUE(field->caret()->IsEnabled());
    AddNode("other", panel->GetTransform())->AddComponent<UIInput>()->SetValue("x");
    engine::Input::Play({.kind = InputEvent::FingerDown, .position = {8, 30}});
    engine::Frame::Run();
    // The text has 28 letters and fewer than 15 are in view. The finger points near the left edge
    // of the label, so a count that forgot the hidden letters would give a small number.
    EXPECT_GT(field->cursorPosition(), 10) << "a touch counts from the first letter in view";
    Press(Key::Home);
    EXPECT_TRUE(label->text().starts_with("a lon")) << label->text();
}

TEST_F(FieldTest, ShowsTheLinesAroundTheCaret) {
    label->SetMultiLine(true);
    label->SetDimensions(70, 40);
    Focus();
    for (const char* line : {"[b]one", "two", "three", "four"}) {
        // With several lines allowed, Return starts a new line and doesn't submit. The first line
        // needs none before it.
        if (!field->value().empty()) Press(Key::Return);
        Type(line);
        EXPECT_TRUE(label->text().ends_with(line)) << label->text();
    }
    const std::string all = field->value();
    // Two lines fit, and the caret starts in the last one. The first Up reaches a line that
    // already shows, so "three" stays on top; only the next ones scroll. On the way down, "[b]one"
    // stays on top until the caret passes "two". The label's text always runs on to the end of the
    // value.
    const std::pair<int, const char*> steps[] = {{Key::Up, "three"},    {Key::Up, "two"},   {Key::Up, "[b]one"},
                                                 {Key::Down, "[b]one"}, {Key::Down, "two"}, {Key::Down, "three"},
                                                 {Key::Down, "three"}};
    for (const auto& [key, first] : steps) {
        Press(key);
        EXPECT_EQ(label->text(), all.substr(all.find(first)));
    }
    Type("!");
    EXPECT_EQ(field->value(), all + "!") << "below the last line is its end";

    field->SetValue("a[ff0000]b[-]c\nab\nd");
    for (int i = 0; i < 2; ++i) Press(Key::Up);
    Type("!");
    EXPECT_EQ(field->value(), "a[ff0000]b![-]c\nab\nd") << "codes stay whole on the way to a line that didn't show";

    field->SetValue("你好\nabc defghij klm");
    EXPECT_TRUE(label->processedText().ends_with(u"klm")) << "words stay whole where no Chinese stands above them";
}

TEST_F(FieldTest, FollowsItsRules) {
    const struct {
        InputValidation rule;
        // A 0 sets no limit. Codes don't count, so 5 keeps the letters abcde and both codes around
        // them. The fish counts as two, so after the a it would exceed a limit of 2 and is left
        // out whole.
        int limit;
        const char *text, *value;
    } cases[] = {
        {InputValidation::eInteger, 0, "-12-3a.", "-123"},
        {InputValidation::eFloat, 0, "1.5.2", "1.52"},
        {InputValidation::eAlphanumeric, 0, "a B_3", "aB3"},
        {InputValidation::eUsername, 0, "Ab 1", "ab1"},
        {InputValidation::eName, 0, "old mAN o'neil", "Old Man O'neil"},
        {InputValidation::eFilename, 0, "a/b:c?", "abc?"},
        {InputValidation::eNone, 5, "[b]abc[/b]defg", "[b]abc[/b]de"},
        {InputValidation::eNone, 2, "a🐟", "a"},
    };
    Focus();
    for (const auto& c : cases) {
        field->validation = c.rule;
        field->characterLimit = c.limit;
        EXPECT_EQ(field->Validate(c.text), c.value);
        // Insert adds to what is there, so the field is emptied first. The same text then has to
        // pass the rule on both ways in.
        field->Set("", false);
        field->Insert(c.text);
        EXPECT_EQ(field->value(), c.value) << "typed";
    }
}

TEST_F(FieldTest, TellsAndSaves) {
    std::string told;
    field->savedAs = "field";
    EventDelegate::AddCallback(field->onChange, [&](int) { told += UIInput::current->value() + ","; });
    EventDelegate::AddCallback(field->onSubmit, [&](int) { told += "!"; });
    Focus();
    Type("ab");
    Press(Key::Return);
    // Each letter tells of a change of its own, and Return submits without another one.
    EXPECT_EQ(told, "a,ab,!");
    EXPECT_EQ(engine::Preferences::GetText("field"), "ab");
    field->Set("", false);
    // Submitting an empty field removes the stored entry and doesn't keep an empty text.
    field->Submit();
    EXPECT_FALSE(engine::Preferences::Has("field"));
}

TEST_F(FieldTest, PutsTheCaretWhereAFingerPoints) {
    field->SetValue("iiii");
    auto play = [](InputEvent::Kind kind, float x) {
        engine::Input::Play({.kind = kind, .position = {x, 30}});
        engine::Frame::Run();
        engine::Frame::Run();
    };
    play(InputEvent::FingerDown, 42);
    play(InputEvent::FingerUp, 42);
    engine::Frame::Run();
    ASSERT_TRUE(field->isSelected());
    EXPECT_EQ(field->GetSelection(), "iiii") << "the first tap selects all";
    play(InputEvent::FingerDown, 40);
    // The touch at 40 hits the middle of the screen and of the four letters, so two of them lie
    // before the caret.
    EXPECT_EQ(field->selectionStart(), 2);
    EXPECT_EQ(field->cursorPosition(), 2);
    // The finger moves past the last letter, which extends the selection from the caret to the
    // end.
    play(InputEvent::FingerMove, 70);
    EXPECT_EQ(field->GetSelection(), "ii");
    play(InputEvent::FingerUp, 70);
    // Lifting the finger must not select everything, as the first tap did.
    EXPECT_EQ(field->GetSelection(), "ii");
}

TEST_F(FieldTest, SharesItsTextWithAPhonesKeyboard) {
    // The platform is global, so it is put back at the end for the tests that follow.
    const engine::RuntimePlatform before = engine::Application::Platform();
    engine::Application::SetUp({.platform = engine::RuntimePlatform::Android});
    int submits = 0;
    EventDelegate::AddCallback(field->onSubmit, [&](int) { ++submits; });
    // The field has to behave the same whether or not the keyboard's own input line is hidden.
    for (bool hidden : {false, true}) {
        field->hideInput = hidden;
        field->Set("", false);
        Focus();
        ASSERT_TRUE(engine::ScreenKeyboard::IsActive());
        Type("海ab");
        Press(Key::Backspace);
        EXPECT_EQ(field->value(), "海a") << hidden;
        Press(Key::Return);
        // Return submits this field of one line and also ends the selection, so the next round has
        // to focus it again.
        EXPECT_FALSE(field->isSelected());
    }
    EXPECT_EQ(submits, 2);
    Focus();
    Press(Key::Escape);
    EXPECT_EQ(submits, 2) << "cancelled";
    engine::Application::SetUp({.platform = before});
}

TEST_F(FieldTest, CanBeUsedAgainAfterItsWindowClosed) {
    Focus();
    panel->GetNode().SetActive(false);
    engine::Frame::Run();
    // Closing the window takes the focus away. A field that still counted as selected might not
    // react when it is selected again.
    EXPECT_FALSE(field->isSelected());
    panel->GetNode().SetActive(true);
    Focus();
    Type("a");
    EXPECT_EQ(field->value(), "a");
}

}  // namespace
}  // namespace ui
