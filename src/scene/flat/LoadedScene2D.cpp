/*
 * Ties a flat map to the camera and to its data file. Open builds the map and remembers the file,
 * which the questions about transparency then read and change. SetFocus goes through ClampFocus,
 * so what gets stored already has the offset added and respects the map's edges.
 */
#include "scene/flat/LoadedScene2D.h"

#include "engine/render/Camera.h"
#include "engine/strings/Convert.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/flat/SceneMap2D.h"

namespace scene {
namespace {

const engine::Camera* CameraOfMaps() {
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetMainCamera() : nullptr;
}

}  // namespace

std::shared_ptr<SceneDataFile> LoadedScene2D::MakeFile(const MapInfo& map) const {
    return std::make_shared<SceneConfig2D>(map);
}

std::unique_ptr<SceneMap> LoadedScene2D::Open(std::shared_ptr<const MapInfo> map, const SceneDataFile& file) {
    // A file of another kind throws std::bad_cast here, before anything has changed.
    const auto& own = dynamic_cast<const SceneConfig2D&>(file);
    auto opened = std::make_unique<SceneMap2D>(std::move(map), own);
    // Set after the map is built: if that throws, the old pointer stays.
    file_ = &own;
    return opened;
}

void LoadedScene2D::SetFocus(engine::Vector3 focus) {
    if (!GetMapInfo()) return;
    // x and y go in by value, so focus can be the result as well. Its z is left alone.
    ClampFocus(focus.x, focus.y, focus);
    StoreFocus(focus);
}

void LoadedScene2D::ClampFocus(float x, float y, engine::Vector3& focus) const {
    const engine::Camera* camera = CameraOfMaps();
    // Half the view's height; times the aspect it is half the width. Size 5 at aspect 2 keeps 5
    // from the lower and upper edges and 10 from the sides. Without a camera there is no margin.
    const float half = camera ? camera->orthographicSize : 0;
    focus.x = StayInside(x + GetFocusOffset().x, GetMapSizeW(), camera ? half * camera->Aspect() : 0);
    focus.y = StayInside(y + GetFocusOffset().y, GetMapSizeH(), half);
}

bool LoadedScene2D::RayMap(float screenX, float screenY, engine::Vector3& point) const {
    const engine::Camera* camera = CameraOfMaps();
    // On failure point keeps what it had.
    if (!IsLoaded() || !camera) return false;
    point = camera->ScreenToWorldPoint({screenX, screenY, 0});
    point.z = 0;
    return true;
}

bool LoadedScene2D::GetTransparency(float x, float y) const {
    return file_ && file_->transparency->IsTransparent(engine::Saturate<int>(x), engine::Saturate<int>(y));
}
void LoadedScene2D::SetTransparency(float x, float y, bool isTransparent) {
    if (file_) file_->transparency->SetTransparent(engine::Saturate<int>(x), engine::Saturate<int>(y), isTransparent);
}

SceneLayerRoots* LoadedScene2D::Layer() const {
    // The cast relies on Open, which makes a SceneMap2D.
    return GetMap() ? &static_cast<SceneMap2D*>(GetMap())->Layer() : nullptr;
}

}  // namespace scene
