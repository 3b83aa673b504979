/*
 * Keeps a text field's value, filters what goes into it, and tracks the selection. Set replaces
 * the whole value through Validate, while Insert edits around the selection; both pass characters
 * through Take, then refresh the label and tell onChange. Init has to read the label before the
 * field first writes to it, so the entry points that need its defaults call it themselves. Focus
 * and the phone keyboard's state are static, shared by all fields, as is `current`, which stops
 * change and submit handlers from nesting.
 */
#include "ui/field/UIInput.h"

#include <algorithm>

#include "engine/host/Preferences.h"
#include "engine/host/ScreenKeyboard.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/strings/Utf8.h"
#include "ui/field/InputRules.h"
#include "ui/input/UICamera.h"

/// The field's text, and how it is edited.
namespace ui {

// The strings are the names by which fields and methods are looked up, so they must stay when a
// C++ member is renamed. onValidate and OnSpeKeyDown aren't among them and have to be set from
// code.
ENGINE_DEFINE(UIInput, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIInput") {
    type.Stored("label", &UIInput::label)
        .Stored("inputType", &UIInput::inputType)
        .Stored("onReturnKey", &UIInput::onReturnKey)
        .Stored("keyboardType", &UIInput::keyboardType)
        .Stored("hideInput", &UIInput::hideInput)
        .Stored("selectAllTextOnFocus", &UIInput::selectAllTextOnFocus)
        .Stored("validation", &UIInput::validation)
        .Stored("characterLimit", &UIInput::characterLimit)
        .Stored("savedAs", &UIInput::savedAs)
        .Stored("selectOnTab", &UIInput::selectOnTab)
        .Stored("activeTextColor", &UIInput::activeTextColor)
        .Stored("caretColor", &UIInput::caretColor)
        .Stored("selectionColor", &UIInput::selectionColor)
        .Stored("onSubmit", &UIInput::onSubmit)
        .Stored("onChange", &UIInput::onChange)
        .Stored("needSelRestEncodeState", &UIInput::needSelRestEncodeState)
        .Stored("mValue", &UIInput::mValue)
        .Method("OnSelect", &UIInput::OnSelect)
        .Method("OnPress", &UIInput::OnPress)
        .Method("OnDrag", &UIInput::OnDrag)
        .Method("OnKey", &UIInput::OnKey)
        .Method("Submit", &UIInput::Submit)
        .Method("SaveValue", &UIInput::SaveValue)
        .Method("RemoveFocus", &UIInput::RemoveFocus)
        .Method("LoadValue", &UIInput::LoadValue)
        .Method("UpdateLabel", &UIInput::UpdateLabel);
}

namespace {

/// Templates write line ends as "\n".
std::string WithLineEnds(std::string text) {
    // The search goes on behind the line end just written.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text;
}

}  // namespace

void UIInput::Init() {
    // Without a label nothing is marked as done, so a later call tries again once there is one.
    if (initialized_ || !label) return;
    initialized_ = true;
    // Taken before UpdateLabel below, while the label still holds its authored text and colour.
    defaultText_ = label->text();
    defaultColor_ = label->color();
    hadEllipsis_ = label->overflowEllipsis();
    if (label->alignment() == TextAlignment::eA_Justified) {
        label->SetAlignment(TextAlignment::eA_Left);
        engine::Log::Warning("Input fields using labels with justified alignment are not supported at this time" +
                             GetNode().name);
    }
    // Read after the correction above, so a justified label is remembered as left-aligned.
    alignment_ = label->alignment();
    UpdateLabel();
}

void UIInput::Start() {
    // Turns the setting into a UIKeyNavigation component's `onDown`, but leaves a component that
    // is already there alone. The reference is cleared either way.
    if (selectOnTab) {
        const engine::Type* keys = engine::Type::Find("Tessark.CommonSystem.UICommon.Interaction.UIKeyNavigation");
        if (keys && !GetNode().GetComponent(*keys))
            engine::SetField(*keys, GetNode().AddComponent(*keys), "onDown", engine::Value(selectOnTab));
        selectOnTab = nullptr;
    }
    // A value given through Set before Start clears `loadsSaved_` and so wins over the saved one.
    // Otherwise mValue is emptied first, because Set ignores a text equal to it and would skip
    // validation and onChange.
    if (loadsSaved_ && !savedAs.empty())
        LoadValue();
    else
        Set(WithLineEnds(std::exchange(mValue, {})), true);
    // Set last, so that taking the initial value doesn't write it back to the preferences.
    started_ = true;
}

// ---- Value ----

const std::string& UIInput::value() {
    Init();
    return mValue;
}

std::u16string UIInput::Units() const {
    return engine::ToUtf16(mValue);
}

void UIInput::Set(const std::string& value, bool notify) {
    Init();
    if (value == mValue) return;
    if (isSelected()) firstShown_ = 0;
    std::string valid = Validate(value);
    // Comes before the comparison with mValue: if the keyboard holds "12a" and the value is
    // already "12", the keyboard still has to be corrected.
    if (isSelected() && keyboardIsOpen_ && keyboardText_ != valid) {
        engine::ScreenKeyboard::SetText(valid);
        keyboardText_ = valid;
    }
    if (mValue == valid) return;
    loadsSaved_ = false;
    mValue = std::move(valid);
    // With the focus, the caret goes to the end and saving waits, for instance until Submit.
    if (isSelected())
        start_ = end_ = static_cast<int>(Units().size());
    else if (started_)
        SaveValue();
    UpdateLabel();
    if (notify) TellChange();
}

void UIInput::TellChange() {
    // While any field is telling its handlers, a change they make is kept but not told, which
    // prevents endless recursion.
    if (current || !EventDelegate::IsValid(onChange)) return;
    current = this;
    EventDelegate::ExecuteAll(onChange);
    current = nullptr;
}

void UIInput::Submit() {
    if (!IsActiveAndEnabled()) return;
    Init();
    if (!current) {
        current = this;
        EventDelegate::ExecuteAll(onSubmit);
        current = nullptr;
    }
    // Also reached when `current` kept onSubmit from being called.
    SaveValue();
}

void UIInput::SaveValue() {
    if (savedAs.empty()) return;
    // An empty value removes the preference, so the next LoadValue falls back to the authored
    // text.
    if (mValue.empty())
        engine::Preferences::Delete(savedAs);
    else
        engine::Preferences::SetText(savedAs, mValue);
}

void UIInput::LoadValue() {
    if (savedAs.empty()) return;
    std::string authored = WithLineEnds(std::exchange(mValue, {}));
    Set(engine::Preferences::Has(savedAs) ? engine::Preferences::GetText(savedAs) : authored, true);
}

// ---- Editing ----

/// Appends the character, or what the rules make of it. False where they leave it out.
bool UIInput::Take(std::u16string& text, char32_t character) const {
    // The rules see each character as coming at the end of `text`, with the place in UTF-16 units.
    // onValidate replaces the built-in rules even on a disabled field; without it, a disabled
    // field takes everything.
    int position = static_cast<int>(text.size());
    if (onValidate)
        character = static_cast<char32_t>(onValidate(engine::ToUtf8(text), position, static_cast<int>(character)));
    else if (IsEnabled())
        character = ValidateCharacter(validation, text, position, character);
    if (character != 0) engine::AppendCharacter(text, character);
    return character != 0;
}

std::string UIInput::Validate(const std::string& text) const {
    // Built up from nothing, so each character is judged by those already accepted: as an integer,
    // "--5" becomes "-5". The limit is applied afterwards, to what the rules left.
    std::u16string result;
    for (std::size_t i = 0; i < text.size();) Take(result, engine::NextCharacter(text, i));
    if (characterLimit > 0 && TextLayout::CalculateTextValidLength(result) > characterLimit)
        result.resize(static_cast<std::size_t>(TextLayout::IndexAfterVisibleChars(result, characterLimit)));
    return engine::ToUtf8(result);
}

void UIInput::Insert(const std::string& text) {
    const std::u16string old = Units(), added = engine::ToUtf16(text);
    // The selection may run backwards, and its ends may lie beyond a text that has become shorter.
    std::size_t first = std::min(static_cast<std::size_t>(std::min(start_, end_)), old.size());
    std::size_t last = std::min(static_cast<std::size_t>(std::max(start_, end_)), old.size());
    bool hadSelection = first != last;
    std::u16string result = old.substr(0, first);
    const std::u16string_view right = std::u16string_view(old).substr(last);
    const int rightLength = TextLayout::CalculateTextValidLength(right);

    for (std::size_t i = 0; i < added.size();) {
        // A code is copied whole, past both the rules and the limit, so neither can cut it apart.
        if (int code = TextLayout::CodeLengthAt(added, static_cast<int>(i), false)) {
            result += added.substr(i, static_cast<std::size_t>(code));
            i += static_cast<std::size_t>(code);
            continue;
        }
        std::size_t start = i;
        char32_t character = engine::NextCharacter(added, i);
        if (character == '\b') {
            // The first "\b" only uses up the selection: with "bc" selected in "abcd", it leaves
            // "ad". A further one takes from the text before it.
            TextLayout::Span span = TextLayout::BackspaceSpan(result, static_cast<int>(result.size()));
            // What was selected is gone already.
            if (!std::exchange(hadSelection, false)) result.resize(static_cast<std::size_t>(span.start));
            continue;
        }
        // Counted only where it matters: what is pasted may be long.
        if (characterLimit > 0 &&
            TextLayout::CalculateTextValidLength(result) + rightLength + static_cast<int>(i - start) > characterLimit)
            break;
        Take(result, character);
    }
    // Noted before the right part follows, so the caret ends up behind what was inserted.
    start_ = end_ = static_cast<int>(result.size());
    // Checked again because its place has changed: "3" inserted before the integer "-5" gives
    // "35", as the minus is no longer first.
    for (std::size_t i = 0; i < right.size();) Take(result, engine::NextCharacter(right, i));
    mValue = engine::ToUtf8(result);
    UpdateLabel();
    TellChange();
}

// ---- Selection ----

bool UIInput::EditsHere() const {
    return isSelected() && (!keyboardIsOpen_ || inputShouldBeHidden());
}

bool UIInput::inputShouldBeHidden() const {
    // Has effect only for single-line fields that aren't passwords; for others the keyboard keeps
    // its own line.
    return hideInput && label && !label->multiLine() && inputType != InputType::ePassword;
}

void UIInput::SetIsSelected(bool selected) {
    if (selected)
        UICamera::SetSelectedObject(&GetNode());
    else if (isSelected())
        UICamera::SetSelectedObject(nullptr);
}

int UIInput::selectionStart() {
    // With the keyboard's own line in use, the whole text counts as selected. Otherwise a field
    // that isn't edited here reports both ends at the text's end.
    if (keyboardIsOpen_ && !inputShouldBeHidden()) return 0;
    return EditsHere() ? start_ : static_cast<int>(Units().size());
}
int UIInput::selectionEnd() {
    return EditsHere() ? end_ : static_cast<int>(Units().size());
}

void UIInput::SetSelection(int start, int end) {
    std::u16string text = Units();
    start_ = TextLayout::CaretAt(text, start);
    end_ = TextLayout::CaretAt(text, end);
    UpdateLabel();
}

void UIInput::SetCursorPosition(int position) {
    // Moves only the caret's end, so it stretches the selection: from 2 and 2, position 5 selects
    // three units.
    if (EditsHere()) SetSelection(start_, position);
}
void UIInput::SetSelectionStart(int position) {
    if (EditsHere() && !mValue.empty()) SetSelection(position, end_);
}
void UIInput::SetSelectionEnd(int position) {
    if (EditsHere() && !mValue.empty()) SetSelection(start_, position);
}

std::string UIInput::GetSelection() const {
    std::u16string text = Units();
    std::size_t first = std::min(static_cast<std::size_t>(std::min(start_, end_)), text.size());
    // The order of the ends doesn't matter: 5 and 2 give three units from place 2.
    return engine::ToUtf8(text.substr(first, static_cast<std::size_t>(std::abs(end_ - start_))));
}

}  // namespace ui
