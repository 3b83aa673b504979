#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/text/Font.h"
#include "ui/text/TextLayout.h"
#include "ui/widget/UIWidget.h"

namespace ui {

class UIFont;

/// What all labels share: the text, its font, and how it fits its rectangle.
///
/// Texts may hold codes in brackets for colours, styles and links, see MarkupCode. They are UTF-8, but every index
/// counts UTF-16 units of `processedText`, which has line ends in place of some spaces and else the same length.
///
/// A text is laid out when it is set, or else when somebody asks for the result. Setters do nothing for a value that
/// is already there. Main thread only.
class TextWidget : public UIWidget {
    ENGINE_TYPE(TextWidget);

public:
    /// Shrunk texts are drawn in the very size that the screen shows.
    KeepCrispMode keepCrispWhenShrunk = KeepCrispMode::eOnDesktop;

    // ---- Text ----

    const std::string& text() const { return text_; }
    virtual void SetText(const std::string& text);
    /// Show what a progress bar or a popup list tells right now, see CurrentValue.
    void SetCurrentProgress();
    void SetCurrentPercent();
    void SetCurrentSelection();
    /// As it is printed, codes included, before lines are broken.
    const std::u16string& printedText();
    /// With its lines, and only as much as fits.
    const std::u16string& processedText();
    engine::Vector2 printedSize();

    // ---- Font ----

    bool isValid() const { return font_ || trueTypeFont_; }
    UIFont* bitmapFont() const;
    void SetBitmapFont(UIFont* font);
    /// Also the one that a UIFont stands for.
    engine::Font* trueTypeFont() const;
    void SetTrueTypeFont(engine::Font* font);
    engine::Object* ambigiousFont() const;
    void SetAmbigiousFont(engine::Object* font);
    int fontSize() const { return fontSize_; }
    void SetFontSize(int size);
    engine::FontStyle fontStyle() const { return fontStyle_; }
    void SetFontStyle(engine::FontStyle style) { Change(fontStyle_, style, kRefresh); }
    /// Of a bitmap font, its own.
    int defaultFontSize() const;
    /// After shrinking.
    int finalFontSize() const;
    /// `name` is a field that holds a font; -1 for any but "mTrueTypeFont".
    int GetFontSize(const std::string& name) const { return name == "mTrueTypeFont" ? fontSize_ : -1; }
    bool keepCrisp() const { return keepCrispWhenShrunk == KeepCrispMode::eAlways && trueTypeFont(); }

    // ---- Layout ----

    TextAlignment alignment() const { return alignment_; }
    void SetAlignment(TextAlignment alignment) { Change(alignment_, alignment, kRefresh); }
    LabelOverflow overflowMethod() const { return overflow_; }
    void SetOverflowMethod(LabelOverflow method) { Change(overflow_, method, kProcess); }
    bool overflowEllipsis() const { return overflowEllipsis_; }
    void SetOverflowEllipsis(bool on) { Change(overflowEllipsis_, on, kRebuild); }
    bool multiLine() const { return maxLineCount_ != 1; }
    void SetMultiLine(bool on);
    int maxLineCount() const { return maxLineCount_; }
    void SetMaxLineCount(int count);
    int spacingX() const { return spacingX_; }
    void SetSpacingX(int spacing) { Change(spacingX_, spacing, kRebuild); }
    int spacingY() const { return spacingY_; }
    void SetSpacingY(int spacing) { Change(spacingY_, spacing, kRebuild); }
    bool useFloatSpacing() const { return useFloatSpacing_; }
    void SetUseFloatSpacing(bool on) { Change(useFloatSpacing_, on, kProcess); }
    float floatSpacingX() const { return floatSpacingX_; }
    void SetFloatSpacingX(float spacing) { Change(floatSpacingX_, spacing, kRebuild); }
    float floatSpacingY() const { return floatSpacingY_; }
    void SetFloatSpacingY(float spacing) { Change(floatSpacingY_, spacing, kRebuild); }
    float effectiveSpacingX() const { return useFloatSpacing_ ? floatSpacingX_ : static_cast<float>(spacingX_); }
    float effectiveSpacingY() const { return useFloatSpacing_ ? floatSpacingY_ : static_cast<float>(spacingY_); }
    bool supportEncoding() const { return encoding_; }
    void SetSupportEncoding(bool on) { Change(encoding_, on, kProcess); }
    SymbolStyle symbolStyle() const { return symbols_; }
    void SetSymbolStyle(SymbolStyle style) { Change(symbols_, style, kProcess); }

