/*
 * Plays the events of sound banks through voices, mixed by buses, groups and snapshots. One System
 * under one mutex holds all records, and callers know them only by number, so an outdated handle
 * yields kInvalidHandle. After Start, LoadBank fills the tables, FindEvent and CreateInstance lead
 * to an instance, and Instance::Start reads its sample outside the lock and gives it a voice. With
 * each frame Advance moves the fades and ends what has played out; Mix then works out the buses,
 * silences what exceeds the limit and refreshes the voices. Level and Spectrum build their own mix
 * from the decoded samples.
 */
#include "engine/sound/Studio.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>
#include <numeric>
#include <string>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Spectrum.h"
#include "engine/sound/Voice.h"
#include "engine/strings/Convert.h"

namespace engine::Studio {
namespace {

/// Read once, by the first thread that needs it.
class Sample {
public:
    explicit Sample(SoundBank::Sample source) : source_(std::move(source)) {}
    // Members are initialized in the order of their declaration: buffer_ is made from the numbers
    // before they are moved into numbers_.
    explicit Sample(Pcm numbers)
        : buffer_(std::make_shared<SoundBuffer>(numbers)), numbers_(std::make_shared<const Pcm>(std::move(numbers))) {}

    /// None where it can't be read.
    std::shared_ptr<const SoundBuffer> Get() {
        // The lock belongs to this sample, so a long decoding holds up only those who want the
        // same one.
        std::lock_guard lock(mutex_);
        if (buffer_) return buffer_;
        if (source_.channels == 0) {
            Pcm pcm = DecodeSound(source_.bytes);
            // A failure isn't remembered: the next call tries again.
            if (!pcm.samples.empty()) buffer_ = std::make_shared<SoundBuffer>(pcm);
        } else if (source_.channels <= 2 && source_.rate > 0 && source_.rate < 1'000'000) {
            buffer_ = std::make_shared<SoundBuffer>(PlainSamples(), static_cast<int>(source_.channels),
                                                    static_cast<int>(source_.rate));
        }
        return buffer_;
    }

    /// As numbers, which nobody keeps before somebody looks.
    std::shared_ptr<const Pcm> Look() {
        std::lock_guard lock(mutex_);
        if (numbers_) return numbers_;
        Pcm read{static_cast<int>(source_.channels), static_cast<int>(source_.rate), {}};
        if (source_.channels == 0)
            read = DecodeSound(source_.bytes);
        else
            for (std::int16_t sample : PlainSamples()) read.samples.push_back(static_cast<float>(sample) / 32768);
        // Here a failure is kept, as numbers without samples, which HearMix passes over.
        return numbers_ = std::make_shared<const Pcm>(std::move(read));
    }

private:
    std::vector<std::int16_t> PlainSamples() const {
        std::vector<std::int16_t> samples(source_.bytes.size() / 2);
        // The low byte comes first: the bytes 0x00 0x80 give -32768. An odd byte at the end is
        // left out.
        for (std::size_t i = 0; i < samples.size(); ++i)
            samples[i] = static_cast<std::int16_t>(source_.bytes[2 * i] | source_.bytes[2 * i + 1] << 8);
        return samples;
    }

