#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "core/objects/Singleton.h"
#include "engine/maths/Vector.h"

namespace script {

/// Takes the framework's events to the scripts: all that were queued since the last frame, in one call for each
/// kind.
///
/// The first argument is always the number under which the scripts know their callback. What a callback queues
/// comes in the same frame when its kind is a later one, else in the next. Where the scripts fail, that is logged,
/// and the rest of the kind's events is lost: only the scripts could tell which of them have had their turn. Main
/// thread only: other threads go through TimerManager.
class LuaCallbackQueue : public core::Singleton {
public:
    LuaCallbackQueue() : Singleton(true, 59, 59) {}
    static constexpr core::OnDemand<LuaCallbackQueue> Instance{};

    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    // ---- Events without values ----

    static void AddCallback(int id);
    static void AddUIEventCallback(int id);
    static void AddRepositionCallback(int id);
    static void AddNotifyStandardCallback(int id);
    static void AddUIResourceLoadedCallback(int id);
    static void AddPlayEndCallback(int id);  ///< of voices and videos
    static void AddElementEventEndCallback(int id);
    static void AddAEventInterruptCallback(int id);
    static void CallOnScreenResize(int id);
    static void CallPagehandler(int id);
    static void CallOnDragStartNotification(int id);
    static void CallOnDragFinishedNotification(int id);

    // ---- Events with values ----

    static void AddIntIntCallback(int id, int first, int second);
    static void AddWrapContentCallback(int id, int first, int second);
    static void AddObjectDelegateCallback(int id, int componentIndex, int value);
    static void AddKeyCodeCallback(int id, int componentIndex, int keyCode);
    static void CallBoolDelegate(int id, int value, bool state);
    static void AddIntFloatCallback(int id, int value, float amount);
    static void AddButtonClickCallback(int id, float x, float y);
    static void AddLogicCheckCallback(int id, float x, float y);
    static void AddTabSelectCallback(int id, int tab);
    static void AddSoundPlayEndCallback(int id, int soundId);
    static void AddEventCallback(int id, const std::string& text);
    static void AddIntArrayCallback(int id, const std::vector<std::int32_t>& values);
    static void AddIntArrCallback(int id, const std::vector<std::int32_t>& values);
    static void AddDisplayInitedCallback(int id, std::uint32_t displayHandle);
    static void CallOnDragingNotification(int id, Vector2 first, Vector2 second);
    static void AddItemClickCallback(int id, float offset, const std::string& nodeId, const std::string& key,
                                     const std::string& name);
    static void AddTitleItemClickCallback(int id, float offset, const std::string& nodeId, const std::string& key,
                                          const std::string& name);

    // ---- Skill presentations ----

    /// An element, and the combine that it belongs to.
    struct ElementRef {
        std::int32_t elementId = 0;
        std::uint32_t combineId = 0;
    };
    static void AddPlayCombineCallback(int id, ElementRef element);
    static void AddElementBeAttackedCallback(int id, std::uint32_t objectId, ElementRef element, int value, int kind);
    static void AddElementHitTargetCallback(int id, std::uint32_t objectId, ElementRef element, int value, int kind);

    // ---- Fingers and mouse ----

    static void AddMutilTouchCallback(int id, int finger, float x, float y);
    static void AddTouchPointCallback(int id, int finger, float x, float y);  ///< a finger that rests
    static void AddTouchMoveCallback(int id, int finger, float fromX, float fromY, float x, float y);
    static void AddMutilTouchOneEndCallback(int id, int finger);
    static void AddMutilTouchEndCallback(int id, int value);
    struct MouseEvent {
        std::uint32_t first = 0, second = 0;
        std::string name;
        bool flags[3] = {};
        std::int32_t values[2] = {};
        Vector3 positions[2] = {};
        float amounts[3] = {};
    };
    static void AddMouseCallback(int id, const MouseEvent& event);

    struct Translation {
        std::uint32_t first = 0, second = 0;
        std::int32_t value = 0;
        std::string text;
        std::uint32_t third = 0, fourth = 0;
    };
    static void AddTranslateCallback(int id, const Translation& translation);

    // ---- At once, on the caller's stack. What the scripts lack or fail with is thrown. ----

    struct TouchState {
        std::uint32_t handleId = 0, registration = 0;
        std::string name;
        std::int32_t condition = 0, fingerFilter = 0, callbackId = 0, finger = 0;
        Vector3 positions[2] = {};
        float values[2] = {};
    };
    static void CallTouchStateNow(int id, const TouchState& state);
    struct HotKey {
        std::uint32_t id = 0;
        std::string name;
        std::int32_t values[3] = {};
        bool flags[3] = {};
    };
    static void CallHotKeyNow(int id, const HotKey& key);
    static void CallListLoadComplete(int id, const std::vector<std::int32_t>& itemIds, int end);
    static void CallMoveEndWithoutDelay(int id, float x, float y, float z);

    /// Gives the scripts what is queued. Without scripts it stays.
    static void Flush();

    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void SingletonUpdate(float, float) override { Flush(); }
};

}  // namespace script
