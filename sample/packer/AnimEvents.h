#pragma once

#include <string_view>

#include "packer/Models.h"

namespace sample {

/// What models play when something happens to them. Things of maps use the tree 0:
///
///     event 1 rest plays=stand        // the number that maps send, and an animation
///     event 2 startle plays=soar
///     tree 0 events=rest,startle      // the first one is what they do by themselves
///     fade 1                          // seconds from one to the next
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeAnimEvents(std::string_view text, const Numbers& numbers);

}  // namespace sample
