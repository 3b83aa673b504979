#pragma once

#include "core/stream/Bytes.h"

namespace engine {
class Node;
struct StoredAsset;
}  // namespace engine

namespace resource {

/// Trees of nodes as assets of a bundle, where their kind is "tree": interface templates, atlases, scenes.
///
///     bundle.Add("window", "tree", StoredTree::Write(*window));
///
/// What clones copy is stored. References to what lies outside the tree are kept by name: to an asset, or to a
/// component on the top node of another tree. It is looked for in the same bundle, then in what the bundle's
/// resource needs, then in all bundles that are loaded.
namespace StoredTree {

core::Bytes Write(const engine::Node& root);
/// Below engine::TemplateRoot, so that nothing wakes. A class that nobody has registered is logged and left out.
engine::Node* Read(const engine::StoredAsset& asset);

}  // namespace StoredTree
}  // namespace resource
