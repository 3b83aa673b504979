/*
 * Checks how labels wrap, shrink, colour and index their text, by comparing their answers and
 * their geometry with values counted by hand. The fixture holds the clock at zero, and its Add
 * sets a label up while its node sleeps, wakes it and draws it once, so a test can start from
 * finished geometry. Later changes are either read back at once, which makes the label work on
 * demand, or after engine::Frame::Run, which lets it rebuild its vertices.
 */
#include "core/stream/QelmarStream.h"
#include "engine/host/Key.h"
#include "engine/scene/Time.h"
#include "engine/strings/Utf8.h"
#include "engine/text/Font.h"
#include "ui/Interface.h"
#include "ui/input/UICamera.h"
#include "ui/label/TskWidgets.h"
#include "ui/label/TweenLetters.h"
#include "ui/label/Types.h"
#include "ui/label/UILabelExt.h"
#include "ui/label/UITextList.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Color;
using engine::Vector2;
using engine::Vector3;

/// Labels in a font whose characters are as wide as half the size.
class LabelTest : public Interface {
protected:
    // With the clock held at 0 no time passes between frames, so a tween stays where a test puts
    // it.
    LabelTest() {
        RegisterLabelTypes();
        engine::Time::SetClock([] { return 0.0; });
    }
    // The clock is shared, so the fixed one must not outlive the test.
    ~LabelTest() override { engine::Time::SetClock(nullptr); }

    // The node sleeps while the label gets its font, text and size, so that it wakes with them in
    // place. The frame at the end builds the geometry. At the default size of 10 a Latin letter is
    // 5 wide, so 12 of them fit in a line of 60.
    template <class T = UILabel>
    T* Add(const char* text, int width = 60, int height = 20, int size = 10) {
        engine::Node* node = AddNode("label", panel->GetTransform());
        node->SetActive(false);
        T* label = node->AddComponent<T>();
        label->SetTrueTypeFont(engine::Font::Default());
        label->SetText(text);
        label->SetDimensions(width, height);
        label->SetFontSize(size);
        node->SetActive(true);
        engine::Frame::Run();
        return label;
    }
    static std::string Lines(TextWidget* label) { return engine::ToUtf8(label->processedText()); }
};

TEST_F(LabelTest, FitsItsTextIntoTheRectangle) {
    UILabel* label = Add("one two three four", 60, 26);
    // "one two three" has 13 characters where 12 fit, so the break comes before "three". Two lines
    // of 10 fit into 26 without shrinking.
    EXPECT_EQ(label->finalFontSize(), 10);
    EXPECT_EQ(Lines(label), "one two\nthree four");
    // At size 10 these 48 characters need five lines, or a height of 50 where 26 are there. The
    // label has to shrink and still show the last word.
    label->SetText("one two three four five six seven eight nine ten");
    EXPECT_LT(label->finalFontSize(), 10);
    EXPECT_LE(label->printedSize().y, 26);
    EXPECT_TRUE(Lines(label).ends_with("ten"));

    label->SetOverflowMethod(LabelOverflow::eClampContent);
    label->SetOverflowEllipsis(true);
    EXPECT_TRUE(Lines(label).ends_with("...")) << Lines(label);
    EXPECT_EQ(label->finalFontSize(), 10);

    // The width stays and the height follows: "one two", "three four", "five six", "seven eight"
    // and "nine ten" make five lines of 10.
    label->SetOverflowMethod(LabelOverflow::eResizeHeight);
    EXPECT_TRUE(Lines(label).ends_with("ten"));
    EXPECT_EQ(label->width(), 60);
    EXPECT_GE(label->height(), 50);
    label->SetOverflowMethod(LabelOverflow::eResizeFreely);
    EXPECT_EQ(Lines(label).find('\n'), std::string::npos);
    EXPECT_GT(label->width(), 200);
    EXPECT_EQ(label->width() % 2, 0);
    label->SetOverflowWidth(100);
    // The comma drops the printed size but asks for it first, so the text is measured before the
    // width is read.
    EXPECT_LE((label->printedSize(), label->width()), 102);
}