    bool shouldBeProcessed() const { return stale_; }
    void SetShouldBeProcessed(bool stale);
    /// Lays the text out now.
    void ProcessText();
    /// Makes the rectangle as large as the text.
    void AssumeNaturalSize();
    void MakePixelPerfect() override;
    void AdoptScaleAsSize() override;

    /// Prepares TextLayout for this label. Whoever calls it clears the layout's fonts when done.
    void UpdateLayoutSettings();
    /// Moves what the layout printed from the first line's start to where the pivot wants it.
    engine::Vector2 ApplyPivotOffset(std::vector<engine::Vector3>& verts, std::size_t start) const;

    // ---- Places in the text ----

    /// `precise` finds the character below the point, or -1; else the nearest place for a caret.
    int GetCharacterIndexAtPositionVec3(engine::Vector3 worldPos, bool precise);
    int GetCharacterIndexAtPositionVec2(engine::Vector2 localPos, bool precise);
    /// Where an arrow, Home or End takes a caret.
    int GetCharacterIndexForKey(int currentIndex, int key);
    /// Empty where there is no link.
    std::string GetUrlAtPositionVec3(engine::Vector3 worldPos);
    std::string GetUrlAtPositionVec2(engine::Vector2 localPos);
    std::string GetUrlAtCharacterIndex(int index);

    // ---- For text fields ----

    /// Fills the geometries with a caret at `end` and with what is selected. Either may be null.
    void BuildInputOverlay(int start, int end, UIGeometry* caret, UIGeometry* highlight, engine::Color caretColor,
                           engine::Color highlightColor);
    /// Breaks any text as this label would. False where it doesn't fit the height.
    bool Wrap(const std::string& text, std::string& finalText, int height = TextLayout::kNoLimit);
    /// The same for all of a text, where the label shows a part of it. In a label for one line it has one.
    std::string BreakLines(const std::string& text);
    /// Where the lines of a text start that may be longer than the label.
    std::vector<int> FindLines(std::u16string_view text);
    int LinesInView();
    /// From where on the end of the text fits into one line.
    int CalculateOffsetToFit(std::u16string_view text);
    /// Codes are kept and don't count.
    std::u16string SubstringCalculateOffset(std::u16string_view text, int start, int length);

    // ---- As a widget ----

    bool GetIsAnchoredHorizontally() const override;
    bool GetIsAnchoredVertically() const override;
    FourPoints GetLocalCorners() const override;
    FourPoints GetWorldCorners() const override;
    FourPoints GetSides(engine::Transform* relativeTo) const override;
    engine::Vector2 GetLocalSize() const override;
    engine::Vector4 GetDrawingDimensions() const override;
    engine::Material* material() const override;
    engine::Texture* mainTexture() const override;
    engine::Texture* alphaTexture() const override;
    bool ShowsGlyphs() const override { return trueTypeFont() != nullptr; }
    void MarkAsChanged() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool paused) override;

protected:
    /// One of the two.
    engine::Handle<engine::Font> trueTypeFont_;
    engine::Handle<UIFont> font_;
    std::string text_;
    int fontSize_ = 16;  ///< 0 to 256
    engine::FontStyle fontStyle_ = engine::FontStyle::Normal;
    TextAlignment alignment_ = TextAlignment::eA_Automatic;  ///< as the pivot lies
    bool encoding_ = true;                                   ///< codes in brackets count
    int maxLineCount_ = 0;                                   ///< 0 without a limit
    SymbolStyle symbols_ = SymbolStyle::eNormal;
    LabelOverflow overflow_ = LabelOverflow::eShrinkContent;
    int spacingX_ = 0, spacingY_ = 0;  ///< pixels
    bool useFloatSpacing_ = false;     ///< these in their place
    float floatSpacingX_ = 0, floatSpacingY_ = 0;
    bool overflowEllipsis_ = false;  ///< "..." ends a text that is cut

