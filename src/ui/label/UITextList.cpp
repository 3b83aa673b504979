/*
 * Keeps the latest texts and shows as many of their lines as fit in the TextWidget on the same
 * node. Adding, clearing, scrolling and dragging all end in Turn, which breaks every kept text
 * into lines again, moves the window and sets the label's text. The position, turned_, is in lines
 * and counts from the newest end for eChat, otherwise from the oldest, which is why the signs
 * differ by style.
 */
#include "ui/label/UITextList.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "ui/label/TextWidget.h"
#include "ui/text/Markup.h"
#include "ui/widget/UIRoot.h"

namespace ui {

ENGINE_DEFINE(UITextList, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UITextList") {
    type.Stored("style", &UITextList::style)
        .Method("Add", &UITextList::Add)
        .Method("Clear", &UITextList::Clear)
        .Method("OnScroll", &UITextList::OnScroll)
        .Method("OnDrag", &UITextList::OnDrag);
}

namespace {

struct Line {
    std::string text;
    int number;  ///< in its text, from 0
};

// At least 1, because OnDrag and Turn divide by it.
float LineHeight(const TextWidget& label) {
    return std::max(static_cast<float>(label.fontSize()) + label.effectiveSpacingY(), 1.0f);
}

/// What ends the codes that a text leaves open, so that the next text doesn't get them.
std::string CodesBelow(const std::string& text) {
    const std::u16string units = engine::ToUtf16(text);
    // The state doesn't tell here whether a link is open, so isLink follows that apart from it.
    MarkupState state;
    state.Reset({});
    bool isLink = false;
    for (std::size_t i = units.find(u'['); i < units.size(); i = units.find(u'[', i)) {
        const MarkupCode code = MarkupCode::Read(units, i);
        state.Apply(code);
        if (code.kind == MarkupCode::Kind::Link || code.kind == MarkupCode::Kind::LinkEnd) isLink = !code.Ends();
        // Steps on by at least 1, or a bracket that begins no code would be found forever.
        i += static_cast<std::size_t>(std::max(code.length, 1));
    }
    std::string codes;
    // The first colour is the state's own base and needs no end; two open colours leave three
    // entries and give two ends.
    for (std::size_t i = 1; i < state.colors.size(); ++i) codes += "[-]";
    const std::pair<bool, const char*> ends[] = {
        {state.bold, "[/b]"},        {state.italic, "[/i]"},   {state.underline, "[/u]"},  {state.strike, "[/s]"},
        {state.ignoreColor, "[/c]"}, {state.subSup, "[/sub]"}, {state.alpha != 1, "[ff]"}, {isLink, "[/url]"}};
    for (const auto& [isOpen, end] : ends)
        if (isOpen) codes += end;
    return codes;
}

/// Adds a text's lines, and gives their number.
int Break(TextWidget& label, const std::string& text, std::vector<Line>& lines) {
    std::string broken = text.empty() ? text : label.BreakLines(text);
    if (label.supportEncoding()) broken += CodesBelow(text);
    // The added line end makes an empty text count as one empty line and keeps an empty last line,
    // which getline would otherwise drop.
    std::istringstream stream(broken + '\n');
    int count = 0;
    for (std::string line; std::getline(stream, line); ++count) lines.push_back({std::move(line), count});
    return count;
}

/// The codes of the same text's lines above that one, such as its colour.
std::string CodesAbove(TextWidget& label, const std::vector<Line>& lines, int line) {
    std::string above;
    for (int i = line - lines[static_cast<std::size_t>(line)].number; i < line; ++i)
        above += lines[static_cast<std::size_t>(i)].text;
    return engine::ToUtf8(label.SubstringCalculateOffset(engine::ToUtf16(above), 0, 0));
}

}  // namespace

void UITextList::Add(const std::string& text) {
    texts_.push_back(text);
    if (texts_.size() > kMost) texts_.pop_front();
    // Who reads what was written before goes on reading it.
    auto* label = turned_ >= 1 && style == TextListStyle::eChat ? GetNode().GetComponent<TextWidget>() : nullptr;
    std::vector<Line> added;
    Turn(label ? static_cast<float>(Break(*label, text, added)) : 0);
}

void UITextList::Clear() {
    texts_.clear();
    // With no lines left, the clamp in Turn takes the position back to 0 and the label gets an
    // empty text.
    Turn(0);
}

void UITextList::OnScroll(float delta) {
    Turn(style == TextListStyle::eChat ? delta * 10 : delta * -10);
}

void UITextList::OnDrag(engine::Vector2 delta) {
    const auto* label = GetNode().GetComponent<TextWidget>();
    if (!label) return;
    // Stays a fraction, so that small drags add up: 30 adjusted pixels at a line height of 20 are
    // 1.5 lines.
    const float lines = delta.y * UIRoot::GetPixelSizeAdjustmentOf(GetNode()) / LineHeight(*label);
    Turn(style == TextListStyle::eChat ? -lines : lines);
}

void UITextList::Turn(float lines) {
    auto* label = GetNode().GetComponent<TextWidget>();
    if (!label) return;
    std::vector<Line> all;
    for (const std::string& one : texts_) Break(*label, one, all);
    const int count = static_cast<int>(all.size());
    // A line count of 0 or less sets no limit of its own.
    const int limit = label->maxLineCount() > 0 ? label->maxLineCount() : count;
    const int room =
        std::max(std::min(static_cast<int>(static_cast<float>(label->height()) / LineHeight(*label)), limit), 1);
    const int most = std::max(count - room, 0);
    turned_ = std::clamp(turned_ + lines, 0.0f, static_cast<float>(most));
    const int turned = static_cast<int>(turned_), first = style == TextListStyle::eChat ? most - turned : turned;
    // The window may begin in the middle of a text, whose colour was set in a line above and has
    // to be repeated.
    std::string text = all.empty() ? "" : CodesAbove(*label, all, first);
    for (int i = first; i < std::min(first + room, count); ++i)
        text += (i > first ? "\n" : "") + all[static_cast<std::size_t>(i)].text;
    label->SetText(text);
}

}  // namespace ui