TEST_F(LabelTest, MeasuresTextsBeforeItsFirstFrame) {
    auto* label = AddNode("label", panel->GetTransform())->AddComponent<UILabel>();
    // The font goes straight into the field and no frame runs, so the font size and the wrapping
    // have to be worked out when they are asked for.
    engine::SetField(engine::TypeOf<UILabel>(), label, "mTrueTypeFont", engine::Font::Default());
    EXPECT_EQ(label->finalFontSize(), 16);
    std::string broken;
    EXPECT_TRUE(label->Wrap("one two", broken, 30));
}

TEST_F(LabelTest, ShrinksUntilACharacterFits) {
    UILabel* label = Add("灯塔", 8, 60, 20);
    EXPECT_LE(label->finalFontSize(), 8);
    // Four vertices belong to a character, so eight show that neither was dropped for want of
    // room.
    EXPECT_EQ(label->geometry.verts.size(), 8u);
}

TEST_F(LabelTest, StaysWhereItIsWhenItsSizeIsSet) {
    UILabel* label = Add("lamp");
    for (const LabelOverflow overflow : {LabelOverflow::eResizeFreely, LabelOverflow::eResizeHeight}) {
        label->SetOverflowMethod(overflow);
        engine::Frame::Run();
        // The second round finds a shift that would add up with repeated changes.
        for (int i = 0; i < 2; ++i) {
            label->SetWidth(50);
            label->SetHeight(90);
            engine::Frame::Run();
            EXPECT_EQ(label->GetTransform().LocalPosition(), Vector3());
        }
    }
}

/// A line that is broken inside a text without spaces ends where the next one starts.
TEST_F(LabelTest, CaretsStayInTheirLine) {
    // Six characters of half the size would need 30 and fit into 42. These are wider, so the text
    // has to break without a space.
    UILabel* label = Add("中文字中文字", 42, 60, 10);
    label->SetOverflowMethod(LabelOverflow::eClampContent);
    // With start and end equal nothing is selected, so the overlay is just the caret, and its
    // first vertex tells the height of its line.
    const auto height = [&](int index) {
        UIGeometry caret;
        label->BuildInputOverlay(index, index, &caret, nullptr, engine::kWhite, engine::kWhite);
        return caret.verts.at(0).y;
    };
    const float first = height(1), second = height(5);
    ASSERT_GT(first, second);
    // The index at the break is both the end of the first line and the start of the second. The
    // label remembers which one the last key meant, so the order of these calls counts: Home puts
    // the caret into the second line, End puts the same index into the first, and another Home
    // then goes to 0.
    const int home = label->GetCharacterIndexForKey(5, engine::Key::Home);
    EXPECT_EQ(height(home), second);
    EXPECT_EQ(height(label->GetCharacterIndexForKey(home, engine::Key::Up)), first);
    EXPECT_EQ(label->GetCharacterIndexForKey(1, engine::Key::End), home);
    EXPECT_EQ(height(home), first);
    EXPECT_EQ(label->GetCharacterIndexForKey(home, engine::Key::Home), 0);
}

TEST_F(LabelTest, FollowsWhatIsWrittenToItsFields) {
    UILabel* label = Add("ab");
    label->SetOverflowMethod(LabelOverflow::eResizeFreely);
    const Vector2 size = label->printedSize();
    // SetField goes past the setters and no frame runs before the size is read, so the label has
    // to notice by itself. Twice the letters double the width, and size 20 instead of 10 then
    // doubles both sides, which makes the width four times the first one.
    EXPECT_TRUE(engine::SetField(label->GetType(), label, "mText", "abab"));
    EXPECT_EQ(label->printedSize(), (Vector2{size.x * 2, size.y}));
    EXPECT_TRUE(engine::SetField(label->GetType(), label, "mFontSize", 20));
    EXPECT_EQ(label->printedSize(), (Vector2{size.x * 4, size.y * 2}));
}

