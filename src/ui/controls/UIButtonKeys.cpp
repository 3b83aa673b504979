/*
 * Turns the neighbours stored as UIButtonKeys handles into the node links that the base class
 * follows.
 */
#include "ui/controls/UIButtonKeys.h"

namespace ui {

ENGINE_DEFINE(UIButtonKeys, UIKeyNavigation, "Tessark.CommonSystem.UICommon.Interaction.UIButtonKeys") {
    type.Stored("selectOnClick", &UIButtonKeys::selectOnClick)
        .Stored("selectOnUp", &UIButtonKeys::selectOnUp)
        .Stored("selectOnDown", &UIButtonKeys::selectOnDown)
        .Stored("selectOnLeft", &UIButtonKeys::selectOnLeft)
        .Stored("selectOnRight", &UIButtonKeys::selectOnRight);
}

void UIButtonKeys::Upgrade() {
    // A link that is already set wins. A moved one is cleared, so a second run finds nothing to
    // do.
    auto move = [](engine::Handle<Node>& link, engine::Handle<UIButtonKeys>& older) {
        if (link || !older) return;
        link = &older->GetNode();
        older = nullptr;
    };
    move(onClick, selectOnClick);
    move(onLeft, selectOnLeft);
    move(onRight, selectOnRight);
    move(onUp, selectOnUp);
    move(onDown, selectOnDown);
}

void UIButtonKeys::OnEnable() {
    // Before the base class, which may select this node at once.
    Upgrade();
    UIKeyNavigation::OnEnable();
}

}  // namespace ui
