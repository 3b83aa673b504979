#include "ui/input/Types.h"

#include "ui/input/UICamera.h"

namespace ui {

void RegisterInputTypes() {
    engine::TypeOf<UICamera>();
    ProvideCameras();
}

}  // namespace ui
