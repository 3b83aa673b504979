#pragma once

namespace object {

/// Lets scenes have sounds and videos.
void RegisterMediaTypes();

}  // namespace object
