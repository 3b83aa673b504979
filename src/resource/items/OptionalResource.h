#pragma once

#include "resource/items/ResourceManager.h"
#include "resource/items/ResourceRef.h"

namespace resource {

/// Asks for a resource that not every game has, once it has it: an update may have brought it since the start.
inline void LoadIfKnown(ResourceRef& reference, int id, ResType kind) {
    if (reference.GetState() != ResourceRef::State::eNone || !ResourceManager::Instance) return;
    const ResInfoPtr info = ResourceManager::Instance->GetResInfo(id);
    if (info && info->m_Type == kind) reference.Load({.id = id, .priority = 1});
}

}  // namespace resource
