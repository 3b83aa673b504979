#pragma once

#include <string_view>

#include "packer/Models.h"
#include "packer/Sources.h"

namespace sample {

/// The weather of all maps. The first lines say what there can be, each with a name of its own, and maps with their
/// areas show some of it:
///
///     particles drizzle effect=rain rate=80 height=3
///     picture drops texture=drops scroll=0,-0.05
///     view low angle=12 distance=7
///
///     map 2                                              // a row of tables/game/map.csv
///     area from=38,22 to=55,38 shows=drizzle,drops
///
/// What the lines can say:
/// - particles (name): effect, rate (of each of four copies around the camera, up to 110 a second), height (over the
///   camera), turn=x,y,z, scatter, margin
/// - picture (name): texture, and scroll=x,y (how often it passes in a second, to the right and up), or
///   frames=(columns),(rows),(seconds for each). `place` is its middle and half its size: place=0,0,1.5,1 covers the
///   whole view
/// - view (name): angle, turn and distance of the camera
/// - map (number): shows, which is for the map outside of its areas
/// - area: from, to, shows. The first one counts where two lie over each other
///
/// What an area doesn't show ends there, but the camera stays where it is. Lines.h tells what all lines have in common.
/// Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeWeather(const Sources& sources, std::string_view text, const Numbers& numbers);

}  // namespace sample
