#include "engine/sound/Device.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <mutex>
#include <vector>

#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

struct Device {
    std::once_flag opened;
    std::mutex inUse;
    bool ended = false;
    bool isHeard = false;  ///< settled before it is opened
    ALCdevice* device = nullptr;
    std::atomic<bool> isOpen = false, silent = true;
    std::atomic<bool> suspended = false;
    double owed = 0;  ///< samples still to play
    std::vector<float> played;
};
Device& GetDevice() {
    static Device& device = *new Device;  // plays until the program ends
    return device;
}

/// The library wants its device back. Calls that still come from the main thread do nothing without a context; those
/// of other threads would find the library taken apart.
void Close() {
    Device& self = GetDevice();
    std::lock_guard lock(self.inUse);
    self.ended = true;
    if (!self.isOpen.exchange(false)) return;
    ALCcontext* last = alcGetCurrentContext();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(last);
    alcCloseDevice(self.device);
}
/// From the start, since a thread may be the first to want sound while the program ends.
[[maybe_unused]] const int s_atExit = std::atexit(&Close);

template <class Function>
Function Find(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

void Ignore(const char*, int, const char*, int, const char*, ...) {}

/// The machine's device; null where there is none. The libraries would fill the terminal with their reasons.
ALCdevice* FindDevice() {
    setenv("ALSOFT_LOGLEVEL", "0", 0);
    void* alsa = dlopen("libasound.so.2", RTLD_NOW);
    void* listen = alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr;
    if (listen) reinterpret_cast<int (*)(decltype(&Ignore))>(listen)(&Ignore);
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) Log::Info("No sound device here: nothing is heard.");
    return device;
}

/// Nothing happens where the device can't be held.
void Pause(Device& self, bool suspended) {
    const auto change = Find<void (*)(ALCdevice*)>(suspended ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT");
    if (change) change(self.device);
}

/// Makes the context in which the device plays, and takes it into use.
bool Begin(ALCdevice* device, const ALCint* settings) {
    ALCcontext* context = device ? alcCreateContext(device, settings) : nullptr;
    return context && alcMakeContextCurrent(context);
}

void OpenOnce() {
    Device& self = GetDevice();
    std::lock_guard lock(self.inUse);
    if (self.ended) return;
    if (self.isHeard) self.device = FindDevice();
    const ALCint audible[] = {ALC_MONO_SOURCES, 512, 0};
    const ALCint unheard[] = {ALC_FORMAT_CHANNELS_SOFT,
                              ALC_STEREO_SOFT,
                              ALC_FORMAT_TYPE_SOFT,
                              ALC_FLOAT_SOFT,
                              ALC_FREQUENCY,
                              SoundDevice::kSilentRate,
                              ALC_MONO_SOURCES,
                              512,
                              0};
    // One that is there may refuse all the same, such as one that another program holds.
    self.silent = !Begin(self.device, audible);
    if (self.silent) {
        if (self.device) alcCloseDevice(self.device);
        self.device = Find<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
        if (!Begin(self.device, unheard)) throw Error("the sound library can't start");
    }
    std::atexit(&Close);  // again: what the device has loaded may end before the first one's turn
    if (self.suspended && !self.silent) Pause(self, true);
    self.isOpen = true;
}

void Advance() {
    static const auto render = Find<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    Device& self = GetDevice();
    self.played.clear();
    if (!self.isOpen || !self.silent || self.suspended) return;
    self.owed += Time::UnscaledDeltaTime() * SoundDevice::kSilentRate;
    while (self.owed >= 1) {
        int count = static_cast<int>(std::min(self.owed, 4096.0));
        self.owed -= count;
        self.played.resize(2 * static_cast<std::size_t>(count));
        render(self.device, self.played.data(), count);
    }
}

}  // namespace

namespace SoundDevice {

void Open() {
    GetDevice().isHeard = true;
}
void Ensure() {
    std::call_once(GetDevice().opened, OpenOnce);
}
std::unique_lock<std::mutex> Hold() {
    Ensure();
    std::unique_lock lock(GetDevice().inUse);
    if (GetDevice().ended) lock.unlock();
    return lock;
}
void Run() {
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::Input, &Advance, -1);
}

void SetSuspended(bool suspended) {
    Device& self = GetDevice();
    if (self.suspended.exchange(suspended) != suspended && self.isOpen && !self.silent) Pause(self, suspended);
}
bool IsSuspended() {
    return GetDevice().suspended;
}

std::span<const float> LastPlayed() {
    return GetDevice().played;
}

}  // namespace SoundDevice
}  // namespace engine
