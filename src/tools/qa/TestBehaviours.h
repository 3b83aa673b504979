#pragma once

#include <algorithm>
#include <span>

#include "engine/render/Camera.h"

namespace tools {

/// The base of behaviours that only tools use.
class EditorBehaviour : public engine::Component {
    ENGINE_TYPE(EditorBehaviour);
};

/// Each time that it is enabled, all animations from its node on begin anew.
class AnimatorRestart : public EditorBehaviour {
    ENGINE_TYPE(AnimatorRestart);

public:
    bool resetChild = true;

    void Restart(engine::Node* object);
    void OnEnable() override;
};

/// Takes its node to where the mouse is let go on the ground, and the main camera along.
class test_camera_follow : public engine::Component {
    ENGINE_TYPE(test_camera_follow);

public:
    void Start() override;
    void Update() override;

private:
    void MoveTo(const engine::Ray& ray);

    engine::Handle<engine::Camera> camera_;
    engine::Vector3 offset_;
};

namespace TransformHelper {
/// The first `count` elements, or as many as both have.
template <class T>
void CopyPrefix(std::span<const T> source, std::span<T> target, std::size_t count) {
    std::ranges::copy(source.first(std::min({count, source.size(), target.size()})), target.begin());
}
}  // namespace TransformHelper

}  // namespace tools
