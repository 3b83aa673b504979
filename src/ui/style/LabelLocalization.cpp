/*
 * Replaces a label's text by its translation when the node wakes. Awake saves the template's text,
 * then OnLocalize gets the key, looks it up and hands the unescaped result to SetValue. Key and
 * PrefabText fill their fields when these are empty and otherwise keep what is there.
 */
#include "ui/style/LabelLocalization.h"

#include "core/language/Localization.h"
#include "engine/scene/Node.h"
#include "ui/label/UILabel.h"

namespace ui {

ENGINE_DEFINE(LabelLocalization, StreamDataBehaviour, "CCore.Localization.LabelLocalization") {
    type.Stored("key", &LabelLocalization::key)
        .Stored("templateText", &LabelLocalization::templateText)
        .Stored("label", &LabelLocalization::label)
        .Method("OnLocalize", &LabelLocalization::OnLocalize);
}

UILabel* LabelLocalization::FindLabel() const {
    return label ? label.Get() : GetNode().GetComponent<UILabel>();
}

const std::string& LabelLocalization::Key() {
    if (!key.empty()) return key;
    label = FindLabel();
    if (!label) return key;
    // Line ends are spelled out, so "A", a line feed and "B" become the four characters A\nB.
    for (char c : label->text()) {
        if (c == '\n')
            key += "\\n";
        else if (c == '\r')
            key += "\\r";
        else
            key += c;
    }
    return key;
}

const std::string& LabelLocalization::PrefabText() {
    const UILabel* read = templateText.empty() ? FindLabel() : nullptr;
    if (read) templateText = read->text();
    return templateText;
}

void LabelLocalization::SetValue(const std::string& text) {
    if (label && !text.empty()) label->SetText(text);
}

void LabelLocalization::OnLocalize() {
    // Key() may fill the member, so it has to run before key is read.
    if (!Key().empty()) SetValue(UnescapeLineEnds(core::Localization::Instance->Get(key)));
}

void LabelLocalization::Awake() {
    // Has to come first, since OnLocalize overwrites the text that is saved here.
    PrefabText();
    OnLocalize();
}

std::string LabelLocalization::UnescapeLineEnds(std::string_view text) {
    std::string result;
    auto isLineEnd = [&](std::size_t i) { return i < text.size() && (text[i] == 'n' || text[i] == 'r'); };
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\') {
            result += text[i];
        } else if (text.substr(i, 2) == "\\\\" && isLineEnd(i + 2)) {
            result += text.substr(i, 3);
            // Skips the second backslash and the letter, which would otherwise be read as a line
            // end of their own.
            i += 2;
        } else if (isLineEnd(i + 1)) {
            result += text[++i] == 'n' ? '\n' : '\r';
        } else {
            result += '\\';
        }
    }
    return result;
}

}  // namespace ui