    SoundBank::Sample source_;
    std::mutex mutex_;
    std::shared_ptr<const SoundBuffer> buffer_;
    std::shared_ptr<const Pcm> numbers_;
};

struct BusRecord {
    std::uint32_t id = 0;
    // Stays good while the map grows, since a std::map doesn't move its entries.
    BusRecord* parent = nullptr;
    float volume = 1;
    bool paused = false;
    // Worked out with each update: what groups and snapshots make of it, and what it comes to.
    float factor = 1, gain = 1;
    // Paused itself or through a bus above it.
    bool held = false;
};
struct GroupRecord {
    std::uint32_t id = 0;
    float volume = 1;
    std::vector<BusRecord*> buses;
};
// Either a sound, with bus and sample, or a snapshot, which has neither and brings busVolumes
// instead. Code that uses `bus` must know that it deals with a sound; having a voice proves it.
struct EventRecord {
    // 0 for what Bus::Play makes. No bank has that number, so no Unload ends it.
    std::uint32_t bank = 0;
    SoundBank::Event data;
    BusRecord* bus = nullptr;
    std::shared_ptr<Sample> sample;  ///< none for a snapshot
    std::vector<std::pair<BusRecord*, float>> busVolumes;
};
struct InstanceRecord {
    std::shared_ptr<const EventRecord> event;
    std::unique_ptr<Voice> voice;
    Instance::State state = Instance::State::Stopped;
    bool paused = false, released = false;
    // A distance below 0 leaves the one of the event in force.
    float volume = 1, pitch = 1, minDistance = -1, maxDistance = -1;
    Vector3 place;
    // From 0 to 1. It scales the volume of a sound, and for a snapshot how far its bus volumes
    // apply.
    float fade = 1, fadeRate = 0;  ///< per second
    // Milliseconds; where the next start begins. Used while there is no voice to ask.
    int startAt = 0;
    int priority = 128;
    bool isCrowdedOut = false;
    float heard = 0;  ///< the volume that arrives
    std::map<std::string, float, std::less<>> parameters;
};
struct BankRecord {
    std::vector<std::shared_ptr<Sample>> samples;
};

struct System {
    std::mutex mutex;
    bool started = false;
    std::size_t mostHeard = 0;
    // Shared by all kinds of records and not set back by Release, so handles from before a restart
    // don't suddenly mean something new. The first number given is 1, which leaves 0 for
    // "nothing".
    std::uint32_t lastId = 0;
    Ear ear;
    std::map<std::uint32_t, BankRecord> banks;
    std::unordered_map<std::uint32_t, std::shared_ptr<const EventRecord>> events;
    std::unordered_map<std::string, std::uint32_t> eventsByPath;
    std::map<std::uint32_t, InstanceRecord> instances;
    // Never taken away, since events point into them; by path, a bus comes after its parent.
    std::map<std::string, BusRecord, std::less<>> buses;
    std::map<std::string, GroupRecord, std::less<>> groups;
};
// Never deleted, so the mutex and the records still exist for threads and destructors that run
// while the program ends.
System& GetSystem() {
    static System& system = *new System;
    return system;
}

template <class Records>
auto* FindById(Records& records, std::uint32_t id) {
    // Tables keyed by number are looked up directly; those keyed by path are searched entry by
    // entry.
    if constexpr (std::is_same_v<typename Records::key_type, std::uint32_t>) {
        auto found = records.find(id);
        return found == records.end() ? nullptr : &found->second;
    } else {
        auto found = std::find_if(records.begin(), records.end(), [id](auto& each) { return each.second.id == id; });
        return found == records.end() ? nullptr : &found->second;
    }
}

/// Runs `use` on what the number means, under the lock.
template <class Records, class F>
int With(Records System::*records, std::uint32_t id, F&& use) {
    // The mutex isn't recursive: `use` must not call With, or any public function that locks, or
    // it would wait for itself. What it may do is call GetSystem, Mix and Refresh.
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    if (!system.started) return kNotStarted;
    auto* record = FindById(system.*records, id);
    if (!record) return kInvalidHandle;
    // Where `use` returns nothing, finding the record was the success; else its own result is
    // passed on.
    if constexpr (std::is_void_v<decltype(use(*record))>)
        return use(*record), kOk;
    else
        return use(*record);
}

template <class Records>
bool Exists(Records System::*records, std::uint32_t id) {
    return With(records, id, [](auto&) {}) == kOk;
}

template <class Records>
int FindByPath(Records System::*records, std::string_view path, Thing& thing) {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    // Cleared before anything can fail, so a failed search leaves a handle that is not valid.
    thing.id = 0;
    if (!system.started) return kNotStarted;
    auto found = (system.*records).find(path);
    if (found == (system.*records).end()) return kNotFound;
    thing.id = found->second.id;
    return kOk;
}

BusRecord& MakeBus(System& system, std::string_view path) {
    auto found = system.buses.find(path);
    if (found != system.buses.end()) return found->second;
    BusRecord* parent = nullptr;
    // Makes the missing parents first. "bus:/Music/Battle" has its last slash at 10, so its parent
    // is "bus:/Music"; there the last slash is at 4, below 6, which leads to "bus:/", where it
    // ends.
    if (path != "bus:/") {
        std::size_t end = path.rfind('/');
        parent = &MakeBus(system, end == std::string_view::npos || end < 6 ? "bus:/" : path.substr(0, end));
    }
    BusRecord& bus = system.buses[std::string(path)];
    bus.id = ++system.lastId;
    bus.parent = parent;
    return bus;
}

// The record stays and can be started again, from the beginning. Snapshots are released from the
// buses only by the next Mix, as it passes over what is stopped.
void End(InstanceRecord& instance) {
    instance.voice = nullptr;
    instance.state = Instance::State::Stopped;
    instance.fadeRate = 0;
    instance.startAt = 0;
}

/// What arrives of it, as long as there is room.
float Loudness(const System& system, const InstanceRecord& instance) {
    // Needs the event's bus, so it is not for snapshots, and the bus gain must be up to date.
    const SoundBank::Event& event = instance.event->data;
    const float volume = event.volume * instance.volume * instance.fade * instance.event->bus->gain;
    if (!event.is3D) return volume;
    const float min = instance.minDistance >= 0 ? instance.minDistance : event.minDistance;
    const float max = instance.maxDistance >= 0 ? instance.maxDistance : event.maxDistance;
    return volume * Attenuate(Rolloff::Tapered, Distance(instance.place, system.ear.position), min, max);
}

// Only for an instance with a voice. Stores the volume in `heard` too, which HearMix reads.
void Refresh(const System& system, InstanceRecord& instance) {
    const SoundBank::Event& event = instance.event->data;
    Voice& voice = *instance.voice;
    if (event.is3D) voice.SetPlace(system.ear, instance.place);
    voice.SetVolume(instance.heard = instance.isCrowdedOut ? 0 : Loudness(system, instance));
    voice.SetPitch(event.pitch * instance.pitch);
    bool held = instance.paused || instance.event->bus->held;
    // A voice that has played out is neither playing nor paused, so neither line wakes it again.
    if (held && voice.IsPlaying()) voice.Pause();
    if (!held && voice.IsPaused()) voice.Play();
}

void CrowdOut(System& system) {
    // The smaller one is heard first: a lower priority number wins, and among equals the louder.
    // With room for 2, the claims (128, -0.5), (128, -0.2) and (0, -0.1) leave out the one with
    // -0.2.
    struct Claim {
        int priority;
        float silence;
        InstanceRecord* instance;
        bool operator<(const Claim& other) const {
            return std::tie(priority, silence) < std::tie(other.priority, other.silence);
        }
    };
    for (auto& [id, instance] : system.instances) instance.isCrowdedOut = false;
    // There can't be more voices than instances, so the loudness need not be reckoned.
    if (system.instances.size() <= system.mostHeard) return;
    std::vector<Claim> claims;
    for (auto& [id, instance] : system.instances) {
        // What is paused takes no room from the others.
        if (!instance.voice || instance.paused || instance.event->bus->held) continue;
        const float loudness = Loudness(system, instance);
        // A NaN compares false with everything and would break the ordering that nth_element
        // relies on. Such a volume counts as silence.
        claims.push_back({instance.priority, std::isfinite(loudness) ? -loudness : 0, &instance});
    }
    if (claims.size() <= system.mostHeard) return;
    const auto last = claims.begin() + static_cast<std::ptrdiff_t>(system.mostHeard);
    // Only who is in and who is out matters, so a full sort isn't needed. Those left out run on at
    // volume 0 and come back at the right place in their sound.
    std::nth_element(claims.begin(), last, claims.end());
    for (auto claim = last; claim != claims.end(); ++claim) claim->instance->isCrowdedOut = true;
}

// The caller holds the lock. The order counts: factors, then gains, then CrowdOut, which compares
// by gain, and last the voices, which need both.
void Mix(System& system) {
    // Begins anew each time, else the volumes of groups and snapshots would pile up from one call
    // to the next.
    for (auto& [path, bus] : system.buses) bus.factor = 1;
    for (auto& [path, group] : system.groups)
        for (BusRecord* bus : group.buses) bus->factor *= group.volume;
    // A snapshot applies as far as it has faded in: a volume of 0.2 at fade 0.25 gives a factor of
    // 0.8. Several on one bus multiply. Sounds have no busVolumes and change nothing here.
    for (auto& [id, instance] : system.instances)
        if (instance.state != Instance::State::Stopped)
            for (auto [bus, volume] : instance.event->busVolumes) bus->factor *= Lerp(1.0f, volume, instance.fade);
    for (auto& [path, bus] : system.buses) {
        // The parent's values are already new, as it comes earlier in the map. A bus at 0.5 below
        // a parent at 0.5 has a gain of 0.25.
        bus.gain = bus.volume * bus.factor * (bus.parent ? bus.parent->gain : 1);
        bus.held = bus.paused || (bus.parent && bus.parent->held);
    }
    CrowdOut(system);
    for (auto& [id, instance] : system.instances)
        if (instance.voice) Refresh(system, instance);
}

// With 0 seconds the fades stand still, but what has played out is still ended and cleared away.
void Advance(float seconds) {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    for (auto& [id, instance] : system.instances) {
        if (instance.state == Instance::State::Stopped) continue;
        // A fade of 2 s has a rate of 0.5 per second, so a frame of 0.1 s moves it by 0.05.
        instance.fade = Clamp01(instance.fade + instance.fadeRate * seconds);
        // The sound came to its end by itself. A snapshot has no voice and never counts as silent:
        // it lasts until it is stopped.
        bool silent = instance.voice && !instance.voice->IsPlaying() && !instance.voice->IsPaused();
        if (silent || (instance.fadeRate < 0 && instance.fade == 0)) End(instance);
    }
    // Release alone doesn't cut a sound off; its record goes once it is stopped. One that was
    // released without ever being started goes here as well.
    std::erase_if(system.instances, [](const auto& entry) {
        return entry.second.released && entry.second.state == Instance::State::Stopped;
    });
    Mix(system);
}

void FollowFrame() {
    // While the device is suspended nothing sounds, so the fades wait too.
    Advance(SoundDevice::IsSuspended() ? 0 : Time::UnscaledDeltaTime());
}

}  // namespace

const char* ResultName(int result) {
    // The result is the index, so the order must follow the numbers of the result codes.
    constexpr const char* kNames[] = {
        "ok", "not started", "invalid handle", "not found", "unreadable data", "no voice left", "impossible value"};
    return result >= 0 && result < static_cast<int>(std::size(kNames)) ? kNames[result] : "unknown result";
}

int Start(int mostHeard) {
    SoundDevice::Run();
    // Added once for the whole program, even if the system is released and started again. In
    // between, the step finds empty tables.
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::Input, &FollowFrame);
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    system.started = true;
    // A later call while started changes just this limit. Below 0 counts as 0, and then every
    // voice is silent.
    system.mostHeard = static_cast<std::size_t>(std::max(mostHeard, 0));
    MakeBus(system, "bus:/Record");  // for voices, whatever the banks bring
    return kOk;
}

