#pragma once

#include "engine/objects/Handle.h"

namespace engine {

/// Materials and meshes that renderers and filters copied for themselves, and left behind. Clones may
/// still use them.
namespace PrivateCopies {

void Leave(AnyHandle copy);
/// Ends those that nobody uses any more.
void Sweep();

}  // namespace PrivateCopies
}  // namespace engine
