#pragma once

#include <set>
#include <string>
#include <string_view>

#include "packer/Models.h"

namespace sample {

/// The sounds of the game, as one text that both functions read. First how they are mixed, then the banks, each with
/// its sounds below it:
///
///     bus Music volume=0.8
///     group Sea Surf Ships            // a slider "vca:/Sea" over two buses
///     snapshot Storm fade=1 Music=0.2
///     bank harbour                    // a resource of the type "sound"
///       bell Ships art/bell.tune
///       surf Surf art/surf.ogg space loop fade=1 volume=0.5
///
/// A sound has a bus, and a tune or a sound file; the game plays it by its name. "space" makes it grow quiet with the
/// distance. Throw engine::DataError and name the line that they can't read.
core::Bytes MakeSoundConfig(std::string_view text, const Numbers& numbers);
std::set<std::string> ListSounds(std::string_view text);
/// The bank of that name.
core::Bytes MakeSoundBank(const Sources& sources, std::string_view text, const std::string& name);

}  // namespace sample
