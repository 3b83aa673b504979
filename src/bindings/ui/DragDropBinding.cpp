/*
 * Makes UI parts draggable for scripts and reports where the dragged copy ended up. AddDragItem
 * stores the script's ids on the node's CommonDragDropItem and hooks OnCopyDropped, which reads
 * them back at the end of a drag and queues either the drop or the failure callback. The functions
 * that adjust or start a drag need an item that is already there; without one they do nothing, and
 * some of them log an error.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "script/binder/ScriptManual.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/controls/CommonDragDropItem.h"

namespace bindings {

namespace {

using engine::Node;
using ui::CommonDragDropItem;

// Reports to the callback of the item that receives the drop, not to that of the dragged one, but
// with the dragged item's LuaObjID. For a dragged item with object id 7 and failure id 12, a drop
// on an item with callback 30 queues (30, 7, 0), and a drop on anything else queues (12, 7, 0).
void OnCopyDropped(CommonDragDropItem* item, Node* droppedOn) {
    const auto* target = droppedOn ? droppedOn->GetComponent<CommonDragDropItem>() : nullptr;
    if (!target) engine::Log::Info("不可接收拖拽的对象");
    // Here -1 means that the script wants no word of a refused drop, so only the log line remains.
    if (!target && item->LuafailureCallbackID == -1) return;
    const int callback = target ? target->LuaCallBackID : item->LuafailureCallbackID;
    script::LuaCallbackQueue::AddIntIntCallback(callback, item->LuaObjID, 0);
}

/// Has the node's finger take a copy of something along.
void AddDragItem(int findId, int index, int copiedFindId, int copiedIndex, int objectId, int dropCallback,
                 int failureCallback) {
    Node& node = ui::NeedPart(findId, index, ui::PartRules::kContainer);
    // Unlike the node that gets dragged, the part to copy may be missing; the null is then stored
    // as it is.
    Node* copied = ui::FindPart(copiedFindId, copiedIndex, ui::PartRules::kContainer);
    // An item already on the node is used again, so a second call replaces its ids and template.
    CommonDragDropItem& item = *node.GetOrAddComponent<CommonDragDropItem>();
    item.cloneTemplete = copied;
    item.cloneOnDrag = true;
    item.LuaObjID = objectId;
    item.LuaCallBackID = dropCallback;
    item.LuafailureCallbackID = failureCallback;
    item.OnDragCloneEndCallBack = &OnCopyDropped;
}

// Gives null both for a missing node and for a node without the item, and logs neither. The
// overload that takes a function name logs an error for either case.
CommonDragDropItem* FindDragItem(int findId, int index) {
    const Node* node = ui::FindPart(findId, index, ui::PartRules::kContainer);
    return node ? node->GetComponent<CommonDragDropItem>() : nullptr;
}

/// Says in the log which of the two is missing.
CommonDragDropItem* FindDragItem(int findId, int index, const std::string& function) {
    const Node* node = ui::FindPart(findId, index, ui::PartRules::kContainer);
    CommonDragDropItem* item = node ? node->GetComponent<CommonDragDropItem>() : nullptr;
    if (!item)
        engine::Log::Error(
            "UIDragDropItemBridge." + function +
            (node ? " 找不到拖拽的CommonDragDropItem  fatherId：" : " 找不到拖拽的GameObject  fatherId：") +
            std::to_string(findId) + " componentId：" + std::to_string(index));
    return item;
}

void SetPressAndHoldDelay(int findId, int index, float seconds) {
    CommonDragDropItem* item = FindDragItem(findId, index, "SetPressAndHoldDelay");
    if (!item) return;
    // One number sets two fields: 0.5 asks for press-and-hold with a delay of 0.5, while 0 lifts
    // the restriction. Either way a value set earlier by SetRestriction is overwritten.
    item->restriction = seconds ? ui::DragRestriction::ePressAndHold : ui::DragRestriction::eNone;
    item->pressAndHoldDelay = seconds;
}

void SetInteractable(int findId, int index, int interactable) {
    if (CommonDragDropItem* item = FindDragItem(findId, index, "SetInteractable")) item->interactable = interactable;
}

// The argument types A are spelled out where a function is bound, because taking its address
// leaves nothing to deduce them from.
template <auto method, class... A>
void CallDragItem(int findId, int index, A... arguments) {
    if (CommonDragDropItem* item = FindDragItem(findId, index)) (item->*method)(arguments...);
}

}  // namespace

void BindDragItem(script::Binder& binder) {
    using ui::CommonDragDropItem;
    using DragItem = Component<CommonDragDropItem>;
    auto c = binder.cls<DragItem>("luaBridge.UIBridge.UIDragDropItemBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("AddComponent", &AddDragItem);
    script::NameArguments("luaBridge.UIBridge.UIDragDropItemBridge.AddComponent",
                          "window part copiedWindow copiedPart id onDrop onRefuse");
    c.fn("SetRestriction", [](int findId, int index, ui::DragRestriction restriction) {
        if (CommonDragDropItem* item = FindDragItem(findId, index)) item->restriction = restriction;
    });
    c.fn("SetPressAndHoldDelay", &SetPressAndHoldDelay);
    c.fn("SetInteractable", &SetInteractable);
    c.fn("SetTriggerManual", &CallDragItem<&CommonDragDropItem::SetManualTrigger, bool>);
    c.fn("TriggerDrag", &CallDragItem<&CommonDragDropItem::StartDragManually>);
    c.fn("SetPressDragDis", &CallDragItem<&CommonDragDropItem::SetPressDragDis, float>);
    // The list is static and belongs to no single item, so this call takes no find-id or index.
    c.fn("GetDraggedItemsCount", [] { return static_cast<int>(CommonDragDropItem::draggedItems.size()); });
}

}  // namespace bindings
