#include "ui/base/Types.h"

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

void RegisterBaseTypes() {
    EnumText::RegisterAll();
    engine::TypeOf<StreamDataBehaviour>();
}

}  // namespace ui
