/*
 * Makes the stage manager and its table known by asking for their types.
 */
#include "object/photostage/Types.h"

#include "object/photostage/PhotoStageManager.h"
#include "object/photostage/PhotoStageTable.h"

void object::RegisterPhotoStageTypes() {
    engine::TypeOf<PhotoStageManager>();
    engine::TypeOf<PhotoStageTable>();
}