int Release() {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    if (!system.started) return kNotStarted;
    system.started = false;
    system.ear = {};
    // Instances, events and groups hold plain pointers to buses, so all of them go under the same
    // lock as the buses.
    system.instances.clear();
    system.events.clear();
    system.eventsByPath.clear();
    system.banks.clear();
    system.groups.clear();
    system.buses.clear();
    return kOk;
}

bool IsStarted() {
    std::lock_guard lock(GetSystem().mutex);
    return GetSystem().started;
}

int Update() {
    if (!IsStarted()) return kNotStarted;
    // No time passes here, since FollowFrame sees to that; calling this as well doesn't speed up
    // any fade.
    Advance(0);
    return kOk;
}

int SetListener(Vector3 position, Vector3 forward, Vector3 up) {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    if (!system.started) return kNotStarted;
    const Ear ear{position, forward, up};
    if (system.ear == ear) return kOk;
    system.ear = ear;
    // Distance changes loudness and with it who is crowded out, so a refresh of the voices alone
    // wouldn't do.
    Mix(system);
    return kOk;
}

namespace {

constexpr int kMixRate = 48000;

/// The next moment of all that can be heard, in one channel.
std::vector<float> HearMix() {
    // A copy of what the reckoning needs. The shared sample stays alive even if its bank is
    // unloaded meanwhile.
    struct Part {
        std::shared_ptr<Sample> sample;
        double time;
        float volume, pitch;
        bool loops;
    };
    std::vector<Part> parts;
    {
        System& system = GetSystem();
        std::lock_guard lock(system.mutex);
        for (const auto& [id, own] : system.instances)
            if (own.voice && own.voice->IsPlaying() && own.heard > 0)
                parts.push_back({own.event->sample, own.voice->Time(), own.heard, own.event->data.pitch * own.pitch,
                                 own.event->data.loop});
    }
    // FindSpectrum demands a power of two. At 48000 a second this is about 43 ms.
    std::vector<float> mix(2048);
    for (const Part& part : parts) {
        const std::shared_ptr<const Pcm> numbers = part.sample->Look();  // may take long: not under the lock
        const auto channels = static_cast<std::size_t>(numbers->channels);
        // Counted per channel. It is 0 for a sample that can't be decoded, which also keeps the
        // modulo below from dividing by zero.
        const std::size_t length = channels ? numbers->samples.size() / channels : 0;
        for (std::size_t i = 0; i < mix.size() && length > 0; ++i) {
            // Steps through the sample's own time: with a rate of 24000 and pitch 1, step 3 lies
            // at 1.5 and takes sample 1.
            const double time = part.time + static_cast<double>(i) / kMixRate * part.pitch;
            auto at = Saturate<std::size_t>(time * numbers->rate);
            if (part.loops) at %= length;
            // Past the end of a sound that doesn't loop, the rest of the mix gets nothing from it.
            if (at >= length) break;
            for (std::size_t channel = 0; channel < channels; ++channel)
                mix[i] += numbers->samples[at * channels + channel] * part.volume / static_cast<float>(channels);
        }
    }
    return mix;
}

}  // namespace

