/*
 * Looks up both component types and installs the answers about cameras.
 */
#include "ui/input/Types.h"

#include "ui/input/UICamera.h"
#include "ui/input/UIDebugOverlay.h"

namespace ui {

void RegisterInputTypes() {
    engine::TypeOf<UICamera>();
    engine::TypeOf<UIDebugOverlay>();
    ProvideCameras();
}

}  // namespace ui
