/*
 * Exposes the text label to scripts under one class. Simple properties and calls forward straight
 * to the label found by find id and index. The functions above BindLabel cover the cases where a
 * plain forward will not do: text that needs its line ends turned, strings that change between
 * UTF-8 and UTF-16, and link lookups where an empty answer has to become no value. Setting text is
 * also the one call that copes with a label that is not there.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "client/events/SharedValues.h"
#include "core/questions/TemplateProxy.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "ui/label/UILabel.h"

namespace bindings {

namespace {

using TextLabel = Component<ui::UILabel>;

/// Scripts write line ends as a backslash and an n.
void SetLabelText(int findId, int index, std::string text) {
    // Find gives a pointer that may be null, where the other functions here use At and work on a
    // reference.
    ui::UILabel* label = TextLabel::Find(findId, index);
    if (!label) {
        // The error is logged only while the instance still has a binder, which means the index is
        // wrong. Text sent to an instance without one is dropped silently. For find id 12 and
        // index 3 the message ends in 12 3.
        if (core::Ask<core::TemplateProxy>().HasBinder(findId))
            engine::Log::Error("找不到Label " + std::to_string(findId) + " " + std::to_string(index));
        return;
    }
    // The text came by value, so replacing parts of it leaves the caller's string alone.
    constexpr std::string_view written = client::SharedValues::EscapedNewLine;
    // The search goes on one past the new line end, so what was just written is not looked at
    // again. With a, backslash, n, b the match is at 1; the text shrinks from four characters to
    // three and the next search starts at 2, on the b. A label without supportEncoding fails the
    // test on the first pass and keeps the text as written.
    for (auto at = text.find(written); label->supportEncoding() && at != text.npos; at = text.find(written, at + 1))
        text.replace(at, written.size(), "\n");
    label->SetText(text);
}

// The label's text is converted to UTF-8 on its way out, as in GetPrintedText, which is why these
// two are not bound with Call.
std::string GetProcessedText(int findId, int index) {
    return engine::ToUtf8(TextLabel::At(findId, index).processedText());
}

std::string GetPrintedText(int findId, int index) {
    return engine::ToUtf8(TextLabel::At(findId, index).printedText());
}

// Text goes the other way here, from UTF-8 to UTF-16. The offset comes back as the label gives it
// and is not turned into a count of bytes.
int CalculateOffsetToFit(int findId, int index, const std::string& text) {
    return TextLabel::At(findId, index).CalculateOffsetToFit(engine::ToUtf16(text));
}

// Text is converted on the way in and again on the way out, but start and length are passed on
// unchanged, next to the UTF-16 text. A character such as 中 takes three bytes in UTF-8 and one
// unit in UTF-16, so positions counted in bytes would not fit.
std::string SubstringCalculateOffset(int findId, int index, const std::string& text, int start, int length) {
    ui::UILabel& label = TextLabel::At(findId, index);
    return engine::ToUtf8(label.SubstringCalculateOffset(engine::ToUtf16(text), start, length));
}

/// Scripts get no text, only whether it fits.
bool WrapText(int findId, int index, const std::string& text, std::string wrapped, int height) {
    // The second string is this function's own copy, so whatever Wrap puts there ends with the
    // call and only the bool gets out.
    return TextLabel::At(findId, index).Wrap(text, wrapped, height);
}

/// There is no link where the address is empty.
std::optional<std::string> LinkOrNil(std::string address) {
    // An empty string gives an empty optional, so scripts can test for a link without comparing
    // strings; other text is passed through unchanged.
    if (address.empty()) return {};
    return address;
}

// Three coordinates go to the Vec3 lookup, and the two of GetUrlAtLocalPoint to the Vec2 one.
std::optional<std::string> GetUrlAtPoint(int findId, int index, float x, float y, float z) {
    return LinkOrNil(TextLabel::At(findId, index).GetUrlAtPositionVec3({x, y, z}));
}

std::optional<std::string> GetUrlAtLocalPoint(int findId, int index, float x, float y) {
    return LinkOrNil(TextLabel::At(findId, index).GetUrlAtPositionVec2({x, y}));
}

std::optional<std::string> GetUrlAtCharacter(int findId, int index, int character) {
    return LinkOrNil(TextLabel::At(findId, index).GetUrlAtCharacterIndex(character));
}

}  // namespace

void BindLabel(script::Binder& binder) {
    using ui::UILabel;
    using Label = Component<UILabel>;
    auto c = binder.cls<Label>("luaBridge.UIBridge.UILabelBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("finalFontSize", Label::Call<&UILabel::finalFontSize>);
    c.fn("GetIsAnchoredHorizontally", Label::Call<&UILabel::GetIsAnchoredHorizontally>);
    c.fn("GetIsAnchoredVertically", Label::Call<&UILabel::GetIsAnchoredVertically>);
    // Reading is a plain forward, but writing must go through SetLabelText; bound to
    // UILabel::SetText, scripts would see their written line ends as two characters.
    c.fn("text", Label::Call<&UILabel::text>).fn("textSet", &SetLabelText);
    c.fn("defaultFontSize", Label::Call<&UILabel::defaultFontSize>);
    c.fn("fontSize", Label::Call<&UILabel::fontSize>).fn("fontSizeSet", Label::Call<&UILabel::SetFontSize>);
    c.fn("applyGradient", Label::Call<&UILabel::applyGradient>)
        .fn("applyGradientSet", Label::Call<&UILabel::SetApplyGradient>);
    c.fn("gradientTop", Label::Call<&UILabel::gradientTop>).fn("gradientTopSet", Label::Call<&UILabel::SetGradientTop>);
    c.fn("gradientBottom", Label::Call<&UILabel::gradientBottom>)
        .fn("gradientBottomSet", Label::Call<&UILabel::SetGradientBottom>);
    c.fn("spacingX", Label::Call<&UILabel::spacingX>).fn("spacingXSet", Label::Call<&UILabel::SetSpacingX>);
    c.fn("spacingY", Label::Call<&UILabel::spacingY>).fn("spacingYSet", Label::Call<&UILabel::SetSpacingY>);
    c.fn("useFloatSpacing", Label::Call<&UILabel::useFloatSpacing>)
        .fn("useFloatSpacingSet", Label::Call<&UILabel::SetUseFloatSpacing>);
    c.fn("floatSpacingX", Label::Call<&UILabel::floatSpacingX>)
        .fn("floatSpacingXSet", Label::Call<&UILabel::SetFloatSpacingX>);
    c.fn("floatSpacingY", Label::Call<&UILabel::floatSpacingY>)
        .fn("floatSpacingYSet", Label::Call<&UILabel::SetFloatSpacingY>);
    // The two effective spacings can only be read; the entries that write are those for the plain
    // and the float spacing.
    c.fn("effectiveSpacingY", Label::Call<&UILabel::effectiveSpacingY>);
    c.fn("effectiveSpacingX", Label::Call<&UILabel::effectiveSpacingX>);
    c.fn("overflowEllipsis", Label::Call<&UILabel::overflowEllipsis>)
        .fn("overflowEllipsisSet", Label::Call<&UILabel::SetOverflowEllipsis>);
    c.fn("overflowWidth", Label::Call<&UILabel::overflowWidth>)
        .fn("overflowWidthSet", Label::Call<&UILabel::SetOverflowWidth>);
    c.fn("supportEncoding", Label::Call<&UILabel::supportEncoding>)
        .fn("supportEncodingSet", Label::Call<&UILabel::SetSupportEncoding>);
    c.fn("multiLine", Label::Call<&UILabel::multiLine>).fn("multiLineSet", Label::Call<&UILabel::SetMultiLine>);
    c.fn("GetLocalCorners", Label::Call<&UILabel::GetLocalCorners>);
    c.fn("GetWorldCorners", Label::Call<&UILabel::GetWorldCorners>);
    c.fn("GetDrawingDimensions", Label::Call<&UILabel::GetDrawingDimensions>);
    c.fn("maxLineCount", Label::Call<&UILabel::maxLineCount>)
        .fn("maxLineCountSet", Label::Call<&UILabel::SetMaxLineCount>);
    c.fn("effectColor", Label::Call<&UILabel::effectColor>).fn("effectColorSet", Label::Call<&UILabel::SetEffectColor>);
    c.fn("effectDistance", Label::Call<&UILabel::effectDistance>)
        .fn("effectDistanceSet", Label::Call<&UILabel::SetEffectDistance>);
    c.fn("quadsPerCharacter", Label::Call<&UILabel::quadsPerCharacter>);
    c.fn("processedText", &GetProcessedText);
    c.fn("printedSize", Label::Call<&UILabel::printedSize>);
    c.fn("GetLocalSize", Label::Call<&UILabel::GetLocalSize>);
    c.fn("printedText", &GetPrintedText);
    c.fn("MarkAsChanged", Label::Call<&UILabel::MarkAsChanged>);
    c.fn("MakePixelPerfect", Label::Call<&UILabel::MakePixelPerfect>);
    c.fn("AssumeNaturalSize", Label::Call<&UILabel::AssumeNaturalSize>);
    // The C++ methods carry the vector type in their names, so each is a single method that Call
    // can take without choosing an overload.
    c.fn("GetCharacterIndexAtPositionVec3", Label::Call<&UILabel::GetCharacterIndexAtPositionVec3>);
    c.fn("GetCharacterIndexAtPositionVec2", Label::Call<&UILabel::GetCharacterIndexAtPositionVec2>);
    c.fn("OnHover", Label::Call<&UILabel::OnHover>);
    c.fn("GetUrlAtPositionVec3", &GetUrlAtPoint);
    c.fn("GetUrlAtPositionVec2", &GetUrlAtLocalPoint);
    c.fn("GetUrlAtCharacterIndex", &GetUrlAtCharacter);
    c.fn("CalculateOffsetToFit", &CalculateOffsetToFit);
    c.fn("SubstringCalculateOffset", &SubstringCalculateOffset);
    // Two script names for one method: this one and the next both run SetCurrentPercent, so they
    // take the same range of values.
    c.fn("SetCurrentProgress", Label::Call<&UILabel::SetCurrentPercent>);
    c.fn("SetCurrentPercent", Label::Call<&UILabel::SetCurrentPercent>);
    // SetCurrentSelection takes no argument, so the number that scripts pass is dropped here.
    c.fn("SetCurrentSelection",
         [](int findId, int index, int /*unused*/) { Label::At(findId, index).SetCurrentSelection(); });
    c.fn("Wrap", &WrapText, 1000000);
    // Despite its script name this runs UpdateLayoutSettings and takes that method's arguments.
    c.fn("UpdateUIText", Label::Call<&UILabel::UpdateLayoutSettings>);
    c.fn("SetAlignment", Label::Call<&UILabel::SetAlignment>);
    c.fn("SetGray", Label::Call<&UILabel::SetGray>);
    c.fn("overflowMethod", Label::Call<&UILabel::overflowMethod>)
        .fn("overflowMethodSet", Label::Call<&UILabel::SetOverflowMethod>);
    c.fn("effectStyle", Label::Call<&UILabel::effectStyle>).fn("effectStyleSet", Label::Call<&UILabel::SetEffectStyle>);
}

}  // namespace bindings
