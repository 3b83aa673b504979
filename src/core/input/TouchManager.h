#pragma once

#include <array>
#include <memory>
#include <span>

#include "core/input/TouchState.h"
#include "core/objects/Service.h"
#include "core/service/Provided.h"

namespace core {

/// Takes touches to the scripts: each function queues one of their callbacks, by its id.
class TouchCallbacks {
public:
    virtual void AddTouchDown(int callback, int finger, float x, float y) = 0;
    /// A finger that rests.
    virtual void AddTouchPoint(int callback, int finger, float x, float y) = 0;
    virtual void AddTouchMove(int callback, int finger, float fromX, float fromY, float x, float y) = 0;
    virtual void AddTouchOneEnd(int callback, int finger) = 0;
    virtual void AddTouchEnd(int callback, int fingerCount) = 0;

    static TouchCallbacks& Nobody();

protected:
    ~TouchCallbacks() = default;
};

/// Makes presses, drags, long presses and clicks of the engine's touches, the mouse's included.
///
/// It tells the registered states at once and the scripts through TouchCallbacks. Fingers have the numbers
/// 0 to 9; the functions that ask for one give zero, false or null for any other. Main thread only.
class TouchManager : public Service<TouchManager> {
    ENGINE_TYPE(TouchManager);

public:
    TouchManager();

    static inline float s_fDragStartSqr = 400;  ///< pixels, squared
    static inline float s_fMoveSqr = 4;
    static inline float s_fClickMaxTime = 0.3f;  ///< seconds, up to the last frame that saw the finger
    static inline float s_fLongPressTime = 0.5f;
    /// For whoever pairs clicks; the manager tells of each.
    static inline float s_fDoubleClickTime = 0.4f;

    /// The id ends it; 0 for no state. Ids count from 1 while the client runs.
    std::uint32_t AutoRegTouchState(std::string name, std::shared_ptr<TouchState> state);
    void UnRegTouchState(std::uint32_t id);

    /// Ids of the scripts' callbacks. Adding one again changes nothing.
    void AddMutilTouchHandler(int id) { down_.Add(id); }
    void RemoveMutilTouchHandler(int id) { down_.Remove(id); }
    void ClearMutilTouchHandler() { down_.Clear(); }
    void AddMutilTouchMoveHandler(int id) { move_.Add(id); }
    void RemoveMutilTouchMoveHandler(int id) { move_.Remove(id); }
    void ClearMutilTouchMoveHandler() { move_.Clear(); }
    void AddMutilTouchStationaryHandler(int id) { stationary_.Add(id); }
    void RemoveMutilTouchStationaryHandler(int id) { stationary_.Remove(id); }
    void ClearMutilTouchStationaryHandler() { stationary_.Clear(); }
    void AddMutilTouchOneEndHandler(int id) { oneEnd_.Add(id); }
    void RemoveMutilTouchOneEndHandler(int id) { oneEnd_.Remove(id); }
    void ClearMutilTouchOneEndHandler() { oneEnd_.Clear(); }
    void AddMutilTouchEndHandler(int id) { end_.Add(id); }
    void RemoveMutilTouchEndHandler(int id) { end_.Remove(id); }
    void ClearMutilTouchEndHandler() { end_.Clear(); }

    /// Fingers that come down meanwhile are not heard of; those that lift end what they did.
    void SetTouchDisabled(bool disabled) { disabled_ = disabled; }
    void SetTouchPaused(bool paused) { paused_ = paused; }
    bool IsTouchPaused() const { return paused_; }

    bool IsAnyTouchDown() const { return PressedCount() > 0; }
    bool IsFingerDown(int id) const { return FingerOrNone(id).pressed; }
    const FingerState* GetFinger(int id) const {
        return IsFinger(id) ? &fingers_[static_cast<std::size_t>(id)] : nullptr;
    }
    const std::vector<engine::Vector2>* GetFingerIDkPathPots(int id) const;
    std::span<const FingerState> Fingers() const { return fingers_; }
    engine::Vector3 ClickPosition() const { return clickPosition_; }
    /// How many fingers took part in what ended last; 0 while one is at it.
    int GestureFingerCount() const { return gestureFingerCount_; }

    engine::Vector2 GetFingerPosition(int id) const { return FingerOrNone(id).position; }
    engine::Vector2 GetFingerCurrentPosition(int id) const { return GetFingerPosition(id); }
    engine::Vector2 GetFingerStartPosition(int id) const { return FingerOrNone(id).startPosition; }
    engine::Vector2 GetFingerDelta(int id) const { return FingerOrNone(id).delta; }
    engine::Vector2 GetFingerTotalDelta(int id) const { return FingerOrNone(id).totalDelta; }
    float GetFingerHoldTime(int id) const { return FingerOrNone(id).heldTime; }

    void InitSingleton() override { LetGo(); }
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;

private:
    class Callbacks {
    public:
        void Add(int id);
        void Remove(int id) { std::erase(ids_, id); }
        void Clear() { ids_.clear(); }
        template <class... Arguments>
        void Queue(void (TouchCallbacks::*add)(int, Arguments...), std::type_identity_t<Arguments>... arguments) const {
            for (int id : std::vector(ids_)) (Ask<TouchCallbacks>().*add)(id, arguments...);
        }

    private:
        std::vector<int> ids_;
    };

    static constexpr int kFingerCount = 10;
    static bool IsFinger(int id) { return id >= 0 && id < kFingerCount; }
    const FingerState& FingerOrNone(int id) const;
    int PressedCount() const;

    void LetGo();
    void OnTouchBegan(FingerState& finger);
    bool OnTouchMoved(FingerState& finger);
    bool OnTouchEnded(FingerState& finger);
    void TrackMove(FingerState& finger);
    bool CheckLongPress(FingerState& finger);
    bool CheckClick(FingerState& finger);

    std::array<FingerState, kFingerCount> fingers_;
    std::vector<std::shared_ptr<TouchState>> states_;
    Callbacks down_, move_, stationary_, oneEnd_, end_;
    bool disabled_ = false, paused_ = false;
    engine::Vector3 clickPosition_;
    int gestureFingerCount_ = 0;
    static inline std::uint32_t s_lastId = 0;
};

}  // namespace core
