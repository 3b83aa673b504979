#pragma once

#include <string_view>

#include "core/stream/Bytes.h"

namespace sample {

/// Plays a tune into a WAV file. A line is a note and its seconds, such as "A4 0.5" or "C#5 0.25"; "-" rests and
/// what follows "//" is a remark. "with horn" changes the instrument, which is a bell at first: there are bell, flute,
/// horn, surf and wood. "at -0.5" says where the next notes come from, -1 at the left to 1 at the right; the tune of a
/// sound in space does without. Throws engine::DataError and names the line that it can't read.
core::Bytes PlayTune(std::string_view text);

}  // namespace sample
