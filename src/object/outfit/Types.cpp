/*
 * Registers two outfit features and the factory that builds a MaterialSwapObject3D for each
 * display object of kind eObject3D, moving the Birth into the new figure.
 */
#include "object/outfit/Types.h"

#include "object/outfit/CombineRenderEquipFeature.h"
#include "object/outfit/EquipFlashFeature.h"
#include "object/outfit/MaterialSwapObject3D.h"

void object::RegisterOutfitTypes() {
    RegisterFeature<CombineRenderEquipFeature>();
    RegisterFeature<EquipFlashFeature>();
    RegisterDisplayObject(DisplayObjectKind::eObject3D,
                          [](DisplayObject::Birth birth) -> std::shared_ptr<DisplayObject> {
                              return std::make_shared<MaterialSwapObject3D>(std::move(birth));
                          });
}
