#include "tools/qa/Types.h"

#include "tools/qa/BehaviourDebuger.h"
#include "tools/qa/DisplayCameraController.h"
#include "tools/qa/EngineStarters.h"
#include "tools/qa/TestBehaviours.h"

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
