#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"

/// What scripts do with the models that show in a window.
namespace ui {

/// Moves its node up and down, from where it stood at its start.
class ModelSinMotion : public engine::Component {
    ENGINE_TYPE(ModelSinMotion);

public:
    float amplitude = 0;  ///< units
    float period = 0;     ///< seconds; for 0 the node stands at the height 0

    void OnEnable() override { time_ = 0; }
    void Start() override;
    void Update() override;

private:
    float startHeight_ = 0, time_ = 0;
};

/// Fades what a renderer shows.
class MyRenderItem : public engine::Component {
    ENGINE_TYPE(MyRenderItem);

public:
    engine::Handle<engine::Renderer> render;

    void SetAlpha(float alpha);
};

}  // namespace ui
