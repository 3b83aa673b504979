#pragma once

namespace object {

/// Makes models and effects known, and who shows effects.
void RegisterNodeTypes();

}  // namespace object
