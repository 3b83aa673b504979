#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabel;

/// Translates the label on the same node once, when it wakes.
class LabelLocalization : public StreamDataBehaviour {
    ENGINE_TYPE(LabelLocalization);

public:
    /// By which the translation is found. Empty, it is the label's own text, with \n and \r for its line ends.
    std::string key;
    std::string templateText;
    /// Where the template names none, the one on the node is translated, but only if it gives the key as well.
    engine::Handle<UILabel> label;

    const std::string& Key();
    /// What the label said in its template, before it was translated.
    const std::string& PrefabText();
    /// Ignores an empty text.
    void SetValue(const std::string& text);
    void OnLocalize();
    void Awake() override;

    /// "\n" and "\r" in a translation become line ends, and "\\n" stays as it is.
    static std::string UnescapeLineEnds(std::string_view text);

private:
    /// That of the template, or else the one on the same node.
    UILabel* FindLabel() const;
};

}  // namespace ui
