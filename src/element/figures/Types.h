#pragma once

namespace element {

/// Tracks that push, move, turn and scale figures.
void RegisterFigureTracks();

}  // namespace element
