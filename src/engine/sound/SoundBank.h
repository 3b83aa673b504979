#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// What the file of a sound bank holds, to write and to read it.
///
/// The bytes begin with "SOUNDS1\n". The lists follow in the order of the fields below, each with its
/// length before it, as do texts and samples. All numbers are little-endian; lengths take 4 bytes,
/// switches one.
struct SoundBank {
    /// "bus:/" carries all sound; "bus:/Music/Battle" is part of "bus:/Music".
    struct Bus {
        std::string path;
        float volume = 1;
    };
    /// A slider over several buses.
    struct VolumeGroup {
        std::string path;  ///< "vca:/Music"
        std::vector<std::string> buses;
    };
    struct Sample {
        std::uint32_t channels = 0, rate = 0;  ///< 0 channels: the bytes are a sound file
        std::vector<std::uint8_t> bytes;       ///< else 16 bits for each sample
    };
    struct Event {
        std::string path;  ///< "event:/hero/jump"
        std::string bus = "bus:/";
        std::uint32_t sample = 0;  ///< its place in the list; several events may share one
        bool is3D = false, loop = false;
        float volume = 1, pitch = 1;
        float minDistance = 1, maxDistance = 20;
        float fadeOut = 0;  ///< seconds
    };
    /// Other volumes for some buses while it is active.
    struct Snapshot {
        std::string path;  ///< "snapshot:/Menu"
        std::vector<Bus> buses;
        float fade = 0;  ///< seconds
    };

    std::vector<Bus> buses;
    std::vector<VolumeGroup> groups;
    std::vector<Sample> samples;
    std::vector<Event> events;
    std::vector<Snapshot> snapshots;

    std::vector<std::uint8_t> Write() const;
    /// Throws DataError where the bytes aren't a sound bank.
    static SoundBank Read(std::span<const std::uint8_t> bytes);
};

}  // namespace engine
