#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Handle.h"
#include "engine/text/CharacterInfo.h"
#include "ui/base/UIEnums.h"

namespace engine {
class Font;
}

namespace ui {

class BMSymbol;
class UIFont;

/// Where a character is drawn, from the pen on, and where its picture lies.
struct GlyphInfo {
    /// Opposite corners, y growing upwards from the top of the line. A bitmap font's first one is the lower left,
    /// a dynamic font's the upper left.
    engine::Vector2 corner0, corner1;
    /// Of the four corners, in the order in which they are drawn. Pixels for a bitmap font.
    engine::Vector2 uv0, uv1, uv2, uv3;
    float advance = 0;  ///< without spacing
    int channel = 0;    ///< of the texture, as bits; 0 and 15 mean all
};

/// What a text becomes: four corners for each quad, or six where a quad has a middle row. The lists that are null
/// are not filled.
struct PrintLists {
    std::vector<engine::Vector3>& verts;
    std::vector<engine::Vector2>* uvs = nullptr;
    std::vector<engine::Color>* cols = nullptr;
};

/// Lays texts out: breaks lines, measures, finds characters and prints.
///
/// One set of settings serves all labels in turn. Whoever needs a text laid out writes them, calls Update and then
/// what it wants, and clears the fonts. Nothing else may use the layout in between. Main thread only.
///
///     TextLayout::dynamicFont = font;
///     TextLayout::fontSize = 20;
///     TextLayout::Update(true);
///     engine::Vector2 size = TextLayout::CalculatePrintedSize(u"[b]Lamp[/b]");
///
/// Texts and indices count in UTF-16 units, as scripts do. A line's x starts at 0 and grows to the right; y is 0 at
/// the top of the first line and falls.
class TextLayout {
public:
    // ---- Settings ----

    static constexpr int kNoLimit = 1000000;

    /// One of the two.
    static inline engine::Handle<UIFont> bitmapFont;
    static inline engine::Handle<engine::Font> dynamicFont;
    static inline int fontSize = 16;
    static inline engine::FontStyle fontStyle = engine::FontStyle::Normal;
    static inline bool bold = false;  ///< printed bold from its start, whatever the font
    /// Of glyphs and of spacing. They differ where a text is laid out large and drawn small.
    static inline float fontScale = 1, spacingScale = 1;
    /// UI pixels for each pixel of the screen.
    static inline float pixelDensity = 1;
    /// A dynamic font's characters are drawn with pictures of so many times the size that they are laid out in, so
    /// that they are as fine as the screen.
    static inline float pictureScale = 1;
    static inline TextAlignment alignment = TextAlignment::eA_Left;
    static inline engine::Color tint = engine::kWhite;
    /// Lines are aligned in the rectangle, and broken and counted in the region.
    static inline int rectWidth = kNoLimit, rectHeight = kNoLimit;
    static inline int regionWidth = kNoLimit, regionHeight = kNoLimit;
    static inline int maxLines = 0;  ///< 0 without a limit
    static inline bool gradient = false;
    static inline engine::Color gradientTop = engine::kWhite, gradientMiddle = engine::kWhite,
                                gradientBottom = engine::kWhite;
    static inline bool encoding = false;  ///< codes in brackets count, see MarkupCode
    static inline float spacingX = 0, spacingY = 0;
    static inline bool premultiply = false;
    static inline SymbolStyle symbolStyle = SymbolStyle::eNone;

    /// Places in the text where a line starts though no line end stands before them, in order. Update forgets them.
    static inline std::vector<int> lineStarts;

    /// Works out what follows from the settings; with `request` also where letters stand in their line.
    static void Update(bool request);

    static inline int finalSize = 0;    ///< in which a dynamic font's characters are laid out
    static inline int pictureSize = 0;  ///< and in which they are drawn
    static inline float finalSpacingX = 0, finalLineHeight = 0;
    static inline int baseline = 0;
    static inline bool useSymbols = false;

    /// Puts a text's characters into the dynamic font's texture, so that none moves while they are used.
    static void Prepare(std::u16string_view text);

    // ---- Glyphs and symbols ----

    /// Without spacing; 0 where the font lacks the character. `prev` is the character before it, 0 for none.
    static float GetGlyphWidth(char32_t ch, char32_t prev);
    /// False where a bitmap font lacks the character. A dynamic font draws 口 instead.
    static bool GetGlyph(char32_t ch, char32_t prev, GlyphInfo& glyph);
    /// A sequence of characters that the bitmap font draws as one picture.
    static BMSymbol* GetSymbol(std::u16string_view text, std::size_t offset);
    static bool IsSpace(char32_t ch);
    /// From one of East Asia on, the lines of a text may end anywhere, and no longer between words.
    static bool IsEastern(char32_t ch) { return ch >= 0x3000; }

    // ---- Measuring ----

    static engine::Vector2 CalculatePrintedSize(std::u16string_view text);
    /// Where the longest end of the text starts that fits one line.
    static int CalculateOffsetToFit(std::u16string_view text);
    static std::u16string TailThatFits(std::u16string_view text);
    /// That many units of what can be seen, from `start` on, with all codes.
    static std::u16string SubstringVisible(std::u16string_view text, int start, int length);

    // ---- Breaking lines ----

