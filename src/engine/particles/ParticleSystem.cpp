/*
 * Simulates a node's particles frame by frame: Update moves those alive, then emits new ones, and
 * colour, size and picture are worked out from age when asked for. Play merely marks a start, and
 * the next Update runs Begin, which sets the delay or runs the simulation ahead. time_ is the
 * place in the round, negative during the delay, and pending_ holds the fraction of a particle
 * still owed. Positions and velocities are in world space where simulationSpace is 1, otherwise in
 * the node's.
 */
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
    // Modules are assigned whole and the clone map goes unused, so a reference to a scene object
    // would not be redirected to its clone.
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

// On a system that still emits, this only ends a pause and keeps the place in the round. A new
// start needs a Stop before it, or a round that ended without looping.
void ParticleSystem::Play() {
    isPaused_ = false;
    if (isEmitting_) return;
    isEmitting_ = true;
    hasBegun_ = false;
}

void ParticleSystem::Stop(bool clear) {
    isEmitting_ = isPaused_ = false;
    // Without clear, those in flight live out their time, as Update goes on moving them.
    if (clear) particles_.clear();
}

void ParticleSystem::Update() {
    constexpr float kLongestStep = 1;  // after a halt, or at an absurd speed
    float seconds = (main.useUnscaledTime ? Time::UnscaledDeltaTime() : Time::DeltaTime()) * main.simulationSpeed;
    const Vector3 place = GetTransform().Position();
    // Kept up even in a pause, or the first step after it would strew particles along the whole
    // way.
    way_ = place - std::exchange(lastPlace_, place);
    if (isPaused_ || !(seconds > 0)) return;
    seconds = std::min(seconds, kLongestStep);
    if (isEmitting_ && !std::exchange(hasBegun_, true)) {
        way_ = {};
        Begin();
    } else if (isEmitting_ && time_ >= 0 && main.simulationSpace == 1) {  // those that come along leave no track
        pending_ +=
            std::max(0.0f, emission.rateOverDistance.Evaluate(time_ / Duration(), RandomValue())) * way_.Magnitude();
    }
    // Moving comes first, so new particles keep their starting place and full lifetime for this
    // frame.
    Move(seconds);
    Emit(seconds);
}

void ParticleSystem::Begin() {
    pending_ = 0;
    // Below zero, time_ counts off the start delay, and Emit lets nothing go until it reaches 0.
    // Prewarming overwrites it and so has no delay.
    time_ = -std::max(0.0f, main.startDelay.Evaluate(0, RandomValue()));
    if (!main.prewarm || !main.loop) return;
    // The end of a round, as far back as particles can live.
    constexpr float kStep = 1 / 30.0f, kMostSteps = 200;
    const float span = std::clamp(main.startLifetime.Multiplier(), kStep, std::max(Duration(), kStep));
    // A span of 5 seconds takes about 150 steps of a thirtieth, one of 20 about 200 steps of 0.1,
    // so the work stays bounded.
    const float step = std::max(kStep, span / kMostSteps);
    time_ = Duration() - span;
    for (float left = span; left > 0; left -= step) {
        // Cut at the round's end, so that Emit arrives there exactly and sets time_ to 0, which
        // the test below relies on.
        const float seconds = std::min({left, step, Duration() - time_});
        Move(seconds);
        Emit(seconds);
        if (time_ == 0) break;  // the next round's first burst is still to come
    }
    time_ = 0;
}

namespace {

float Age(const Particle& particle) {
    // A lifetime of zero or less counts as fully aged, which also avoids dividing by it.
    return particle.startLifetime > 0 ? Clamp01(1 - particle.remainingLifetime / particle.startLifetime) : 1;
}

/// What velocity over lifetime adds, in the module's own space.
Vector3 Drift(const VelocityModule& module, const Particle& particle) {
    // With the same random number for all axes, the particles would drift along one line.
    auto part = [&](const CurveValue& value, float spread) {
        const float random = particle.random * spread;
        // The fraction is the same for a particle's whole life: random 0.51 gives 0.51 for x, 0.11
        // for y (from 31.11) and 0.47 for z (from 508.47).
        return value.Evaluate(Age(particle), random - std::floor(random));
    };
    return {part(module.velocityX, 1), part(module.velocityY, 61), part(module.velocityZ, 997)};
}

/// From the module's space to that of the particles.
Quaternion DriftTurn(const ParticleSystem& system) {
    const bool isInWorld = system.main.simulationSpace == 1;
    if (isInWorld == (system.velocityOverLifetime.velocitySpace == 1)) return {};
    const Quaternion rotation = system.GetTransform().Rotation();
    return isInWorld ? rotation : rotation.Inverse();
}

}  // namespace

