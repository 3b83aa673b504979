#pragma once

#include <string_view>

namespace engine {

class Node;

/// Scenes that are added to the running one.
///
/// A scene is a tree of nodes in a bundle that is loaded at that moment, under the scene's name.
namespace Scenes {

/// Adds the scene under a node of its name. Null where no loaded bundle has it, or it is there already.
Node* Add(std::string_view name);
/// Null while it isn't there.
Node* Find(std::string_view name);
/// Destroys all that is left of it, at once. False where it isn't there.
bool Unload(std::string_view name);

}  // namespace Scenes
}  // namespace engine
