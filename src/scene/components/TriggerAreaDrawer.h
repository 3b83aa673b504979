#pragma once

#include "engine/maths/Geometry.h"
#include "engine/scene/Component.h"

/// Shows developers where a trigger area lies, as a box of lines.
class TriggerAreaDrawer : public engine::Component {
    ENGINE_TYPE(TriggerAreaDrawer);

public:
    engine::Color m_color{0, 1, 0, 1};
    bool m_fromTransform = false;  ///< the box is the node's own
    bool m_visible = true;
    engine::Vector3 m_pos, m_scale;
    engine::Quaternion m_rotation;

    /// For this frame. Without the node's own box, the node turns by a degree.
    void DrawArea();
    static void DrawBox(engine::Vector3 center, engine::Vector3 size, engine::Quaternion rotation, engine::Color color);
};

/// Says which area its node stands for.
class TriggerMessager : public engine::Component {
    ENGINE_TYPE(TriggerMessager);

public:
    int m_triggerAreaIndex = 0;
    std::string m_triggerAreaName;

    std::string Key() const { return m_triggerAreaName + "_" + std::to_string(m_triggerAreaIndex); }
};
