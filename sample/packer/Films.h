#pragma once

#include <string_view>

#include "core/stream/Bytes.h"
#include "packer/Sources.h"

namespace sample {

/// A film made of pictures, over which the view moves, and of what is told below them:
///
///     sound art/storm.tune
///     picture art/film/calm.jpg 4 0.5,0.5,1 0.6,0.5,0.8
///       It was a still evening, and the sea lay like glass.
///
/// A picture has its seconds, and where the view begins and ends: its middle from the left and from above, and its
/// width, all as parts of the picture. The sound ends with the film. "//" begins a remark. Throws engine::DataError,
/// which names what is wrong and the line.
core::Bytes MakeFilm(const Sources& sources, std::string_view text);

}  // namespace sample