float Level() {
    const std::vector<float> mix = HearMix();
    // The mean of the squares. A full sine has 0.5, so the doubling below makes its level 1.
    const float power = std::inner_product(mix.begin(), mix.end(), mix.begin(), 0.0f) / static_cast<float>(mix.size());
    return std::sqrt(2 * power);
}

std::vector<float> Spectrum() {
    // Gives 1024 bands, each about 23 Hz wide, up to 24000 Hz.
    return FindSpectrum(HearMix());
}

int LoadBank(std::span<const std::uint8_t> file, Bank& bank) {
    bank.id = 0;
    SoundBank content;
    try {
        // Read before the lock is taken, so others needn't wait, and bad bytes leave the tables as
        // they were.
        content = SoundBank::Read(file);
    } catch (const DataError&) {
        return kBadData;
    }
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    if (!system.started) return kNotStarted;
    bank.id = ++system.lastId;
    BankRecord& record = system.banks[bank.id];
    for (SoundBank::Sample& sample : content.samples)
        record.samples.push_back(std::make_shared<Sample>(std::move(sample)));
    // A bus that already exists keeps its number, but takes over the volume of this bank.
    for (const SoundBank::Bus& bus : content.buses) MakeBus(system, bus.path).volume = bus.volume;
    for (const SoundBank::VolumeGroup& group : content.groups) {
        // A group known from another bank keeps its number and volume, so handles to it still
        // work; its buses are replaced by the new list.
        GroupRecord& made = system.groups[group.path];
        if (!made.id) made.id = ++system.lastId;
        made.buses.clear();
        for (const std::string& bus : group.buses) made.buses.push_back(&MakeBus(system, bus));
    }
    auto add = [&](EventRecord event) {
        std::uint32_t id = ++system.lastId;
        // Where two banks share a path, it leads to the event loaded last. The earlier one can
        // still be reached through handles found before.
        system.eventsByPath[event.data.path] = id;
        system.events[id] = std::make_shared<EventRecord>(std::move(event));
    };
    for (SoundBank::Event& event : content.events) {
        // Bus and sample are looked up first, because the event is then moved away. The sample
        // number is within the list, as Read has checked it.
        BusRecord& bus = MakeBus(system, event.bus);
        std::shared_ptr<Sample> sample = record.samples[event.sample];
        add({bank.id, std::move(event), &bus, std::move(sample), {}});
    }
    for (const SoundBank::Snapshot& snapshot : content.snapshots) {
        EventRecord event{bank.id, {}, nullptr, nullptr, {}};
        event.data.path = snapshot.path;
        // Serves for both directions: Instance::Start fades the snapshot in over this time, and
        // Stop fades it out.
        event.data.fadeOut = snapshot.fade;
        for (const SoundBank::Bus& bus : snapshot.buses)
            event.busVolumes.emplace_back(&MakeBus(system, bus.path), bus.volume);
        add(std::move(event));
    }
    return kOk;
}

