#pragma once

#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/particles/ParticleModules.h"
#include "engine/scene/Component.h"

namespace engine {

class ParticleSystemRenderer;

struct Particle {
    Vector3 position, velocity;  ///< in the world or as seen from the node, see MainModule::simulationSpace
    float remainingLifetime = 0, startLifetime = 0;
    Vector3 startSize;
    Vector3 rotation;  ///< radians, as seen from where the renderer lets it face
    Color startColor;
    float random = 0;  ///< its own, where a setting lies between two
    Vector4 customData[2];
};

/// Lets particles go and moves them; the renderer on its node draws them.
///
/// `emitterVelocityMode` and `useAutoRandomSeed` are only kept for those who set them and read them back.
class ParticleSystem : public Component, public ParticleModules {
    ENGINE_TYPE(ParticleSystem);

public:
    CustomDataModule customData;

    /// Goes on after Pause. After Stop, or once the duration is over, it begins anew.
    void Play();
    void Pause() { isPaused_ = true; }
    /// Lets no more particles go. The others live on, unless `clear` ends them.
    void Stop(bool clear = false);
    bool IsPlaying() const { return !isPaused_ && (isEmitting_ || !particles_.empty()); }
    bool IsPaused() const { return isPaused_; }

    /// The oldest first.
    std::vector<Particle>& Particles() { return particles_; }
    Color CurrentColor(const Particle& particle) const;
    Vector3 CurrentSize(const Particle& particle) const;
    /// With what velocity over lifetime adds; like the particle's own in the world or as seen from the node.
    Vector3 CurrentVelocity(const Particle& particle) const;
    /// The part of the texture that it shows: x, y, width and height from 0 to 1, from the lower left.
    Vector4 CurrentFrame(const Particle& particle) const;

    /// Where the node is, and as large as its particles get by that.
    Matrix4x4 LocalToWorld() const;

    /// On the same node. Made where there is none.
    ParticleSystemRenderer& GetRenderer();

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    /// At the first update after Play, since effects set their speed in between. A prewarmed loop has had a round.
    void Begin();
    void Move(float seconds);
    void Emit(float seconds);
    /// Somewhere on that way back, where particles stay behind.
    void LetGo(int count, Vector3 back = {});
    /// Of a round, whatever a file says.
    float Duration() const { return std::max(0.01f, main.duration); }

    std::vector<Particle> particles_;
    Vector3 lastPlace_;  ///< of the node
    Vector3 way_;        ///< that it has come since the last picture
    float time_ = 0;     ///< in the round; negative during the start delay
    float pending_ = 0;  ///< parts of particles
    bool isEmitting_ = false, isPaused_ = false, hasBegun_ = false;
};

}  // namespace engine
