#pragma once

namespace tools {

/// Makes the panels known by name, and lets the log console hear the client's messages.
void RegisterPanelTypes();

}  // namespace tools