bool Bank::IsValid() const {
    return Exists(&System::banks, id);
}

int Bank::Unload() {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    if (!system.started) return kNotStarted;
    if (!system.banks.erase(id)) return kInvalidHandle;
    // Its instances end at once, without a fade. Buses and groups stay, since other banks may use
    // them.
    std::erase_if(system.instances, [this](const auto& entry) { return entry.second.event->bank == id; });
    std::erase_if(system.events, [this](const auto& entry) { return entry.second->bank == id; });
    // Goes by the events that are left, so a path which a later bank has taken over stays.
    std::erase_if(system.eventsByPath, [&](const auto& entry) { return !system.events.contains(entry.second); });
    return kOk;
}

int Bank::LoadSamples() {
    std::vector<std::shared_ptr<Sample>> samples;
    // Only the pointers are copied under the lock; the decoding comes after it. If the bank isn't
    // found the list stays empty and the result stands.
    int result = With(&System::banks, id, [&](BankRecord& bank) { samples = bank.samples; });
    for (const std::shared_ptr<Sample>& sample : samples)
        if (!sample->Get()) result = kBadData;
    return result;
}

int FindEvent(std::string_view path, Event& event) {
    System& system = GetSystem();
    std::lock_guard lock(system.mutex);
    event.id = 0;
    if (!system.started) return kNotStarted;
    auto found = system.eventsByPath.find(std::string(path));
    if (found == system.eventsByPath.end()) return kNotFound;
    event.id = found->second;
    return kOk;
}

