#include "engine/particles/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/maths/Random.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"

namespace engine {

template <class T>
requires std::is_base_of_v<ParticleModule, T>
struct KindFor<T> {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    static constexpr Kind kind{Kind::Code::Other, sizeof(T), Copy};
};

ENGINE_DEFINE(ParticleSystem, Component, "ParticleSystem") {
    type.Stored("main", &ParticleSystem::main)
        .Stored("emission", &ParticleSystem::emission)
        .Stored("shape", &ParticleSystem::shape)
        .Stored("velocityOverLifetime", &ParticleSystem::velocityOverLifetime)
        .Stored("limitVelocityOverLifetime", &ParticleSystem::limitVelocityOverLifetime)
        .Stored("colorOverLifetime", &ParticleSystem::colorOverLifetime)
        .Stored("sizeOverLifetime", &ParticleSystem::sizeOverLifetime)
        .Stored("rotationOverLifetime", &ParticleSystem::rotationOverLifetime)
        .Stored("textureSheetAnimation", &ParticleSystem::textureSheetAnimation)
        .Stored("customData", &ParticleSystem::customData)
        .Method("Play", &ParticleSystem::Play)
        .Method("Pause", &ParticleSystem::Pause)
        .Method("Stop", &ParticleSystem::Stop, 1);
}

ParticleSystemRenderer& ParticleSystem::GetRenderer() {
    return *GetNode().GetOrAddComponent<ParticleSystemRenderer>();
}

void ParticleSystem::Awake() {
    GetRenderer();
}
void ParticleSystem::OnEnable() {
    if (main.playOnAwake) Play();
}
void ParticleSystem::OnDisable() {
    Stop(true);
}

void ParticleSystem::Play() {
    isPaused_ = false;
    if (isEmitting_) return;
    isEmitting_ = true;
    hasBegun_ = false;
}

void ParticleSystem::Stop(bool clear) {
    isEmitting_ = isPaused_ = false;
    if (clear) particles_.clear();
}

void ParticleSystem::Update() {
    constexpr float kLongestStep = 1;  // after a halt, or at an absurd speed
    float seconds = (main.useUnscaledTime ? Time::UnscaledDeltaTime() : Time::DeltaTime()) * main.simulationSpeed;
    if (isPaused_ || !(seconds > 0)) return;
    seconds = std::min(seconds, kLongestStep);
    if (isEmitting_ && !std::exchange(hasBegun_, true)) Begin();
    Move(seconds);
    Emit(seconds);
}

void ParticleSystem::Begin() {
    pending_ = 0;
    time_ = -std::max(0.0f, main.startDelay.Evaluate(0, RandomValue()));
    if (!main.prewarm || !main.loop) return;
    // The end of a round, as far back as particles can live.
    constexpr float kStep = 1 / 30.0f, kMostSteps = 200;
    const float span = std::clamp(main.startLifetime.Multiplier(), kStep, std::max(Duration(), kStep));
    const float step = std::max(kStep, span / kMostSteps);
    time_ = Duration() - span;
    for (float left = span; left > 0; left -= step) {
        const float seconds = std::min({left, step, Duration() - time_});
        Move(seconds);
        Emit(seconds);
        if (time_ == 0) break;  // the next round's first burst is still to come
    }
    time_ = 0;
}

void ParticleSystem::Move(float seconds) {
    constexpr Vector3 kGravity{0, -9.81f, 0};
    Vector3 gravity = kGravity * main.gravityModifier.Evaluate(0, 0);
    if (main.simulationSpace != 1) gravity = GetTransform().InverseTransformDirection(gravity);
    for (Particle& particle : particles_) {
        particle.remainingLifetime -= seconds;
        particle.velocity += gravity * seconds;
        particle.position += particle.velocity * seconds;
    }
    std::erase_if(particles_, [](const Particle& particle) { return !(particle.remainingLifetime > 0); });
}

namespace {

/// The particles of all that burst from one time of a round up to another.
int CountBursts(const ParticleBurst& burst, float from, float to) {
    float first = std::max(0.0f, burst.time), interval = std::max(0.01f, burst.repeatInterval), count = 0;
    std::int64_t cycle = std::max(Saturate<int>((from - first) / interval), 1) - 1;
    for (; burst.cycleCount < 1 || cycle < burst.cycleCount; ++cycle) {
        float time = first + static_cast<float>(cycle) * interval;
        if (time >= to) break;
        if (time < from) continue;
        count +=
            std::round(Lerp(static_cast<float>(burst.minCount), static_cast<float>(burst.maxCount), RandomValue()));
    }
    return Saturate<int>(count);
}

}  // namespace

void ParticleSystem::Emit(float seconds) {
    const float duration = Duration();
    while (isEmitting_ && seconds > 0) {
        float end = time_ < 0 ? 0 : duration, rest = end - time_;
        float from = time_, to = seconds < rest ? time_ + seconds : end;
        seconds -= rest;
        time_ = to;
        if (from >= 0) {
            pending_ += std::max(0.0f, emission.rateOverTime.Evaluate(from / duration, RandomValue())) * (to - from);
            LetGo(Saturate<int>(pending_));
            pending_ = Clamp01(pending_ - std::floor(pending_));
            for (const ParticleBurst& burst : emission.bursts) LetGo(CountBursts(burst, from, to));
        }
        if (time_ < duration) continue;
        time_ = 0;
        isEmitting_ = main.loop;
    }
}

void ParticleSystem::LetGo(int count) {
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    float time = time_ / Duration();
    for (; count > 0 && static_cast<int>(particles_.size()) < main.maxParticles; --count) {
        Particle particle;
        auto pick = [&](const CurveValue& value) { return value.Evaluate(time, RandomValue()); };
        ShapeModule::Start start = shape.Pick();
        particle.position = start.position;
        particle.velocity = start.direction * pick(main.startSpeed);
        if (main.simulationSpace == 1) {
            particle.position = world.MultiplyPoint3x4(particle.position);
            particle.velocity = world.MultiplyVector(particle.velocity);
        }
        particle.startLifetime = particle.remainingLifetime = pick(main.startLifetime);
        particle.startSize = main.startSize3D ? Vector2{pick(main.startSizeX), pick(main.startSizeY)}
                                              : Vector2{1, 1} * pick(main.startSize);
        particle.rotation = pick(main.startRotation3D ? main.startRotationZ : main.startRotation);
        particle.startColor = main.startColor.Evaluate(time, RandomValue());
        particle.random = RandomValue();
        particles_.push_back(particle);
    }
}

namespace {
float Age(const Particle& particle) {
    return particle.startLifetime > 0 ? Clamp01(1 - particle.remainingLifetime / particle.startLifetime) : 1;
}
}  // namespace

Color ParticleSystem::CurrentColor(const Particle& particle) const {
    if (!colorOverLifetime.enabled) return particle.startColor;
    return particle.startColor * colorOverLifetime.color.Evaluate(Age(particle), particle.random);
}

Vector2 ParticleSystem::CurrentSize(const Particle& particle) const {
    if (!sizeOverLifetime.enabled) return particle.startSize;
    auto part = [&](const CurveValue& value) { return value.Evaluate(Age(particle), particle.random); };
    const SizeModule& size = sizeOverLifetime;
    Vector2 parts{part(size.separateAxes ? size.sizeX : size.size), part(size.separateAxes ? size.sizeY : size.size)};
    return {particle.startSize.x * parts.x, particle.startSize.y * parts.y};
}

}  // namespace engine
