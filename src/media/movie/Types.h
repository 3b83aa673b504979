#pragma once

namespace media {

/// Makes the classes of this folder known by name.
void RegisterMovieTypes();

}  // namespace media
