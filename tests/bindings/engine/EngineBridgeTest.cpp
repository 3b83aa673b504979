#include "bindings/BindingsFixture.h"
#include "bindings/engine/EngineBindings.h"

namespace bindings {
namespace {

TEST_F(BindingsFixture, TheEngineBridgeAnswersScripts) {
    Bind({BindEngineBridge});
    state->DoString("E = luaBridge.EngineBridge.EngineBridgeManager");
    Check({{"E.SetGameQuality(7), E.GetGameQuality()", "nil,0"},
           {"E.SetMaxTrailBehaviour(3, 2, 2)", "", "数据异常"},
           {"#E.PauseExtraUpdate() > 0, #E.RestartExtraUpdate() > 0, E.GetExtraPackageSize()", "true,true,0"},
           {"E.HasResource(5)", "", "none was used as a ResourceManager"}});
}

}  // namespace
}  // namespace bindings
