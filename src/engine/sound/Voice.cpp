/*
 * Puts samples into OpenAL buffers and plays them through OpenAL sources. A Voice shares ownership
 * of its SoundBuffer, so the samples outlive the source that reads them. Distance is kept away
 * from OpenAL: Attenuate works out a factor, and a source is only given a direction and a gain. A
 * voice that got no source ignores calls to play or change it.
 */
#include "engine/sound/Voice.h"

#include <algorithm>
#include <cmath>

#include <AL/al.h>
#include <AL/alext.h>

#include "engine/sound/Device.h"

namespace engine {
namespace {

// Gives 0 without a device. The byte count is cut to whole frames: five 16-bit stereo samples are
// 10 bytes, of which 8 are handed over. With other channel counts or no positive rate the buffer
// stays empty.
template <class Sample>
unsigned MakeBuffer(std::span<const Sample> samples, int channels, int rate, ALenum mono, ALenum stereo) {
    const auto device = SoundDevice::Hold();
    if (!device) return 0;
    alGetError();
    unsigned name = 0;
    alGenBuffers(1, &name);
    if (name && channels >= 1 && channels <= 2 && rate > 0)
        alBufferData(name, channels == 1 ? mono : stereo, samples.data(),
                     static_cast<int>(samples.size_bytes() / (sizeof(Sample) * channels) * (sizeof(Sample) * channels)),
                     rate);
    return name;
}

double Length(std::size_t samples, int channels, int rate) {
    return channels > 0 && rate > 0 ? static_cast<double>(samples) / channels / rate : 0;
}

// Source 0 counts as stopped, so a voice without a source is neither playing nor paused.
int StateOf(unsigned source) {
    ALint state = AL_STOPPED;
    if (source) alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state;
}

}  // namespace

SoundBuffer::SoundBuffer(const Pcm& pcm)
    : name_(MakeBuffer<float>(pcm.samples, pcm.channels, pcm.rate, AL_FORMAT_MONO_FLOAT32, AL_FORMAT_STEREO_FLOAT32)),
      seconds_(pcm.Seconds()) {}

SoundBuffer::SoundBuffer(std::span<const std::int16_t> samples, int channels, int rate)
    : name_(MakeBuffer(samples, channels, rate, AL_FORMAT_MONO16, AL_FORMAT_STEREO16)),
      seconds_(Length(samples.size(), channels, rate)) {}

SoundBuffer::~SoundBuffer() {
    // OpenAL ignores the name 0, so a buffer that never got one needs no check.
    if (const auto device = SoundDevice::Hold()) alDeleteBuffers(1, &name_);
}

float Attenuate(Rolloff rolloff, float distance, float minDistance, float maxDistance, const Curve* custom) {
    // Custom without a curve falls through to the logarithmic formula at the end.
    if (rolloff == Rolloff::Custom && custom) return Clamp01(custom->Evaluate(distance / std::max(maxDistance, 1e-6f)));
    // Written as a negation so that a NaN distance gives full volume too.
    if (!(distance > minDistance)) return 1;
    if (rolloff == Rolloff::Tapered) {
        // Also catches a largest distance at or below the smallest, so the division below never
        // has a zero or negative divisor.
        if (!(distance < maxDistance)) return 0;
        // From 1 to 13, a distance of 2 is a twelfth of the way: 1 - sqrt(1/12) is 0.711, squared
        // 0.506.
        const float rest = 1 - std::sqrt((distance - minDistance) / (maxDistance - minDistance));
        return rest * rest;
    }
    if (rolloff == Rolloff::Linear)
        return maxDistance > minDistance ? Clamp01((maxDistance - distance) / (maxDistance - minDistance)) : 0;
    // Beyond the largest distance the volume stays level instead of falling to 0: with 1 and 10, a
    // distance of 2 gives 0.5 and 50 still gives 0.1.
    return Clamp01(minDistance / std::min(distance, std::max(minDistance, maxDistance)));
}

Voice::Voice(std::shared_ptr<const SoundBuffer> buffer) : buffer_(std::move(buffer)) {
    SoundDevice::Ensure();
    // Clears an older error, so the check below speaks of alGenSources alone.
    alGetError();
    alGenSources(1, &source_);
    if (alGetError() != AL_NO_ERROR) source_ = 0;
    if (!source_) return;
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffer_->Name()));
    // Positions count from the listener's head, which is why SetDirection can pass a bare
    // direction.
    alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source_, AL_ROLLOFF_FACTOR, 0);  // how much arrives is worked out here
    SetDirection({}, false);
}

