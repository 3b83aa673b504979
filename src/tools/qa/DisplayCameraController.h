#pragma once

#include "engine/scene/Component.h"

namespace tools {

/// Lets a developer look at a model from all sides: drags turn the world's camera around it, the wheel zooms, and the
/// middle button takes the camera back to where it began. The camera no longer follows the player's figure then.
class DisplayCameraController : public engine::Component {
    ENGINE_TYPE(DisplayCameraController);

public:
    engine::Vector3 Target{0, 1, 0};

    /// From now on it turns around the middle of the object's figures.
    void FrameOnObject(engine::Node* object);
    static engine::Vector3 RotateAround(engine::Vector3 point, engine::Vector3 pivot, engine::Vector3 axis,
                                        float angle);

    void Start() override;
    void Update() override;

private:
    void Zoom(float wheel) const;
    void Drag();

    engine::Vector3 start_{0, 4, 4}, orbitAngles_;
    engine::Vector2 lastMouse_;
    bool isDragging_ = false;
    float distance_ = 0;
};

}  // namespace tools