// Drift is added on top and not stored in the velocity, so it neither builds up nor is slowed by
// the limit.
Vector3 ParticleSystem::CurrentVelocity(const Particle& particle) const {
    if (!velocityOverLifetime.enabled) return particle.velocity;
    return particle.velocity + DriftTurn(*this) * Drift(velocityOverLifetime, particle);
}

void ParticleSystem::Move(float seconds) {
    constexpr Vector3 kGravity{0, -9.81f, 0};
    Vector3 gravity = kGravity * main.gravityModifier.Evaluate(0, 0);
    // Gravity points down in the world, so for particles in node space the node's rotation is
    // taken out of it.
    if (main.simulationSpace != 1) gravity = GetTransform().Rotation().Inverse() * gravity;
    const Quaternion driftTurn = DriftTurn(*this);
    // `dampen` is the part of the excess that goes in a thirtieth of a second.
    const LimitVelocityModule& limited = limitVelocityOverLifetime;
    // The power makes the damping independent of the frame rate: with dampen 0.5 and a step of
    // 1/15 second, rest is 0.25, and a speed of 10 over a limit of 2 becomes 2 + 8 * 0.25 = 4.
    const float rest = limited.enabled ? std::pow(1 - Clamp01(limited.dampen), seconds * 30) : 1;
    for (Particle& particle : particles_) {
        particle.remainingLifetime -= seconds;
        particle.velocity += gravity * seconds;
        if (limited.enabled) {
            const float speed = particle.velocity.Magnitude();
            const float limit = std::max(0.0f, limited.limit.Evaluate(Age(particle), particle.random));
            if (speed > limit) particle.velocity *= (limit + (speed - limit) * rest) / speed;
        }
        if (const RotationModule& turns = rotationOverLifetime; turns.enabled) {
            auto turn = [&](const CurveValue& rate) { return rate.Evaluate(Age(particle), particle.random) * seconds; };
            particle.rotation.z += turn(turns.rotationZ);
            if (turns.separateAxes) particle.rotation += {turn(turns.rotationX), turn(turns.rotationY), 0};
        }
        particle.position += particle.velocity * seconds;
        if (velocityOverLifetime.enabled)
            particle.position += driftTurn * Drift(velocityOverLifetime, particle) * seconds;
    }
    std::erase_if(particles_, [](const Particle& particle) { return !(particle.remainingLifetime > 0); });
}

