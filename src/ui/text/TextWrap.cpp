/*
 * Wraps a text into TextLayout::wrappedText, with TextLayout's shared settings as input and its
 * shared results as output. WrapText clears the results, asks LineLimit how many lines the region
 * takes and lets one Wrapper go through the text. The Wrapper holds back what it hasn't written
 * yet, from start_ on, so a word that crosses the edge can be walked again on the next line.
 * MeasureInk and MayFit estimate beforehand whether wrapping at some scale can succeed at all.
 */
#include <algorithm>

#include "engine/strings/Utf8.h"
#include "ui/text/TextWalk.h"

/// Breaks texts into lines.
namespace ui {
namespace {

using Item = TextWalk::Item;

constexpr std::u16string_view kEllipsis = u"...";

void Append(std::u16string& text, std::string_view ascii) {
    text.append(ascii.begin(), ascii.end());
}

// Good for a single Run, since nothing sets its counters back. It only views the text, which must
// outlive it.
class Wrapper {
public:
    Wrapper(std::u16string_view text, TextLayout::WrapOptions options)
        : text_(text),
          options_(options),
          colorsLines_(options.wrapLineColors && TextLayout::useSymbols),
          walk_(text),
          out_(TextLayout::wrappedText) {}

    bool Run(int lineLimit) {
        lineLimit_ = lineLimit;
        StartLineAt(0);
        if (colorsLines_) {
            state_.Reset(TextLayout::tint);
            AppendColors();
        }
        while (!stopped_) {
            Item item = walk_.Next();
            if (item == Item::End) break;
            if (item == Item::LineEnd)
                TakeLineEnd();
            else if (item == Item::Code)
                TakeCode();
            else if (item != Item::Control)
                TakeVisible();
        }
        // What is still held back gets written here. After an ellipsis or a full last line start_
        // equals stoppedAt_, so nothing is added.
        int end = stopped_ ? stoppedAt_ : Length();
        if (start_ < end) AppendText(start_, end);
        if (colorsLines_) out_ += u"[-]";
        // Each glyph added its spacing, the last one too: widths 10 and 12 with spacing 2 sum up
        // to 26, and the line is 24 wide. Glyphs walked twice don't matter, as lineCount_ is above
        // 1 by then.
        if (lineCount_ == 1 && !stopped_)
            TextLayout::widthOfLine = std::max(printed_ - TextLayout::finalSpacingX, 0.0f);
        // With maxLines set, a text cut at a line end still fits, because TakeLineEnd stops
        // without raising lineCount_. Running out of width on the last line raises it past the
        // limit. Without maxLines the whole text must have been taken.
        int lines = TextLayout::maxLines > 0 ? std::min(TextLayout::maxLines, lineLimit_) : 0;
        return fits_ && (end == Length() || lineCount_ <= lines);
    }

    /// The layout's own list stays empty meanwhile, so that the walk doesn't heed it.
    static std::vector<int>& LineStarts() {
        static std::vector<int> starts;
        return starts;
    }

private:
    int Length() const { return static_cast<int>(text_.size()); }
    bool OnLastLine() const { return lineCount_ == lineLimit_; }
    bool IsFull() const { return TextLayout::Overflows(x_); }
    float Room() const { return static_cast<float>(TextLayout::regionWidth) - x_; }
    void AppendText(int from, int to) {
        if (from < to) out_ += text_.substr(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from));
    }
    void StopAt(int index) {
        stopped_ = true;
        stoppedAt_ = index;
    }
    void StartLineAt(int start) {
        start_ = start;
        x_ = 0;
        lineHasWord_ = false;
        // The first letter of a line has no neighbor to kern with.
        walk_.prev = 0;
    }

    void AppendColors() {
        for (engine::Color color : state_.colors) {
            out_ += u'[';
            Append(out_, TextLayout::EncodeColor(color));
            out_ += u']';
        }
    }
    /// Each line gets its own codes: closes them before the line end that was just written, and opens them behind it.
    void ReopenColors() {
        if (!colorsLines_) return;
        // Needs the line end as the last unit of out_. With two open colors "ab" and its line end
        // become "ab[-][-]", the line end, and then both codes again.
        for (std::size_t i = 0; i < state_.colors.size(); ++i) out_.insert(out_.size() - 1, u"[-]");
        AppendColors();
    }
    void EndLine() {
        ++lineCount_;
        // Only the position is noted here, so the break adds no character to the text and replaces
        // none.
        if (options_.keepCharCount) {
            LineStarts().push_back(static_cast<int>(out_.size()));
            return;
        }
        // The space that ended the last word becomes the line end. A word cut in the middle has
        // none, so the line end is added.
        if (out_.size() > 1 && TextLayout::IsSpace(out_.back()))
            out_.back() = u'\n';
        else
            out_ += u'\n';
        ReopenColors();
    }

