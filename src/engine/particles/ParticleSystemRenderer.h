#pragma once

#include <span>

#include "engine/graphics/Mesh.h"
#include "engine/particles/ParticleModules.h"
#include "engine/render/Renderer.h"

namespace engine {

class ParticleSystem;
struct Particle;
struct ShownParticle;

/// Draws the particles of its node's system in one call, as pictures or as copies of a mesh. Without a material they
/// can't be seen.
class ParticleSystemRenderer : public Renderer, public ParticleLook {
    ENGINE_TYPE(ParticleSystemRenderer);

public:
    Handle<Mesh> mesh;                     ///< needs its lists: see Mesh::Upload
    std::vector<int> activeVertexStreams;  ///< kept for those who set and read them

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    Matrix4x4 LocalToWorld() const override;
    void OnDismantle() override;

private:
    ParticleSystem* FindSystem() const;
    /// How far from its place a particle can be seen.
    float Reach(const ParticleSystem& system, const Particle& particle) const;
    void DrawCards(DrawList& list, const ParticleSystem& system, std::span<const ShownParticle> all);
    void DrawMeshes(DrawList& list, const ParticleSystem& system, std::span<const ShownParticle> all);

    Handle<Mesh> copies_, copied_;  ///< one mesh with all copies, and what it was made of
};

}  // namespace engine
