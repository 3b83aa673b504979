#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "element/manager/ElementCombineManager.h"

namespace bridge {

/// How scripts play elements.
///
/// They know a combine by a handle, which means nothing any more once another one has its number. Callbacks are numbers
/// of the scripts, see script::LuaCallbackQueue. Main thread only.
class ElementBridgeManager {
public:
    using Param = element::ElementCombineParam;

    /// Scripts hear of it where the param has numbers for them. 0 where nothing will play.
    static std::uint32_t CreateElementCombine(const std::shared_ptr<Param>& param, bool autoDelete);
    /// Throws for what can't be a handle.
    static void DeleteElementCombine(std::uint32_t handle, bool restore);
    static std::string PrintElementDetail() { return ""; }

    // ---- What a combine tells, for the scripts ----

    static void ElementPlayEndCallback(Param& param);
    static bool ElementBeAttackedCallback(std::uint32_t combineId, Param& param, int trackIndex,
                                          element::ElementTrackType kind);
    static bool ElementConfigTimeHitTargetCallback(std::uint32_t combineId, Param& param, int trackIndex,
                                                   element::ElementTrackType kind);
    static void ElementAEventEndCallback(const engine::Value& sender, int callbackId);

    /// What plays now and what may, with colours for labels.
    static std::string GetElementUseInfoString();
};

}  // namespace bridge
