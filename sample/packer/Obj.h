#pragma once

#include <string_view>

namespace engine {
class Mesh;
}

namespace sample {

/// Makes a mesh of a Wavefront file's text: its lines "v", "vt", "vn" and "f". Such files are right-handed, with
/// z towards the viewer. Throws engine::DataError and names the line that it can't read.
engine::Mesh* ReadObj(std::string_view text);

}  // namespace sample