TEST_F(LabelTest, MeansTheSameCharactersInAllItsForms) {
    UILabel* label = Add("[b]one[/b] two 中文字中文字🐟 end", 40, 100);
    // Codes stay in the wrapped text and breaks don't change its length, so an index means the
    // same character in both strings.
    EXPECT_EQ(label->processedText().size(), label->printedText().size());
    // Indices count the codes too: 4 is the "n" of "one" behind "[b]", 11 the "t" of "two", 15 the
    // first wide character, 20 the last one and 21 the fish.
    for (int index : {4, 11, 15, 20, 21}) {
        // Where the caret stands, the nearest place is the caret's.
        UIGeometry caret;
        label->BuildInputOverlay(index, index, &caret, nullptr, engine::kWhite, engine::kWhite);
        ASSERT_EQ(caret.verts.size(), 4u);
        Vector3 middle = (caret.verts[0] + caret.verts[2]) * 0.5f;
        EXPECT_EQ(label->GetCharacterIndexAtPositionVec2({middle.x, middle.y}, false), index);
    }
}

TEST_F(LabelTest, PutsTheTextOnTopOfItsEffects) {
    // A copy is one more set of four vertices for the letter. The number of quads is what the
    // label reports, and for eOutlight that stays 1 although there are 25 copies.
    const struct {
        LabelEffect effect;
        std::size_t copies;
        int quads;
    } cases[] = {{LabelEffect::eNone, 1, 1},
                 {LabelEffect::eShadow, 2, 2},
                 {LabelEffect::eOutline, 5, 5},
                 {LabelEffect::eOutline8, 9, 9},
                 {LabelEffect::eOutlight, 25, 1}};
    UILabel* label = Add("a");
    std::vector<Vector3> plain = label->geometry.verts;
    label->SetEffectColor({0, 0, 1, 1});
    label->SetEffectDistance({3, 0.5f});
    for (const auto& c : cases) {
        label->SetEffectStyle(c.effect);
        engine::Frame::Run();
        ASSERT_EQ(label->geometry.verts.size(), c.copies * 4);
        EXPECT_EQ(label->quadsPerCharacter(), c.quads);
        // What comes last in the geometry lies on top, so the text must be the last copy, in its
        // old place and in white. The copies of the effect come before it in blue.
        EXPECT_EQ(label->geometry.verts.back(), plain.back());
        EXPECT_EQ(label->geometry.colors.back(), engine::kWhite);
        if (c.copies > 1) {
            EXPECT_EQ(label->geometry.colors[0].b, 1);
            EXPECT_EQ(label->geometry.colors[0].r, 0);
        }
    }
    UILabelExt* extended = Add<UILabelExt>("a");
    extended->SetEffectShadow(true);
    extended->SetEffectShadowDensityX(2);
    extended->SetEffectShadowSize({2, 2});
    extended->SetEffectOutline(true);
    extended->SetEffectOutlineDensityY(0);
    engine::Frame::Run();
    EXPECT_EQ(extended->geometry.verts.size(), (1u + 1 + 3 + 9) * 4);
    // A density of 0 isn't kept: it reads back as 2.
    EXPECT_EQ(extended->EffectOutlineDensityY(), 2);
}

TEST_F(LabelTest, FadesWithItsPanelAndTurnsGray) {
    UILabel* label = Add("■", 60, 40, 40);
    label->SetColor({1, 0, 0, 0.9f});
    // Gray covers the label's colour without losing it, so turning it off brings back the red and
    // its alpha of 0.9.
    label->SetGray(true);
    EXPECT_EQ(label->color(), (Color{0.5f, 0.5f, 0.5f, 1}));
    label->SetGray(false);
    EXPECT_EQ(label->color(), (Color{1, 0, 0, 0.9f}));
    // Alpha goes to 1 first, since 0.9 would leave about 230 of the red. Under a panel at 0.5 half
    // of 255 remains.
    label->SetColor({1, 0, 0, 1});
    EXPECT_NEAR(SeeColor({}).r, 255, 2);
    panel->SetAlpha(0.5f);
    EXPECT_NEAR(SeeColor({}).r, 128, 2);
}

