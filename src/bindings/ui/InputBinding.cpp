/*
 * Exposes the text input and the chat face label to scripts as two classes. Nearly every entry
 * forwards to a component found by find id and index: Field ties a data member to a reading and a
 * writing name, Call wraps a method, and the handler entries add to or remove from an event. Two
 * lambdas do work of their own, one measuring the input's value and one cleaning text before it is
 * set. The strings are the names scripts use, so they must stay even where the C++ names differ.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "core/device/CommonUtil.h"
#include "ui/chat/ChatFaceLabel.h"
#include "ui/field/UIInput.h"
#include "ui/text/TextLayout.h"

namespace bindings {

namespace {

void BindInput(script::Binder& binder) {
    using ui::UIInput;
    using Input = Component<UIInput>;
    auto c = binder.cls<Input>("luaBridge.UIBridge.UIInputBridge");
    c.ctor();
    Input::Field<&UIInput::inputType>(c, "GetInputType", "SetInputType");
    Input::Field<&UIInput::onReturnKey>(c, "GetOnReturnKey", "SetOnReturnKey");
    Input::Field<&UIInput::keyboardType>(c, "GetKeyboardType", "SetKeyboardType");
    Input::Field<&UIInput::hideInput>(c, "GetIsHideInput", "SetIsHideInput");
    Input::Field<&UIInput::selectAllTextOnFocus>(c, "GetIsSelectAllTextOnFocus", "SetIsSelectAllTextOnFocus");
    Input::Field<&UIInput::validation>(c, "GetValidation", "SetValidation");
    Input::Field<&UIInput::characterLimit>(c, "GetCharacterLimit", "SetCharacterLimit");
    // The reading side goes through GetText and not through Get, so this pair is bound by hand
    // instead of with Field.
    c.fn("GetSavedAs", Input::GetText<&UIInput::savedAs>).fn("SetSavedAs", Input::Set<&UIInput::savedAs>);
    // Submit and change are separate events. A handler added to one has to be removed through the
    // entry for the same event.
    c.fn("AddSubmitEventHandler", Input::AddHandler<&UIInput::onSubmit>);
    c.fn("RemoveSubmitEventHandler", Input::RemoveHandler<&UIInput::onSubmit>);
    c.fn("AddChangeEventHandler", Input::AddHandler<&UIInput::onChange>);
    c.fn("RemoveChangeEventHandler", Input::RemoveHandler<&UIInput::onChange>);
    Input::Field<&UIInput::activeTextColor>(c, "GetActiveTextColor", "SetActiveTextColor");
    Input::Field<&UIInput::caretColor>(c, "GetCaretColor", "SetCaretColor");
    Input::Field<&UIInput::selectionColor>(c, "GetSelectionColor", "SetSelectionColor");
    Input::Field<&UIInput::needSelRestEncodeState>(c, "GetNeedSelRestEncodeState", "SetNeedSelRestEncodeState");
    // From here on the properties are pairs of methods on UIInput, not data members, so they are
    // bound with Call; Field takes a member.
    c.fn("GetDefaultText", Input::Call<&UIInput::defaultText>)
        .fn("SetDefaultText", Input::Call<&UIInput::SetDefaultText>);
    c.fn("GetDefaultColor", Input::Call<&UIInput::defaultColor>)
        .fn("SetDefaultColor", Input::Call<&UIInput::SetDefaultColor>);
    c.fn("GetIsInputShouldBeHidden", Input::Call<&UIInput::inputShouldBeHidden>);
    c.fn("GetText", Input::Call<&UIInput::value>);
    // Measures the value the input holds at the time of the call. The count is a weighted one from
    // TextLengthUtil, so do not take it for the plain size of the string that GetText returns.
    c.fn("GetTextByteLength", [](int findId, int index) {
        return core::TextLengthUtil::GetWeightedByteLength(Input::At(findId, index).value());
    });
    c.fn("SetText", Input::Call<&UIInput::SetValue>);
    // The same two methods as GetText and SetText above. A change to one pair has to be made to
    // the other, or scripts get different results depending on the name they use.
    c.fn("GetValue", Input::Call<&UIInput::value>).fn("SetValue", Input::Call<&UIInput::SetValue>);
    // The symbols are stripped before the value is set, so the input never receives them from
    // here. SetText is the entry that passes the text on as it is.
    c.fn("SetSymbolStr", [](int findId, int index, const std::string& text) {
        Input::At(findId, index).SetValue(ui::TextLayout::StripSymbols(text));
    });
    c.fn("Set", Input::Call<&UIInput::Set>, true);
    c.fn("GetSelected", Input::Call<&UIInput::isSelected>).fn("SetSelected", Input::Call<&UIInput::SetIsSelected>);
    // A second name for the pair above; both read isSelected and write through SetIsSelected.
    c.fn("GetIsSelected", Input::Call<&UIInput::isSelected>).fn("SetIsSelected", Input::Call<&UIInput::SetIsSelected>);
    c.fn("GetCursorPosition", Input::Call<&UIInput::cursorPosition>)
        .fn("SetCursorPosition", Input::Call<&UIInput::SetCursorPosition>);
    c.fn("GetSelectionStart", Input::Call<&UIInput::selectionStart>)
        .fn("SetSelectionStart", Input::Call<&UIInput::SetSelectionStart>);
    // Scripts say SelectedEnd where the C++ side says selectionEnd, unlike the start, which has
    // the same name on both sides.
    c.fn("GetSelectedEnd", Input::Call<&UIInput::selectionEnd>)
        .fn("SetSelectedEnd", Input::Call<&UIInput::SetSelectionEnd>);
    c.fn("Validate", Input::Call<&UIInput::Validate>);
    // Start, OnSelect, Update, OnPress and OnDrag are plain forwards like the others, so a script
    // can run these steps on an input itself.
    c.fn("Start", Input::Call<&UIInput::Start>);
    c.fn("OnSelect", Input::Call<&UIInput::OnSelect>);
    c.fn("Update", Input::Call<&UIInput::Update>);
    c.fn("OnPress", Input::Call<&UIInput::OnPress>);
    c.fn("OnDrag", Input::Call<&UIInput::OnDrag>);
    c.fn("Submit", Input::Call<&UIInput::Submit>);
    c.fn("UpdateLabel", Input::Call<&UIInput::UpdateLabel>);
    c.fn("RemoveFocus", Input::Call<&UIInput::RemoveFocus>);
    c.fn("SaveValue", Input::Call<&UIInput::SaveValue>);
    c.fn("LoadValue", Input::Call<&UIInput::LoadValue>);
}

void BindFaceLabel(script::Binder& binder) {
    using ui::ChatFaceLabel;
    using FaceLabel = Component<ChatFaceLabel>;
    auto c = binder.cls<FaceLabel>("luaBridge.UIBridge.ChatFaceLabelBridge");
    c.ctor();
    c.fn("SetTxt", FaceLabel::Call<&ChatFaceLabel::SetTxt>);
    c.fn("SetCommonTxt", FaceLabel::Call<&ChatFaceLabel::SetCommonTxt>);
    // Scripts can write this flag but have no entry to read it back.
    c.fn("SetIsFaceXReturn", FaceLabel::Set<&ChatFaceLabel::isFaceXReturn>);
    c.fn("GetLineNum", FaceLabel::Call<&ChatFaceLabel::lineNum>);
    // Clear and Destory are the two entries here that pass kQuiet; the other calls on the label
    // use the default handling.
    c.fn("Clear", FaceLabel::Call<&ChatFaceLabel::Clear, kQuiet>);
    c.fn("Destory", FaceLabel::Call<&ChatFaceLabel::Destory, kQuiet>);
    c.fn("CalculateTxtSize", FaceLabel::Call<&ChatFaceLabel::CalculateTxtSize>);
    c.fn("GetSize", FaceLabel::Call<&ChatFaceLabel::GetSize>);
    c.fn("CalculateSingleLineX", FaceLabel::Call<&ChatFaceLabel::CalculateSingleLineX>);
    c.fn("StripSymbols", FaceLabel::Call<&ChatFaceLabel::StripSymbols>);
}

}  // namespace

void BindFields(script::Binder& binder) {
    // Neither class names the other, so their order is free, but both functions must keep the same
    // signature for the list to compile.
    for (auto bind : {BindInput, BindFaceLabel}) bind(binder);
}

}  // namespace bindings
