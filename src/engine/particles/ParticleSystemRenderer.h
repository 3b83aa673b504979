#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/particles/ParticleModules.h"
#include "engine/render/Renderer.h"

namespace engine {

class ParticleSystem;

/// Draws the particles of its node's system as quads that face the camera, in one call. Without a material
/// they can't be seen.
class ParticleSystemRenderer : public Renderer, public ParticleLook {
    ENGINE_TYPE(ParticleSystemRenderer);

public:
    static constexpr int kDrawsNothing = 5;

    // Kept for those who set and read them.
    Handle<Mesh> mesh;
    std::vector<int> activeVertexStreams;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    Matrix4x4 LocalToWorld() const override;

private:
    ParticleSystem* FindSystem() const;
};

}  // namespace engine
