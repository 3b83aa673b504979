#pragma once

#include "ui/controls/UIKeyNavigation.h"

namespace ui {

/// Key navigation with the neighbours that older templates name.
class UIButtonKeys : public UIKeyNavigation {
    ENGINE_TYPE(UIButtonKeys);

public:
    engine::Handle<UIButtonKeys> selectOnClick, selectOnUp, selectOnDown, selectOnLeft, selectOnRight;

    void Upgrade();
    void OnEnable() override;
};

}  // namespace ui
