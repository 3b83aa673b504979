#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UISprite;

/// The stick that comes up under a finger and steers the player.
///
/// It hears of no touches itself: scripts hand them on and read where it points. What they call are the static
/// functions, which work on the one stick there is and do nothing where there is none. Points are pixels. Main thread
/// only.
class Joystick : public StreamDataBehaviour {
    ENGINE_TYPE(Joystick);

public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    engine::Handle<engine::Transform> parentTrans;  ///< in whose space it is placed
    engine::Handle<UISprite> texArea, texTouch;     ///< the ring, which turns to the direction, and the thumb
    float radiusPixel = 40;                         ///< how far the thumb goes, in the stick's own units

    static inline engine::Handle<Joystick> inst;

    /// A finger came down: the stick is its from now on.
    static void ClickBegin(Vector3 point, int fingerId);
    /// It moves. The first move inside the safe area brings the stick up.
    static void TouchDragProcess(Vector3 point, int fingerId);
    /// Brings it up where the finger came down.
    static void SetPos();
    static void ResetIfRelease(int fingerId);

    static int GetCurFingerId() { return inst ? inst->fingerId_ : -1; }  ///< -1 for none
    static bool IsDragging() { return inst && inst->isDragging_; }
    static float GetThumbX() { return inst ? inst->thumb_.x : 0; }
    static float GetThumbY() { return inst ? inst->thumb_.y : 0; }
    static Vector2 GetDirXY() { return inst ? inst->moveDir_ : Vector2(); }
    /// The same in the world, as the player's camera sees it. Not flat on the ground.
    static Vector3 GetMoveDir();
    /// 0 to 1. Stays when the finger lifts.
    static float GetMoveRate() { return inst ? inst->moveRate_ : 0; }

    /// Degrees from straight up, clockwise.
    static float AngleOffset(float x, float y);

    void Start() override;
    void OnDestroy() override;

private:
    void BeginDrag();
    void Drag(Vector3 point);
    void Reset();
    void Hide();

    int fingerId_ = -1, hideTimer_ = -1;
    bool isDragging_ = false;
    Vector3 beginPoint_;
    Vector2 thumb_, moveDir_;
    float moveRate_ = 0;
};

}  // namespace ui
