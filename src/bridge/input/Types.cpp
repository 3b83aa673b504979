/*
 * Describes the three gesture records to the type system, tying each class and field to the name
 * it is looked up by. Those names are strings, so renaming a C++ field doesn't change them.
 */
#include "bridge/input/Types.h"

#include "bridge/input/DragBridgeManager.h"
#include "bridge/input/RotateBridgeManagers.h"

namespace bridge {

ENGINE_DEFINE(DragInfo, engine::Record, "CCore.Drag.DragInfo") {
    type.Member("pressObject", &DragInfo::pressObject).Member("target", &DragInfo::target);
    type.Member("rect", &DragInfo::rect).Member("idx", &DragInfo::idx);
    type.Member("callbackId", &DragInfo::callbackId).Member("dragingCallbackId", &DragInfo::dragingCallbackId);
}

ENGINE_DEFINE(RoleRotateInfo, engine::Record, "CCore.Drag.RoleRotateInfo") {
    type.Member("pressObject", &RoleRotateInfo::pressObject).Member("idx", &RoleRotateInfo::idx);
}

ENGINE_DEFINE(RoundRotateInfo, engine::Record, "CCore.Drag.RoundRotateInfo") {
    type.Member("pressObject", &RoundRotateInfo::pressObject).Member("target", &RoundRotateInfo::target);
    type.Member("radius", &RoundRotateInfo::radius).Member("top", &RoundRotateInfo::top);
    type.Member("idx", &RoundRotateInfo::idx).Member("callbackId", &RoundRotateInfo::callbackId);
    type.Member("startCallbackId", &RoundRotateInfo::startCallbackId);
    type.Member("endCallbackId", &RoundRotateInfo::endCallbackId);
}

// The results are dropped because the calls are made for their effect: a type is known once it has
// been asked for. Another record in this folder needs its own call here.
void RegisterInputTypes() {
    engine::TypeOf<DragInfo>();
    engine::TypeOf<RoleRotateInfo>();
    engine::TypeOf<RoundRotateInfo>();
}

}  // namespace bridge
