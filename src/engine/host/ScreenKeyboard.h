#pragma once

#include <string>

/// The keyboard that a phone shows for a text field. Here the real one types into its text, and Input hears
/// nothing of that: return ends it, escape cancels it. Main thread only.
namespace engine::ScreenKeyboard {

struct Options {
    int kind = 0;
    bool autoCorrection = false, multiLine = false, secure = false;
    std::string placeholder = {};
};

void Open(std::string text, Options options);
void Close();
/// True until it is closed, ended or cancelled.
bool IsActive();
bool IsDone();
bool WasCancelled();

const std::string& Text();
void SetText(std::string text);
/// A wish of phones, whose keyboards have a line that shows the text.
void SetInputHidden(bool hidden);

}  // namespace engine::ScreenKeyboard
