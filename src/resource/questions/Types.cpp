/*
 * Defines the engine type of UnpackManager and registers it by asking for it once.
 */
#include "resource/questions/Types.h"

#include "resource/questions/UnpackManager.h"

namespace resource {

ENGINE_DEFINE(UnpackManager, core::Singleton, "Tessark.ResourceSystem.Download.UnpackManager") {}

void RegisterQuestionTypes() {
    engine::TypeOf<UnpackManager>();
}

}  // namespace resource
