#include "ui/label/UITextList.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "engine/scene/Node.h"
#include "ui/label/TextWidget.h"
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

float LineHeight(const TextWidget& label) {
    return std::max(static_cast<float>(label.fontSize()) + label.effectiveSpacingY(), 1.0f);
}

}  // namespace

void UITextList::Add(const std::string& text) {
    texts_.push_back(text);
    if (texts_.size() > kMost) texts_.pop_front();
    Turn(0);
}

void UITextList::Clear() {
    texts_.clear();
    Turn(0);
}

void UITextList::OnScroll(float delta) {
    Turn(style == TextListStyle::eChat ? delta * 10 : delta * -10);
}

void UITextList::OnDrag(engine::Vector2 delta) {
    const auto* label = GetNode().GetComponent<TextWidget>();
    if (!label) return;
    const float lines = delta.y * UIRoot::GetPixelSizeAdjustmentOf(GetNode()) / LineHeight(*label);
    Turn(style == TextListStyle::eChat ? -lines : lines);
}

void UITextList::Turn(float lines) {
    auto* label = GetNode().GetComponent<TextWidget>();
    if (!label) return;
    std::vector<std::string> all;
    for (const std::string& one : texts_) {
        std::istringstream stream((one.empty() ? one : label->BreakLines(one)) + '\n');
        for (std::string line; std::getline(stream, line);) all.push_back(line);
    }
    const int count = static_cast<int>(all.size());
    const int limit = label->maxLineCount() > 0 ? label->maxLineCount() : count;
    const int room =
        std::max(std::min(static_cast<int>(static_cast<float>(label->height()) / LineHeight(*label)), limit), 1);
    const int most = std::max(count - room, 0);
    turned_ = std::clamp(turned_ + lines, 0.0f, static_cast<float>(most));
    const int turned = static_cast<int>(turned_), first = style == TextListStyle::eChat ? most - turned : turned;
    std::string text;
    for (int i = first; i < std::min(first + room, count); ++i)
        text += (i > first ? "\n" : "") + all[static_cast<std::size_t>(i)];
    label->SetText(text);
}

}  // namespace ui
