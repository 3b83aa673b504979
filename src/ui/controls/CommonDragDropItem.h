#pragma once

#include "engine/objects/Delegate.h"
#include "ui/controls/UIDragDropItem.h"

namespace ui {

/// The item that scripts set up: the finger takes a copy of some template, and whoever asked hears where that was
/// dropped.
class CommonDragDropItem : public UIDragDropItem {
    ENGINE_TYPE(CommonDragDropItem);

public:
    /// The item is the copy, with the numbers of its source. What it was dropped on may be null.
    using DragCloneEndHandler = engine::Delegate<void(CommonDragDropItem* item, Node* droppedOn)>;

    int LuaObjID = 0;               ///< what is dragged, for the scripts
    int LuaCallBackID = -1;         ///< of the scripts, for what is dropped on this item
    int LuafailureCallbackID = -1;  ///< the same for a copy that nobody takes
    DragCloneEndHandler OnDragCloneEndCallBack;
    engine::Handle<Node> cloneTemplete;  ///< what is copied; the item itself for none
    float pressDragDis = 0;              ///< pixels that a held finger has to move, too, before the drag begins
    bool manualTrigger = false;          ///< fingers alone begin no drag

    void SetPressDragDis(float distance) { pressDragDis = distance; }
    void SetManualTrigger(bool manual) { manualTrigger = manual; }
    /// Only while a finger presses the item.
    void StartDragManually() { DoBeginDrag(); }
    void DoBeginDrag();

    void Update() override;

protected:
    void BeginDrag() override;
    void OnCloned(Node& source) override;
    void OnDropped(Node* surface) override;

private:
    Node* MakeCopy() const;
};

}  // namespace ui
