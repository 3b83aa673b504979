#pragma once

namespace object {

/// Makes figures, and what hangs on them, known.
void RegisterDisplayTypes();

}  // namespace object
