/*
 * Finds characters, carets, lines and links in a label's text and builds the caret and selection
 * of an input. Methods that need TextLayout load the label's settings into it first and call
 * ClearFonts when done, as it is shared. Lookups by position go through AskPositions, which fills
 * s_verts and s_indices for its callback. FindCaret notes in lineEnd_ on which side of a line
 * break the caret stands; key moves and BuildInputOverlay rely on that. Links are found in the
 * printed text, with its markup.
 */
#include <algorithm>
#include <cmath>

#include "engine/host/Key.h"
#include "engine/strings/Utf8.h"
#include "ui/label/TextWidget.h"

/// Places in a label's text: characters, carets and links.
namespace ui {

using engine::Vector2;
using engine::Vector3;

namespace {

// Shared by the labels and refilled for each lookup; for carets, entry i of one belongs to entry i
// of the other.
std::vector<Vector3> s_verts;
std::vector<int> s_indices;

// Fills uvs and colors up to the length of verts; both must hold `first` entries already.
void Paint(UIGeometry& geometry, std::size_t first, engine::Color color) {
    for (std::size_t i = first; i < geometry.verts.size(); ++i) {
        geometry.uvs.push_back({0.5f, 0.5f});
        geometry.colors.push_back(color);
    }
}

}  // namespace

/// Hands the places of the processed text to `find`. 0 where there is none.
template <class F>
int TextWidget::AskPositions(bool precise, const F& find) {
    if (!isValid() || processedText().empty()) return 0;
    UpdateLayoutSettings();
    UseLines();
    s_verts.clear();
    s_indices.clear();
    if (precise)
        TextLayout::BuildCharacterBoxes(processed_, s_verts, s_indices);
    else
        TextLayout::BuildCharacterPositions(processed_, s_verts, s_indices);
    ClearFonts();
    if (s_indices.empty()) return 0;
    // Moves the places into the widget's local space, in which the callbacks compare them with a
    // point.
    ApplyPivotOffset(s_verts, 0);
    return find();
}

/// Where a line is broken between characters, it ends and the next one starts at the same index.
int TextWidget::FindCaret(Vector2 point) {
    const int found = TextLayout::FindNearestCharIndex(s_verts, s_indices, point);
    // If index 5 ends one line and starts the next, it stands twice in a row. A point nearer in
    // height to the first place sets lineEnd_ to 5, another sets it to -1. `place` is read only if
    // such a pair was found.
    const auto end = std::ranges::adjacent_find(s_indices, [=](int a, int b) { return a == found && b == found; });
    const auto place = s_verts.begin() + (end - s_indices.begin());
    const bool isEnd = end != s_indices.end() && std::abs(place[0].y - point.y) < std::abs(place[1].y - point.y);
    lineEnd_ = isEnd ? found : -1;
    return found;
}

int TextWidget::GetCharacterIndexAtPositionVec3(Vector3 worldPos, bool precise) {
    Vector3 local = GetTransform().InverseTransformPoint(worldPos);
    return GetCharacterIndexAtPositionVec2({local.x, local.y}, precise);
}

int TextWidget::GetCharacterIndexAtPositionVec2(Vector2 localPos, bool precise) {
    return AskPositions(precise, [&] {
        return precise ? TextLayout::FindExactCharIndex(s_verts, s_indices, localPos) : FindCaret(localPos);
    });
}

int TextWidget::GetCharacterIndexForKey(int currentIndex, int key) {
    constexpr float kFar = 1000;
    namespace Key = engine::Key;
    if (!isValid()) return currentIndex;
    float line = static_cast<float>(defaultFontSize()) + effectiveSpacingY();
    Vector2 way;
    if (key == Key::Up) way.y = line;
    if (key == Key::Down) way.y = -line;
    if (key == Key::Home) way.x = -kFar;
    if (key == Key::End) way.x = kFar;
    int found = AskPositions(false, [&] {
        auto place = std::ranges::find(s_indices, currentIndex);
        if (place == s_indices.end()) return currentIndex;
        // Of two places with the same index the second counts, unless lineEnd_ says that the caret
        // is at the end of the upper line.
        if (lineEnd_ != currentIndex && place + 1 != s_indices.end() && place[1] == currentIndex) ++place;
        const Vector3 now = s_verts[static_cast<std::size_t>(place - s_indices.begin())];
        return FindCaret(Vector2{now.x, now.y} + way);
    });
    if (processed_.empty()) return 0;
    if (found != currentIndex) return found;
    // The move led nowhere, as on the first or last line: Up and Home then go to the start of the
    // text, Down and End to its end.
    if (key == Key::Up || key == Key::Home) return 0;
    if (key == Key::Down || key == Key::End) return static_cast<int>(processed_.size());
    return currentIndex;
}

std::string TextWidget::GetUrlAtPositionVec3(Vector3 worldPos) {
    return GetUrlAtCharacterIndex(GetCharacterIndexAtPositionVec3(worldPos, true));
}
std::string TextWidget::GetUrlAtPositionVec2(Vector2 localPos) {
    return GetUrlAtCharacterIndex(GetCharacterIndexAtPositionVec2(localPos, true));
}

TextWidget::Link TextWidget::FindLink(int index) {
    constexpr std::u16string_view kOpen = u"[url=", kClose = u"[/url]";
    std::u16string_view text = printedText();
    // An index within the last six characters, the length of the closing tag, belongs to no link.
    if (index < 0 || index + kClose.size() >= text.size()) return {};
    std::size_t at = static_cast<std::size_t>(index), open = text.rfind(kOpen, at);
    if (open == text.npos) return {};
    std::size_t address = open + kOpen.size(), body = text.find(u']', address);
    if (body == text.npos) return {};
    std::size_t end = text.find(kClose, body);
    // In `[url=a]bc[/url] and more` index 8 gets the address a, body 7 and end 9, while 16 lies
    // behind the closing tag and gets nothing. An unclosed link still counts, with npos as its
    // end.
    if (end != text.npos && end < at) return {};
    return {.address = text.substr(address, body - address), .body = body + 1, .end = end};
}

std::string TextWidget::GetUrlAtCharacterIndex(int index) {
    return engine::ToUtf8(FindLink(index).address);
}

void TextWidget::BuildInputOverlay(int start, int end, UIGeometry* caret, UIGeometry* highlight,
                                   engine::Color caretColor, engine::Color highlightColor) {
    // Cleared before the check, so that an invalid label leaves no old caret or selection.
    if (caret) caret->Clear();
    if (highlight) highlight->Clear();
    if (!isValid()) return;
    const std::u16string& text = processedText();
    UpdateLayoutSettings();
    UseLines();
    UIGeometry* selection = start != end ? highlight : nullptr;
    TextLayout::BuildCaretAndSelection(text, start, end, caret ? &caret->verts : nullptr,
                                       selection ? &selection->verts : nullptr, end == lineEnd_);
    ClearFonts();
    caretColor.a *= finalAlpha;
    highlightColor.a *= finalAlpha;
    if (caret) {
        ApplyPivotOffset(caret->verts, 0);
        Paint(*caret, 0, caretColor);
    }
    if (selection) {
        ApplyPivotOffset(selection->verts, 0);
        Paint(*selection, 0, highlightColor);
    }
}

bool TextWidget::Wrap(const std::string& text, std::string& finalText, int height) {
    UpdateLayoutSettings();
    TextLayout::rectHeight = TextLayout::regionHeight = height;
    bool fits = TextLayout::WrapText(engine::ToUtf16(text), {});
    ClearFonts();
    finalText = engine::ToUtf8(TextLayout::wrappedText);
    return fits;
}

std::string TextWidget::BreakLines(const std::string& text) {
    UpdateLayoutSettings();
    TextLayout::rectHeight = TextLayout::regionHeight = TextLayout::kNoLimit;
    if (multiLine()) TextLayout::maxLines = 0;
    TextLayout::WrapText(engine::ToUtf16(text), {});
    ClearFonts();
    return engine::ToUtf8(TextLayout::wrappedText);
}

std::vector<int> TextWidget::FindLines(std::u16string_view text) {
    UpdateLayoutSettings();
    TextLayout::rectHeight = TextLayout::regionHeight = TextLayout::kNoLimit;
    TextLayout::maxLines = 0;
    // The character count is kept so that the line starts are indices into `text` itself.
    TextLayout::WrapText(text, {.keepCharCount = true});
    ClearFonts();
    std::vector<int> starts = TextLayout::lineStarts;
    starts.push_back(0);
    // With a line feed at index 2 the next line starts at 3. If the wrap reports 3 as well, the
    // sort and the erase below leave it once.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == u'\n') starts.push_back(static_cast<int>(i) + 1);
    std::ranges::sort(starts);
    // A label that is narrower than its first letter breaks before that, too.
    starts.erase(std::ranges::unique(starts).begin(), starts.end());
    return starts;
}

int TextWidget::LinesInView() {
    UpdateLayoutSettings();
    const int lines = TextLayout::LineLimit();
    ClearFonts();
    return lines;
}

int TextWidget::CalculateOffsetToFit(std::u16string_view text) {
    UpdateLayoutSettings();
    int offset = TextLayout::CalculateOffsetToFit(text);
    ClearFonts();
    return offset;
}

std::u16string TextWidget::SubstringCalculateOffset(std::u16string_view text, int start, int length) {
    // Without markup a plain substring does. A `start` beyond the text throws, a `length` beyond
    // it takes the rest.
    if (!encoding_)
        return std::u16string(text.substr(static_cast<std::size_t>(start), static_cast<std::size_t>(length)));
    UpdateLayoutSettings();
    std::u16string part = TextLayout::SubstringVisible(text, start, length);
    ClearFonts();
    return part;
}

}  // namespace ui
