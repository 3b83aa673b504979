#pragma once

namespace resource {

/// Makes the classes of this folder known: those of resources by their kinds, the table of animations, and the
/// kinds of assets in bundles.
void RegisterKindTypes();

}  // namespace resource
