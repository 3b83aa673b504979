/*
 * Sets up the blocks of a 3D map's package and, after reading, clears references to things that
 * don't exist. The constructor creates each block with its defaults under a name from kKinds3D,
 * which decides its slot; SceneDataFile::Initialize then reads the data and calls
 * RemoveLostThings. That step walks the tree and the triggers, both of which name things by their
 * index in the entity lists. DescribeBlock stands apart and only looks up a text for a kind.
 */
#include "scene/package/SceneDataFile3D.h"

#include <algorithm>

#include "scene/tables/MapTable.h"

namespace scene {
namespace {

/// In the order of their slots, which is part of the format.
const std::vector<std::string> kKinds3D = {"DLight",
                                           "DLight2",
                                           "DLight_Scene",
                                           "Shadow",
                                           "CameraData",
                                           "EntityList",
                                           "LittleEntityList",
                                           "RenderSetting",
                                           "Heights",
                                           "Block",
                                           "TerrainType",
                                           "HeightMesh",
                                           "FarEntityList",
                                           "Quaddtree",
                                           "StaticArea",
                                           "SimpleTerrainMesh",
                                           "AutoMove",
                                           "RoadPoint",
                                           "Plant",
                                           "PointLight",
                                           "PointLightSet",
                                           "LightMap",
                                           "EventTrigger",
                                           "SkyBox",
                                           "InteractiveData",
                                           "EntityStaticInfo",
                                           "PathPointMap",
                                           "DynamicBlock",
                                           "ShadowSetting",
                                           "PostEffect",
                                           "SceneLight",
                                           "HeightMap",
                                           "SceneGroupData",
                                           "SceneMergeData"};

}  // namespace

// Adding in another order changes nothing in the format, but moving a name within kKinds3D does.
// "Block" is slot 10 here and slot 1 in a flat map, so the two lists can't be swapped. Some kinds,
// such as "Shadow" and "PointLight", keep their slot without getting a block here, which holds the
// later slots in place.
SceneDataFile3D::SceneDataFile3D(const MapInfo& map) : SceneDataFile("SceneConfig", kKinds3D) {
    figureLight = Add<DirectionalLightData>("DLight");
    entities = Add<EntityList3D>("EntityList");
    blocked = Add<BlockData3D>("Block", map);
    // Both pointers share one block: terrain is how code for both kinds of maps reaches it, areas
    // keeps the 3D type.
    terrain = areas = Add<TerrainTypeData3D>("TerrainType", map);
    roads = Add<RoadPointData>("RoadPoint", MapForm::e3D);
    plants = Add<PlantData>("Plant");
    camera = Add<CameraData>("CameraData");
    rendering = Add<RenderSetting>("RenderSetting");
    farEntities = Add<EntityList3D>("FarEntityList");
    // The same type as figureLight, but a block of its own in slot 3.
    sceneryLight = Add<DirectionalLightData>("DLight_Scene");
    tree = Add<QuadTreeData3D>("Quaddtree");
    pointLights = Add<PointLightSet>("PointLightSet");
    lightMaps = Add<LightMapData>("LightMap");
    triggers = Add<EventTrigger>("EventTrigger");
    sky = Add<SkyBoxData>("SkyBox");
    items = Add<InteractiveData>("InteractiveData");
    staticInfo = Add<EntityStaticInfo3D>("EntityStaticInfo");
    dynamicBlocks = Add<DynamicBlock>("DynamicBlock");
    // The map's base height goes in at construction, before anything is read.
    shadow = Add<ShadowSetting>("ShadowSetting", map.baseHeight);
    postEffects = Add<PostEffectData>("PostEffect");
    objectLight = Add<SceneLight>("SceneLight");
    merges = Add<SceneMergeData>("SceneMergeData");
    heights = Add<HeightsData>("Heights");
    roadPointOfCell = Add<PathPointMap>("PathPointMap", MapForm::e3D);
    heightMap = Add<HeightMapData>("HeightMap");
    groups = Add<SceneGroupData>("SceneGroupData");
}

// Gives an empty view for a kind without a text, such as "LightMap" or "FarEntityList". The views
// point to string literals, so the result stays valid after the local table is gone.
std::string_view SceneDataFile3D::DescribeBlock(std::string_view kind) {
    constexpr std::pair<std::string_view, std::string_view> kDescriptions[] = {
        {"DLight", "平衡光配置"},
        {"DLight_Scene", "平衡光配置"},
        {"CameraData", "摄像机配置"},
        {"EntityList", "场景对象数据配置"},
        {"RenderSetting", "渲染设置数据"},
        {"Heights", "地形高度配置"},
        {"Block", "阻挡数据配置"},
        {"TerrainType", "地形类型配置"},
        {"Quaddtree", "四叉树划分数据"},
        {"Plant", "植被数据配置"},
        {"PointLight", "点光源数据配置"},
        {"PointLightSet", "点光源集合数据配置"},
        {"EventTrigger", "触发器配置数据"},
        {"SkyBox", "天空盒配置"},
        {"InteractiveData", "场景互动物配置"},
        {"EntityStaticInfo", "静态属性配置"},
        {"DynamicBlock", "动态阻挡配置"},
        {"ShadowSetting", "阴影配置"},
        {"PostEffect", "后期效果数据配置"},
        {"SceneLight", "场景区域光照设置数据"},
        {"HeightMap", "高度图配置"},
        {"SceneMergeData", "场景动态合并数据集"},
    };
    // Compares the whole name with the first half of each pair, so upper and lower case matter.
    const auto* found = std::ranges::find(kDescriptions, kind, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(kDescriptions) ? std::string_view() : found->second;
}

// Runs once all blocks are read, since it compares some blocks with the sizes of others.
void SceneDataFile3D::RemoveLostThings() {
    // Infos belong to things by index, so both lists must be equally long. Missing infos are
    // filled with defaults, and those beyond the last thing are dropped.
    staticInfo->near.resize(entities->objects.size());
    staticInfo->far.resize(farEntities->objects.size());
    RemoveFromTree(tree->root);
    for (TriggerArea& area : triggers->areas) {
        for (TriggerAction& action : area.actions) {
            // A lost thing becomes -1 rather than removing the action, which may still name a
            // valid thing in the other list. Each index is checked against its own list: with 10
            // near and 4 far things, a nearIndex of 6 stays while a farIndex of 6 is logged and
            // becomes -1.
            action.nearIndex = CheckThing(action.nearIndex, entities->objects.size(), "a trigger");
            action.farIndex = CheckThing(action.farIndex, farEntities->objects.size(), "a trigger");
        }
    }
}

// Tree indices refer to the near things only. Here a bad index is erased, since a node just lists
// its things and nothing depends on their positions; -1 goes as well, without a log entry.
void SceneDataFile3D::RemoveFromTree(BlockTreeNode& node) {
    std::erase_if(node.entityIndices,
                  [&](int index) { return CheckThing(index, entities->objects.size(), "the tree") < 0; });
    // Children are taken by reference so that the tree itself is changed, and a node without
    // children ends the recursion.
    for (BlockTreeNode& child : node.children) RemoveFromTree(child);
}

}  // namespace scene
