#include <algorithm>

#include "engine/graphics/Texture.h"
#include "engine/host/Input.h"
#include "engine/strings/Utf8.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/field/UIInput.h"
#include "ui/font/UIFont.h"

/// What the field shows: text, caret and selection.
namespace ui {

namespace {
constexpr double kBlinkTime = 0.5;  // seconds
}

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
    if (!isSelected()) UpdateLabel();
}

void UIInput::UpdateLabel() {
    if (!label) return;
    Init();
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
        text.assign(text.size(), hasStar ? u'*' : u'x');
    }
    if (!isSelected()) {
        label->SetAlignment(alignment_);
        return text;
    }
    text.insert(std::min(static_cast<std::size_t>(start_), text.size()), engine::ToUtf16(composition_));
    ScrollToCaret(text);
    if (firstShown_ == 0) return text;
    return label->SubstringCalculateOffset(text, firstShown_, static_cast<int>(text.size()) - firstShown_);
}

/// A text that is too long for its only line shows the part around the caret.
void UIInput::ScrollToCaret(std::u16string_view text) {
    bool scrolls = label->overflowMethod() == LabelOverflow::eClampContent && !label->multiLine();
    int lastPart = scrolls ? label->CalculateOffsetToFit(text) : 0, caret = CaretInView();
    if (lastPart == 0) {
        firstShown_ = 0;
        label->SetAlignment(alignment_);
    } else if (caret < firstShown_ || lastPart < firstShown_) {
        firstShown_ = std::min(caret, lastPart);
        label->SetAlignment(TextAlignment::eA_Left);
    } else if (int first = label->CalculateOffsetToFit(text.substr(0, static_cast<std::size_t>(caret)));
               first > firstShown_) {
        firstShown_ = first;
        label->SetAlignment(TextAlignment::eA_Right);
    }
}

/// Behind what an input method is still working on.
int UIInput::CaretInView() const {
    return end_ + static_cast<int>(engine::ToUtf16(composition_).size());
}

void UIInput::ShowCaret() {
    if (!blank_) {
        blank_ = engine::Create<engine::Texture2D>(2, 2);
        blank_->SetPixels(std::vector<engine::Color32>(4, {255, 255, 255, 255}));
        blank_->Apply();
    }
    int caret = CaretInView() - firstShown_;
    int start = start_ == end_ ? caret : start_ - firstShown_;
    if (start != caret) ShowOverlay(highlight_, "Input Highlight");
    ShowOverlay(caret_, "Input Caret");
    label->BuildInputOverlay(start, caret, &caret_->geometry, highlight_ ? &highlight_->geometry : nullptr, caretColor,
                             selectionColor);
    if (highlight_) highlight_->SetEnabled(highlight_->geometry.hasVertices());
    caret_->GetTransform().SetLocalScale(engine::kOne);
    nextBlink_ = RealTime::time() + kBlinkTime;
    lastAlpha_ = label->finalAlpha;
}

void UIInput::ShowOverlay(engine::Handle<UITexture>& overlay, const char* name) {
    if (!overlay) {
        overlay = UITools::AddWidget<UITexture>(label->GetNode());
        overlay->GetNode().name = name;
        overlay->fillGeometry = false;
        overlay->SetPivot(label->pivot());
        overlay->SetAnchor(&label->GetNode());
    }
    overlay->SetPivot(label->pivot());
    overlay->SetMainTexture(blank_.Get());
    overlay->SetEnabled(true);
    overlay->MarkAsChanged();
}

void UIInput::Cleanup() {
    for (UITexture* overlay : {highlight_.Get(), caret_.Get()})
        if (overlay) overlay->SetEnabled(false);
    engine::DestroyImmediate(blank_);
}

void UIInput::Blink() {
    if (!caret_ || RealTime::time() < nextBlink_) return;
    nextBlink_ = RealTime::time() + kBlinkTime;
    engine::Transform& transform = caret_->GetTransform();
    transform.SetLocalScale(transform.LocalScale().x > 0.01f ? engine::Vector3() : engine::kOne);
}

}  // namespace ui
