#pragma once

#include <string_view>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace sample {

/// A film that the game itself plays. The first line is about the whole film, each further one about something in it,
/// with the seconds at which that begins and ends, and below it what it is like from a time on:
///
///     film 12 sound=own fog=off
///     camera 0 12 view=45
///       0 at=4,3,-9 bend=8,4,-6 look=ship
///       5 clip=wreck_flight
///     role ship 0 12 figure=7
///       0 at=3,-0.45,4 turn=90 play=walk
///     sound thunder 5 8
///     shake 5 6.5 by=0.4,0.4,0 less=0.3
///
/// What the lines can say:
/// - film: `world=game` plays it in the game's own world, else it has one for itself. `windows=game`, `sound=own` and
///   `fog=off` say what is seen and heard beside it; `alone=yes` shows nothing that it doesn't bring
/// - camera: `view` degrees, `height` without perspective, `near`, `far`, `color` behind everything
/// - role: `figure`, a row of the table of figures, or `player`, 1 to 3, for a player's own; `copy=no` borrows him
/// - window: an interface by its name, with `id` for the scripts
/// - skill: its number, `from` and `to` a role or a place
/// - sound: `volume`, `in` and `out` seconds to fade, `loop=yes`. Only what loops can fade `in`
/// - shake: `by` how far, `less` each second
///
/// And below them, after the seconds:
/// - `at`: a place. The way from there to the next one bends towards one or two others, `bend=1,2,3/4,5,6`. On the way
///   it `halts=3+1.5/6+1`, at these times for so many seconds
/// - `turn` or `angles`: degrees about the vertical axis, or all three
/// - `look`: a role to look at, with `offset`. `face=way`, or `level` for a way that climbs
/// - `scale`
/// - `go`: `now` or `late` for what doesn't glide to the next place, angle or size
/// - `play`: an animation, with seconds to `fade`. `ride`: a figure that he rides on, from the second animation on,
///   with what that plays, `gait`, and when he gets off, `for`
/// - `wear` and `off`: clothes, all or one piece, `coat:oilskin`. `hold` and `drop`: a thing in a hand, such as
///   `right:lantern`. What is dropped has a row in the table of features
/// - `clip`: a recorded flight of the camera, which is an "anim" without a figure
///
/// With `sound=own` only those sounds are heard whose bus belongs to sound group 8, as Sounds.lua arranges it.
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line. Adds
/// the resources that the film needs at once.
core::Bytes MakeCutScene(const Sources& sources, std::string_view text, const Numbers& numbers);

}  // namespace sample
