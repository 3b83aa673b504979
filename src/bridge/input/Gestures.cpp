/*
 * Helpers that the gesture managers share: they find a registered part, read the pointer, and swap
 * the step that runs in each frame.
 */
#include "bridge/input/Gestures.h"

#include <cmath>

#include "core/questions/TemplateProxy.h"
#include "engine/host/Input.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"

namespace bridge::detail {

engine::Node& PartOf(int findId, int index) {
    engine::Node* part = core::Ask<core::TemplateProxy>().GetBoundNode(findId, index);
    if (!part) throw engine::NullReferenceError("Node");
    return *part;
}

engine::Vector2 PointerOnScreen() {
    const engine::Vector2 place = engine::Input::MousePosition();
    return {std::trunc(place.x), std::trunc(place.y)};
}

int RunStep(int id, void (*step)()) {
    // The old step goes first, so beginning anew doesn't leave two running.
    engine::Frame::RemoveStep(id);
    return step ? engine::Frame::AddStep(engine::Phase::Update, step) : 0;
}

}  // namespace bridge::detail
