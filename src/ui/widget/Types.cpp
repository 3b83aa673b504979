#include "ui/widget/Types.h"

#include "ui/widget/UIWidget.h"

namespace ui {

void RegisterWidgetTypes() {
    engine::TypeOf<AnchorPoint>();
    engine::TypeOf<UIRect>();
    engine::TypeOf<UIWidget>();
    engine::TypeOf<UIBlankWidget>();
}

}  // namespace ui
