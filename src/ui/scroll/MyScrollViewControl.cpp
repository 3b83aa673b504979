/*
 * Moves a panel by whole rows, shifting clip offset and position by opposite amounts so that the
 * visible window stays put.
 */
#include "ui/scroll/MyScrollViewControl.h"

#include "engine/scene/Node.h"
#include "ui/panel/UIPanel.h"

namespace ui {

ENGINE_DEFINE(MyScrollViewControl, engine::Component, "UIExtend.List.MyScrollViewControl") {}

void MyScrollViewControl::Awake() {
    panel_ = GetNode().GetComponent<UIPanel>();
}

void MyScrollViewControl::ScrollRows(int targetRow, int rowLimit, int rowHeight, int currentRow) {
    if (!panel_) return;
    // With a limit of 4, going from row 2 to 5 moves 3 rows and to 9 moves 4; from row 4 on, a
    // target 4 or more rows ahead moves none.
    int rows = 0;
    if (targetRow > currentRow && targetRow - currentRow < rowLimit)
        rows = targetRow - currentRow;
    else if (rowLimit > currentRow)
        rows = rowLimit;
    const float way = static_cast<float>(rows) * static_cast<float>(rowHeight);
    panel_->SetClipOffset(panel_->clipOffset() - engine::Vector2{0, way});
    GetTransform().SetLocalPosition(GetTransform().LocalPosition() + engine::Vector3{0, way, 0});
}

}  // namespace ui
