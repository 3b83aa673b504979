#pragma once

#include <cstdint>
#include <string>

namespace bridge {

/// Tells the scripts what fingers do in the scene: first what lies under the finger, then the touch itself, both at
/// once. Their "LuaDisplayBridgeManager" keeps the first for them. Main thread only.
class TouchStateBridgeManager {
public:
    /// `touchCase` is a core::TouchCase up to 5, `fingerFilter` a finger or -1 for any. The id ends it.
    static std::uint32_t AutoRegTouchState(int callback, int touchCase, const std::string& name, int fingerFilter);
    static void UnRegTouchState(std::uint32_t id);
    /// 0 for an id that isn't registered.
    static int GetCallbackIdByHandleId(std::uint32_t id);

    /// Gives the scripts all that the last pick has hit.
    static void InstSavePickResultList();
};

}  // namespace bridge
