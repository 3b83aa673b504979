#pragma once

#include <string>
#include <vector>

#include "engine/maths/Vector.h"

namespace bridge {

/// How scripts play cut-scenes, a list of them at a time, and hear of it. All else is in cutscene::CutScenesSingleton.
///
/// Callbacks are numbers of the scripts, see script::LuaCallbackQueue. Main thread only.
class CutSceneBridgeManager {
public:
    /// Turns all of them around a point and moves that to another one.
    struct Placement {
        bool isUsed = false;
        engine::Vector3 source{}, destination{};
        float angle = 0;
    };
    struct Callbacks {
        int started = 0, stopped = 0;  ///< once each for the whole list
        int window = 0;  ///< with UI_ID, find-id and the number of its item, for each marked PrefabStoryUI
    };
    /// Refused, with an error in the log, while another list plays. Throws for an empty list.
    static void ActiveCutScenes(const std::vector<std::string>& names, const Callbacks& callbacks,
                                const Placement& placement);

    static void LoadCutSceneResource(const std::string& name, int callback);
    static void LoadCutSceneListResource(const std::vector<std::string>& names, int callback);
};

}  // namespace bridge
