#pragma once

namespace engine {

/// Makes the classes of this folder known by name, and the loader of text assets with them.
void RegisterBundleTypes();

}  // namespace engine
