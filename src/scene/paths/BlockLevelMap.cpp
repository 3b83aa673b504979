/*
 * Keeps a level per cell as runs laid end to end, each with its start, so that Find can use a
 * binary search. BuildFromRuns and Read replace the runs through Add, which derives each start
 * from the run before. The stored form has a table of distinct lengths, and each run refers to its
 * length by index. BuildIndex must supply the width before Find can turn x and y into a cell
 * number.
 */
#include "scene/paths/BlockLevelMap.h"

#include <algorithm>
#include <string>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "resource/stored/TokenStreamLoader.h"

namespace scene {

void BlockLevelMap::BuildFromRuns(std::span<const Run> runs) {
    runs_.clear();
    for (const Run& run : runs) Add(run.level, std::int64_t{run.end} - run.start);
}

/// A run's length has 16 bits.
void BlockLevelMap::Add(int level, std::int64_t length) {
    // A longer run is split into several of the same level: 70000 cells become 65535 and 4465.
    constexpr std::int64_t kLongest = 0xFFFF;
    if (level == -1) level = kNone;
    for (; length > 0; length -= kLongest) {
        const std::int64_t start = runs_.empty() ? 0 : runs_.back().start + runs_.back().length;
        runs_.push_back(
            {start, static_cast<std::uint16_t>(level), static_cast<std::uint16_t>(std::min(length, kLongest))});
    }
}

void BlockLevelMap::Read(core::QelmarStream& stream, bool isWide) {
    std::vector<std::uint16_t> lengths(resource::ReadCount(stream, 2));
    int runs = resource::ReadCount(stream, isWide ? 4 : 2);
    for (std::uint16_t& length : lengths) length = stream.ReadUShort();
    runs_.clear();
    for (; runs > 0; --runs) {
        const unsigned first = stream.ReadUShort();
        // The narrow form packs both into one value: 0x0302 is level 3 with the length at index 2.
        // The wide form stores the level first, then the index.
        const unsigned level = isWide ? first : first >> 8, length = isWide ? stream.ReadUShort() : first & 0xFF;
        if (length >= lengths.size())
            throw engine::DataError("a run of cells has length " + std::to_string(length) + " of " +
                                    std::to_string(lengths.size()));
        Add(static_cast<int>(level), lengths[length]);
    }
}

void BlockLevelMap::Write(core::QelmarStream& stream, bool isWide) const {
    std::vector<std::uint16_t> lengths;
    std::vector<std::size_t> kinds;  // of the runs' lengths
    for (const Stored& run : runs_) {
        const auto known = std::find(lengths.begin(), lengths.end(), run.length);
        kinds.push_back(known - lengths.begin());
        if (known == lengths.end()) lengths.push_back(run.length);
        if (!isWide && (kinds.back() > 0xFF || run.level > 0xFF))
            throw engine::ArgumentError("the runs of cells have more lengths or levels than fit 8 bits");
    }
    // Writing starts only after every run has passed the check above, so a map that doesn't fit
    // leaves the stream untouched.
    stream.WriteInt(static_cast<int>(lengths.size()));
    stream.WriteInt(static_cast<int>(runs_.size()));
    for (const std::uint16_t length : lengths) stream.WriteUShort(length);
    for (std::size_t i = 0; i < runs_.size(); ++i) {
        const auto kind = static_cast<std::uint16_t>(kinds[i]);
        if (isWide) stream.WriteUShort(runs_[i].level);
        stream.WriteUShort(isWide ? kind : static_cast<std::uint16_t>(kind | runs_[i].level << 8));
    }
}

int BlockLevelMap::Find(int x, int y) const {
    if (runs_.empty() || width_ == 0) return kNone;
    const std::int64_t cell = x + std::int64_t{y} * width_;
    // Finds the first run that starts behind the cell; the one before it holds the cell. With
    // starts 0, 5 and 9, cell 5 yields the run at 9, so the run at 5 answers.
    const auto next = std::upper_bound(runs_.begin(), runs_.end(), cell,
                                       [](std::int64_t at, const Stored& run) { return at < run.start; });
    return next == runs_.begin() ? next->level : next[-1].level;
}

}  // namespace scene
