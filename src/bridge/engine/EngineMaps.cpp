/*
 * Opens maps through SceneEngine and brings the camera and the figures in line with the new place.
 * It also answers whether a map's package is there and switches a figure's light. The services are
 * looked up on each call; only the preloader is kept.
 */
#include "bridge/engine/EngineMaps.h"

#include "bridge/engine/ServiceOf.h"
#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/items/ResourceManager.h"
#include "resource/registry/ResPreloader.h"
#include "scene/maps/SceneEngine.h"

namespace bridge {

using object::DisplayObjectService;
using render::RenderSystemManager;
using scene::SceneEngine;

std::shared_ptr<resource::ResPreloader> EngineMaps::GoToMap(int mapId, engine::Vector3 position) {
    // Made on the first call and used again for each later map, so callers share one object.
    if (!mapPreloader_) mapPreloader_ = std::make_shared<resource::ResPreloader>();
    ServiceOf<SceneEngine>().Go(mapId, mapPreloader_, position);
    auto& cameras = ServiceOf<RenderSystemManager>();
    // The target must be set before the placement is updated, which then works with the new
    // position.
    cameras.SetLookAtTarget(position);
    cameras.UpdateCameraPlacement();
    ServiceOf<DisplayObjectService>().MarkAllPhysicsPosDirty();
    return mapPreloader_;
}

bool EngineMaps::HasResourceBySceneId(int mapId) {
    const auto map = scene::MapTable::Find(mapId);
    return map && ServiceOf<resource::ResourceManager>().HasResource(map->sceneConfigId);
}

void EngineMaps::SetOverheadLight(std::uint32_t handle, bool isOn) {
    if (!core::GameConfig::Is3DGame()) return engine::Log::Error("头顶灯光只支持3D场景");
    if (const auto figure = ServiceOf<DisplayObjectService>().GetDisplayObject(handle))
        ServiceOf<SceneEngine>().Scene().ApplySceneLight(*figure, isOn);
}

}  // namespace bridge
