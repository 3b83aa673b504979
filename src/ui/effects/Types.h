#pragma once

namespace ui {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterEffectTypes();

}  // namespace ui
