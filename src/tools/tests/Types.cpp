/*
 * Asks the engine for the type of seven test components, one call for each, so that a further test
 * component is added with one more line.
 */
#include "tools/tests/Types.h"

#include "tools/tests/BehaviourDebuger.h"
#include "tools/tests/DisplayCameraController.h"
#include "tools/tests/EngineStarters.h"
#include "tools/tests/TestBehaviours.h"

namespace tools {

void RegisterTestTypes() {
    engine::TypeOf<AnimatorRestart>();
    engine::TypeOf<BehaviourDebuger>();
    engine::TypeOf<DisplayCameraController>();
    engine::TypeOf<EffectElementRunInGameMode>();
    engine::TypeOf<Release>();
    engine::TypeOf<TestBehaviour>();
    engine::TypeOf<test_camera_follow>();
}

}  // namespace tools
