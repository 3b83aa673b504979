#pragma once

#include <string>
#include <string_view>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace sample {

/// A scene that stands behind the login, before there is a world: a tree of nodes as Trees.h tells, whose first node
/// bears the scene's name. Nodes have these settings besides:
///
///     old at=-0.8,0,0 clothes=oilskin figure=keeper clips=art/keeper.clips
///
/// - figure: a model of that name, or the file of a figure
/// - clothes: another one with the same bones, which the figure after it wears
/// - clips: an Animator for the clips of that file, which begins with the first one
///
/// All that the scene needs lies in its own file. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeScene(const Sources& sources, std::string_view text, const std::string& name, const Numbers& numbers);

}  // namespace sample
