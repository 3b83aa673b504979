#pragma once

namespace resource {

/// Registers the constructors of stored components, and what reads the interface's data objects.
void RegisterComponentTypes();

}  // namespace resource
