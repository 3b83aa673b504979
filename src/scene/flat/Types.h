#pragma once

namespace scene {

/// Makes the things of flat maps known.
void RegisterFlatMapTypes();

}  // namespace scene
