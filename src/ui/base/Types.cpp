/*
 * Asks for the type of each listed enumeration and of both base components, which registers them.
 */
#include "ui/base/Types.h"

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"

namespace ui {

void RegisterBaseTypes() {
    EnumText::RegisterAll();
    engine::TypeOf<StreamDataBehaviour>();
    engine::TypeOf<UIWidgetContainer>();
}

}  // namespace ui
