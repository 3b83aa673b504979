#pragma once

#include <deque>

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// Shows a list of texts in the label on its node, as many lines as that has room for. Fingers and the wheel turn it,
/// where the node has a collider. The oldest texts go once there are too many.
class UITextList : public StreamDataBehaviour {
    ENGINE_TYPE(UITextList);

public:
    static constexpr std::size_t kMost = 100;

    /// A text begins at its start, a chat shows the latest lines.
    TextListStyle style = TextListStyle::eText;

    void Add(const std::string& text);
    void Clear();

    // The messages.
    void OnScroll(float delta);
    void OnDrag(engine::Vector2 delta);

private:
    void Turn(float lines);

    std::deque<std::string> texts_;
    float turned_ = 0;  ///< lines, from the start or, in a chat, from the end
};

}  // namespace ui