namespace {

/// The particles of all that burst from one time of a round up to another.
int CountBursts(const ParticleBurst& burst, float from, float to) {
    float first = std::max(0.0f, burst.time), interval = std::max(0.01f, burst.repeatInterval), count = 0;
    // Starts a cycle early, since the division may round up, and lets the loop's tests decide.
    // With first 0 and interval 0.5, from 1.2 it begins at cycle 1, skips 0.5 and 1.0, and counts
    // 1.5 if that comes before the end.
    std::int64_t cycle = std::max(Saturate<int>((from - first) / interval), 1) - 1;
    for (; burst.cycleCount < 1 || cycle < burst.cycleCount; ++cycle) {
        float time = first + static_cast<float>(cycle) * interval;
        // The end is excluded, so a burst right on it falls into the next step and isn't counted
        // twice. This is also what ends a burst without a cycle limit.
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
    // Each pass stops at the end of the delay or of the round: with a duration of 5, 0.3 seconds
    // from 4.9 become 4.9 to 5 and then 0 to 0.2.
    while (isEmitting_ && seconds > 0) {
        float end = time_ < 0 ? 0 : duration, rest = end - time_;
        float from = time_, to = seconds < rest ? time_ + seconds : end;
        seconds -= rest;
        time_ = to;
        if (from >= 0) {
            pending_ += std::max(0.0f, emission.rateOverTime.Evaluate(from / duration, RandomValue())) * (to - from);
            LetGo(Saturate<int>(pending_), way_);
            // The fraction is carried over: at 10 a second and 60 frames, each frame adds about
            // 0.17, and a particle starts about every sixth.
            pending_ = Clamp01(pending_ - std::floor(pending_));
            for (const ParticleBurst& burst : emission.bursts) LetGo(CountBursts(burst, from, to));
        }
        if (time_ < duration) continue;
        time_ = 0;
        isEmitting_ = main.loop;
    }
}

Matrix4x4 ParticleSystem::LocalToWorld() const {
    const Transform& place = GetTransform();
    // Under a parent scaled by 2, an unturned node scaled by 3 gets 6 with ByAll, 3 with ByNode
    // and 1 with ByNone.
    if (main.scalingMode == MainModule::ByAll) return place.LocalToWorldMatrix();
    return Matrix4x4::TRS(place.Position(), place.Rotation(),
                          main.scalingMode == MainModule::ByNode ? place.LocalScale() : kOne);
}

void ParticleSystem::LetGo(int count, Vector3 back) {
    const Matrix4x4 world = LocalToWorld();
    // With ByNone the matrix has no scale, so the shape's places alone get it here.
    const Vector3 spread = main.scalingMode == MainModule::ByNone ? GetTransform().LossyScale() : kOne;
    float time = time_ / Duration();
    // Those beyond maxParticles are dropped, not put off.
    for (int i = 0; i < count && static_cast<int>(particles_.size()) < main.maxParticles; ++i) {
        Particle particle;
        auto pick = [&](const CurveValue& value) { return value.Evaluate(time, RandomValue()); };
        ShapeModule::Start start = shape.Pick(time_, static_cast<float>(i) / static_cast<float>(count));
        particle.position = Scale(start.position, spread);
        particle.velocity = start.direction * pick(main.startSpeed);
        if (main.simulationSpace == 1) {
            // Spread at random over the way since the last frame, so that a fast node leaves a
            // trail and not clumps.
            particle.position = world.MultiplyPoint3x4(particle.position) - back * RandomValue();
            particle.velocity = world.MultiplyVector(particle.velocity);
        }
        particle.startLifetime = particle.remainingLifetime = pick(main.startLifetime);
        particle.startSize = main.startSize3D
                                 ? Vector3{pick(main.startSizeX), pick(main.startSizeY), pick(main.startSizeZ)}
                                 : kOne * pick(main.startSize);
        particle.rotation = main.startRotation3D ? Vector3{pick(main.startRotationX), pick(main.startRotationY),
                                                           pick(main.startRotationZ)}
                                                 : Vector3{0, 0, pick(main.startRotation)};
        if (shape.enabled && shape.alignToDirection)
            particle.rotation += Quaternion::LookRotation(start.direction).EulerAngles() * kDegToRad;
        particle.startColor = main.startColor.Evaluate(time, RandomValue());
        // Drawn once and kept: the curves over lifetime read it again in each frame, and a fresh
        // number would make them flicker.
        particle.random = RandomValue();
        particles_.push_back(particle);
    }
}

Color ParticleSystem::CurrentColor(const Particle& particle) const {
    if (!colorOverLifetime.enabled) return particle.startColor;
    return particle.startColor * colorOverLifetime.color.Evaluate(Age(particle), particle.random);
}

Vector3 ParticleSystem::CurrentSize(const Particle& particle) const {
    if (!sizeOverLifetime.enabled) return particle.startSize;
    auto part = [&](const CurveValue& value) { return value.Evaluate(Age(particle), particle.random); };
    const SizeModule& size = sizeOverLifetime;
    if (!size.separateAxes) return particle.startSize * part(size.size);
    return Scale(particle.startSize, {part(size.sizeX), part(size.sizeY), part(size.sizeZ)});
}

// Gives the picture's lower left corner and its size as parts of the sheet. With 4 columns, 2 rows
// and a part of 0.6, 0.6 * 8 gives frame 4, column 0 of the lower row: 0, 0, 0.25, 0.5.
Vector4 ParticleSystem::CurrentFrame(const Particle& particle) const {
    const SheetModule& sheet = textureSheetAnimation;
    if (!sheet.enabled) return {0, 0, 1, 1};
    constexpr int kMost = 1000;  // whatever a file says
    const int columns = std::clamp(sheet.numTilesX, 1, kMost), rows = std::clamp(sheet.numTilesY, 1, kMost);
    const bool isOneRow = sheet.sheetAnimation == 1;
    const int count = isOneRow ? columns : columns * rows;
    const float cycles = Age(particle) * static_cast<float>(std::max(sheet.cycleCount, 1));
    const float part = sheet.frameOverTime.Evaluate(cycles - std::floor(cycles), particle.random);
    const float start = sheet.startFrame.Evaluate(0, particle.random);
    // Stopping short of 1 keeps the curve's end from wrapping to the first frame, while the sum
    // with a start frame may wrap.
    const int frame =
        Saturate<int>((std::clamp(part, 0.0f, 0.9999f) + Clamp01(start)) * static_cast<float>(count)) % count;
    int row = frame / columns;  // the upper one is the first
    if (isOneRow)
        row = sheet.useRandomRow ? static_cast<int>(particle.random * static_cast<float>(rows)) : sheet.rowIndex;
    const Vector2 size{1 / static_cast<float>(columns), 1 / static_cast<float>(rows)};
    Vector4 shown{static_cast<float>(frame % columns) * size.x,
                  static_cast<float>(rows - 1 - std::clamp(row, 0, rows - 1)) * size.y, size.x, size.y};
    const float other = particle.random * 127;  // not the same ones as those of a row
    // Mirrored by starting at the far side with a negative size: 0.25 and 0.25 become 0.5 and
    // -0.25.
    if (particle.random < sheet.flipU) shown.x += std::exchange(shown.z, -size.x);
    if (other - std::floor(other) < sheet.flipV) shown.y += std::exchange(shown.w, -size.y);
    return shown;
}

}  // namespace engine
