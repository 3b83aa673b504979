/*
 * Orders a list's rows by the data they show, measures their widgets in the row's own space, and
 * ends a row's scripted object with its node.
 */
#include "ui/lists/MyUIGridItem.h"

#include "engine/scene/Node.h"
#include "ui/templates/UIResFacade.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(MyUIGridItem, StreamDataBehaviour, "UIExtend.List.MyUIGridItem") {}

MyUIGridItem& MyUIGridItem::Of(engine::Transform& row) {
    return *row.GetNode().GetOrAddComponent<MyUIGridItem>();
}

int MyUIGridItem::CompareBySortIndex(engine::Transform* a, engine::Transform* b) {
    return Of(*a).sortIndex - Of(*b).sortIndex;
}

engine::Bounds MyUIGridItem::GetBounds(bool considerInactive) const {
    return UIMath::CalculateRelativeWidgetBoundsSelf(&GetTransform(), considerInactive);
}

void MyUIGridItem::OnDestroy() {
    // Both tests matter: find-id 0 has no object to end, and the facade may be gone by then.
    if (findId != 0 && UIResFacade::inst) UIResFacade::inst->DestroyObject(findId);
}

}  // namespace ui
