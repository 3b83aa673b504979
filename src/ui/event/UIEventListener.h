#pragma once

#include "ui/base/UICallbacks.h"
#include "ui/event/EventHandlers.h"

namespace ui {

/// Hands the events of its node to everyone who registered for them, the scripts included.
///
///     UIEventListener::Get(*button).RegistonClick({this, &ShopView::OnBuy});
///
/// The UICamera sends the events as messages. A node without an enabled collider hears of none but those of a drag.
/// Handlers are also given the number under which scripts know their callback for that node, or 0. Main thread only.
class UIEventListener : public StreamDataBehaviour {
    ENGINE_TYPE(UIEventListener);

public:
    using Node = engine::Node;
    using Vector2 = engine::Vector2;

    /// The node's, made when it is missing.
    static UIEventListener& Get(Node& object) { return *object.GetOrAddComponent<UIEventListener>(); }

    std::string parameter;  ///< the scripts' own

    /// Queues the numbers for the scripts after each click. A callback of 0 ends that.
    void SetScriptClick(int findId, int componentIndex, int callbackId);
    bool isColliderEnabled() const;
    /// Forgets all handlers, but not the scripts' click.
    void Clear();

    // For each event: register a handler, remove it (none removes all), and call them as if the event had happened to
    // that node.

    void RegistonSubmit(const ClickEventHandler& handler) { submit_.Add(handler); }
    void RemoveonSubmit(const ClickEventHandler& handler) { submit_.Remove(handler); }
    void CallonSubmit(Node* object) { submit_.Call(s_DicSubmitID, object); }

    void RegistonBeforeClick(const ClickEventHandler& handler) { beforeClick_.Add(handler); }
    void RemoveonBeforeClick(const ClickEventHandler& handler) { beforeClick_.Remove(handler); }
    void CallonBeforeClick(Node* object) { beforeClick_.Call(s_DicBeforeClickID, object); }

    void RegistonClick(const ClickEventHandler& handler) { click_.Add(handler); }
    void RemoveonClick(const ClickEventHandler& handler) { click_.Remove(handler); }
    void CallonClick(Node* object);

    void RegistonAfterClick(const ClickEventHandler& handler) { afterClick_.Add(handler); }
    void RemoveonAfterClick(const ClickEventHandler& handler) { afterClick_.Remove(handler); }
    void CallonAfterClick(Node* object) { afterClick_.Call(s_DicAfterClickID, object); }

    void RegistonDoubleClick(const ClickEventHandler& handler) { doubleClick_.Add(handler); }
    void RemoveonDoubleClick(const ClickEventHandler& handler) { doubleClick_.Remove(handler); }
    void CallonDoubleClick(Node* object) { doubleClick_.Call(s_DicDoubleClickID, object); }

    void RegistonHover(const StateEventHandler& handler) { hover_.Add(handler); }
    void RemoveonHover(const StateEventHandler& handler) { hover_.Remove(handler); }
    void CallonHover(Node* object, bool state) { hover_.Call(s_DicHover, object, state); }

    void RegistOnPress(const StateEventHandler& handler) { press_.Add(handler); }
    void RemoveOnPress(const StateEventHandler& handler) { press_.Remove(handler); }
    void CallOnPress(Node* object, bool state) { press_.Call(s_DicPressID, object, state); }

    void RegistonSelect(const StateEventHandler& handler) { select_.Add(handler); }
    void RemoveonSelect(const StateEventHandler& handler) { select_.Remove(handler); }
    void CallonSelect(Node* object, bool state) { select_.Call(s_DicSelect, object, state); }

    void RegistonScroll(const ScrollEventHandler& handler) { scroll_.Add(handler); }
    void RemoveonScroll(const ScrollEventHandler& handler) { scroll_.Remove(handler); }
    void CallonScroll(Node* object, float delta) { scroll_.Call(s_DicScroll, object, delta); }

    void RegistonDragStart(const ClickEventHandler& handler) { dragStart_.Add(handler); }
    void RemoveonDragStart(const ClickEventHandler& handler) { dragStart_.Remove(handler); }
    void CallonDragStart(Node* object) { dragStart_.Call(s_DicDragStart, object); }

    void AddDragListener(const DragListener& handler) { drag_.Add(handler); }
    void RemoveDragListener(const DragListener& handler) { drag_.Remove(handler); }
    void CallonDrag(Node* object, Vector2 delta) { drag_.Call(s_DicDragID, object, delta); }

    void RegistonDragOver(const ClickEventHandler& handler) { dragOver_.Add(handler); }
    void RemoveonDragOver(const ClickEventHandler& handler) { dragOver_.Remove(handler); }
    void CallonDragOver(Node* object) { dragOver_.Call(s_DicDragOver, object); }

    void RegistonDragOut(const ClickEventHandler& handler) { dragOut_.Add(handler); }
    void RemoveonDragOut(const ClickEventHandler& handler) { dragOut_.Remove(handler); }
    void CallonDragOut(Node* object) { dragOut_.Call(s_DicDragOut, object); }

    void RegistonDragEnd(const ClickEventHandler& handler) { dragEnd_.Add(handler); }
    void RemoveonDragEnd(const ClickEventHandler& handler) { dragEnd_.Remove(handler); }
    void CallonDragEnd(Node* object) { dragEnd_.Call(s_DicDragEnd, object); }

    void RegistonDrop(const DragDropHandler& handler) { drop_.Add(handler); }
    void RemoveonDrop(const DragDropHandler& handler) { drop_.Remove(handler); }
    void CallonDrop(Node* object, Node* dropped) { drop_.Call(s_DicDrop, object, dropped); }

    void RegistonKey(const KeyEventHandler& handler) { key_.Add(handler); }
    void RemoveonKey(const KeyEventHandler& handler) { key_.Remove(handler); }
    void CallonKey(Node* object, int key) { key_.Call(s_DicKey, object, key); }

    void RegistonTooltip(const StateEventHandler& handler) { tooltip_.Add(handler); }
    void RemoveonTooltip(const StateEventHandler& handler) { tooltip_.Remove(handler); }
    void CallonTooltip(Node* object, bool state) { tooltip_.Call(s_DicTooltipID, object, state); }

    // The messages. Calling one does what the event does.

    void OnSubmit();
    void OnClick();
    void OnDoubleClick();
    void OnHover(bool isOver);
    void OnPress(bool isPressed);
    void OnSelect(bool selected);
    void OnScroll(float delta);
    void OnDragStart() { CallonDragStart(&GetNode()); }
    void OnDrag(Vector2 delta) { CallonDrag(&GetNode(), delta); }
    void OnDragOver();
    void OnDragOut();
    void OnDragEnd() { CallonDragEnd(&GetNode()); }
    void OnDrop(engine::Handle<Node> dropped);
    void OnKey(int key);
    void OnTooltip(bool show);

private:
    struct ScriptClick {
        int findId = 0, componentIndex = 0, callbackId = 0;
    };

    EventHandlers<> submit_, beforeClick_, click_, afterClick_, doubleClick_, dragStart_, dragOver_, dragOut_, dragEnd_;
    EventHandlers<bool> hover_, press_, select_, tooltip_;
    EventHandlers<float> scroll_;
    EventHandlers<Vector2> drag_;
    EventHandlers<Node*> drop_;
    EventHandlers<int> key_;
    ScriptClick scriptClick_;
};

}  // namespace ui