    struct WrapOptions {
        bool keepCharCount = false;   ///< notes where lines start in `lineStarts` in place of writing line ends
        bool wrapLineColors = false;  ///< each line gets all its colour codes
        bool useEllipsis = false;     ///< "..." ends a text that is cut
    };
    /// How many lines the region has room for.
    static int LineLimit();
    /// False where the text doesn't fit the region; `wrappedText` is then as much as does.
    static bool WrapText(std::u16string_view text, WrapOptions options);
    static inline std::u16string wrappedText;
    /// What CalculatePrintedSize would find for it. None where it has several lines, or was cut.
    static inline std::optional<float> widthOfLine;
    /// Turns the space before each line start into a line end, which keeps the count. The other starts stay noted.
    static void EndLinesAtSpaces(std::u16string& text, std::vector<int>& starts);
    /// The least that a text covers, at a font scale of 1.
    struct Ink {
        float width = 0, widest = 0;
        int characters = 0;
        bool isKnown = false;
    };
    static Ink MeasureInk(std::u16string_view text);
    /// False where the region can't hold so much, however lines are broken. Saves tries where a text is shrunk.
    static bool MayFit(const Ink& ink);

    // ---- Characters and places ----

    /// A place between characters for each index at which a caret can stand.
    static void BuildCharacterPositions(std::u16string_view text, std::vector<engine::Vector3>& verts,
                                        std::vector<int>& indices);
    /// The lower left and the upper right corner of each character.
    static void BuildCharacterBoxes(std::u16string_view text, std::vector<engine::Vector3>& verts,
                                    std::vector<int>& indices);
    /// A quad at `end`, and one for each line between `start` and `end`. Either list may be null. Where a line is
    /// broken at `end`, the next one has the caret, unless it is `atLineEnd`.
    static void BuildCaretAndSelection(std::u16string_view text, int start, int end,
                                       std::vector<engine::Vector3>* caret, std::vector<engine::Vector3>* highlight,
                                       bool atLineEnd = false);
    /// -1 where no box holds the point.
    static int FindExactCharIndex(const std::vector<engine::Vector3>& boxes, const std::vector<int>& indices,
                                  engine::Vector2 point);
    /// In the nearest line. There must be a position.
    static int FindNearestCharIndex(const std::vector<engine::Vector3>& positions, const std::vector<int>& indices,
                                    engine::Vector2 point);

    // ---- Printing ----

    /// Where the dynamic font's texture is rebuilt meanwhile, its listeners hear of it and have to print again.

    /// `multiplyColor` multiplies the colours of codes with `tint`; else they replace it, except for its opacity.
    static void Print(std::u16string_view text, PrintLists lists, bool multiplyColor);
    /// With a gradient of three colours, six corners for each quad.
    static void PrintThreeColor(std::u16string_view text, PrintLists lists, bool multiplyColor);

    struct ExtStyle {
        bool bold = false, italic = false, reverseItalic = false;
    };
    /// For extended labels, whose text is white at first and always multiplied with `tint`.
    static void PrintExt(std::u16string_view text, PrintLists lists, ExtStyle style);
    /// With a third colour at a height from 0 to 1, two quads for each character.
    static void PrintExtCentered(std::u16string_view text, PrintLists lists, engine::Color centerColor, float centerPos,
                                 ExtStyle style);
    /// True where the text that was printed last has a whole link.
    static inline bool parseLinkEnded = false;

    // ---- Codes in texts ----

    static std::u16string StripSymbols(std::u16string_view text);
    static std::string StripSymbols(std::string_view utf8);
    /// Six or eight digits. Throws OutOfRangeError past the end of the text.
    static engine::Color ParseColor(std::string_view text, std::size_t offset);
    static engine::Color ParseColor32(std::string_view text, std::size_t offset);
    static std::string EncodeColor(engine::Color color);
    static std::string EncodeColor32(engine::Color color);
    static std::string EncodeAlpha(float alpha);
    static std::string ColorizeText(std::string_view text, engine::Color color);

    /// True where exactly these units are a code. Codes for opacity and links don't count.
    static bool IsValidMarkupTag(std::u16string_view text, int index, int length);
    /// How many units the text shows.
    static int CalculateTextValidLength(std::u16string_view text);
    /// The place behind so many of them. Never inside a pair, and behind at least one code or character for 0.
    static int IndexAfterVisibleChars(std::u16string_view text, int count);

    // ---- Carets. They step over codes, and never between the halves of a pair ----

    /// The length of the code that starts at `index`, or that ends there; 0 for none.
    static int CodeLengthAt(std::u16string_view text, int index, bool allowLink);
    static int CodeLengthBefore(std::u16string_view text, int index);
    /// The nearest place for a caret, for an index from elsewhere.
    static int CaretAt(std::u16string_view text, int index);
    static int CaretLeft(std::u16string_view text, int index);
    static int CaretRight(std::u16string_view text, int index);

    struct Span {
        int start = 0, end = 0;
    };
    /// What a key deletes with the caret at `index`; nothing at the edge of the text.
    static Span BackspaceSpan(std::u16string_view text, int index);
    static Span DeleteSpan(std::u16string_view text, int index);

    /// Makes a link of the first address behind `start` that begins with `prefix`. False where there is none.
    static bool LinkifyUrl(std::u16string& text, std::size_t start, std::u16string_view prefix);
    /// Does it for all addresses that are none yet.
    static std::u16string LinkifyAllUrls(std::u16string text);

    /// A line that reaches `x` is too long. Half a pixel more is not.
    static bool Overflows(float x, int width = regionWidth) { return static_cast<float>(width) - x < -0.5f; }

    // ---- For the sources of this folder ----

    /// Moves the corners of one line, from `first` on, to where the alignment wants them. Each item has that many
    /// corners, or is given by where it starts.
    static void Align(std::vector<engine::Vector3>& verts, std::size_t first, float printedWidth, int elements);
    static void Align(std::vector<engine::Vector3>& verts, std::span<const std::size_t> items, float printedWidth);

private:
    static void Justify(std::vector<engine::Vector3>& verts, std::span<const std::size_t> items, float printedWidth);
};

}  // namespace ui
