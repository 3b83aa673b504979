/*
 * Answers for a 3D map what its package file holds: ground picking, height map, terrain areas and
 * the figures' light. LoadedScene::Finish calls MakeFile, fills the result from the package and
 * hands it to Open, which keeps a plain pointer to it and builds the SceneMap3D. The base owns
 * that file. Until Open has run the pointer is null, and the getters that read the file give 0 or
 * none.
 */
#include "scene/land/LoadedScene3D.h"

#include <cmath>

#include "engine/graphics/Texture.h"
#include "engine/render/Camera.h"
#include "object/display/DisplayObject.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "scene/land/SceneMap3D.h"

namespace scene {

// Has to be a SceneDataFile3D, since Open casts the same object back to that type.
std::shared_ptr<SceneDataFile> LoadedScene3D::MakeFile(const MapInfo& map) const {
    return std::make_shared<SceneDataFile3D>(map);
}

std::unique_ptr<SceneMap> LoadedScene3D::Open(std::shared_ptr<const MapInfo> map, const SceneDataFile& file) {
    // A file of another type makes this cast throw, which Finish catches and turns into a failed
    // map.
    file_ = &dynamic_cast<const SceneDataFile3D&>(file);
    // The grid is there already, as Finish builds the ways before it calls Open. The callback
    // captures nothing and looks the manager up on each call, so it copes with one that comes
    // later or is gone; without one no place is closed.
    if (file_->areas->areaCount > 0)
        GetGrid()->SetClosedAreas([](float x, float z) {
            const TerrainAreaEffectManager* areas = TerrainAreaEffectManager::Instance;
            return areas && areas->IsInClosedArea(x, z);
        });
    auto opened = std::make_unique<SceneMap3D>(std::move(map), *file_);
    // Only a mark is possible here: the base stores the map after Open returns, and until then
    // GetHeight gives 0.
    if (object::DisplayObjectService* objects = object::DisplayObjectService::Instance)
        objects->MarkAllPhysicsPosDirty();
    return opened;
}

// Meets the level plane at the map's baseHeight, not the hills of GetHeight. From a height of 20
// with a direction of -0.5 in y and a base of 0, the distance is (0 - 20) / -0.5 = 40. On false
// the point is left as it was.
bool LoadedScene3D::RayMap(float screenX, float screenY, engine::Vector3& point) const {
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    const engine::Camera* camera = cameras ? cameras->GetMainCamera() : nullptr;
    if (!IsLoaded() || !camera) return false;
    const engine::Ray ray = camera->ScreenPointToRay({screenX, screenY, 0});
    // A nearly level ray would divide by almost zero.
    if (std::abs(ray.direction.y) <= 1e-8f) return false;
    const float ground = GetMapInfo()->baseHeight, distance = (ground - ray.origin.y) / ray.direction.y;
    // The plane lies behind the camera, as when one looks up from above the ground.
    if (distance < 0) return false;
    point = ray.origin + ray.direction * distance;
    point.y = ground;
    return true;
}

engine::Handle<engine::Texture> LoadedScene3D::GetHeightMapTexture() {
    if (!file_) return {};
    // The optional makes the first call start the loading and later ones ask the same asset.
    if (!heightMap_) heightMap_.emplace(file_->heightMap->textureResourceId);
    return heightMap_->Get();
}

int LoadedScene3D::GetTerrainAreaCount() const {
    return file_ ? file_->areas->areaCount : 0;
}

void LoadedScene3D::ApplySceneLight(object::DisplayObject& figure, bool isOn) const {
    // Without a stored light the figure isn't touched, not even to switch one off. With one, a
    // disabled light or isOn false takes the figure's light away.
    if (!file_ || !file_->objectLight->IsStored()) return;
    const SceneLight& light = *file_->objectLight;
    if (isOn && light.enabled)
        figure.SetHeadSceneLight(
            object::DisplayObject::HeadLight{light.offset, light.color, light.range, light.intensity});
    else
        figure.SetHeadSceneLight(std::nullopt);
}

}  // namespace scene
