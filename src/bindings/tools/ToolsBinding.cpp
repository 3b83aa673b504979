/*
 * Registers the types of the developers' tools and then declares functions for them to scripts.
 * The functions go under two bridge names that scripts also use for other things, so the tools
 * appear there beside the rest.
 */
#include "bindings/tools/ToolBindings.h"
#include "script/binder/Binder.h"
#include "tools/panels/ArrayTrackHook.h"
#include "tools/panels/DebugOverdraw.h"
#include "tools/panels/GameDebugInfo.h"
#include "tools/panels/Types.h"
#include "tools/qa/TestSocketServer.h"
#include "tools/qa/Types.h"
#include "tools/scene/Types.h"

namespace bindings {

namespace {

// Both have more functions elsewhere.
struct EngineBridgeTools {};
// The two empty structs only give cls a separate C++ type for each bridge name; nothing here
// creates an object of them.
struct CommonTools {};

}  // namespace

void BindTools(script::Binder& binder) {
    using tools::GameDebugInfo;
    tools::RegisterPanelTypes();
    tools::RegisterSceneToolTypes();
    tools::RegisterTestTypes();

    auto engine = binder.cls<EngineBridgeTools>("luaBridge.EngineBridge.EngineBridgeManager");
    engine.fn("ToggleShowOverDrawView", &tools::DebugOverdraw::Toggle);
    engine.fn("ToggleShowPerformance", &GameDebugInfo::ToggleShowPerformance);
    engine.fn("DebugPrintDisplayInfo", &GameDebugInfo::DebugPrintDisplayInfo);
    engine.fn("ToggleShowDebugInfo", &GameDebugInfo::ToggleShowDebugInfo);

    auto common = binder.cls<CommonTools>("luaBridge.EngineBridge.CommonBridge");
    // The lambda asks for the server instance when a script calls the function, not while the
    // bindings are being declared.
    common.fn("InitTestUtil", [] { tools::TestSocketServer::Instance().Init(); });
    common.fn("InstanceRecordTick", &tools::ArrayTrackHook::Tick);
    common.fn("InstanceRecordLog", &tools::ArrayTrackHook::Report);
}

}  // namespace bindings
