#include "element/manager/Types.h"

#include "element/manager/ElementDataFile.h"
#include "element/manager/ElementLimitTable.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResTables.h"

void element::RegisterElementTypes() {
    resource::RegisterResourceClass<ElementDataFile>(resource::ResType::eElement);
    resource::AddResourceTable<ElementLimitTable>("elementinfo");
}
