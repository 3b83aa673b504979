#pragma once

#include "ui/base/UICallbacks.h"
#include "ui/widget/UIRect.h"

namespace ui {

/// What widgets know of the panel that draws them. The panel itself is a UIPanel.
class PanelBase : public UIRect {
    ENGINE_TYPE(PanelBase);

public:
    /// Widgets aren't asked whether they moved.
    bool widgetsAreStatic = false;

    /// The nearest one above or on the node; null where there is none.
    static PanelBase* FindAbove(const engine::Transform& transform);
    /// Below 0 when `a` is drawn first.
    static int CompareFunc(const PanelBase* a, const PanelBase* b);

    virtual int depth() const = 0;
    virtual ClipMode clipping() const = 0;
    virtual void AddWidget(UIWidget& widget) = 0;
    /// Out of its draw call too.
    virtual void RemoveWidget(UIWidget& widget) = 0;
    /// Whether this panel and those above leave something of the widget. True for one that nobody cuts off.
    virtual bool LeavesSomethingOf(const UIWidget& widget) = 0;
    /// How a node below the panel lies in it. Good until the next call.
    virtual const engine::Matrix4x4& SpaceOf(const engine::Transform* node) = 0;

    // ---- For a widget that has a draw call ----

    /// Has it filled again.
    virtual void RefillDrawCallOf(const UIWidget& widget) = 0;
    virtual void ChangeRenderCallback(const UIWidget& widget, const RenderCallback& before) = 0;
};

}  // namespace ui
