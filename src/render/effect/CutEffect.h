#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"

namespace render {

/// Cuts off what its mesh shows beyond a place of the texture: a wipe, for a clip that moves `a`.
class CutEffect : public engine::Component {
    ENGINE_TYPE(CutEffect);

public:
    float a = 0;             ///< 0 to 1 across the texture
    bool isReverce = false;  ///< cuts on the other side

    void Start() override { renderer_ = GetNode().GetComponent<engine::MeshRenderer>(); }
    void Update() override;

private:
    engine::Handle<engine::MeshRenderer> renderer_;
};

/// Holds a number for those who make effects.
class EffectDelayDataHandler : public engine::Component {
    ENGINE_TYPE(EffectDelayDataHandler);

public:
    int m_belongSet = -1;
};

}  // namespace render
