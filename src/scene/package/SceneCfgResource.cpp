/*
 * Keeps the bytes of a map's package, which Parse takes out of the data stream, and opens a new
 * stream over them each time a file is to be filled.
 */
#include "scene/package/SceneCfgResource.h"

#include "core/stream/QelmarStream.h"
#include "scene/package/SceneDataFile.h"

namespace scene {

ENGINE_DEFINE(SceneCfgResource, resource::ResourceItem, "Tessark.SceneSystem.Resource.SceneCfgResource") {}

bool SceneCfgResource::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    bytes_ = m_dataStream->DetachMemoryStream();
    return true;
}

void SceneCfgResource::ReadSceneFile(SceneDataFile& file) const {
    core::QelmarStream stream(bytes_, true);
    file.Initialize(stream);
}

}  // namespace scene
