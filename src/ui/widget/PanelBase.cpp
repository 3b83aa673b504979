/*
 * Registers the panel base type with its stored field, looks up the panel of a node and orders
 * panels for drawing.
 */
#include "ui/widget/PanelBase.h"

#include "engine/scene/Node.h"

namespace ui {

ENGINE_DEFINE(PanelBase, UIRect, "Tessark.CommonSystem.UICommon.Internal.PanelBase") {
    type.Stored("widgetsAreStatic", &PanelBase::widgetsAreStatic);
}

PanelBase* PanelBase::FindAbove(const engine::Transform& transform) {
    return transform.GetNode().GetComponentInParent<PanelBase>();
}

// Instance IDs settle equal depths, so two different panels never give 0; a null does.
int PanelBase::CompareFunc(const PanelBase* a, const PanelBase* b) {
    if (a == b || !a || !b) return 0;
    if (a->depth() != b->depth()) return a->depth() < b->depth() ? -1 : 1;
    return a->GetInstanceID() < b->GetInstanceID() ? -1 : 1;
}

}  // namespace ui
