/*
 * Asks the engine for the types of the list components in one call, from rows, grids and tables to
 * trees and binders. A component that is added to this folder needs its own line here to be
 * included.
 */
#include "ui/lists/Types.h"

#include "ui/lists/ItemMoveTween.h"
#include "ui/lists/MyReusableGrid.h"
#include "ui/lists/MyTreeItem.h"
#include "ui/lists/MyUIGrid.h"
#include "ui/lists/MyUITable.h"
#include "ui/lists/TestTreeItem.h"
#include "ui/lists/UIActiveBinder.h"

namespace ui {

void RegisterListTypes() {
    engine::TypeOf<MyUIGridItem>();
    engine::TypeOf<ItemMoveTween>();
    engine::TypeOf<MyUIGrid>();
    engine::TypeOf<MyUIGridEx>();
    engine::TypeOf<MyUITable>();
    engine::TypeOf<MyReusableGrid>();
    engine::TypeOf<MyTree>();
    engine::TypeOf<MyTreeItem>();
    engine::TypeOf<TestTreeItem>();
    engine::TypeOf<MyTreeTitleItem>();
    engine::TypeOf<UIActiveBinderComponent>();
    engine::TypeOf<UIActiveBinderComponentRef>();
}

}  // namespace ui
