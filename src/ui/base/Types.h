#pragma once

namespace ui {

/// Makes the classes and enumerations of this folder known by name. The start calls it once.
void RegisterBaseTypes();

}  // namespace ui
