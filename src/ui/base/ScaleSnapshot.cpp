/*
 * Takes a node's own scale, the scale its ancestors add and the main camera's size as plain
 * numbers, ready to be compared.
 */
#include "ui/base/ScaleSnapshot.h"

#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"

namespace ui {

ScaleSnapshot ScaleSnapshot::Capture(const engine::Transform& transform, int fontSize) {
    engine::Vector3 local = transform.LocalScale(), whole = transform.LossyScale();
    const engine::Camera* camera = engine::Camera::Main();
    // An own scale of 0 can't be divided by, so the result is 0; 6 over 2 gives 3.
    auto part = [](float all, float own) { return own != 0 ? all / own : 0; };
    return {fontSize,
            {local.x, local.y},
            {part(whole.x, local.x), part(whole.y, local.y)},
            camera ? camera->orthographicSize : 0};
}

}  // namespace ui
