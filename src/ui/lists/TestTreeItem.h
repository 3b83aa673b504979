#pragma once

#include "ui/lists/MyTreeItem.h"

namespace ui {

/// A row with a second background.
class TestTreeItem : public MyTreeItem {
    ENGINE_TYPE(TestTreeItem);

public:
    engine::Handle<UISprite> bgex;  ///< moves with `bg`
    void Indent() override;
};

}  // namespace ui
