/*
 * Sorts the things of a flat map into layers by hanging their nodes below one node per layer. Two
 * tables, indexed by the number of the SceneLayer2DKind, give the sorting layers and the nodes'
 * names. SceneLayerRoots makes its nodes at once and destroys them with itself, while
 * StaticObjectLayerRoots finds or makes them by name when needed.
 */
#include "scene/flat/SceneLayerRoots.h"

#include <algorithm>
#include <string>

#include "engine/render/SortingGroup.h"
#include "object/node/ObjectWrapper.h"
#include "render/option/GameObjectOption2D.h"

namespace scene {

using core::SceneLayer2DKind;
using engine::Node;

namespace {

// The order must stay that of the enum, and of kNodes below.
constexpr SceneLayer2D kLayers[] = {{"Far Entity"}, {"Terrain"}, {"Scene Entity"}, {"Default"}, {"Top Most"}};
constexpr const char* kNodes[] = {"FarEntities", "Terrain", "SceneEntities", "Default", "TopMost", "Others"};
// 5, the place after the last layer, where kNodes has its extra name.
constexpr std::size_t kOthers = std::size(kLayers);

std::size_t PlaceOf(SceneLayer2DKind kind) {
    return static_cast<std::size_t>(kind);
}

}  // namespace

const SceneLayer2D& SceneLayer2D::GetByKind(SceneLayer2DKind kind) {
    // A negative number becomes huge in the cast and so ends at eDefault too.
    return kLayers[PlaceOf(kind) < kOthers ? PlaceOf(kind) : PlaceOf(SceneLayer2DKind::eDefault)];
}

void SceneLayer2D::Apply(engine::SortingGroup& group) const {
    group.sortingLayer = engine::SortingLayer::Find(name);
}

SceneLayerRoots::SceneLayerRoots() : root_(engine::Create<Node>("SceneObjects")) {
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        layers_[i] = engine::Create<Node>(kNodes[i]);
        layers_[i]->GetTransform().SetParent(&root_->GetTransform());
        // No sorting group for this one: its things bring their own.
        if (i == kOthers) continue;
        auto& option = *layers_[i]->AddComponent<render::GameObjectOption2D>();
        option.SetIsRoot(true);
        kLayers[i].Apply(*option._sg);
    }
}

SceneLayerRoots::~SceneLayerRoots() {
    engine::DestroyImmediate(root_);
}

void SceneLayerRoots::SetParent(const object::ObjectWrapper& thing) {
    // A thing without a node is passed over.
    if (thing.GetNode()) SetParent(*thing.GetNode(), thing.GetInfo()->m_e2DLayer);
}

void SceneLayerRoots::SetParent(Node& node, SceneLayer2DKind layer) {
    // Numbers beyond the layers end at the node for others: 9 becomes 5. GetByKind would choose
    // eDefault instead.
    node.GetTransform().SetParent(&layers_[std::min(PlaceOf(layer), kOthers)]->GetTransform(), false);
}

void SceneLayerRoots::AttachToOthers(Node& node) {
    node.GetTransform().SetParent(&layers_[kOthers]->GetTransform());
}

void StaticObjectLayerRoots::SetLayer(Node& node, SceneLayer2DKind kind) {
    if (PlaceOf(kind) >= kOthers) return;
    // Place 1 gives "TerrainLayer". Later calls find the node by this name, so renaming it makes a
    // second one.
    const std::string name = std::string(kNodes[PlaceOf(kind)]) + "Layer";
    Node* layer = Node::Find(name);
    if (!layer) {
        layer = engine::Create<Node>(name);
        SceneLayer2D::GetByKind(kind).Apply(*layer->AddComponent<engine::SortingGroup>());
        // Looked for just when a layer is new; a layer that was found stays below its parent.
        Node* scene = Node::Find("Scene");
        if (!scene) scene = engine::Create<Node>("Scene");
        layer->GetTransform().SetParent(&scene->GetTransform());
    }
    node.GetTransform().SetParent(&layer->GetTransform());
}

}  // namespace scene
