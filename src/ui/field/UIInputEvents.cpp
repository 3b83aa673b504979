/*
 * Runs a field's focus from selection to release, and turns typed characters, the phone's
 * keyboard, editing keys and pointer presses into edits. Selecting only notes the frame; a later
 * Update calls GainFocus, then takes text from either the phone's keyboard or the typed input, and
 * looks at the submit keys last. These paths share start_ and end_, which count UTF-16 units: end_
 * is the caret, start_ the other end of the selection, and equal values mean that nothing is
 * selected. Insert writes over that selection, so inserting an empty string deletes it.
 */
#include <algorithm>

#include "engine/host/Application.h"
#include "engine/host/Input.h"
#include "engine/host/ScreenKeyboard.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/strings/Utf8.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/field/UIInput.h"
#include "ui/input/UICamera.h"

/// The field's focus, and what keys, keyboards and pointers do to it.
namespace ui {

namespace Key = engine::Key;
namespace Keyboard = engine::ScreenKeyboard;
using engine::Input::TypedText;

namespace {

/// Stands in the phone's keyboard where the field hides its line, so that a backspace can be told.
constexpr const char* kHiddenText = "|";

bool IsHeld(int key, int otherKey) {
    return UICamera::GetKey(key) || UICamera::GetKey(otherKey);
}
bool HoldsControl() {
    return IsHeld(Key::LeftControl, Key::RightControl);
}
bool HoldsShift() {
    return IsHeld(Key::LeftShift, Key::RightShift);
}

}  // namespace

// ---- Focus ----

void UIInput::OnSelect(bool isSelected) {
    Init();
    if (!isSelected) return LoseFocus();
    if (label && needSelRestEncodeState) label->SetSupportEncoding(false);
    // Update skips this very frame, so GainFocus runs in a later one.
    selectFrame_ = engine::Time::FrameCount();
    selection = this;
    if (label) {
        // An ellipsis would hide text that is being edited, so it is off until LoseFocus restores
        // the remembered setting.
        hadEllipsis_ = label->overflowEllipsis();
        label->SetOverflowEllipsis(false);
    }
    if (IsActiveAndEnabled()) focusFrame_ = selectFrame_;
}

void UIInput::LoseFocus() {
    if (!isSelected()) return;
    if (label) label->SetOverflowEllipsis(hadEllipsis_);
    if (keyboardIsOpen_) Keyboard::Close();
    keyboardIsOpen_ = waitsForKeyboard_ = false;
    keyboardText_.clear();
    composition_.clear();
    focusFrame_ = -1;
    // Has to come before UpdateLabel, which chooses colour, text and caret by whether the field is
    // still selected.
    selection = nullptr;
    UpdateLabel();
}

void UIInput::OnDisable() {
    // Else the field couldn't be selected again when its window comes back.
    if (UICamera::selectedObject() == &GetNode()) UICamera::SetSelectedObject(nullptr);
    // Returns at once if clearing the selected object has already taken the focus.
    LoseFocus();
    Cleanup();
}

// Runs once for each selection, since it sets focusFrame_ back to -1. With five units of text the
// selection becomes 0 to 5 if all is to be selected; otherwise both ends are 5 and the caret
// stands behind the text.
void UIInput::GainFocus() {
    focusFrame_ = -1;
    firstShown_ = 0;
    end_ = static_cast<int>(Units().size());
    start_ = selectAllTextOnFocus ? 0 : end_;
    if (engine::Application::IsPhone()) {
        OpenKeyboard();
    } else if (UICamera* ui = UICamera::FindCameraForLayer(GetNode().layer); ui && label && ui->cachedCamera()) {
        engine::Vector3 corner = ui->cachedCamera()->WorldToScreenPoint(label->GetWorldCorners()[0]);
        engine::Input::SetCompositionCursor({corner.x, corner.y});
    }
    UpdateLabel();
}

void UIInput::OpenKeyboard() {
    bool isHidden = inputShouldBeHidden(), isPassword = inputType == InputType::ePassword;
    // What the keyboard starts with is remembered, for TakeKeyboardText finds changes by comparing
    // with it.
    keyboardText_ = isHidden ? kHiddenText : mValue;
    // A visible keyboard gives back the whole value, not an edit at the caret, so a selection
    // would have no meaning.
    if (!isHidden) start_ = end_;
    Keyboard::SetInputHidden(isHidden);
    Keyboard::Open(keyboardText_, {.kind = static_cast<int>(keyboardType),
                                   .autoCorrection = !isHidden && inputType == InputType::eAutoCorrect,
                                   .multiLine = !isPassword && !hideInput && label && label->multiLine(),
                                   .secure = isPassword,
                                   .placeholder = isPassword ? "" : defaultText_});
    // Until the keyboard is active, Update waits. Without that, TakeKeyboardText would take a
    // keyboard that is still opening for a closed one, and would submit and drop the focus.
    keyboardIsOpen_ = waitsForKeyboard_ = true;
}

// ---- Each frame ----

void UIInput::Update() {
    int frame = engine::Time::FrameCount();
    if (!isSelected() || selectFrame_ == frame) return;
    Init();
    if (waitsForKeyboard_ && !Keyboard::IsActive()) return;
    waitsForKeyboard_ = false;
    if (focusFrame_ != -1 && focusFrame_ != frame) {
        GainFocus();
        // Characters that came in this same frame are still taken below; without them the rest can
        // wait for the next frame.
        if (TypedText().empty()) return;
    }
    if (keyboardIsOpen_) {
        TakeKeyboardText();
    } else {
        TakeTypedText();
        HandleEditKeys();
    }
    // Closing the phone's keyboard removes the focus, and then there is no caret to blink and
    // nothing to submit.
    if (!isSelected()) return;
    Blink();
    // ShowCaret notes the alpha that it built the caret with, so a label that fades has its
    // overlays built again.
    if (label && label->finalAlpha != lastAlpha_) UpdateLabel();
    HandleSubmitKeys();
}

void UIInput::TakeKeyboardText() {
    bool isOpen = Keyboard::IsActive() && !Keyboard::IsDone();
    // For a closed keyboard the last known text stands in, so neither branch below sees a change.
    std::string text = isOpen ? Keyboard::Text() : keyboardText_;
    if (inputShouldBeHidden()) {
        if (text != kHiddenText) {
            // The keyboard held "|" before. Empty text means that a backspace took it, and "|a"
            // means that "a" was typed. The mark is then put back for the next key.
            Insert(text.empty() ? "\b" : text.substr(1));
            Keyboard::SetText(kHiddenText);
        }
    } else if (text != keyboardText_) {
        keyboardText_ = text;
        SetValue(text);
    }
    if (isOpen) return;
    bool wasCancelled = Keyboard::WasCancelled();
    keyboardIsOpen_ = false;
    // Cancelling skips the submit, but either way the field gives up its focus.
    if (!wasCancelled) Submit();
    RemoveFocus();
}

void UIInput::TakeTypedText() {
    const std::string& composition = engine::Input::CompositionText();
    // While an input method is composing, typed characters are left alone; the finished text
    // arrives once the composition is empty.
    if (composition.empty()) {
        const std::string typed = TypedText();
        for (std::size_t i = 0; i < typed.size();) {
            std::size_t start = i;
            // Moves i behind one whole character, so the piece inserted below has all its bytes:
            // for a two-byte letter at 0, start is 0 and i becomes 2.
            char32_t c = engine::NextCharacter(typed, i);
            // Some systems report arrow keys and others as characters.
            bool isKey = (c < ' ' && c != '\b') || (c >= 0xF700 && c <= 0xF703) || c == 0xF728;
            // Line breaks and tabs are dropped here as well; HandleSubmitKeys decides what Return
            // does.
            if (!isKey) Insert(typed.substr(start, i - start));
        }
    }
    if (composition == composition_) return;
    // An input method writes in place of what is selected.
    if (start_ != end_) Insert("");
    // The composition is not part of the value; TextToShow only puts it into the shown text.
    composition_ = composition;
    UpdateLabel();
    TellChange();
}

// ---- Keys ----

/// Went down, or is held for so long that it counts again.
bool UIInput::Repeats(int key) {
    constexpr double kFirst = 0.4, kNext = 0.04;  // seconds
    double now = RealTime::time();
    bool isNew = UICamera::GetKeyDownFiltered(key);
    if (!isNew && !(UICamera::GetKey(key) && now >= nextRepeat_)) return false;
    // One clock serves all keys. A key pressed at 10.0 counts at once, again from 10.4 on, and
    // then every 0.04 seconds at most; pressing another key starts the long wait anew.
    nextRepeat_ = now + (isNew ? kFirst : kNext);
    return true;
}

void UIInput::HandleEditKeys() {
    // During a composition these keys belong to the input method.
    if (!composition_.empty()) return;
    for (int key : {Key::Left, Key::Right, Key::Up, Key::Down, Key::Home, Key::End})
        if (Repeats(key)) MoveCaret(key);
    if (Repeats(Key::Delete)) {
        // Without a selection, the span to delete is selected first, so that one Insert handles
        // both cases.
        if (start_ == end_) end_ = TextLayout::DeleteSpan(Units(), start_).end;
        Insert("");
    }
    if (!HoldsControl()) return;
    bool cuts = UICamera::GetKeyDownFiltered('x'), copies = cuts || UICamera::GetKeyDownFiltered('c');
    if (UICamera::GetKeyDownFiltered('a')) SetSelection(0, static_cast<int>(Units().size()));
    // A password is neither copied nor cut. For other text the clipboard is filled before Insert
    // removes what GetSelection reads.
    if (copies && start_ != end_ && inputType != InputType::ePassword) {
        UITools::SetClipboard(GetSelection());
        if (cuts) Insert("");
    }
    if (UICamera::GetKeyDownFiltered('v')) Insert(UITools::clipboard());
}

// Without Shift, Left and Right first collapse a selection: from 2 to 5, Left goes to 2 and Right
// to 5. In a single line, Up and Home go to the start, Down and End to the end.
void UIInput::MoveCaret(int key) {
    std::u16string text = Units();
    bool extends = HoldsShift(), leavesSelection = start_ != end_ && !extends;
    int to = end_;
    if (key == Key::Left)
        to = leavesSelection ? std::min(start_, end_) : TextLayout::CaretLeft(text, end_);
    else if (key == Key::Right)
        to = leavesSelection ? std::max(start_, end_) : TextLayout::CaretRight(text, end_);
    else if (label && label->multiLine())
        to = FindLineKey(key);
    else
        to = key == Key::Home || key == Key::Up ? 0 : static_cast<int>(text.size());
    // With Shift, start_ stays as the anchor and only the caret moves.
    SetSelection(extends ? start_ : to, to);
}

void UIInput::HandleSubmitKeys() {
    UICamera* ui = UICamera::FindCameraForLayer(GetNode().layer);
    if (!ui) return;
    // Control swaps the two meanings of Return. Under eSubmit, Return submits and Control with
    // Return breaks the line; under other settings it is the reverse. A single line never breaks.
    bool endsLine = label && label->multiLine() && HoldsControl() == (onReturnKey == ReturnKeyAction::eSubmit);
    for (int key : {ui->submitKey0, ui->submitKey1}) {
        bool isDown =
            UICamera::GetKeyDownFiltered(key) || (key == Key::Return && UICamera::GetKeyDownFiltered(Key::KeypadEnter));
        // The selection is asked for again at each key, since handling the first may have ended
        // it.
        if (!isDown || !isSelected()) continue;
        // A listener here replaces both line break and submit for the first submit key.
        if (OnSpeKeyDown && key == ui->submitKey0) {
            OnSpeKeyDown(Key::KeypadEnter);
        } else if (endsLine) {
            Insert("\n");
        } else {
            if (UICamera::controller->current) UICamera::controller->clickMode = ClickNotification::eNone;
            UICamera::SetCurrentKey(key);
            Submit();
        }
    }
    if (!ui->useKeyboard && UICamera::GetKeyUp(Key::Tab)) OnKey(Key::Tab);
}

void UIInput::OnKey(int key) {
    int frame = engine::Time::FrameCount();
    if (ignoreKeyFrame_ == frame) return;
    UICamera* ui = UICamera::FindCameraForLayer(GetNode().layer);
    bool isCancel = ui && (key == ui->cancelKey0 || key == ui->cancelKey1);
    if (!isCancel && key != Key::Tab) return;
    // Must be set before the notification below, which goes to this field's own node and may come
    // back here; the check above then stops it.
    ignoreKeyFrame_ = frame;
    RemoveFocus();
    // Whoever moves the focus from field to field sits on the same node.
    if (key == Key::Tab) UICamera::NotifyObject(&GetNode(), "OnKey", key);
}

// ---- Pointers ----

bool UIInput::CanPointAtText() const {
    return isSelected() && label && !mValue.empty() && UICamera::currentScheme() != ControlScheme::eController;
}

void UIInput::OnPress(bool isPressed) {
    if (!isPressed || !CanPointAtText()) return;
    int index = GetCharUnderPointer();
    SetSelectionEnd(index);
    // With Shift the old start stays, so the press extends the selection; otherwise both ends meet
    // under the pointer and a drag goes on from there.
    if (!HoldsShift()) SetSelectionStart(index);
}

void UIInput::OnDrag(engine::Vector2) {
    if (CanPointAtText() && EditsHere()) SetSelection(start_, GetCharUnderPointer());
}

// Needs a label, which CanPointAtText has checked for the callers. The pointer's ray is cut with
// the plane through three of the label's corners, and a miss gives 0.
int UIInput::GetCharUnderPointer() const {
    FourPoints corners = label->GetWorldCorners();
    engine::Ray ray = UICamera::currentRay();
    float distance;
    if (!engine::Plane(corners[0], corners[1], corners[2]).Raycast(ray, distance)) return 0;
    // The label counts from the first unit that it shows: its 3 means 13 when firstShown_ is 10.
    return label->GetCharacterIndexAtPositionVec3(ray.GetPoint(distance), false) + firstShown_;
}

}  // namespace ui
