#pragma once

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace ui {

class UIPanel;

/// Keeps its node in the middle of a panel's rectangle while the content scrolls.
class AutoPanelCenterPosition : public engine::Component {
    ENGINE_TYPE(AutoPanelCenterPosition);

public:
    engine::Handle<UIPanel> muipanel;  ///< that of the parent where none is set

    void Awake() override;
    void LateUpdate() override;

private:
    engine::Vector2 region_, offset_;  ///< as they were last seen
};

}  // namespace ui