bool Event::IsValid() const {
    return Exists(&System::events, id);
}

int Event::Is3D(bool& is3D) const {
    is3D = false;
    return With(&System::events, id, [&](const auto& event) { is3D = event->data.is3D; });
}

int Event::LoadSamples() {
    std::shared_ptr<Sample> sample;
    int result = With(&System::events, id, [&](const auto& event) { sample = event->sample; });
    // A snapshot has no sample and counts as loaded.
    return sample && !sample->Get() ? kBadData : result;
}

int Event::CreateInstance(Instance& instance) const {
    instance.id = 0;
    return With(&System::events, id, [&](const auto& event) {
        System& system = GetSystem();
        instance.id = ++system.lastId;
        // It begins stopped and holds the event itself. It stays until it is released and stopped,
        // or its bank is unloaded.
        system.instances[instance.id].event = event;
    });
}

namespace {
/// Changes an instance, which is heard at once.
template <class F>
int Change(std::uint32_t id, F&& change) {
    return With(&System::instances, id, [&](InstanceRecord& own) {
        change(own);
        // Touches this voice alone. Who is crowded out stays as the last Mix left it, until the
        // next one.
        if (own.voice) Refresh(GetSystem(), own);
    });
}
/// The same for a bus or a group.
template <class Records, class F>
int ChangeMix(Records System::*records, std::uint32_t id, F&& change) {
    return With(records, id, [&](auto& own) {
        // A change here reaches other instances too, so everything is mixed again.
        change(own);
        Mix(GetSystem());
    });
}
}  // namespace