    /// Of an older form of stored labels, converted at the start.
    bool shrinkToFit_ = false, multiline_ = true;
    int maxLineWidth_ = 0, maxLineHeight_ = 0;
    float lineWidth_ = 0;

    enum Effect {
        kProcess,  ///< laid out anew when somebody asks
        kRebuild,  ///< the same, and the widget is drawn anew
        kRefresh   ///< laid out anew now
    };
    template <class T>
    bool Change(T& field, const T& value, Effect effect) {
        if (field == value) return false;
        field = value;
        Apply(effect);
        return true;
    }
    void Apply(Effect effect);

    /// Writes the label's settings to the layout, but for the size that fits.
    virtual void LoadSettings();
    /// Texts are laid out at twice their size and drawn at half of it.
    virtual bool IsHighDefinition() const { return false; }
    /// Line ends take the place of spaces, so that every index stays what it was. Off, there may be more of them.
    virtual bool KeepsCharCount() const { return true; }
    /// How wide a text gets that resizes its label.
    virtual int WidthLimit() const { return 0; }
    /// What codes and cases make of `text_`.
    virtual void MakePrintedText(std::u16string& printed) const;
    /// The colour for the layout, with the colours of the texture in mind.
    engine::Color Tint(engine::Color color) const;
    /// Lets the layout know this label's lines. For work on `processedText`.
    void UseLines();
    static void ClearFonts();
    bool HasPackedFont() const;

    /// A link of `printedText`, as places in it.
    struct Link {
        std::u16string_view address{};  ///< empty for none
        std::size_t body = 0, end = 0;  ///< what it shows; `end` is npos where the link isn't closed
    };
    /// The one that the character belongs to.
    Link FindLink(int index);

    void OnInitRect() override;
    void OnStartRect() override;
    void ApplyAnchors() override;

    void EnsureProcessed() const;

private:
    void ReloadFont();
    float ScreenDensity() const;
    float PictureScale() const;
    void LayOut(bool legacyMode);
    void StartSize(int size);
    bool IsBitmap() const { return font_ && !trueTypeFont(); }
    float FontScale() const;
    void SetRegion(int width, int height);
    bool FitText();
    void UseSize(int size);
    bool WrapLines();
    void TakeSizeOfText(bool legacyMode);
    engine::Vector2 NaturalSize(int minWidth, int minHeight) const;
    static void OnFontRebuilt(engine::Font* font);
    static void OnFontChanged(const UIFont& font);
    static void OnScreenResized();
    template <class F>
    int AskPositions(bool precise, const F& find);
    /// Of the places that AskPositions has found.
    int FindCaret(engine::Vector2 point);

    static inline std::vector<TextWidget*> s_labels;

    std::u16string printed_, processed_;
    std::vector<int> lineStarts_;  ///< that no line end shows, see TextLayout::lineStarts
    engine::Vector2 size_;         ///< of what is printed
    /// The latest place for a caret, where that is the end of a line and not the start of the next one; else -1.
    int lineEnd_ = -1;
    bool stale_ = true;
    int lastWidth_ = 0, lastHeight_ = 0;
    float density_ = 1;
    int layoutSize_ = 0;  ///< the size in which the text is laid out
    /// From there to the size in which it shows: before it is shrunk, and as it is.
    float startScale_ = 1, scale_ = 1;
    float spacingScale_ = 1;
    static constexpr int kPlenty = 100000;
};

}  // namespace ui
