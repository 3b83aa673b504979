/*
 * Keeps a row's second background at the x of the first after each indent, with its own y kept and
 * z set to 0.
 */
#include "ui/lists/TestTreeItem.h"

#include "engine/scene/Node.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(TestTreeItem, MyTreeItem, "UIExtend.Tree.TestTreeItem") {
    type.Stored("bgex", &TestTreeItem::bgex);
}

void TestTreeItem::Indent() {
    MyTreeItem::Indent();
    if (!bg || !bgex) return;
    engine::Transform& transform = bgex->GetTransform();
    transform.SetLocalPosition({bg->GetTransform().LocalPosition().x, transform.LocalPosition().y, 0});
}

}  // namespace ui