bool Instance::IsValid() const {
    return Exists(&System::instances, id);
}

int Instance::Start() {
    std::shared_ptr<Sample> sample;
    // Any result but kOk, which is 0, ends the start here.
    if (int result = With(&System::instances, id, [&](InstanceRecord& own) { sample = own.event->sample; }))
        return result;
    std::shared_ptr<const SoundBuffer> buffer = sample ? sample->Get() : nullptr;  // may take long: not under the lock
    if (sample && !buffer) return kBadData;
    // Looked up again, as the instance may have gone while the sample was being read.
    return With(&System::instances, id, [&](InstanceRecord& own) -> int {
        // When started again, the old voice is given back before a new one is asked for.
        own.voice = nullptr;
        own.fade = 1;
        own.fadeRate = 0;
        if (buffer) {
            own.voice = std::make_unique<Voice>(std::move(buffer));
            if (!own.voice->IsValid()) return End(own), kNoVoice;
            own.voice->SetLoop(own.event->data.loop);
            own.voice->SetTime(own.startAt / 1000.0);
        } else if (own.event->data.fadeOut > 0) {
            // A snapshot with a fade begins without effect and grows. Without one, the fade of 1
            // set above applies it in full at once.
            own.fade = 0;
            own.fadeRate = 1 / own.event->data.fadeOut;
        }
        own.state = State::Playing;
        // Before Play, so that the first moment already has the right volume, pitch and place.
        Mix(GetSystem());
        if (!own.voice) return kOk;
        own.voice->Play();
        // Played and then paused, so that it counts as paused: Refresh can let it go on later, and
        // Advance doesn't take it for played out.
        if (own.paused || own.event->bus->held) own.voice->Pause();
        return kOk;
    });
}

int Instance::Stop(bool fade) {
    return With(&System::instances, id, [&](InstanceRecord& own) {
        if (own.state == State::Stopped) return;
        if (fade && own.event->data.fadeOut > 0) {
            // Goes on sounding until Advance has brought the fade to 0. It starts from the present
            // value: a snapshot only half faded in is gone in half the time.
            own.state = State::Stopping;
            own.fadeRate = -1 / own.event->data.fadeOut;
        } else {
            End(own);
            Mix(GetSystem());  // a snapshot lets go
        }
    });
}

int Instance::Release() {
    return With(&System::instances, id, [](InstanceRecord& own) { own.released = true; });
}

Instance::State Instance::PlaybackState() const {
    // Also the answer for a handle that is no longer valid.
    State state = State::Stopped;
    With(&System::instances, id, [&](const InstanceRecord& own) { state = own.state; });
    return state;
}

int Instance::SetPaused(bool paused) {
    return Change(id, [&](InstanceRecord& own) { own.paused = paused; });
}

int Instance::TimelinePosition(int& position) const {
    return With(&System::instances, id, [&](const InstanceRecord& own) {
        // Seconds become milliseconds, rounded to the nearest: 1.2346 s gives 1235. Without a
        // voice, it is the place where the next start begins.
        position = own.voice ? static_cast<int>(own.voice->Time() * 1000 + 0.5) : own.startAt;
    });
}

