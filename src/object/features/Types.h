#pragma once

namespace object {

/// Makes the features of this folder known.
void RegisterFeatureTypes();

}  // namespace object
