/*
 * Keeps the kind and size of an item icon template, and finds the highest variable id in its
 * node's binder.
 */
#include "ui/controls/ItemIconTag.h"

#include <algorithm>

#include "ui/binding/PrefabBinder.h"

namespace ui {

ENGINE_DEFINE(ItemIconTag, StreamDataBehaviour, "CCore.UI.ItemIconTag") {
    type.Stored("isBaseItem", &ItemIconTag::isBaseItem).Stored("size", &ItemIconTag::size);
}

int ItemIconTag::GetMaxVariableId() const {
    // No binder, no variables or only negative ids give 0.
    int most = 0;
    if (const auto* binder = GetNode().GetComponent<PrefabBinder>())
        for (const auto& variable : binder->Variables)
            if (variable) most = std::max(most, variable->Id);
    return most;
}

}  // namespace ui