int Instance::SetTimelinePosition(int position) {
    if (position < 0) return kBadValue;
    return With(&System::instances, id, [&](InstanceRecord& own) {
        if (own.voice)
            own.voice->SetTime(position / 1000.0);
        else
            own.startAt = position;
    });
}

int Instance::SetVolume(float volume) {
    return Change(id, [&](InstanceRecord& own) { own.volume = volume; });
}

int Instance::SetPitch(float pitch) {
    return Change(id, [&](InstanceRecord& own) { own.pitch = pitch; });
}

int Instance::SetPriority(int priority) {
    // Needs the full Mix, since the priority decides whether this one or another is heard.
    return ChangeMix(&System::instances, id, [&](InstanceRecord& own) { own.priority = priority; });
}

int Instance::SetPlace(Vector3 position) {
    return Change(id, [&](InstanceRecord& own) { own.place = position; });
}

int Instance::SetDistances(float minDistance, float maxDistance) {
    return Change(id, [&](InstanceRecord& own) {
        own.minDistance = minDistance;
        own.maxDistance = maxDistance;
    });
}

int Instance::SetParameter(std::string_view name, float value) {
    return With(&System::instances, id, [&](InstanceRecord& own) { own.parameters[std::string(name)] = value; });
}

int Instance::Parameter(std::string_view name, float& value) const {
    return With(&System::instances, id, [&](const InstanceRecord& own) -> int {
        auto found = own.parameters.find(name);
        if (found == own.parameters.end()) return kNotFound;
        value = found->second;
        return kOk;
    });
}

int FindBus(std::string_view path, Bus& bus) {
    return FindByPath(&System::buses, path, bus);
}
bool Bus::IsValid() const {
    return Exists(&System::buses, id);
}

int Bus::SetVolume(float volume) {
    return ChangeMix(&System::buses, id, [&](BusRecord& own) { own.volume = volume; });
}

int Bus::Volume(float& volume) const {
    // The volume set on the bus itself, without the share of parents, groups and snapshots.
    return With(&System::buses, id, [&](const BusRecord& own) { volume = own.volume; });
}

int Bus::SetPaused(bool paused) {
    return ChangeMix(&System::buses, id, [&](BusRecord& own) { own.paused = paused; });
}

int Bus::Play(std::span<const float> samples, int channels, int rate, Instance& instance) const {
    instance.id = 0;
    if (channels < 1 || channels > 2 || rate < 1) return kBadValue;
    // Copies the samples, so the caller may drop them after the call.
    auto sample = std::make_shared<Sample>(Pcm{channels, rate, {samples.begin(), samples.end()}});
    int result = With(&System::buses, id, [&](BusRecord& own) {
        System& system = GetSystem();
        instance.id = ++system.lastId;
        // This event isn't entered in the tables: no path leads to it, and it lives as long as its
        // instance.
        system.instances[instance.id].event =
            std::make_shared<EventRecord>(EventRecord{0, {}, &own, std::move(sample), {}});
    });
    // Outside of With, as Start takes the lock itself.
    if (result == kOk) result = instance.Start();
    // Released at once, so it clears itself away after its end. Until then the caller can still
    // change or stop it through the handle.
    if (result == kOk) instance.Release();
    return result;
}

int FindVolumeGroup(std::string_view path, VolumeGroup& group) {
    return FindByPath(&System::groups, path, group);
}
bool VolumeGroup::IsValid() const {
    return Exists(&System::groups, id);
}

int VolumeGroup::SetVolume(float volume) {
    return ChangeMix(&System::groups, id, [&](GroupRecord& own) { own.volume = volume; });
}

int VolumeGroup::Volume(float& volume) const {
    return With(&System::groups, id, [&](const GroupRecord& own) { volume = own.volume; });
}

}  // namespace engine::Studio
