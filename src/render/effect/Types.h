#pragma once

namespace render {

/// Makes the classes of this folder known by name.
void RegisterEffectTypes();

}  // namespace render
