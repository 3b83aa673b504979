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
    return size + (size & 1);
}

}  // namespace

void TextWidget::EnsureProcessed() const {
    if (stale_) const_cast<TextWidget*>(this)->ProcessText();
}

void TextWidget::ProcessText() {
    if (isValid()) LayOut(false);
}

void TextWidget::LayOut(bool legacyMode) {
    MakePrintedText(printed_);
    stale_ = false;
    mChanged = true;
    density_ = ScreenDensity();
    StartSize(legacyMode ? std::abs(UIMath::RoundToInt(GetTransform().LocalScale().x)) : defaultFontSize());
    LoadSettings();
    if (legacyMode)
        SetRegion(mMaxLineWidth ? mMaxLineWidth : TextLayout::kNoLimit,
                  mMaxLineHeight ? mMaxLineHeight : TextLayout::kNoLimit);

    processed_.clear();
    lineStarts_.clear();
    if (layoutSize_ < 1) GetTransform().SetLocalScale(engine::kOne);
    if (layoutSize_ >= 1 && TextLayout::regionWidth >= 1 && TextLayout::regionHeight >= 0) {
        if (mOverflow == LabelOverflow::eResizeFreely)
            TextLayout::rectWidth = TextLayout::regionWidth = WidthLimit() > 0 ? WidthLimit() : TextLayout::kNoLimit;
        if (mOverflow == LabelOverflow::eResizeFreely || mOverflow == LabelOverflow::eResizeHeight)
            TextLayout::rectHeight = TextLayout::regionHeight = TextLayout::kNoLimit;
        if (FitText()) TakeSizeOfText(legacyMode);
    }
    lastWidth_ = mWidth;
    lastHeight_ = mHeight;
    ClearFonts();
}

void TextWidget::StartSize(int size) {
    bool isLarge = IsHighDefinition() && trueTypeFont();
    layoutSize_ = isLarge ? size * 2 : size;
    startScale_ = scale_ = isLarge ? 0.5f : 1;
    spacingScale_ = IsBitmap() ? FontScale() : 1;
}

/// A bitmap font is laid out in its own size.
float TextWidget::FontScale() const {
    if (!IsBitmap()) return scale_;
    return scale_ * static_cast<float>(mFontSize) / static_cast<float>(std::max(mFont->defaultSize(), 1));
}

void TextWidget::UseSize(int size) {
    if (keepCrisp()) {
        layoutSize_ = TextLayout::fontSize = size;
        return;
    }
    float part = static_cast<float>(size) / static_cast<float>(layoutSize_);
    scale_ = part * startScale_;
    spacingScale_ = IsBitmap() ? FontScale() : part;
    TextLayout::fontScale = FontScale();
    TextLayout::spacingScale = spacingScale_;
}

/// False where no size was small enough; the text is then as much as fits the smallest.
bool TextWidget::FitText() {
    constexpr int kSmallest = 3, kStep = 2;
    bool shrinks = mOverflow == LabelOverflow::eShrinkContent;
    TextLayout::Ink ink;
    for (int size = layoutSize_;; size -= kStep) {
        UseSize(size);
        TextLayout::Update(false);
        bool isLast = size < kSmallest;
        if ((isLast || TextLayout::MayFit(ink)) && (WrapLines() || !shrinks)) return true;
        if (isLast) return false;
        if (!ink.isKnown && !keepCrisp()) ink = TextLayout::MeasureInk(printed_);
    }
}

bool TextWidget::WrapLines() {
    bool cutsWithDots = mOverflowEllipsis && mOverflow == LabelOverflow::eClampContent;
    bool fits = TextLayout::WrapText(printed_, {.keepCharCount = KeepsCharCount(), .useEllipsis = cutsWithDots});
    processed_ = TextLayout::wrappedText;
    lineStarts_ = TextLayout::lineStarts;
    TextLayout::EndLinesAtSpaces(processed_, lineStarts_);
    return fits;
}

Vector2 TextWidget::NaturalSize(int minWidth, int minHeight) const {
    return {static_cast<float>(Even(std::max(UIMath::RoundToInt(size_.x), minWidth))),
            static_cast<float>(Even(std::max(UIMath::RoundToInt(size_.y), minHeight)))};
}

void TextWidget::TakeSizeOfText(bool legacyMode) {
    UseLines();
    size_ = TextLayout::CalculatePrintedSize(processed_);
    auto grow = [](float text, int smallest, float part) {
        int size = std::max(UIMath::RoundToInt(text), smallest);
        return Even(part == 1 || part == 0 ? size : UIMath::RoundToInt(static_cast<float>(size) / part));
    };
    int width = mWidth, height = mHeight;
    if (mOverflow == LabelOverflow::eResizeFreely) width = grow(size_.x, GetMinWidth(), mDrawRegion.z - mDrawRegion.x);
    if (mOverflow == LabelOverflow::eResizeFreely || mOverflow == LabelOverflow::eResizeHeight)
        height = grow(size_.y, GetMinHeight(), mDrawRegion.w - mDrawRegion.y);
    if (width != mWidth || height != mHeight) {
        mWidth = width;
        mHeight = height;
        onChange();
    }
    if (legacyMode) {
        SetWidth(UIMath::RoundToInt(size_.x));
        SetHeight(UIMath::RoundToInt(size_.y));
        GetTransform().SetLocalScale(engine::kOne);
    }
}

void TextWidget::MakePixelPerfect() {
    if (!isValid()) return UIWidget::MakePixelPerfect();
    engine::Transform& transform = GetTransform();
    transform.SetLocalPosition(UITools::Round(transform.LocalPosition()));
    transform.SetLocalScale(engine::kOne);
    if (mOverflow == LabelOverflow::eResizeFreely) return AssumeNaturalSize();
    int width = mWidth, height = mHeight;
    LabelOverflow overflow = mOverflow;
    if (overflow != LabelOverflow::eResizeHeight) mWidth = kPlenty;
    mHeight = kPlenty;
    mOverflow = LabelOverflow::eShrinkContent;
    ProcessText();
    mOverflow = overflow;
    Vector2 natural = NaturalSize(GetMinWidth(), GetMinHeight());
    mWidth = std::max(width, static_cast<int>(natural.x));
    mHeight = std::max(height, static_cast<int>(natural.y));
    MarkAsChanged();
}

void TextWidget::AssumeNaturalSize() {
    if (!isValid()) return;
    mWidth = mHeight = kPlenty;
    ProcessText();
    Vector2 natural = NaturalSize(0, 0);
    mWidth = static_cast<int>(natural.x);
    mHeight = static_cast<int>(natural.y);
    MarkAsChanged();
}

void TextWidget::AdoptScaleAsSize() {
    if (isValid()) LayOut(true);
    if (mShrinkToFit) {
        SetOverflowMethod(LabelOverflow::eShrinkContent);
        mMaxLineCount = 0;
    }
    if (mMaxLineWidth != 0) {
        SetWidth(mMaxLineWidth);
        SetOverflowMethod(mMaxLineCount > 0 ? LabelOverflow::eResizeHeight : LabelOverflow::eShrinkContent);
    } else {
        SetOverflowMethod(LabelOverflow::eResizeFreely);
    }
    if (mMaxLineHeight != 0) SetHeight(mMaxLineHeight);
    if (mFont) {
        SetHeight(std::max(mHeight, mFont->defaultSize()));
        SetFontSize(mFont->defaultSize());
    }
    mMaxLineWidth = mMaxLineHeight = 0;
    mShrinkToFit = false;
    UITools::UpdateWidgetCollider(GetNode());
}

}  // namespace ui
