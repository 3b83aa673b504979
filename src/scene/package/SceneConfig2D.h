#pragma once

#include "scene/blocks/EntityBlocks.h"
#include "scene/blocks/FlatSettings.h"
#include "scene/blocks/GroundBlocks.h"
#include "scene/blocks/PathBlocks.h"
#include "scene/blocks/TreeBlocks.h"
#include "scene/package/SceneDataFile.h"

namespace scene {

/// The package of a flat map.
class SceneConfig2D : public SceneDataFile {
public:
    explicit SceneConfig2D(const MapInfo& map);

    // Things: near ones come and go with the view, far ones stay.
    std::shared_ptr<EntityList> entities, farEntities;
    std::shared_ptr<EntityStaticInfo> staticInfo;
    std::shared_ptr<QuadTreeData> tree;
    std::shared_ptr<BackgroundImage2D> background;

    std::shared_ptr<TransparentLayerData> transparency;
    std::shared_ptr<SceneCutData> cut;
    std::shared_ptr<CameraSetting2D> camera;

private:
    void RemoveLostThings() override;
    void RemoveFromTree(QuadTreeNode2D& node);
};

}  // namespace scene
