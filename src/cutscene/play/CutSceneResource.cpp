/*
 * Reads a cut-scene from the resource's stream; a missing or empty stream makes Parse fail before
 * mData_ is touched.
 */
#include "cutscene/play/CutSceneResource.h"

#include "core/stream/QelmarStream.h"

namespace cutscene {

ENGINE_DEFINE(CutSceneResource, resource::ResourceItem, "Tessark.CutScenes.CutSceneResource") {}

bool CutSceneResource::Parse() {
    if (!Stream() || Stream()->Length() == 0) return false;
    mData_ = CutSceneData::Load(*Stream());
    return true;
}

}  // namespace cutscene
