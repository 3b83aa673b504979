/*
 * Chooses the part of the text that fits the label, then lays caret and highlight over it.
 * UpdateLabel drives this: TextToShow masks a password, adds the composition and scrolls, the
 * label gets the result, and only then can ShowCaret build overlays on it. The value's indices and
 * the label's differ by firstShown_, which scrolling sets and the caret and line keys have to take
 * into account.
 */
#include <algorithm>

#include "engine/graphics/Texture.h"
#include "engine/host/Input.h"
#include "engine/host/Key.h"
#include "engine/strings/Utf8.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/field/UIInput.h"
#include "ui/font/UIFont.h"
#include "ui/text/TextLayout.h"

/// What the field shows: text, caret and selection.
namespace ui {

namespace {

constexpr double kBlinkTime = 0.5;  // seconds

/// All lines of a field's text, and how many of them have room.
struct Lines {
    Lines(UILabel& label, std::u16string_view text)
        : starts(label.FindLines(text)), room(std::max(label.LinesInView(), 1)) {}
    int Count() const { return static_cast<int>(starts.size()); }
    int Start(int line) const { return starts[static_cast<std::size_t>(line)]; }
    int Of(int index) const { return static_cast<int>(std::ranges::upper_bound(starts, index) - starts.begin()) - 1; }

