/*
 * Sets up the blocks of a flat map's package and, after reading, drops references to things that
 * don't exist. The constructor adds the blocks with their defaults; SceneDataFile::Initialize
 * fills them and then calls RemoveLostThings.
 */
#include "scene/package/SceneConfig2D.h"

namespace scene {
namespace {

/// In the order of their slots, which is part of the format.
const std::vector<std::string> kKinds2D = {
    "Block",         "EntityList",   "FarEntityList", "LittleEntityList", "EntityStaticInfo",     "TerrainType",
    "Quaddtree",     "RoadPoint",    "EventTrigger",  "InteractiveData",  "TransparentLayerData", "SceneCutData",
    "CameraSetting", "PathPointMap", "DynamicBlock",  "BackgoundImage",   "VorraBackground",      "VorraBounds"};

}  // namespace

// The order of these calls is free, since the slot comes from the place of the name in kKinds2D:
// "TerrainType" is always slot 6. The names must match that list letter by letter, or GetKind
// throws.
SceneConfig2D::SceneConfig2D(const MapInfo& map) : SceneDataFile("SceneConfig2D", kKinds2D) {
    blocked = Add<BlockData2D>("Block", map);
    entities = Add<EntityList>("EntityList");
    farEntities = Add<EntityList>("FarEntityList");
    staticInfo = Add<EntityStaticInfo>("EntityStaticInfo");
    terrain = Add<TerrainTypeData>("TerrainType", map);
    tree = Add<QuadTreeData>("Quaddtree");
    roads = Add<RoadPointData>("RoadPoint", MapForm::eFlat);
    transparency = Add<TransparentLayerData>("TransparentLayerData", map);
    cut = Add<SceneCutData>("SceneCutData");
    camera = Add<CameraSetting2D>("CameraSetting");
    roadPointOfCell = Add<PathPointMap>("PathPointMap", MapForm::eFlat);
    dynamicBlocks = Add<DynamicBlock>("DynamicBlock");
    background = Add<BackgroundImage2D>("BackgoundImage");
}

void SceneConfig2D::RemoveLostThings() {
    // Afterwards each thing has an info at its own index: 5 things with 3 stored infos get 2
    // default ones, and surplus infos are cut off.
    staticInfo->near.resize(entities->objects.size());
    staticInfo->far.resize(farEntities->objects.size());
    RemoveFromTree(tree->root);
}

void SceneConfig2D::RemoveFromTree(QuadTreeNode2D& node) {
    // An index of -1 is erased too, though CheckThing doesn't log it.
    std::erase_if(node.entityIds,
                  [&](int index) { return CheckThing(index, entities->objects.size(), "the tree") < 0; });
    for (const std::unique_ptr<QuadTreeNode2D>& child : node.children)
        if (child) RemoveFromTree(*child);
}

}  // namespace scene
