/*
 * Asks for the engine types of the widget classes in one place, UIRect ahead of UIWidget, which
 * derives from it.
 */
#include "ui/widget/Types.h"

#include "ui/widget/UIOrthoCamera.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui {

void RegisterWidgetTypes() {
    engine::TypeOf<AnchorPoint>();
    engine::TypeOf<UIRect>();
    engine::TypeOf<UIRoot>();
    engine::TypeOf<UIOrthoCamera>();
    engine::TypeOf<UIWidget>();
    engine::TypeOf<UIBlankWidget>();
}

}  // namespace ui
