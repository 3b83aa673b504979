#pragma once

namespace engine {

/// Makes the classes of this folder known by name, and with them the loader of assets of the kind "font",
/// which are font files as they stand.
void RegisterTextTypes();

}  // namespace engine
