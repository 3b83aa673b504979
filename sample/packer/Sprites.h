#pragma once

#include <string>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace sample {

/// What a flat figure looks like while it plays an animation. The picture has five of it side by side, all of one size:
/// facing up, then turned against the clock by 45 degrees each, to down. The client mirrors them for the other side.
struct FigureSprites {
    core::Bytes file;
    int animation = 0;
};
/// The resource's name ends in that of the animation, as "pilot_stand" does. Throws engine::DataError for another one,
/// and for what is no picture.
FigureSprites MakeSprites(const core::Bytes& picture, const std::string& resource, const Numbers& numbers);

}  // namespace sample
