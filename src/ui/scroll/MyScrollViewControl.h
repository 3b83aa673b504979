#pragma once

#include "engine/scene/Component.h"

namespace ui {

class UIPanel;

/// Scrolls its panel by whole rows, without a scroll view.
class MyScrollViewControl : public engine::Component {
    ENGINE_TYPE(MyScrollViewControl);

public:
    void ScrollRows(int targetRow, int rowLimit, int rowHeight, int currentRow);
    void Awake() override;

private:
    engine::Handle<UIPanel> panel_;
};

}  // namespace ui
