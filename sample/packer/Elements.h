#pragma once

#include <string_view>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace sample {

/// The skills of the game, which the client calls elements. Each has its number and name, and below it its tracks in
/// the order of their numbers, from 1, with their kind and the seconds at which they begin and end. What a track shows
/// can move along keys, which stand below it:
///
///     element 1 flare MaxPlayTime=4
///       AttachBone 0.2 1.5 show=spark AttachPoint=v_weapon_r
///         0 scale=1,1,1
///         0.5 scale=2,2,2 offset=0,1,0 rotation=0,90,0
///       AttachPos 0 1 show=spark OnSource=false LinkTrackIndex=1 LinkType=after HitFrame=5
///
/// The settings are the fields of the client's own records, in src/element; kinds are called as ElementTrackTypeNames
/// says. `show` is an effect, a model, a sound, or the picture that an image effect works with.
///
/// A track that waits for another one begins `after` it or `with` it. One that begins `with` another keeps the end that
/// its own line names, and its HitFrame tells nothing.
///
/// Keys count from their track's start. Those of speeds (of all that flies) and of volumes count from the element's.
///
/// Shakes and sounds act only where the camera looks at the caster or at the target, as at a player's own figure.
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeElements(std::string_view text, const Numbers& numbers);

}  // namespace sample
