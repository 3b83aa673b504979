/*
 * Writes the two numbers on the label and slides the panel's clip rectangle by the missing part of
 * its width. The panel is looked up again in SetProgress if Awake found none.
 */
#include "ui/bars/MyProgressBar.h"

#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "ui/label/UILabel.h"
#include "ui/panel/UIPanel.h"

namespace ui {

ENGINE_DEFINE(MyProgressBar, StreamDataBehaviour, "UIExtend.List.MyProgressBar") {
    type.Stored("m_lblText", &MyProgressBar::m_lblText);
}

void MyProgressBar::FindPanel() {
    panel_ = GetNode().GetComponent<UIPanel>();
    if (panel_) width_ = panel_->baseClipRegion().z;
}

void MyProgressBar::SetProgress(float current, float max) {
    if (!panel_) FindPanel();
    if (m_lblText)
        m_lblText->SetText(std::to_string(engine::Saturate<int>(current)) + "/" +
                           std::to_string(engine::Saturate<int>(max)));
    if (!panel_) return;
    const float share = max == 0 ? 0 : current / max;
    // Width 200 at 30 of 120 gives -(200 - 50) = -150; a full or overfull bar gives 0.
    panel_->SetClipOffset({-std::max(width_ - share * width_, 0.0f), panel_->clipOffset().y});
}

}  // namespace ui
