/*
 * Calls engine::TypeOf for the photo, cache and share views, in that order.
 */
#include "ui/capture/Types.h"

#include "ui/capture/CaptureViews.h"

namespace ui {

void RegisterCaptureTypes() {
    engine::TypeOf<ScreenCaptureView>();
    engine::TypeOf<ScreenCacheTextureView>();
    engine::TypeOf<ShareScreenCacheView>();
}

}  // namespace ui
