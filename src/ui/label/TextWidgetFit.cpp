/*
 * Breaks a label's text into lines at a size that fits, and makes the widget follow the text where
 * its overflow mode asks for that. LayOut leads: it picks a start size, loads the settings into
 * TextLayout, lets FitText try sizes through UseSize and WrapLines, and hands a success to
 * TakeSizeOfText. TextLayout is shared, so the settings are loaded before a layout and ClearFonts
 * ends it. The pixel-perfect methods run the same layout with borrowed widths and heights.
 */
#include <algorithm>
#include <cmath>

#include "ui/event/UITools.h"
#include "ui/font/UIFont.h"
#include "ui/label/TextWidget.h"
#include "ui/widget/UIMath.h"

/// How a label breaks and shrinks its text, or grows with it.
namespace ui {

using engine::Vector2;

namespace {

/// Texts that break lines have even sizes, so that whole pixels stay whole around a middle pivot.
int Even(int size) {
    // Adds 1 to an odd size: 7 gives 8, while 8 stays.
    return size + (size & 1);
}

}  // namespace

void TextWidget::EnsureProcessed() const {
    // An invalid label stays stale, since ProcessText then skips LayOut, so the next call tries
    // again.
    if (stale_) const_cast<TextWidget*>(this)->ProcessText();
}

void TextWidget::ProcessText() {
    if (isValid()) LayOut(false);
}

void TextWidget::LayOut(bool legacyMode) {
    MakePrintedText(printed_);
    // Cleared before the work starts, so that a call of EnsureProcessed during it, say from
    // onChange, starts no second layout.
    stale_ = false;
    mChanged = true;
    density_ = ScreenDensity();
    // In legacy mode the local scale holds the font size: a scale of 20, or of -20 when mirrored,
    // starts at 20.
    StartSize(legacyMode ? std::abs(UIMath::RoundToEven(GetTransform().LocalScale().x)) : defaultFontSize());
    LoadSettings();
    if (legacyMode)
        SetRegion(maxLineWidth_ ? maxLineWidth_ : TextLayout::kNoLimit,
                  maxLineHeight_ ? maxLineHeight_ : TextLayout::kNoLimit);

    // Emptied first, so that a label too small for any text ends with none instead of its former
    // lines.
    processed_.clear();
    lineStarts_.clear();
    if (layoutSize_ < 1) GetTransform().SetLocalScale(engine::kOne);
    if (layoutSize_ >= 1 && TextLayout::regionWidth >= 1 && TextLayout::regionHeight >= 0) {
        if (overflow_ == LabelOverflow::eResizeFreely)
            TextLayout::rectWidth = TextLayout::regionWidth = WidthLimit() > 0 ? WidthLimit() : TextLayout::kNoLimit;
        if (overflow_ == LabelOverflow::eResizeFreely || overflow_ == LabelOverflow::eResizeHeight)
            TextLayout::rectHeight = TextLayout::regionHeight = TextLayout::kNoLimit;
        if (FitText()) TakeSizeOfText(legacyMode);
    }
    // Noted after TakeSizeOfText, which may have changed both.
    lastWidth_ = width_;
    lastHeight_ = height_;
    ClearFonts();
}

void TextWidget::StartSize(int size) {
    bool isLarge = IsHighDefinition() && trueTypeFont();
    // Size 20 is laid out as 40 at a scale of 0.5, so it takes up the same room with finer glyphs.
    layoutSize_ = isLarge ? size * 2 : size;
    startScale_ = scale_ = isLarge ? 0.5f : 1;
    spacingScale_ = IsBitmap() ? FontScale() : 1;
}

/// A bitmap font is laid out in its own size.
float TextWidget::FontScale() const {
    if (!IsBitmap()) return scale_;
    return scale_ * static_cast<float>(fontSize_) / static_cast<float>(std::max(font_->defaultSize(), 1));
}

void TextWidget::UseSize(int size) {
    if (keepCrisp()) {
        layoutSize_ = TextLayout::fontSize = size;
        return;
    }
    // layoutSize_ keeps the first size here, so each part is taken of that: 30 of 40 is 0.75, and
    // with a startScale_ of 0.5 the scale becomes 0.375.
    float part = static_cast<float>(size) / static_cast<float>(layoutSize_);
    scale_ = part * startScale_;
    spacingScale_ = IsBitmap() ? FontScale() : part;
    TextLayout::fontScale = FontScale();
    TextLayout::spacingScale = spacingScale_;
}

/// False where no size was small enough; the text is then as much as fits the smallest.
bool TextWidget::FitText() {
    constexpr int kSmallest = 3, kStep = 2;
    bool shrinks = overflow_ == LabelOverflow::eShrinkContent;
    TextLayout::Ink ink;
    for (int size = layoutSize_;; size -= kStep) {
        UseSize(size);
        TextLayout::Update(false);
        // Starting at 8, the sizes are 8, 6, 4 and 2. The last one is wrapped whatever MayFit
        // says, so that processed_ gets what fits.
        bool isLast = size < kSmallest;
        if ((isLast || TextLayout::MayFit(ink)) && (WrapLines() || !shrinks)) return true;
        if (isLast) return false;
        if (!ink.isKnown && !keepCrisp()) ink = TextLayout::MeasureInk(printed_);
    }
}

bool TextWidget::WrapLines() {
    bool cutsWithDots = overflowEllipsis_ && overflow_ == LabelOverflow::eClampContent;
    bool fits = TextLayout::WrapText(printed_, {.keepCharCount = KeepsCharCount(), .useEllipsis = cutsWithDots});
    processed_ = TextLayout::wrappedText;
    lineStarts_ = TextLayout::lineStarts;
    TextLayout::EndLinesAtSpaces(processed_, lineStarts_);
    return fits;
}

Vector2 TextWidget::NaturalSize(int minWidth, int minHeight) const {
    return {static_cast<float>(Even(std::max(UIMath::RoundToEven(size_.x), minWidth))),
            static_cast<float>(Even(std::max(UIMath::RoundToEven(size_.y), minHeight)))};
}

void TextWidget::TakeSizeOfText(bool legacyMode) {
    UseLines();
    size_ = TextLayout::widthOfLine ? Vector2{*TextLayout::widthOfLine, TextLayout::finalLineHeight}
                                    : TextLayout::CalculatePrintedSize(processed_);
    auto grow = [](float text, int smallest, float part) {
        // A text 60 wide in a draw region that covers half the widget needs a widget 120 wide. A
        // part of 0 can't be divided by and counts as 1.
        int size = std::max(UIMath::RoundToEven(text), smallest);
        return Even(part == 1 || part == 0 ? size : UIMath::RoundToEven(static_cast<float>(size) / part));
    };
    int width = width_, height = height_;
    if (overflow_ == LabelOverflow::eResizeFreely) width = grow(size_.x, GetMinWidth(), drawRegion_.z - drawRegion_.x);
    if (overflow_ == LabelOverflow::eResizeFreely || overflow_ == LabelOverflow::eResizeHeight)
        height = grow(size_.y, GetMinHeight(), drawRegion_.w - drawRegion_.y);
    if (TakeSize(width, height)) onChange();
    if (legacyMode) {
        SetWidth(UIMath::RoundToEven(size_.x));
        SetHeight(UIMath::RoundToEven(size_.y));
        GetTransform().SetLocalScale(engine::kOne);
    }
}

void TextWidget::MakePixelPerfect() {
    if (!isValid()) return UIWidget::MakePixelPerfect();
    engine::Transform& transform = GetTransform();
    transform.SetLocalPosition(UITools::Round(transform.LocalPosition()));
    transform.SetLocalScale(engine::kOne);
    if (overflow_ == LabelOverflow::eResizeFreely) return AssumeNaturalSize();
    int width = width_, height = height_;
    LabelOverflow overflow = overflow_;
    if (overflow != LabelOverflow::eResizeHeight) width_ = kPlenty;
    height_ = kPlenty;
    // In this mode TakeSizeOfText doesn't grow the widget, so the text is measured in plenty of
    // room; the real mode comes back before the result is taken.
    overflow_ = LabelOverflow::eShrinkContent;
    ProcessText();
    overflow_ = overflow;
    Vector2 natural = NaturalSize(GetMinWidth(), GetMinHeight());
    // A widget 100 wide stays 100 for a text of 80 and becomes 140 for one of 140.
    TakeSize(std::max(width, static_cast<int>(natural.x)), std::max(height, static_cast<int>(natural.y)));
    MarkAsChanged();
}

void TextWidget::AssumeNaturalSize() {
    if (!isValid()) return;
    width_ = height_ = kPlenty;
    ProcessText();
    // No minimum counts here, so the widget may also become smaller.
    Vector2 natural = NaturalSize(0, 0);
    TakeSize(static_cast<int>(natural.x), static_cast<int>(natural.y));
    MarkAsChanged();
}

void TextWidget::AdoptScaleAsSize() {
    // Runs while the old limits are still set, since they bound this layout and are cleared below.
    if (isValid()) LayOut(true);
    if (shrinkToFit_) {
        SetOverflowMethod(LabelOverflow::eShrinkContent);
        maxLineCount_ = 0;
    }
    if (maxLineWidth_ != 0) {
        SetWidth(maxLineWidth_);
        SetOverflowMethod(maxLineCount_ > 0 ? LabelOverflow::eResizeHeight : LabelOverflow::eShrinkContent);
    } else {
        SetOverflowMethod(LabelOverflow::eResizeFreely);
    }
    if (maxLineHeight_ != 0) SetHeight(maxLineHeight_);
    if (font_) {
        SetHeight(std::max(height_, font_->defaultSize()));
        SetFontSize(font_->defaultSize());
    }
    // With the limits gone, a second call would end in eResizeFreely, so this must run once per
    // label.
    maxLineWidth_ = maxLineHeight_ = 0;
    shrinkToFit_ = false;
    UITools::UpdateWidgetCollider(GetNode());
}

}  // namespace ui