/// Characters move in the font's texture when it grows. Labels follow in the same frame.
TEST_F(LabelTest, HasTheColoursOfOneThatIsBuiltAnew) {
    for (const char* text : {"lamp", "[ffffff]la[-]mp"})
        for (LabelEffect effect : {LabelEffect::eNone, LabelEffect::eShadow, LabelEffect::eOutline,
                                   LabelEffect::eOutline8, LabelEffect::eOutlight}) {
            SCOPED_TRACE(text + std::to_string(static_cast<int>(effect)));
            UILabel* label = Add(text);
            label->SetEffectStyle(effect);
            engine::Frame::Run();
            // A new colour or alpha may be put into the vertices that are there, while
            // MarkAsChanged asks for new ones. Both ways have to give exactly the same colours,
            // also where a code or an effect brings its own.
            label->SetColor({0.2f, 0.4f, 1, 0.5f});
            panel->SetAlpha(panel->GetAlpha() * 0.9f);
            engine::Frame::Run();
            const std::vector<Color> colors = label->geometry.colors;
            label->MarkAsChanged();
            engine::Frame::Run();
            EXPECT_TRUE(label->geometry.colors == colors);
        }
}

TEST_F(LabelTest, LooksTheSameWhenItsFontGrows) {
    Add("灯塔 lamp", 70, 20, 14);
    std::vector<engine::Color32> before = Picture();
    engine::Font* font = engine::Font::Default();
    int revision = font->Revision();
    std::string many;
    // Characters are asked for one by one at size 60 until the revision tells that the font has
    // changed. The label is drawn next by Picture itself, so it has to pick up the new places
    // during that drawing.
    for (char32_t c = 0x4E00; font->Revision() == revision; ++c) {
        many.clear();
        engine::AppendCharacter(many, c);
        font->RequestCharacters(many, 60);
    }
    EXPECT_TRUE(Picture() == before);
}

TEST_F(LabelTest, FindsAndLightsLinks) {
    UILabel* label = Add("ab [url=sea][ff0000]cd[-][/url] ef", 80, 20);
    // The link's opening code fills the indices 3 to 11 and the colour code 12 to 19, so 20 is the
    // "c". An index inside these codes counts as the link, and 1 is the "b" before it.
    EXPECT_EQ(label->GetUrlAtCharacterIndex(20), "sea");
    EXPECT_EQ(label->GetUrlAtCharacterIndex(3), "sea");
    EXPECT_EQ(label->GetUrlAtCharacterIndex(1), "");
    EXPECT_EQ(label->GetUrlAtPositionVec2({0, 0}), "sea");

    std::string text = label->text();
    engine::SetField(label->GetType(), label, "mOverLinkEnable", true);
    // OnHover finds the link under this point, so it has to be set before the call.
    UICamera::lastWorldPosition = label->GetTransform().TransformPoint({});
    label->OnHover(true);
    EXPECT_EQ(label->text(), "ab [url=sea][FFD802]cd[-][/url] ef");
    label->OnHover(false);
    EXPECT_EQ(label->text(), text);
    // A text set during the hover wins: leaving must not bring back the one from before.
    label->OnHover(true);
    label->SetText("new");
    label->OnHover(false);
    EXPECT_EQ(label->text(), "new");
}

