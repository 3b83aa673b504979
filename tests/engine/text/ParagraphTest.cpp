/*
 * Checks where Paragraph breaks lines and where it puts them in a rectangle. The font is made from
 * given characters of equal advance, so expected widths are plain multiples of 10. Lines turns the
 * placed characters back into text, and the cases compare that text or the first pen position.
 */
#include <gtest/gtest.h>

#include "engine/scene/Frame.h"
#include "engine/strings/Utf8.h"
#include "engine/text/Paragraph.h"

namespace engine {
namespace {

/// Every character is 10 wide.
class ParagraphTest : public testing::Test {
protected:
    ParagraphTest() {
        std::vector<CharacterInfo> characters{{.index = ' ', .advance = 10}};
        std::string_view known = "abcdefgh.-中文字，（）";
        // NextCharacter moves i past the character it reads, which is why the loop has no step of
        // its own.
        for (std::size_t i = 0; i < known.size();)
            characters.push_back({.index = NextCharacter(known, i), .advance = 10, .maxX = 8, .maxY = 8});
        paragraph.font = Create<Font>(std::vector<std::string>{}, nullptr, characters);
        paragraph.size = 10;
    }
    ~ParagraphTest() override { Frame::Clear(); }

    /// What can be seen, with "|" between lines.
    std::string Lines(std::string_view text, float width) {
        std::string lines;
        float y = -1;
        for (const Paragraph::Character& character : paragraph.Place(text, {width, 100})) {
            // A changed pen height marks a new line. The start value of -1 keeps the bar from
            // appearing before the first character.
            if (y >= 0 && character.pen.y != y) lines += '|';
            y = character.pen.y;
            AppendCharacter(lines, character.info.index);
        }
        return lines;
    }
    Paragraph paragraph;
};

TEST_F(ParagraphTest, EndsLinesWhereTheyMayEnd) {
    const struct {
        const char* text;
        // Blanks at a line's end take no room: "ab cd ef" in 50 holds "ab cd", exactly 50 wide,
        // and breaks after it. In "中文字，中" the comma may not begin a line, so 字 moves down with it.
        // Even a width of 0 gets one character on each line.
        float width;
        const char* lines;
    } cases[] = {
        {"ab cd ef", 50, "abcd|ef"},
        {"ab cd", 40, "ab|cd"},
        {"abcdefgh", 30, "abc|def|gh"},
        {"a-bcd", 40, "a-|bcd"},
        {"中文字中文", 30, "中文字|中文"},
        {"中文字，中", 30, "中文|字，中"},
        {"中文（字）", 30, "中文|（字）"},
        {"abc中文", 40, "abc中|文"},
        {"ab\ncd", 100, "ab|cd"},
        {"ab    cd", 20, "ab|cd"},
        {"中文", 0, "中|文"},
        {"    ab", 20, "ab"},
        {"", 50, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Lines(c.text, c.width), c.lines) << c.text;
    paragraph.wraps = false;
    EXPECT_EQ(Lines("ab cd ef", 10), "abcdef");
    // The widest line counts without its trailing blank: "ab cd" is 5 * 10, "abc" only 30.
    EXPECT_EQ(paragraph.BestWidth("ab cd \nabc"), 50);
}

TEST_F(ParagraphTest, StandsAtItsAnchor) {
    // Two lines of 12 pixels in a rectangle of 100 by 100.
    const struct {
        TextAnchor anchor;
        // Pen of the first character, 10 below the top of the text. The lines are 24 high
        // together, so the text's top is at 100, 62 or 24, which gives 90, 52 or 14. The first
        // line is 20 wide, so it starts at 0, 40 or 80.
        Vector2 pen;
    } cases[] = {
        {TextAnchor::UpperLeft, {0, 90}}, {TextAnchor::UpperRight, {80, 90}}, {TextAnchor::MiddleCenter, {40, 52}},
        {TextAnchor::LowerLeft, {0, 14}}, {TextAnchor::LowerRight, {80, 14}},
    };
    for (const auto& c : cases) {
        paragraph.anchor = c.anchor;
        EXPECT_EQ(paragraph.Place("ab\na", {100, 100})[0].pen, c.pen) << static_cast<int>(c.anchor);
    }
}

}  // namespace
}  // namespace engine
