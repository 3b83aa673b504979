#pragma once

#include <string>

namespace engine {
class Node;
class Sprite;
class Transform;
}  // namespace engine

/// What the first screens look like while no downloaded one replaces them.
namespace startup::FirstTemplates {

/// Each gives a new node, awake, with the view of that name.
engine::Node* MakeFirstMeet();
engine::Node* MakeFirstLogo();
engine::Node* MakeFirstAlert(engine::Transform* parent);

/// A picture of the package by its path without an ending. Null where there is none.
engine::Sprite* LoadSprite(const std::string& path);
/// A ring that is made to turn.
engine::Sprite* MakeSpinner();

/// Ends the node at once, with the pictures, textures and movies that it shows.
void DestroyWithAssets(engine::Node& node);

}  // namespace startup::FirstTemplates