TEST_F(LabelTest, ChangesLettersButNotCodes) {
    UILabel* label = Add("é[url=a]шип[/url] 中", 200, 20);
    // Changing the case inside the brackets would change the link's target, so the codes have to
    // be left alone while accented and Cyrillic letters follow.
    label->SetModifier(TextModifier::eToUppercase);
    EXPECT_EQ(engine::ToUtf8(label->printedText()), "É[url=a]ШИП[/url] 中");
    label->SetModifier(TextModifier::eToLowercase);
    EXPECT_EQ(engine::ToUtf8(label->printedText()), "é[url=a]шип[/url] 中");
}

TEST_F(LabelTest, HasItsLettersFlyIn) {
    UILabel* label = Add("abcd");
    std::vector<Vector3> places = label->geometry.verts;
    auto* tween = label->GetNode().AddComponent<TweenLetters>();
    tween->hoverOver = std::make_shared<AnimationProperties>();
    tween->hoverOver->animationOrder = AnimationLoopOrder::eALO_Forward;
    tween->hoverOver->overlap = 0;
    tween->hoverOver->pos = {0, 50, 0};
    tween->hoverOver->alpha = 0;
    tween->duration = 4;
    tween->Play(true);
    // With an overlap of 0 each of the four letters has a quarter of the time. At 0.375 the first
    // turn, up to 0.25, is over, the second, up to 0.5, is half done and the third hasn't begun,
    // so the shifts are 0, 25 and 50.
    tween->SetTweenFactor(0.375f);
    engine::Frame::Run();
    const auto& verts = label->geometry.verts;
    EXPECT_NEAR(verts[0].y, places[0].y, 0.5f) << "the first letter has come";
    EXPECT_NEAR(verts[4].y, places[4].y + 25, 0.5f) << "the second one is half way";
    EXPECT_EQ(verts[8].y, places[8].y + 50) << "the third one waits";
    EXPECT_EQ(label->geometry.colors[8].a, 0);
    tween->SetEnabled(false);
    engine::Frame::Run();
    EXPECT_EQ(label->geometry.verts, places);

    core::QelmarStream out;
    // The order is that of the data: the second number is the duration, the third and fourth are
    // the offset.
    for (float number : {1, 2, 3, 4}) out.WriteFloat(number);
    core::QelmarStream in(*out.DetachMemoryStream());
    LetterProperties letter, copy;
    letter.ReadFrom(in);
    letter.CopyTo(&copy, true);
    EXPECT_EQ(copy.duration, 2);
    EXPECT_EQ(copy.offset, (Vector2{3, 4}));
}

TEST_F(LabelTest, FollowsTheSizeOfWhatItBelongsTo) {
    TskLabel* label = Add<TskLabel>("Keeper", 100, 20, 10);
    label->SetScaleContext(1, 1, 1, 2);
    label->AddWidgetState({.key = 10, .size = 5, .fontSize = 20, .heightOffset = 1});
    label->AddWidgetState({.key = 20, .size = 10, .active = false});
    // 5 lies below the lowest key, so the state of key 10 holds, with its font size of 20.
    label->ApplySizeState(5);
    float scale = label->GetTransform().LocalScale().x;
    EXPECT_EQ(label->fontSize(), 20);
    EXPECT_GT(scale, 0);
    // 15 lies between the keys 10 and 20 and makes the label half as large again. 30 is past key
    // 20, whose state is inactive, so the node goes off.
    label->ApplySizeState(15);
    EXPECT_FLOAT_EQ(label->GetTransform().LocalScale().x, scale * 1.5f);
    label->ApplySizeState(30);
    EXPECT_FALSE(label->GetNode().ActiveSelf());
}

TEST_F(LabelTest, KnowsWhetherItsScaleChanged) {
    UILabel* label = Add("Keeper");
    LabelScaleSnapshot before, now;
    before.Capture(*label);
    EXPECT_EQ(before.size, label->fontSize());
    // Equals has to tell a change above the label from one of its own: doubling the label leaves
    // the snapshots equal, stretching the panel doesn't.
    label->GetTransform().SetLocalScale({2, 2, 2});
    now.Capture(*label);
    EXPECT_TRUE(now.Equals(before)) << "its own scale doesn't count";
    panel->GetTransform().SetLocalScale({2, 1, 1});
    now.Capture(*label);
    EXPECT_FALSE(now.Equals(before));
    before.CopyFrom(now);
    EXPECT_TRUE(now.Equals(before));
    EXPECT_EQ(before.scaleY, 2);
}

