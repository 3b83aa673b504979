#include "startup/first/Types.h"

#include "startup/first/FirstAlert.h"
#include "startup/first/FirstLogoView.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/Game.h"
#include "startup/first/GameImpl.h"
#include "startup/first/SafeAreaPanel.h"

namespace startup {

void RegisterFirstTypes() {
    engine::TypeOf<FirstAlert>();
    engine::TypeOf<FirstLoadingView>();
    engine::TypeOf<FirstLogoView>();
    engine::TypeOf<FirstMeet>();
    engine::TypeOf<Game>();
    engine::TypeOf<GameImpl>();
    engine::TypeOf<SafeAreaPanel>();
}

}  // namespace startup
