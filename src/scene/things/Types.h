#pragma once

namespace scene {

/// Makes the things that stand on maps known.
void RegisterThingTypes();

}  // namespace scene
