#pragma once

#include <vector>

#include "bridge/input/Gestures.h"

namespace bridge {

/// Something that can be dragged by a handle.
struct DragInfo : engine::Record {
    ENGINE_TYPE(DragInfo);

public:
    engine::Handle<engine::Node> pressObject, target;
    /// Where the target may lie, as seen from its parent: least x and y, greatest x and y. All 0 for anywhere; 2^31 as
    /// least and greatest for any x, or any y.
    engine::Vector4 rect;
    int idx = 0;
    int callbackId = 0, dragingCallbackId = 0;  ///< after each move, and with what it was; 0 for none
};

/// Has things follow the pointer, within limits. Once it has caught up, a thing rests until the pointer is ten units
/// away.
class DragBridgeManager : public Gestures<DragInfo> {
public:
    static inline int beginTargetX = 0, beginTargetY = 0;

    /// `ids`: the handle's find-id and index, those of the target, and the two callbacks; `limits` as in DragInfo. 0
    /// where the handle's template has no instance.
    static int RegDrag(const std::vector<int>* ids, const std::vector<float>* limits);
    static void UnregDrag(int index);
    static void Clear();
    /// As if the handle was pressed. During a drag, that one begins anew where another handle isn't registered.
    static void StartDrag(int findId, int index);
    static void DoEndDragHandler() { Stop(); }
    static bool EqualToZero(engine::Vector4 v) { return v == engine::Vector4(); }

private:
    static void OnPress(engine::Node* node, bool isPressed, int id);
    static void Begin();
    static void Step();
};

}  // namespace bridge
