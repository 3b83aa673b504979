/*
 * Calls the registration of four groups of tracks, then ties ElementDataFile to the resource kind
 * eElement and ElementLimitTable to the name "elementinfo". A new group of tracks needs its call
 * here too.
 */
#include "element/manager/Types.h"

#include "element/attach/Types.h"
#include "element/figures/Types.h"
#include "element/flight/Types.h"
#include "element/looks/Types.h"
#include "element/manager/ElementDataFile.h"
#include "element/manager/ElementLimitTable.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResTables.h"

void element::RegisterElementTypes() {
    RegisterAttachTracks();
    RegisterFlightTracks();
    RegisterFigureTracks();
    RegisterLookTracks();
    resource::RegisterKind<ElementDataFile>(
        {.kind = resource::ResType::eElement, .unloadDelay = resource::ResMgr::kForGood});
    resource::AddResourceTable<ElementLimitTable>("elementinfo");
}
