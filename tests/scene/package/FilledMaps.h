/*
 * Builds maps in memory for tests of the scene file formats. Filled3D and FilledFlat start from
 * SmallMap and put values into the blocks of a file object, and Written turns such an object into
 * bytes that a test can read back. Many values refer to each other by index or id (things, tree,
 * triggers, merges), so changing one list means changing what points into it. Tests also check
 * several of the numbers.
 */
#pragma once

#include "core/stream/QelmarStream.h"
#include "render/graph/LightmapInfo.h"
#include "render/info/DisplayInfo.h"
#include "scene/package/SceneConfig2D.h"
#include "scene/package/SceneDataFile3D.h"
#include "scene/tables/MapTable.h"

namespace scene {

// A size of 6 by 5 with cells of 0.5 gives a blocking grid of 12 x 10 cells, on which byte counts
// in the tests rest.
inline MapInfo SmallMap() {
    MapInfo map;
    map.width = 6;
    map.height = 5;
    map.cellWidth = map.cellDepth = 0.5f;
    map.baseHeight = 3;
    return map;
}

inline DisplayInfoPtr Thing(const std::string& name, float x) {
    auto thing = std::make_shared<render::DisplayInfo>();
    thing->m_strName = name;
    thing->m_strResName = name + "_res";
    thing->m_uResID = 7;
    thing->m_pos = {x, 1, 2};
    thing->m_eObjectType = core::ObjectType::eSceneObject3D;
    thing->m_lightmaps.push_back(std::make_shared<render::LightmapInfo>());
    return thing;
}

// Point 0 keeps its defaults and has no links; point 1 has one of its own, so links that a road
// adds on reading can be told from it.
inline std::vector<RoadPoint> TwoRoadPoints(int id) {
    std::vector<RoadPoint> points(2);
    points[1].id = id;
    points[1].value = 1;
    points[1].place = {12.34f, 5};
    points[1].links.resize(1);
    points[1].links[0].id = id;
    points[1].links[0].length = 9;
    return points;
}

/// A map with something in each of its blocks.
inline std::unique_ptr<SceneDataFile3D> Filled3D() {
    auto file = std::make_unique<SceneDataFile3D>(SmallMap());
    file->figureLight->light = {.color = engine::kWhite, .intensity = 0.5f};
    file->figureLight->direction = {50, -30, 0};
    file->pointLights->lights = {{.range = 3}, {.range = 4, .position = {1, 2, 3}}};
    file->objectLight->enabled = file->objectLight->extraFlag = true;
    file->camera->fieldOfView = 40;
    file->rendering->fog = true;
    file->rendering->fogColor = {0.2f, 0.4f, 0.6f, 1};
    file->sky->resourceId = 12;
    file->shadow->direction = {0.5f, -1, 0.2f, 3};
    file->postEffects->effects = {{.worldType = 0, .effectKind = 2, .items = {{"strength", 0.5f}, {"size", 2}}}};

    file->entities->objects = {Thing("rock", 1), Thing("tree", 2)};
    file->farEntities->objects = {Thing("hill", 90)};
    LightMapInfo light{.objectId = 1, .materials = {.lit = true, .materialCount = 1}, .nodes = {3, LightMapNode()}};
    light.nodes[1] = {.hasParent = true, .parentIndex = 0, .name = "trunk", .collectMaterial = true};
    light.nodes[2] = {.lightMapIndex = 0, .hasParent = true, .parentIndex = 0, .name = "crown"};
    // The parents have to be set by now, for the children of node 0 are linked through them.
    light.LinkChildren();
    file->entities->lightMapInfos[1] = light;
    file->staticInfo->near = {{.hasMerge = true, .mergeId = 4, .mergeKind = 1}, {.minDeviceLevel = 1}};
    file->staticInfo->far = {{.hasVectors = true, .vectorB = {1, 2, 3}}};
    // One box for each near thing, in the same order: the tree stores places in that list, 0 for
    // the rock and 1 for the tree.
    file->tree->root =
        BlockTreeNode::Build(std::vector<engine::Bounds>{{{1, 1, 2}, {1, 1, 1}}, {{5, 1, 2}, {1, 1, 1}}});
    file->groups->groups = {{.groupId = 5, .groupName = "fair", .members = {Thing("tent", 3)}}};
    file->lightMaps->textures = {{31, "light0"}};

    file->blocked->SetBlocked(11, 9, true);
    // Cell 7 is column 1 of row 1 in rows of 6. The low four bits hold the terrain type 3, the
    // next ones the extended type 5, and those from bit 24 on the area index 58.
    file->areas->cells[7] = 3u | 5u << 4 | 58u << 24;
    file->areas->areaCount = 2;
    file->heights->Resize(6, 5);
    file->heights->SetHeight(2, 1, -2.5f);
    file->heightMap->textureName = "heights";
    file->plants->detail.samples = {{1, engine::kUp}, {2, engine::kUp}};
    file->plants->detail.terrain.layers.resize(1);
    file->plants->detail.maps = {{.rows = 2, .columns = 3, .blades = {1, 2, 3, 4, 5, 6}}};

    file->roads->points = TwoRoadPoints(8);
    file->roads->roads = {{0, 1, std::make_shared<RoadPath>(RoadPath{7.9f, {{1, 2}, {3, 4}}})}};
    file->roadPointOfCell->hasTable = true;
    file->roadPointOfCell->table.BuildFromRuns(std::vector<BlockLevelMap::Run>{{0, 0, 70}, {1, 70, 120}});
    file->dynamicBlocks->records = {{.blockId = 6, .runs = {{2, 4}, {14, 16}}}};

    file->items->items = {{.itemId = 9, .boxCenter = {1, 1, 1}}};
    // The near index 1 means the tree and the far index 0 the hill.
    TriggerArea area{.corners = {{{0, 0}, {4, 0}, {0, 4}, {4, 4}}}, .actions = {{.nearIndex = 1}, {.farIndex = 0}}};
    area.actions[0].hasEvent = true;
    area.actions[0].event = {.enterEvent = 1, .enterValue = 2, .enterParameter = 3, .leaveEvent = 4};
    area.FitCorners();
    file->triggers->areas = {area};

    auto merges = file->merges->set = std::make_shared<MergeDataSet>();
    merges->textures = {{21, "bark"}};
    merges->shaderIds = {500};
    // Two triangles, 0 1 2 and 3 2 1, share the edge between vertices 1 and 2.
    merges->meshes = {
        {.vertices = {4, MergeMesh::Vertex()}, .uv2 = {4, engine::Vector2()}, .indices = {0, 1, 2, 3, 2, 1}}};
    merges->records = {{.recordId = 4, .groups = {{0, {2, MergeInstance()}}}}};
    // The counts are worked out from the record and the set around it, so both are filled first.
    // The copy for litRecords below then takes the counts along and differs only by its lights.
    merges->records[0].counts = merges->Count(merges->records[0]);
    merges->litRecords = merges->records;
    merges->litRecords[0].lights.resize(2);
    merges->placedMeshes = {{.position = {1, 0, 1}}};
    return file;
}

inline std::unique_ptr<SceneConfig2D> FilledFlat() {
    auto file = std::make_unique<SceneConfig2D>(SmallMap());
    file->blocked->SetBlocked(3, 0, true);
    file->entities->objects = {Thing("buoy", 1), Thing("reef", 4)};
    file->farEntities->objects = {Thing("cloud", 9)};
    file->staticInfo->near = {{.layerKind = core::SceneLayer2DKind::eTerrain}, {}};
    file->staticInfo->far = {{.registryFlag = false}};
    file->terrain->SetTerrainType(1, 1, TerrainTypeId::eTT_Water);
    file->tree->root.size = {6, 5};
    file->tree->root.entityIds = {0, 1};
    // Size and ids are set first, since Subdivide works on what the root already holds; rectangle
    // n belongs to id n.
    file->tree->root.Subdivide(std::vector<engine::Rect>{{0, 0, 1, 1}, {4, 3, 1, 1}});
    file->roads->points = TwoRoadPoints(0);
    file->roads->roads = {{0, 1, std::make_shared<RoadPath>(RoadPath{7.9f, {{1, 2}, {3, 4}}})}};
    file->transparency->SetTransparent(5, 7, true);
    file->cut->cutSize = 32;
    file->camera->farClip = 30;
    file->roadPointOfCell->table.BuildFromRuns(std::vector<BlockLevelMap::Run>{{0, 0, 70}, {1, 70, 120}});
    file->dynamicBlocks->records = {{.blockId = 6, .runs = {{2, 4}}}};
    file->background->image = Thing("paper", 0);
    return file;
}

// Gives no bytes at all when Write fails, rather than the part written so far.
inline core::Bytes Written(const SceneDataFile& file) {
    core::QelmarStream stream;
    if (!file.Write(stream)) return {};
    return *stream.DetachMemoryStream();
}

}  // namespace scene
