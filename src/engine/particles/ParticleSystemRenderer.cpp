#include "engine/particles/ParticleSystemRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Kinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(ParticleSystemRenderer, Renderer, "ParticleSystemRenderer") {
    type.Stored("renderMode", &ParticleSystemRenderer::renderMode)
        .Stored("mesh", &ParticleSystemRenderer::mesh)
        .Stored("alignment", &ParticleSystemRenderer::alignment)
        .Stored("sortMode", &ParticleSystemRenderer::sortMode)
        .Stored("normalDirection", &ParticleSystemRenderer::normalDirection)
        .Stored("minParticleSize", &ParticleSystemRenderer::minParticleSize)
        .Stored("maxParticleSize", &ParticleSystemRenderer::maxParticleSize)
        .Stored("cameraVelocityScale", &ParticleSystemRenderer::cameraVelocityScale)
        .Stored("lengthScale", &ParticleSystemRenderer::lengthScale)
        .Stored("velocityScale", &ParticleSystemRenderer::velocityScale)
        .Stored("sortingFudge", &ParticleSystemRenderer::sortingFudge)
        .Stored("pivot", &ParticleSystemRenderer::pivot)
        .Stored("activeVertexStreams", &ParticleSystemRenderer::activeVertexStreams);
}

ParticleSystem* ParticleSystemRenderer::FindSystem() const {
    return GetNode().GetComponent<ParticleSystem>();
}

Matrix4x4 ParticleSystemRenderer::LocalToWorld() const {
    const ParticleSystem* system = FindSystem();
    return system && system->main.simulationSpace == 1 ? Matrix4x4() : Renderer::LocalToWorld();
}

Bounds ParticleSystemRenderer::LocalBounds() const {
    ParticleSystem* system = FindSystem();
    if (!system || system->Particles().empty()) return {};
    Bounds bounds{system->Particles()[0].position, {}};
    float reach = 0;
    for (const Particle& particle : system->Particles()) {
        bounds.Encapsulate(particle.position);
        reach = std::max(reach, system->CurrentSize(particle).Magnitude() / 2);
    }
    if (system->main.simulationSpace == 1) reach *= std::abs(GetTransform().LossyScale().x);
    bounds.extents += kOne * reach;
    return bounds;
}

void ParticleSystemRenderer::Draw(DrawList& list) {
    ParticleSystem* system = FindSystem();
    if (!system || !SharedMaterial() || renderMode == kDrawsNothing || system->Particles().empty()) return;
    const Transform& camera = list.GetCamera().GetTransform();
    float scale = std::abs(GetTransform().LossyScale().x) / 2;
    Vector3 right = camera.Right() * scale, up = camera.Up() * scale;
    Matrix4x4 world = LocalToWorld();
    auto corner = list.AddQuads(static_cast<int>(system->Particles().size()), *SharedMaterial()).begin();
    for (const Particle& particle : system->Particles()) {
        Vector3 center = world.MultiplyPoint3x4(particle.position);
        Vector2 size = system->CurrentSize(particle);
        float x = std::cos(particle.rotation), y = std::sin(particle.rotation);
        Vector3 across = (right * x + up * y) * size.x, along = (up * x - right * y) * size.y;
        Color32 color(system->CurrentColor(particle));
        const float custom = particle.customData[0].x;
        const Vector4 frame = system->CurrentFrame(particle);
        const Vector2 from{frame.x, frame.y}, to{frame.x + frame.z, frame.y + frame.w};
        *corner++ = {center - across - along, from, color, custom};
        *corner++ = {center - across + along, {from.x, to.y}, color, custom};
        *corner++ = {center + across + along, to, color, custom};
        *corner++ = {center + across - along, {to.x, from.y}, color, custom};
    }
}

}  // namespace engine
