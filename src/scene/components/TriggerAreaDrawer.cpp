/*
 * Draws a trigger area as a box of lines, taken either from the node's transform or from the
 * stored position, scale and rotation. DrawArea chooses between them and leaves the lines to
 * DrawBox, which needs no object and keeps no state.
 */
#include "scene/components/TriggerAreaDrawer.h"

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Transform.h"

using engine::Vector3;

ENGINE_DEFINE(TriggerAreaDrawer, engine::Component, "TriggerAreaDrawer") {
    type.Stored("m_color", &TriggerAreaDrawer::m_color)
        .Stored("m_fromTransform", &TriggerAreaDrawer::m_fromTransform)
        .Stored("m_visible", &TriggerAreaDrawer::m_visible)
        .Stored("m_pos", &TriggerAreaDrawer::m_pos)
        .Stored("m_scale", &TriggerAreaDrawer::m_scale)
        .Stored("m_rotation", &TriggerAreaDrawer::m_rotation);
}

ENGINE_DEFINE(TriggerMessager, engine::Component, "TriggerMessager") {
    type.Stored("m_triggerAreaIndex", &TriggerMessager::m_triggerAreaIndex)
        .Stored("m_triggerAreaName", &TriggerMessager::m_triggerAreaName);
}

void TriggerAreaDrawer::DrawArea() {
    if (!m_visible) return;
    engine::Transform& node = GetTransform();
    if (m_fromTransform) return DrawBox(node.Position(), node.LossyScale(), node.Rotation(), m_color);
    node.SetEulerAngles(node.EulerAngles() + Vector3{1, 0, 0});
    DrawBox(m_pos, m_scale, m_rotation, m_color);
}

void TriggerAreaDrawer::DrawBox(Vector3 center, Vector3 size, engine::Quaternion rotation, engine::Color color) {
    // A corner's bits say on which side of each axis it lies.
    const auto corner = [&](int bits) {
        // For bits 5, binary 101, and a size of (2, 4, 6) the offset is (1, -2, 3), which is then
        // rotated about the center.
        const auto half = [bits](int axis, float length) { return bits >> axis & 1 ? length / 2 : -length / 2; };
        return center + rotation * Vector3{half(0, size.x), half(1, size.y), half(2, size.z)};
    };
    // An edge joins two corners that differ in one bit. Starting only where that bit is clear
    // draws each of the 12 edges once: corner 0 starts three, corner 7 none.
    for (int from = 0; from < 8; ++from)
        for (int axis : {1, 2, 4})
            if (!(from & axis)) engine::Graphics::DrawLine(corner(from), corner(from | axis), color);
}
