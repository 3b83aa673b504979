#pragma once

#include "object/node/ObjectWrapper.h"
#include "scene/flat/EntityStreamer2D.h"
#include "scene/flat/SceneLayerRoots.h"
#include "scene/maps/BorrowedView.h"
#include "scene/maps/SceneMap.h"
#include "scene/package/SceneConfig2D.h"

namespace scene {

/// What stands on a flat map, and how the main camera looks at it. Near things come and go with the view; far ones and
/// what lies behind the map stay.
class SceneMap2D : public SceneMap {
public:
    /// The file outlives it.
    SceneMap2D(std::shared_ptr<const MapInfo> map, const SceneConfig2D& file);
    ~SceneMap2D() override;

    void Tick(engine::Vector3 focus, float deltaTime) override;
    void LateTick() override;
    std::vector<engine::Handle<engine::Node>> GetSceneObjects() const override;
    SceneLayerRoots& Layer() { return layers_; }

private:
    struct SceneEntity2D {
        int index;  ///< among those of its list
        DisplayInfoPtr info;
        const EntityExtendInfo2D* record;
        std::shared_ptr<object::ObjectWrapper> element{};  ///< null while it is out of view
        bool isLost = false;                               ///< there can't be an element
    };

    void ApplyCamera(const CameraSetting2D& setting);
    void CreateEntityObject(SceneEntity2D& entity);
    void ReleaseEntityObject(SceneEntity2D& entity);
    void OnEntityObjectLoaded(object::DisplayElement& element, int displayId,
                              const std::shared_ptr<engine::Record>& modelInfo);

    BorrowedView view_;
    engine::Handle<engine::Camera> camera_;
    SceneLayerRoots layers_;
    std::vector<SceneEntity2D> near_, far_;
    SceneEntity2D background_;
    std::vector<object::ObjectWrapper*> arriving_;  ///< elements that aren't there yet
    EntityStreamer2D streamer_;
};

}  // namespace scene
