/*
 * Exposes three list components to scripts: wrapping content, a table and a reusable grid. The
 * table and grid entries forward to the component found by find id and index. Wrapping content
 * needs more, as one C++ handler serves its lists: registering stores a script callback under the
 * list's node, and the handler goes from an item to its parent to find that callback and queue it.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/lists/MyReusableGrid.h"
#include "ui/lists/MyUITable.h"
#include "ui/scroll/UIWrapContent.h"

namespace bindings {

namespace {

/// The scripts' callbacks, by the node of the list.
ui::CallbackIds s_wrapCallbacks;

// The item's direct parent must be the node that RegOnInitializeItem stored the callback under;
// with a node in between, the lookup would use the wrong key. An item without a parent counts as
// having callback 0, and for 0 nothing is queued.
void OnInitializeItem(engine::Node* item, int slot, int index) {
    const engine::Transform* list = item->GetTransform().Parent();
    const int callback = list ? s_wrapCallbacks.Find(list->GetNode()) : 0;
    if (callback) script::LuaCallbackQueue::AddWrapContentCallback(callback, slot, index);
}

/// An index below 1 means the instance's top node.
ui::UIWrapContent& WrapContentAt(int findId, int index) {
    // A node without the component throws here, so the functions below can use the reference
    // without a test of their own.
    auto* found = ui::NeedPart(findId, index, ui::PartRules::kContainer).GetComponent<ui::UIWrapContent>();
    if (!found) throw engine::NullReferenceError("UIWrapContent");
    return *found;
}

void RegOnInitializeItem(int findId, int index, int callback) {
    ui::UIWrapContent& content = WrapContentAt(findId, index);
    // The same function is set on each registered list, so the node is all that tells the lists
    // apart.
    content.onInitializeItem = &OnInitializeItem;
    s_wrapCallbacks.Set(content.GetNode(), callback);
}

// Takes out only the stored callback; the handler stays set on the content. The content must still
// exist, since its node is the key and WrapContentAt throws without it.
void UnRegOnInitializeItem(int findId, int index) {
    s_wrapCallbacks.Remove(WrapContentAt(findId, index).GetNode());
}

void BindWrapContent(script::Binder& binder) {
    using ui::UIWrapContent;
    using WrapContent = Component<UIWrapContent>;
    auto c = binder.cls<WrapContent>("luaBridge.UIBridge.UIWrapContentBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("SortAlphabetically", WrapContent::Call<&UIWrapContent::SortAlphabetically>);
    c.fn("RegOnInitializeItem", &RegOnInitializeItem);
    c.fn("UnRegOnInitializeItem", &UnRegOnInitializeItem);
}

void BindTable(script::Binder& binder) {
    using ui::MyUITable;
    using Table = Component<MyUITable>;
    auto c = binder.cls<Table>("luaBridge.UIBridge.MyUITableBridge");
    c.ctor();
    c.fn("SetData", Table::Call<&MyUITable::SetData>);
    Table::Field<&MyUITable::isMoveTween>(c, "GetIsMoveTween", "SetIsMoveTween");
    c.fn("SetItemLoadPath", Table::Call<&MyUITable::SetItemLoadPath>);
    c.fn("DoRefresh", Table::Call<&MyUITable::Refresh>);
    // DoPosInteger is the script name for StartMoveTween, as it is for the data grid.
    c.fn("DoPosInteger", Table::Call<&MyUITable::StartMoveTween>);
    c.fn("DoClear", Table::Call<&MyUITable::Clear>);
    c.fn("DoOnDestroy", Table::Call<&MyUITable::DestroyTable, kQuietWithoutBinder>);
    c.fn("Reposition", Table::Call<&MyUITable::Reposition>);
    c.fn("GetTableSize", Table::Call<&MyUITable::GetTableSize>);
    // The offsets can only be read by scripts, and hideInactive below can only be written.
    c.fn("GetXOffset", Table::Get<&MyUITable::xOffset>);
    c.fn("GetYOffset", Table::Get<&MyUITable::yOffset>);
    c.fn("SetHideInactive", Table::Set<&MyUITable::hideInactive>);
}

void BindReusableGrid(script::Binder& binder) {
    using ui::MyReusableGrid;
    using ReusableGrid = Component<MyReusableGrid>;
    auto c = binder.cls<ReusableGrid>("luaBridge.UIBridge.MyReusableGridBridge");
    c.ctor();
    c.fn("SetItemLoadPath", ReusableGrid::Call<&MyReusableGrid::SetItemLoadPath>);
    // Written out because one script call feeds two methods. The grid may be missing, in which
    // case nothing happens and the callbacks are not stored.
    c.fn("SetData", [](int findId, int index, int count, int created, int shown, int hidden) {
        ui::MyReusableGrid* grid = ReusableGrid::Find(findId, index, kQuietWithoutComponent);
        if (!grid) return;
        // The callbacks go in before the count, so that items handled during SetData already use
        // the new ones.
        grid->SetScriptCallbacks(created, shown, hidden);
        grid->SetData(count);
    });
    // From here to the end the calls pass the same kQuietWithoutComponent that SetData uses for
    // its lookup; SetItemLoadPath above does not.
    c.fn("DeleteSomeData", ReusableGrid::Call<&MyReusableGrid::DeleteSomeData, kQuietWithoutComponent>);
    c.fn("AddSomeData", ReusableGrid::Call<&MyReusableGrid::AddSomeData, kQuietWithoutComponent>);
    c.fn("ScrollTo", ReusableGrid::Call<&MyReusableGrid::ScrollTo, kQuietWithoutComponent>);
    c.fn("OnClear", ReusableGrid::Call<&MyReusableGrid::Clear, kQuietWithoutComponent>);
    c.fn("DoOnDestroy", ReusableGrid::Call<&MyReusableGrid::DestroyItems, kQuietWithoutComponent>);
}

}  // namespace

void BindLists(script::Binder& binder) {
    // None of these classes names another, so the order is free.
    for (auto bind : {BindWrapContent, BindTable, BindReusableGrid}) bind(binder);
}

}  // namespace bindings
