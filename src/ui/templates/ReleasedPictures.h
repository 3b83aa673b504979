#pragma once

#include "engine/objects/Handle.h"

namespace engine {
class Texture2D;
}

namespace ui {

/// Pictures that nobody holds any more, though widgets may still show them. Main thread only.
namespace ReleasedPictures {

void Add(engine::Handle<engine::Texture2D> picture);
/// Ends those that no UITexture has, be it hidden or not.
void Sweep();

}  // namespace ReleasedPictures
}  // namespace ui