    void TakeLineEnd() {
        if (OnLastLine()) return StopAt(walk_.index);
        AppendText(start_, walk_.next);
        ++lineCount_;
        ReopenColors();
        StartLineAt(walk_.next);
    }

    void TakeCode() {
        if (!colorsLines_) return;
        state_.Apply(walk_.code);
        AppendText(start_, walk_.next);
        // Restart(start_) then begins behind the code, so state_ never applies the same code
        // twice.
        start_ = walk_.next;
    }

    void TakeVisible() {
        bool isSpace = !walk_.symbol && TextLayout::IsSpace(walk_.ch);
        eastern_ |= TextLayout::IsEastern(walk_.ch);
        float width = walk_.Measure();
        if (width == 0 && !isSpace) return;
        if (width != 0) printed_ += width + TextLayout::finalSpacingX;
        width += TextLayout::finalSpacingX;
        // Must come before x_ grows, since the dots would take the place of this character.
        if (OnLastLine()) NoteEllipsis();
        x_ += width;
        // A space closes the word before it. Once an eastern character was seen this no longer
        // happens, and lines break between characters instead.
        if (isSpace && !eastern_ && start_ < walk_.index) {
            bool isDropped = OnLastLine() && (options_.keepCharCount ? IsFull() : Room() <= 0);
            AppendText(start_, isDropped ? walk_.index : walk_.next);
            lineHasWord_ = true;
            start_ = walk_.next;
        }
        if (!IsFull()) return;
        // Takes the held word to the next line. With room for five equal letters, "aaa bb" has
        // "aaa " written when the second b goes over; the space turns into the line end and the
        // walk restarts at index 4.
        if (lineHasWord_ && !OnLastLine()) {
            EndLine();
            StartLineAt(start_);
            walk_.Restart(start_);
        } else if (!OnLastLine() || !EndWithEllipsis()) {
            BreakHere(isSpace);
        }
    }

    /// A word is longer than the line, or there is no other line.
    void BreakHere(bool isSpace) {
        bool keepsSpace = isSpace && options_.keepCharCount && !OnLastLine();
        AppendText(start_, keepsSpace ? walk_.next : walk_.index);
        // A break at a space or in eastern text is harmless, but a word cut in two means the text
        // doesn't fit.
        fits_ &= isSpace || eastern_;
        start_ = walk_.index;
        if (OnLastLine()) {
            ++lineCount_;
            // Spaces at the end need no room.
            bool isEnd = text_.find_first_not_of(u' ', static_cast<std::size_t>(start_)) == text_.npos;
            if (isEnd) start_ = Length();
            return StopAt(start_);
        }
        EndLine();
        StartLineAt(isSpace ? walk_.next : walk_.index);
        if (isSpace) return;
        // Measured again, because as the first of its line the letter has lost the neighbor it was
        // kerned with.
        const float width = walk_.Measure();
        fits_ &= walk_.Place(0, width) == TextWalk::Fit::Here;
        x_ = width + TextLayout::finalSpacingX;
    }

    /// The dots go where there is room for them last.
    void NoteEllipsis() {
        if (!options_.useEllipsis || Room() < EllipsisWidth()) return;
        ellipsisAt_ = walk_.index;
        // The length out_ has once the text up to here is written: with 10 units out, start_ 8 and
        // index 12 it is 14.
        ellipsisOut_ = static_cast<int>(out_.size()) + walk_.index - start_;
    }
    float EllipsisWidth() {
        if (ellipsisWidth_ < 0)
            ellipsisWidth_ =
                static_cast<float>(kEllipsis.size()) * TextLayout::GetGlyphWidth(kEllipsis[0], kEllipsis[0]);
        return ellipsisWidth_;
    }
    bool EndWithEllipsis() {
        if (ellipsisAt_ < 0 || walk_.index < 2) return false;
        // Either the text up to the dots is still held back and gets written now, or more was
        // written since and the resize cuts it off.
        AppendText(start_, ellipsisAt_);
        out_.resize(static_cast<std::size_t>(ellipsisOut_));
        while (!out_.empty() && TextLayout::IsSpace(out_.back())) out_.pop_back();
        out_ += kEllipsis;
        start_ = ellipsisAt_;
        ++lineCount_;
        StopAt(ellipsisAt_);
        return true;
    }

