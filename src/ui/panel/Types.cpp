#include "ui/panel/Types.h"

#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIPanel.h"
#include "ui/panel/UIRoot.h"

namespace ui {

void RegisterPanelTypes() {
    engine::TypeOf<UIPanel>();
    engine::TypeOf<UIRoot>();
    engine::TypeOf<SpringPanel>();
}

}  // namespace ui