Voice::~Voice() {
    if (source_) alDeleteSources(1, &source_);
}

void Voice::Play() {
    if (!source_) return;
    // Must be read before alSourcePlay, which changes the state. A paused voice goes on from where
    // it stands; only another one jumps to the waiting time.
    bool paused = IsPaused();
    alSourcePlay(source_);
    if (!paused && waiting_ > 0) alSourcef(source_, AL_SEC_OFFSET, static_cast<float>(waiting_));
    waiting_ = 0;
}

void Voice::Pause() {
    if (source_) alSourcePause(source_);
}

void Voice::Stop() {
    if (source_) alSourceStop(source_);
    waiting_ = 0;
}

bool Voice::IsPlaying() const {
    return StateOf(source_) == AL_PLAYING;
}
bool Voice::IsPaused() const {
    return StateOf(source_) == AL_PAUSED;
}

double Voice::Time() const {
    if (!IsPlaying() && !IsPaused()) return waiting_;
    ALfloat seconds = 0;
    alGetSourcef(source_, AL_SEC_OFFSET, &seconds);
    return seconds;
}

void Voice::SetTime(double seconds) {
    // Keeps the offset inside the sound, as OpenAL refuses one past the end: 5 seconds into a
    // sound of 2 becomes 1.9999.
    seconds = std::clamp(seconds, 0.0, std::max(buffer_->Seconds() - 0.0001, 0.0));
    if (IsPlaying() || IsPaused())
        alSourcef(source_, AL_SEC_OFFSET, static_cast<float>(seconds));
    else
        waiting_ = seconds;
}

void Voice::SetLoop(bool loop) {
    if (source_) alSourcei(source_, AL_LOOPING, loop);
}

void Voice::SetVolume(float volume) {
    if (source_) alSourcef(source_, AL_GAIN, std::isfinite(volume) ? std::max(volume, 0.0f) : 0);
}

void Voice::SetPitch(float pitch) {
    if (source_) alSourcef(source_, AL_PITCH, std::isfinite(pitch) ? std::max(pitch, 0.0f) : 1);
}

void Voice::SetDirection(Vector3 direction, bool directed) {
    if (!source_) return;
    alSourcei(source_, AL_SOURCE_SPATIALIZE_SOFT, directed);
    // Here z points forward, while OpenAL's listener looks along negative z by default.
    alSource3f(source_, AL_POSITION, direction.x, direction.y, -direction.z);
}

void Voice::SetPan(float pan) {
    pan = std::clamp(pan, -1.0f, 1.0f);
    // Stays a unit vector: 0.6 gives (0.6, 0, 0.8). The clamp above keeps the root real.
    SetDirection({pan, 0, std::sqrt(1 - pan * pan)}, pan != 0);
}

void Voice::SetPlace(const Ear& ear, Vector3 position, float spatial) {
    Vector3 way = (position - ear.position).Normalized(), forward = ear.forward.Normalized();
    // Up is computed anew from the other two axes, so the ear's own up needn't be at a right angle
    // to forward.
    Vector3 right = Cross(ear.up, forward).Normalized(), up = Cross(forward, right);
    // Blends from straight ahead to the true direction, seen from the ear; normalizing has already
    // dropped the distance.
    Vector3 direction = Lerp(kForward, {Dot(way, right), Dot(way, up), Dot(way, forward)}, Clamp01(spatial));
    SetDirection(direction.Normalized(), spatial > 0);
}

}  // namespace engine
