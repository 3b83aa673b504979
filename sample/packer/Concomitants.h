#pragma once

#include <string_view>

#include "packer/Models.h"

namespace sample {

/// What goes along with the animations of models, each in a line:
///
///     bell ring effect=chime at=0,1.3,0 after=0.2 seconds=1.5
///     gull soar sound=surf shake=0.4
///
/// `effect`, `sound` and `shake`, which takes seconds, may stand together. `at` is the effect's place as seen from the
/// model. `after` and `seconds` are for effect and sound.
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeConcomitants(std::string_view text, const Numbers& numbers);

}  // namespace sample
