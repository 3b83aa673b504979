/*
 * Hands the resource's stream to the running EnvironmentManager, and counts as loaded only if
 * there was one and it read a stream with content whole.
 */
#include "scene/environment/EnvironmentResource.h"

#include "core/stream/QelmarStream.h"
#include "scene/environment/EnvironmentManager.h"

namespace scene {

ENGINE_DEFINE(EnvironmentResource, resource::ResourceItem, "Tessark.SceneSystem.Environment.EnvironmentResource") {}

bool EnvironmentResource::Parse() {
    EnvironmentManager* manager = EnvironmentManager::Instance;
    isTaken_ = manager && m_dataStream && m_dataStream->Length() > 0 && manager->Load(*m_dataStream);
    return isTaken_;
}

}  // namespace scene
