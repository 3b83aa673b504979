#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace core {
class QelmarStream;
}

namespace scene {

/// A small number for each cell of a map, kept as runs: which road point serves it.
class BlockLevelMap {
public:
    static constexpr int kNone = 255;

    /// Cells are counted row by row; `end` doesn't belong to it. A level of -1 is kNone.
    struct Run {
        int level = kNone, start = 0, end = 0;
    };
    /// Each run has to start where the one before it ends.
    void BuildFromRuns(std::span<const Run> runs);

    /// The two stored forms: one with 8 bits for each level, one with 16.
    void Read(core::QelmarStream& stream) { Read(stream, false); }
    void ReadWide(core::QelmarStream& stream) { Read(stream, true); }
    /// Throws ArgumentError where the map doesn't fit.
    void WritePacked(core::QelmarStream& stream) const { Write(stream, false); }
    void WriteWide(core::QelmarStream& stream) const { Write(stream, true); }

    /// Tells how many cells stand in a row. Before that, Find gives kNone.
    void BuildIndex(int width) { width_ = width; }
    /// What lies before or behind the runs has the level of the first or last one.
    int Find(int x, int z) const;

private:
    struct Stored {
        std::int64_t start;
        std::uint16_t level, length;
    };
    void Add(int level, std::int64_t length);
    void Read(core::QelmarStream& stream, bool isWide);
    void Write(core::QelmarStream& stream, bool isWide) const;

    int width_ = 0;
    std::vector<Stored> runs_;
};

}  // namespace scene
