#pragma once

#include "core/stream/Bytes.h"
#include "engine/objects/Delegate.h"

namespace engine {
class Node;
}

namespace resource {

/// Stores a live tree of nodes as a template, whatever its components are.
///
/// Meshes go along. Materials, textures, animations and fonts stand in it by the ids of their resources, and
/// shaders by their numbers in the table of shaders. Skinned meshes need their bones below a node "bip001";
/// what else is there isn't stored. Fields that templates can't hold are logged and left out.
namespace TreeWriter {

/// -1 for none.
using IdOf = engine::Delegate<int(const engine::Object& asset)>;

core::Bytes Write(const engine::Node& root, const IdOf& idOf);

}  // namespace TreeWriter
}  // namespace resource