    const std::u16string_view text_;
    const TextLayout::WrapOptions options_;
    const bool colorsLines_;
    TextWalk walk_;
    MarkupState state_;
    std::u16string& out_;

    int lineLimit_ = 0, lineCount_ = 1;
    int start_ = 0;  ///< of the word that isn't written yet
    float x_ = 0, printed_ = 0;
    bool lineHasWord_ = false, eastern_ = false, fits_ = true;
    bool stopped_ = false;
    int stoppedAt_ = 0;
    int ellipsisAt_ = -1, ellipsisOut_ = 0;
    float ellipsisWidth_ = -1;
};

}  // namespace

int TextLayout::LineLimit() {
    if (regionWidth < 1 || regionHeight < 1 || finalLineHeight < 1) return 0;
    float height = static_cast<float>(regionHeight), limit = kNoLimit;
    if (maxLines > 0) {
        limit = static_cast<float>(maxLines);
        height = std::min(height, finalLineHeight * limit);
    }
    // The 0.01 keeps a quotient like 2.9999 from losing a line. A height of 100 with lines of 30
    // gives 3, and a height of 20 gives 0.
    return static_cast<int>(std::min(limit, height / finalLineHeight) + 0.01f);
}

bool TextLayout::WrapText(std::u16string_view text, WrapOptions options) {
    // The text must not be a view of wrappedText, which is emptied before it is read.
    wrappedText.clear();
    widthOfLine.reset();
    lineStarts.clear();
    int lines = LineLimit();
    if (lines == 0) return false;
    if (text.empty()) text = u" ";
    Wrapper::LineStarts().clear();
    bool fits = Wrapper(text, options).Run(lines);
    std::swap(lineStarts, Wrapper::LineStarts());
    return fits;
}

// Sums the glyph widths at scale 1, so one result serves MayFit at several scales. Spaces are left
// out, which keeps the sum a lower bound.
TextLayout::Ink TextLayout::MeasureInk(std::u16string_view text) {
    Ink ink;
    // Kerning depends on where lines end, and a line end may cut a text that still counts as fitting.
    if (!dynamicFont || finalSpacingX < 0 || (maxLines > 0 && text.find(u'\n') != text.npos)) return ink;
    TextWalk walk(text);
    for (Item item; (item = walk.Next()) != Item::End;) {
        if (item != Item::Character || IsSpace(walk.ch)) continue;
        float width = walk.Measure() / fontScale;
        if (width == 0) continue;
        ink.width += width;
        ink.widest = std::max(ink.widest, width);
        ++ink.characters;
    }
    ink.isKnown = true;
    return ink;
}

bool TextLayout::MayFit(const Ink& ink) {
    float line = static_cast<float>(regionWidth) + 0.5f;
    if (!ink.isKnown || ink.widest * fontScale + finalSpacingX > line) return true;
    // False is certain, true only means that wrapping has to decide. An ink of 400 with 40
    // characters at scale 0.5 and spacing 1 needs 240; two lines of 100.5 offer 201, so it can't
    // fit.
    float needed = ink.width * fontScale + static_cast<float>(ink.characters) * finalSpacingX;
    return needed * 0.999f <= line * static_cast<float>(LineLimit());
}

void TextLayout::EndLinesAtSpaces(std::u16string& text, std::vector<int>& starts) {
    std::erase_if(starts, [&](int start) {
        // Wraps round to a huge number for a start of 0, which the next line rejects before it is
        // used as an index.
        std::size_t before = static_cast<std::size_t>(start) - 1;
        if (start < 1 || before >= text.size() || !IsSpace(text[before])) return false;
        text[before] = u'\n';
        return true;
    });
}

}  // namespace ui
