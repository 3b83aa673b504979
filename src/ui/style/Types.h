#pragma once

namespace ui {

/// Makes the classes of this folder known by name, and has labels follow the language from now on. The start calls it
/// once.
void RegisterStyleTypes();

}  // namespace ui
