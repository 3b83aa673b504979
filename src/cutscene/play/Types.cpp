/*
 * Registers the cut-scene player's type and ties the cut-scene resource kind to the class that
 * loads it.
 */
#include "cutscene/play/Types.h"

#include "cutscene/play/CutSceneResource.h"
#include "cutscene/play/CutScenesSingleton.h"
#include "resource/items/ResMgr.h"

void cutscene::RegisterCutSceneTypes() {
    engine::TypeOf<CutScenesSingleton>();
    resource::RegisterResourceClass<CutSceneResource>(resource::ResType::eCutScene);
}
