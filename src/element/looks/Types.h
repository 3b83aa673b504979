#pragma once

namespace element {

/// Tracks that change how figures look, what they play, and what the player sees of everything.
void RegisterLookTracks();

}  // namespace element
