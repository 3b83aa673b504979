#pragma once

#include <string_view>

#include "packer/Sources.h"

namespace engine {
class Mesh;
}

namespace sample {

/// Makes a mesh of a Wavefront file's text: its lines "v", "vt", "vn" and "f". Such files are right-handed, with
/// z towards the viewer. Throws engine::DataError and names the line that it can't read.
engine::Mesh* ReadObj(std::string_view text);
/// The same, which also names the file.
engine::Mesh* ReadObj(const Sources& sources, const std::string& file);

}  // namespace sample
