#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Marks the templates of item icons.
class ItemIconTag : public StreamDataBehaviour {
    ENGINE_TYPE(ItemIconTag);

public:
    bool isBaseItem = false;
    int size = 0;

    bool IsBaseItem() const { return isBaseItem; }
    void SetIsBaseItem(bool isBase) { isBaseItem = isBase; }
    int Size() const { return size; }
    void SetSize(int value) { size = value; }
    /// Of the binder's parts on the node; 0 once the binder is a root.
    int GetMaxVariableId() const;
};

}  // namespace ui
