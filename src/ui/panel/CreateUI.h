#pragma once

#include "ui/panel/UIPanel.h"

namespace ui::UITools {

/// A panel to put things on: one that is there, or a new one below a root of its own with a camera that draws the
/// layer. The transform, where there is one, comes to lie below it; one that has a panel at its top keeps its place.
/// `advanced3D` asks for a camera with perspective.
UIPanel* CreateUI(engine::Transform* transform, bool advanced3D, int layer);

}  // namespace ui::UITools
