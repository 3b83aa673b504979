/*
 * Touches two component types so that they can be found by name.
 */
#include "platform/phone/Types.h"

#include "platform/phone/PhoneMsgReceiver.h"
#include "platform/phone/ScreenCapture.h"

namespace platform {

void RegisterPhoneTypes() {
    engine::TypeOf<PhoneMsgReceiver>();
    engine::TypeOf<ChangeMainWindowTitle>();
}

}  // namespace platform
