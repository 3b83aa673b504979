#pragma once

#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"

namespace bindings {

/// All that belongs to no class of its own, under the name "luaBridge.EngineBridge.CommonBridge". Scripts can make
/// objects of it, which have no state.
struct CommonBridge {};
using CommonClass = script::Class<CommonBridge>;

void AddWebCalls(CommonClass& c);
void AddReflection(CommonClass& c);
void AddFirstScreens(CommonClass& c);
void AddDeviceQueries(CommonClass& c);

}  // namespace bindings
