#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/maths/Vector.h"
#include "engine/motion/Curve.h"
#include "engine/sound/Decode.h"

namespace engine {

/// Samples as the device keeps them. Made and freed on any thread.
class SoundBuffer {
public:
    explicit SoundBuffer(const Pcm& pcm);
    SoundBuffer(std::span<const std::int16_t> samples, int channels, int rate);
    ~SoundBuffer();
    SoundBuffer(const SoundBuffer&) = delete;

    unsigned Name() const { return name_; }
    double Seconds() const { return seconds_; }

private:
    unsigned name_ = 0;
    double seconds_ = 0;
};

/// Who hears.
struct Ear {
    Vector3 position, forward = kForward, up = kUp;
    friend bool operator==(const Ear&, const Ear&) = default;
};

enum class Rolloff : std::int32_t {
    Logarithmic = 0,  ///< half as loud at twice the distance
    Linear = 1,       ///< silent at the largest distance
    Custom = 2,       ///< by a curve, from 0 at the source to 1 at the largest distance
    Tapered = 3       ///< half as loud after a twelfth of the way, silent at the largest distance
};
/// The part of the volume that arrives.
float Attenuate(Rolloff rolloff, float distance, float minDistance, float maxDistance, const Curve* custom = nullptr);

/// One sound that plays. Lives no longer than its owner; any thread may use it, one at a time.
class Voice {
public:
    explicit Voice(std::shared_ptr<const SoundBuffer> buffer);
    ~Voice();
    Voice(const Voice&) = delete;

    /// False where the device has no room for one more voice.
    bool IsValid() const { return source_ != 0; }
    void Play();
    void Pause();
    void Stop();
    bool IsPlaying() const;  ///< not while it is paused
    bool IsPaused() const;

    /// Seconds from the start of the sound.
    double Time() const;
    void SetTime(double seconds);
    void SetLoop(bool loop);
    void SetVolume(float volume);
    void SetPitch(float pitch);
    /// Heard as it was recorded, or moved to one side: -1 left, 1 right.
    void SetPan(float pan);
    /// Heard from a place; `spatial` from 0 to 1 says how much that counts.
    void SetPlace(const Ear& ear, Vector3 position, float spatial = 1);

private:
    void SetDirection(Vector3 direction, bool directed);

    std::shared_ptr<const SoundBuffer> buffer_;
    unsigned source_ = 0;
    double waiting_ = 0;  ///< where it starts when it plays
};

}  // namespace engine
