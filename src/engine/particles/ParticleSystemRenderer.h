#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

class ParticleSystem;

/// Draws the particles of its node's system as quads that face the camera, in one call. Without a material
/// they can't be seen.
class ParticleSystemRenderer : public Renderer {
    ENGINE_TYPE(ParticleSystemRenderer);

public:
    static constexpr int kDrawsNothing = 5;
    int renderMode = 0;  ///< kDrawsNothing hides the particles; all others draw the same quads

    // Kept for those who set and read them.
    Handle<Mesh> mesh;
    int alignment = 0, sortMode = 0;
    float normalDirection = 1, minParticleSize = 0, maxParticleSize = 0.5f;
    float cameraVelocityScale = 0, lengthScale = 2, velocityScale = 0, sortingFudge = 0;
    Vector3 pivot;
    std::vector<int> activeVertexStreams;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    Matrix4x4 LocalToWorld() const override;

private:
    ParticleSystem* FindSystem() const;
};

}  // namespace engine
