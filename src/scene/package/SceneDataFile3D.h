#pragma once

#include <string_view>

#include "scene/blocks/EntityBlocks.h"
#include "scene/blocks/EnvironmentBlocks.h"
#include "scene/blocks/GroundBlocks.h"
#include "scene/blocks/LightBlocks.h"
#include "scene/blocks/LightMapBlocks.h"
#include "scene/blocks/MergeBlocks.h"
#include "scene/blocks/PathBlocks.h"
#include "scene/blocks/PlantData.h"
#include "scene/blocks/TouchBlocks.h"
#include "scene/blocks/TreeBlocks.h"
#include "scene/package/SceneDataFile.h"

namespace scene {

/// The package of a 3D map.
class SceneDataFile3D : public SceneDataFile {
public:
    explicit SceneDataFile3D(const MapInfo& map);
    /// What tools show people for a part of the file, such as "SkyBox". Empty for those that have no such name.
    static std::string_view DescribeBlock(std::string_view kind);

    // Things: near ones come and go with the view, far ones stay.
    std::shared_ptr<EntityList3D> entities, farEntities;
    std::shared_ptr<EntityStaticInfo3D> staticInfo;
    std::shared_ptr<QuadTreeData3D> tree;
    std::shared_ptr<SceneGroupData> groups;
    std::shared_ptr<SceneMergeData> merges;
    std::shared_ptr<LightMapData> lightMaps;

    // Ground.
    std::shared_ptr<TerrainTypeData3D> areas;  ///< the same as `terrain`
    std::shared_ptr<HeightsData> heights;
    std::shared_ptr<HeightMapData> heightMap;
    std::shared_ptr<PlantData> plants;
    std::shared_ptr<EventTrigger> triggers;
    std::shared_ptr<InteractiveData> items;

    // Light and picture.
    std::shared_ptr<DirectionalLightData> figureLight, sceneryLight;
    std::shared_ptr<PointLightSet> pointLights;
    std::shared_ptr<SceneLight> objectLight;
    std::shared_ptr<RenderSetting> rendering;
    std::shared_ptr<SkyBoxData> sky;
    std::shared_ptr<CameraData> camera;
    std::shared_ptr<ShadowSetting> shadow;
    std::shared_ptr<PostEffectData> postEffects;

private:
    void RemoveLostThings() override;
    void RemoveFromTree(BlockTreeNode& node);
};

}  // namespace scene
