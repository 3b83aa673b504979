#pragma once

namespace media {

/// Makes the classes of this folder known by name, and says which one stands for the sound configuration.
void RegisterSoundTypes();

}  // namespace media
