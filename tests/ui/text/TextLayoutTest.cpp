/*
 * Checks how text is wrapped, measured, printed, searched and edited, with a font so regular that
 * the expected numbers can be worked out by hand. The layout keeps its settings and results in
 * static fields: a test sets the region, calls a function and reads wrappedText or lineStarts
 * afterwards. The constructor therefore sets these fields anew for each test. Lines run downwards
 * from y 0, so the second one lies between -20 and -40. Indices count UTF-16 units, of which the
 * fish takes two.
 */
#include <algorithm>
#include <limits>

#include <gtest/gtest.h>

#include "engine/scene/Frame.h"
#include "engine/strings/Utf8.h"
#include "engine/text/Font.h"
#include "ui/text/TextLayout.h"

namespace ui {
namespace {

using engine::Vector2;
using engine::Vector3;
using Layout = TextLayout;

/// Each character is 10 wide, and lines are 20 high.
class TextLayoutTest : public testing::Test {
protected:
    TextLayoutTest() {
        // The space has an advance but no bounds. The other glyphs reach from 1 to 9 within their
        // advance of 10, which is where the 9 and 49 in later checks come from.
        std::vector<engine::CharacterInfo> characters{{.index = ' ', .advance = 10}};
        std::string_view known = "abcdefghijklmnopqrstuvwxyz0123456789.)_-中文字🐟[]/";
        // NextCharacter moves `i` on by the bytes of the character it reads, so the loop has no
        // step of its own.
        for (std::size_t i = 0; i < known.size();)
            characters.push_back({.index = engine::NextCharacter(known, i),
                                  .advance = 10,
                                  .minX = 1,
                                  .maxX = 9,
                                  .minY = -4,
                                  .maxY = 16});
        Layout::bitmapFont = nullptr;
        Layout::dynamicFont = engine::Create<engine::Font>(std::vector<std::string>{}, nullptr, characters);
        Layout::fontSize = 20;
        Layout::fontStyle = engine::FontStyle::Normal;
        Layout::fontScale = Layout::spacingScale = Layout::pixelDensity = 1;
        Layout::spacingX = Layout::spacingY = 0;
        Layout::alignment = TextAlignment::eA_Left;
        Layout::tint = engine::kWhite;
        Layout::rectWidth = Layout::rectHeight = Layout::regionWidth = Layout::regionHeight = Layout::kNoLimit;
        Layout::maxLines = 0;
        Layout::gradient = Layout::bold = false;
        Layout::encoding = true;
        Layout::symbolStyle = SymbolStyle::eNone;
        // Comes after the settings above. Tests that change scale, spacing or symbol style call it
        // again; those that change region, tint or alignment don't.
        Layout::Update(true);
    }
    ~TextLayoutTest() override {
        // The field is static and would go on pointing at this test's font, so it is emptied
        // before the engine is cleared.
        Layout::dynamicFont = nullptr;
        engine::Frame::Clear();
    }

