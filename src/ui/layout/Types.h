#pragma once

namespace ui {

/// Makes the classes of this folder known by name, and lets tweens find the tables around them. The start calls it
/// once.
void RegisterLayoutTypes();

}  // namespace ui
