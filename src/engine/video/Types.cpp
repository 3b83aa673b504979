/*
 * Registers the clip and player types by asking for each.
 */
#include "engine/video/Types.h"

#include "engine/video/VideoPlayer.h"

namespace engine {

void RegisterVideoTypes() {
    TypeOf<VideoClip>();
    TypeOf<VideoPlayer>();
}

}  // namespace engine
