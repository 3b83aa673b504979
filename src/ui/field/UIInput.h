#pragma once

#include <string>

#include "ui/event/EventDelegate.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UITexture.h"

namespace ui {

/// A text that a person can write.
///
/// The label on it shows the text, with a caret and what is selected while the field has the focus, which means while
/// its node is what UICamera has selected. A phone shows its own keyboard. Texts are UTF-8, places in them count in
/// UTF-16 units and never lie between the halves of a pair. Main thread only.
class UIInput : public StreamDataBehaviour {
    ENGINE_TYPE(UIInput);

public:
    /// Gives the character to insert at the place, or 0 for none.
    using InputValidator = engine::Delegate<int(const std::string& text, int position, int character)>;
    using SpecialKeyHandler = engine::Delegate<void(int key)>;

    // ---- Settings ----

    engine::Handle<UILabel> label;
    InputType inputType = InputType::eStandard;
    ReturnKeyAction onReturnKey = ReturnKeyAction::eDefault;
    KeyboardType keyboardType = KeyboardType::eDefault;
    bool hideInput = false;  ///< a phone's keyboard has no line of its own that shows the text
    bool selectAllTextOnFocus = true;
    InputValidation validation = InputValidation::eNone;
    int characterLimit = 0;  ///< units that can be seen; 0 without a limit
    std::string savedAs;     ///< the preference that keeps the value between two runs; empty for none
    engine::Handle<engine::Node> selectOnTab;
    engine::Color activeTextColor = engine::kWhite;
    engine::Color caretColor{1, 1, 1, 0.8f}, selectionColor{1, 223 / 255.0f, 141 / 255.0f, 0.5f};
    EventDelegates onSubmit, onChange;
    bool needSelRestEncodeState = false;  ///< codes in brackets stay text once the field had the focus
    std::string mValue;                   ///< to be changed through Set

    InputValidator onValidate;  ///< in place of `validation`
    /// Called for the return key in place of submitting.
    SpecialKeyHandler OnSpeKeyDown;

    /// The field whose change or end is being told.
    static inline engine::Handle<UIInput> current;
    /// The one with the focus.
    static inline engine::Handle<UIInput> selection;

    // ---- Value ----

    const std::string& value();
    void SetValue(const std::string& value) { Set(value, true); }
    void Set(const std::string& value, bool notify);
    /// As much of the text as the field takes.
    std::string Validate(const std::string& text) const;
    /// In place of what is selected. "\b" takes a character away.
    virtual void Insert(const std::string& text);
    void Submit();
    void SaveValue();
    void LoadValue();

    /// What an empty field shows.
    const std::string& defaultText();
    void SetDefaultText(std::string text);
    engine::Color defaultColor();
    void SetDefaultColor(engine::Color color);

    // ---- Focus and selection ----

    bool isSelected() const { return selection.Get() == this; }
    void SetIsSelected(bool selected);
    void RemoveFocus() { SetIsSelected(false); }

    int cursorPosition() { return selectionEnd(); }
    void SetCursorPosition(int position);
    int selectionStart();
    void SetSelectionStart(int position);
    int selectionEnd();
    void SetSelectionEnd(int position);
    std::string GetSelection() const;

    bool inputShouldBeHidden() const;
    UITexture* caret() const { return caret_.Get(); }
    /// Brings label, caret and selection up to date.
    void UpdateLabel();

    // ---- Messages ----

    virtual void OnSelect(bool isSelected);
    virtual void OnPress(bool isPressed);
    virtual void OnDrag(engine::Vector2 delta);
    virtual void OnKey(int key);

    void Start() override;
    void Update() override;
    void OnDisable() override;

protected:
    /// Hides caret and selection.
    virtual void Cleanup();

private:
    void Init();
    std::u16string Units() const;
    bool Take(std::u16string& text, char32_t character) const;
    void TellChange();
    /// Caret and selection are ours, not those of a phone's keyboard.
    bool EditsHere() const;
    void SetSelection(int start, int end);

    std::u16string TextToShow();
    void ScrollToCaret(std::u16string_view text);
    void ScrollToCaretsLine(std::u16string_view text);
    int CaretInView() const;
    void ShowCaret();
    void ShowOverlay(engine::Handle<UITexture>& overlay, const char* name);
    void Blink();

    void GainFocus();
    void LoseFocus();
    void OpenKeyboard();
    void TakeKeyboardText();
    void TakeTypedText();
    void HandleEditKeys();
    void HandleSubmitKeys();
    bool Repeats(int key);
    void MoveCaret(int key);
    /// Where an arrow, Home or End takes the caret in several lines, also beyond those that show.
    int FindLineKey(int key) const;
    int GetCharUnderPointer() const;
    bool CanPointAtText() const;

    std::string defaultText_;
    engine::Color defaultColor_ = engine::kWhite;
    TextAlignment alignment_ = TextAlignment::eA_Left;
    bool initialized_ = false, started_ = false, loadsSaved_ = true, hadEllipsis_ = false;
    int start_ = 0, end_ = 0;  ///< of what is selected; the caret stands at `end_`
    engine::Handle<UITexture> highlight_, caret_;
    engine::Handle<engine::Texture2D> blank_;
    double nextBlink_ = 0, nextRepeat_ = 0;
    float lastAlpha_ = 0;
    std::string keyboardText_;  ///< as it was exchanged with the phone's keyboard last
    int focusFrame_ = -1, selectFrame_ = -1;

    // Of the field with the focus.
    static inline int ignoreKeyFrame_ = -1;
    static inline int firstShown_ = 0;
    static inline std::string composition_;
    static inline bool keyboardIsOpen_ = false, waitsForKeyboard_ = false;
};

}  // namespace ui