    struct Wrapped {
        std::string text;
        bool fits;
        friend bool operator==(const Wrapped&, const Wrapped&) = default;
        friend std::ostream& operator<<(std::ostream& out, const Wrapped& w) {
            return out << '"' << w.text << (w.fits ? "\" fits" : "\" doesn't fit");
        }
    };
    // The region and the wrapped text stay set after the call, and some tests go on working with
    // them.
    static Wrapped Wrap(const char16_t* text, int width, int height, Layout::WrapOptions options = {}) {
        Layout::regionWidth = width;
        Layout::regionHeight = height;
        bool fits = Layout::WrapText(text, options);
        return {engine::ToUtf8(Layout::wrappedText), fits};
    }
    // The lists it converts to refer to these vectors, so it must live as long as the print that
    // fills them.
    struct Printed {
        std::vector<Vector3> verts;
        std::vector<Vector2> uvs;
        std::vector<engine::Color> cols;
        operator PrintLists() { return {verts, &uvs, &cols}; }
    };
};

TEST_F(TextLayoutTest, BreaksLines) {
    const Layout::WrapOptions dots{.useEllipsis = true};
    // Widths are inclusive: "aaa bbb" fills 70 exactly. A word cut in the middle counts as not
    // fitting even if no letter is lost, while Chinese text may break between characters. A height
    // of 40 holds two lines, and 19 holds none. Codes take no width. With dots, "ab..." fills 50;
    // in a width of 60 there is room for the space as well, but it is dropped before the dots.
    const struct {
        const char16_t* text;
        int width, height;
        Wrapped wrapped;
        Layout::WrapOptions options = {};
    } cases[] = {
        {u"aaa bbb", 50, 100, {"aaa\nbbb", true}},
        {u"aaa bbb ccc", 70, 100, {"aaa bbb\nccc", true}},
        {u"aa\nbb", 50, 100, {"aa\nbb", true}},
        {u"abcdefgh", 30, 100, {"abc\ndef\ngh", false}},
        {u"中文字中文字", 40, 100, {"中文字中\n文字", true}},
        {u"中文字 中文字", 30, 100, {"中文字\n中文字", true}},
        {u"🐟🐟🐟", 20, 100, {"🐟🐟\n🐟", true}},
        {u"aaa bbb ccc", 30, 40, {"aaa\nbbb", false}},
        {u"[b]aaa[/b] [i]bbb", 30, 100, {"[b]aaa[/b]\n[i]bbb", true}},
        {u"[b][/b]", 30, 100, {"[b][/b]", true}},
        {u"aaa   ", 30, 20, {"aaa", true}},
        {u"abcdefgh", 50, 20, {"ab...", false}, dots},
        {u"ab cdefgh", 60, 20, {"ab...", false}, dots},
        {u"ab [i]cde[/i]fgh", 70, 20, {"ab [i]c...", false}, dots},
        {u"abcdef", 50, 19, {"", false}},
        {u"中文", 9, 100, {"\n中\n文", false}},
        {u"", 50, 20, {" ", true}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(engine::ToUtf8(c.text));
        EXPECT_EQ(Wrap(c.text, c.width, c.height, c.options), c.wrapped);
    }
}

/// Here two characters are as wide as a line may just be, so rounding decides.
TEST_F(TextLayoutTest, PrintsNoMoreLinesThanItBreaks) {
    Layout::fontScale = Layout::spacingScale = 11.0f / 12;
    Layout::spacingX = -1;
    Layout::Update(true);
    const std::string lines = Wrap(u"abcd", 16, 100).text;
    // How many lines there are is left open; what counts is that wrapping and measuring agree. One
    // line end in the wrapped text must give two line heights.
    EXPECT_FLOAT_EQ(Layout::CalculatePrintedSize(Layout::wrappedText).y,
                    Layout::finalLineHeight * static_cast<float>(1 + std::ranges::count(lines, '\n')));
}

TEST_F(TextLayoutTest, NotesLinesInPlaceOfLineEnds) {
    EXPECT_EQ(Wrap(u"aaa bbb 中文字中文", 40, 100, {.keepCharCount = true}), (Wrapped{"aaa bbb 中文字中文", true}));
    // The text stays as it was, and the index at which each further line begins is noted: "bbb" at
    // 4, the Chinese characters at 8, and the last of them at 12, since four fill a line of 40.
    EXPECT_EQ(Layout::lineStarts, (std::vector<int>{4, 8, 12}));
    Layout::EndLinesAtSpaces(Layout::wrappedText, Layout::lineStarts);
    EXPECT_EQ(engine::ToUtf8(Layout::wrappedText), "aaa\nbbb\n中文字中文");
    // The starts at 4 and 8 follow a space, which can become a line end. Before 12 there is no
    // space to replace, so this one stays in the list.
    EXPECT_EQ(Layout::lineStarts, std::vector<int>{12});

    // Everybody breaks the lines there, also with more room.
    Layout::regionWidth = 1000;
    // Four lines of 20, the widest with four characters: the start left at 12 still breaks the
    // line although 1000 would hold it all.
    EXPECT_EQ(Layout::CalculatePrintedSize(Layout::wrappedText), (Vector2{40, 80}));
    Printed printed;
    Layout::Print(Layout::wrappedText, printed, false);
    // The last character stands alone at the start of its line, so its quad ends at 9.
    EXPECT_EQ(printed.verts.back().x, 9);
}

TEST_F(TextLayoutTest, GivesEachLineItsColors) {
    Layout::symbolStyle = SymbolStyle::eNormal;
    Layout::Update(false);
    // Colors still open at a break are closed there and opened again on the next line. The
    // repeated code is written in capitals, the one from the text keeps its case.
    EXPECT_EQ(Wrap(u"[ff0000]red red", 40, 100, {.wrapLineColors = true}).text,
              "[FFFFFF][ff0000]red[-][-]\n[FFFFFF][FF0000]red[-]");
}

TEST_F(TextLayoutTest, Measures) {
    EXPECT_EQ(Layout::CalculatePrintedSize(u""), Vector2());
    EXPECT_EQ(Layout::CalculatePrintedSize(u"[ff0000]ab[-]\nc"), (Vector2{20, 40}));
    Layout::spacingX = 2;
    Layout::Update(false);
    // Each character now takes 12. The spacing behind "ab" counts because a line end follows,
    // giving 24; behind "abc" it doesn't, giving 36 - 2 = 34.
    EXPECT_EQ(Layout::CalculatePrintedSize(u"ab\nc").x, 24);
    EXPECT_EQ(Layout::CalculatePrintedSize(u"abc").x, 34);
}

TEST_F(TextLayoutTest, FindsTheEndThatFits) {
    Layout::regionWidth = 25;
    // Only two characters fit into 25, so the first is left out and "bc" begins at 1. The fish is
    // kept or dropped as a whole.
    EXPECT_EQ(Layout::CalculateOffsetToFit(u"abc"), 1);
    EXPECT_EQ(Layout::TailThatFits(u"a🐟bc"), u"bc");
    EXPECT_EQ(Layout::TailThatFits(u"ab🐟c"), u"🐟c");
    Layout::regionWidth = 30;
    EXPECT_EQ(Layout::CalculateOffsetToFit(u"abc"), 0);
    EXPECT_EQ(Layout::SubstringVisible(u"[b]abc[/b]", 1, 1), u"[b]b[/b]");
    // The start plus this length would overflow an int; the rest of the text is what must come
    // back.
    EXPECT_EQ(Layout::SubstringVisible(u"abc", 1, std::numeric_limits<int>::max()), u"bc");
}

/// Wherever a caret can stand, asking for that place gives the same index.
TEST_F(TextLayoutTest, FindsCharactersWhereItPrintsThem) {
    Layout::regionWidth = Layout::rectWidth = 45;
    for (TextAlignment alignment : {TextAlignment::eA_Left, TextAlignment::eA_Center, TextAlignment::eA_Right}) {
        Layout::alignment = alignment;
        std::u16string_view text = u"ab\nc[/b]🐟 d中文字";
        std::vector<Vector3> places, boxes, caret;
        std::vector<int> indices, boxIndices;
        Layout::BuildCharacterPositions(text, places, indices);
        Layout::BuildCharacterBoxes(text, boxes, boxIndices);
        for (std::size_t i = 0; i < boxIndices.size(); ++i) {
            // A box is stored as two opposite corners, and 10 is half the height of a line.
            Vector2 middle{(boxes[2 * i].x + boxes[2 * i + 1].x) / 2, boxes[2 * i].y + 10};
            EXPECT_EQ(Layout::FindExactCharIndex(boxes, boxIndices, middle), boxIndices[i]);
            // The middle is as far from the place before the character as from the one behind it.
            // Moved by 3, it is 2 from the first and 8 from the second.
            EXPECT_EQ(Layout::FindNearestCharIndex(places, indices, middle - Vector2{3, 0}), boxIndices[i]);
        }
        // Index 3 is the "c" that begins the second line, so the caret's lower end is at -40.
        Layout::BuildCaretAndSelection(text, 3, 3, &caret, nullptr);
        ASSERT_EQ(caret.size(), 4u);
        EXPECT_EQ(caret[0].y, -40);
    }
}

TEST_F(TextLayoutTest, MarksWhatIsSelected) {
    std::vector<Vector3> caret, highlight;
    // The selection runs from "b" to before "e". The caret stands at its end, at x 10 on the
    // second line, with its left edge 1 before that. The highlight has one quad per line: from 10
    // to 30 for "bc" and from 0 to 10 for "d".
    Layout::BuildCaretAndSelection(u"abc\ndef", 1, 5, &caret, &highlight);
    ASSERT_EQ(caret.size(), 4u);
    EXPECT_EQ(caret[0], (Vector3{9, -40, 0}));
    ASSERT_EQ(highlight.size(), 8u);
    EXPECT_EQ(highlight[0], (Vector3{10, -20, 0}));
    EXPECT_EQ(highlight[2], (Vector3{30, 0, 0}));
    EXPECT_EQ(highlight[4], (Vector3{0, -40, 0}));
    EXPECT_EQ(highlight[6], (Vector3{10, -20, 0}));
}

TEST_F(TextLayoutTest, PrintsQuads) {
    // A space gives no quad. Bold prints a letter four times, so "ab" takes 8. An unknown code is
    // printed as text, which makes six characters of "a[zz]b". A link adds nothing to its letter.
    const struct {
        const char16_t* text;
        std::size_t quads;
    } cases[] = {
        {u"", 0},
        {u"a b", 2},
        {u"[b]ab", 8},
        {u"[u]a b[/u]", 6},
        {u"a[zz]b", 6},
        {u"[url=x]a[/url]", 1},
        {u"[00ff00]a[-]b", 2},
    };
    for (const auto& c : cases) {
        Printed printed;
        Layout::Print(c.text, printed, false);
        EXPECT_EQ(printed.verts.size(), c.quads * 4) << engine::ToUtf8(c.text);
        EXPECT_EQ(printed.uvs.size(), c.quads * 4);
        EXPECT_EQ(printed.cols.size(), c.quads * 4);
    }
    Printed three, centered;
    Layout::PrintThreeColor(u"ab", three, false);
    EXPECT_EQ(three.verts.size(), 12u);
    Layout::PrintExtCentered(u"[g]ab", centered, engine::kWhite, 0.5f, {.bold = true});
    EXPECT_EQ(centered.cols.size(), 64u);
}

TEST_F(TextLayoutTest, ColorsLetters) {
    // A color code replaces the tint, or is multiplied by it if `multiply` is set, and [c] keeps
    // the tint out even then. The tint's alpha enters twice under a code: 0.5 * 0.5 = 0.25.
    const struct {
        const char16_t* text;
        engine::Color tint;
        bool multiply;
        engine::Color color;
    } cases[] = {
        {u"a", {1, 1, 1, 0.5f}, false, {1, 1, 1, 0.5f}},
        {u"[ff0000]a", {1, 1, 1, 0.5f}, false, {1, 0, 0, 0.25f}},
        {u"[ff0000]a", {0.5f, 0.5f, 0.5f, 1}, true, {0.5f, 0, 0, 1}},
        {u"[ff0000][-]a", {0, 1, 0, 1}, false, {0, 1, 0, 1}},
        {u"[c][ff0000]a", {0, 1, 0, 1}, true, {1, 0, 0, 1}},
        {u"[FF0000FF]a", {0, 1, 0, 1}, false, {1, 0, 0, 1}},
    };
    for (const auto& c : cases) {
        Layout::tint = c.tint;
        Printed printed;
        Layout::Print(c.text, printed, c.multiply);
        EXPECT_EQ(printed.cols.at(0), c.color) << engine::ToUtf8(c.text);
    }
    // The last row left a green tint, which would mix with the gradient.
    Layout::tint = engine::kWhite;
    Layout::gradient = true;
    Layout::gradientTop = {1, 0, 0, 1};
    Layout::gradientBottom = {0, 0, 1, 1};
    Printed printed;
    Layout::Print(u"a", printed, false);
    EXPECT_EQ(printed.cols[0], (engine::Color{1, 0, 0, 1}));
    EXPECT_EQ(printed.cols[1], (engine::Color{0, 0, 1, 1}));
}

TEST_F(TextLayoutTest, KeepsBoldLettersWholeInJustifiedLines) {
    Layout::alignment = TextAlignment::eA_Justified;
    Layout::rectWidth = 50;
    Printed printed;
    Layout::Print(u"[b]abcd", printed, false);
    // Four letters, four copies of each, four vertices per copy. Vertices 16 apart belong to
    // neighboring letters, and those 12 apart to the first and last copy of one letter, which
    // stretching must not pull apart.
    ASSERT_EQ(printed.verts.size(), 64u);
    for (std::size_t letter = 0; letter < 4; ++letter)
        EXPECT_NEAR(printed.verts[letter * 16].x, printed.verts[letter * 16 + 12].x, 0.4f) << letter;
    // The third vertex of the last quad is on the right edge of "d", which ends 1 before the full
    // width of 50.
    EXPECT_NEAR(printed.verts[62].x, 49, 1);
}

TEST_F(TextLayoutTest, StepsOverCodesAndPairs) {
    // "a" is at 3, its closing code from 4 to 7, the fish at 8 and 9, and "b" at 10. A step takes
    // a character together with the codes in front of it in its direction, so going left from 8
    // passes [/b] and "a" and stops at 3.
    std::u16string_view text = u"[b]a[/b]🐟b";
    EXPECT_EQ(Layout::CaretRight(text, 0), 4);
    EXPECT_EQ(Layout::CaretRight(text, 4), 10);
    EXPECT_EQ(Layout::CaretLeft(text, 10), 8);
    EXPECT_EQ(Layout::CaretLeft(text, 8), 3);
    EXPECT_EQ(Layout::CaretLeft(text, 3), 0);
    auto span = [](Layout::Span s) { return std::pair(s.start, s.end); };
    EXPECT_EQ(span(Layout::BackspaceSpan(text, 10)), std::pair(8, 10));
    EXPECT_EQ(span(Layout::BackspaceSpan(text, 3)), std::pair(0, 3));
    EXPECT_EQ(span(Layout::DeleteSpan(text, 4)), std::pair(4, 10));

    EXPECT_EQ(Layout::CalculateTextValidLength(u"[b]ab[/b][ff0000]c[-]"), 3);
    EXPECT_EQ(Layout::CalculateTextValidLength(u"[url=x]ab[/url]"), 2);
    EXPECT_EQ(Layout::IndexAfterVisibleChars(u"[b]ab", 1), 4);
    EXPECT_EQ(Layout::IndexAfterVisibleChars(u"[b]ab", 0), 3);
    // Two units would end between the halves of the fish, so the index stays before it.
    EXPECT_EQ(Layout::IndexAfterVisibleChars(u"a🐟b", 2), 1);
}

TEST_F(TextLayoutTest, KnowsCodes) {
    // Letters in codes may be of either case. The text is gone through once: taking [i] out of
    // "[[i]b]" leaves a "[b]" that stays.
    EXPECT_EQ(Layout::StripSymbols("[b]a[/B][FF8000]b[-][80]c[Sub]d[ff80zz][[i]b]"), "abc[Sub]d[ff80zz][b]");
    EXPECT_EQ(Layout::StripSymbols(u"a[url=abc"), u"a");
    EXPECT_TRUE(Layout::IsValidMarkupTag(u"x[b]", 1, 3));
    // The arguments are a start and a length, and here the length goes past the end of the text.
    EXPECT_FALSE(Layout::IsValidMarkupTag(u"[b]", 0, 4));
    EXPECT_FALSE(Layout::IsValidMarkupTag(u"[80]", 0, 4));
    EXPECT_EQ(Layout::ColorizeText("a", {1, 0.5f, 0, 1}), "[c][FF8000]a[-][/c]");
    std::u16string text = u"see http://sea.com/a b";
    EXPECT_TRUE(Layout::LinkifyUrl(text, 0, u"http://"));
    EXPECT_EQ(engine::ToUtf8(text), "see [url=http://sea.com/a][u]sea.com[/u][/url] b");
    EXPECT_EQ(engine::ToUtf8(Layout::LinkifyAllUrls(u"http:// http://a/?b=https://c http://a https://d")),
              "http:// [url=http://a/?b=https://c][u]a[/u][/url] [url=http://a][u]a[/u][/url] https://d");
}

}  // namespace
}  // namespace ui
