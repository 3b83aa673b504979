#pragma once

#include <set>
#include <string>

#include "packer/Models.h"

namespace sample {

/// Many small pictures in one texture, as the bundle of an interface atlas. Each line of its text is a picture and
/// the name by which sprites ask for it:
///
///     paper art/ui/paper.png border=24,24,20,20
///     lamp art/ui/lamp.png
///
/// A border keeps its size when the picture is stretched: left, right, top and bottom, in pixels. Without one the
/// picture loses its transparent edge, which widgets leave blank instead. Throws engine::DataError, which names what is
/// wrong.
core::Bytes MakeAtlas(const Sources& sources, std::string_view text, const std::string& name, const Numbers& numbers);
/// Their names alone.
std::set<std::string> ListSprites(std::string_view text);

}  // namespace sample
