/*
 * Turns a SoundBank into bytes and back with a single description of the layout. The Go functions
 * name the fields of each record in file order, and the archive they are given decides the
 * direction: Writer appends the fields to its bytes, Reader fills them from what is left of its
 * input. Read then checks bus names and sample numbers, on which the player relies when it loads a
 * bank.
 */
#include "engine/sound/SoundBank.h"

#include <algorithm>
#include <bit>
#include <string_view>

#include "engine/log/Error.h"

namespace engine {
namespace {

constexpr std::string_view kMark = "SOUNDS1\n";

class Writer {
public:
    std::vector<std::uint8_t> bytes{kMark.begin(), kMark.end()};

    // Lowest byte first: 258 becomes 2, 1, 0, 0.
    void operator()(std::uint32_t& number) {
        for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<std::uint8_t>(number >> shift));
    }
    void operator()(bool& flag) { bytes.push_back(flag); }
    std::size_t Count(std::size_t size) {
        auto count = static_cast<std::uint32_t>(size);
        (*this)(count);
        return count;
    }
    template <class Bytes>
    void Raw(Bytes& list) {
        Count(list.size());
        bytes.insert(bytes.end(), list.begin(), list.end());
    }
};

class Reader {
public:
    explicit Reader(std::span<const std::uint8_t> bytes) : left_(bytes) {
        std::span<const std::uint8_t> mark = Take(kMark.size());
        if (!std::equal(mark.begin(), mark.end(), kMark.begin())) throw DataError("this is no sound bank");
    }
    void operator()(std::uint32_t& number) {
        // Cleared first, since the bytes are only or-ed into it.
        number = 0;
        for (int shift = 0; shift < 32; shift += 8) number |= std::uint32_t{Take(1)[0]} << shift;
    }
    void operator()(bool& flag) { flag = Take(1)[0] != 0; }
    // The size passed in matters to Writer alone; here the length comes from the bytes.
    std::size_t Count(std::size_t) {
        std::uint32_t count;
        (*this)(count);
        return count;
    }
    template <class Bytes>
    void Raw(Bytes& list) {
        // Take compares the length with what is left before anything is allocated, so a false
        // length throws and reserves no memory.
        std::span<const std::uint8_t> taken = Take(Count(0));
        list.assign(taken.begin(), taken.end());
    }

private:
    std::span<const std::uint8_t> Take(std::size_t count) {
        if (count > left_.size()) throw DataError("a sound bank is cut short");
        std::span<const std::uint8_t> taken = left_.first(count);
        left_ = left_.subspan(count);
        return taken;
    }
    std::span<const std::uint8_t> left_;
};

template <class Archive>
void Go(Archive& archive, float& number) {
    // Carries the float as its bit pattern, so it comes back exactly. When writing, the last line
    // just puts the same value back.
    auto bits = std::bit_cast<std::uint32_t>(number);
    archive(bits);
    number = std::bit_cast<float>(bits);
}
void Go(auto& archive, std::uint32_t& number) {
    archive(number);
}
void Go(auto& archive, bool& flag) {
    archive(flag);
}
void Go(auto& archive, std::string& text) {
    archive.Raw(text);
}
// Preferred over the list template as the more specialized one, so bytes are copied in one piece.
void Go(auto& archive, std::vector<std::uint8_t>& bytes) {
    archive.Raw(bytes);
}
template <class Archive, class T>
void Go(Archive& archive, std::vector<T>& list);

// The fold runs from left to right: the order of the arguments is the order in the file.
void GoAll(auto& archive, auto&... fields) {
    (Go(archive, fields), ...);
}

void Go(auto& archive, SoundBank::Bus& bus) {
    GoAll(archive, bus.path, bus.volume);
}
void Go(auto& archive, SoundBank::VolumeGroup& group) {
    GoAll(archive, group.path, group.buses);
}
void Go(auto& archive, SoundBank::Sample& sample) {
    GoAll(archive, sample.channels, sample.rate, sample.bytes);
}
void Go(auto& archive, SoundBank::Event& event) {
    GoAll(archive, event.path, event.bus, event.sample, event.is3D, event.loop, event.volume, event.pitch,
          event.minDistance, event.maxDistance, event.fadeOut);
}
void Go(auto& archive, SoundBank::Snapshot& snapshot) {
    GoAll(archive, snapshot.path, snapshot.buses, snapshot.fade);
}
void Go(auto& archive, SoundBank& bank) {
    GoAll(archive, bank.buses, bank.groups, bank.samples, bank.events, bank.snapshots);
}

template <class Archive, class T>
void Go(Archive& archive, std::vector<T>& list) {
    // When writing, this is the list's own size, so nothing is added below. When reading, the list
    // starts empty and grows with each turn until the bytes run out and Take throws.
    std::size_t count = archive.Count(list.size());
    for (std::size_t i = 0; i < count; ++i) {
        if (i == list.size()) list.emplace_back();  // one by one: the count may be a lie
        Go(archive, list[i]);
    }
}

void CheckBus(const std::string& path) {
    // Also bounds how deep MakeBus in the player can recurse, as it calls itself for each parent
    // in the path.
    constexpr std::size_t kLongest = 255;
    if (!path.starts_with("bus:/") || path.size() > kLongest) throw DataError("no bus can be named " + path);
}

}  // namespace

std::vector<std::uint8_t> SoundBank::Write() const {
    Writer writer;
    // Go takes its fields by changeable reference for both directions, so a const bank has to be
    // copied, samples included.
    SoundBank copy = *this;
    Go(writer, copy);
    return std::move(writer.bytes);
}

SoundBank SoundBank::Read(std::span<const std::uint8_t> bytes) {
    Reader reader(bytes);
    SoundBank bank;
    Go(reader, bank);
    for (const Bus& bus : bank.buses) CheckBus(bus.path);
    for (const VolumeGroup& group : bank.groups)
        for (const std::string& bus : group.buses) CheckBus(bus);
    for (const Snapshot& snapshot : bank.snapshots)
        for (const Bus& bus : snapshot.buses) CheckBus(bus.path);
    for (const Event& event : bank.events) {
        CheckBus(event.bus);
        if (event.sample >= bank.samples.size()) throw DataError(event.path + " has no sample");
    }
    return bank;
}

}  // namespace engine
