#pragma once

namespace ui {

/// Makes the classes of this folder known by name, and answers those who ask for popup lists and for controls that keys
/// can reach.
void RegisterControlTypes();

}  // namespace ui
