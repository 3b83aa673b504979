/*
 * Records into an AudioClip from the capture device, from a voice set in its place, or as silence.
 * Once a frame, and whenever somebody asks for the state, Follow works out how many samples are
 * due, takes them and writes them where the last ones ended. It stops when the clip is full or
 * gone. All functions share one static recording without a lock, so they belong on one thread.
 */
#include "engine/sound/Microphone.h"

#include <algorithm>

#include <AL/al.h>
#include <AL/alc.h>

#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"

namespace engine::Microphone {
namespace {

/// What the device keeps between two frames, in seconds.
constexpr int kRoom = 1;

struct Recording {
    Handle<AudioClip> clip;
    ALCdevice* device = nullptr;  ///< null where the voice or silence is recorded
    // Without a device, the samples due are reckoned from this moment.
    double startedAt = 0;
    int position = 0;
    bool running = false;
};
Recording s_recording;
std::function<void(std::span<float>)> s_voice;

/// How many samples have come since they were last taken.
int Waiting() {
    const Recording& self = s_recording;
    if (self.device) {
        ALCint count = 0;
        alcGetIntegerv(self.device, ALC_CAPTURE_SAMPLES, 1, &count);
        return count;
    }
    // The clock stands in for the device: 0.5 s after the start at 8000 Hz 4000 samples are due,
    // less those already taken.
    return static_cast<int>((Time::RealSeconds() - self.startedAt) * self.clip->Frequency()) - self.position;
}

// With neither device nor voice the samples keep the zeros that Follow made them with, which is
// silence.
void Take(std::span<float> samples) {
    if (!s_recording.device) {
        if (s_voice) s_voice(samples);
        return;
    }
    std::vector<std::int16_t> raw(samples.size());
    alcCaptureSamples(s_recording.device, raw.data(), static_cast<ALCsizei>(raw.size()));
    std::ranges::transform(raw, samples.begin(),
                           [](std::int16_t sample) { return static_cast<float>(sample) / 32768; });
}

// Leaves clip and position alone, so Position still tells how far the recording came. A second
// call does nothing.
void Stop() {
    Recording& self = s_recording;
    self.running = false;
    if (!self.device) return;
    alcCaptureStop(self.device);
    alcCaptureCloseDevice(std::exchange(self.device, nullptr));
}

/// Moves what has come into the clip.
void Follow() {
    Recording& self = s_recording;
    if (!self.running) return;
    if (!self.clip) return Stop();
    // What exceeds the room left in the clip is dropped.
    const int left = self.clip->Frames() - self.position, count = std::clamp(Waiting(), 0, left);
    std::vector<float> samples(static_cast<std::size_t>(count));
    Take(samples);
    self.clip->SetData(samples, self.position);
    self.position += count;
    // A clip of no length ends here too, as both are 0.
    if (count == left) Stop();
}

}  // namespace

std::vector<std::string> Devices() {
    std::vector<std::string> names;
    if (s_voice) names.emplace_back("voice");
    SoundDevice::Ensure();
    const char* usual = alcGetString(nullptr, ALC_CAPTURE_DEFAULT_DEVICE_SPECIFIER);
    if (usual && *usual) names.emplace_back(usual);
    // One name after the other, and an empty one at the end.
    for (const char* name = alcGetString(nullptr, ALC_CAPTURE_DEVICE_SPECIFIER); name && *name;
         name += std::string_view(name).size() + 1)
        if (std::ranges::find(names, name) == names.end()) names.emplace_back(name);
    return names;
}

AudioClip* Start(int seconds, int rate) {
    // Static, so that the step is added once, however many recordings are started.
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::Input, &Follow);
    Stop();
    AudioClip* clip = Create<AudioClip>("Microphone", std::max(seconds, 0) * rate, 1, rate);
    s_recording = {.clip = clip, .startedAt = Time::RealSeconds(), .running = true};
    // The device stays null here, which makes Waiting go by the clock.
    if (s_voice || Devices().empty()) return clip;
    s_recording.device = alcCaptureOpenDevice(nullptr, static_cast<ALCuint>(rate), AL_FORMAT_MONO16,
                                              static_cast<ALCsizei>(kRoom * rate));
    if (s_recording.device)
        alcCaptureStart(s_recording.device);
    else
        Log::Warning("The microphone can't be opened: silence is recorded.");
    return clip;
}

// Takes what came since the last frame before the device is closed, else it would be lost.
void End() {
    Follow();
    Stop();
}

bool IsRecording() {
    Follow();
    return s_recording.running;
}

bool IsHearing() {
    return s_recording.running && (s_recording.device || s_voice);
}

int Position() {
    Follow();
    return s_recording.position;
}

void SetVoice(std::function<void(std::span<float>)> voice) {
    s_voice = std::move(voice);
}

}  // namespace engine::Microphone
