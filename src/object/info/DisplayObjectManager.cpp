/*
 * Defines the registry's engine type; its operations are left pure virtual.
 */
#include "object/info/DisplayObjectManager.h"

namespace object {

ENGINE_DEFINE(DisplayObjectManager, core::Singleton, "Tessark.ObjectSystem.DisplayObjectManager") {}

}  // namespace object
