/*
 * Defines the types of the two managers and makes them known together with those of the two
 * resource tables.
 */
#include "resource/base/Types.h"

#include "resource/base/ComponentInst.h"
#include "resource/base/ResTables.h"
#include "resource/base/ResourceManager.h"
#include "resource/base/UnpackManager.h"

namespace resource {

ENGINE_DEFINE(ResourceManager, core::Singleton, "Tessark.ResourceSystem.ResourceManager") {}
ENGINE_DEFINE(UnpackManager, core::Singleton, "Tessark.ResourceSystem.Download.UnpackManager") {}

void RegisterBaseTypes() {
    // The results are dropped, as asking for a type is what counts.
    engine::TypeOf<ResInfoTable>();
    engine::TypeOf<ResRelationTable>();
    engine::TypeOf<ResourceManager>();
    engine::TypeOf<UnpackManager>();
}

}  // namespace resource