TEST_F(LabelTest, ShowsAsManyLinesOfAListAsFit) {
    // At size 20 a character is 10 wide, so 20 of them fit in a line and three lines in the
    // height.
    UILabel* label = Add("", 200, 60, 20);
    auto* list = label->GetNode().AddComponent<UITextList>();
    for (const char* line : {"1", "2", "", "4", "5"}) list->Add(line);
    EXPECT_EQ(label->text(), "1\n2\n");
    // 20 is the height of a line, so the drag moves the text by one, and the wheel takes it back.
    list->OnDrag({0, 20});
    EXPECT_EQ(label->text(), "2\n\n4");
    list->OnScroll(1);
    EXPECT_EQ(label->text(), "1\n2\n");
    // In chat style the view stands at the newest lines, and a drag down goes back to older ones.
    list->style = TextListStyle::eChat;
    list->Add("6");
    EXPECT_EQ(label->text(), "4\n5\n6");
    list->OnDrag({0, -20});
    EXPECT_EQ(label->text(), "\n4\n5");
    list->Clear();
    EXPECT_EQ(label->text(), "");

    const engine::Node* copy = label->GetNode().Clone(&panel->GetTransform());
    copy->GetComponent<UITextList>()->Add("1");
    EXPECT_EQ(copy->GetComponent<UILabel>()->text(), "1") << "before it has been drawn";

    label->SetMaxLineCount(2);
    for (const char* line : {"1", "2", "3"}) list->Add(line);
    EXPECT_EQ(label->text(), "2\n3") << "also in a label with a limit of lines";
    // Wrapped at 20 characters this gives "one two three four", "five six seven eight" and "nine
    // ten", and the limit of two leaves the last two.
    list->Add("one two three four five six seven eight nine ten");
    EXPECT_EQ(label->text(), "five six seven eight\nnine ten") << "and of a text with more of them";
    // The opening code stands in the line that is cut off, so it has to be repeated before the
    // first line shown.
    list->Add("[ff0000]one two three four five six seven eight nine ten[-]");
    EXPECT_EQ(label->text(), "[ff0000]five six seven eight\nnine ten[-]") << "in its colour";
    // Once scrolled back, the view stays on its lines while new ones arrive below.
    list->OnScroll(0.1f);
    for (const char* line : {"4", "5"}) list->Add(line);
    EXPECT_EQ(label->text(), "[ff0000]one two three four\nfive six seven eight") << "while somebody reads it";
    list->Clear();
    // Codes left open are closed at the end of their paragraph, the alpha [80] by [ff], or the
    // next paragraph would inherit them.
    for (const char* line : {"[ff0000][b]1[80][url=a]", "2"}) list->Add(line);
    EXPECT_EQ(label->text(), "[ff0000][b]1[80][url=a][-][/b][ff][/url]\n2") << "and for itself";
}

TEST_F(LabelTest, FindsWords) {
    UILabelExt* label = Add<UILabelExt>("ab [b]cd[/b]ef, gh", 100, 20);
    EXPECT_EQ(label->GetWordAtCharacterIndex(0), "ab");
    // A code neither splits a word nor belongs to it: from the "c" at 6 the word runs over "[/b]"
    // up to the comma. 17 is the last character, and 40 is past the end and gives an empty word.
    EXPECT_EQ(label->GetWordAtCharacterIndex(6), "cdef");
    EXPECT_EQ(label->GetWordAtCharacterIndex(17), "gh");
    EXPECT_EQ(label->GetWordAtCharacterIndex(40), "");
}

}  // namespace
}  // namespace ui
