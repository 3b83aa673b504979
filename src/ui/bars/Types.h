#pragma once

namespace ui {

/// Makes the classes of this folder known by name, and lets labels ask for the value of a bar that changes. The start
/// calls it once.
void RegisterBarTypes();

}  // namespace ui
