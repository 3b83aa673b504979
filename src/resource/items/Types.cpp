/*
 * Defines the type entry of ResourceManager and goes through three classes with TypeOf to make
 * their names known.
 */
#include "resource/items/Types.h"

#include "resource/items/ResTables.h"
#include "resource/items/ResourceManager.h"

namespace resource {

ENGINE_DEFINE(ResourceManager, core::Singleton, "Tessark.ResourceSystem.ResourceManager") {}

void RegisterItemTypes() {
    engine::TypeOf<ResInfoTable>();
    engine::TypeOf<ResRelationTable>();
    engine::TypeOf<ResourceManager>();
}

}  // namespace resource
