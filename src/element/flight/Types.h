#pragma once

namespace element {

/// Tracks that send something from one figure or place to another.
void RegisterFlightTracks();

}  // namespace element
