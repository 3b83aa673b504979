/*
 * Registers MapTable as the resource table named "map".
 */
#include "scene/tables/Types.h"

#include "resource/items/ResTables.h"
#include "scene/tables/MapTable.h"

namespace scene {

void RegisterTableTypes() {
    resource::AddResourceTable<MapTable>("map");
}

}  // namespace scene
