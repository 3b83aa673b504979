#pragma once

#include "resource/items/ResourceManager.h"
#include "resource/items/ResourceRef.h"

namespace scene {

/// Asks for a resource that not every game has, once it has it: an update may have brought it since the start.
inline void LoadIfKnown(resource::ResourceRef& reference, int id, resource::ResType kind) {
    if (reference.GetState() != resource::ResourceRef::State::eNone || !resource::ResourceManager::Instance) return;
    const resource::ResInfoPtr info = resource::ResourceManager::Instance->GetResInfo(id);
    if (info && info->m_Type == kind) reference.Load({.id = id, .priority = 1});
}

}  // namespace scene
