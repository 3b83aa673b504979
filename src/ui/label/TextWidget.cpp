/*
 * Keeps a label's text, font and settings, and hands them to TextLayout, whose state is static and
 * therefore shared by all labels. Changes mark the layout stale; ProcessText then runs at once, or
 * later when a size, corner or processed text is asked for. For work with the layout,
 * UpdateLayoutSettings first brings this label's results up to date, then LoadSettings copies them
 * over, and ClearFonts ends the work. Enabled labels also stand in a static list, through which
 * changes of fonts and of the screen's size reach them.
 */
#include "ui/label/TextWidget.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Material.h"
#include "engine/objects/Value.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "ui/base/UIConfig.h"
#include "ui/event/UITools.h"
#include "ui/font/UIFont.h"
#include "ui/input/UICamera.h"
#include "ui/label/CurrentValue.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"

namespace ui {

using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(TextWidget, UIWidget, "Tessark.CommonSystem.UICommon.UI.TextWidget") {
    type.Stored("keepCrispWhenShrunk", &TextWidget::keepCrispWhenShrunk)
        .Stored("mTrueTypeFont", &TextWidget::trueTypeFont_)
        .Stored("mFont", &TextWidget::font_)
        .Stored("mText", &TextWidget::text_, &TextWidget::text, &TextWidget::SetText)
        .Stored("mFontSize", &TextWidget::fontSize_, &TextWidget::fontSize, &TextWidget::SetFontSize)
        .Stored("mFontStyle", &TextWidget::fontStyle_, &TextWidget::fontStyle, &TextWidget::SetFontStyle)
        .Stored("mAlignment", &TextWidget::alignment_, &TextWidget::alignment, &TextWidget::SetAlignment)
        .Stored("mEncoding", &TextWidget::encoding_, &TextWidget::supportEncoding, &TextWidget::SetSupportEncoding)
        .Stored("mMaxLineCount", &TextWidget::maxLineCount_, &TextWidget::maxLineCount, &TextWidget::SetMaxLineCount)
        .Stored("mSymbols", &TextWidget::symbols_, &TextWidget::symbolStyle, &TextWidget::SetSymbolStyle)
        .Stored("mOverflow", &TextWidget::overflow_, &TextWidget::overflowMethod, &TextWidget::SetOverflowMethod)
        .Stored("mSpacingX", &TextWidget::spacingX_, &TextWidget::spacingX, &TextWidget::SetSpacingX)
        .Stored("mSpacingY", &TextWidget::spacingY_, &TextWidget::spacingY, &TextWidget::SetSpacingY)
        .Stored("mUseFloatSpacing", &TextWidget::useFloatSpacing_, &TextWidget::useFloatSpacing,
                &TextWidget::SetUseFloatSpacing)
        .Stored("mFloatSpacingX", &TextWidget::floatSpacingX_, &TextWidget::floatSpacingX,
                &TextWidget::SetFloatSpacingX)
        .Stored("mFloatSpacingY", &TextWidget::floatSpacingY_, &TextWidget::floatSpacingY,
                &TextWidget::SetFloatSpacingY)
        .Stored("mOverflowEllipsis", &TextWidget::overflowEllipsis_, &TextWidget::overflowEllipsis,
                &TextWidget::SetOverflowEllipsis)
        .Stored("mShrinkToFit", &TextWidget::shrinkToFit_)
        .Stored("mMultiline", &TextWidget::multiline_)
        .Stored("mMaxLineWidth", &TextWidget::maxLineWidth_)
        .Stored("mMaxLineHeight", &TextWidget::maxLineHeight_)
        .Stored("mLineWidth", &TextWidget::lineWidth_)
        .Method("SetCurrentProgress", &TextWidget::SetCurrentProgress)
        .Method("SetCurrentPercent", &TextWidget::SetCurrentPercent)
        .Method("SetCurrentSelection", &TextWidget::SetCurrentSelection);
}

// ---- Text and font ----

void TextWidget::Apply(Effect effect) {
    stale_ = true;
    mChanged = true;
    if (effect == kRebuild) MarkAsChanged();
    if (effect == kRefresh) ProcessText();
}

// The order counts: the text is marked stale, then laid out, and the collider comes last because
// the layout may have changed the label's size.
void TextWidget::SetText(const std::string& text) {
    if (text == text_) return;
    text_ = text;
    MarkAsChanged();
    ProcessText();
    if (autoResizeBoxCollider) ResizeCollider();
}

// Where no progress is being told, the label keeps the text it has. The other two do the same.
void TextWidget::SetCurrentProgress() {
    if (auto progress = core::Ask<CurrentValue>().Progress()) SetText(engine::ToText(*progress, 2));
}
void TextWidget::SetCurrentPercent() {
    // A progress of 0.256 becomes 25.6 and shows as "26%".
    if (auto progress = core::Ask<CurrentValue>().Progress())
        SetText(std::to_string(UIMath::RoundToEven(*progress * 100)) + "%");
}
void TextWidget::SetCurrentSelection() {
    if (auto selection = core::Ask<CurrentValue>().Selection()) SetText(*selection);
}

void TextWidget::MakePrintedText(std::u16string& printed) const {
    printed.clear();
    // The loop has no step of its own: NextCharacter has to move `i` past the bytes it reads.
    // Bytes below 0x80 are whole characters in UTF-8 and are copied directly. Characters beyond
    // 0xFFFF take two UTF-16 units, and so two indices.
    for (std::size_t i = 0; i < text_.size();) {
        const auto byte = static_cast<unsigned char>(text_[i]);
        if (byte < 0x80)
            printed += static_cast<char16_t>(byte), ++i;
        else
            engine::AppendCharacter(printed, engine::NextCharacter(text_, i));
    }
}

// Leaves stale_ as it is, so the layout still runs later. Until then each call converts the text
// again, into the same string that earlier callers hold a reference to.
const std::u16string& TextWidget::printedText() {
    if (stale_) MakePrintedText(printed_);
    return printed_;
}

const std::u16string& TextWidget::processedText() {
    // The size is compared too, because the rectangle can change without any setter of this class
    // marking the text stale.
    if (stale_ || width_ != lastWidth_ || height_ != lastHeight_) ProcessText();
    return processed_;
}

Vector2 TextWidget::printedSize() {
    EnsureProcessed();
    return size_;
}

UIFont* TextWidget::bitmapFont() const {
    return font_.Get();
}

void TextWidget::SetBitmapFont(UIFont* font) {
    // Passing null where there is no UIFont returns here and leaves a true type font in place.
    if (font_.Get() == font) return;
    trueTypeFont_ = nullptr;
    font_ = font;
    // Only marks the text stale, whereas SetTrueTypeFont also lays it out at once.
    ReloadFont();
}

void TextWidget::ReloadFont() {
    // The font decides which material and texture the label draws with, so it leaves its panel
    // before it is marked as changed.
    RemoveFromPanel();
    MarkAsChanged();
}

void TextWidget::OnFontChanged(const UIFont& font) {
    // Walks a copy, so that the loop holds even if a reload changes the list of labels.
    for (TextWidget* label : std::vector(s_labels))
        if (label->font_ && UIFont::CheckIfRelated(&font, label->font_.Get())) label->ReloadFont();
}

// Null while font_ is set means a bitmap font; IsBitmap relies on that.
engine::Font* TextWidget::trueTypeFont() const {
    if (trueTypeFont_) return trueTypeFont_.Get();
    return font_ ? font_->dynamicFont() : nullptr;
}

void TextWidget::SetTrueTypeFont(engine::Font* font) {
    // With the same font but a UIFont still set, the work goes on, since font_ has to be dropped
    // for the true type font to count.
    if (trueTypeFont_.Get() == font && !font_) return;
    trueTypeFont_ = font;
    font_ = nullptr;
    ReloadFont();
    ProcessText();
}

engine::Object* TextWidget::ambigiousFont() const {
    return font_ ? static_cast<engine::Object*>(font_.Get()) : trueTypeFont_.Get();
}

// Null, or an object that is no font, ends in SetTrueTypeFont with null, which clears both fonts.
void TextWidget::SetAmbigiousFont(engine::Object* font) {
    if (auto* bitmap = dynamic_cast<UIFont*>(font))
        SetBitmapFont(bitmap);
    else
        SetTrueTypeFont(dynamic_cast<engine::Font*>(font));
}

void TextWidget::SetFontSize(int size) {
    Change(fontSize_, std::clamp(size, 0, 256), kRefresh);
}

int TextWidget::defaultFontSize() const {
    // Without any font the answer is 16, whatever fontSize_ says.
    if (trueTypeFont() || !font_) return trueTypeFont() ? fontSize_ : 16;
    return font_->defaultSize();
}

int TextWidget::finalFontSize() const {
    EnsureProcessed();
    // Laid out at 40 and drawn at a scale of 0.5, a text has a final size of 20.
    return UIMath::RoundToEven(static_cast<float>(layoutSize_) * scale_);
}

void TextWidget::SetMultiLine(bool on) {
    // Compares with the present state first, so that switching on what is on already keeps a limit
    // such as 3 instead of lifting it.
    if (on != multiLine()) Change(maxLineCount_, on ? 0 : 1, kProcess);
}

void TextWidget::SetMaxLineCount(int count) {
    // A negative count becomes 0, which means no limit.
    if (Change(maxLineCount_, std::max(count, 0), kProcess) && overflow_ == LabelOverflow::eShrinkContent)
        MakePixelPerfect();
}

void TextWidget::SetShouldBeProcessed(bool stale) {
    stale_ = stale;
    // Clearing the stale flag doesn't take back a change that still has to be drawn.
    mChanged |= stale;
}

bool TextWidget::HasPackedFont() const {
    return font_ && font_->packedFontShader();
}

// ---- Settings for the layout ----

void TextWidget::UpdateLayoutSettings() {
    // Has to come first: LoadSettings and PictureScale read the size and scales that belong to the
    // finished layout. A different density alone is reason enough, as nothing marks the text stale
    // when the screen changes.
    if (stale_ || density_ != ScreenDensity()) ProcessText();
    LoadSettings();
    TextLayout::pictureScale = PictureScale();
    TextLayout::Update(true);
}

float TextWidget::ScreenDensity() const {
    UIRoot* top = keepCrisp() ? root() : nullptr;
    float density = top ? top->pixelSizeAdjustment() : 1;
    return density > 0 ? density : 1;
}

/// A power of 2. Pictures that are a little finer than the screen look best between its pixels.
float TextWidget::PictureScale() const {
    constexpr float kFiner = 1.25f, kLeast = 0.125f, kMost = 4;
    UIRoot* top = root();
    float unit = top ? top->pixelSizeAdjustment() : 1;
    float pixels = scale_ * density_ / (unit > 0 ? unit : 1);  // of the screen, for each of a picture
    int exponent = 0;
    // Finds the smallest power of 2 that is not below pixels * 1.25. For 1 pixel that is 1.25 =
    // 0.625 * 2^1, hence 2. For 1.6 it is 2 = 0.5 * 2^2, already a power, so one is taken off the
    // exponent and it stays 2. For 4 it would be 8, which is cut to 4.
    const bool isPower = std::frexp(pixels * kFiner, &exponent) == 0.5f;
    return std::clamp(std::ldexp(1.0f, exponent - isPower), kLeast, kMost);
}

void TextWidget::LoadSettings() {
    using Layout = TextLayout;
    UIFont* font = font_ ? &font_->Last() : nullptr;
    Layout::dynamicFont = font ? font->mDynamicFont : trueTypeFont_;
    // The layout gets one kind of font at most; a dynamic font takes precedence over the bitmap
    // font it belongs to.
    Layout::bitmapFont = Layout::dynamicFont ? nullptr : font;
    // The size the text was fitted to, which can differ from fontSize_.
    Layout::fontSize = layoutSize_;
    bool drawsBold = UIConfig::s_bNoBoldFont;
    // Without bold fonts each style goes to the layout as Normal, and the flag below is set for
    // exactly Bold.
    Layout::fontStyle = drawsBold ? engine::FontStyle::Normal : fontStyle_;
    Layout::bold = drawsBold && fontStyle_ == engine::FontStyle::Bold;
    Layout::fontScale = FontScale();
    Layout::spacingScale = spacingScale_;
    Layout::pixelDensity = density_;
    SetRegion(width_, height_);
    Layout::encoding = encoding_;
    Layout::symbolStyle = symbols_;
    Layout::maxLines = maxLineCount_;
    Layout::spacingX = effectiveSpacingX();
    Layout::spacingY = effectiveSpacingY();
    Layout::premultiply = font_ && font_->premultipliedAlphaShader();
    Layout::alignment = alignment_;
    if (alignment_ == TextAlignment::eA_Automatic) {
        // A pivot at 0 aligns left, at 1 right, and anything between centres.
        float x = UIMath::GetPivotOffset(pivot_).x;
        Layout::alignment = x == 0   ? TextAlignment::eA_Left
                            : x == 1 ? TextAlignment::eA_Right
                                     : TextAlignment::eA_Center;
    }
}

void TextWidget::SetRegion(int width, int height) {
    auto part = [](int size, float from, float to) {
        // A width of 100 with a region from 0.25 to 1 leaves 75.
        return UIMath::RoundToEven(static_cast<float>(size) * (to - from));
    };
    TextLayout::rectWidth = width;
    TextLayout::rectHeight = height;
    TextLayout::regionWidth = part(width, drawRegion_.x, drawRegion_.z);
    TextLayout::regionHeight = part(height, drawRegion_.y, drawRegion_.w);
}

void TextWidget::ClearFonts() {
    // The layout is static, so its fonts would otherwise outlast this label's work.
    TextLayout::bitmapFont = nullptr;
    TextLayout::dynamicFont = nullptr;
}

void TextWidget::UseLines() {
    // LoadSettings doesn't set these, so work on the processed text needs this call as well.
    TextLayout::lineStarts = lineStarts_;
}

// ---- As a widget ----

bool TextWidget::GetIsAnchoredHorizontally() const {
    // A label that resizes freely takes its width from the text, so it counts as held, as if by
    // anchors.
    return UIWidget::GetIsAnchoredHorizontally() || overflow_ == LabelOverflow::eResizeFreely;
}
bool TextWidget::GetIsAnchoredVertically() const {
    return UIWidget::GetIsAnchoredVertically() || overflow_ == LabelOverflow::eResizeFreely ||
           overflow_ == LabelOverflow::eResizeHeight;
}

FourPoints TextWidget::GetLocalCorners() const {
    // In the resizing modes the layout sets width and height, so it must be done before the base
    // class reads them. The same goes for the four methods below.
    EnsureProcessed();
    return UIWidget::GetLocalCorners();
}
FourPoints TextWidget::GetWorldCorners() const {
    EnsureProcessed();
    return UIWidget::GetWorldCorners();
}
FourPoints TextWidget::GetSides(engine::Transform* relativeTo) const {
    EnsureProcessed();
    return UIWidget::GetSides(relativeTo);
}
Vector2 TextWidget::GetLocalSize() const {
    EnsureProcessed();
    return UIWidget::GetLocalSize();
}
engine::Vector4 TextWidget::GetDrawingDimensions() const {
    EnsureProcessed();
    return UIWidget::GetDrawingDimensions();
}

engine::Material* TextWidget::material() const {
    // The label's own material goes first, then the UIFont's. If that one is null, the true type
    // font isn't tried.
    if (material_) return material_.Get();
    if (font_) return font_->material();
    return trueTypeFont_ ? trueTypeFont_->GetMaterial() : nullptr;
}

engine::Texture* TextWidget::mainTexture() const {
    engine::Texture* texture = nullptr;
    if (font_)
        texture = font_->texture();
    else if (trueTypeFont_)
        texture = trueTypeFont_->MainTexture();
    if (texture && trueTypeFont())
        texture->filterMode = UIConfig::s_bHDLabel ? engine::FilterMode::Bilinear : engine::FilterMode::Point;
    return texture;
}

engine::Texture* TextWidget::alphaTexture() const {
    static const engine::PropertyId kAlphaTexture("_MainTex_Alpha");
    engine::Material* own = font_ ? font_->material() : nullptr;
    return own && own->HasProperty(kAlphaTexture) ? own->GetTexture(kAlphaTexture) : nullptr;
}

engine::Color TextWidget::Tint(engine::Color color) const {
    return font_ && font_->premultipliedAlphaShader() ? UITools::ApplyPMA(color) : color;
}

Vector2 TextWidget::ApplyPivotOffset(std::vector<Vector3>& verts, std::size_t start) const {
    Vector2 pivot = pivotOffset();
    float height = static_cast<float>(height_);
    // The two parts of y add up to size_.y * (1 - pivot.y). A label of 100 by 40 with text 30 high
    // and its pivot in the centre moves by -50 and 20 - 5 = 15. Whole numbers keep the text from
    // landing between units.
    Vector2 offset{std::nearbyint(-static_cast<float>(width_) * pivot.x),
                   std::nearbyint(engine::Lerp(height, 0, pivot.y) + engine::Lerp(size_.y - height, 0, pivot.y))};
    for (std::size_t i = start; i < verts.size(); ++i) verts[i] += Vector3{offset.x, offset.y, 0};
    return offset;
}

void TextWidget::MarkAsChanged() {
    stale_ = true;
    mChanged = true;
    UIWidget::MarkAsChanged();
}

void TextWidget::OnEnable() {
    // Runs once, when the first label is enabled. The listeners are static functions that go
    // through s_labels, so they stay registered while labels come and go.
    [[maybe_unused]] static const bool isListening = [] {
        engine::Font::AddRebuiltListener(&OnFontRebuilt);
        UIFont::WhenChanged.Add(&OnFontChanged);
        UICamera::RegistOnScreenResize(&OnScreenResized);
        return true;
    }();
    UIWidget::OnEnable();
}

void TextWidget::OnInitRect() {
    UIWidget::OnInitRect();
    // OnDisable takes the label out, so it is entered here again; the search keeps it from
    // standing there twice.
    if (std::find(s_labels.begin(), s_labels.end(), this) == s_labels.end()) s_labels.push_back(this);
}

void TextWidget::OnStartRect() {
    UIWidget::OnStartRect();
    // Converts older stored labels. Each old field is reset once it is used, so a later start
    // doesn't overwrite newer settings.
    if (lineWidth_ > 0) {
        maxLineWidth_ = UIMath::RoundToEven(lineWidth_);
        lineWidth_ = 0;
    }
    if (!multiline_) {
        multiline_ = true;
        maxLineCount_ = 1;
    }
    ProcessText();
}

void TextWidget::OnDisable() {
    // The list holds plain pointers, so a label must be gone from it before it can be destroyed.
    std::erase(s_labels, this);
    UIWidget::OnDisable();
}

void TextWidget::OnApplicationPause(bool paused) {
    UIWidget::OnApplicationPause(paused);
    if (!paused && trueTypeFont_) Invalidate(false);
}

void TextWidget::ApplyAnchors() {
    // Anchors that fix the size contradict a label that sizes itself, so its mode becomes
    // shrinking. That replaces the setting itself, and it stays when the anchors go.
    bool heightIsHeld = bottomAnchor && topAnchor && bottomAnchor->HasTarget() && topAnchor->HasTarget();
    if ((overflow_ == LabelOverflow::eResizeHeight && heightIsHeld) ||
        (overflow_ == LabelOverflow::eResizeFreely && isFullyAnchored()))
        overflow_ = LabelOverflow::eShrinkContent;
    UIWidget::ApplyAnchors();
}

/// The pictures of characters may be too coarse now, or too fine.
void TextWidget::OnScreenResized() {
    // Leaves the text's lines alone; UpdateLayoutSettings lays out anew where the density turns
    // out different.
    for (TextWidget* label : s_labels) label->mChanged = true;
}

/// Characters moved in the font's texture, and the cameras are about to draw.
void TextWidget::OnFontRebuilt(engine::Font* font) {
    PanelBase* anyPanel = nullptr;
    for (TextWidget* label : s_labels) {
        // Asks trueTypeFont(), so labels that get this font through a UIFont are found too.
        if (label->trueTypeFont() != font) continue;
        label->mChanged = true;
        if (label->panel) anyPanel = label->panel.Get();
    }
    // Comes after the loop, when all labels concerned are marked, and runs once however many there
    // are. The cast is unchecked: a label's panel has to be a UIPanel.
    if (anyPanel) static_cast<UIPanel*>(anyPanel)->Refresh();
}

}  // namespace ui
