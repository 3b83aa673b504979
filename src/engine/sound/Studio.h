#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"

/// Sound as banks full of events: the client names an event, the bank knows how it sounds.
///
/// Everything here is a number that may be copied and used on any thread. Every call answers 0 for
/// success, or a number that ResultName can name; one through a number that means nothing any more
/// answers kInvalidHandle and changes nothing.
namespace engine::Studio {

enum Result : int {
    kOk = 0,
    kNotStarted,
    kInvalidHandle,
    kNotFound,  ///< no loaded bank has that path
    kBadData,   ///< not a bank, or a sound that can't be read
    kNoVoice,   ///< too much plays already
    kBadValue
};
const char* ResultName(int result);

/// Main thread. Without a device all of it works, unheard. Of more sounds than `mostHeard`, those that matter least
/// play on in silence: by their priority, and the quietest of one priority.
int Start(int mostHeard = 64);
/// Ends everything that plays and forgets all banks.
int Release();
bool IsStarted();
/// Brings volumes and places up to date at once. It happens with each frame anyway.
int Update();
int SetListener(Vector3 position, Vector3 forward, Vector3 up);

/// How loud all of it is together right now, and how that spreads over 1024 even bands up to 24 kHz. 1 is a full tone.
/// Whoever looks at a sound for the first time waits until it was read once more.
float Level();
std::vector<float> Spectrum();

class Thing {
public:
    /// True for what was once got, whether or not it still means something.
    explicit operator bool() const { return id != 0; }
    friend bool operator==(Thing, Thing) = default;
    std::uint32_t id = 0;
};

/// The numbers are those that callers compare with.
enum class LoadingState { Unloading = 0, Unloaded = 1, Loading = 2, Loaded = 3, Error = 4 };

class Bank : public Thing {
public:
    bool IsValid() const;
    /// Ends what plays from it.
    int Unload();
    LoadingState State() const { return IsValid() ? LoadingState::Loaded : LoadingState::Unloaded; }
    /// Reads the sounds now, not when each is first heard. May take long.
    int LoadSamples();
};
/// From the bytes that SoundBank::Write made; they aren't needed afterwards.
int LoadBank(std::span<const std::uint8_t> file, Bank& bank);

/// One playing of an event. It ends by itself unless the event loops, and can be started again.
class Instance : public Thing {
public:
    bool IsValid() const;
    int Start();
    /// At once, or with the fade that the event has.
    int Stop(bool fade);
    /// Gives it back: it goes when it has ended.
    int Release();
    enum class State { Playing = 0, Sustaining = 1, Stopped = 2, Starting = 3, Stopping = 4 };
    State PlaybackState() const;

    int SetPaused(bool paused);
    /// Milliseconds from the start.
    int TimelinePosition(int& position) const;
    int SetTimelinePosition(int position);
    int SetVolume(float volume);
    int SetPitch(float pitch);
    /// Lower ones matter more; 128 without one.
    int SetPriority(int priority);
    int SetPlace(Vector3 position);
    /// Negative ones leave the event's own.
    int SetDistances(float minDistance, float maxDistance);
    /// Kept with the instance. Events of our banks sound the same for every value.
    int SetParameter(std::string_view name, float value);
    int Parameter(std::string_view name, float& value) const;
};

class Event : public Thing {
public:
    bool IsValid() const;
    int Is3D(bool& is3D) const;
    int LoadSamples();
    int CreateInstance(Instance& instance) const;
};
/// "event:/…" or "snapshot:/…", as the bank has it.
int FindEvent(std::string_view path, Event& event);

/// What a group of sounds goes through.
class Bus : public Thing {
public:
    bool IsValid() const;
    int SetVolume(float volume);
    int Volume(float& volume) const;
    int SetPaused(bool paused);
    /// Plays samples from -1 to 1 that no bank has. The instance is given back already.
    int Play(std::span<const float> samples, int channels, int rate, Instance& instance) const;
};
/// "bus:/" is always there.
int FindBus(std::string_view path, Bus& bus);

class VolumeGroup : public Thing {
public:
    bool IsValid() const;
    int SetVolume(float volume);
    int Volume(float& volume) const;
};
/// "vca:/…", as the bank has it.
int FindVolumeGroup(std::string_view path, VolumeGroup& group);

}  // namespace engine::Studio
