#pragma once

namespace element {

/// Tracks that hang something on figures or put it beside them, and sounds.
void RegisterAttachTracks();

}  // namespace element
