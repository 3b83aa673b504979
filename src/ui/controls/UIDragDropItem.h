#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"
#include "ui/input/TouchState.h"

namespace ui {

class UIButton;
class UIDragScrollView;
class UIGrid;
class UIRoot;
class UITable;

/// Something that a finger takes along and drops into a UIDragDropContainer. Dropped elsewhere it returns to where it
/// came from.
///
/// While it is dragged it lies below the UIDragDropRoot, can't be touched, and the list it came from doesn't scroll.
/// It is dropped where it is, too, when it is disabled or the client loses the focus. It may be destroyed at any time.
class UIDragDropItem : public StreamDataBehaviour {
    ENGINE_TYPE(UIDragDropItem);

public:
    using Node = engine::Node;

    DragRestriction restriction = DragRestriction::eNone;
    /// The item stays, and the finger takes a copy, which ends when it is dropped.
    bool cloneOnDrag = false;
    float pressAndHoldDelay = 1;  ///< seconds
    bool interactable = true;

    static inline std::vector<engine::Handle<UIDragDropItem>> draggedItems;
    bool isDragging() const { return isDragging_; }

    /// Drops it over something, which may be null. Does nothing while it isn't dragged.
    void EndDrag(Node* surface);
    /// The list it lies in scrolls again.
    void EnableDragScrollView();

    // The messages.
    virtual void OnPress(bool isPressed);
    virtual void OnDragStart();
    virtual void OnDrag(engine::Vector2 delta);
    virtual void OnDragEnd();

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;
    void OnApplicationFocus(bool focused) override;

protected:
    virtual void BeginDrag();
    /// On a fresh copy.
    virtual void OnCloned(Node& /*source*/) {}
    virtual void OnDragBegun();
    virtual void OnDragMoved(engine::Vector2 delta);
    /// What lies below; null for nothing.
    virtual void OnDropped(Node* surface);
    virtual void OnDragFinished();

    /// The finger drags the copy from now on, and not this item.
    void HandOver(UIDragDropItem& copy);
    bool IsHeldLongEnough() const;

    TouchPtr pressTouch_;  ///< that pressed the item; null otherwise
    bool isPressed_ = false, isDragging_ = false;

private:
    bool IsDraggedByCurrentTouch() const;
    void SetTouchable(bool touchable);
    engine::Transform* FindNewHome(Node* surface) const;
    void FindHome();
    void LayOutHome();
    engine::Routine ScrollAgain();

    engine::Handle<engine::Transform> homeParent_;
    engine::Handle<engine::Component> collider_;
    engine::Handle<UIButton> itemButton_;
    engine::Handle<UIDragScrollView> itemDragScrollView_;
    engine::Handle<UIRoot> root_;
    engine::Handle<UIGrid> parentGrid_;
    engine::Handle<UITable> parentTable_;
    double holdUntil_ = 0;  ///< real time
};

/// What is dropped on it, or on anything below it, stays there.
class UIDragDropContainer : public StreamDataBehaviour {
    ENGINE_TYPE(UIDragDropContainer);

public:
    engine::Handle<engine::Transform> reparentTarget;  ///< where that goes; the container itself for none

    void Start() override;
};

/// Marks the node below which things are dragged, in front of all others.
class UIDragDropRoot : public StreamDataBehaviour {
    ENGINE_TYPE(UIDragDropRoot);

public:
    static inline engine::Handle<engine::Transform> root;

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace ui