    const std::vector<int> starts;
    const int room;
};

}  // namespace

const std::string& UIInput::defaultText() {
    Init();
    return defaultText_;
}
void UIInput::SetDefaultText(std::string text) {
    Init();
    defaultText_ = std::move(text);
    UpdateLabel();
}
engine::Color UIInput::defaultColor() {
    Init();
    return defaultColor_;
}
void UIInput::SetDefaultColor(engine::Color color) {
    defaultColor_ = color;
    // A selected field uses activeTextColor, so the new colour can't show yet.
    if (!isSelected()) UpdateLabel();
}

void UIInput::UpdateLabel() {
    if (!label) return;
    Init();
    // The default text gives way as soon as the field is selected, even if nothing has been typed.
    bool isEmpty = mValue.empty() && !isSelected();
    label->SetColor(isEmpty ? defaultColor_ : activeTextColor);
    label->SetText(isEmpty ? defaultText_ : engine::ToUtf8(TextToShow()));
    if (EditsHere())
        ShowCaret();
    else
        Cleanup();
}

std::u16string UIInput::TextToShow() {
    std::u16string text = Units();
    if (inputType == InputType::ePassword) {
        UIFont* font = label->bitmapFont();
        bool hasStar = !font || font->isDynamic() || !font->bmFont() || font->bmFont()->GetGlyph('*', false);
        // One mask character for each UTF-16 unit keeps start_ and end_ valid for the masked text.
        text.assign(text.size(), hasStar ? u'*' : u'x');
    }
    if (!isSelected()) {
        label->SetAlignment(alignment_);
        return text;
    }
    // With start_ at 3, "hello" and the composition "xy" show as "helxylo". The value itself stays
    // as it was.
    text.insert(std::min(static_cast<std::size_t>(start_), text.size()), engine::ToUtf16(composition_));
    ScrollToCaret(text);
    if (firstShown_ == 0) return text;
    if (label->multiLine()) return text.substr(static_cast<std::size_t>(firstShown_));
    return label->SubstringCalculateOffset(text, firstShown_, static_cast<int>(text.size()) - firstShown_);
}

/// A text that is too long for its label shows the part around the caret.
void UIInput::ScrollToCaret(std::u16string_view text) {
    bool scrolls = label->overflowMethod() == LabelOverflow::eClampContent;
    if (scrolls && label->multiLine()) return ScrollToCaretsLine(text);
    // lastPart is where the text's last fitting part begins; 0 means that all of it fits or that
    // the label doesn't scroll.
    int lastPart = scrolls ? label->CalculateOffsetToFit(text) : 0, caret = CaretInView();
    if (lastPart == 0) {
        firstShown_ = 0;
        label->SetAlignment(alignment_);
    } else if (caret < firstShown_ || lastPart < firstShown_) {
        // The caret is left of the view, or the text became shorter. With the caret at 3 and
        // firstShown_ at 10, the view starts at 3 and is aligned left.
        firstShown_ = std::min(caret, lastPart);
        label->SetAlignment(TextAlignment::eA_Left);
    } else if (int first = label->CalculateOffsetToFit(text.substr(0, static_cast<std::size_t>(caret)));
               first > firstShown_) {
        // The caret is right of the view, so the text up to it is fitted and aligned right, which
        // puts the caret at the right edge.
        firstShown_ = first;
        label->SetAlignment(TextAlignment::eA_Right);
    }
}

void UIInput::ScrollToCaretsLine(std::u16string_view text) {
    const Lines lines(*label, text);
    const int caret = lines.Of(CaretInView());
    const int first = std::clamp(lines.Of(firstShown_), caret - lines.room + 1, caret);
    firstShown_ = lines.Start(std::clamp(first, 0, std::max(lines.Count() - lines.room, 0)));
    // The rest alone may need more lines: words stay whole up to the first Chinese character.
    while (firstShown_ > 0) {
        const Lines rest(*label, text.substr(static_cast<std::size_t>(firstShown_)));
        if (rest.Of(CaretInView() - firstShown_) < rest.room) break;
        firstShown_ += rest.Start(1);
    }
}

int UIInput::FindLineKey(int key) const {
    const int step = key == engine::Key::Up ? -1 : key == engine::Key::Down ? 1 : 0;
    if (step != 0 && label->overflowMethod() == LabelOverflow::eClampContent) {
        const std::u16string text = Units();
        const Lines lines(*label, text);
        const int line = lines.Of(end_), next = line + step, first = lines.Of(firstShown_);
        // The label can answer for lines in view; only a line outside of it is worked out here.
        const bool isShown = next >= first && next < first + lines.room;
        if (!isShown && next >= 0 && next < lines.Count()) {
            const int size = static_cast<int>(text.size());
            // The last caret place in the target line is one step before the next line starts, or
            // the end of the text.
            const int end = next + 1 < lines.Count() ? TextLayout::CaretLeft(text, lines.Start(next + 1)) : size;
            // As many letters from the line's start as before, for codes have no width and must stay whole.
            int to = lines.Start(next);
            // Walks both lines in step: a caret four steps into its line lands four steps into the
            // next, or at that line's end if it is shorter.
            for (int from = lines.Start(line); from < end_ && to < end; from = TextLayout::CaretRight(text, from))
                to = TextLayout::CaretRight(text, to);
            return std::min(to, end);
        }
    }
    // The label knows only the shown part. With firstShown_ 10 and the caret at 14 it is asked
    // about 4, and 10 is added to its answer.
    return firstShown_ + label->GetCharacterIndexForKey(end_ - firstShown_, key);
}

/// Behind what an input method is still working on.
int UIInput::CaretInView() const {
    // With end_ at 3 and a composition of two units, the caret is shown at 5.
    return end_ + static_cast<int>(engine::ToUtf16(composition_).size());
}

void UIInput::ShowCaret() {
    // Cleanup destroys this texture, so it is made again when the caret returns.
    if (!blank_) {
        blank_ = engine::Create<engine::Texture2D>(2, 2);
        blank_->SetPixels(std::vector<engine::Color32>(4, {255, 255, 255, 255}));
        blank_->Apply();
    }
    int caret = CaretInView() - firstShown_;
    // Without a selection, start follows the caret behind the composition; otherwise the
    // composition would be highlighted.
    int start = start_ == end_ ? caret : start_ - firstShown_;
    if (start != caret) ShowOverlay(highlight_, "Input Highlight");
    ShowOverlay(caret_, "Input Caret");
    label->BuildInputOverlay(start, caret, &caret_->geometry, highlight_ ? &highlight_->geometry : nullptr, caretColor,
                             selectionColor);
    // A highlight left from an earlier selection is switched off when it gets no vertices.
    if (highlight_) highlight_->SetEnabled(highlight_->geometry.hasVertices());
    // Blink may have scaled the caret to nothing; each change shows it again for a full interval.
    caret_->GetTransform().SetLocalScale(engine::kOne);
    nextBlink_ = RealTime::time() + kBlinkTime;
    lastAlpha_ = label->finalAlpha;
}

void UIInput::ShowOverlay(engine::Handle<UITexture>& overlay, const char* name) {
    if (!overlay) {
        overlay = UITools::AddWidget<UITexture>(label->GetNode());
        overlay->GetNode().name = name;
        // ShowCaret writes the geometry, so the widget must not fill in its own.
        overlay->fillGeometry = false;
        overlay->SetPivot(label->pivot());
        overlay->SetAnchor(&label->GetNode());
    }
    overlay->SetPivot(label->pivot());
    // blank_ may be a new texture since this overlay was last shown.
    overlay->SetMainTexture(blank_.Get());
    overlay->SetEnabled(true);
    overlay->MarkAsChanged();
}

// The overlays are only switched off, to be used again by ShowOverlay; the texture is destroyed.
void UIInput::Cleanup() {
    for (UITexture* overlay : {highlight_.Get(), caret_.Get()})
        if (overlay) overlay->SetEnabled(false);
    engine::DestroyImmediate(blank_);
}

void UIInput::Blink() {
    if (!caret_ || RealTime::time() < nextBlink_) return;
    nextBlink_ = RealTime::time() + kBlinkTime;
    engine::Transform& transform = caret_->GetTransform();
    // Scaling hides the caret without building its geometry again.
    transform.SetLocalScale(transform.LocalScale().x > 0.01f ? engine::Vector3() : engine::kOne);
}

}  // namespace ui
