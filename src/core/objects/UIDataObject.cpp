#include "core/objects/UIDataObject.h"

namespace core {

ENGINE_DEFINE(UIDataObject, TrackedObject, "Tessark.CommonSystem.UICommon.UI.UIDataObject") {}

}  // namespace core
