#pragma once

#include "engine/video/VideoPlayer.h"

/// What a video is shown on, as files and scripts number it.
namespace media::VideoRenderModeUtil {

using RenderMode = engine::VideoPlayer::RenderMode;
constexpr RenderMode FromInt(int value) {
    return static_cast<RenderMode>(value);
}
constexpr int ToInt(RenderMode mode) {
    return static_cast<int>(mode);
}

}  // namespace media::VideoRenderModeUtil
