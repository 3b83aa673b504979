#pragma once

#include "bridge/input/Gestures.h"

namespace bridge {

struct RoleRotateInfo : engine::Record {
    ENGINE_TYPE(RoleRotateInfo);

public:
    engine::Handle<engine::Node> pressObject;
    int idx = 0;
};

/// Turns a figure under the pointer: pressing an area begins, and each pixel to the left is a degree more. The scripts'
/// "RoleRotateMgr" says where it begins, and is told each new angle.
class RoleRotateBridgeManager : public Gestures<RoleRotateInfo> {
public:
    static inline float startAngle = 0;
    static inline InfoPtr curData;  ///< of the gesture that runs, or ran last

    static int RegDrag(int findId, int index, float angle);
    static void UnregDrag(int index);
    static void DoEndDragHandler() { Stop(); }

private:
    static void OnPress(engine::Node* node, bool isPressed, int id);
    static void Step();
};

struct RoundRotateInfo : engine::Record {
    ENGINE_TYPE(RoundRotateInfo);

public:
    engine::Handle<engine::Node> pressObject, target;
    float radius = 0;  ///< pixels
    bool top = false;  ///< the pointer's way up and down counts, not that to the sides
    int idx = 0;
    int callbackId = 0, startCallbackId = 0, endCallbackId = 0;  ///< 0 for none
};

/// Turns a dial: the pointer moves as if it held a point on a circle. The scripts are told how far the target has to
/// turn from where it is now, and where that is; they turn it.
class RoundRotateBridgeManager : public Gestures<RoundRotateInfo> {
public:
    static inline float beginTargetRZ = 0;  ///< degrees

    /// 0 where the handle's template has no instance.
    static int RegDrag(int findId, int index, int targetFindId, int targetIndex, float radius, bool vertical,
                       int rotateCallback, int startCallback, int endCallback);
    /// Throws where it isn't registered.
    static void UnregDrag(int index);
    static void Clear();
    static void DoEndDragHandler();

    /// Degrees from -180 to 180 for a way of so many pixels.
    static float AngleFor(float way, float radius);

private:
    static void OnDrag(engine::Node* node, engine::Vector2 delta, int id);
    static void Step();
};

}  // namespace bridge
