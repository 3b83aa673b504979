/*
 * Defines the runtime types of the stored descriptions, and how a template lets go of all that it
 * described.
 */
#include "resource/stored/TemplateData.h"

#include "resource/stored/ComponentInst.h"

namespace resource {

ENGINE_DEFINE(LoaderObject, core::TrackedObject, "Tessark.ResourceSystem.ResourceLoader.LoaderObject") {}
ENGINE_DEFINE(TemplateData, core::TrackedObject, "Tessark.ResourceSystem.Instantiater.TemplateData") {}
ENGINE_DEFINE(UIDataEntry, engine::Record, "Tessark.ResourceSystem.UIDataEntry") {}
ENGINE_DEFINE(BoneData, engine::Record, "Tessark.ResourceSystem.ResourceLoader.LoaderDataStruct.BoneData") {}

void TemplateData::Destroy() {
    // Goes first, while the list still holds them: Destroy also ends what dropping a pointer would
    // leave, such as a sprite's own material.
    for (const std::shared_ptr<ComponentInst>& component : components) component->Destroy();
    nodeReferences.clear();
    boneReferences.clear();
    componentsByNode.clear();
    components.clear();
    nodeById.clear();
    nodes.clear();
    boneTree.reset();
}

}  // namespace resource
