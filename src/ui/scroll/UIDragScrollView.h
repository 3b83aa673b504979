#pragma once

#include "engine/maths/Vector.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIScrollView;

/// What both kinds below do: hand the presses, drags and wheel turns of their node on to a scroll view. That is the
/// nearest one above unless it was set, and is looked for anew after each press, since the node may have moved.
class ScrollDragger : public StreamDataBehaviour {
public:
    engine::Handle<UIScrollView> scrollView;
    engine::Handle<UIScrollView> draggablePanel;  ///< of older templates, in place of the first
    bool mAutoFind = false, mStarted = false;

    void LocateScrollView();

    // The messages.
    void OnPress(bool isPressed);
    void OnDrag(engine::Vector2 delta);
    void OnScroll(float delta);
    void OnPan(engine::Vector2 delta);

    void Start() override;

protected:
    virtual bool MayScroll() const = 0;
    void AdoptLegacyPanel();
    /// Ends a press that the node can't hear the end of.
    void Release();

    engine::Handle<UIScrollView> driven_;
    bool isPressed_ = false;
};

/// Makes its node scroll the list that it lies in. Fingers find it by a collider.
class UIDragScrollView : public ScrollDragger {
    ENGINE_TYPE(UIDragScrollView);

public:
    void OnEnable() override;
    void OnDisable() override;

protected:
    bool MayScroll() const override;
};

/// The same for the game's own lists. It works also while it is disabled itself, as long as its node is active.
class MyUIDragScrollView : public ScrollDragger {
    ENGINE_TYPE(MyUIDragScrollView);

public:
    void OnDisable() override { Release(); }

protected:
    bool MayScroll() const override;
};

}  // namespace ui
