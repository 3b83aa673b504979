#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Value.h"
#include "script/calls/PickResultVo.h"

namespace object {
class DisplayObject;
}

namespace bridge {

/// How scripts make figures, hear of them and pick them. They know a figure by its handle only, and what they do with
/// one is in bindings/manager/DisplayBinding.cpp.
///
/// Callbacks are numbers of the scripts, see script::LuaCallbackQueue. Main thread only.
class DisplayBridgeManager {
public:
    struct Figure {
        int displayId = 0;  ///< row of the display table
        engine::Vector2 position{};
        float direction = 0;
        float scale = 1;  ///< does nothing: see object::DisplayRequest
        bool important = false, show = true;
        core::WorldType world = core::WorldType::eTrueWorld;
        int initedCallback = 0;   ///< comes with the next batch after its model is there
        int moveEndCallback = 0;  ///< comes at once, at the end of each walk
        int pickKind = 0;         ///< for GetPickResult
        bool animEventSubscribe = false, effectLod = false;
    };
    /// Throws where it can't be made; the log says why.
    static std::uint32_t CreateDisplayObject(const Figure& figure);

    static void DisplayObjectInitedCallback(object::DisplayObject& object, int callback, const engine::Value&);
    /// `callback` is a whole number.
    static void DisplayObjectMoveEndCallback(engine::Vector3 position, int, const engine::Value& callback);

    // ---- Picking ----

    using PickResultPtr = std::shared_ptr<script::PickResultVo>;
    /// What lies under a place on the screen, in pixels; none where nothing does.
    static PickResultPtr GetPickResult(engine::Vector3 screen);
    /// All that the last pick has hit. None where that was nothing.
    static std::shared_ptr<std::vector<PickResultPtr>> GetPickResultList();
    /// The record that scripts get for a picked thing; none where it has none.
    static PickResultPtr GetPickResultVo(const engine::Value& picked);
    /// In place of the one that the figure of that id was made with. Without it, nothing happens.
    static void SetPickResult(int kind, int id, engine::Vector3 position);

    // ---- What hangs on figures, and what they play ----

    struct Attachment {
        core::eBoneName part;
        std::string resource;
        bool animated = false, flag = true;
        float scale = 1;
        engine::Vector3 offset{};
        bool scaleByModel = false;
    };
    /// False where there is no such resource, which is logged.
    static bool AttachByInfo(object::DisplayObject& object, const Attachment& attachment);

    struct Event {
        int id = 0;
        int endCallback = 0;  ///< when it has played out
        float startTime = -1, sampleTime = 0;
    };
    static void PassEvent(object::DisplayObject& object, const Event& event);
    static void PassEventToBone(object::DisplayObject& object, core::eBoneName part, const Event& event);
};

}  // namespace bridge
