/*
 * RegisterPanelTypes touches two panel types so the engine knows them, and points LogCatch's
 * static hook at the console's handler.
 */
#include "tools/panels/Types.h"

#include "client/events/LogCatch.h"
#include "tools/panels/DebugOverdraw.h"
#include "tools/panels/GameDebugInfo.h"
#include "tools/panels/LogConsole.h"

namespace tools {

void RegisterPanelTypes() {
    engine::TypeOf<DebugOverdraw>();
    engine::TypeOf<GameDebugInfo>();
    client::LogCatch::ShowMessage = &LogConsole::OnLogMessage;
}

}  // namespace tools
